#pragma once

#include "ui/widgets/cards/key_figure.h"

/// One amount in a payment dialog, in a colour that shows its meaning.
class PaymentSummaryCard : public KeyFigure {
public:
    PaymentSummaryCard(const QString &label, Tone tone) : KeyFigure({.label = label, .tone = tone}) {}
};
