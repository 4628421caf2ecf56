#include "core/reports/as_printed.h"

#include "core/text/numbers.h"

double toPaise(double amount) {
    return Numbers::rounded(amount, 2);
}

PrintedAmounts::PrintedAmounts(const OpenAmount &amount)
    : paid(toPaise(amount.paid())), balance(toPaise(amount.balance())) {
    const double exact = amount.total();

    // A total that ends in half a paisa is settled by the paisa below as by the one above.
    const bool paidExactly = balance == 0 && InvoiceCalculator::isPaid(exact, amount.paid());
    total = paidExactly ? paid : toPaise(exact);
}
