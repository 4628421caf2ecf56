#include "documents/sales/totals.h"

#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"

#include <cmath>

using namespace Kit;

using Kind = TotalsEntry::Kind;

namespace {

const QColor owed("#EF6C00");

double asked(const DocumentContext &document) {
    return document.total + std::max(0.0, document.previousBalance);
}

QString invoiceTaxLabel(const Invoice &invoice) {
    return invoice.taxMode == TaxMode::global ? "Tax (" + exactNumber(invoice.taxRate * 100) + "%)" : "Tax";
}

struct EntryLook {
    QColor color = Qt::black;
    /// None for a plain row.
    std::optional<QColor> bar = std::nullopt;
};

EntryLook lookOf(Kind kind, const QColor &accent) {
    switch (kind) {
    case Kind::Discount:
    case Kind::InvoiceDiscount:
    case Kind::PreviousBalance:
        return {.color = owed};
    case Kind::Total:
    case Kind::NetAmount:
        return {.bar = accent};
    case Kind::TotalDue:
        return {.bar = owed};
    case Kind::PaidInFull:
        return {.bar = PaperColor::green};
    case Kind::AmountDue:
        return {.bar = PaperColor::orange};
    default:
        return {};
    }
}

} // namespace

QList<TotalsEntry> totalsOf(const DocumentContext &document) {
    const Invoice &invoice = document.invoice;
    const InvoiceTotals &totals = document.totals;
    const auto money = [&document](double amount) { return document.money(amount); };
    const auto minus = [&document](double amount) { return '-' + document.money(amount); };
    QList<TotalsEntry> entries;

    const bool discounted = totals.totalDiscount > 0;
    entries.append({Kind::Subtotal, "Subtotal", money(discounted ? totals.grossSubtotal : totals.subtotal)});
    if (discounted)
        entries.append({Kind::Discount, "Discount", minus(totals.taxableDiscount())});
    if (invoice.taxMode != TaxMode::none) {
        if (document.igst) {
            entries.append({Kind::Tax, "IGST", money(totals.tax)});
        } else if (document.cgstSgst) {
            entries.append({Kind::Tax, "CGST", money(totals.tax / 2)});
            entries.append({Kind::Tax, "SGST", money(totals.tax / 2)});
        } else {
            entries.append({Kind::Tax, invoiceTaxLabel(invoice), money(totals.tax)});
        }
    }
    for (const AdditionalCost &cost : invoice.additionalCosts)
        entries.append({Kind::ExtraCost, cost.label.isEmpty() ? "Extra Cost" : cost.label,
                        cost.amount < 0 ? minus(-cost.amount) : money(cost.amount)});
    if (totals.invoiceDiscountAmount > 0) {
        const bool percent = invoice.invoiceDiscountType == InvoiceDiscountType::percent;
        entries.append({Kind::InvoiceDiscount,
                        percent ? "Extra Discount (" + exactNumber(invoice.invoiceDiscountValue, true) + "%)"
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
        if (document.balance == 0)
            entries.append({Kind::PaidInFull, "PAID IN FULL", {}});
        else
            entries.append({Kind::AmountDue, "Amount Due", money(document.balance)});
    }
    return entries;
}

RoundedTotal roundNetTotal(double amount) {
    const auto printed = [amount](int decimals) { return Numbers::toFixed(amount, decimals).toDouble(); };
    return {std::round((printed(0) - printed(2)) * 100) / 100, printed(0)};
}

QString netAmountInWords(const DocumentContext &document) {
    return AmountInWords::amount(document.invoice.currencyCode == "INR", roundNetTotal(asked(document)).net);
}

Block buildEnhancedTotals(const DocumentContext &document, const QColor &accent, qreal size) {
    constexpr qreal width = 200;
    constexpr qreal radius = 6;
    const qreal across = std::clamp(0.8 * size, 5.0, 8.0);
    const qreal down = 0.75 * std::clamp(size / 2, 4.0, 8.0);

    QList<Block> rows;
    const QList<TotalsEntry> entries = totalsOf(document);
    for (const TotalsEntry &entry : entries) {
        const EntryLook look = lookOf(entry.kind, accent);
        const bool isLast = &entry == &entries.last();
        const TextStyle style = look.bar ? TextStyle{.size = 1.05 * size, .color = Qt::white, .bold = true}
                                         : TextStyle{.size = size, .color = look.color};
        const BoxLook frame = look.bar ? BoxLook{.padding = padding(across, across),
                                                 .fill = *look.bar,
                                                 .radius = isLast ? radius : 0,
                                                 .corners = Corners::Lower}
                                       : BoxLook{.padding = padding(across, down)};
        rows.append(box(frame, row({.spread = Spread::Ends, .gap = 6},
                                   {text(entry.label, style), fittedText(entry.amount, style)})));
    }
    const Block sums =
        box({.width = width, .edges = Edges::all({1, PaperColor::line}), .radius = radius}, column(rows));
    if (!document.settings.showRoundOff)
        return sums;
    const Block words = text(netAmountInWords(document), {.size = size - 1, .italic = true}, Align::End);
    return column({sums, gap(6), box({.width = width}, words)}, Across::End);
}
