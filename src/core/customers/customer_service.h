#pragma once

#include "core/records/customer.h"
#include "core/storage/condition.h"

struct CustomerListStats {
    int all = 0;
    int businesses = 0;
    int individuals = 0;
    int taxRegistered = 0;

    bool operator==(const CustomerListStats &) const = default;
};

/// The customers. Documents keep their own copy, so no change here touches one. A search of four digits or
/// more also finds phone numbers that are written in another way.
namespace CustomerService {

std::optional<Customer> getCustomerById(Database &db, const QString &id);
QList<Customer> getAllCustomers(Database &db);
int getTotalCustomerCount(Database &db);

/// Tabs "all", "business", "individual", "tax" and "no_tax"; ordered by "name" or "id".
QList<Customer> getCustomerListPage(Database &db, const ListQuery &query);
int getCustomerListCount(Database &db, const ListQuery &query);
QStringList getCustomerListIds(Database &db, const ListQuery &query);
CustomerListStats getCustomerListStats(Database &db);
/// In the order of the ids; those that aren't there are skipped.
QList<Customer> getCustomersByIds(Database &db, const QStringList &ids);

/// What the editor of documents offers while a name or number is typed; "%" and "_" work as wildcards. A
/// phone number that nobody has as it is typed finds those who have it written otherwise.
QList<Customer> getCustomersPaginated(Database &db, const QString &search);
/// A blank one finds nobody. Of several who share the number, the one with the name comes first.
std::optional<Customer> findByPhone(Database &db, const QString &phone, const QString &name = {});
/// Whatever the case and the blanks.
bool isSameName(const QString &one, const QString &other);
/// Whether one may be the other's name corrected: "Anil R. Mehta" for "Anil Mehta", but neither "Rahul Anil
/// Mehta" nor, for "Mr Anil Mehta", "Mr Ravi Mehta".
bool isLikeName(const QString &one, const QString &other);
/// However it is written, with or without the country's code.
bool isSamePhone(const QString &one, const QString &other);

void insertCustomer(Database &db, const Customer &customer);
void updateCustomer(Database &db, const Customer &customer);
/// All or none.
void insertBatch(Database &db, const QList<Customer> &customers);
void deleteCustomer(Database &db, const QString &id);
void deleteAllCustomers(Database &db);

} // namespace CustomerService
