#pragma once

#include "core/records/user.h"
#include "core/sales/invoice_service.h"
#include "core/storage/paging.h"
#include "ui/invoices/invoice_row.h"

/// The filter, search and order that the user has chosen. Each list starts with the defaults.
struct InvoiceListChoices {
    InvoiceListFilter filter{.hideDeclined = false};
    QString search;
    std::optional<CustomerName> customer;
    InvoiceOrder orderBy = InvoiceOrder::id;
    bool orderAscending = false;
};

/// Only invoices can be filtered by what was paid and whether they are void.
InvoiceListQuery listQuery(const QString &type, const InvoiceListChoices &choices, const Paging &paging);

/// How many groups of the filter dialog exclude any documents.
int activeFilterCount(const InvoiceListFilter &filter);

/// Everything that one page of a list shows, read at once.
struct InvoiceListPage : PageOfRows<InvoiceRow> {
    QString datePattern;
    CustomNumberAccess numberAccess = {};
};

InvoiceListPage readInvoiceListPage(Database &db, const QString &type, const InvoiceListChoices &choices,
                                    const Paging &paging);
