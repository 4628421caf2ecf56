/*
 * Checks how receipts and vouchers get to the printer, to a chosen file or to the documents
 * folder, and what the user reads when that fails. PlatformStandIn answers the file and print
 * questions from choices, opens and printResult, and notes the requests in asked. The services
 * answer later, so a test calls finish() before it looks at files, messages or the overlay.
 */
#include "core/storage/ask.h"
#include "core/storage/folders.h"
#include "core/storage/settings_service.h"
#include "platform/platform_stand_in.h"
#include "support/settle.h"
#include "ui/dialogs/slip_services.h"
#include "ui/widgets/button.h"
#include "ui/widgets/message_bars.h"
#include "ui/widgets/overlay.h"

#include <QCoreApplication>
#include <QEvent>
#include <QFile>
#include <QLabel>

using testing::ElementsAre;

namespace {

class SlipServicesTest : public testing::Test {
protected:
    SlipServicesTest() {
        page.resize(1000, 800);
        page.show();
        platform.choices = {{FileChoice::Result::Chosen, folder.filePath("slip.pdf")}};
        platform.printedFile = folder.filePath("printed.pdf");
    }

    /// Stores the text of a setting.
    void store(const Setting<QString> &setting, const QString &text) {
        change(
            &page, [=](Database &db) { SettingsService::setSetting(db, setting, text); }, [] {}, {});
        // The setting has to be stored before a service reads it.
        settle();
    }

    void press(const QString &name) {
        // Matches the tooltip too, for buttons that are found by it rather than by a name. A name
        // that fits nothing is passed over here and shows only in what the test expects next.
        for (Button *button : page.findChildren<Button *>())
            if (button->accessibleName() == name || button->toolTip() == name)
                button->click();
        finish();
    }

    static void finish() {
        // The answer of a job opens a dialog, whose answer starts the next job.
        for (int i = 0; i < 4; ++i)
            settle();
    }

    QStringList messages() {
        // Widgets given to deleteLater() stay children of the page until this event is handled, so
        // messages already cleared would be counted again.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        QStringList texts;
        for (const QLabel *label : MessageBars::of(&page).findChildren<QLabel *>())
            if (!label->text().isEmpty())
                texts.append(label->text());
        return texts;
    }

    // False for a missing file as well as for one with other contents.
    bool isPdf(const QString &name) {
        QFile file(folder.filePath(name));
        return file.open(QIODevice::ReadOnly) && file.readAll().startsWith("%PDF");
    }

    QTemporaryDir folder;
    PlatformStandIn platform;
    QWidget page;
};

TEST_F(SlipServicesTest, aVoucherIsReadThenPrintedAndSaved) {
    Refund refund{.receiptNumber = "RF-../1"};
    RefundReceiptService::preview(&page, {}, refund, 0);
    // The second request comes before the first has opened anything. One "Close" at the end must
    // leave no overlay, so the two may open only one.
    RefundReceiptService::preview(&page, {}, refund, 0);
    finish();
    EXPECT_TRUE(Overlay::top(&page));
    EXPECT_TRUE(platform.asked.isEmpty());

    press("Print");
    EXPECT_TRUE(isPdf("printed.pdf"));

    QFile old(folder.filePath("slip.pdf"));
    ASSERT_TRUE(old.open(QIODevice::WriteOnly));
    // The old file doesn't start with "%PDF", so the check below passes only if it is replaced.
    old.write("old");
    old.close();
    // The saved file can't be opened, yet the message is still that it was saved, and the preview
    // stays.
    platform.opens = false;
    press("Download");
    EXPECT_TRUE(isPdf("slip.pdf"));
    EXPECT_EQ(messages(), QStringList("Saved: " + folder.filePath("slip.pdf")));
    EXPECT_TRUE(Overlay::top(&page));
    // Each character of "../" becomes a dash, so "RF-../1" gives the file name "RF----1.pdf", with
    // no path left in it.
    EXPECT_THAT(platform.asked,
                ElementsAre(QString("print RF----1.pdf"), QString("chooseSavePath RF----1.pdf"),
                            "openFile " + folder.filePath("slip.pdf")));
    press("Close");
    EXPECT_FALSE(Overlay::top(&page));
}

TEST_F(SlipServicesTest, failuresNameTheirReason) {
    store(SettingKey::companyLogo, "no picture!");
    PaymentReceiptService::printOrDownload(&page, {}, {});
    finish();
    // value(0) gives an empty text when there is no message, so the test fails here instead of
    // stopping at an index.
    EXPECT_TRUE(messages().value(0).startsWith("Error generating receipt: A stored picture is damaged"));
    store(SettingKey::companyLogo, "");
    // Cleared so that value(0) is the message of the next failure.
    MessageBars::of(&page).clear();

    // The folder "missing" doesn't exist, so the file can't be written.
    platform.choices = {{FileChoice::Result::Chosen, folder.filePath("missing/slip.pdf")}};
    RefundReceiptService::download(&page, {}, {}, 0);
    finish();
    // Only the beginning is compared, as the reason that follows comes from the system.
    EXPECT_TRUE(messages().value(0).startsWith("Error generating refund voucher: "));
    MessageBars::of(&page).clear();

    platform.printResult = PrintResult::Failed;
    PaymentReceiptService::printOrDownload(&page, {}, {});
    finish();
    EXPECT_TRUE(messages().value(0).startsWith("Error generating receipt: "));
}

TEST_F(SlipServicesTest, anExchangeReceiptFindsItsPlaceWithoutADialog) {
    const CashLedgerEntry entry{.id = "e1", .dateTime = *AppDate::parse("2025-03-05T14:30:00")};
    // Cancelling is a decision, not a failure: no message follows.
    platform.choices = {{FileChoice::Result::Cancelled}};
    ExchangeReceiptService::download(&page, entry, "₹");
    finish();
    EXPECT_TRUE(messages().isEmpty());

    // If the file dialog can't be opened, the receipt goes to the documents folder, named after
    // the entry's date and time: 5 March 2025, 14:30 gives 20250305_1430.
    platform.choices = {{FileChoice::Result::NotOpened}};
    ExchangeReceiptService::download(&page, entry, "₹");
    finish();
    const QString path = Folders::documents() + "/receipt_20250305_1430.pdf";
    EXPECT_EQ(messages(), QStringList("Saved: " + path));
    EXPECT_TRUE(QFile::exists(path));
}

} // namespace
