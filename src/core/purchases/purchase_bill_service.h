#pragma once

#include "core/records/purchases.h"
#include "core/storage/condition.h"

/// The bills of suppliers. A final one that isn't in the trash has put its goods into stock and tells what
/// its products cost; each of these changes happens whole or not at all.
namespace PurchaseBillService {

/// Tabs "all", "paid", "partial", "unpaid" and "draft". Ordered by "supplier_name", "total_amount" or the
/// date; "%" and "_" work as wildcards in the search.
QList<PurchaseBill> getPurchaseBillsPaginated(Database &db, const ListQuery &query);
int getPurchaseBillCount(Database &db, const ListQuery &query);
/// None for a bill in the trash.
std::optional<PurchaseBill> getPurchaseBillById(Database &db, const QString &id);
QList<PurchaseBill> getDeletedPurchaseBills(Database &db);

void insertPurchaseBill(Database &db, const PurchaseBill &bill);
/// Refuses whatever has happened to it since it was opened, but for payments: a form would undo that.
void requireUnchanged(Database &db, PurchaseBill opened);
/// Refuses to make a draft of a final bill.
void updatePurchaseBill(Database &db, const PurchaseBill &bill);
void softDeletePurchaseBill(Database &db, const QString &id);
void restorePurchaseBill(Database &db, const QString &id);

} // namespace PurchaseBillService
