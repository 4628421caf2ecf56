/*
 * Works out how much of a sale can still be returned, builds a credit note from that, and refuses
 * a note that takes back more. Quantities are counted by product and not by line, because a sale
 * may list a product twice; `returned` holds what was taken back before, by product id. The
 * proposal and the check share quantityLeft, so they follow the same limit.
 */
#include "core/sales/credit_note_rules.h"

#include "core/records/document_type.h"
#include "core/text/quantities.h"

namespace {

double quantityOf(const QList<InvoiceItem> &items, const QString &productId) {
    double quantity = 0;
    for (const InvoiceItem &item : items)
        if (item.product.id == productId)
            quantity += item.quantity;
    return quantity;
}

double sumOf(const QList<InvoiceItem> &items) {
    double sum = 0;
    for (const InvoiceItem &item : items)
        sum += item.total();
    return sum;
}

/// Amounts for the whole line shrink with it.
InvoiceItem partOf(const InvoiceItem &item, double quantity) {
    InvoiceItem part = item;
    // The line's quantity must not be 0; creditNoteFor skips such lines.
    const double share = quantity / item.quantity;
    part.id = newId();
    part.invoiceId.clear();
    part.quantity = quantity;
    part.restocked = true;
    // Percentages and discounts per unit fit any quantity. Of 30 off a line of 3, one returned
    // piece takes 10.
    if (!item.discountPerUnit && !item.discountIsPercent)
        part.discount = Quantities::rounded(item.discount * share);
    if (item.extraCost)
        part.extraCost = Quantities::rounded(*item.extraCost * share);
    return part;
}

double discountFor(const Invoice &sale, const QList<InvoiceItem> &items) {
    const double all = sumOf(sale.items);
    const double part = sumOf(items);
    // Only a fixed amount is split: 50 off 1000 gives 10 for returned lines of 200. A full return
    // keeps the exact value, without rounding.
    if (sale.invoiceDiscountType != InvoiceDiscountType::amount || all <= zeroAmount || part == all)
        return sale.invoiceDiscountValue;
    return std::round(sale.invoiceDiscountValue * part / all * 100) / 100;
}

} // namespace

bool canRestock(const InvoiceItem &item) {
    return item.product.type != "service" && !item.product.unlimitedStock && !item.product.isCustom();
}

double quantityLeft(const Invoice &sale, const QHash<QString, double> &returned, const QString &productId) {
    return std::max(0.0, Quantities::rounded(quantityOf(sale.items, productId) - returned.value(productId)));
}

Invoice creditNoteFor(const Invoice &sale, const QHash<QString, double> &returned, bool isFirst) {
    Invoice note = sale;
    note.type = DocumentType::creditNote;
    note.items.clear();
    QHash<QString, double> left;
    for (const InvoiceItem &item : sale.items)
        if (!left.contains(item.product.id))
            left[item.product.id] = quantityLeft(sale, returned, item.product.id);
    for (const InvoiceItem &item : sale.items) {
        // A reference, so that lines of one product share what is left: with 4 left, lines of 3
        // and 2 give 3 and 1.
        double &ofProduct = left[item.product.id];
        const double quantity = std::min(item.quantity, ofProduct);
        if (quantity <= zeroAmount)
            continue;
        ofProduct = Quantities::rounded(ofProduct - quantity);
        note.items.append(partOf(item, quantity));
    }
    note.invoiceDiscountValue = discountFor(sale, note.items);
    // Additional costs are credited once, with the first note.
    if (!isFirst)
        note.additionalCosts.clear();
    return note;
}

TooMuchReturned::TooMuchReturned(const QString &name, double quantity)
    : Refusal(name + ": cannot return more than " + Quantities::text(quantity)),
      product(name),
      left(quantity) {}

void refuseTooMuchReturned(const Invoice &note, const Invoice &sale, const QHash<QString, double> &returned) {
    for (const InvoiceItem &item : note.items) {
        const double left = quantityLeft(sale, returned, item.product.id);
        if (quantityOf(note.items, item.product.id) > left + zeroAmount)
            throw TooMuchReturned(item.product.name, left);
    }
}
