#pragma once

#include "core/reports/queries/customer_overview.h"
#include "ui/widgets/lists/table.h"

/// A column of the list of customers.
struct CustomerColumn {
    /// The name in the menu of columns. A column without one is always shown.
    QString name;
    TableColumn<Customer> column;
};

/// `number` returns a row's number in the whole list. `balances` is read whenever a cell is made; while it is
/// empty, amounts are blank.
QList<CustomerColumn> customerColumns(const QString &taxWord, std::function<int(int row)> number,
                                      const std::optional<CustomerBalances> *balances);
