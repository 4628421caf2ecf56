#pragma once

#include "core/records/customer.h"
#include "core/records/document_type.h"
#include "core/records/invoice_totals.h"
#include "core/records/new_id.h"
#include "core/records/payments.h"
#include "core/records/product.h"

/// An extra charge, added after tax.
struct AdditionalCost {
    QString label;
    double amount = 0;

    bool operator==(const AdditionalCost &) const = default;
};

template <>
inline constexpr auto recordTable<AdditionalCost> = table("", column("label", &AdditionalCost::label),
                                                          column("amount", &AdditionalCost::amount));

/// A line of a sales document, with its own copy of the product.
struct InvoiceItem {
    QString id = newId();
    /// Set when the line is stored.
    QString invoiceId;
    Product product;
    double quantity = 1;
    double discount = 0;
    bool discountPerUnit = false;
    bool discountIsPercent = false;
    /// Replaces the product's price.
    std::optional<double> unitPrice;
    std::optional<double> extraCost;
    std::optional<QString> unit;
    std::optional<QString> description;
    std::optional<ProductMetadata> metadata;
    bool isProductSaved = false;
    /// Of a credit note: the goods went back to stock.
    bool restocked = true;

    bool operator==(const InvoiceItem &) const = default;

    InvoiceLineValues values() const;
    /// The line on its own, with its own tax rate; a document's figures follow its tax mode.
    double total() const;
    double totalDiscount() const;
    double taxAmount() const;

    double effectivePrice() const { return unitPrice.value_or(product.price); }

    QString effectiveDescription() const;
    /// The line's description, else the product's.
    QString printedDescription() const;
};

template <>
inline constexpr auto recordTable<InvoiceItem> =
    table("invoice_items", column("id", &InvoiceItem::id), column("invoice_id", &InvoiceItem::invoiceId),
          column("product_id", &InvoiceItem::product, &Product::id),
          column("product_name", &InvoiceItem::product, &Product::name),
          column("product_description", &InvoiceItem::product, &Product::description),
          column("product_price", &InvoiceItem::product, &Product::price),
          column("product_tax_rate", &InvoiceItem::product, &Product::taxRate),
          column("product_hsn_code", &InvoiceItem::product, &Product::hsncode),
          column("quantity", &InvoiceItem::quantity), column("discount", &InvoiceItem::discount),
          column("unit_price", &InvoiceItem::unitPrice), column("extra_cost", &InvoiceItem::extraCost),
          column("discount_per_unit", &InvoiceItem::discountPerUnit),
          column("discount_is_percent", &InvoiceItem::discountIsPercent),
          column("is_product_saved", &InvoiceItem::isProductSaved),
          column("product_type", &InvoiceItem::product, &Product::type),
          column("product_purchase_price", &InvoiceItem::product, &Product::purchasePrice),
          column("product_alias_name", &InvoiceItem::product, &Product::aliasName),
          column("product_unit", &InvoiceItem::product, &Product::unit), column("unit", &InvoiceItem::unit),
          column("product_price_includes_tax", &InvoiceItem::product, &Product::priceIncludesTax),
          column("description", &InvoiceItem::description), column("line_metadata", &InvoiceItem::metadata),
          column("restocked", &InvoiceItem::restocked));

/// How a credit note is settled.
enum class CreditSettlement { reduceInvoice, refund, customerCredit };

template <>
inline constexpr StoredText<CreditSettlement> storedTexts<CreditSettlement>[] = {
    {CreditSettlement::reduceInvoice, "reduce_invoice"},
    {CreditSettlement::refund, "refund"},
    {CreditSettlement::customerCredit, "customer_credit"}};

/// Every sales document: `type` is one of `DocumentType`. It stores no amounts; they are worked out from its
/// lines, charges, discount and payments each time.
struct Invoice {
    QString id;
    /// None for a draft that was never final.
    std::optional<QString> invoiceNumber;
    Customer customer;
    QList<InvoiceItem> items;
    QDateTime date;
    std::optional<QString> notes;
    /// A fraction: 0.18 for 18 percent.
    double taxRate = 0;
    QString type;
    std::optional<QString> invoiceTitle;
    QString currencyCode = "INR";
    QString currencySymbol = "₹";
    TaxMode taxMode = TaxMode::global;
    bool isInterstate = false;
    QList<InvoicePayment> payments;
    std::optional<QString> upiId;
    /// An account number.
    std::optional<QString> bankAccountId;
    std::optional<QDateTime> dueDate;
    std::optional<QString> quantityLabel;
    QList<AdditionalCost> additionalCosts;
    InvoiceDiscountType invoiceDiscountType = InvoiceDiscountType::percent;
    double invoiceDiscountValue = 0;
    bool hideInvoiceNumber = false;
    /// Printed in place of a hidden number.
    std::optional<QString> customInvoiceNumber;
    /// The number was typed by the user.
    bool manualNumber = false;
    QList<CustomFieldValue> customFields;
    /// One of `DocumentStatus`.
    std::optional<QString> status;
    std::optional<QString> convertedToInvoiceId;
    std::optional<QString> convertedFromInvoiceId;
    /// The document that a credit or debit note corrects.
    std::optional<QString> originalInvoiceId;
    std::optional<QString> originalInvoiceNumber;
    std::optional<QDateTime> originalInvoiceDate;
    std::optional<QString> returnReason;
    std::optional<CreditSettlement> creditSettlement;
    bool isDraft = false;
    /// Only for printing a note, and not stored with it.
    QList<Refund> refunds;
    std::optional<QString> originalDocumentType;
    /// What a credit note left as credit at first, used since or not.
    double keptCredit = 0;

    bool operator==(const Invoice &) const = default;

    InvoiceTerms terms() const;
    InvoiceTotals totals() const;

    double subtotal() const { return totals().subtotal; }

    double grossSubtotal() const { return totals().grossSubtotal; }

    double totalDiscount() const { return totals().totalDiscount; }

    double taxableDiscount() const { return totals().taxableDiscount(); }

    double tax() const { return totals().tax; }

    double invoiceDiscountAmount() const { return totals().invoiceDiscountAmount; }

    double total() const { return totals().total(); }

    double additionalCostsTotal() const;
    double amountPaid() const;
    double outstandingBalance() const;
    PaymentStatus paymentStatus() const;

    /// The number, or the id of a document that has none.
    QString displayNumber() const;
    /// The number as printed; none when it is hidden and nothing stands in for it.
    std::optional<QString> pdfNumberText(const QString &prefix, bool showLeadingZeros = true) const;
};

/// "00000123", or "123" for companies that hide leading zeros.
QString formatInvoiceNumberForDisplay(QString number, bool showLeadingZeros);

template <>
inline constexpr auto recordTable<Invoice> = table(
    "invoices", column("id", &Invoice::id), embedded("customer_", recordTable<Customer>, &Invoice::customer),
    column("date", &Invoice::date), column("notes", &Invoice::notes), column("tax_rate", &Invoice::taxRate),
    column("type", &Invoice::type), column("currency_code", &Invoice::currencyCode, Written::Once),
    column("currency_symbol", &Invoice::currencySymbol, Written::Once), column("tax_mode", &Invoice::taxMode),
    column("upi_id", &Invoice::upiId), column("bank_account_id", &Invoice::bankAccountId),
    column("due_date", &Invoice::dueDate), column("quantity_label", &Invoice::quantityLabel),
    column("additional_costs", &Invoice::additionalCosts), column("invoice_number", &Invoice::invoiceNumber),
    column("invoice_discount_type", &Invoice::invoiceDiscountType),
    column("invoice_discount_value", &Invoice::invoiceDiscountValue),
    column("invoice_title", &Invoice::invoiceTitle),
    column("hide_invoice_number", &Invoice::hideInvoiceNumber),
    column("custom_invoice_number", &Invoice::customInvoiceNumber),
    column("is_interstate", &Invoice::isInterstate), column("custom_fields", &Invoice::customFields),
    column("status", &Invoice::status, Written::Once),
    column("converted_to_invoice_id", &Invoice::convertedToInvoiceId, Written::Once),
    column("converted_from_invoice_id", &Invoice::convertedFromInvoiceId, Written::Once),
    column("original_invoice_id", &Invoice::originalInvoiceId),
    column("original_invoice_number", &Invoice::originalInvoiceNumber),
    column("original_invoice_date", &Invoice::originalInvoiceDate),
    column("return_reason", &Invoice::returnReason), column("credit_settlement", &Invoice::creditSettlement),
    column("is_draft", &Invoice::isDraft), column("manual_number", &Invoice::manualNumber));
