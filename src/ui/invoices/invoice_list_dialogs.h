#pragma once

#include "ui/invoices/invoice_list_choices.h"
#include "ui/widgets/overlays/page_work.h"

/// The dialogs that filter a list of documents. The list changes only after the user has confirmed.

void showInvoiceFilter(QWidget *page, const InvoiceListFilter &filter, const QString &datePattern,
                       std::function<void(const InvoiceListFilter &)> apply);

/// All customers with a document of this type, including deleted customers.
void pickInvoiceCustomer(const PageWork &work, const QString &type,
                         std::function<void(const CustomerName &)> choose);
