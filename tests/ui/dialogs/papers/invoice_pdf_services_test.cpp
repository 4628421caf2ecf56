#include "core/sales/invoice_service.h"
#include "support/company_page.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/session/session.h"
#include "ui/widgets/controls/button.h"

#include <QFile>

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

// Both target files lie in a temporary folder, so whether they exist tells which of the two
// actions really wrote one.
class InvoicePdfServicesTest : public CompanyPage {
protected:
    InvoicePdfServicesTest() {
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath("bill.pdf")}};
        platform.printedFile = folder.filePath("printed.pdf");
    }

    // The tests pass this same invoice each time; where the stored one has changed, it stands for
    // what a page still remembers.
    static Invoice bill() {
        return {.id = "00000042",
                .customer = {.name = "Asha"},
                .date = *AppDate::parse("2026-03-05"),
                .type = "Invoice"};
    }

    // Lists the tooltips of the buttons in the topmost dialog; one must be open when this is
    // called.
    QStringList buttons() {
        QStringList names;
        for (const Button *button : Overlay::top(&page)->findChildren<Button *>())
            names.append(button->toolTip());
        return names;
    }

    QTemporaryDir folder;
    PlatformStandIn platform;
};

} // namespace

TEST_F(InvoicePdfServicesTest, previewedThenPrintedAndSaved) {
    inDatabase([](Database &db) {
        InvoiceService::insertInvoice(db, bill());
        // The number changes only in the database. The file name has 77 instead of 42, which shows
        // that the document is read again before use.
        db.run("UPDATE invoices SET invoice_number = '77'");
    });
    InvoicePdfServices::previewPDF(&page, bill());
    finish();
    EXPECT_THAT(buttons(), UnorderedElementsAre("Print", "Download", "Close"));
    press("Print");
    press("Download");
    const QString name = "inv-77-asha-20260305.pdf";
    EXPECT_THAT(platform.asked, ElementsAre("print " + name, "chooseSavePath " + name,
                                            "openFile " + folder.filePath("bill.pdf")));
    EXPECT_TRUE(QFile::exists(folder.filePath("printed.pdf")));
    EXPECT_TRUE(QFile::exists(folder.filePath("bill.pdf")));
    press("Close");

    // The invoice passed in is still no draft; the stored mark alone takes Print and Download
    // away.
    inDatabase([](Database &db) { db.run("UPDATE invoices SET is_draft = 1"); });
    InvoicePdfServices::previewPDF(&page, bill());
    finish();
    EXPECT_THAT(buttons(), ElementsAre(QString("Close")));
}

TEST_F(InvoicePdfServicesTest, whatIsNoLongerStoredIsNotPrinted) {
    // Nothing was inserted, so the invoice exists only in the caller's hands. A message says so,
    // and the platform is not asked for anything.
    InvoicePdfServices::generatePDF(&page, bill());
    finish();
    EXPECT_TRUE(messages().value(0).endsWith("has been deleted in the meantime."));
    EXPECT_TRUE(platform.asked.isEmpty());
}

TEST_F(InvoicePdfServicesTest, aPageThatIsGoneShowsNothing) {
    // The invoice is stored here so that the silence comes from the missing page and not from a
    // missing record.
    inDatabase([](Database &db) { InvoiceService::insertInvoice(db, bill()); });
    // A widget of its own is destroyed, since the fixture's page is still needed for waiting.
    auto gone = std::make_unique<QWidget>();
    InvoicePdfServices::generatePDF(gone.get(), bill());
    PDFService::downloadPDF(gone.get(), bill());
    gone.reset();
    finish();
    EXPECT_TRUE(platform.asked.isEmpty());
}

TEST_F(InvoicePdfServicesTest, deletingForGoodIsRefusedWhileThereAreNotes) {
    Invoice sale = bill();
    Invoice note = bill();
    note.id = "00000043";
    note.type = "Credit Note";
    note.originalInvoiceId = sale.id;
    // Even a draft note blocks the deletion of the invoice it refers to.
    note.isDraft = true;
    inDatabase([=](Database &db) {
        InvoiceService::insertInvoice(db, sale);
        InvoiceService::insertInvoice(db, note);
    });
    Session::instance().setUser({.id = "user-001"});
    // True once the table holds no invoice at all, so at the end both the note and the sale must
    // be gone.
    const auto deleted = [](Database &db) { return !db.value<int>("SELECT 1 FROM invoices"); };
    InvoicePdfServices::deleteInvoice(&page, sale);
    finish();
    EXPECT_FALSE(inDatabase(deleted));
    EXPECT_THAT(messages(),
                ElementsAre(QString("Error deleting document: Invoice 00000042 has credit / debit notes: "
                                    "remove them first")));
    // The note is deleted first. Both requests are made before waiting, so the second depends on
    // the first having been carried out.
    InvoicePdfServices::deleteInvoice(&page, note);
    InvoicePdfServices::deleteInvoice(&page, sale);
    finish();
    EXPECT_TRUE(inDatabase(deleted));
}
