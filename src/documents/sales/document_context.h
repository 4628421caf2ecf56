#pragma once

#include "core/records/invoice.h"
#include "documents/sales/pdf_generation_settings.h"

/// A sales document with all that its paper shows. One database job reads it; `PDFService::draw` needs
/// nothing else.
struct SalesDocument {
    /// With its return information.
    Invoice invoice;
    PdfGenerationSettings settings;
    double previousBalance = 0;

    static SalesDocument read(Database &db, const Invoice &invoice);
    /// For many documents, whose settings are read once.
    static SalesDocument read(Database &db, const Invoice &invoice, const PdfGenerationSettings &settings);
};

/// What the layouts of a sales document print, worked out once. A layout only places it.
struct DocumentContext {
    explicit DocumentContext(const SalesDocument &document);

    Invoice invoice;
    PdfGenerationSettings settings;
    /// With empty texts when there are no details.
    CompanyInfo company;
    bool inIndia;

    InvoiceTotals totals;
    double total;
    double paid;
    /// Of this document alone.
    double balance;
    double previousBalance;
    /// How the tax is split; with neither it is one figure.
    bool igst;
    bool cgstSgst;

    /// In capitals.
    QString title;
    /// None for a hidden number.
    std::optional<QString> number;
    QString date;
    /// Empty without one.
    QString dueDate;
    /// Each a line of its own, or all three in one.
    QStringList companyTaxIds;

    QString customerTaxId;
    QStringList customerExtras;
    /// Empty unless the goods go elsewhere.
    QStringList shipTo;
    QList<CustomFieldValue> customFields;

    /// The title of the quantities, and their sum when that is printed.
    QString quantityLabel;
    std::optional<double> totalQuantity;

    std::optional<BankAccount> bankAccount;
    /// Empty when no payment code is printed.
    QString upiId;

    /// Empty when it isn't shown.
    QString companyName() const;
    /// The tax numbers that are shown, each after its label.
    QStringList companyIds(const QString &panName) const;
    /// The customer below their name, as far as documents show it.
    QStringList customerContacts(const QString &phoneLabel = {}) const;

    /// "₹ 1,250.00"
    QString money(double amount) const;
    /// The same without the currency, for columns.
    QString plainMoney(double amount) const;
    /// "GSTIN: 27ABCDE1234F1Z5", named as in the company's country; empty without a number.
    QString taxId(const QString &number) const;
};
