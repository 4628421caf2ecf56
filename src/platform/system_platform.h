/*
 * Declares the Platform that works with the real system. It keeps the little state that outlasts a
 * call: the theme, the voice and the open receipt printer. Native messages reach it through the
 * private base, which stays hidden from users of Platform.
 */
#pragma once

#include "platform/platform.h"
#include "platform/voice.h"

#include <QAbstractNativeEventFilter>

/// The platform that the program really runs on. Made before the program sets colours of its own, since the
/// first palette tells whether the system is dark.
class SystemPlatform : public Platform, private QAbstractNativeEventFilter {
    Q_OBJECT

public:
    SystemPlatform();
    ~SystemPlatform() override;

    void chooseSavePath(QWidget *parent, const QString &title, const QString &suggestedName,
                        const QString &extension, std::function<void(const FileChoice &)> answer) override;
    void chooseFile(QWidget *parent, const QString &title, const QStringList &extensions,
                    std::function<void(const FileChoice &)> answer) override;
    void chooseFolder(QWidget *parent, const QString &title,
                      std::function<void(const FileChoice &)> answer) override;
    bool openLink(const QString &link) override;
    bool openFile(const QString &path) override;
    bool showInFolder(const QString &path) override;
    void print(QWidget *parent, const PrintJob &job, std::function<void(PrintResult)> answer) override;
    QList<ReceiptPrinter> receiptPrinters() override;
    void connectReceiptPrinter(const QString &address) override;
    void sendToReceiptPrinter(const QByteArray &bytes) override;
    void disconnectReceiptPrinter() override;
    void speak(const QString &text, const QString &language) override;
    void stopSpeaking() override;
    bool isSpeaking() const override;
    void playAlertSound() override;
    bool hasVoiceTyping() const override;
    void startVoiceTyping() override;
    bool isDark() const override;
    std::chrono::milliseconds uptime() const override;

private:
    bool nativeEventFilter(const QByteArray &type, void *message, qintptr *result) override;
    void followSystem();

    // Must stay above m_dark, whose first value may depend on it.
    const bool m_firstPaletteDark;
    // What listeners were last told; followSystem() compares against it.
    bool m_dark;
    // Null until something is first spoken.
    std::unique_ptr<Voice> m_voice;
    // Null while no printer is connected. Resetting it closes the printer, and replacing it closes
    // the one before.
    std::unique_ptr<ReceiptPort> m_receiptPort;
};
