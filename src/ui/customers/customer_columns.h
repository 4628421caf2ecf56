#pragma once

#include "core/reports/queries/customer_overview.h"
#include "ui/widgets/lists/table.h"

/// A column of the list of customers.
struct CustomerColumn {
    /// The name in the menu of columns. A column without one is always shown.
    QString name;
    TableColumn<Customer> column;
};

/// `number` gives the number of a row in the whole list. `balances` is read each time; the amounts stay blank
/// while it is empty.
QList<CustomerColumn> customerColumns(const QString &taxWord, std::function<int(int row)> number,
                                      const std::optional<CustomerBalances> *balances);
