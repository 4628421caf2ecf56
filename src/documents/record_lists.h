#pragma once

#include "core/records/customer.h"
#include "core/records/product.h"
#include "core/text/amount_format.h"
#include "documents/kit/pdf_document.h"

/// Products and customers as a table across the page, to be printed.
PdfDocument productListDocument(const QList<Product> &products, AmountSeparator separator);
PdfDocument customerListDocument(const QList<Customer> &customers);
