/*
 * Turns the computed figures of a sales document into the ordered rows printed as its sums, and
 * can draw those rows as a box. totalsOf builds the labels and finished amount texts;
 * buildEnhancedTotals styles each entry by its kind and stacks them in the order it receives them.
 * The rounding, the amount due and the words all start from the same sum, the total plus a
 * previous balance that is still owed, so each of them includes that balance. Nothing is kept
 * between calls.
 */
#include "documents/sales/totals.h"

#include "core/text/quantities.h"
#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"

#include <cmath>

using namespace Kit;

using Kind = TotalsEntry::Kind;

namespace {

// A negative previous balance counts as zero: a total of 1000 with -200 asks for 1000, and with
// 200 for 1200.
double asked(const DocumentContext &document) {
    return document.total + std::max(0.0, document.previousBalance);
}

// The rate is a fraction, so 0.18 is multiplied into 18 for the label. Outside the global mode no
// single rate is named.
QString invoiceTaxLabel(const Invoice &invoice) {
    return invoice.taxMode == TaxMode::global ? "Tax (" + Quantities::text(invoice.taxRate * 100) + "%)"
                                              : "Tax";
}

struct EntryLook {
    QColor color = Qt::black;
    /// None for a plain row.
    std::optional<QColor> bar = std::nullopt;
};

// A bar takes precedence: the caller then writes in white bold and ignores the color. A kind
// without a case here becomes a plain black row.
EntryLook lookOf(Kind kind, const QColor &accent) {
    switch (kind) {
    case Kind::Discount:
    case Kind::InvoiceDiscount:
    case Kind::PreviousBalance:
        return {.color = PaperColor::owed};
    case Kind::Total:
    case Kind::NetAmount:
        return {.bar = accent};
    case Kind::TotalDue:
    case Kind::AmountDue:
        return {.bar = PaperColor::owed};
    case Kind::PaidInFull:
        return {.bar = PaperColor::green};
    default:
        return {};
    }
}

} // namespace

QList<TotalsEntry> totalsOf(const DocumentContext &document, TaxRows taxRows) {
    const Invoice &invoice = document.invoice;
    const InvoiceTotals &totals = document.totals;
    const auto money = [&document](double amount) { return document.money(amount); };
    const auto minus = [&document](double amount) { return '-' + document.money(amount); };
    QList<TotalsEntry> entries;

    // The gross subtotal goes with the discount row below it; without a discount there is no such
    // row and the plain subtotal is shown.
    const bool discounted = totals.totalDiscount > 0;
    entries.append({Kind::Subtotal, "Subtotal", money(discounted ? totals.grossSubtotal : totals.subtotal)});
    if (discounted)
        entries.append({Kind::Discount, "Discount", minus(totals.taxableDiscount())});
    // Whole switches off both splits and brings back the one row from invoiceTaxLabel. If igst and
    // cgstSgst are both set, the halves win, since they suppress the single row.
    const bool igst = document.igst && taxRows != TaxRows::Whole;
    const bool halves = document.cgstSgst && taxRows != TaxRows::Whole;
    if (invoice.taxMode != TaxMode::none && !halves)
        entries.append({Kind::Tax, igst ? "IGST" : invoiceTaxLabel(invoice), money(totals.tax)});
    if (halves) {
        entries.append({Kind::Tax, "CGST", money(totals.tax / 2)});
        entries.append({Kind::Tax, "SGST", money(totals.tax / 2)});
    }
    // A negative cost is negated first so that the sign stands before the currency: -50 becomes a
    // minus followed by the text for 50.
    for (const AdditionalCost &cost : invoice.additionalCosts)
        entries.append({Kind::ExtraCost, cost.label.isEmpty() ? "Extra Cost" : cost.label,
                        cost.amount < 0 ? minus(-cost.amount) : money(cost.amount)});
    if (totals.invoiceDiscountAmount > 0) {
        const bool percent = invoice.invoiceDiscountType == InvoiceDiscountType::percent;
        entries.append({Kind::InvoiceDiscount,
                        percent ? "Extra Discount (" + withDecimal(invoice.invoiceDiscountValue) + "%)"
                                : "Extra Discount",
                        minus(totals.invoiceDiscountAmount)});
    }
    entries.append({Kind::Total, "Total", money(document.total)});
    if (document.previousBalance > 0) {
        entries.append({Kind::PreviousBalance, "Previous Balance Due", money(document.previousBalance)});
        entries.append({Kind::TotalDue, "Total Due", money(asked(document))});
    }
    if (document.settings.showRoundOff) {
        const RoundedTotal rounded = roundNetTotal(asked(document));
        entries.append({Kind::RoundOff, "Round off", money(rounded.roundOff)});
        entries.append({Kind::NetAmount, "Net Amount", money(rounded.net)});
    }
    if (document.paid > 0) {
        entries.append({Kind::AmountPaid, "Amount Paid", money(document.paid)});
        if (const double due = amountDue(document); due > 0)
            entries.append({Kind::AmountDue, "Amount Due", money(due)});
        else
            entries.append({Kind::PaidInFull, "PAID IN FULL", {}});
    }
    return entries;
}

// For 1234.56 the net is 1235 and the round off 1235 - 1234.56 = 0.44; 1234.40 gives 1234 and
// -0.40. The outer rounding to hundredths removes the binary residue of the subtraction.
RoundedTotal roundNetTotal(double amount) {
    const auto printed = [amount](int decimals) { return Numbers::rounded(amount, decimals); };
    return {std::round((printed(0) - printed(2)) * 100) / 100, printed(0)};
}

double amountDue(const DocumentContext &document) {
    return InvoiceCalculator::balance(document.paid, asked(document));
}

// Uses the same net as the Net Amount row, so figures and words can't differ.
QString netAmountInWords(const DocumentContext &document) {
    return AmountInWords::amount(document.invoice.currencyCode == "INR", roundNetTotal(asked(document)).net);
}

Block labelAndAmount(const QString &label, const QString &amount, const TextStyle &style) {
    return row({.spread = Spread::Ends, .gap = 6}, {text(label, style), fittedText(amount, style)});
}

// At size 10 the sides get 8, a row 2.5 above and below, a bar twice that and text of 10.5. The
// limits keep the padding usable when the text is very small or very large.
TotalsLook TotalsLook::usual(qreal size) {
    const qreal across = std::clamp(0.8 * size, 5.0, 8.0);
    const qreal down = std::clamp(size / 4, 2.0, 4.0);
    return {200, 6, size, 1.05 * size, padding(across, down), padding(across, 2 * down)};
}

// Only the width and the text sizes follow the scale; radius and padding stay fixed.
TotalsLook TotalsLook::compact(qreal scale) {
    return {108 * scale, 2, 4.5 * scale, 5 * scale, padding(3, 2), padding(4, 3)};
}

Block buildEnhancedTotals(const DocumentContext &document, const QColor &accent, const TotalsLook &look) {
    QList<Block> rows;
    const QList<TotalsEntry> entries = totalsOf(document);
    for (const TotalsEntry &entry : entries) {
        const auto [color, bar] = lookOf(entry.kind, accent);
        // Comparing addresses needs the loop to take references, as a copy would never match. The
        // list is const, so last() can't detach it.
        const bool isLast = &entry == &entries.last();
        const TextStyle style = bar ? TextStyle{.size = look.barSize, .color = Qt::white, .bold = true}
                                    : TextStyle{.size = look.rowSize, .color = color};
        // Only a bar at the very end is rounded, to fit the lower corners of the box around it;
        // bars further up stay square.
        const BoxLook frame = bar ? BoxLook{.padding = look.barPadding,
                                            .fill = *bar,
                                            .radius = isLast ? look.radius : 0,
                                            .corners = Corners::Lower}
                                  : BoxLook{.padding = look.rowPadding};
        rows.append(box(frame, labelAndAmount(entry.label, entry.amount, style)));
    }
    const Block sums =
        box({.width = look.width, .edges = Edges::all({1, PaperColor::line}), .radius = look.radius},
            column(rows));
    // The words spell the net amount, and totalsOf lists that row under this same setting.
    if (!document.settings.showRoundOff)
        return sums;
    const Block words =
        text(netAmountInWords(document), {.size = look.rowSize - 1, .italic = true}, Align::End);
    return column({sums, gap(6), box({.width = look.width}, words)}, Across::End);
}
