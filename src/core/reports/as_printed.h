#pragma once

#include "core/sales/open_amounts.h"

/// Documents keep fractions of a paisa. Reports add up what was printed and paid instead, so that rows agree
/// with their totals and a settled account closes at 0.

double toPaise(double amount);

struct PrintedAmounts {
    explicit PrintedAmounts(const OpenAmount &amount);

    double total;
    double paid;
    double balance;
};
