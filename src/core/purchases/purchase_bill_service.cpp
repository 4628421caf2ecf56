/*
 * Stores purchase bills and keeps the stock and purchase details of their products in step with
 * them. Reading goes through `readBills`, which puts lines and payments into the bills. The
 * writing functions run in a transaction: the bill's own rows change first, then `takeBack` and
 * `bringIn` move the stock, and `refreshPurchaseInfo` comes last because it works from the stored
 * rows. A draft moves no stock and sets no price until it is made final.
 */
#include "core/purchases/purchase_bill_service.h"

#include "core/products/product_service.h"
#include "core/products/stock.h"
#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

#include <QHash>

namespace {

// With NOCASE, "abc" and "ABC" sort as the same name.
constexpr KeyedSql orders[] = {{"supplier_name", "supplier_name COLLATE NOCASE"},
                               {"total_amount", "total_amount"},
                               {"bill_date", "bill_date"}};

// The count judges a bill by `status` and the list filters by `sql`. A change to one needs the
// same change to the other, or the number wouldn't match the bills shown.
struct StatusTab {
    const char *tab;
    PaymentStatus status;
    /// The same over a bill's payments, as `InvoiceCalculator::paymentStatus` judges it.
    const char *sql;
};

// `zeroAmount` takes the place of %1. On a total of 100, payments of 40 leave 60 and make the bill
// partial, and payments of 100 leave 0 and make it paid. TOTAL gives 0.0 when there are no
// payments, so such a bill is unpaid. Rounding to six places keeps binary fractions from tipping
// the comparison.
constexpr StatusTab statusTabs[] = {
    {"paid", PaymentStatus::paid,
     "TOTAL(amount_paid) > %1 AND round(total_amount - TOTAL(amount_paid), 6) <= %1"},
    {"partial", PaymentStatus::partial,
     "TOTAL(amount_paid) > %1 AND round(total_amount - TOTAL(amount_paid), 6) > %1"},
    {"unpaid", PaymentStatus::unpaid, "TOTAL(amount_paid) <= %1"}};

// Null for "all", "draft" and an unknown tab. Otherwise it points into the constant table, so it
// stays valid.
const StatusTab *statusOf(const ListQuery &query) {
    const auto found = std::ranges::find(statusTabs, query.tab, &StatusTab::tab);
    return found == std::end(statusTabs) ? nullptr : found;
}

/// All but the payments.
Condition listCondition(const ListQuery &query) {
    Condition condition("deleted_at IS NULL");
    if (!query.search.isEmpty())
        condition.addSearch({"supplier_name", "bill_number", "id"}, query.search, Condition::Wildcards::Work);
    // `IS NOT 1` also keeps bills whose `is_draft` is NULL, which a comparison with 0 would drop.
    // Without a draft or status tab, drafts and final bills are listed together.
    if (query.tab == "draft")
        condition.add("is_draft");
    else if (statusOf(query))
        condition.add("is_draft IS NOT 1");
    return condition;
}

/// Two passes in the order of the tables are quicker than asking each bill for its payments.
int countWithStatus(Database &db, const Condition &condition, PaymentStatus status) {
    QHash<QString, double> paid;
    // A bill's first payment finds no entry, and `[]` starts it at 0.
    for (Query rows = db.query("SELECT bill_id, amount_paid FROM supplier_payments"); rows.next();)
        paid[rows.get<QString>(0)] += rows.get<double>(1);
    int count = 0;
    Query bills =
        db.query("SELECT id, total_amount FROM purchase_bills WHERE " + condition.text(), condition.values());
    // A bill without payments has no entry in `paid`, and `value` then gives 0.
    while (bills.next())
        count += InvoiceCalculator::paymentStatus(paid.value(bills.get<QString>(0)), bills.get<double>(1)) ==
                 status;
    return count;
}

// Reads the bills first, then the lines and the payments for their ids, so the number of queries
// doesn't grow with the number of bills. Lines come back in the order in which they were stored,
// payments by date and, within a date, in the order in which they were stored.
QList<PurchaseBill> readBills(Database &db, const Condition &condition, const QString &order, int limit = -1,
                              int offset = 0) {
    QList<PurchaseBill> bills = readPage<PurchaseBill>(db, condition, order, limit, offset);
    QStringList ids;
    for (const PurchaseBill &bill : bills)
        ids.append(bill.id);
    auto items = readParts(db, "bill_id", &PurchaseBillItem::billId, ids, "rowid");
    auto payments = readParts(db, "bill_id", &SupplierPayment::billId, ids, "date_paid, rowid");
    for (PurchaseBill &bill : bills) {
        bill.items = items.take(bill.id);
        bill.payments = payments.take(bill.id);
    }
    return bills;
}

/// Moves the stock by the row's `quantityChange` and stores the row, unless the product isn't counted.
void book(Database &db, StockTransaction row) {
    // The stock has to move first, since the row records the values before and after. A product
    // that has been deleted gives none as well, so a bill can still be taken back when its product
    // is gone.
    const std::optional<StockMovement> stock = moveStock(db, row.productId, row.quantityChange);
    if (!stock)
        return;
    row.id = newId();
    row.stockBefore = double(stock->before);
    row.stockAfter = double(stock->after);
    insertRecord(db, row);
}

// Lines without a product are skipped. Two lines with the same product make two rows, the second
// starting from the stock that the first left.
void bringIn(Database &db, const PurchaseBill &bill, const std::optional<QString> &notes = {}) {
    for (const PurchaseBillItem &item : bill.items)
        if (item.productId)
            book(db, {.productId = *item.productId,
                      .transactionType = "purchase",
                      .referenceId = bill.id,
                      .quantityChange = item.quantity,
                      .unitCost = item.netCostPerUnit(),
                      .transactionDate = bill.billDate,
                      .notes = notes});
}

/// Goes by the lines, as `bringIn` does, so that a bill which is saved unchanged moves nothing.
void takeBack(Database &db, const PurchaseBill &bill, const QDateTime &date, const QString &notes) {
    for (const PurchaseBillItem &item : bill.items)
        if (item.productId)
            book(db, {.productId = *item.productId,
                      .transactionType = "adjustment",
                      .referenceId = bill.id,
                      .quantityChange = -item.quantity,
                      .transactionDate = date,
                      .notes = notes});
}

/// The latest line that cost something tells what a product costs. The price stays when there is none, and
/// when only free goods came or went: it may have been typed since.
void refreshPurchaseInfo(Database &db, const QList<PurchaseBillItem> &items) {
    QHash<QString, bool> products;
    // Gathers each product once, with whether any of its lines had a cost: a free line and one at
    // 40 give true, two free lines give false.
    for (const PurchaseBillItem &item : items)
        if (item.productId)
            products[*item.productId] |= item.costPerUnit > 0;
    // Just final bills outside the trash count here, a NULL `is_draft` being final. That is why
    // callers must change the bill's rows before they ask for a refresh.
    const QString lines = " FROM purchase_bill_items AS line JOIN purchase_bills AS bill "
                          "ON bill.id = line.bill_id WHERE line.product_id = ? AND bill.deleted_at IS NULL "
                          "AND COALESCE(bill.is_draft, 0) = 0";
    for (const auto &[id, setsPrice] : products.asKeyValueRange()) {
        // The date takes free lines into account, unlike the price below.
        const auto date = db.value<QDateTime>("SELECT MAX(bill.bill_date)" + lines, id);
        std::optional<PurchaseBillItem> latest;
        // The bill's date goes before the time of entry. When a bill of 1 March is entered after
        // one of 5 March, the line of 5 March still sets the price.
        if (setsPrice)
            latest = readRecord<PurchaseBillItem>(
                db.query("SELECT line.*" + lines +
                             " AND line.cost_per_unit > 0 "
                             "ORDER BY bill.bill_date DESC, bill.created_at DESC, line.rowid DESC LIMIT 1",
                         id));
        ProductService::updatePurchaseInfo(db, id, date,
                                           latest ? std::optional(latest->netCostPerUnit()) : std::nullopt);
    }
}

/// The lines by which the bill tells other costs than its former state. A price that was typed since stays
/// when there are none for its product.
QList<PurchaseBillItem> linesWithOtherCosts(const PurchaseBill &former, const PurchaseBill &bill) {
    QList<PurchaseBillItem> lines = former.items + bill.items;
    // The quantity is left out on purpose: changing it alone doesn't alter the cost and so leaves
    // a typed price as it is.
    const auto cost = [](const PurchaseBillItem &line) {
        return std::tuple(line.productId, line.costPerUnit, line.taxRate, line.costIncludesTax);
    };
    // Another date, or a draft made final, can change which line is the latest, so then all lines
    // stay. Otherwise a line drops out when both states have its cost. If product A goes from 10
    // to 12 while B stays at 5, both lines of A remain and those of B go.
    if (former.isDraft == bill.isDraft && former.billDate == bill.billDate)
        lines.removeIf([&](const PurchaseBillItem &line) {
            return std::ranges::count(former.items, cost(line), cost) > 0 &&
                   std::ranges::count(bill.items, cost(line), cost) > 0;
        });
    return lines;
}

// Each line is copied so that it can take this bill's id, whatever it carried before. The order of
// insertion matters, as `readBills` sorts the lines by `rowid`.
void insertItems(Database &db, const PurchaseBill &bill) {
    for (PurchaseBillItem item : bill.items) {
        item.billId = bill.id;
        insertRecord(db, item);
    }
}

} // namespace

namespace PurchaseBillService {

QList<PurchaseBill> getPurchaseBillsPaginated(Database &db, const ListQuery &query) {
    // The direction applies to `rowid` too, so turning the order round also reverses the bills
    // that tie.
    const QString direction = query.ascending ? " ASC" : " DESC";
    // Ids are random, so among the bills of one day it is the rows that tell which came first.
    const QString order = sqlFor(orders, query.orderBy) + direction + ", rowid" + direction;
    Condition condition = listCondition(query);
    // An aggregate without GROUP BY yields a row even when no payment matches, so bills without
    // payments are judged as well.
    if (const StatusTab *tab = statusOf(query))
        condition.add("(SELECT " + QString(tab->sql).arg(zeroAmount) +
                      " FROM supplier_payments WHERE bill_id = purchase_bills.id)");
    return readBills(db, condition, order, query.limit, query.offset);
}

int getPurchaseBillCount(Database &db, const ListQuery &query) {
    const StatusTab *tab = statusOf(query);
    // `readBills` isn't needed for a number: neither way of counting loads the lines.
    return tab ? countWithStatus(db, listCondition(query), tab->status)
               : countRows<PurchaseBill>(db, listCondition(query));
}

std::optional<PurchaseBill> getPurchaseBillById(Database &db, const QString &id) {
    const QList<PurchaseBill> bills =
        readBills(db, Condition("id = ?", id).add("deleted_at IS NULL"), "rowid");
    return bills.isEmpty() ? std::nullopt : std::optional(bills.first());
}

QList<PurchaseBill> getDeletedPurchaseBills(Database &db) {
    return readBills(db, Condition("deleted_at IS NOT NULL"), "deleted_at DESC, rowid DESC");
}

void insertPurchaseBill(Database &db, const PurchaseBill &bill) {
    db.transaction([&] {
        // The time of entry is set here, whatever the caller passed, because `refreshPurchaseInfo`
        // uses it to choose between bills of the same date.
        PurchaseBill stored = bill;
        stored.createdAt = AppDate::now();
        insertRecord(db, stored);
        insertItems(db, bill);
        // The goods of a draft come in when `updatePurchaseBill` makes it final.
        if (bill.isDraft)
            return;
        bringIn(db, bill);
        refreshPurchaseInfo(db, bill.items);
    });
}

void requireUnchanged(Database &db, PurchaseBill opened) {
    const std::optional<PurchaseBill> stored = getPurchaseBillById(db, opened.id);
    if (!stored)
        throw Refusal(AppLocalizations::of().refusalBillTrashed());
    // `opened` is a copy, so this doesn't touch the caller's bill. With equal payments, a
    // difference found below lies in the bill or its lines.
    opened.payments = stored->payments;
    if (opened != *stored)
        throw Refusal(AppLocalizations::of().refusalBillChanged());
}

void updatePurchaseBill(Database &db, const PurchaseBill &bill) {
    db.transaction([&] {
        // Has to be read before the rows are overwritten: the former lines tell what to take back.
        const std::optional<PurchaseBill> former = getPurchaseBillById(db, bill.id);
        if (!former)
            throw Refusal(AppLocalizations::of().refusalBillTrashed());
        if (bill.isDraft && !former->isDraft)
            throw Refusal("A final purchase bill cannot be saved as a draft.");
        updateRecord(db, bill);
        db.run("DELETE FROM purchase_bill_items WHERE bill_id = ?", bill.id);
        insertItems(db, bill);
        // The old lines go out in full before the new ones come in. Raising a line from 5 to 8
        // with 20 in stock books -5 (20 to 15) and then +8 (15 to 23).
        if (!former->isDraft)
            takeBack(db, *former, bill.billDate, "bill update reversal");
        if (!bill.isDraft)
            bringIn(db, bill);
        // Skipped when a draft stays a draft, as its lines count neither before nor after.
        if (!former->isDraft || !bill.isDraft)
            refreshPurchaseInfo(db, linesWithOtherCosts(*former, bill));
    });
}

void softDeletePurchaseBill(Database &db, const QString &id) {
    db.transaction([&] {
        const std::optional<PurchaseBill> bill = getPurchaseBillById(db, id);
        // A bill already in the trash isn't found either, so a second call can't take its goods
        // out again.
        if (!bill)
            return;
        const QDateTime now = AppDate::now();
        // The mark must be set before the refresh, or this bill's own lines would still set the
        // date and price.
        db.run("UPDATE purchase_bills SET deleted_at = ? WHERE id = ?", now, id);
        if (bill->isDraft)
            return;
        takeBack(db, *bill, now, "bill soft-delete reversal");
        refreshPurchaseInfo(db, bill->items);
    });
}

void restorePurchaseBill(Database &db, const QString &id) {
    db.transaction([&] {
        // No changed row means that there is no such bill or that it isn't in the trash. Stopping
        // here keeps its goods from coming in twice.
        if (db.run("UPDATE purchase_bills SET deleted_at = NULL WHERE id = ? AND deleted_at IS NOT NULL",
                   id) == 0)
            return;
        // Read after the mark is cleared, since `getPurchaseBillById` passes over bills in the
        // trash.
        const std::optional<PurchaseBill> bill = getPurchaseBillById(db, id);
        if (bill->isDraft)
            return;
        bringIn(db, *bill, "bill restore");
        refreshPurchaseInfo(db, bill->items);
    });
}

} // namespace PurchaseBillService
