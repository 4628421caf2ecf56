/*
 * Sends a sales document or a payment reminder to a customer through WhatsApp. Both flows first
 * read the stored invoice and build the message in a database job, then go on in the page. Sharing
 * also writes the PDF in the background, shows it in its folder, opens the chat and explains the
 * remaining steps by hand. The reminder has no file: it opens a dialog whose text can be edited
 * before it is copied or sent.
 */
#include "ui/dialogs/sales/sharing.h"

#include "core/exchange/customer_messages.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"
#include "documents/sales/document_context.h"
#include "documents/sales/invoice_pdf.h"
#include "platform/platform.h"
#include "ui/dialogs/papers/paper_output.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QClipboard>
#include <QDir>

namespace {

// Reports a failure to the user itself and returns false, so that the caller can leave out steps
// that need an open chat.
bool openChat(QWidget *page, const CustomerMessage &message) {
    const bool opened = Platform::instance().openLink(message.whatsAppUri());
    if (!opened)
        AppError::show(page, AppLocalizations::of().whatsAppShareFailed());
    return opened;
}

// The second step depends on hasPhone: with a number the chat is already open, without one the
// user still has to pick it. The path field is fixed, so it shows where the file lies but can't be
// edited.
void showGuide(QWidget *page, const QString &path, bool hasPhone) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.whatsAppGuideTitle(), 480);
    const std::pair<const char *, QString> steps[] = {
        {"picture_as_pdf", texts.whatsAppStepSaved()},
        {"chat", hasPhone ? texts.whatsAppStepChatOpened() : texts.whatsAppStepPickChat()},
        {"drag_indicator", texts.whatsAppStepDrag()},
        {"send", texts.whatsAppStepSend()}};
    int number = 0;
    for (const auto &[icon, text] : steps) {
        auto *line = new QHBoxLayout;
        line->setSpacing(Gap::controls);
        line->addWidget(new MarkView(Marks::iconCircle(icon)));
        line->addWidget((new Label(QString::number(++number) + ". " + text, Text::Control))->wrapped(), 1);
        dialog->content()->addLayout(line);
    }
    auto *place = new TextArea({}, 2, QDir::toNativeSeparators(path));
    place->setHint("PDF");
    place->setFixed(true);
    dialog->addFirstButton(texts.whatsAppShowFile(), [path] { Platform::instance().showInFolder(path); });
    dialog->addButton(Button::Kind::Filled, texts.whatsAppDone(), [dialog] { dialog->close(); });
    // Added after open(), which would otherwise give this field the focus and scroll to it.
    dialog->open();
    dialog->content()->addWidget(place);
}

void showReminder(QWidget *page, const CustomerMessage &message) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.paymentReminderTitle(), 540);
    dialog->setIcon("notifications_active", Tone::Amber);
    auto *text = new TextArea({}, 7, message.text);
    text->setHint(texts.paymentReminderTitle());
    dialog->content()->addWidget((new Label(texts.paymentReminderHelp()))->wrapped());
    dialog->content()->addWidget(text);
    dialog->addButton(Button::Kind::Outlined, texts.commonCancelLabel());
    // Both actions read the field when they run, not when the dialog is built, so the user's edits
    // are what gets copied or sent.
    const auto copy = [page, text, &texts] {
        QApplication::clipboard()->setText(text->text());
        AppError::showPlain(page, texts.paymentReminderCopied());
    };
    const auto send = [=] { openChat(page, {message.phone, text->text()}); };
    dialog->addButton(Button::Kind::Outlined, texts.paymentReminderCopy(), dialog->closing(copy))
        ->setIcon("sms");
    dialog->addButton(Button::Kind::Filled, texts.paymentReminderSendWhatsApp(), dialog->closing(send))
        ->setIcon("chat");
    dialog->open();
}

} // namespace

void WhatsAppShareService::share(QWidget *page, const Invoice &document) {
    // An empty token ends the call before anything is read. Otherwise complain keeps a copy, and
    // write and the background job carry complain along, so the token lives at least as long as
    // they do.
    const ActionGuard::Token token = PaperOutput::start(page);
    if (!token)
        return;
    const FailureHandler complain = [page, token](const Failure &failure) {
        // A Refusal already explains itself and is shown alone. Other failures get the general
        // sentence about sharing first, with their own text on the next line.
        AppError::show(page, failure.as<Refusal>()
                                 ? failure.text
                                 : AppLocalizations::of().whatsAppShareFailed() + '\n' + failure.text);
    };
    const auto read = [document](Database &db) {
        // The PDF and the message are both built from this stored invoice, not from the copy that
        // the page held, so they agree with each other.
        const Invoice stored = StoredDocument::requireInForce(db, document);
        return std::pair(SalesDocument::read(db, stored), buildMessage(db, stored));
    };
    const auto write = [=](const std::pair<SalesDocument, CustomerMessage> &content) {
        // The first function runs in the background and therefore captures only the paper, no
        // widget. The path it returns goes to the second one, which may use the page.
        inBackground(
            page,
            [paper = content.first] {
                const QString path =
                    QDir(sharedFolder()).filePath(PDFService::buildPdfFilename(paper.invoice));
                PDFService::generateInvoicePDFWithSettings(paper).save(path);
                return path;
            },
            [page, message = content.second](const QString &path) {
                Platform::instance().showInFolder(path);
                // The guide speaks of an open chat, so it appears only if opening worked. After a
                // failure the saved file is still shown in its folder.
                if (openChat(page, message))
                    showGuide(page, path, message.phone.has_value());
            },
            complain);
    };
    ask(page, read, write, complain);
}

void PaymentReminder::show(QWidget *page, const Invoice &invoice) {
    const auto read = [invoice](Database &db) {
        const Invoice stored = StoredDocument::requireInForce(db, invoice);
        // Nothing is left to remind of at or below zeroAmount. The exception leaves the job before
        // a message is built, so the dialog doesn't open.
        if (stored.outstandingBalance() <= zeroAmount)
            throw Refusal(AppLocalizations::of().refusalPaidInFull(StoredDocument::nameOf(stored)));
        return buildMessage(db, stored);
    };
    ask(page, read, [page](const CustomerMessage &message) { showReminder(page, message); });
}
