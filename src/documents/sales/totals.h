#pragma once

#include "documents/kit/kit.h"
#include "documents/sales/document_context.h"

/// One line of a document's sums. Each layout shows those that it has a place for, in its own way.
struct TotalsEntry {
    enum class Kind {
        Subtotal,
        Discount,
        Tax,
        ExtraCost,
        InvoiceDiscount,
        Total,
        PreviousBalance,
        TotalDue,
        RoundOff,
        NetAmount,
        AmountPaid,
        PaidInFull,
        AmountDue
    };

    Kind kind;
    QString label;
    /// With the currency; empty for "PAID IN FULL".
    QString amount;
};

QList<TotalsEntry> totalsOf(const DocumentContext &document);

/// The whole amount that is asked for, and what rounding added to the total as it is printed.
struct RoundedTotal {
    double roundOff;
    double net;
};

RoundedTotal roundNetTotal(double amount);
/// "One Thousand Only", of the rounded amount.
QString netAmountInWords(const DocumentContext &document);

/// The sums in a box, with the amount in words below it when it was rounded.
Kit::Block buildEnhancedTotals(const DocumentContext &document, const QColor &accent, qreal size);
