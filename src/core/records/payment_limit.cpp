/*
 * Checks a payment before it is accepted, and reports a refusal by throwing a Refusal whose text
 * is meant for the user.
 */
#include "core/records/payment_limit.h"

#include "core/records/invoice_totals.h"
#include "core/text/app_localizations.h"
#include "core/text/quantities.h"

bool exceedsBalance(double amount, double balance) {
    // Without rounding, the difference between 1.01 and 1.005 is 0.00500000000000012, which is above the
    // limit.
    return Quantities::rounded(amount - balance) > zeroAmount;
}

void refuseWrongPayment(double amount, double balance, const QString &number) {
    // Written as a negation so that NaN, for which every comparison is false, is refused too.
    if (!(amount > 0))
        throw Refusal(AppLocalizations::of().paymentDialogInvalidAmountError());
    // Must come before the next check, or a settled document would be refused as overpaid instead
    // of as paid in full.
    if (balance <= zeroAmount)
        throw Refusal(AppLocalizations::of().refusalPaidInFull(number));
    if (exceedsBalance(amount, balance))
        throw Refusal("Amount for " + number + " exceeds its outstanding balance.");
}
