/*
 * Stores suppliers and what is paid to them, and works out what is still owed. Deleting a supplier
 * sets a time on its row, and restoring clears it. A payment goes through `payBill`, which reads
 * the bill and checks the amount, to `addPayment`, which stores it. Paid sums are added up from
 * the payment rows whenever they are needed.
 */
#include "core/purchases/supplier_service.h"

#include "core/purchases/purchase_bill_service.h"
#include "core/records/payment_limit.h"
#include "core/text/app_localizations.h"

namespace {

// Shared by the page and its count, so that both go by the same suppliers.
Condition listCondition(const QString &search) {
    Condition condition("deleted_at IS NULL");
    if (!search.isEmpty())
        condition.addSearch({"name", "business_name", "phone", "gstin"}, search, Condition::Wildcards::Work);
    return condition;
}

// Without a time the column becomes NULL, which brings the supplier back. The former state isn't
// looked at, so deleting twice renews the time.
void setDeletedAt(Database &db, const QString &id, const std::optional<QDateTime> &time) {
    db.run("UPDATE suppliers SET deleted_at = ? WHERE id = ?", time, id);
}

} // namespace

namespace SupplierService {

// The id settles the order of equal names, so that a supplier doesn't slip between pages.
QList<Supplier> getSuppliersPaginated(Database &db, const QString &search, int limit, int offset) {
    return readPage<Supplier>(db, listCondition(search), "name, id", limit, offset);
}

int getSupplierCount(Database &db, const QString &search) {
    return countRows<Supplier>(db, listCondition(search));
}

QList<Supplier> getAllSuppliers(Database &db) {
    return readPage<Supplier>(db, listCondition({}), "rowid");
}

QList<Supplier> getDeletedSuppliers(Database &db) {
    return readPage<Supplier>(db, Condition("deleted_at IS NOT NULL"), "deleted_at DESC, rowid DESC");
}

void insertSupplier(Database &db, const Supplier &supplier) {
    insertRecord(db, supplier);
}

void updateSupplier(Database &db, const Supplier &supplier) {
    updateRecord(db, supplier);
}

void softDeleteSupplier(Database &db, const QString &id) {
    setDeletedAt(db, id, AppDate::now());
}

void restoreSupplier(Database &db, const QString &id) {
    setDeletedAt(db, id, std::nullopt);
}

// With 40 paid of 100 on one bill and 60 of 50 on another, 60 and -10 add up to 50. A draft counts
// as a total of 0. TOTAL gives 0.0 when there are no bills, so there is a value to dereference.
double getOutstandingBalance(Database &db, const QString &supplierId) {
    // Totals may have fractions of a paisa, which no payment has. What they leave on paid bills must not add
    // up.
    return *db.value<double>(
        "SELECT TOTAL(CASE WHEN round(abs(owed), 6) > ? THEN owed END) FROM ("
        "  SELECT CASE WHEN is_draft THEN 0 ELSE COALESCE(total_amount, 0) END "
        "       - (SELECT TOTAL(amount_paid) FROM supplier_payments WHERE bill_id = bill.id) AS owed "
        "  FROM purchase_bills AS bill WHERE supplier_id = ? AND deleted_at IS NULL)",
        zeroAmount, supplierId);
}

} // namespace SupplierService

namespace SupplierPaymentService {

SupplierPayment payBill(Database &db, const QString &billId, const NewPayment &payment) {
    // The check and the insertion share a transaction, so the balance that was checked is the one
    // the payment lowers. `addPayment` opens its own inside this one, so `transaction` has to
    // allow nesting.
    return db.transaction([&] {
        const std::optional<PurchaseBill> bill = PurchaseBillService::getPurchaseBillById(db, billId);
        if (!bill)
            throw Refusal(AppLocalizations::of().refusalBillTrashed());
        // A missing or blank number is replaced below by a general name for the refusal.
        const QString number = bill->billNumber.value_or(QString()).trimmed();
        refuseWrongPayment(payment.amount, bill->total() - getTotalPaidForBill(db, billId),
                           number.isEmpty() ? "Purchase bill" : number);
        return addPayment(db, *bill, payment);
    });
}

SupplierPayment addPayment(Database &db, const PurchaseBill &bill, const NewPayment &payment) {
    // `payBill` relies on this test too.
    if (bill.isDraft)
        throw Refusal("Cannot record a payment on a draft purchase bill.");
    return db.transaction([&] {
        // Must be read before the insertion, or the new payment would count twice. With 30 paid of
        // 100, a payment of 20 stores 30 as paid before and works out the balance from 50.
        const double paidBefore = getTotalPaidForBill(db, bill.id);
        const SupplierPayment stored{
            .id = newId(),
            .billId = bill.id,
            .supplierId = bill.supplierId,
            .amountPaid = payment.amount,
            .previouslyPaid = paidBefore,
            .balanceAfter = InvoiceCalculator::balance(paidBefore + payment.amount, bill.total()),
            .datePaid = payment.datePaid,
            .paymentMethod = payment.paymentMethod,
            .notes = payment.notes};
        insertRecord(db, stored);
        return stored;
    });
}

QList<SupplierPayment> getPaymentsForBill(Database &db, const QString &billId) {
    return readPage<SupplierPayment>(db, Condition("bill_id = ?", billId), "date_paid, rowid");
}

double getTotalPaidForBill(Database &db, const QString &billId) {
    return *db.value<double>("SELECT TOTAL(amount_paid) FROM supplier_payments WHERE bill_id = ?", billId);
}

} // namespace SupplierPaymentService
