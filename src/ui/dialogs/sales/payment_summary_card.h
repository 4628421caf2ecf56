#pragma once

#include "ui/widgets/cards/key_figure.h"

/// One sum of a payment dialog, in the colour of what it says.
class PaymentSummaryCard : public KeyFigure {
public:
    PaymentSummaryCard(const QString &label, Tone tone) : KeyFigure({.label = label, .tone = tone}) {}
};
