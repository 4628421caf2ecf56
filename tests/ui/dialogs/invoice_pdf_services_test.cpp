#include "core/services/invoice_service.h"
#include "core/storage/ask.h"
#include "platform/platform_stand_in.h"
#include "support/settle.h"
#include "ui/dialogs/invoice_pdf_services.h"
#include "ui/widgets/button.h"
#include "ui/widgets/message_bars.h"
#include "ui/widgets/overlay.h"

#include <QFile>
#include <QLabel>

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// The page is held by a pointer so that a test can destroy it while jobs are still running. Chosen
// and printed files both land in the temporary folder.
class InvoicePdfServicesTest : public testing::Test {
protected:
    InvoicePdfServicesTest() {
        page->resize(1000, 800);
        page->show();
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath("bill.pdf")}};
        platform.printedFile = folder.filePath("printed.pdf");
    }

    static Invoice bill() {
        return {.id = "00000042",
                .customer = {.name = "Asha"},
                .date = *AppDate::parse("2026-03-05"),
                .type = "Invoice"};
    }

    // Reads the names from the tooltips of the topmost dialog, which must be open, as it is
    // dereferenced without a check.
    QStringList buttons() {
        QStringList names;
        for (const Button *button : Overlay::top(page.get())->findChildren<Button *>())
            names.append(button->toolTip());
        return names;
    }

    // Clicks whatever button has this tooltip and then waits. If none has it nothing is clicked,
    // so a missing button only shows in the checks that follow.
    void press(const QString &name) {
        for (Button *button : page->findChildren<Button *>())
            if (button->toolTip() == name)
                button->click();
        finish();
    }

    static void finish() {
        // The answer of a job opens a dialog, whose answer starts the next job.
        for (int i = 0; i < 4; ++i)
            settle();
    }

    // Labels without text are skipped, so the list holds just what can be read.
    QStringList messages() {
        QStringList texts;
        for (const QLabel *label : MessageBars::of(page.get()).findChildren<QLabel *>())
            if (!label->text().isEmpty())
                texts.append(label->text());
        return texts;
    }

    QTemporaryDir folder;
    PlatformStandIn platform;
    std::unique_ptr<QWidget> page = std::make_unique<QWidget>();
};

} // namespace

TEST_F(InvoicePdfServicesTest, previewedThenPrintedAndSaved) {
    InvoicePdfServices::previewPDF(page.get(), bill());
    finish();
    EXPECT_THAT(buttons(), UnorderedElementsAre("Print", "Download", "Close"));
    press("Print");
    press("Download");
    // The name is made from the invoice: 00000042 loses its zeros, the customer is written in
    // small letters and the date becomes 20260305.
    const QString name = "inv-42-asha-20260305.pdf";
    EXPECT_THAT(platform.asked, ElementsAre("print " + name, "chooseSavePath " + name,
                                            "openFile " + folder.filePath("bill.pdf")));
    EXPECT_TRUE(QFile::exists(folder.filePath("printed.pdf")));
    EXPECT_TRUE(QFile::exists(folder.filePath("bill.pdf")));
    press("Close");

    // A draft can be looked at but neither printed nor downloaded.
    Invoice draft = bill();
    draft.isDraft = true;
    InvoicePdfServices::previewPDF(page.get(), draft);
    finish();
    EXPECT_THAT(buttons(), ElementsAre(QString("Close")));
}

TEST_F(InvoicePdfServicesTest, aPageThatIsGoneShowsNothing) {
    // Both jobs are started before the page is destroyed, so their answers find no page. They must
    // then end without asking for a file or a printer.
    InvoicePdfServices::generatePDF(page.get(), bill());
    PDFService::downloadPDF(page.get(), bill());
    page.reset();
    finish();
    EXPECT_TRUE(platform.asked.isEmpty());
}

TEST_F(InvoicePdfServicesTest, deletingForGoodIsRefusedWhileThereAreNotes) {
    Invoice sale = bill();
    Invoice note = bill();
    note.id = "00000043";
    note.type = "Credit Note";
    note.originalInvoiceId = sale.id;
    note.isDraft = true;
    // Nothing waits for this job before the deletion is requested, so the test relies on jobs
    // running in the order they were given. The sale is inserted before the note that refers to
    // it.
    change(
        page.get(),
        [=](Database &db) {
            InvoiceService::insertInvoice(db, sale);
            InvoiceService::insertInvoice(db, note);
        },
        [] {}, {});
    // Set by the callback, which must run only after a successful deletion.
    bool deleted = false;
    InvoicePdfServices::deleteInvoice(page.get(), sale, [&] { deleted = true; });
    finish();
    EXPECT_FALSE(deleted);
    EXPECT_THAT(messages(),
                ElementsAre(QString("Error deleting PDF: Invoice 00000042 has credit / debit notes: "
                                    "remove them first")));
    // The note goes first. With it gone, the same request for the sale is no longer refused.
    InvoicePdfServices::deleteInvoice(page.get(), note);
    InvoicePdfServices::deleteInvoice(page.get(), sale, [&] { deleted = true; });
    finish();
    EXPECT_TRUE(deleted);
}
