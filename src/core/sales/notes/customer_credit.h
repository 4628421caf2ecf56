#pragma once

#include "core/storage/condition.h"

/// The credit that credit notes left to customers, one row for each note. It goes out as refunds and as
/// payments; `applied_amount` counts both.

/// How a payment from credit is stored.
inline constexpr const char *creditPaymentMethod = "Customer Credit";
/// And the payment by which a credit note lowers the document that it corrects.
inline constexpr const char *notePaymentMethod = "Credit Note";

/// The credit rows of a customer in a currency: those of their id, or of their name when they have none.
Condition creditOfCustomer(const QString &currencyCode, const QString &customerId,
                           const QString &customerName);

/// Takes as much of the amount as the rows have, from the oldest first; answers what that was.
double takeCredit(Database &db, const Condition &credits, double amount);

/// Frees what a document was paid from its customer's credit, the newest first.
void giveCreditBack(Database &db, const QString &invoiceId, double amount);
