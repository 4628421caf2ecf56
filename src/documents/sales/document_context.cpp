/*
 * Reads a sales document from the database and derives the values that its layouts print.
 * SalesDocument::read copies the invoice and the settings and adds the return details and the
 * previous balance; the DocumentContext constructor then works from that copy without the
 * database. Amounts and the country are set in its initializer list, because the tax split, the
 * labels and the payment code in the body depend on them. The member functions apply visibility
 * settings and formats when a layout asks for a text.
 */
#include "documents/sales/document_context.h"

#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "core/text/amount_format.h"
#include "documents/return_info.h"
#include "documents/sales/document_texts.h"

namespace {

/// The default one, else the first.
template <class Entry>
std::optional<Entry> usual(const QList<Entry> &entries) {
    const auto found = std::find_if(entries.begin(), entries.end(), std::mem_fn(&Entry::isDefault));
    if (found != entries.end())
        return *found;
    return entries.isEmpty() ? std::nullopt : std::optional(entries.first());
}

std::optional<BankAccount> bankAccountOf(const Invoice &invoice, const PdfGenerationSettings &settings) {
    if (!settings.showBankDetails)
        return std::nullopt;
    // An account chosen on the invoice but not found among those of the settings falls through to
    // the usual one, as does an empty choice.
    const QString chosen = invoice.bankAccountId.value_or(QString());
    if (!chosen.isEmpty())
        for (const BankAccount &account : settings.bankAccounts)
            if (account.accountNumber == chosen)
                return account;
    return usual(settings.bankAccounts);
}

/// A credit note says what the shop owes, so it never asks for a payment.
QString upiIdOf(const Invoice &invoice, const PdfGenerationSettings &settings, double balance) {
    // A declined document gets no code either, nor does one with nothing left to pay; a balance of
    // exactly 0 counts as paid.
    if (!settings.showUpiQr || invoice.status == DocumentStatus::declined ||
        invoice.type == DocumentType::creditNote || balance <= 0)
        return {};
    return SettingsService::upiIdFor(settings.upiIds, invoice.upiId.value_or(QString()));
}

QString titleOf(const Invoice &invoice) {
    const QString own = invoice.invoiceTitle.value_or(QString());
    // A title of blanks counts as none, so the type stands in for it.
    return (own.trimmed().isEmpty() ? invoice.type : own).toUpper();
}

} // namespace

SalesDocument SalesDocument::read(Database &db, const Invoice &invoice) {
    return read(db, invoice, PDFService::fetchPdfSettings(db));
}

SalesDocument SalesDocument::read(Database &db, const Invoice &invoice,
                                  const PdfGenerationSettings &settings) {
    SalesDocument document{invoice, settings};
    // Works on the copy, so the caller's invoice stays as it was.
    attachPrintedReturnInfo(db, document.invoice);
    // The query is skipped when the setting is off, and the balance stays 0.
    if (settings.showPreviousBalance)
        document.previousBalance = InvoiceService::getPreviousBalanceDueForInvoice(db, invoice);
    return document;
}

// Members are initialized in the order of their declaration, and several read earlier ones:
// company needs settings, totals needs invoice, balance needs paid and total. Keep that order in
// the struct when fields are added or moved.
DocumentContext::DocumentContext(const SalesDocument &document)
    : invoice(document.invoice),
      settings(document.settings),
      company(settings.companyInfo.value_or(CompanyInfo{.country = {}})),
      inIndia(isIndiaCountry(company.country)),
      totals(invoice.totals()),
      total(totals.total()),
      paid(invoice.amountPaid()),
      balance(InvoiceCalculator::balance(paid, total)),
      previousBalance(settings.showPreviousBalance ? document.previousBalance : 0) {
    // At most one of the two flags becomes true: an interstate sale shows IGST, another one CGST
    // and SGST. Outside India, without tax or with the setting off, both stay false.
    const bool split = settings.showCgstSgst && inIndia && invoice.taxMode != TaxMode::none;
    igst = split && invoice.isInterstate;
    cgstSgst = split && !invoice.isInterstate;

    title = titleOf(invoice);
    number = invoice.pdfNumberText(settings.prefixFor(invoice.type), settings.showLeadingZeros);
    date =
        formatPdfDateTime(invoice.date, settings.datePattern, settings.showTimeInPdf, settings.pdfTimeFormat);
    if (invoice.dueDate)
        dueDate = formatPdfDate(*invoice.dueDate, settings.datePattern);
    companyTaxIds = companyIds(panLabel(company.country));
    // companyIds gives up to three entries. Three are joined into one line, while one or two keep
    // a line each.
    if (companyTaxIds.size() == 3)
        companyTaxIds = {inOneLine(companyTaxIds)};

    const Customer &customer = invoice.customer;
    if (settings.showGstFields && settings.showCustomerGstin)
        customerTaxId = taxId(customer.gstin);
    // The age is worked out for the invoice date rather than for today, so printing again later
    // doesn't change it.
    customerExtras = customerExtraLines(customer, settings.customerFieldSettings, invoice.date.date(),
                                        settings.datePattern);
    if (showShipTo(customer, settings.customerFieldSettings))
        shipTo = shipToLines(customer);
    std::copy_if(invoice.customFields.begin(), invoice.customFields.end(), std::back_inserter(customFields),
                 [](const CustomFieldValue &field) { return !field.value.trimmed().isEmpty(); });

    quantityLabel = invoice.quantityLabel.value_or(QString());
    if (quantityLabel.isEmpty())
        quantityLabel = "Qty";
    if (settings.showTotalQuantity && settings.showQuantity) {
        // Assigning 0 gives the optional a value before the loop adds to it. Otherwise it stays
        // empty, and the item table prints no sum.
        totalQuantity = 0;
        for (const InvoiceItem &item : std::as_const(invoice.items))
            *totalQuantity += item.quantity;
    }

    bankAccount = bankAccountOf(invoice, settings);
    upiId = upiIdOf(invoice, settings, balance);
}

QString DocumentContext::companyName() const {
    return settings.showCompanyName ? company.name : QString();
}

QStringList DocumentContext::companyIds(const QString &panName) const {
    return shownTexts({{settings.showGstFields, taxId(company.gstin)},
                       {settings.showPan, company.panNumber, panName + ": "},
                       {settings.showFssai && inIndia, company.fssaiCode, "FSSAI: "}});
}

QStringList DocumentContext::customerContacts(const QString &phoneLabel) const {
    const Customer &customer = invoice.customer;
    return shownTexts({{settings.showCustomerBusinessName, customer.businessName},
                       {settings.showCustomerAddress, customer.address},
                       {settings.showCustomerPhone, customer.phone, phoneLabel},
                       {settings.showCustomerEmail, customer.email}});
}

QString DocumentContext::money(double amount) const {
    return AmountFormat::withSymbol(invoice.currencySymbol, amount, SymbolGap::Blank,
                                    settings.amountSeparator);
}

QString DocumentContext::plainMoney(double amount) const {
    return AmountFormat::money(amount, settings.amountSeparator);
}

// The label follows the company's country, even for the number of a customer.
QString DocumentContext::taxId(const QString &number) const {
    return number.isEmpty() ? QString() : taxLabel(company.country) + ": " + number;
}
