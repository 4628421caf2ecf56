/*
 * Divides a received sum over open invoices and judges what was typed for them. `spread` proposes
 * shares from the balances, while `check` reads the fields through `amountOf` and stops at the
 * first problem. Lists are matched by position, so `check` needs a balance for every typed entry.
 */
#include "core/sales/payments/allocation.h"

#include "core/records/invoice_totals.h"
#include "core/records/payment_limit.h"
#include "core/text/numbers.h"
#include "core/text/typed_numbers.h"

#include <numeric>

double Allocation::payable(double balance) {
    return Numbers::rounded(balance, 2);
}

QList<double> Allocation::spread(double received, const QList<double> &balances) {
    QList<int> order(balances.size());
    std::iota(order.begin(), order.end(), 0);
    // Positions are sorted, not balances, so the shares come back in the caller's order. With 50
    // received and balances of 40, 20 and 30, the order is 1, 2, 0 and the shares are 0, 20, 30.
    std::stable_sort(order.begin(), order.end(),
                     [&](int one, int other) { return balances[one] < balances[other]; });
    QList<double> shares(balances.size());
    for (const int invoice : order) {
        // The shares never add up to more than was received.
        shares[invoice] = payable(std::clamp(received, 0.0, payable(balances[invoice])));
        received -= shares[invoice];
    }
    return shares;
}

std::optional<double> Allocation::amountOf(const QString &typed) {
    if (typed.trimmed().isEmpty())
        return 0;
    const std::optional<double> amount = TypedNumbers::read(typed);
    // An empty optional compares as less than 0, so unreadable text and negative amounts both end
    // as none.
    return amount >= 0 ? amount : std::nullopt;
}

std::optional<Allocation::Problem> Allocation::check(const QStringList &typed,
                                                     const QList<double> &balances) {
    bool pays = false;
    for (int invoice = 0; invoice < typed.size(); ++invoice) {
        const std::optional<double> amount = amountOf(typed[invoice]);
        if (!amount)
            return Problem{Problem::Kind::noAmount, invoice};
        if (exceedsBalance(*amount, balances[invoice]))
            return Problem{Problem::Kind::aboveBalance, invoice};
        // Fields of 0 are fine as long as one other field pays something.
        pays = pays || *amount > zeroAmount;
    }
    return pays ? std::nullopt : std::optional(Problem{Problem::Kind::nothingToPay});
}
