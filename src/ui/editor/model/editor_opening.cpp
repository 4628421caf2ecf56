/*
 * Builds the state that the editor starts with: from a stored document, from a copy of one, which
 * may become another type or a note, or from the company's settings alone. openEditor chooses the
 * way, and each fills the form. After that `complete` adds accounts, the listed customer and
 * product details, and the numbers are read for the form's type. For one sale after another,
 * NewInvoiceStart reads a fresh form and numbers in advance, and startNewInvoice puts them into
 * the existing state without the database.
 */
#include "ui/editor/model/editor_opening.h"

#include "core/customers/customer_service.h"
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/stored_document.h"
#include "core/text/app_localizations.h"
#include "core/text/optional_text.h"
#include "core/text/quantities.h"
#include "ui/editor/customer/customer_rules.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/notes/note_rules.h"

namespace {

using SettingsService::getSetting;

EditorSettings readSettings(Database &db) {
    return {.businessType = getSetting(db, SettingKey::businessType),
            .showGstFields = getSetting(db, SettingKey::showGstFields),
            .fractionalQuantity = getSetting(db, SettingKey::fractionalQuantity),
            .showQuantity = getSetting(db, SettingKey::showQuantity),
            .showPreviousBalance = getSetting(db, SettingKey::showPreviousBalance),
            .showAliasNameInPdf = getSetting(db, SettingKey::showAliasNameInPdf),
            .showDescriptionInPdf = getSetting(db, SettingKey::showDescriptionInPdf),
            .allowDuplicateItems = getSetting(db, SettingKey::allowDuplicateInvoiceItems),
            .showTimeInPdf = getSetting(db, SettingKey::showTimeInPdf),
            .pdfTimeFormat = getSetting(db, SettingKey::pdfTimeFormat),
            .dateFormatPattern = toStoredText(getSetting(db, SettingKey::dateFormat)),
            .columnsConfig = getSetting(db, SettingKey::productColumnsConfig),
            .upiEntries = SettingsService::getUpiIds(db),
            .bankAccounts = getSetting(db, SettingKey::bankAccounts),
            .customerFields = CustomerFieldSettings::load(db),
            .customFieldsEnabled = getSetting(db, SettingKey::customFieldsEnabled),
            .customFieldDefs = SettingsService::readCustomFieldDefs(db)};
}

/// The account that the document names, else the company's default, else its first.
template <class Account>
std::optional<Account> accountFor(const QList<Account> &accounts, const std::optional<QString> &stored,
                                  QString Account::*id) {
    // end() stands for "not found yet", so each step runs only if those before it found nothing.
    // An account that was since removed from the settings thus leads to the default one. With an
    // empty list begin() is end() too, and the result is std::nullopt.
    auto found = accounts.end();
    if (stored && !stored->isEmpty())
        found = std::ranges::find(accounts, *stored, id);
    if (found == accounts.end())
        found = std::ranges::find(accounts, true, &Account::isDefault);
    if (found == accounts.end())
        found = accounts.begin();
    return found == accounts.end() ? std::nullopt : std::optional(*found);
}

/// Only invoices store a title, but the type of a new document may still change.
std::optional<QString> defaultTitle(Database &db) {
    return unlessBlank(getSetting(db, SettingKey::defaultInvoiceTitle));
}

EditorForm newForm(Database &db, const EditorArguments &arguments) {
    const CurrencyOption currency = SettingsService::getCurrency(db);
    EditorForm form;
    form.invoiceType = typeOf(arguments);
    form.invoiceTitle = defaultTitle(db);
    form.hideInvoiceNumber = getSetting(db, SettingKey::hideInvoiceNumberByDefault);
    form.notes = getSetting(db, SettingKey::additionalInfo);
    form.quantityLabel = getSetting(db, SettingKey::quantityLabel);
    form.currencyCode = currency.code;
    form.currencySymbol = currency.symbol;
    form.taxEnabled = getSetting(db, SettingKey::showTaxButtonInInvoicePage);
    form.perItemTax = getSetting(db, SettingKey::defaultTaxMode) == "perItem";
    // The setting is a percentage and the form holds a fraction: 18 becomes 0.18, and setTaxRate
    // writes the percentage into the text field.
    setTaxRate(form, getSetting(db, SettingKey::defaultTaxRate) / 100);
    if (arguments.quickBill)
        form.customer.name = AppLocalizations::of().quickBillCustomerName();
    return form;
}

void openStored(Database &db, EditorState &state, const Invoice &document) {
    state.mode = EditorMode::Edit;
    state.form = formOf(document);
    state.editingInvoice = document;
    state.isEditing = true;
    // Only a finished credit note locks the document. Drafts and debit notes don't.
    if (DocumentType::takesGoods(document.type))
        state.lockedByCreditNote =
            std::ranges::any_of(ReturnService::getNotesForInvoice(db, document.id), [](const Invoice &note) {
                return note.type == DocumentType::creditNote && !note.isDraft;
            });
    // The rest is for documents that correct another one.
    if (!document.originalInvoiceId)
        return;
    if (const auto sale = CorrectedSale::read(db, *document.originalInvoiceId, document.id)) {
        state.form.againstInvoice = sale->document;
        // The sale may have been given to another customer since, and the note is finalized for that one.
        if (document.isDraft)
            chooseCustomer(state, sale->document.customer);
        state.returnedQtyByProduct = sale->returned;
        state.leftOfCorrected = sale->left;
        state.linesLeftOfCorrected = creditNoteFor(sale->document, sale->returnedLines, true).items;
        // If the discount isn't the lines' share of the sale's discount, the user has typed it.
        const auto isStored = [&](double discount) {
            // The computed share can have more decimals than a stored discount, so it is rounded
            // before the two are compared.
            return document.invoiceDiscountValue == Quantities::rounded(discount);
        };
        // The discount may have been worked out from the whole sale or from what is left of it, so
        // either match counts. A discount of another type never follows the lines.
        state.discountFollowsLines = document.invoiceDiscountType == sale->document.invoiceDiscountType &&
                                     (isStored(discountShare(sale->document, document.items)) ||
                                      isStored(discountFor(document, sale->document, sale->left)));
    }
}

/// Starts a note for a sale: a credit note takes everything back, a debit note has no lines yet.
void beginNote(Database &db, EditorState &state, const Invoice &source) {
    // copyOf has brought the source's lines, charges and discount along. They are removed first,
    // so that takeBack fills an empty form and a debit note starts with none. If the sale can't be
    // read, the note stays empty.
    EditorForm &form = state.form;
    form.items.clear();
    form.additionalCosts.clear();
    form.showAdditionalCosts = false;
    form.invoiceDiscount.clear();
    const std::optional<CorrectedSale> sale = CorrectedSale::read(db, source.id);
    if (!sale)
        return;
    if (form.invoiceType == DocumentType::debitNote)
        form.againstInvoice = sale->document;
    else
        takeBack(state, *sale);
    // Asks the form rather than assuming it, since for a credit note takeBack is what decides
    // about againstInvoice.
    state.isCorrectedFixed = form.againstInvoice.has_value();
}

/// Goods sold now come from the current batch, so its details and cost replace the copied ones, and so does
/// the present tax rate unless a quotation has promised another. Lines whose product was deleted keep theirs.
void takePresentProducts(Database &db, QList<InvoiceItem> &items, bool keepsTaxRate) {
    for (InvoiceItem &item : items)
        if (const auto product = ProductService::getProductById(db, item.product.id)) {
            // Apart from these details, the cost and perhaps the tax rate, the line stays as
            // copied: its name and selling price don't follow the catalogue.
            item.metadata = ProductService::getProductMetadata(db, item.product.id);
            item.product.purchasePrice = product->purchasePrice;
            if (!keepsTaxRate)
                item.product.taxRate = product->taxRate;
        }
}

/// The customer as the list has them now. Details that are empty there stay as the document has them, unless
/// somebody else has taken their place in the list.
Customer presentCustomer(Customer stored, const Customer &known) {
    // `stored` is the customer from the list, and `known` the one on the document. If the names
    // aren't alike, the list's entry now stands for somebody else, and nothing of the document's
    // is mixed in.
    if (!CustomerService::isLikeName(stored.name, known.name))
        return stored;
    // A customer without any details shows what "empty" is for each column, whatever its type.
    const Customer none;
    // A delivery address belongs to its recipient.
    const bool hasShipping = !stored.shippingAddress.isEmpty();
    recordTable<Customer>.forEachColumn([&](const auto &column) {
        // If the list has a delivery address, all shipping columns stay as they are there, even
        // empty ones. Otherwise the document's recipient could end up with the list's address.
        const bool isKept = hasShipping && column.fullName().startsWith("shipping_");
        // If the list has a new phone number but no email, the number stays and the email comes
        // from the document.
        if (!isKept && column.at(stored) == column.at(none))
            column.at(stored) = column.at(known);
    });
    // A field that the list's customer already has wins over the document's, even if its value is
    // empty.
    for (const CustomFieldValue &field : known.customFields)
        if (!std::ranges::count(stored.customFields, field.defId, &CustomFieldValue::defId))
            stored.customFields.append(field);
    return stored;
}

void openCopy(Database &db, EditorState &state, const EditorArguments &arguments) {
    const Invoice source = StoredDocument::require(db, *arguments.cloneFrom);
    state.mode = arguments.convertingQuotationId.isEmpty() ? EditorMode::Duplicate : EditorMode::Convert;
    state.form = copyOf(source, typeOf(arguments));
    if (state.mode == EditorMode::Convert) {
        // documentOf takes the id from here to link the new document to its quotation.
        state.convertedQuotation = arguments.cloneFrom;
        // copyOf leaves the company's own fields empty. Only a conversion takes them over.
        state.form.customFieldValues = formOf(source).customFieldValues;
    }
    // A credit note can have the title that setCorrection gave it, which mustn't reach a document
    // of another type.
    if (source.type != DocumentType::invoice)
        state.form.invoiceTitle = defaultTitle(db);
    // Notes skip this step, so their lines and customer stay as the source has them.
    if (!state.form.isNote()) {
        const bool isPromised = state.mode == EditorMode::Convert;
        takePresentProducts(db, state.form.items, isPromised);
        const auto customer = CustomerService::getCustomerById(db, source.customer.id);
        // A conversion keeps the customer as the quotation has them; only a duplicate takes the
        // details from the list.
        if (customer && !isPromised)
            chooseCustomer(state, presentCustomer(*customer, source.customer));
    }
    // Comes after copyOf, because beginNote clears part of the form that it made.
    if (beginsNote(arguments))
        beginNote(db, state, source);
}

/// Reads accounts and product details for the form, and clears the chosen customer if they were deleted.
void complete(Database &db, EditorState &state, const std::optional<Invoice> &source) {
    EditorForm &form = state.form;
    // Without a source document no account is named, so accountFor begins with the default.
    form.selectedUpi =
        accountFor(state.settings.upiEntries, source ? source->upiId : std::nullopt, &UpiEntry::id);
    form.selectedBankAccount =
        accountFor(state.settings.bankAccounts, source ? source->bankAccountId : std::nullopt,
                   &BankAccount::accountNumber);
    if (form.selectedCustomer)
        state.listedCustomer = CustomerService::getCustomerById(db, form.selectedCustomer->id);
    // Only the choice is cleared. The details stay in form.customer, and for an edited document
    // customerIdOf can still keep the stored id.
    if (!state.listedCustomer)
        form.selectedCustomer.reset();

    QStringList products;
    for (const InvoiceItem &item : form.items) {
        products.append(item.product.id);
        // Remembers which custom products of these lines were already saved as products.
        if (item.isProductSaved && item.product.isCustom())
            state.savedCustomProductIds.insert(item.product.id);
    }
    state.productMetadata = ProductService::getProductMetadataForIds(db, products);
}

} // namespace

EditorState openEditor(Database &db, const EditorArguments &arguments) {
    EditorState state;
    state.settings = readSettings(db);
    state.currentUser = arguments.currentUser;
    // Read again, since the list that passed the document may be out of date.
    if (arguments.invoice)
        openStored(db, state, StoredDocument::require(db, *arguments.invoice));
    else if (arguments.cloneFrom)
        openCopy(db, state, arguments);
    else
        state.form = newForm(db, arguments);
    // Runs after the form is filled and the settings are read, since it looks up the form's
    // customer and lines and picks from the settings' accounts.
    complete(db, state, arguments.invoice ? state.editingInvoice : arguments.cloneFrom);
    // The type is known only now: it can come from the stored document, the copy or the arguments.
    setNumbers(state, DocumentNumbers::read(db, state.form.invoiceType));
    return state;
}

// An opened document keeps its own type. For a copy the requested type comes before the source's,
// and initialType counts only if there is neither.
QString typeOf(const EditorArguments &arguments) {
    if (arguments.invoice)
        return arguments.invoice->type;
    if (arguments.cloneFrom)
        return arguments.cloneAsType.value_or(arguments.cloneFrom->type);
    return arguments.initialType;
}

// A debit note can begin only from an invoice, a credit note from each type that takes goods.
// Opening a stored note doesn't begin one, so its lines aren't cleared.
bool beginsNote(const EditorArguments &arguments) {
    if (arguments.invoice || !arguments.cloneFrom)
        return false;
    const QString &source = arguments.cloneFrom->type;
    const QString type = typeOf(arguments);
    return (source == DocumentType::invoice && type == DocumentType::debitNote) ||
           (DocumentType::takesGoods(source) && type == DocumentType::creditNote);
}

NewInvoiceStart NewInvoiceStart::read(Database &db, bool quickBill) {
    return {.numbers = DocumentNumbers::read(db, DocumentType::invoice),
            .form = newForm(db, {.quickBill = quickBill})};
}

// Edited, duplicated and converted documents don't lead on to another sale, nor do types that take
// no goods.
bool leadsToNextSale(const EditorState &state) {
    return state.mode == EditorMode::New && DocumentType::takesGoods(state.form.invoiceType);
}

void startNewInvoice(EditorState &state, const NewInvoiceStart &start) {
    // The last form is kept aside for the choices that usually stay the same from sale to sale:
    // currency, type of discount, accounts and payment method. Customer, lines and the discount
    // itself start anew.
    const EditorForm last = std::exchange(state.form, start.form);
    EditorForm &form = state.form;
    form.currencyCode = last.currencyCode;
    form.currencySymbol = last.currencySymbol;
    form.invoiceDiscountType = last.invoiceDiscountType;
    form.selectedUpi = last.selectedUpi;
    form.selectedBankAccount = last.selectedBankAccount;
    form.paymentMethod = last.paymentMethod;

    // documentOf starts from this document if there is one, so the next sale would otherwise take
    // over the stored values of the last.
    state.editingInvoice.reset();
    state.isEditing = false;
    setNumbers(state, start.numbers);
    state.editingCustomerDetails = false;
    // Balance and credit belonged to the last customer and mustn't count for the next.
    state.previousBalanceDue = 0;
    state.availableCustomerCredit = 0;
    state.loadingPreviousBalance = false;
}
