#pragma once

#include "core/records/user.h"
#include "core/sales/invoice_service.h"
#include "core/storage/paging.h"
#include "ui/invoices/invoice_row.h"

/// What the user has chosen in a list of documents. Each list starts with a fresh one.
struct InvoiceListChoices {
    InvoiceListFilter filter{.hideDeclined = false};
    QString search;
    std::optional<CustomerName> customer;
    InvoiceOrder orderBy = InvoiceOrder::id;
    bool orderAscending = false;
};

/// Only invoices can be filtered by what was paid and whether they are void.
InvoiceListQuery listQuery(const QString &type, const InvoiceListChoices &choices, const Paging &paging);

/// How many groups of the filter dialog leave something out.
int activeFilterCount(const InvoiceListFilter &filter);

/// Everything that one page of a list shows, read at once.
struct InvoiceListPage : PageOfRows<InvoiceRow> {
    QString datePattern;
    CustomNumberAccess numberAccess = {};
};

InvoiceListPage readInvoiceListPage(Database &db, const QString &type, const InvoiceListChoices &choices,
                                    const Paging &paging);
