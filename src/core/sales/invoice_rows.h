#pragma once

#include "core/records/invoice.h"

/// What all services that write documents share.

/// Writes a new document and its lines, and nothing that follows from them.
void insertInvoiceRows(Database &db, const Invoice &invoice);
void insertInvoiceItems(Database &db, const Invoice &invoice);

enum class Goods { Sold, ComeBack };

/// Moves the stock of the stored document's lines; `onlyRestocked` passes over goods that never came back.
void moveStockOfItems(Database &db, const QString &invoiceId, Goods goods, bool onlyRestocked = false);

/// Removes the payment by which a credit note lowered the document that it corrects.
void deletePaymentOfCreditNote(Database &db, const QString &noteId);

/// As a document keeps its customer: with the age on its day.
Invoice withAgeOfCustomer(Invoice invoice);
