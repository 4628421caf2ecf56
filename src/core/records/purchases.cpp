/*
 * Computes the amounts of purchase bills from their lines and payments, without rounding along the
 * way.
 */
#include "core/records/purchases.h"

// A cost of 118 that includes 18% tax, for 2 units, gives 118 * 2 / 1.18 = 200. If the cost
// excludes tax, the divisor is 1.
double PurchaseBillItem::lineTotal() const {
    const double divisor = costIncludesTax && taxRate > 0 ? 1 + taxRate / 100 : 1;
    return costPerUnit * quantity / divisor;
}

double PurchaseBillItem::total() const {
    return lineTotal() * (1 + taxRate / 100);
}

double PurchaseBillItem::netCostPerUnit() const {
    // Avoids dividing by zero; the cost is then returned as entered.
    return quantity == 0 ? costPerUnit : lineTotal() / quantity;
}

double PurchaseBill::subtotal() const {
    double sum = 0;
    for (const PurchaseBillItem &item : items)
        sum += item.lineTotal();
    return sum;
}

// Taxes each line at its own rate, since a bill can mix rates.
double PurchaseBill::tax() const {
    double sum = 0;
    for (const PurchaseBillItem &item : items)
        sum += item.lineTotal() * item.taxRate / 100;
    return sum;
}

double PurchaseBill::amountPaid() const {
    double sum = 0;
    for (const SupplierPayment &payment : payments)
        sum += payment.amountPaid;
    return sum;
}

double PurchaseBill::balance() const {
    return InvoiceCalculator::balance(amountPaid(), total());
}

PaymentStatus PurchaseBill::paymentStatus() const {
    return InvoiceCalculator::paymentStatus(amountPaid(), total());
}
