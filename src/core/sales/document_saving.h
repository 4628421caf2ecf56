#pragma once

#include "core/records/invoice.h"
#include "core/sales/invoice_number_service.h"

/// What a save makes of a document.
enum class SaveStep {
    Draft,  ///< it has no number yet, takes nothing from stock and can't be paid
    Finish, ///< a new document or a draft gets its number, takes its goods from stock and may be paid
    Change  ///< it stays what it is, a draft too
};

/// What the customer pays as an invoice is finished.
struct PaymentChoice {
    PaymentStatus status = PaymentStatus::unpaid;
    QString method = "Cash";
    /// Of a part payment.
    double amount = 0;
    /// How much of the customer's credit may be used: before a payment in full, after a part payment.
    double credit = 0;
};

struct DocumentToSave {
    /// As in the form. Without an id it is a new one.
    Invoice document;
    /// Of a stored one: as it was when the form was filled. It is refused when that is no longer so.
    Invoice opened;
    /// Of a note: the document that it corrects, as the form knows it.
    std::optional<Invoice> corrected;
    /// Of a conversion: the quotation as the user saw it. It is refused when that was converted since.
    std::optional<Invoice> quotation;
    SaveStep step = SaveStep::Finish;
    /// Typed in place of the next automatic number.
    std::optional<QString> manualNumber;
    PaymentChoice payment;
    /// How a credit note pays out, if it is settled so.
    QString refundMethod = "Cash";
    User user;
    /// The user knows that stock will go below zero.
    bool sellsMissingStock = false;
    /// Nobody is there to correct a discount that is too high: a draft may have it until it becomes final.
    bool keepsDiscounts = false;
};

struct StockShortage {
    QString product;
    QString unit;
    double available = 0;
    double needed = 0;
    double missing = 0;

    bool operator==(const StockShortage &) const = default;
};

/// Goods are missing, and nobody has agreed to that yet.
struct NotEnoughStock : Refusal {
    explicit NotEnoughStock(const QList<StockShortage> &missing)
        : Refusal("Some items have less stock than this invoice needs"), shortages(missing) {}

    QList<StockShortage> shortages;
};

/// It would make a bill of 0 that still carries tax.
struct DiscountTooHigh : Refusal {
    /// Of a line, by its product; else the document's own.
    explicit DiscountTooHigh(const std::optional<QString> &productId);

    std::optional<QString> productId;
};

/// Whether a line may be stored in place of `stored`, with whose discount it may stay.
bool isDiscountRight(const InvoiceItem &line, const InvoiceItem &stored);

/// A part payment is nothing, or more than the total.
struct PaymentAmountRefused : Refusal {
    explicit PaymentAmountRefused(bool tooHigh)
        : Refusal(tooHigh ? "Exceeds outstanding balance" : "Enter a valid amount"), exceedsTotal(tooHigh) {}

    bool exceedsTotal;
};

/// What a finished document is paid with beside the credit; throws when that can't be.
double paymentAmount(const PaymentChoice &choice, const QString &type, double total);

/// Stores a document with everything that belongs to it, or nothing at all. Answers it as it is stored now,
/// payments included.
Invoice saveDocument(Database &db, const DocumentToSave &save);
