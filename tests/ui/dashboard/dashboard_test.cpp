/*
 * Tests the dashboard from its plain functions up to the whole page. Amount texts, row offers and
 * the choice of banner are checked as functions of their input, the banners against a shop's
 * stored data. The page tests share a fixture that stores one product without stock and one
 * invoice, signs in an administrator and shows the dashboard. They then change the database behind
 * the page and act through rows, buttons and keys, so the stored state and the state on screen can
 * differ. What counts afterwards is the list rows, the messages and what can be read back from the
 * database.
 */
#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/sales/invoice_service.h"
#include "support/company_page.h"
#include "support/rows.h"
#include "support/shop.h"
#include "ui/dashboard/dashboard_actions.h"
#include "ui/dashboard/dashboard_home.h"
#include "ui/session/session.h"
#include "ui/session/state/state_cells.h"
#include "ui/widgets/charts/bar_chart.h"

namespace {

// The unit is picked from the exact amount and the quotient is rounded afterwards. 99,999.99 is
// below 100,000, so it is divided by 1,000 and rounds to 100.0K instead of moving up to 1.00L;
// 9,999,999 becomes 100.00L in the same way. Negative amounts get no unit.
TEST(Dashboard, ShortAmountsChooseTheirStepBeforeRounding) {
    // The first element is a spelled-out pair because the type of the list is deduced from it; the
    // braced ones are converted to a double and a text.
    for (const auto &[amount, text] : {std::pair(999.99, "999.99"),
                                       {1000, "1.0K"},
                                       {99'999.99, "100.0K"},
                                       {100'000, "1.00L"},
                                       {9'999'999, "100.00L"},
                                       {12'345'678, "1.23Cr"},
                                       {-5000, "-5000.00"}})
        EXPECT_EQ(shortAmount(amount), text);
}

// Payment depends on what is already paid: a declined invoice or a receipt offers it disabled
// without payments and enabled with one. A draft has no Download at all, which differs from a
// disabled one.
TEST(Dashboard, WhatEachDocumentOffers) {
    using enum RowCommand;
    // Edit, Download, Payment: + enabled, - disabled, a blank absent.
    const std::pair<Invoice, const char *> cases[] = {
        {{.type = "Invoice"}, "+++"},
        {{.type = "Invoice", .isDraft = true}, "+ -"},
        {{.type = "Invoice", .status = "declined"}, "-+-"},
        {{.type = "Invoice", .payments = {InvoicePayment()}, .status = "declined"}, "-++"},
        {{.type = "Quotation", .status = "declined"}, "-+-"},
        {{.type = "Receipt"}, "++-"},
        {{.type = "Receipt", .payments = {InvoicePayment()}}, "+++"},
        {{.type = "Credit Note"}, "-+-"},
        {{.type = "Debit Note", .isDraft = true}, "+ -"}};
    for (const auto &[document, expected] : cases) {
        std::string offers;
        // The number of the offer picks a character from " -+", so this relies on the order absent
        // 0, disabled 1, enabled 2. A draft invoice yields '+', ' ' and '-', hence "+ -".
        for (const RowCommand action : {Edit, Download, Payment})
            offers += " -+"[int(offerOf(action, document, false))];
        EXPECT_EQ(offers, expected) << qPrintable(document.type);
        // With false as the last argument, Delete is disabled for all documents of the table,
        // whatever their type or status.
        EXPECT_EQ(offerOf(Delete, document, false), Offer::Disabled);
    }
}

// Documents are counted over the whole test: 10 bring no banner, the 11th brings support.
// Dismissed at 11, it stays away at 49 and returns with the 50th.
TEST(Dashboard, BannersTakeTurnsAndSupportReturnsWithEachMilestone) {
    Shop shop;
    // Reads the data anew at each call, so dismissals and sales stored in between take effect.
    const auto banner = [&](bool admin, bool purchases) {
        return DashboardData::read(shop, admin).banner(admin, purchases);
    };
    // Stores all documents of one call within a single transaction. The count runs down to zero,
    // so it must not be negative.
    const auto sell = [&](int count) {
        shop->transaction([&] {
            while (count--)
                shop.stored(shop.document());
        });
    };
    // The purchases banner comes first, but only for an administrator who has purchases switched
    // off. The other two combinations go straight to the shortcuts.
    EXPECT_EQ(banner(true, false), Banner::purchases);
    EXPECT_EQ(banner(true, true), Banner::shortcuts);
    EXPECT_EQ(banner(false, false), Banner::shortcuts);
    storeDismissal(shop, Banner::shortcuts, 0);
    EXPECT_EQ(banner(false, false), Banner::layouts);
    storeDismissal(shop, Banner::layouts, 0);
    sell(10);
    EXPECT_EQ(banner(false, false), std::nullopt);
    sell(1);
    EXPECT_EQ(banner(false, false), Banner::support);
    storeDismissal(shop, Banner::support, 11);
    sell(38);
    EXPECT_EQ(banner(false, false), std::nullopt);
    sell(1);
    EXPECT_EQ(banner(false, false), Banner::support);
}

// Fixture with one row for each list the tests act on: a product with stock 0 for "Out of Stock"
// and an invoice of today for "Recent Documents". The user is a member, so it is ready when the
// constructor body passes it to the session and the page. Duplicating only notes the requested
// type in duplicatedAs.
class DashboardPage : public CompanyPage {
protected:
    DashboardPage() {
        inDatabase([](Database &db) {
            insertRecord<Product>(db, {.id = "tea", .name = "Tea", .stock = 0});
            InvoiceService::insertInvoice(
                db,
                {.id = "1", .items = {Shop::item("custom-1", 1)}, .date = AppDate::now(), .type = "Invoice"});
        });
        Session::instance().setUser(admin);
        show(new DashboardHome(
            admin, {.onCloneInvoice = [this](const Invoice &, const QString &type) { duplicatedAs = type; },
                    .reportsLocked = [] { return false; }}));
    }

    // Finds a table by its accessible name, hidden ones included, which lets a test ask whether a
    // list is visible. The title must belong to an existing table, as the result of the search is
    // dereferenced directly.
    TableView &list(const QString &title) const {
        const QList<TableView *> tables = page.findChildren<TableView *>();
        return **std::ranges::find(tables, title, &QWidget::accessibleName);
    }

    const User admin{.id = "user-001", .userType = "admin"};
    QString duplicatedAs;
};

TEST_F(DashboardPage, OnlyAWholeNumberRestocks) {
    runRowAction(list("Out of Stock"), 0, "Update Stock");
    finish();
    // A negative, a fractional, a blank and a too large number: 99999999999 exceeds the 2147483647
    // that a 32-bit int can hold. After each one the dialog must still be open and the field must
    // carry a description of the error.
    for (const char *typed : {"-3", "2.5", " ", "99999999999"}) {
        type("New Stock Quantity", typed);
        press("Update");
        ASSERT_TRUE(Overlay::top(&page)) << typed;
        EXPECT_FALSE(field("New Stock Quantity")->accessibleDescription().isEmpty()) << typed;
    }
    key(Qt::Key_Escape);

    runRowAction(list("Out of Stock"), 0, "Update Stock");
    finish();
    // The text goes to whatever has the focus, so the quantity field must have it as soon as the
    // dialog opens. The blanks around the 7 are dropped.
    UserInput::type(page, " 7 ");
    // A click near the corner of the window, outside the dialog, must not close it: the next step
    // still needs its Update button and the typed 7.
    QTest::mouseClick(page.windowHandle(), Qt::LeftButton, {}, {5, 5});
    press("Update");
    // With 7 in stock the product leaves the first list, which is then hidden for want of rows,
    // and turns up in the second.
    EXPECT_FALSE(list("Out of Stock").isVisible());
    EXPECT_TRUE(list("Low Stock").isVisible());
    EXPECT_TRUE(list("Low Stock").rowText(0).endsWith("Stock: 7"));
}

// The session goes on holding an administrator while the stored user loses the right. The refusal
// shows that the stored right decides at the moment of deleting, not the one known at sign-in.
TEST_F(DashboardPage, DeletingNeedsARightThatIsStillStored) {
    run("UPDATE users SET user_type = 'user'");
    runRowAction(list("Recent Documents"), 0, "Delete");
    press("Delete");
    EXPECT_EQ(messages().value(0), "Error deleting document: Only an administrator can do this.");
    run("UPDATE users SET user_type = 'admin'");
    runRowAction(list("Recent Documents"), 0, "Delete");
    press("Delete");
    EXPECT_EQ(list("Recent Documents").rowCount(), 0);
}

// The statements run without a refresh, so the rows on screen are stale when they are used.
TEST_F(DashboardPage, ARowThatIsOutOfDateIsNotActedOn) {
    run("UPDATE products SET stock = 50");
    runRowAction(list("Out of Stock"), 0, "Update Stock");
    finish();
    // The dialog shows the stored 50, not the 0 that was in stock when the list was filled.
    EXPECT_EQ(field("New Stock Quantity")->text(), "50");
    run("DELETE FROM products");
    press("Update");
    EXPECT_EQ(messages(), QStringList("This product has been deleted in the meantime."));
    press("Cancel");

    // The number changes after the row was drawn. The confirmed deletion is not carried out, and
    // the list comes back with the new number.
    run("UPDATE invoices SET invoice_number = '00000200'");
    runRowAction(list("Recent Documents"), 0, "Delete");
    press("Delete");
    EXPECT_TRUE(list("Recent Documents").rowText(0).contains("#00000200"));

    // A deletion mark counts as deleted: nothing opens, and the row disappears from the list.
    run("UPDATE invoices SET deleted_at = '2026-01-01'");
    runRowAction(list("Recent Documents"), 0, "View");
    finish();
    EXPECT_FALSE(Overlay::top(&page));
    EXPECT_EQ(list("Recent Documents").rowCount(), 0);
}

TEST_F(DashboardPage, ADocumentIsDuplicated) {
    runRowAction(list("Recent Documents"), 0, "Duplicate");
    finish();
    press("Quotation");
    EXPECT_EQ(duplicatedAs, "Quotation");
}

TEST_F(DashboardPage, OnlyInvoicesAreMarkedUnpaid) {
    chooseFromMenu(page, "Dashboard Layout", "Bento");
    finish();
    EXPECT_TRUE(list("Recent Documents").rowText(0).endsWith("Unpaid"));
    // For these types the row ends with the amount itself, so no payment mark follows it. Refresh
    // is needed because the update bypasses the page.
    for (const char *type : {"Receipt", "Quotation", "Credit Note", "Debit Note"}) {
        run(QString("UPDATE invoices SET type = '%1'").arg(type));
        press("Refresh");
        EXPECT_TRUE(list("Recent Documents").rowText(0).endsWith(" 10.00"))
            << qPrintable(list("Recent Documents").rowText(0));
    }
}

TEST_F(DashboardPage, AnOverdueInvoiceIsOwedInItsOwnCurrency) {
    // A due date in 2001 is past on whatever day the test runs. The row must show the invoice's
    // own symbol in front of the amount.
    run("UPDATE invoices SET currency_code = 'USD', currency_symbol = '$', due_date = "
        "'2001-01-01T00:00:00.000'");
    press("Refresh");
    EXPECT_TRUE(list("Overdue").rowText(0).endsWith("$ 10.00")) << qPrintable(list("Overdue").rowText(0));
}

TEST_F(DashboardPage, AFinalCreditNoteIsNotErased) {
    run("UPDATE invoices SET type = 'Credit Note'");
    press("Refresh");
    runRowAction(list("Recent Documents"), 0, "Delete");
    press("Delete");
    EXPECT_TRUE(messages().value(0).contains("final credit note"));
    EXPECT_EQ(list("Recent Documents").rowCount(), 1);
}

TEST_F(DashboardPage, WhatIsNotStoredDoesNotHappen) {
    // The trigger makes each insert into the settings fail. The switch must then stay off in
    // memory as well and a message must appear; once the trigger is gone, the same button
    // succeeds.
    run("CREATE TRIGGER full BEFORE INSERT ON settings BEGIN SELECT RAISE(FAIL, 'full'); END");
    press("Enable");
    EXPECT_FALSE(stateCells().enablePurchaseBillsAndSuppliersProvider.value());
    EXPECT_FALSE(messages().isEmpty());
    run("DROP TRIGGER full");
    press("Enable");
    EXPECT_TRUE(stateCells().enablePurchaseBillsAndSuppliersProvider.value());
    EXPECT_TRUE(findButton(page, "View all"));
}

TEST_F(DashboardPage, ChoosingALayoutStoresItAndDismissesItsBanner) {
    chooseFromMenu(page, "Dashboard Layout", "Bento");
    finish();
    EXPECT_TRUE(page.findChild<BarChart *>());
    // Reads from the database rather than from the page, which proves that both the layout and the
    // dismissal were stored.
    const DashboardData stored = inDatabase([](Database &db) { return DashboardData::read(db, true); });
    EXPECT_EQ(stored.layout, "bento");
    EXPECT_TRUE(stored.dismissed.contains(Banner::layouts));
}

} // namespace
