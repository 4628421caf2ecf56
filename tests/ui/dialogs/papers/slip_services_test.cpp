#include "core/cash_desk/cash_ledger_service.h"
#include "core/company/settings_service.h"
#include "core/sales/payments/paying.h"
#include "core/sales/stored_document.h"
#include "core/storage/disk/folders.h"
#include "support/company_page.h"
#include "support/files.h"
#include "support/platform_stand_in.h"
#include "support/shop.h"
#include "ui/dialogs/papers/slip_services.h"

#include <QFile>

using testing::ElementsAre;

namespace {

class SlipServicesTest : public CompanyPage {
protected:
    SlipServicesTest() {
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath("slip.pdf")}};
        platform.printedFile = folder.filePath("printed.pdf");
    }

    /// Stores the text of a setting.
    void store(const Setting<QString> &setting, const QString &text) {
        inDatabase([=](Database &db) { SettingsService::setSetting(db, setting, text); });
    }

    // Inserts an invoice, pays 1 of it and reads it again. The second reading matters: only that
    // copy contains the stored payment which the tests take with payments.first().
    Invoice paidInvoice() {
        return inDatabase([](Database &db) {
            const Invoice invoice{
                .id = "1", .items = {Shop::item("custom-1", 1)}, .date = AppDate::now(), .type = "Invoice"};
            InvoiceService::insertInvoice(db, invoice);
            Paying::payInvoice(db, *StoredDocument::find(db, "1"),
                               {.amount = 1, .date = invoice.date.date()});
            return *StoredDocument::find(db, "1");
        });
    }

    // Writes the refund directly into its table. The receipt number contains dots and a slash on
    // purpose, as it later becomes part of a file name.
    Refund storedRefund(const Invoice &note) {
        const Refund refund{.id = "r1",
                            .creditNoteId = note.id,
                            .receiptNumber = "RF-../1",
                            .amount = 1,
                            .dateRefunded = note.date.date()};
        inDatabase([=](Database &db) { insertRecord(db, refund); });
        return refund;
    }

    // The fixed time matters because the name of the receipt's file is built from it.
    CashLedgerEntry storedExchange() {
        const CashLedgerEntry entry{.id = "e1", .dateTime = *AppDate::parse("2025-03-05T14:30:00")};
        inDatabase([=](Database &db) { insertRecord(db, entry); });
        return entry;
    }

    // Looks at the first bytes, so a file that exists but holds something else does not pass. A
    // name in the temporary folder is expected.
    bool isPdf(const QString &name) { return readFile(folder.filePath(name)).startsWith("%PDF"); }

    QTemporaryDir folder;
    PlatformStandIn platform;
};

TEST_F(SlipServicesTest, aVoucherIsReadThenPrintedAndSaved) {
    const Refund refund = storedRefund(paidInvoice());
    RefundReceiptService::preview(&page, refund);
    // Asked for twice, as by a double click. After a single Close at the end no dialog may be
    // left, so the second request must not open another one.
    RefundReceiptService::preview(&page, refund);
    finish();
    EXPECT_TRUE(Overlay::top(&page));
    EXPECT_TRUE(platform.asked.isEmpty());

    press("Print");
    EXPECT_TRUE(isPdf("printed.pdf"));

    // An older file is already at the chosen place and must be replaced by the PDF.
    QFile old(folder.filePath("slip.pdf"));
    ASSERT_TRUE(old.open(QIODevice::WriteOnly));
    old.write("old");
    old.close();
    // The saved file cannot be opened. This is no error: the page names the place where it was
    // saved, and the preview stays open.
    platform.opens = false;
    press("Download");
    EXPECT_TRUE(isPdf("slip.pdf"));
    EXPECT_EQ(messages(), QStringList("Saved: " + folder.filePath("slip.pdf")));
    EXPECT_TRUE(Overlay::top(&page));
    // In RF-../1 the two dots and the slash each become a dash, which gives RF----1.pdf and keeps
    // the name from pointing into another folder.
    EXPECT_THAT(platform.asked,
                ElementsAre(QString("print RF----1.pdf"), QString("chooseSavePath RF----1.pdf"),
                            "openFile " + folder.filePath("slip.pdf")));
    press("Close");
    EXPECT_FALSE(Overlay::top(&page));
}

TEST_F(SlipServicesTest, aDeletedPaymentGetsNoReceipt) {
    const Invoice invoice = paidInvoice();
    // The invoice in memory still lists the payment, so only a fresh look at the database can tell
    // that it is gone.
    inDatabase([](Database &db) { db.execute("DELETE FROM invoice_payments"); });
    PaymentReceiptService::printOrDownload(&page, invoice, invoice.payments.first());
    finish();
    EXPECT_TRUE(messages().value(0).endsWith("This payment has been deleted in the meantime."));
    EXPECT_TRUE(platform.asked.isEmpty());
}

TEST_F(SlipServicesTest, aDeletedRefundOrExchangeGetsNoPaper) {
    const Refund refund = storedRefund(paidInvoice());
    const CashLedgerEntry entry = storedExchange();
    inDatabase([](Database &db) { db.execute("DELETE FROM refunds; DELETE FROM cash_ledger"); });
    RefundReceiptService::printVoucher(&page, refund);
    finish();
    // The message names the refund by its receipt number as it was entered, not by the form used
    // for files. The exchange is named by its id.
    EXPECT_TRUE(messages().value(0).endsWith("RF-../1 has been deleted in the meantime."));
    ExchangeReceiptService::printReceipt(&page, entry, "₹");
    finish();
    EXPECT_TRUE(messages().value(0).endsWith("e1 has been deleted in the meantime."));
    EXPECT_TRUE(platform.asked.isEmpty());
}

TEST_F(SlipServicesTest, failuresNameTheirReason) {
    const Invoice invoice = paidInvoice();
    // This text cannot be read as a picture, so making the receipt fails before any printing.
    store(SettingKey::companyLogo, "no picture!");
    PaymentReceiptService::printOrDownload(&page, invoice, invoice.payments.first());
    finish();
    EXPECT_TRUE(messages().value(0).startsWith("Error generating receipt: A stored picture is damaged"));
    // Emptied again, or the damaged logo would also cause the failures below.
    store(SettingKey::companyLogo, "");

    // The folder "missing" does not exist, so the PDF cannot be written there.
    platform.choices = {{FileChoice::Result::Chosen, folder.filePath("missing/slip.pdf")}};
    RefundReceiptService::download(&page, storedRefund(invoice));
    finish();
    EXPECT_TRUE(messages().value(0).startsWith("Error generating refund voucher: "));

    // Here the document is fine and the printing itself fails; the message begins as it does for a
    // damaged logo.
    platform.printResult = PrintResult::Failed;
    PaymentReceiptService::printOrDownload(&page, invoice, invoice.payments.first());
    finish();
    EXPECT_TRUE(messages().value(0).startsWith("Error generating receipt: "));
}

TEST_F(SlipServicesTest, anExchangeReceiptFindsItsPlaceWithoutADialog) {
    const CashLedgerEntry entry = storedExchange();
    // Cancelling is the user's decision and leaves no message.
    platform.choices = {{FileChoice::Result::Cancelled}};
    ExchangeReceiptService::download(&page, entry, "₹");
    finish();
    EXPECT_TRUE(messages().isEmpty());

    // A dialog that could not be opened is different from a cancelled one: the receipt goes to the
    // documents folder, and a message tells where. 2025-03-05 14:30 gives
    // receipt_20250305_1430.pdf.
    platform.choices = {{FileChoice::Result::NotOpened}};
    ExchangeReceiptService::download(&page, entry, "₹");
    finish();
    const QString path = Folders::documents() + "/receipt_20250305_1430.pdf";
    EXPECT_EQ(messages(), QStringList("Saved: " + path));
    EXPECT_TRUE(QFile::exists(path));
}

} // namespace
