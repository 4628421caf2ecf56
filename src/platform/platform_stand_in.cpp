/*
 * Records requests and plays back prepared results, so that callers of Platform::instance() run
 * without the real system. Dialogs and links are noted in `asked`, while receipt printer calls go
 * through `onPrinterStep`. Dialogs and printing answer later from the event loop, so a caller must
 * return to it before its answer can come.
 */
#include "platform/platform_stand_in.h"

#include <QPrinter>

PlatformStandIn::PlatformStandIn() {
    use(this);
}

PlatformStandIn::~PlatformStandIn() {
    use(nullptr);
}

void PlatformStandIn::choose(QWidget *parent, std::function<void(const FileChoice &)> answer) {
    // Picked at the time of the request, not of the answer. With choices A and B, the first dialog
    // gets A and all later ones get B.
    const FileChoice choice = choices.isEmpty() ? FileChoice{} : choices.first();
    if (choices.size() > 1)
        choices.removeFirst();
    QMetaObject::invokeMethod(
        parent, [=] { answer(choice); }, Qt::QueuedConnection);
}

void PlatformStandIn::chooseSavePath(QWidget *parent, const QString &, const QString &suggestedName,
                                     const QString &, std::function<void(const FileChoice &)> answer) {
    asked.append("chooseSavePath " + suggestedName);
    choose(parent, std::move(answer));
}

void PlatformStandIn::chooseFile(QWidget *parent, const QString &, const QStringList &extensions,
                                 std::function<void(const FileChoice &)> answer) {
    asked.append("chooseFile " + extensions.join(' '));
    choose(parent, std::move(answer));
}

void PlatformStandIn::chooseFolder(QWidget *parent, const QString &title,
                                   std::function<void(const FileChoice &)> answer) {
    asked.append("chooseFolder " + title);
    choose(parent, std::move(answer));
}

bool PlatformStandIn::openLink(const QString &link) {
    asked.append("openLink " + link);
    return opens;
}

bool PlatformStandIn::openFile(const QString &path) {
    asked.append("openFile " + path);
    return opens;
}

bool PlatformStandIn::showInFolder(const QString &path) {
    asked.append("showInFolder " + path);
    return opens;
}

void PlatformStandIn::print(QWidget *parent, const PrintJob &job, std::function<void(PrintResult)> answer) {
    asked.append("print " + job.name);
    // `printedFile` and `printResult` are read when this runs, so they can still be changed after
    // print() has returned.
    QMetaObject::invokeMethod(
        parent,
        [this, job, answer = std::move(answer)] {
            if (!printedFile.isEmpty()) {
                QPrinter printer(QPrinter::HighResolution);
                printer.setOutputFormat(QPrinter::PdfFormat);
                printer.setOutputFileName(printedFile);
                printer.setPageLayout(job.page);
                // Must follow setPageLayout(), as a layout carries a page mode of its own that
                // would replace this one.
                printer.setFullPage(true);
                job.paint(printer);
            }
            answer(printResult);
        },
        Qt::QueuedConnection);
}

QList<ReceiptPrinter> PlatformStandIn::receiptPrinters() {
    onPrinterStep("list");
    return printers;
}

void PlatformStandIn::connectReceiptPrinter(const QString &address) {
    onPrinterStep("connect " + address);
}

void PlatformStandIn::sendToReceiptPrinter(const QByteArray &bytes) {
    // If the step throws, the bytes aren't added, so `receipts` holds just what got through.
    onPrinterStep("send");
    receipts.append(bytes);
}

void PlatformStandIn::disconnectReceiptPrinter() {
    onPrinterStep("disconnect");
}

void PlatformStandIn::speak(const QString &text, const QString &language) {
    asked.append("speak " + language + " " + text);
    setSpeaking(true);
}

void PlatformStandIn::stopSpeaking() {
    asked.append("stopSpeaking");
    setSpeaking(false);
}

void PlatformStandIn::playAlertSound() {
    asked.append("playAlertSound");
}

void PlatformStandIn::startVoiceTyping() {
    asked.append("startVoiceTyping");
}

void PlatformStandIn::setSpeaking(bool speaking) {
    // Stored before the signal, so that a listener who asks isSpeaking() gets the new state.
    m_speaking = speaking;
    Q_EMIT speakingChanged(speaking);
}
