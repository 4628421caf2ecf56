#pragma once

#include "platform/platform.h"

#include <QPrinter>
#include <QWidget>

/// Answers as it was told and notes what it was asked. It takes the system's place while it lives.
class PlatformStandIn : public Platform {
public:
    PlatformStandIn() { use(this); }

    ~PlatformStandIn() override { use(nullptr); }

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
    /// How long the computer has slept: timers stood still meanwhile.
    std::chrono::milliseconds slept{};

    /// Other threads use these: set them before a print, and read them when it has ended.
    QList<ReceiptPrinter> printers;
    /// Runs first in each step: "list", "connect" with the address, "send", "disconnect". It may throw or
    /// wait.
    std::function<void(const QString &step)> onPrinterStep = [](const QString &) {};
    QList<QByteArray> receipts;

    void chooseSavePath(QWidget *parent, const QString &, const QString &suggestedName, const QString &,
                        std::function<void(const FileChoice &)> answer) override {
        asked.append("chooseSavePath " + suggestedName);
        choose(parent, std::move(answer));
    }

    void chooseFile(QWidget *parent, const QString &, const QStringList &extensions,
                    std::function<void(const FileChoice &)> answer) override {
        asked.append("chooseFile " + extensions.join(' '));
        choose(parent, std::move(answer));
    }

    void chooseFolder(QWidget *parent, const QString &title,
                      std::function<void(const FileChoice &)> answer) override {
        asked.append("chooseFolder " + title);
        choose(parent, std::move(answer));
    }

    bool openLink(const QString &link) override {
        asked.append("openLink " + link);
        return opens;
    }

    bool openFile(const QString &path) override {
        asked.append("openFile " + path);
        return opens;
    }

    bool showInFolder(const QString &path) override {
        asked.append("showInFolder " + path);
        return opens;
    }

    void print(QWidget *parent, const PrintJob &job, std::function<void(PrintResult)> answer) override {
        asked.append("print " + job.name);
        QMetaObject::invokeMethod(
            parent,
            [this, job, answer = std::move(answer)] {
                if (!printedFile.isEmpty()) {
                    QPrinter printer(QPrinter::HighResolution);
                    printer.setOutputFormat(QPrinter::PdfFormat);
                    printer.setOutputFileName(printedFile);
                    printer.setPageLayout(job.page);
                    printer.setFullPage(true);
                    job.paint(printer);
                }
                answer(printResult);
            },
            Qt::QueuedConnection);
    }

    QList<ReceiptPrinter> receiptPrinters() override {
        onPrinterStep("list");
        return printers;
    }

    void connectReceiptPrinter(const QString &address) override { onPrinterStep("connect " + address); }

    void sendToReceiptPrinter(const QByteArray &bytes) override {
        onPrinterStep("send");
        receipts.append(bytes);
    }

    void disconnectReceiptPrinter() override { onPrinterStep("disconnect"); }

    void speak(const QString &text, const QString &language) override {
        asked.append("speak " + language + " " + text);
        setSpeaking(true);
    }

    void stopSpeaking() override {
        asked.append("stopSpeaking");
        setSpeaking(false);
    }

    bool isSpeaking() const override { return m_speaking; }
    void playAlertSound() override { asked.append("playAlertSound"); }

    bool hasVoiceTyping() const override { return voiceTyping; }
    void startVoiceTyping() override { asked.append("startVoiceTyping"); }

    bool isDark() const override { return dark; }

    std::chrono::milliseconds uptime() const override {
        const auto running = std::chrono::steady_clock::now().time_since_epoch();
        return slept + std::chrono::duration_cast<std::chrono::milliseconds>(running);
    }

private:
    void choose(QWidget *parent, std::function<void(const FileChoice &)> answer) {
        const FileChoice choice = choices.isEmpty() ? FileChoice{} : choices.first();
        if (choices.size() > 1)
            choices.removeFirst();
        QMetaObject::invokeMethod(
            parent, [=] { answer(choice); }, Qt::QueuedConnection);
    }

    void setSpeaking(bool speaking) {
        m_speaking = speaking;
        Q_EMIT speakingChanged(speaking);
    }

    bool m_speaking = false;
};
