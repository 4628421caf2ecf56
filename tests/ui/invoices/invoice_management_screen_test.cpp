/*
 * Drives the invoice list as a user would, over 21 stored invoices: paging, search, sorting,
 * filtering, and rows that change in the database behind its back. Tests change the tables
 * directly and then compare the numbers in the visible rows. What a row shows can therefore be
 * older than the database, and the actions must cope with that.
 */
#include "support/company_page.h"
#include "support/rows.h"
#include "ui/invoices/invoice_management_screen.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QBoxLayout>
#include <QLineEdit>
#include <QTest>

namespace {

class InvoiceListTest : public CompanyPage {
protected:
    // With ten rows a page, 21 invoices make pages of 10, 10 and 1. Only number 4 (i == 3) belongs
    // to Asha. The screen is made last so that its first load finds them all.
    InvoiceListTest() {
        inDatabase([](Database &db) {
            for (int i = 0; i < 21; ++i)
                InvoiceService::insertInvoice(
                    db, {.id = InvoiceService::generateNextId(db),
                         .invoiceNumber = InvoiceService::generateNextInvoiceNumber(db, "Invoice"),
                         .customer = {.id = "c", .name = i == 3 ? "Asha" : "Ravi"},
                         .date = AppDate::now(),
                         .type = "Invoice"});
        });
        list = show(new InvoiceManagementScreen({.id = "user-001", .userType = "admin"}, "Invoice", {}));
    }

    /// The numbers of the rows, without their zeros.
    QList<int> rows() const {
        QList<int> numbers;
        for (const InvoiceRow &row : table()->rows())
            numbers.append(row.invoice.invoiceNumber.value_or(QString()).toInt());
        return numbers;
    }

    // The cast isn't checked at run time: it holds as long as the first table inside the screen is
    // the one with invoice rows.
    Table<InvoiceRow> *table() const {
        return static_cast<Table<InvoiceRow> *>(list->findChild<TableView *>());
    }

    InvoiceManagementScreen *list = nullptr;
};

// Ticks belong to the page they were set on and are gone after "Next". "Refresh" goes back to the
// first page.
TEST_F(InvoiceListTest, ShowsTheNewestFirstPageByPage) {
    EXPECT_EQ(rows(), QList<int>({21, 20, 19, 18, 17, 16, 15, 14, 13, 12}));
    table()->togglePage();
    press("Next");
    EXPECT_TRUE(table()->ticked().isEmpty());
    press("Next");
    EXPECT_EQ(rows(), QList<int>({1}));
    EXPECT_FALSE(findButton(*list, "Next")->isEnabled());
    press("Refresh");
    EXPECT_EQ(rows().first(), 21);
}

// The third page holds only number 1. Without it there are 20 invoices, so the list must fall back
// to the second page and not show an empty third.
TEST_F(InvoiceListTest, TheLastPageGivesWayWhenItsRowsAreTrashed) {
    press("Next");
    press("Next");
    runRowAction(*table(), 0, "Move to Trash");
    finish();
    press("Move to Trash");
    EXPECT_EQ(rows(), QList<int>({11, 10, 9, 8, 7, 6, 5, 4, 3, 2}));
}

// The search starts from page two and has a single hit, which would be missed if the page were
// kept. "ashes" finds nothing, and the pager's button goes away.
TEST_F(InvoiceListTest, ASearchBeginsOnTheFirstPage) {
    press("Next");
    UserInput::click(list->findChild<SearchField *>());
    UserInput::type(page, "ash");
    finish();
    EXPECT_EQ(rows(), QList<int>({4}));
    UserInput::type(page, "es");
    finish();
    EXPECT_FALSE(findButton(*list, "Next"));
}

// The row was loaded before its invoice was trashed, so each handler must look at the database
// again before opening anything.
TEST_F(InvoiceListTest, WhatWasTrashedMeanwhileIsNeitherShownNorCopied) {
    const InvoiceRow row = table()->rows().first();
    inDatabase([id = row.invoice.id](Database &db) {
        db.run("UPDATE invoices SET deleted_at = date WHERE id = ?", id);
    });
    ActionGuard guard;
    const DocumentHandlers handlers{.work = {{&page, &guard, [] {}}}};
    for (const ListAction action : {ListAction::View, ListAction::Duplicate}) {
        handlers.handler(action, row)();
        finish();
        EXPECT_TRUE(messages().join(' ').contains("has been moved to the trash")) << int(action);
        EXPECT_FALSE(page.findChild<DialogFrame *>()) << int(action);
    }
}

// Renaming the table makes the next query fail. "Retry" asks for the page that failed, so it shows
// 11 first, not 21.
TEST_F(InvoiceListTest, AFailedLoadStandsInPlaceOfOldRows) {
    inDatabase([](Database &db) { db.run("ALTER TABLE invoices RENAME TO moved"); });
    press("Next");
    EXPECT_FALSE(table()->isVisible());
    inDatabase([](Database &db) { db.run("ALTER TABLE moved RENAME TO invoices"); });
    press("Retry");
    EXPECT_EQ(rows().first(), 11);
}

TEST_F(InvoiceListTest, ARefusalTakesItsRowAwayAndGoesWithTheNextDocument) {
    // Adding 0 makes SQLite compare the number as a value, so leading zeros don't matter.
    inDatabase(
        [](Database &db) { db.run("UPDATE invoices SET deleted_at = date WHERE invoice_number + 0 = 21"); });
    runRowAction(*table(), 0, "Edit");
    finish();
    EXPECT_EQ(rows().first(), 20);
    // Opening the next document must clear the earlier refusal, which this test never read.
    runRowAction(*table(), 0, "View");
    finish();
    EXPECT_EQ(messages(), QStringList());
}

TEST_F(InvoiceListTest, IsSortedAndNarrowedToACustomer) {
    // All invoices share one customer id, so the filter couldn't tell them apart; the name serves
    // as id here.
    inDatabase([](Database &db) { db.run("UPDATE invoices SET customer_id = customer_name"); });
    press("Sort");
    key(Qt::Key_Down);
    key(Qt::Key_Return);
    EXPECT_EQ(rows().first(), 1);

    press("Customer");
    type("Search customers…", "SH");
    key(Qt::Key_Return);
    EXPECT_EQ(rows(), QList{4});
    EXPECT_TRUE(findButton(page, "Asha"));
}

} // namespace
