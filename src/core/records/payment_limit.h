#pragma once

#include "core/storage/failure.h"

/// How much may be paid against what is owed, by a customer or to a supplier.

/// By more than what counts as nothing: the balance as it is shown can always be paid.
bool exceedsBalance(double amount, double balance);

/// Refuses an amount that is nothing, or more than is left to pay of the document with this number.
void refuseWrongPayment(double amount, double balance, const QString &number);
