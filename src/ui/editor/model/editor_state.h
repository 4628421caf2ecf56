#pragma once

#include "core/company/settings_service.h"
#include "core/customers/customer_extra_fields_controller.h"
#include "core/records/document_type.h"
#include "core/records/invoice.h"
#include "core/records/product_type.h"
#include "core/records/user.h"
#include "core/sales/notes/credit_note_rules.h"

#include <QSet>

/// An extra charge as it is typed.
struct ChargeInput {
    QString label;
    QString amount;

    bool operator==(const ChargeInput &) const = default;
};

/// What the user types and chooses: everything that would be lost without a save.
struct EditorForm {
    QString invoiceType = DocumentType::invoice;
    /// Typed in place of the automatic one.
    std::optional<QString> manualNumber;
    std::optional<QString> invoiceTitle;
    QDateTime invoiceDate = AppDate::now();
    std::optional<QDateTime> dueDate;
    bool hideInvoiceNumber = false;
    /// Printed in place of the hidden number.
    QString customNumber;
    QString quantityLabel;
    QString currencyCode = "INR";
    QString currencySymbol = "₹";
    QString notes;

    /// The stored customer that was chosen.
    std::optional<Customer> selectedCustomer;
    /// The main details as typed. The id isn't used.
    Customer customer;
    /// The customer's other details as typed.
    CustomerExtraFieldsController extraFields;

    QList<InvoiceItem> items;

    QList<ChargeInput> additionalCosts;
    bool showAdditionalCosts = false;
    InvoiceDiscountType invoiceDiscountType = InvoiceDiscountType::percent;
    QString invoiceDiscount;

    bool taxEnabled = true;
    bool perItemTax = false;
    bool interState = false;
    /// 0.18 for 18 %: the last valid value of `taxRateText`.
    double taxRate = 0.18;
    QString taxRateText = "18.0";

    std::optional<UpiEntry> selectedUpi;
    std::optional<BankAccount> selectedBankAccount;

    PaymentStatus paymentStatus = PaymentStatus::unpaid;
    QString paymentMethod = "Cash";
    QString paymentAmount;
    bool applyCustomerCredit = false;

    /// The key is the field's id.
    QMap<QString, QString> customFieldValues;

    /// Only for credit and debit notes: the corrected document.
    std::optional<Invoice> againstInvoice;
    QString returnReason;
    CreditSettlement settlement = CreditSettlement::customerCredit;
    QString refundMethod = "Cash";

    /// It corrects another document.
    bool isNote() const { return DocumentType::isNote(invoiceType); }

    bool operator==(const EditorForm &) const = default;
};

/// The company's settings as they were when the editor opened.
struct EditorSettings {
    BusinessType businessType = BusinessType::both;
    bool showGstFields = true;
    bool fractionalQuantity = false;
    bool showQuantity = true;
    bool showPreviousBalance = false;
    bool showAliasNameInPdf = false;
    bool showDescriptionInPdf = false;
    bool allowDuplicateItems = false;
    bool showTimeInPdf = false;
    /// "12" or "24"
    QString pdfTimeFormat = "24";
    QString dateFormatPattern = "dd/MM/yyyy";
    ProductColumnsConfig columnsConfig;
    QList<UpiEntry> upiEntries;
    QList<BankAccount> bankAccounts;
    CustomerFieldSettings customerFields;
    /// The company's own fields of documents.
    bool customFieldsEnabled = false;
    QList<CustomFieldDef> customFieldDefs;

    bool showsCustomFields() const { return customFieldsEnabled && !customFieldDefs.isEmpty(); }

    /// The type of a new line that isn't in the catalogue.
    QString defaultItemKind() const {
        return businessType == BusinessType::service ? ProductType::service : ProductType::product;
    }
};

/// How the editor was opened.
enum class EditorMode { New, Edit, Duplicate, Convert };

/// Everything that the editor knows.
struct EditorState {
    EditorForm form;
    EditorSettings settings;
    User currentUser;

    EditorMode mode = EditorMode::New;
    /// The quotation that is converted to an invoice, as the user saw it.
    std::optional<Invoice> convertedQuotation;

    /// The stored document behind the form: the one that was opened, or saved last.
    std::optional<Invoice> editingInvoice;
    /// The stored document can still be edited. Otherwise `SuccessView` replaces the form.
    bool isEditing = false;
    /// The document's own number, or the next automatic one.
    QString currentNumber;
    /// The prefix of a typed number.
    QString numberPrefix;
    /// Who may type a number.
    CustomNumberAccess numberAccess = CustomNumberAccess::off;
    /// A final credit note refers to this document, so its customer, lines, charges, discount and tax are
    /// read-only.
    bool lockedByCreditNote = false;

    /// The customer of the opened document as the customer list has them. The document may have older
    /// details.
    std::optional<Customer> listedCustomer;
    /// The user is editing the details of the chosen customer.
    bool editingCustomerDetails = false;

    /// By product id, for search results and lines.
    QHash<QString, ProductMetadata> productMetadata;
    /// Ids of custom products that have been added to the catalogue since.
    QSet<QString> savedCustomProductIds;
    /// Quantities that credit notes have taken back from the corrected document, by product id.
    QHash<QString, double> returnedQtyByProduct;
    SaleLeft leftOfCorrected;
    /// What a new credit note would take back of the corrected document. The ids are those of the note's
    /// lines.
    QList<InvoiceItem> linesLeftOfCorrected;
    /// The credit note's discount is its lines' share of the sale's discount, until the user types another
    /// one.
    bool discountFollowsLines = false;
    /// The note was created from the document that it corrects, so the user can't pick another one.
    bool isCorrectedFixed = false;

    double previousBalanceDue = 0;
    double availableCustomerCredit = 0;
    bool loadingPreviousBalance = false;

    bool isFormShown() const { return isEditing || !editingInvoice; }

    /// A new document, or a draft: it has neither number nor payments yet.
    bool isUnfinished() const { return !editingInvoice || editingInvoice->isDraft; }
};
