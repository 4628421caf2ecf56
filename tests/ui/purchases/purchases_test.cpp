/*
 * Tests purchase bills from the single line up to the screens. The first tests call the quantity
 * stepping and the line input directly; the others work through the bill and supplier screens and
 * then read stock, bills and suppliers back from the database. The fixture starts with one tea in
 * stock, and openWithBill() adds a bill for three, which brings the stock to 4. Later stock
 * figures build on these numbers. Several tests change the database behind an open form or remove
 * the page during a save, to see what is stored and told all the same.
 */
#include "core/company/settings_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "support/company_page.h"
#include "support/rows.h"
#include "ui/purchases/bills/bill_line_dialog.h"
#include "ui/purchases/bills/purchase_bill_management_screen.h"
#include "ui/purchases/suppliers/supplier_management_screen.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/pages/leave_guard.h"

namespace {

// A step that would reach zero or less leaves the text as it was: 1 and 0.5 stay, while 1.1 goes
// to 0.1. Empty text counts as zero, the comma in 1,200 is read as grouping, and 1/2 is no number
// and stays untouched.
TEST(BillLine, StepsNeverReachZero) {
    for (const auto &[typed, step, stepped] : {std::tuple("1", -1, "1"),
                                               {"2.5", -1, "1.5"},
                                               {"0.5", -1, "0.5"},
                                               {"1.1", -1, "0.1"},
                                               {"", 1, "1"},
                                               {"1/2", 1, "1/2"},
                                               {"1,200", 1, "1201"},
                                               {"2.0", 1, "3"}})
        EXPECT_EQ(steppedQuantity(typed, step), stepped);
}

TEST(BillLine, AnEmptyRateIsZero) {
    // No purchase price is given, so the sale price of 250 is offered as the cost.
    BillLineInput added = BillLineInput::of(Product{.id = "tea", .name = "Tea", .price = 250, .taxRate = 5});
    EXPECT_EQ(added.cost, "250.00");
    PurchaseBillItem line = added.written();
    EXPECT_EQ(line.taxRate, 5);
    added.taxRate.clear();
    // A cleared rate means 0; it does not fall back to the product's 5.
    EXPECT_EQ(added.written().taxRate, 0);

    BillLineInput edited = BillLineInput::of(line);
    EXPECT_EQ(edited.quantity, "1.0");
    edited.taxRate.clear();
    edited.name = "Another";
    line.taxRate = 0;
    // The name was changed too, yet the result has to equal the first line with nothing but its
    // rate set to zero.
    EXPECT_EQ(edited.written(), line);
}

TEST(BillLine, TheOfferedCostIsReadAsItWasPaidInEveryLanguage) {
    const struct {
        const char *language;
        double paid;
        const char *offered;
    } cases[] = {{"en", 0.125, "0.125"}, {"es", 0.125, "0.1250"},   {"fr", 1.125, "1.1250"},
                 {"fr", 120, "120.00"},  {"es", 1234.5, "1234.50"}, {"en", 100 / 1.18, "84.7458"}};
    for (const auto &[language, paid, offered] : cases) {
        AppLocalizations::use(lookupAppLocalizations(language));
        const BillLineInput input = BillLineInput::of(Product{.id = "screw", .purchasePrice = paid});
        EXPECT_EQ(input.cost, offered);
        EXPECT_NEAR(input.written().costPerUnit, paid, 0.00005);
    }
    // The language is shared by the whole program, and the tests below find fields and buttons by
    // their English texts.
    AppLocalizations::use(lookupAppLocalizations("en"));
}

class PurchasesTest : public CompanyPage {
protected:
    PurchasesTest() {
        inDatabase([](Database &db) {
            // This name contains Tea as well, so a search for tea has two candidates, and the
            // stock figures tell whether the goods were picked.
            insertRecord<Product>(db, {.id = "fit", .name = "Tea service", .type = "service"});
            insertRecord<Product>(db, {.id = "tea", .name = "Tea", .price = 100, .stock = 1});
            SupplierService::insertSupplier(db, {.id = "mill", .name = "Mill"});
        });
    }

    void openWithBill() {
        inDatabase([](Database &db) {
            PurchaseBillService::insertPurchaseBill(
                db,
                {.id = "b",
                 .supplierId = "mill",
                 .supplierName = "Mill",
                 .attachmentPath = "scan.pdf",
                 .items = {{.productId = "tea", .productName = "Tea", .quantity = 3, .costPerUnit = 100}}});
        });
        show(new PurchaseBillManagementScreen(admin));
    }

    int stock() {
        // The result is dereferenced unchecked, so the tea record has to exist.
        return inDatabase(
            [](Database &db) { return *db.value<int>("SELECT stock FROM products WHERE id = 'tea'"); });
    }

    QList<PurchaseBill> bills() {
        return inDatabase(
            [](Database &db) { return PurchaseBillService::getPurchaseBillsPaginated(db, {}); });
    }

    const User admin{.id = "user-001", .userType = "admin"};
};

TEST_F(PurchasesTest, ABillIsRefusedUntilItIsCompleteAndStoredOnce) {
    show(new PurchaseBillManagementScreen(admin));
    press("New Purchase Bill");
    // Part of a name, typed but not picked, is no supplier. Further down the full name, in lower
    // case and left with Tab, is enough.
    type("Supplier *", "Mil");
    press("Save Draft");
    EXPECT_EQ(messages().value(0), "Please select a supplier or switch to walk-in.");
    pick("Supplier *", "mi");
    press("Save Purchase Bill");
    EXPECT_EQ(messages().value(0), "Add at least one item.");
    type("Supplier *", "mill");
    key(Qt::Key_Tab);

    pick("Search products to add...", "TEA");
    // The first two quantities are refused and the line stays open for the next one, so only the 4
    // is added.
    for (const char *quantity : {".", "0", "4"}) {
        type("Quantity", quantity);
        press("Add");
    }
    // FAIL stops the insert but leaves earlier changes of the transaction standing, so a
    // half-stored bill would show as a changed stock or, after the second save, as a second bill.
    run("CREATE TRIGGER full BEFORE INSERT ON stock_transactions BEGIN SELECT RAISE(FAIL, 'full'); END");
    press("Save Purchase Bill");
    EXPECT_EQ(stock(), 1);
    run("DROP TRIGGER full");
    press("Save Purchase Bill");
    // The one in stock and the four bought.
    EXPECT_EQ(stock(), 5);
    ASSERT_EQ(bills().size(), 1);
    EXPECT_EQ(bills().first().supplierId, "mill");
    EXPECT_EQ(bills().first().supplierName, "Mill");
    EXPECT_EQ(bills().first().total(), 400);
}

TEST_F(PurchasesTest, StockFollowsCorrectionTrashAndRestoring) {
    openWithBill();
    act("Edit");
    EXPECT_FALSE(findButton(page, "Save Draft"));
    act("Edit item");
    type("Quantity", "10");
    press("Save");
    press("Walk-in Supplier");
    press("Save Purchase Bill");
    // The correction takes back the 3 first stored and adds 10: 4 - 3 + 10 = 11. Trashing the bill
    // then takes off the 10, and restoring it adds them again.
    EXPECT_EQ(stock(), 11);
    const PurchaseBill stored = bills().value(0);
    EXPECT_EQ(stored.attachmentPath, "scan.pdf");
    // Walk-in removes the link to the supplier record but keeps the name on the bill.
    EXPECT_EQ(stored.supplierId, std::nullopt);
    EXPECT_EQ(stored.supplierName, "Mill");

    act("Delete");
    press("Move to Trash");
    EXPECT_EQ(stock(), 1);
    press("Trash");
    runRowAction(*Overlay::top(&page), 0, "Restore");
    finish();
    EXPECT_EQ(stock(), 11);
}

// The stored bill points to a supplier who is in the trash. Typing another name must not keep that
// link, or the bill would go to Mill under the name Miller.
TEST_F(PurchasesTest, AnotherNameIsNotTheTrashedSupplier) {
    run("UPDATE suppliers SET deleted_at = '2026-01-01'");
    openWithBill();
    act("Edit");
    type("Supplier *", "Miller");
    press("Save Purchase Bill");
    EXPECT_EQ(messages().value(0), "Please select a supplier or switch to walk-in.");
}

TEST_F(PurchasesTest, WhatAnotherWindowHasStoredIsNeitherUndoneNorDoubled) {
    openWithBill();
    act("Apply Payment");
    // The same payment is stored while the form for it is already open. Recording it again must
    // leave a single payment.
    inDatabase([](Database &db) { SupplierPaymentService::payBill(db, "b", {100, {2026, 1, 1}}); });
    type("Amount (Rs.)", "100");
    press("Record Payment");
    EXPECT_EQ(bills().first().payments.size(), 1);

    act("Edit");
    // The quantity changes under the open editor. Saving without having touched the line must keep
    // the 20 and not write back the old 3.
    run("UPDATE purchase_bill_items SET quantity = 20");
    press("Save Purchase Bill");
    EXPECT_EQ(bills().first().items.first().quantity, 20);
}

// The bill is stored while the stock is unlimited and trashed once it is counted. The three teas
// are taken off all the same: 30 - 3 = 27.
TEST_F(PurchasesTest, TheTrashTakesTheGoodsOfTheBill) {
    run("UPDATE products SET unlimited_stock = 1");
    openWithBill();
    run("UPDATE products SET unlimited_stock = 0, stock = 30");
    act("Delete");
    press("Move to Trash");
    EXPECT_EQ(stock(), 27);
}

TEST_F(PurchasesTest, APaymentIsToldAlsoWhenThePageHasBeenLeft) {
    openWithBill();
    act("Apply Payment");
    // The button is clicked directly and the page deleted before finish(), so the payment
    // completes with no page left to report it.
    findButton(*Overlay::top(&page), "Record Payment")->click();
    delete page.findChild<PurchaseBillManagementScreen *>();
    finish();
    EXPECT_EQ(messages(), QStringList(AppLocalizations::of().purchaseBillMgmtPaymentRecordedMessage()));
}

TEST_F(PurchasesTest, ATypedBillIsLeftOnlyAfterAQuestion) {
    LeaveGuard leaving;
    QList<bool> answers;
    // Each call asks to leave and records the answer once it is known, which for a filled form is
    // after a button of the question has been pressed.
    const auto leave = [&] { leaving.ask([&](bool mayLeave) { answers.append(mayLeave); }); };
    show(new PurchaseBillManagementScreen(admin, &leaving));
    press("New Purchase Bill");
    leave();
    pick("Supplier *", "mi");
    leave();
    press("Keep Editing");
    EXPECT_TRUE(bills().isEmpty());
    leave();
    press("Save Draft");
    // The empty form lets go without a question, Keep Editing refuses, and Save Draft stores the
    // bill before it agrees.
    EXPECT_EQ(answers, QList({true, false, true}));
    EXPECT_EQ(bills().value(0).supplierName, "Mill");
}

TEST_F(PurchasesTest, TheArrowOfABillAsksLikeEveryWayOut) {
    openWithBill();
    const auto isOpen = [this] { return findButton(page, "Save Purchase Bill") != nullptr; };
    act("Edit");
    press("Back");
    EXPECT_FALSE(isOpen()) << "nothing was changed";
    act("Edit");
    type("Bill Number (optional)", "B-7");
    press("Back");
    press("Keep Editing");
    EXPECT_TRUE(isOpen());
    press("Back");
    // Save in the question stores B-7 and closes the form. Discard later closes it too, but B-8 is
    // not stored.
    press("Save");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(bills().first().billNumber, "B-7");
    act("Edit");
    type("Bill Number (optional)", "B-8");
    press("Back");
    press("Discard");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(bills().first().billNumber, "B-7");
}

TEST_F(PurchasesTest, CostsForAdministratorsAreNotOfferedToAClerk) {
    inDatabase([](Database &db) {
        db.execute("UPDATE products SET purchase_price = 61; UPDATE users SET user_type = 'user'");
        SettingsService::setSetting(db, SettingKey::productColumnsConfig,
                                    ProductColumnsConfig{.purchasePriceAdminOnly = true});
    });
    // The screen is given an administrator, while the stored user has just become an ordinary one;
    // the stored type has to decide what is shown.
    show(new PurchaseBillManagementScreen(admin));
    press("New Purchase Bill");
    type("Search products to add...", "tea");
    for (const EntryList *list : page.findChildren<EntryList *>())
        for (const ListEntry &entry : list->entries())
            EXPECT_FALSE(entry.line.contains("61"));
    key(Qt::Key_Return);
    // The cost stays empty: neither the hidden 61 nor the sale price of 100 stands in for it.
    EXPECT_EQ(field(AppLocalizations::of().purchaseBillMgmtCostPerUnitLabel())->text(), "");
}

TEST_F(PurchasesTest, ABillIsPaidInTwoParts) {
    openWithBill();
    act("View");
    press("Record Payment");
    // The bill comes to 3 × 100 = 300. A lone point is no amount and 300.01 is more than is owed,
    // so only the 100 is recorded and 200.00 is offered next.
    for (const char *amount : {".", "300.01", "100"}) {
        type("Amount (Rs.)", amount);
        press("Record Payment");
    }
    press("Record Payment");
    EXPECT_EQ(field("Amount (Rs.)")->text(), "200.00");
    press("Record Payment");
    EXPECT_FALSE(findButton(page, "Record Payment"));
    EXPECT_EQ(bills().first().payments.size(), 2);
    press("Close");
    // Takes the messages gathered so far, so that the first one read below comes from Apply
    // Payment.
    messages();
    act("Apply Payment");
    EXPECT_EQ(messages().value(0), "This bill is already fully paid.");
}

TEST_F(PurchasesTest, ASupplierIsAddedAndEdited) {
    show(new SupplierManagementScreen(admin));
    press("Add Supplier");
    type("Name", " Agro ");
    type("Phone", "98");
    press("Add Supplier");
    act("Edit");
    type("Phone", "");
    press("Save Changes");
    const QList<Supplier> all = inDatabase(&SupplierService::getAllSuppliers);
    ASSERT_EQ(all.size(), 2);
    // The spaces around the name are gone, and the emptied phone is stored as not set.
    EXPECT_EQ(all.last(), (Supplier{.id = all.last().id, .name = "Agro"}));
}

TEST_F(PurchasesTest, ASupplierFormOutlastsItsSaveAndAFailureIsAlwaysTold) {
    run("CREATE TRIGGER full BEFORE INSERT ON suppliers BEGIN SELECT RAISE(FAIL, 'full'); END");
    auto *screen = new SupplierManagementScreen(admin);
    show(screen);
    press("Add Supplier");
    type("Name", "Agro");
    // A QPointer turns null when the panel is deleted, so the check after the save can tell a
    // closed panel from an open one.
    const QPointer<Overlay> panel = Overlay::top(&page);
    const auto pressBeside = [&] { QTest::mousePress(panel, Qt::LeftButton, {}, {1, 1}); };
    findButton(*panel, "Add Supplier")->click();
    pressBeside();
    // While the save is running, neither a press beside the panel nor any of its buttons may close
    // it or start a second save; the single message afterwards shows that only one was tried.
    for (QAbstractButton *button : panel->findChildren<QAbstractButton *>())
        button->click();
    finish();
    ASSERT_TRUE(panel && panel->isVisible());
    EXPECT_EQ(messages().size(), 1);
    pressBeside();
    EXPECT_TRUE(Overlay::top(&page));
    press("Cancel");

    press("Add Supplier");
    type("Name", "Agro");
    findButton(*Overlay::top(&page), "Add Supplier")->click();
    // This time the screen goes while the save is running, and the failure still has to be told.
    delete screen;
    finish();
    EXPECT_EQ(messages().size(), 1);
}

TEST_F(PurchasesTest, MessagesLeaveTheProductSearchFree) {
    show(new PurchaseBillManagementScreen(admin));
    press("New Purchase Bill");
    press("Save Purchase Bill");
    const MessageBars &bars = MessageBars::of(&page);
    const QLineEdit *search = field("Search products to add...");
    ASSERT_TRUE(bars.isVisible());
    // The search field is mapped to the page because the geometry of the bars is given in their
    // parent's coordinates.
    EXPECT_FALSE(bars.geometry().intersects({search->mapTo(&page, QPoint()), search->size()}));
}

} // namespace
