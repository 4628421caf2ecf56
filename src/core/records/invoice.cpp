/*
 * Works out a sales document's amounts and printed texts from its fields. Nothing is cached:
 * `totals()` passes the document's terms and then each line's values to an
 * `InvoiceTotalsCalculator`, and the balance and the payment status compare the result with the
 * sum of the payments. A caller that needs several figures should therefore keep one
 * `InvoiceTotals`.
 */
#include "core/records/invoice.h"

#include <QRegularExpression>

InvoiceLineValues InvoiceItem::values() const {
    return {.price = effectivePrice(),
            .quantity = quantity,
            .discount = discount,
            .discountPerUnit = discountPerUnit,
            .discountIsPercent = discountIsPercent,
            .extraCost = extraCost.value_or(0),
            .taxRate = double(product.taxRate),
            .priceIncludesTax = product.priceIncludesTax};
}

double InvoiceItem::total() const {
    return InvoiceTotalsCalculator::line(values()).total;
}

double InvoiceItem::totalDiscount() const {
    return InvoiceTotalsCalculator::line(values()).discount;
}

// The taxable amount already has an included tax taken out: a price of 118 including 18 percent
// gives 100 taxable and 18 tax.
double InvoiceItem::taxAmount() const {
    const InvoiceLineAmount amount = InvoiceTotalsCalculator::line(values());
    return amount.taxable * amount.taxRate / 100;
}

QString InvoiceItem::effectiveDescription() const {
    return description.value_or(QString()).trimmed();
}

QString InvoiceItem::printedDescription() const {
    const QString own = effectiveDescription();
    return own.isEmpty() ? product.description.trimmed() : own;
}

// The values go in by position. Several are doubles, so a changed order in `InvoiceTerms` would
// still compile and give wrong sums.
InvoiceTerms Invoice::terms() const {
    return {taxMode, taxRate, additionalCostsTotal(), invoiceDiscountType, invoiceDiscountValue};
}

InvoiceTotals Invoice::totals() const {
    InvoiceTotalsCalculator calculator(terms());
    for (const InvoiceItem &item : items)
        calculator.add(item.values());
    return calculator.totals();
}

double Invoice::additionalCostsTotal() const {
    double sum = 0;
    for (const AdditionalCost &cost : additionalCosts)
        sum += cost.amount;
    return sum;
}

double Invoice::amountPaid() const {
    double sum = 0;
    for (const InvoicePayment &payment : payments)
        sum += payment.amountPaid;
    return sum;
}

double Invoice::outstandingBalance() const {
    return InvoiceCalculator::balance(amountPaid(), total());
}

PaymentStatus Invoice::paymentStatus() const {
    return InvoiceCalculator::paymentStatus(amountPaid(), total());
}

QString Invoice::displayNumber() const {
    const QString number = invoiceNumber.value_or(QString());
    return number.isEmpty() ? id : number;
}

// A draft comes first, even when its number is hidden. The prefix goes only before a real number
// or the id, not before "DRAFT" or a custom text.
std::optional<QString> Invoice::pdfNumberText(const QString &prefix, bool showLeadingZeros) const {
    if (isDraft)
        return "DRAFT";
    if (hideInvoiceNumber) {
        const QString custom = customInvoiceNumber.value_or(QString()).trimmed();
        return custom.isEmpty() ? std::nullopt : std::optional(custom);
    }
    return prefix + formatInvoiceNumberForDisplay(invoiceNumber.value_or(id), showLeadingZeros);
}

QString formatInvoiceNumberForDisplay(QString number, bool showLeadingZeros) {
    if (showLeadingZeros || number.isEmpty())
        return number;
    static const QRegularExpression leadingZeros("^0+");
    // Only zeros at the very start go: "007" becomes "7", while "A-007" stays. A number of nothing
    // but zeros ends up empty and is shown as "0".
    number.remove(leadingZeros);
    return number.isEmpty() ? "0" : number;
}
