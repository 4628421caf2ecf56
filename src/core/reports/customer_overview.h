#pragma once

#include "core/company/settings_service.h"
#include "core/customers/customer_list.h"

/// What the page of customers shows around its rows, whatever is searched for.
struct CustomerOverview {
    CustomerListStats stats;
    bool inIndia = true;
    bool showsFigures = true;
    CustomerFieldSettings fields;

    static CustomerOverview read(Database &db);
};

/// What customers owe in one of the currencies of their invoices. It takes a pass over all documents.
struct CustomerBalances {
    QStringList currencies;
    QString currency;
    CustomerAmounts amounts;
    /// How many stored customers owe something.
    int owing = 0;

    /// In the wanted currency while invoices have it; else in the company's, or else in the first.
    static CustomerBalances read(Database &db, const QString &wanted);
};
