/*
 * Holds the rows for money received, money paid back and credit left to customers, each struct
 * followed by the table that binds its members to database columns. The structs compute nothing:
 * amounts before and after a payment are plain stored values, so whoever fills in a row must set
 * them consistently. Rows refer to their document by id and also carry a copy of its number or of
 * the customer's name.
 */
#pragma once

#include "core/storage/record.h"
#include "core/text/app_date.h"

/// Money received for a document.
struct InvoicePayment {
    QString id;
    QString invoiceId;
    /// The document's id when it has no number.
    QString invoiceNumber;
    QString receiptNumber;
    double amountPaid = 0;
    double taxAmountPaid = 0;
    // This and the balance below are stored with the payment, so they don't follow when another
    // payment of the same document is changed or removed.
    double previouslyPaid = 0;
    double balanceAfter = 0;
    // A default QDate is null, so a new payment has no valid date until one is set.
    QDate datePaid;
    std::optional<QString> paymentMethod;
    std::optional<QString> notes;

    // Compares every member, the amounts exactly and without a tolerance, so two sums that differ
    // in the last binary digit are unequal.
    bool operator==(const InvoicePayment &) const = default;
};

template <>
inline constexpr auto recordTable<InvoicePayment> = table(
    "invoice_payments", column("id", &InvoicePayment::id), column("invoice_id", &InvoicePayment::invoiceId),
    column("invoice_number", &InvoicePayment::invoiceNumber),
    column("receipt_number", &InvoicePayment::receiptNumber),
    column("amount_paid", &InvoicePayment::amountPaid),
    column("tax_amount_paid", &InvoicePayment::taxAmountPaid),
    column("previously_paid", &InvoicePayment::previouslyPaid),
    column("balance_after", &InvoicePayment::balanceAfter), column("date_paid", &InvoicePayment::datePaid),
    column("payment_method", &InvoicePayment::paymentMethod), column("notes", &InvoicePayment::notes));

/// Money paid back against a credit note.
struct Refund {
    QString id;
    QString creditNoteId;
    // A copy beside the id, so the refund can be shown without looking up the credit note.
    QString creditNoteNumber;
    QString receiptNumber;
    double amount = 0;
    double taxAmount = 0;
    std::optional<QString> refundMethod;
    QDate dateRefunded;
    std::optional<QString> notes;

    bool operator==(const Refund &) const = default;
};

template <>
inline constexpr auto recordTable<Refund> =
    table("refunds", column("id", &Refund::id), column("credit_note_id", &Refund::creditNoteId),
          column("credit_note_number", &Refund::creditNoteNumber),
          column("receipt_number", &Refund::receiptNumber), column("amount", &Refund::amount),
          column("tax_amount", &Refund::taxAmount), column("refund_method", &Refund::refundMethod),
          column("date_refunded", &Refund::dateRefunded), column("notes", &Refund::notes));

/// What a credit note left to a customer, and how much of it is used.
struct CustomerCredit {
    QString id;
    // May be missing, in which case the name below is what still tells whose credit it is.
    std::optional<QString> customerId;
    QString customerName;
    QString currencyCode;
    QString sourceType = "credit_note";
    QString sourceId;
    double amount = 0;
    // Counts up while `amount` stays as granted: with 500 granted and 200 applied, 300 is left.
    double appliedAmount = 0;
    QDateTime createdAt;

    bool operator==(const CustomerCredit &) const = default;
};

template <>
inline constexpr auto recordTable<CustomerCredit> = table(
    "customer_credits", column("id", &CustomerCredit::id), column("customer_id", &CustomerCredit::customerId),
    column("customer_name", &CustomerCredit::customerName),
    column("currency_code", &CustomerCredit::currencyCode),
    column("source_type", &CustomerCredit::sourceType), column("source_id", &CustomerCredit::sourceId),
    column("amount", &CustomerCredit::amount), column("applied_amount", &CustomerCredit::appliedAmount),
    column("created_at", &CustomerCredit::createdAt));
