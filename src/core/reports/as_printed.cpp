#include "core/reports/as_printed.h"

#include "core/text/numbers.h"

double toPaise(double amount) {
    return Numbers::rounded(amount, 2);
}

PrintedAmounts::PrintedAmounts(const OpenAmount &amount)
    : paid(toPaise(amount.paid())), balance(toPaise(amount.balance())) {
    const double exact = amount.total();

    // A total of 1.005 counts as paid with 1.00 and with 1.01. The printed total is then what was paid.
    const bool paidExactly = balance == 0 && InvoiceCalculator::isPaid(exact, amount.paid());
    total = paidExactly ? paid : toPaise(exact);
}
