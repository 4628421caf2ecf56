#include "core/company/settings_service.h"
#include "core/sales/invoice_service.h"
#include "support/company_page.h"
#include "support/platform_stand_in.h"
#include "ui/dialogs/papers/invoice_pdf_services.h"
#include "ui/widgets/controls/entry_list.h"

#include <QSemaphore>

namespace {

// Two invoices are stored under their customers' names as ids, so a receipt can be told from the
// other by its text. Two printers make the choice necessary.
class ThermalPrinterServiceTest : public CompanyPage {
protected:
    ThermalPrinterServiceTest() {
        inDatabase([](Database &db) {
            SettingsService::setSetting(db, SettingKey::invoiceTemplate, InvoiceTemplate::thermal);
            for (const char *customer : {"Asha", "Ravi"})
                InvoiceService::insertInvoice(db, bill(customer));
        });
        platform.printers = {{"Counter", "usb1"}, {"Office", "usb2"}};
    }

    static Invoice bill(const QString &customer = "Asha") {
        return {.id = customer,
                .customer = {.name = customer},
                .date = *AppDate::parse("2026-03-05"),
                .type = "Invoice"};
    }

    // Returns null if no dialog is open or the topmost one has no list, so it also serves as the
    // question whether the choice is showing.
    EntryList *printers() {
        const QWidget *dialog = Overlay::top(&page);
        return dialog ? dialog->findChild<EntryList *>() : nullptr;
    }

    PlatformStandIn platform;
};

TEST_F(ThermalPrinterServiceTest, StopsAtTheFirstStepThatFailsAndSaysWhy) {
    // The step that fails, and the steps expected with it. If listing fails, no connection was
    // tried and none is closed; from connecting onwards disconnect always follows, even when
    // connecting itself failed. The empty text matches no step, so that case runs through.
    const std::pair<QString, QString> cases[] = {{"list", "list"},
                                                 {"connect usb2", "list, connect usb2, disconnect"},
                                                 {"send", "list, connect usb2, send, disconnect"},
                                                 {"disconnect", "list, connect usb2, send, disconnect"},
                                                 {"", "list, connect usb2, send, disconnect"}};
    for (const auto &[failing, expected] : cases) {
        QStringList steps;
        // The hook gets its own copy of the failing step. The list of steps is shared by reference
        // and lives for one pass, so the printing must be over before the pass ends.
        platform.onPrinterStep = [&steps, failing = failing](const QString &step) {
            steps.append(step);
            if (step == failing)
                throw std::runtime_error("Unplugged");
        };
        InvoicePdfServices::generatePDF(&page, bill());
        finish();
        if (EntryList *list = printers()) {
            // A second press opens no second dialog.
            InvoicePdfServices::generatePDF(&page, bill());
            finish();
            // Down moves from Counter to Office, which is why usb2 is expected in the steps.
            QTest::keyClick(list, Qt::Key_Down);
            QTest::keyClick(list, Qt::Key_Return);
            finish();
        }
        EXPECT_EQ(steps.join(", "), expected);
        EXPECT_EQ(messages().contains("Printing failed: Unplugged"), !failing.isEmpty())
            << qPrintable(failing);
        EXPECT_FALSE(Overlay::top(&page));
    }
    EXPECT_TRUE(platform.receipts.last().contains("Name: Asha"));
    EXPECT_TRUE(platform.asked.isEmpty());
}

TEST_F(ThermalPrinterServiceTest, ASecondReceiptWaitsItsTurnAndTheWindowDoesNot) {
    // Starts without permits, so the first receipt stops at "send" until the test releases it.
    QSemaphore paper;
    // Atomic because the printer's steps count it while the test's own thread reads it.
    std::atomic_int connections = 0;
    platform.onPrinterStep = [&](const QString &step) {
        connections += step.startsWith("connect");
        if (step == "send")
            paper.acquire();
    };
    for (const char *customer : {"Asha", "Ravi"}) {
        InvoicePdfServices::generatePDF(&page, bill(customer));
        // Waits only until the list appears, since a receipt may still be held up at the printer.
        if (!QTest::qWaitFor([this] { return printers(); }))
            break;
        QTest::keyClick(printers(), Qt::Key_Return);
        // Carries out pending deletions now, so the dialog just closed cannot be taken for the
        // list of the next pass.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    // The database answers too, and has read both receipts by then.
    bool answered = false;
    ask(
        &page, [](Database &) {}, [&] { answered = true; }, {});
    EXPECT_TRUE(QTest::qWaitFor([&] { return answered && connections > 0; }));
    // The second receipt has not even connected while the first one holds the printer.
    EXPECT_EQ(connections, 1);
    // One permit for each receipt; with fewer the second would wait forever.
    paper.release(2);
    finish();
    ASSERT_EQ(platform.receipts.size(), 2);
    EXPECT_TRUE(platform.receipts[1].contains("Name: Ravi"));
}

TEST_F(ThermalPrinterServiceTest, TheViewerPrintsOnTheRollToo) {
    InvoicePdfServices::previewPDF(&page, bill());
    finish();
    press("Print");
    // Print in the preview opens the list of printers instead of a system print dialog.
    ASSERT_TRUE(printers());
    // The second click of a double click on Print.
    QTest::mouseClick(page.windowHandle(), Qt::LeftButton, {}, {2, 2});
    // The stray click must have left the list open, so that Return still chooses a printer, and
    // exactly one receipt comes out.
    key(Qt::Key_Return);
    EXPECT_EQ(platform.receipts.size(), 1);
}

} // namespace
