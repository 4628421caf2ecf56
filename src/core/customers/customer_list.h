#pragma once

#include "core/customers/customer_service.h"
#include "core/storage/paging.h"

#include <QHash>

enum class CustomerSegment { all, businesses, individuals, taxRegistered, withoutTax, withOutstanding };
enum class CustomerOrder { name, id, outstanding };

/// Which customers their list shows, and in what order.
struct CustomerQuestion {
    CustomerSegment segment = CustomerSegment::all;
    /// As typed, blanks and all.
    QString search = {};
    CustomerOrder order = CustomerOrder::name;
    bool ascending = true;

    bool needsAmounts() const {
        return segment == CustomerSegment::withOutstanding || order == CustomerOrder::outstanding;
    }
};

/// What customers owe in one currency.
struct CustomerAmounts {
    /// By `CustomerIdentity::key`.
    QHash<QString, double> byKey;

    double of(const QString &customerId) const;
    bool isOwing(const QString &customerId) const;
};

namespace CustomerList {

/// All that fit, in their order. Equal amounts keep the order of the ids in both directions.
QStringList ids(Database &db, const CustomerQuestion &question, const CustomerAmounts &amounts);

/// `amounts` matter only to a question that needs them.
PageOfRows<Customer> page(Database &db, const CustomerQuestion &question, const CustomerAmounts &amounts,
                          const Paging &paging);

} // namespace CustomerList
