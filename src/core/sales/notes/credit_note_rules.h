#pragma once

#include "core/records/invoice.h"
#include "core/storage/failure.h"

/// What a credit note can take back of a sale. `returned` is always what the sale's credit notes have taken
/// back so far: by product, or their lines.

/// Whether the goods of the line can go back into stock.
bool canRestock(const InvoiceItem &item);

/// The same document, but if its charges add up to a deduction, that is a part of its discount. A part return
/// then gives back its share of it, and not all.
Invoice withDeductionsAsDiscount(Invoice document);

/// What hasn't come back yet, of all lines with the product.
double quantityLeft(const Invoice &sale, const QHash<QString, double> &returned, const QString &productId);

/// A note over everything that is left, at the prices of the sale; without lines when nothing is left. Only
/// the first one gives the extra charges back.
Invoice creditNoteFor(const Invoice &sale, const QList<InvoiceItem> &returned, bool isFirst);

/// The part of the sale's discount that goes with these lines of it.
double discountShare(const Invoice &sale, const QList<InvoiceItem> &items);

/// What the final notes of a sale have left of it.
struct SaleLeft {
    double total = 0;
    double discount = 0;
};

SaleLeft leftOf(const Invoice &sale, const QList<Invoice> &notes);

/// The note's share of the discount, as far as that is left. It is larger where the note would otherwise give
/// back more than is left of the sale, because an earlier one was given less of the discount.
double discountFor(const Invoice &note, const Invoice &sale, const SaleLeft &left);

/// The note takes back more of a product than is left of it.
struct TooMuchReturned : Refusal {
    TooMuchReturned(const InvoiceItem &line, double left);

    QString productId;
    QString product;
    double left;
};

void refuseTooMuchReturned(const Invoice &note, const Invoice &sale, const QHash<QString, double> &returned);

/// Refuses when the note gives back more than the sale and its debit notes cost, less what its credit notes
/// gave. `notes` are those of the sale, drafts too.
void refuseTooMuchCredited(const Invoice &note, const Invoice &sale, const QList<Invoice> &notes);
