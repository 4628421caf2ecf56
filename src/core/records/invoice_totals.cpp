/*
 * Computes what lines and whole documents come to, and what is left to pay. Each line is split
 * into a taxable part and a discount, the calculator sums these, and `totals()` then adds tax,
 * charges and the document's discount, in that order. The balance decides both whether a document
 * is paid and whether it can be overdue.
 */
#include "core/records/invoice_totals.h"

#include "core/text/quantities.h"

namespace {

// Example: 2 pieces at 118 including 18 percent tax, with 10 percent off. Gross is 236, the
// discount 23.6 and the total 212.4; divided by 1.18, that makes 180 taxable and 200 before the
// discount. The discount itself is returned as entered, with its tax still inside.
InvoiceLineAmount lineAmount(const InvoiceLineValues &values, double applyingRate) {
    const double gross = values.price * values.quantity;
    double discount = values.discount;
    // A percentage wins when both flags are set.
    if (values.discountIsPercent)
        discount = gross * values.discount / 100;
    else if (values.discountPerUnit)
        discount = values.discount * values.quantity;
    const double divisor = values.priceIncludesTax && applyingRate > 0 ? 1 + applyingRate / 100 : 1;
    const double total = gross - discount + values.extraCost;
    return {total / divisor, (gross + values.extraCost) / divisor, discount, values.taxRate, total};
}

} // namespace

InvoiceLineAmount InvoiceTotalsCalculator::add(const InvoiceLineValues &values) {
    const bool global = m_terms.taxMode == TaxMode::global;
    // The document's rate is a fraction and the line's a percentage, hence the factor of 100.
    const InvoiceLineAmount amount = lineAmount(values, global ? m_terms.taxRate * 100 : values.taxRate);
    m_sums.subtotal += amount.taxable;
    m_sums.grossSubtotal += amount.grossTaxable;
    m_sums.totalDiscount += amount.discount;
    m_lineTaxes += amount.taxable * amount.taxRate / 100;
    return amount;
}

// Works on a copy of the sums, so it can be called between two `add` calls. Without a tax mode the
// tax stays 0.
InvoiceTotals InvoiceTotalsCalculator::totals() const {
    InvoiceTotals totals = m_sums;
    if (m_terms.taxMode == TaxMode::global)
        totals.tax = m_terms.taxRate * totals.subtotal;
    else if (m_terms.taxMode == TaxMode::perItem)
        totals.tax = m_lineTaxes;
    totals.additionalCostsTotal = m_terms.additionalCostsTotal;
    if (const double discount = m_terms.invoiceDiscountValue; discount > 0) {
        // A percentage applies to the charges and the tax too: 1000 + 180 + 20 with 10 percent off
        // gives a discount of 120.
        const double sum = totals.subtotal + totals.tax + totals.additionalCostsTotal;
        const bool percent = m_terms.invoiceDiscountType == InvoiceDiscountType::percent;
        totals.invoiceDiscountAmount = percent ? sum * discount / 100 : discount;
    }
    return totals;
}

InvoiceLineAmount InvoiceTotalsCalculator::line(const InvoiceLineValues &values) {
    return lineAmount(values, values.taxRate);
}

double InvoiceCalculator::balance(double amountPaid, double total) {
    // Overpayment makes this negative and is answered with 0. Rounding serves only the comparison;
    // the amount returned is unrounded.
    const double left = total - amountPaid;
    // Many totals end in half a paisa, which is just the limit. Rounding removes the last bits, which depend
    // on the order in which payments were added up.
    return Quantities::rounded(left) > zeroAmount ? left : 0;
}

PaymentStatus InvoiceCalculator::paymentStatus(double amountPaid, double total) {
    // Tested first, so a document with a total of 0 and no payments is unpaid, not paid.
    if (amountPaid <= zeroAmount)
        return PaymentStatus::unpaid;
    return isPaid(amountPaid, total) ? PaymentStatus::paid : PaymentStatus::partial;
}

bool InvoiceCalculator::isPaid(double amountPaid, double total) {
    return balance(amountPaid, total) == 0;
}

int InvoiceCalculator::daysOverdue(const std::optional<QDateTime> &dueDate, QDate asOf) {
    // Counts calendar days, without the time: due on the 10th, it is 0 on the 10th and 3 on the
    // 13th. No due date gives 0.
    return dueDate ? int(std::max(qint64(0), dueDate->date().daysTo(asOf))) : 0;
}

bool InvoiceCalculator::isOverdue(const std::optional<QDateTime> &dueDate, double balance, QDate asOf) {
    return balance > zeroAmount && daysOverdue(dueDate, asOf) > 0;
}

QString PaymentReceiptNumbers::nextReceiptNumber(const QStringList &given, const QString &documentId) {
    int highest = 0;
    // The last "-R" counts, as the id may contain one too. A tail that isn't a number reads as 0.
    // Gaps stay open: after R1 and R3 comes R4.
    for (const QString &number : given)
        if (const qsizetype mark = number.lastIndexOf("-R"); mark >= 0)
            highest = std::max(highest, number.mid(mark + 2).toInt());
    return documentId + "-R" + QString::number(highest + 1);
}
