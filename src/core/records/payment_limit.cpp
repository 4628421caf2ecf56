#include "core/records/payment_limit.h"

#include "core/records/invoice_totals.h"
#include "core/text/quantities.h"

bool exceedsBalance(double amount, double balance) {
    // 1.01 offered for 1.005 would be 0.00500000000000012 too much.
    return Quantities::rounded(amount - balance) > zeroAmount;
}

void refuseWrongPayment(double amount, double balance, const QString &number) {
    if (!(amount > 0))
        throw Refusal("Enter a valid amount");
    if (balance <= zeroAmount)
        throw Refusal(number + " is already paid in full.");
    if (exceedsBalance(amount, balance))
        throw Refusal("Amount for " + number + " exceeds its outstanding balance.");
}
