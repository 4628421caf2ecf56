#pragma once

#include "platform/platform.h"

/// Answers as it was told and notes what it was asked. It takes the system's place while it lives.
class PlatformStandIn : public Platform {
    Q_OBJECT

public:
    PlatformStandIn();
    ~PlatformStandIn() override;

    /// One line for each request, such as "openLink https://..." or "chooseSavePath Invoice.pdf".
    QStringList asked;

    /// Given to the next dialogs; the last one stays. Without any, dialogs are cancelled.
    QList<FileChoice> choices;
    PrintResult printResult = PrintResult::Printed;
    /// Where printing paints its PDF; nowhere while it is empty.
    QString printedFile;
    bool opens = true;
    bool dark = false;
    bool voiceTyping = false;

    /// Other threads use these: set them before a print, and read them when it has ended.
    QList<ReceiptPrinter> printers;
    /// Runs first in each step: "list", "connect" with the address, "send", "disconnect". It may throw or
    /// wait.
    std::function<void(const QString &step)> onPrinterStep = [](const QString &) {};
    QList<QByteArray> receipts;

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
    bool isSpeaking() const override { return m_speaking; }
    void playAlertSound() override;
    bool hasVoiceTyping() const override { return voiceTyping; }
    void startVoiceTyping() override;
    bool isDark() const override { return dark; }

private:
    void choose(QWidget *parent, std::function<void(const FileChoice &)> answer);
    void setSpeaking(bool speaking);

    bool m_speaking = false;
};
