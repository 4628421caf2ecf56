#pragma once

#include "ui/invoices/invoice_list_choices.h"
#include "ui/widgets/overlays/page_work.h"

/// The dialogs that narrow and order a list of documents. Nothing changes before the user has chosen.

void showInvoiceFilter(QWidget *page, const InvoiceListFilter &filter, const QString &datePattern,
                       std::function<void(const InvoiceListFilter &)> apply);

void showInvoiceSort(QWidget *page, InvoiceOrder orderBy, bool ascending,
                     std::function<void(InvoiceOrder orderBy, bool ascending)> choose);

/// Everybody on a document of this type, also customers who were deleted since.
void pickInvoiceCustomer(const PageWork &work, const QString &type,
                         std::function<void(const CustomerName &)> choose);
