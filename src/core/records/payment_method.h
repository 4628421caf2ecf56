#pragma once

#include "core/text/app_localizations.h"

/// A way to pay.
struct PaymentMethod {
    /// What the cash desk adds payments to. It leaves out those that count as nothing.
    enum class CountsAs { Cash, Bank, Nothing };

    /// The stored name.
    const char *value;
    QString (AppLocalizations::*label)() const;
    CountsAs countsAs;
    bool isForRefunds = true;

    /// An SQL condition on the column `payment_method`.
    static QString isOneOf(std::initializer_list<CountsAs> kinds);
};

/// In the order of drop-downs. The last one also gives its label to stored names that aren't here.
inline constexpr PaymentMethod paymentMethods[] = {
    {"Cash", &AppLocalizations::paymentMethodCash<>, PaymentMethod::CountsAs::Cash},
    {"UPI", &AppLocalizations::paymentMethodUpi<>, PaymentMethod::CountsAs::Bank, false},
    {"Bank Transfer", &AppLocalizations::paymentMethodBankTransfer<>, PaymentMethod::CountsAs::Bank},
    {"Check", &AppLocalizations::paymentMethodCheck<>, PaymentMethod::CountsAs::Nothing},
    {"Online", &AppLocalizations::paymentMethodOnline<>, PaymentMethod::CountsAs::Bank},
    {"Other", &AppLocalizations::paymentMethodOther<>, PaymentMethod::CountsAs::Nothing}};
