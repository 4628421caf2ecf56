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

/// How a tax that the company splits stands among the sums.
enum class TaxRows { Split, Whole };

QList<TotalsEntry> totalsOf(const DocumentContext &document, TaxRows taxRows = TaxRows::Split);

/// The whole amount that is asked for, and what rounding added to the total as it is printed.
struct RoundedTotal {
    double roundOff;
    double net;
};

RoundedTotal roundNetTotal(double amount);
/// What is left to pay of all that the paper asks for; a previous balance on it belongs to that.
double amountDue(const DocumentContext &document);
/// "One Thousand Only", of the rounded amount.
QString netAmountInWords(const DocumentContext &document);

/// At the two ends of a row. The label may wrap, the amount never does.
Kit::Block labelAndAmount(const QString &label, const QString &amount, const Kit::TextStyle &style);

struct TotalsLook {
    qreal width;
    qreal radius;
    qreal rowSize;
    qreal barSize;
    QMarginsF rowPadding;
    QMarginsF barPadding;

    static TotalsLook usual(qreal size);
    static TotalsLook compact(qreal scale);
};

/// The sums in a box, with the amount in words below it when it was rounded.
Kit::Block buildEnhancedTotals(const DocumentContext &document, const QColor &accent, const TotalsLook &look);
