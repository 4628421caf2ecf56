/*
 * Works out how much of a sale can still be returned and credited, and refuses notes that go
 * beyond it. `creditNoteFor` subtracts returned lines from those of the sale and builds a note
 * from the rest. `leftOf` does the same with totals and discounts, and `discountFor` and
 * `refuseTooMuchCredited` measure a note against its result. Quantities are limited for each
 * product, amounts for the whole sale. Nothing here reads or writes the database, so callers must
 * bring the sale and its notes.
 */
#include "core/sales/notes/credit_note_rules.h"

#include "core/records/document_type.h"
#include "core/records/product_type.h"
#include "core/text/amount_format.h"
#include "core/text/app_localizations.h"
#include "core/text/quantities.h"

namespace {

// A product may stand in several lines, so its quantities are added up.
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

/// What credit notes have left of a line of the sale.
struct Rest {
    // Points into the items of the sale, which must outlive this and stay unchanged.
    const InvoiceItem *line;
    double quantity;
    // May fall below zero when more was credited than the line had; `lineOf` then uses zero.
    double extraCost;
    /// Of a discount for the whole line.
    double discount;
};

// Such a fixed amount must be divided when only part of the line is left. A discount per unit or
// in percent follows the quantity by itself.
bool hasDiscountForAll(const InvoiceItem &item) {
    return !item.discountPerUnit && !item.discountIsPercent;
}

// A line without quantity costs 0 here, which avoids a division by zero.
double costOfOne(const InvoiceItem &item) {
    return item.quantity > 0 ? item.total() / item.quantity : 0;
}

/// Whether what came back cost as much as the same quantity of the line that was sold.
bool hasSameCosts(const InvoiceItem &sold, const InvoiceItem &returned) {
    // If 4 were sold for 100 and 1 came back for 25, the share is 0.25 and the costs agree.
    const double share = sold.quantity > 0 ? returned.quantity / sold.quantity : 0;
    return std::abs(sold.total() * share - returned.total()) <= zeroAmount &&
           std::abs(sold.extraCost.value_or(0) * share - returned.extraCost.value_or(0)) <= zeroAmount;
}

using Likeness = bool (*)(const InvoiceItem &sold, const InvoiceItem &returned);

/// A credit note doesn't say which line of the sale it takes back, so it is matched with the most similar
/// one: first by price and cost, then by price, then by product alone.
constexpr Likeness likenesses[] = {[](const InvoiceItem &sold, const InvoiceItem &returned) {
                                       return sold.effectivePrice() == returned.effectivePrice() &&
                                              hasSameCosts(sold, returned);
                                   },
                                   [](const InvoiceItem &sold, const InvoiceItem &returned) {
                                       return sold.effectivePrice() == returned.effectivePrice();
                                   },
                                   [](const InvoiceItem &, const InvoiceItem &) { return true; }};

QList<Rest> restsOf(const Invoice &sale, const QList<InvoiceItem> &returned) {
    QList<Rest> rests;
    for (const InvoiceItem &item : sale.items)
        rests.append({&item, item.quantity, item.extraCost.value_or(0), item.discount});
    // Of several lines that match, the most expensive one was returned, and of equal ones the last.
    QList<Rest *> order;
    // Prepending turns the lines round, and the stable sort keeps that order among equal costs, so
    // the last line comes first. The pointers lead into `rests`, which must not grow from here on.
    for (Rest &rest : rests)
        order.prepend(&rest);
    std::ranges::stable_sort(order, std::greater(),
                             [](const Rest *rest) { return Quantities::rounded(costOfOne(*rest->line)); });

    QList<double> unplaced;
    for (const InvoiceItem &item : returned)
        unplaced.append(item.quantity);
    // Every returned line tries the closest likeness before any falls back to a weaker one. Say 2
    // were sold at 10 and 3 at 8, and 4 came back at 8: the first round takes 3 from the line at
    // 8, the last takes 1 from the line at 10, and 1 at 10 is left.
    for (const Likeness isLike : likenesses)
        for (qsizetype i = 0; i < returned.size(); ++i)
            for (Rest *rest : std::as_const(order)) {
                const InvoiceItem &back = returned[i];
                const double taken = std::min(unplaced[i], rest->quantity);
                // A positive `taken` also means that `back.quantity` is above zero, so the
                // divisions below are sound.
                if (taken <= 0 || rest->line->product.id != back.product.id || !isLike(*rest->line, back))
                    continue;
                unplaced[i] = Quantities::rounded(unplaced[i] - taken);
                rest->quantity = Quantities::rounded(rest->quantity - taken);
                // One returned line may be spread over several sold ones, and each bears the part
                // of its cost that matches the quantity taken.
                rest->extraCost -= back.extraCost.value_or(0) * taken / back.quantity;
                if (hasDiscountForAll(back))
                    rest->discount -= back.discount * taken / back.quantity;
            }
    return rests;
}

/// The line with the quantity that is left. Amounts for the whole line are reduced in proportion, and are at
/// most what is left of them.
InvoiceItem lineOf(const Rest &rest) {
    const InvoiceItem &item = *rest.line;
    InvoiceItem part = item;
    // Callers must pass a line with a quantity above zero; `creditNoteFor` skips used-up ones.
    const double share = rest.quantity / item.quantity;
    // The copy is a line of its own. `insertInvoiceItems` fills in its document when it is stored.
    part.id = newId();
    part.invoiceId.clear();
    part.quantity = rest.quantity;
    part.restocked = true;
    // With a discount of 10 on 5 pieces and 2 left, the share is 4. If earlier notes left only 3
    // of the discount, it is 3.
    if (hasDiscountForAll(item))
        part.discount = Quantities::rounded(std::min(item.discount * share, std::max(0.0, rest.discount)));
    if (item.extraCost)
        part.extraCost =
            Quantities::rounded(std::min(*item.extraCost * share, std::max(0.0, rest.extraCost)));
    return part;
}

double inCents(double amount) {
    return std::round(amount * 100) / 100;
}

double sumBeforeDiscount(const InvoiceTotals &totals) {
    return totals.subtotal + totals.tax + totals.additionalCostsTotal;
}

/// What the discount really took off: a total doesn't go below zero.
double discountGiven(const Invoice &document) {
    const InvoiceTotals totals = document.totals();
    return sumBeforeDiscount(totals) - totals.total();
}

} // namespace

bool canRestock(const InvoiceItem &item) {
    return item.product.type != ProductType::service && !item.product.unlimitedStock &&
           !item.product.isCustom();
}

// Charges that add up to less than zero work like a discount and are turned into one. With charges
// of -20 and a discount of 5, the document gets a discount of 25 and no charges.
Invoice withDeductionsAsDiscount(Invoice document) {
    const double charges = document.additionalCostsTotal();
    if (charges >= 0)
        return document;
    // Must be worked out before the charges are cleared, since `discountGiven` reads them.
    document.invoiceDiscountValue = discountGiven(document) - charges;
    document.invoiceDiscountType = InvoiceDiscountType::amount;
    document.additionalCosts.clear();
    return document;
}

// A product that is missing from `returned` counts as not returned, and the result never falls
// below zero.
double quantityLeft(const Invoice &sale, const QHash<QString, double> &returned, const QString &productId) {
    return std::max(0.0, Quantities::rounded(quantityOf(sale.items, productId) - returned.value(productId)));
}

Invoice creditNoteFor(const Invoice &sale, const QList<InvoiceItem> &returned, bool isFirst) {
    // Starts as a copy, so whatever isn't replaced here, such as id and date, is still that of the
    // sale.
    Invoice note = sale;
    note.type = DocumentType::creditNote;
    note.items.clear();
    for (const Rest &rest : restsOf(sale, returned))
        if (rest.quantity > zeroAmount)
            note.items.append(lineOf(rest));
    // Needs the finished lines, as the share depends on their sum.
    note.invoiceDiscountValue = discountShare(sale, note.items);
    // Charges for the whole sale are credited with the first note only; otherwise each further
    // note would give them back again.
    if (!isFirst)
        note.additionalCosts.clear();
    return note;
}

double discountShare(const Invoice &sale, const QList<InvoiceItem> &items) {
    const double all = sumOf(sale.items);
    const double part = sumOf(items);
    // A percentage fits any part of the sale and is kept. The full set of lines gets the exact
    // amount, without rounding.
    if (sale.invoiceDiscountType != InvoiceDiscountType::amount || all <= zeroAmount || part == all)
        return sale.invoiceDiscountValue;
    // A discount of 10 on lines worth 200 gives 2.50 for lines worth 50.
    return inCents(sale.invoiceDiscountValue * part / all);
}

SaleLeft leftOf(const Invoice &sale, const QList<Invoice> &notes) {
    // A sale of 100 with a credit note of 30 and a debit note of 10 has 80 left. Drafts don't
    // count.
    SaleLeft left{sale.total(), discountGiven(sale)};
    for (const Invoice &note : notes) {
        if (note.isDraft)
            continue;
        if (note.type == DocumentType::creditNote) {
            left.total -= note.total();
            // Deductions in the note use up the sale's discount as well, so they are counted as
            // one.
            left.discount -= discountGiven(withDeductionsAsDiscount(note));
        } else {
            left.total += note.total();
        }
    }
    return left;
}

double discountFor(const Invoice &note, const Invoice &sale, const SaleLeft &left) {
    const double share = discountShare(sale, note.items);
    if (sale.invoiceDiscountType != InvoiceDiscountType::amount)
        return share;
    const double sum = sumBeforeDiscount(note.totals());
    // The share is raised when the note would otherwise exceed what is left: with a sum of 60, 50
    // left and a share of 5, the discount becomes 10. It stops at the sale's remaining discount,
    // so if that is 8, the note comes to 52 and `refuseTooMuchCredited` has to decide.
    return std::max(0.0, std::min({std::max(share, inCents(sum - left.total)), left.discount, sum}));
}

TooMuchReturned::TooMuchReturned(const InvoiceItem &line, double quantity)
    : Refusal(line.product.name + ": cannot return more than " + Quantities::text(quantity)),
      productId(line.product.id),
      product(line.product.name),
      left(quantity) {}

void refuseTooMuchReturned(const Invoice &note, const Invoice &sale, const QHash<QString, double> &returned) {
    for (const InvoiceItem &item : note.items) {
        const double left = quantityLeft(sale, returned, item.product.id);
        // Adds up all lines of the product in the note: with 3 left, two lines of 2 are refused
        // though each alone would pass.
        if (quantityOf(note.items, item.product.id) > left + zeroAmount)
            throw TooMuchReturned(item, left);
    }
}

void refuseTooMuchCredited(const Invoice &note, const Invoice &sale, const QList<Invoice> &notes) {
    // `notes` must not include this note once it is final, or its own total would be subtracted
    // from what it may credit.
    const double left = leftOf(sale, notes).total;
    // Each note's share of the sale's discount was rounded, so their sum may differ by a paisa for each note.
    const double rounding = 0.01 * double(notes.size() + 1);
    // With two earlier notes the tolerance is 0.03, as the new note counts too. The message shows
    // at least zero, even if more was credited already.
    if (note.total() > left + rounding)
        throw Refusal(AppLocalizations::of().refusalCreditTooHigh(
            AmountFormat::withSymbol(sale.currencySymbol, std::max(0.0, left)), sale.displayNumber()));
}
