/*
 * Follows purchase bills from draft to trash and checks what they do to stock, purchase price,
 * last purchase date and the supplier's balance. A final bill moves the stock of its products and
 * may set their price; changing, deleting or restoring it corrects both, and a failure undoes the
 * whole step. The fixture holds one counted and one unlimited product and a fixed clock, and its
 * helpers turn a product and the stock movements into short texts to compare. The last test needs
 * no fixture and covers the filter by payment status.
 */
#include "core/products/product_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "core/storage/failure.h"
#include "support/stored_records.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

using namespace PurchaseBillService;

namespace {

QDateTime day(int day) {
    return QDateTime({2026, 4, day}, {0, 0}, Qt::UTC);
}

class PurchaseTest : public testing::Test {
protected:
    PurchaseTest() {
        AppDate::setNow(day(20));
        insertProducts(db, {{.id = "rice", .name = "Rice", .stock = 1, .purchasePrice = 5},
                            {.id = "water", .name = "Water", .unlimitedStock = true}});
    }

    // Has a single line of rice, so its total is quantity times cost. It carries no id for the
    // line and no payments, and the tests save it over stored bills as it is.
    static PurchaseBill bill(const QString &id, int date, double quantity, double cost) {
        return {.id = id,
                .supplierId = "s",
                .supplierName = "Mill",
                .billDate = day(date),
                .items = {{.productId = "rice", .quantity = quantity, .costPerUnit = cost}}};
    }

    /// "stock price date"
    QString rice() {
        const Product product = *ProductService::getProductById(db, "rice");
        return QString("%1 %2 %3")
            .arg(product.stock)
            .arg(product.purchasePrice)
            .arg(product.lastPurchaseDate ? AppDate::dateKey(*product.lastPurchaseDate).last(2) : "-");
    }

    QStringList movements() {
        // The rowid gives the order of writing. COALESCE is needed because joining text with NULL
        // gives NULL in SQL, which would lose the whole row's text.
        return db->values<QString>("SELECT transaction_type || ' ' || quantity_change || ' ' || stock_before "
                                   "|| '>' || stock_after || ' ' "
                                   "|| COALESCE(unit_cost, '-') || ' ' || substr(transaction_date, 9, 2) || "
                                   "' ' || COALESCE(notes, '-') "
                                   "FROM stock_transactions ORDER BY rowid");
    }

    TestCompany db;
};

TEST_F(PurchaseTest, ABillThroughItsLife) {
    PurchaseBill first = bill("1", 10, 2.5, 118);
    first.isDraft = true;
    // A draft touches neither stock nor price.
    insertPurchaseBill(db, first);
    EXPECT_EQ(rice(), "1 5 -");

    first.isDraft = false;
    first.items[0].taxRate = 18;
    // With 18 % tax included, a cost of 118 is a price of 100.
    first.items[0].costIncludesTax = true;
    // None of these three lines moves stock: water is unlimited, "gone" is no stored product, and
    // the sacks name no product at all.
    first.items.append({.productId = "water", .quantity = 7, .costPerUnit = 1});
    first.items.append({.productId = "gone", .quantity = 7});
    first.items.append({.productName = "Sacks", .quantity = 7});
    updatePurchaseBill(db, first);
    // 2.5 is rounded to 3 units, so 1 becomes 4.
    EXPECT_EQ(rice(), "4 100 10");

    first.items = {bill("1", 10, 4, 90).items};
    first.billDate = day(11);
    // The old 2.5 is taken back before the new 4 is added, 4 to 1 to 5, and both movements carry
    // the bill's new date.
    updatePurchaseBill(db, first);
    EXPECT_EQ(rice(), "5 90 11");

    softDeletePurchaseBill(db, "1");
    // Deleting or restoring a second time does nothing, or the stock would move twice; the
    // movements below show one of each.
    softDeletePurchaseBill(db, "1");
    // With no bill left the date is cleared, but the last known price stays.
    EXPECT_EQ(rice(), "1 90 -");
    EXPECT_FALSE(getPurchaseBillById(db, "1"));
    EXPECT_THROW(updatePurchaseBill(db, first), Refusal);
    restorePurchaseBill(db, "1");
    restorePurchaseBill(db, "1");
    EXPECT_EQ(rice(), "5 90 11");
    EXPECT_EQ(movements(),
              QStringList(
                  {"purchase 2.5 1.0>4.0 100.0 10 -", "adjustment -2.5 4.0>1.0 - 11 bill update reversal",
                   "purchase 4.0 1.0>5.0 90.0 11 -", "adjustment -4.0 5.0>1.0 - 20 bill soft-delete reversal",
                   "purchase 4.0 1.0>5.0 90.0 11 bill restore"}));

    first.isDraft = true;
    // A final bill can't become a draft again.
    EXPECT_THROW(updatePurchaseBill(db, first), Refusal);
    first.isDraft = false;
    first.createdAt = day(20);
    EXPECT_EQ(getPurchaseBillById(db, "1")->createdAt, first.createdAt);
}

TEST_F(PurchaseTest, AnOldBillMovesOnlyWhatIsCorrected) {
    const auto stock = [this] { return ProductService::getProductById(db, "rice")->stock; };
    // Whoever ends "Unlimited stock" types how much there is.
    const auto whileUnlimited = [this](const std::function<void()> &step) {
        db->run("UPDATE products SET unlimited_stock = 1 WHERE id = 'rice'");
        step();
        db->run("UPDATE products SET unlimited_stock = 0, stock = 30 WHERE id = 'rice'");
    };
    PurchaseBill old = bill("1", 10, 2.5, 60);
    // Two lines for the same product are rounded one by one: 2.5 and 0.5 count as 3 + 1 = 4 units,
    // not as 3.
    old.items += bill("1", 10, 0.5, 60).items;
    // The stock isn't counted at this moment, so the bill is stored without moving it, and the 30
    // typed afterwards already includes its goods.
    whileUnlimited([&] { insertPurchaseBill(db, old); });
    old.notes = "Came late";
    // The quantities are as before, so nothing moves, although the bill never added its units to
    // the count.
    updatePurchaseBill(db, old);
    EXPECT_EQ(stock(), 30);
    softDeletePurchaseBill(db, "1");
    // Deleting takes away the bill's 4 units, whether or not they were once added.
    EXPECT_EQ(stock(), 26);
    restorePurchaseBill(db, "1");
    EXPECT_EQ(stock(), 30);

    old.items[0].quantity = 90;
    updatePurchaseBill(db, old);
    // The first line goes from 3 units to 90, so 30 grows by 87.
    EXPECT_EQ(stock(), 117);
    old.items[0].quantity = 9;
    whileUnlimited([&] { updatePurchaseBill(db, old); });
    // The 9 was stored while the stock was unlimited, so saving the same bill again finds no
    // difference.
    updatePurchaseBill(db, old);
    EXPECT_EQ(stock(), 30);
}

TEST_F(PurchaseTest, ABillThatTheStockCannotHoldIsRefusedWhole) {
    PurchaseBill huge = bill("1", 10, 1e9, 60);
    // Two of the three lines would still fit, as 1 + 2e9 is below 2147483647; the third doesn't,
    // and the first two must not stay.
    huge.items += bill("1", 10, 1e9, 60).items + bill("1", 10, 1e9, 60).items;
    EXPECT_THROW(insertPurchaseBill(db, huge), Refusal);
    EXPECT_EQ(rice(), "1 5 -");
    EXPECT_EQ(getPurchaseBillCount(db, {}), 0);
}

TEST_F(PurchaseTest, PaidBillsOweNothing) {
    for (const char *id : {"1", "2", "3"}) {
        // Each bill leaves 0.0045 unpaid, which is rounded away bill by bill. Rounding the sum,
        // 0.0135, would show 0.01 owed.
        insertPurchaseBill(db, bill(id, 10, 1, 10.5945));
        SupplierPaymentService::payBill(db, id, {.amount = 10.59, .datePaid = {2026, 4, 12}});
    }
    EXPECT_EQ(SupplierService::getOutstandingBalance(db, "s"), 0);
    updatePurchaseBill(db, bill("1", 10, 1, 10.6));
    EXPECT_NEAR(SupplierService::getOutstandingBalance(db, "s"), 0.01, 1e-9);
    // Payments stay with a bill that is changed, so 10.59 paid on 5.59 leaves the supplier owing
    // 5.
    updatePurchaseBill(db, bill("1", 10, 1, 5.59));
    EXPECT_NEAR(SupplierService::getOutstandingBalance(db, "s"), -5, 1e-9);
}

TEST_F(PurchaseTest, TheLatestBillTellsThePrice) {
    insertPurchaseBill(db, bill("late", 12, 1, 70));
    // Entered later but dated earlier, so it adds stock and leaves price and date alone.
    insertPurchaseBill(db, bill("early", 10, 1, 60));
    EXPECT_EQ(rice(), "3 70 12");
    // Moves the clock on, so the next bill is made later than the one with the same date, and it
    // wins.
    AppDate::setNow(day(21));
    insertPurchaseBill(db, bill("same day", 12, 1, 80));
    EXPECT_EQ(rice(), "4 80 12");
    softDeletePurchaseBill(db, "same day");
    softDeletePurchaseBill(db, "late");
    EXPECT_EQ(rice(), "2 60 10");

    PurchaseBill without = bill("early", 10, 1, 60);
    without.items.clear();
    updatePurchaseBill(db, without);
    // Without a line for rice the bill no longer tells its date, while the price stays.
    EXPECT_EQ(rice(), "1 60 -");
}

TEST_F(PurchaseTest, FreeGoodsDontSetThePrice) {
    PurchaseBill mixed = bill("mixed", 10, 12, 41.75);
    mixed.items.append({.productId = "rice", .quantity = 2, .costPerUnit = 0});
    insertPurchaseBill(db, mixed);
    // All 14 units arrive, and the price comes from the paid line although the free one is last.
    EXPECT_EQ(rice(), "15 41.75 10");

    db->run("UPDATE products SET purchase_price = 43 WHERE id = 'rice'");
    insertPurchaseBill(db, bill("free", 12, 1, 0));
    // A free bill sets the date but keeps the typed 43, and deleting it keeps the 43 as well.
    EXPECT_EQ(rice(), "16 43 12");
    softDeletePurchaseBill(db, "free");
    EXPECT_EQ(rice(), "15 43 10");

    // A price that was a mistake goes with its correction.
    insertPurchaseBill(db, bill("late", 14, 1, 99));
    EXPECT_EQ(rice(), "16 99 14");
    updatePurchaseBill(db, bill("late", 14, 1, 0));
    // The 99 came from this bill, so it goes. The price falls back to the latest bill with a cost,
    // 41.75, and not to the typed 43, which the 99 had replaced. The date stays, as the bill still
    // delivers rice.
    EXPECT_EQ(rice(), "16 41.75 14");
}

TEST_F(PurchaseTest, ABillThatIsSavedAgainKeepsATypedPrice) {
    insertPurchaseBill(db, bill("final", 10, 1, 60));
    PurchaseBill draft = bill("draft", 12, 1, 70);
    draft.isDraft = true;
    insertPurchaseBill(db, draft);
    db->run("UPDATE products SET purchase_price = 80 WHERE id = 'rice'");
    // Saving a draft leaves the typed 80 alone; making it final below sets the price to its 70.
    updatePurchaseBill(db, draft);
    EXPECT_EQ(rice(), "2 80 10");
    draft.isDraft = false;
    updatePurchaseBill(db, draft);
    EXPECT_EQ(rice(), "3 70 12");

    db->run("UPDATE products SET purchase_price = 80 WHERE id = 'rice'");
    draft.notes = "Came late";
    draft.items[0].quantity = 2;
    // The cost is still 70, so a new quantity moves the stock but doesn't replace the typed price.
    // Changing the cost to 75 does.
    updatePurchaseBill(db, draft);
    EXPECT_EQ(rice(), "4 80 12");
    draft.items[0].costPerUnit = 75;
    updatePurchaseBill(db, draft);
    EXPECT_EQ(rice(), "4 75 12");
}

TEST_F(PurchaseTest, AFailureLeavesEverythingAsItWas) {
    insertPurchaseBill(db, bill("1", 10, 3, 60));
    const QStringList before = movements();
    PurchaseBill changed = bill("1", 15, 8, 99);
    // The two triggers stop the save at different points, while writing the lines and while
    // recording the stock movement. Both share one name, so each has to be dropped before the next
    // round.
    for (const char *table : {"purchase_bill_items", "stock_transactions"}) {
        db->execute(QString("CREATE TRIGGER full BEFORE INSERT ON %1 BEGIN SELECT RAISE(ABORT, 'full'); END")
                        .arg(table));
        EXPECT_THROW(insertPurchaseBill(db, bill("2", 15, 1, 99)), DatabaseError);
        EXPECT_THROW(updatePurchaseBill(db, changed), DatabaseError);
        db->execute("DROP TRIGGER full");
    }
    EXPECT_EQ(rice(), "4 60 10");
    EXPECT_EQ(movements(), before);
    EXPECT_EQ(getPurchaseBillCount(db, {}), 1);
    // Works with the same id as the failed attempts, since none of them left a row behind.
    insertPurchaseBill(db, bill("2", 15, 1, 99));
    EXPECT_EQ(rice(), "5 99 15");
}

TEST_F(PurchaseTest, BillsAreFoundAndComeWithTheirParts) {
    PurchaseBill paid = bill("1", 10, 1, 60);
    paid.billNumber = "M/77";
    paid.items.append({.productName = "Sacks", .quantity = 2, .costPerUnit = 5});
    insertPurchaseBill(db, paid);
    PurchaseBill other = bill("2", 11, 1, 10);
    other.supplierName = "apple farm";
    insertPurchaseBill(db, other);
    SupplierPaymentService::addPayment(db, paid, {.amount = 20, .datePaid = {2026, 4, 12}});

    const auto ids = [this](const ListQuery &query) {
        QString ids;
        for (const PurchaseBill &bill : getPurchaseBillsPaginated(db, query))
            ids += bill.id;
        return ids;
    };
    EXPECT_EQ(ids({.ascending = false}), "21");
    // Case is ignored here, or Mill would come before apple farm.
    EXPECT_EQ(ids({.orderBy = "supplier_name"}), "21");
    EXPECT_EQ(ids({.orderBy = "total_amount", .limit = 1, .offset = 1}), "1");
    EXPECT_EQ(ids({.search = "m/7"}), "1");
    // In this search % stands for any text, unlike in the product list, where it is a plain
    // character.
    EXPECT_EQ(getPurchaseBillCount(db, {.search = "a%farm"}), 1);
    const PurchaseBill read = *getPurchaseBillById(db, "1");
    EXPECT_EQ(read.total(), 70);
    EXPECT_EQ(read.items.last().productName, "Sacks");
    EXPECT_EQ(read.payments.size(), 1);
}

TEST_F(PurchaseTest, WhatASupplierIsOwed) {
    using namespace SupplierPaymentService;
    const PurchaseBill first = bill("1", 10, 10, 100);
    insertPurchaseBill(db, first);
    EXPECT_EQ(addPayment(db, first, {.amount = 400, .datePaid = {2026, 4, 12}}).balanceAfter, 600);
    EXPECT_EQ(SupplierService::getOutstandingBalance(db, "s"), 600);
    // The overpaid 0.004 is rounded away in the balance but kept in the total paid. Its date is a
    // day earlier than the first payment's, yet it is listed first, so the order isn't that of the
    // dates.
    const SupplierPayment last = addPayment(db, first, {.amount = 600.004, .datePaid = {2026, 4, 11}});
    EXPECT_EQ(last.previouslyPaid, 400);
    EXPECT_EQ(last.balanceAfter, 0);
    EXPECT_EQ(getPaymentsForBill(db, "1").first(), last);
    EXPECT_EQ(getTotalPaidForBill(db, "1"), 1000.004);
    EXPECT_EQ(getTotalPaidForBill(db, "2"), 0);

    PurchaseBill draft = bill("2", 10, 10, 100);
    draft.isDraft = true;
    insertPurchaseBill(db, draft);
    EXPECT_THROW(addPayment(db, draft, {.amount = 1}), Refusal);
    softDeletePurchaseBill(db, "1");
    // A deleted bill counts with neither its total nor its payments, and the draft isn't owed yet.
    EXPECT_EQ(SupplierService::getOutstandingBalance(db, "s"), 0);
}

TEST_F(PurchaseTest, SuppliersAndTheirTrash) {
    using namespace SupplierService;
    for (const char *name : {"anand", "Zaveri", "Mill 50%"})
        insertSupplier(db, {.id = name, .name = name});
    const auto names = [this](const QString &search) {
        QStringList names;
        for (const Supplier &supplier : getSuppliersPaginated(db, search, 10, 0))
            names.append(supplier.name);
        return names;
    };
    // Capitals come before small letters in this order, although the search below ignores case.
    EXPECT_EQ(names(""), QStringList({"Mill 50%", "Zaveri", "anand"}));
    EXPECT_EQ(names("ZAV"), QStringList("Zaveri"));
    // The search text isn't trimmed, so a leading space finds nothing.
    EXPECT_EQ(names(" zav"), QStringList());
    softDeleteSupplier(db, "Zaveri");
    EXPECT_EQ(getSupplierCount(db, ""), 2);
    EXPECT_EQ(getAllSuppliers(db).size(), 2);
    EXPECT_EQ(getDeletedSuppliers(db).first().deletedAt, day(20));
    restoreSupplier(db, "Zaveri");
    EXPECT_EQ(getSupplierCount(db, "z%"), 1);
}

TEST(PurchaseBillList, AStatusIsFilteredBeforeThePagesAreCut) {
    TestCompany db;
    // What remains is rounded to cents: 0.005 open still counts as paid, 0.01 open is partial, and
    // 0.004 paid counts as nothing. A bill of 0 is unpaid, and a draft is a draft even when its
    // payments cover it.
    const struct {
        const char *id;
        double total, paid;
    } bills[] = {{"p1", 100, 100}, {"p2", 10.005, 10}, {"p3", 100, 150},   {"h1", 100, 99.99},
                 {"u1", 100, 0},   {"u2", 0, 0},       {"u3", 100, 0.004}, {"d1", 100, 100}};
    for (const auto &[id, total, paid] : bills) {
        insertPurchaseBill(db, {.id = id,
                                .billDate = {{2026, 1, 1}, {0, 0}, Qt::UTC},
                                .items = {{.quantity = 1, .costPerUnit = total}},
                                .isDraft = id[0] == 'd'});
        // Two halves make two payment rows, so their sum decides and a bill must not be listed
        // once for each. They are stored directly because addPayment() refuses drafts.
        for (int half = 0; half < 2 && paid > 0; ++half)
            insertRecord<SupplierPayment>(
                db, {.id = newId(), .billId = id, .amountPaid = paid / 2, .datePaid = {2026, 1, 2}});
    }
    for (const auto &[tab, count, second] : {std::tuple("paid", 3, "p2"),
                                             {"partial", 1, ""},
                                             {"unpaid", 3, "u2"},
                                             {"draft", 1, ""},
                                             {"all", 8, "p2"}}) {
        // One row from the second place on shows whether filtering comes first: a page cut from
        // all bills would hold p2 on each tab. The count covers the whole tab regardless of the
        // page.
        const ListQuery query{.tab = tab, .limit = 1, .offset = 1};
        EXPECT_EQ(getPurchaseBillCount(db, query), count) << tab;
        // value(0) gives an empty bill when the page has no rows, which is how a tab with one bill
        // matches the empty id.
        EXPECT_EQ(getPurchaseBillsPaginated(db, query).value(0).id, second) << tab;
    }
}

} // namespace
