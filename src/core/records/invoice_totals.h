#pragma once

#include "core/records/enumerations.h"

#include <QDateTime>

#include <optional>

/// The sums of sales documents. Amounts are doubles and nothing here rounds; a difference of at most
/// `zeroAmount` counts as nothing.

inline constexpr double zeroAmount = 0.005;

enum class PaymentStatus { unpaid, partial, paid };
enum class InvoiceDiscountType { percent, amount };

template <>
inline constexpr StoredText<InvoiceDiscountType> storedTexts<InvoiceDiscountType>[] = {
    {InvoiceDiscountType::percent, "percent"}, {InvoiceDiscountType::amount, "amount"}};

/// What a line's amounts are made of.
struct InvoiceLineValues {
    double price = 0;
    double quantity = 0;
    double discount = 0;
    bool discountPerUnit = false;
    bool discountIsPercent = false;
    double extraCost = 0;
    /// In percent.
    double taxRate = 0;
    bool priceIncludesTax = false;
};

struct InvoiceLineAmount {
    /// Without tax, after the discount and before it.
    double taxable = 0;
    double grossTaxable = 0;
    double discount = 0;
    /// The line's own rate in percent, whatever rate the document applies.
    double taxRate = 0;
    /// As entered: a tax that isn't in the price isn't in here.
    double total = 0;
};

/// What decides a document's sums beside its lines.
struct InvoiceTerms {
    TaxMode taxMode = TaxMode::global;
    /// A fraction.
    double taxRate = 0;
    double additionalCostsTotal = 0;
    InvoiceDiscountType invoiceDiscountType = InvoiceDiscountType::percent;
    double invoiceDiscountValue = 0;
};

struct InvoiceTotals {
    double subtotal = 0;
    double grossSubtotal = 0;
    double totalDiscount = 0;
    double tax = 0;
    double additionalCostsTotal = 0;
    double invoiceDiscountAmount = 0;

    double total() const {
        return std::max(0.0, subtotal + tax + additionalCostsTotal - invoiceDiscountAmount);
    }

    double taxableDiscount() const { return grossSubtotal - subtotal; }
};

/// Adds up a document line by line.
class InvoiceTotalsCalculator {
public:
    explicit InvoiceTotalsCalculator(const InvoiceTerms &terms) : m_terms(terms) {}

    /// Answers what the line contributes.
    InvoiceLineAmount add(const InvoiceLineValues &values);
    InvoiceTotals totals() const;

    /// A line on its own: its own tax rate applies.
    static InvoiceLineAmount line(const InvoiceLineValues &values);

private:
    InvoiceTerms m_terms;
    InvoiceTotals m_sums;
    double m_lineTaxes = 0;
};

namespace InvoiceCalculator {

/// What is left to pay; never negative.
double balance(double amountPaid, double total);
PaymentStatus paymentStatus(double amountPaid, double total);
bool isPaid(double amountPaid, double total);
int daysOverdue(const std::optional<QDateTime> &dueDate, QDate asOf);
bool isOverdue(const std::optional<QDateTime> &dueDate, double balance, QDate asOf);

} // namespace InvoiceCalculator

namespace PaymentReceiptNumbers {

/// The document's id, "-R" and the number after the highest one that was given.
QString nextReceiptNumber(const QStringList &given, const QString &documentId);

} // namespace PaymentReceiptNumbers
