/*
 * Prints, previews, saves and permanently deletes sales documents. The invoice a caller passes
 * serves to find the stored one: draw reads that in a database job, has it drawn in the background
 * and hands both to a callback, so titles and file names match what was drawn. print picks the
 * receipt printer or the print dialog by the stored template. Deleting is one database job, in
 * which the checks come before the deletion.
 */
#include "ui/dialogs/papers/invoice_pdf_services.h"

#include "core/accounts/user_administration.h"
#include "core/sales/invoice_service.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"
#include "documents/sales/invoice_pdf.h"
#include "ui/dialogs/papers/paper_output.h"
#include "ui/dialogs/papers/paper_viewer.h"
#include "ui/dialogs/papers/thermal_printer_service.h"
#include "ui/session/session.h"

namespace {

// These end in a colon and a space because the reason is appended directly.
const QString printFailure = "Error generating PDF: ";
const QString previewFailure = "Error previewing PDF: ";
const QString downloadFailure = "Error downloading PDF: ";

/// Draws the document as it is stored now, and passes both to `show`.
void draw(QWidget *context, const QString &failure, const Invoice &known,
          std::function<void(const Invoice &, const Paper &)> show) {
    // Shared by the job that fills it and the callback that reads it later. Both lambdas capture
    // by copy, so a plain Invoice would leave the callback with an empty one.
    const auto stored = std::make_shared<Invoice>();
    PaperOutput::draw(
        context, failure,
        [=](Database &db) {
            *stored = StoredDocument::require(db, known);
            return SalesDocument::read(db, *stored);
        },
        PDFService::generateInvoicePDFWithSettings, [=](const Paper &paper) { show(*stored, paper); });
}

/// Only the stored template decides between receipt printer and print dialog, not the page size.
void print(QWidget *context, const Invoice &invoice, std::function<void()> asPdf) {
    // asPdf is called just for the templates other than thermal. If the setting can't be read,
    // nothing is printed and the error is shown.
    ask(
        context, [](Database &db) { return SettingsService::getSetting(db, SettingKey::invoiceTemplate); },
        [=](InvoiceTemplate stored) {
            if (stored == InvoiceTemplate::thermal)
                ThermalPrinterService::printInvoice(context, invoice);
            else
                asPdf();
        },
        PaperOutput::report(context, printFailure));
}

// A missing and an empty own title both fall back to the type. With no own title, the type
// "Invoice" and the number "12", this gives "Invoice #12"; without a number it gives "Invoice".
QString viewerTitle(const Invoice &invoice) {
    const QString own = invoice.invoiceTitle.value_or(QString());
    const QString title = own.isEmpty() ? invoice.type : own;
    const std::optional<QString> number = invoice.pdfNumberText({});
    return number ? title + " #" + *number : title;
}

} // namespace

void InvoicePdfServices::generatePDF(QWidget *context, const Invoice &invoice) {
    // The drawing sits inside the callback, so no PDF is made when the receipt printer is used.
    print(context, invoice, [=] {
        draw(context, printFailure, invoice, [=](const Invoice &stored, const Paper &paper) {
            PaperOutput::print(context, printFailure, paper, PDFService::buildPdfFilename(stored));
        });
    });
}

void InvoicePdfServices::previewPDF(QWidget *context, const Invoice &invoice) {
    draw(context, previewFailure, invoice, [=](const Invoice &stored, const Paper &paper) {
        auto *viewer = new PaperViewer(context, viewerTitle(stored), paper);
        // A draft gets neither action, so its viewer can just show it.
        if (!stored.isDraft) {
            const AppLocalizations &texts = AppLocalizations::of();
            const QString name = PDFService::buildPdfFilename(stored);
            viewer->addAction("print", texts.actionPrint(), [=] {
                // Each press asks for the template again. The print dialog gets the paper already
                // on view, while the receipt printer gets the invoice.
                print(viewer, stored, [=] { PaperOutput::print(context, printFailure, paper, name); });
            });
            viewer->addAction("download", texts.createInvoiceDownloadLabel(),
                              [=] { PDFService::savePdfWithPicker(context, downloadFailure, paper, name); });
        }
        viewer->open();
    });
}

void InvoicePdfServices::deleteInvoice(QWidget *context, const Invoice &invoice) {
    change(
        context,
        [invoice, actor = Session::instance().user().id](Database &db) {
            // The id was taken from the session before the job began, so the job itself doesn't
            // touch the session.
            UserAdministration::requireAdmin(db, actor);
            const Invoice stored = StoredDocument::require(db, invoice);
            // Compares what the caller saw with what is stored. If the user saw a draft that has
            // since been finalized, isDraft is true in one and false in the other, and the throw
            // comes before anything is deleted.
            if (stored.isDraft != invoice.isDraft || stored.invoiceNumber != invoice.invoiceNumber ||
                stored.payments != invoice.payments)
                throw Refusal(AppLocalizations::of().refusalChanged(StoredDocument::nameOf(invoice)));
            // Deleting a final credit note would delete its refunds and the credit spent from it.
            if (InvoiceService::refusalFor(db, DocumentAction::trash, stored.id) ==
                DocumentRefusal::finalCreditNote)
                throw Refusal(AppLocalizations::of().refusalFinalCreditNote());
            // Reached with any other answer of refusalFor too, since it is compared with
            // finalCreditNote alone.
            InvoiceService::permanentDeleteInvoice(db, stored.id);
        },
        [] {}, PaperOutput::report(context, "Error deleting document: "));
}

void PDFService::downloadPDF(QWidget *context, const Invoice &invoice) {
    // The document is drawn before the user is asked for a file, so a failed drawing shows its
    // error and no file dialog.
    draw(context, downloadFailure, invoice, [=](const Invoice &stored, const Paper &paper) {
        savePdfWithPicker(context, downloadFailure, paper, buildPdfFilename(stored));
    });
}
