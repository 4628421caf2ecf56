/*
 * Turns a payment status into a coloured pill: paid is green, partial is amber, and whatever else
 * is red.
 */
#pragma once

#include "core/records/labels.h"
#include "ui/widgets/controls/mark.h"

inline Mark paymentPill(PaymentStatus status) {
    const Tone tone = status == PaymentStatus::paid      ? Tone::Green
                      : status == PaymentStatus::partial ? Tone::Amber
                                                         : Tone::Red;
    return Marks::pill(paymentStatusLabel(AppLocalizations::of(), status), tone);
}
