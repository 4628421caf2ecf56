#include "core/sales/invoice_service.h"
#include "support/company_page.h"
#include "support/files.h"
#include "support/platform_stand_in.h"
#include "support/shop.h"
#include "ui/dialogs/sales/sharing.h"
#include "ui/invoices/exports/document_exports.h"

#include <QClipboard>

namespace {

class DocumentExportsTest : public CompanyPage {
protected:
    /// With the numbers from 1, or as given.
    QList<Invoice> sell(int count, const QStringList &numbers = {}) {
        // Returns what the export query finds, which includes invoices of earlier calls. Without
        // given numbers each call starts again from 1.
        return inDatabase([=](Database &db) {
            for (int index = 0; index < count; ++index)
                InvoiceService::insertInvoice(
                    db, {.id = InvoiceService::generateNextId(db),
                         .invoiceNumber = numbers.value(index, QString::number(index + 1)),
                         .customer = {.name = "Asha", .phone = "9876543210"},
                         .items = {Shop::item("custom-1", 1)},
                         .date = QDateTime({2026, 3, 5}, {10, 0}, Qt::UTC),
                         .type = "Invoice"});
            return InvoiceService::getInvoicesForExport(db, {});
        });
    }

    // Replaces earlier choices with this one. The file or folder itself isn't created.
    QString chosen(const QString &name) {
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath(name)}};
        return folder.filePath(name);
    }

    PlatformStandIn platform;
    QTemporaryDir folder;
    ActionGuard guard;
    const PageWork work{&page, &guard, [] {}};
};

// Of four documents the draft is left out. "A/1" and "a\1" end up with the same file name once
// their separators are replaced and case is ignored, so the second gets " (2)". "../2" must not
// climb out of the target.
TEST_F(DocumentExportsTest, NoPdfIsLostAndNoneLeavesItsFolder) {
    QList<Invoice> documents = sell(4, {"A/1", "a\\1", "../2", "3"});
    documents.last().isDraft = true;
    const QString zip = chosen("all.zip");
    platform.opens = false;
    DocumentExports::tickedAsPdfs(work, documents);
    press("Save as ZIP");
    EXPECT_EQ(messages(), QStringList{"Saved to: " + zip});
    const QStringList entries = zipContent(zip);
    ASSERT_EQ(entries.size(), 3);
    EXPECT_TRUE(entries[1].contains(" (2).pdf=%PDF")) << qPrintable(entries[1]);

    // Neither of the two folders exists yet; the export has to create both.
    const QString into = chosen("new/folder");
    DocumentExports::tickedAsPdfs(work, documents);
    press("Save to Folder");
    EXPECT_EQ(namesIn(into).size(), 3);
    EXPECT_FALSE(Overlay::top(&page));
}

TEST_F(DocumentExportsTest, AFailureIsToldOnceAndEndsTheProgress) {
    // A plain file stands where the folder should be, so no PDF can be written. Twenty documents
    // must still give one message.
    writeFile(chosen("a file"), "before");
    DocumentExports::tickedAsPdfs(work, sell(20));
    press("Save to Folder");
    const QStringList told = messages();
    ASSERT_EQ(told.size(), 1);
    EXPECT_TRUE(told.first().startsWith("PDF export failed: "));
    EXPECT_FALSE(Overlay::top(&page));
}

// All 101 invoices are one too many; from number 2 on there are 100, which is allowed.
TEST_F(DocumentExportsTest, ARangeIsCountedAfterEachChangeAndAgainWhenItIsSaved) {
    sell(101);
    const auto canSave = [this] { return findButton(page, "Save as ZIP")->isEnabled(); };
    DocumentExports::askForPdfs(work, "Invoice");
    press("Check count");
    EXPECT_FALSE(canSave());
    press("By Invoice Number");
    type("From invoice #", "2");
    press("Check count");
    EXPECT_TRUE(canSave());
    // The old count no longer fits the changed range, so saving is locked until it is counted
    // again.
    type("To invoice #", "500");
    EXPECT_FALSE(canSave());
    press("Check count");
    // Number 400 falls into the range of 2 to 500 after the count. Saving counts again and finds
    // 101.
    sell(1, {"400"});
    press("Save as ZIP");
    EXPECT_EQ(messages(), QStringList{"Filter returned 101 invoices — max is 100."});
}

TEST_F(DocumentExportsTest, TheCsvFileIsWrittenAndOpened) {
    sell(2);
    const QString path = chosen("all.csv");
    DocumentExports::askForCsv(work, "Invoice", "dd/MM/yyyy");
    press("Export");
    EXPECT_EQ(readFile(path).count('\n'), 2);
    EXPECT_EQ(messages(), QStringList{"Exported 2 records to: " + path});
    EXPECT_EQ(platform.asked.last(), "openFile " + path);
}

// The file name is made of number, customer and date, and the phone number gains the country code
// 91.
TEST_F(DocumentExportsTest, SharingShowsThePdfAndOpensTheChat) {
    const Invoice invoice = sell(1).first();
    WhatsAppShareService::share(&page, invoice);
    finish();
    ASSERT_EQ(platform.asked.size(), 2);
    EXPECT_TRUE(platform.asked[0].endsWith("Quorvanite/Shared/inv-1-asha-20260305.pdf"));
    // An entry is a verb, a space and its argument; section() drops the verb and keeps spaces
    // inside the path.
    EXPECT_TRUE(readFile(platform.asked[0].section(' ', 1)).startsWith("%PDF"));
    EXPECT_TRUE(platform.asked[1].startsWith("openLink https://wa.me/919876543210?text=Hello%20Asha"));
    press("Done");

    PaymentReminder::show(&page, invoice);
    finish();
    UserInput::type(page, "Typed");
    press("Copy for SMS");
    EXPECT_TRUE(QApplication::clipboard()->text().contains("Typed"));
    messages();
    // From here the platform fails to open anything, and the reminder has to say so.
    platform.opens = false;
    PaymentReminder::show(&page, invoice);
    finish();
    press("Send on WhatsApp");
    EXPECT_TRUE(messages().join("").startsWith("Couldn't"));
}

} // namespace
