#pragma once

#include "core/records/user.h"
#include "core/sales/invoice_service.h"

/// What the user has chosen in a list of documents. Each list starts with a fresh one.
struct InvoiceListChoices {
    InvoiceListFilter filter{.hideDeclined = false};
    QString search;
    std::optional<CustomerName> customer;
    InvoiceOrder orderBy = InvoiceOrder::id;
    bool orderAscending = false;
    int page = 0;
    int pageSize = 10;
};

/// Only invoices can be filtered by what was paid and whether they are void.
InvoiceListQuery listQuery(const QString &type, const InvoiceListChoices &choices);

/// How many groups of the filter dialog leave something out.
int activeFilterCount(const InvoiceListFilter &filter);

/// Everything that one page of a list shows, read at once.
struct InvoiceListPage {
    QList<Invoice> invoices;
    int total = 0;
    /// The final credit and debit notes of invoices and receipts, by document.
    QHash<QString, QList<Invoice>> notes;
    QString datePattern;
    CustomNumberAccess numberAccess = {};
};

InvoiceListPage readInvoiceListPage(Database &db, const QString &type, const InvoiceListChoices &choices);
