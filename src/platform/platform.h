#pragma once

#include "platform/receipt_port.h"

#include <QObject>
#include <QPageLayout>
#include <QStringList>

#include <chrono>
#include <functional>

class QPrinter;
class QWidget;

/// What a file dialog answered.
struct FileChoice {
    enum class Result { Chosen, Cancelled, NotOpened };

    Result result = Result::Cancelled;
    QString path;

    explicit operator bool() const { return result == Result::Chosen; }
};

/// What can be printed: pages that a function paints.
struct PrintJob {
    QString name;
    QPageLayout page;
    int pageCount;
    /// Paints those of `QPrinter::pageRanges`, or all pages without any.
    std::function<void(QPrinter &)> paint;
};

enum class PrintResult { Printed, Cancelled, Failed };

/// Everything that only the operating system can do. Dialogs open from the event loop and answer once, while
/// their parent exists.
class Platform : public QObject {
    Q_OBJECT

public:
    static Platform &instance();
    /// Takes the place of the system; nullptr brings it back.
    static void use(Platform *platform);

    /// `extension` ("pdf") is added when the name lacks it, before the dialog asks about replacing a file.
    virtual void chooseSavePath(QWidget *parent, const QString &title, const QString &suggestedName,
                                const QString &extension, std::function<void(const FileChoice &)> answer) = 0;
    /// An empty list of extensions allows every file.
    virtual void chooseFile(QWidget *parent, const QString &title, const QStringList &extensions,
                            std::function<void(const FileChoice &)> answer) = 0;
    virtual void chooseFolder(QWidget *parent, const QString &title,
                              std::function<void(const FileChoice &)> answer) = 0;

    /// Opens "http", "https" and "mailto" links; false for others and when no program took it.
    virtual bool openLink(const QString &link) = 0;
    virtual bool openFile(const QString &path) = 0;
    /// Opens the folder with the file selected, which is also how a file is shared.
    virtual bool showInFolder(const QString &path) = 0;

    virtual void print(QWidget *parent, const PrintJob &job, std::function<void(PrintResult)> answer) = 0;

    /// These four may wait for a printer, so they don't belong on the window's thread. Each throws with the
    /// reason. One printer is connected at a time.
    virtual QList<ReceiptPrinter> receiptPrinters() = 0;
    virtual void connectReceiptPrinter(const QString &address) = 0;
    virtual void sendToReceiptPrinter(const QByteArray &bytes) = 0;
    virtual void disconnectReceiptPrinter() = 0;

    /// Speaks instead of whatever is being said; does nothing without a voice.
    virtual void speak(const QString &text, const QString &language) = 0;
    virtual void stopSpeaking() = 0;
    virtual bool isSpeaking() const = 0;

    virtual void playAlertSound() = 0;

    virtual bool hasVoiceTyping() const = 0;
    /// Types what is said into the field that has the focus.
    virtual void startVoiceTyping() = 0;

    virtual bool isDark() const = 0;

    /// Time since the computer was started. It counts sleep, and nobody can correct it as they can the clock.
    virtual std::chrono::milliseconds uptime() const = 0;

Q_SIGNALS:
    void darkChanged(bool dark);
    void speakingChanged(bool speaking);
};
