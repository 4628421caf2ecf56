#pragma once

#include "core/records/purchases.h"
#include "core/storage/condition.h"

/// Whom the shop buys from. Bills outlive the supplier's way into the trash.
namespace SupplierService {

/// By name, capitals first; "%" and "_" work as wildcards in the search.
QList<Supplier> getSuppliersPaginated(Database &db, const QString &search, int limit, int offset);
int getSupplierCount(Database &db, const QString &search);
QList<Supplier> getAllSuppliers(Database &db);
QList<Supplier> getDeletedSuppliers(Database &db);

void insertSupplier(Database &db, const Supplier &supplier);
void updateSupplier(Database &db, const Supplier &supplier);
void softDeleteSupplier(Database &db, const QString &id);
void restoreSupplier(Database &db, const QString &id);

/// What the shop still owes for final bills; negative when too much was paid.
double getOutstandingBalance(Database &db, const QString &supplierId);

} // namespace SupplierService

/// Payments to suppliers, bill by bill.
namespace SupplierPaymentService {

struct NewPayment {
    double amount = 0;
    QDate datePaid;
    std::optional<QString> paymentMethod;
    std::optional<QString> notes;
};

/// What pages call: it reads the bill again, and refuses one that is in the trash or a draft, and an amount
/// above its stored balance.
SupplierPayment payBill(Database &db, const QString &billId, const NewPayment &payment);
/// Refuses a draft, and takes any amount.
SupplierPayment addPayment(Database &db, const PurchaseBill &bill, const NewPayment &payment);
QList<SupplierPayment> getPaymentsForBill(Database &db, const QString &billId);
double getTotalPaidForBill(Database &db, const QString &billId);

} // namespace SupplierPaymentService
