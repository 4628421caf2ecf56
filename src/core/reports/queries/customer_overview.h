#pragma once

#include "core/company/settings_service.h"
#include "core/customers/customer_list.h"

/// The currencies that invoices have, and the one whose amounts are shown.
struct CurrencyChoice {
    QStringList codes;
    QString chosen;

    /// The wanted one while invoices have it; else the company's, or else the first.
    static CurrencyChoice read(Database &db, const QString &wanted);
};

/// What the page of customers shows around its rows, whatever is searched for.
struct CustomerOverview {
    CustomerListStats stats;
    bool inIndia = true;
    bool showsFigures = true;
    CustomerFieldSettings fields;
    CurrencyChoice currency;

    static CustomerOverview read(Database &db, const QString &wantedCurrency);
};

/// What customers owe in one of the currencies of their invoices. It takes a pass over all documents.
struct CustomerBalances {
    QString currency;
    CustomerAmounts amounts;
    /// How many stored customers owe something.
    int owing = 0;

    static CustomerBalances read(Database &db, const QString &currency);
};
