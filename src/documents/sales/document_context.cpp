#include "documents/sales/document_context.h"

#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "core/text/amount_format.h"
#include "documents/kit/text.h"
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
    const QString chosen = invoice.bankAccountId.value_or(QString());
    if (!chosen.isEmpty())
        for (const BankAccount &account : settings.bankAccounts)
            if (account.accountNumber == chosen)
                return account;
    return usual(settings.bankAccounts);
}

/// A credit note says what the shop owes, so it never asks for a payment.
QString upiIdOf(const Invoice &invoice, const PdfGenerationSettings &settings, double balance) {
    if (!settings.showUpiQr || invoice.status == DocumentStatus::declined ||
        invoice.type == DocumentType::creditNote || balance <= 0)
        return {};
    const QString own = invoice.upiId.value_or(QString());
    return own.trimmed().isEmpty() ? usual(settings.upiIds).value_or(UpiEntry()).id : own;
}

QString titleOf(const Invoice &invoice) {
    const QString own = invoice.invoiceTitle.value_or(QString());
    return (own.trimmed().isEmpty() ? invoice.type : own).toUpper();
}

QStringList taxIdsOf(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    const CompanyInfo &company = document.company;
    QStringList ids;
    if (settings.showGstFields && !company.gstin.isEmpty())
        ids.append(document.taxId(company.gstin));
    if (settings.showPan && !company.panNumber.isEmpty())
        ids.append(panLabel(company.country) + ": " + company.panNumber);
    if (settings.showFssai && !company.fssaiCode.isEmpty() && document.inIndia)
        ids.append("FSSAI: " + company.fssaiCode);
    if (ids.size() < 3)
        return ids;
    // A line that is too long breaks between them.
    std::transform(ids.begin(), ids.end(), ids.begin(), Kit::inOnePiece);
    return {ids.join("   ")};
}

QStringList customerDetailsOf(const Customer &customer, const PdfGenerationSettings &settings) {
    const std::pair<bool, QString> details[] = {{settings.showCustomerBusinessName, customer.businessName},
                                                {settings.showCustomerAddress, customer.address},
                                                {settings.showCustomerPhone, customer.phone},
                                                {settings.showCustomerEmail, customer.email}};
    QStringList shown;
    for (const auto &[isShown, text] : details)
        if (isShown && !text.isEmpty())
            shown.append(text);
    return shown;
}

} // namespace

SalesDocument SalesDocument::read(Database &db, const Invoice &invoice) {
    return read(db, invoice, PDFService::fetchPdfSettings(db));
}

SalesDocument SalesDocument::read(Database &db, const Invoice &invoice,
                                  const PdfGenerationSettings &settings) {
    SalesDocument document{invoice, settings};
    attachReturnInfo(db, document.invoice);
    if (settings.showPreviousBalance)
        document.previousBalance = InvoiceService::getPreviousBalanceDueForInvoice(db, invoice);
    return document;
}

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
    const bool split = settings.showCgstSgst && inIndia && invoice.taxMode != TaxMode::none;
    igst = split && invoice.isInterstate;
    cgstSgst = split && !invoice.isInterstate;

    title = titleOf(invoice);
    number = invoice.pdfNumberText(settings.prefixFor(invoice.type), settings.showLeadingZeros);
    date =
        formatPdfDateTime(invoice.date, settings.datePattern, settings.showTimeInPdf, settings.pdfTimeFormat);
    if (invoice.dueDate)
        dueDate = formatPdfDate(*invoice.dueDate, settings.datePattern);
    companyTaxIds = taxIdsOf(*this);

    const Customer &customer = invoice.customer;
    customerDetails = customerDetailsOf(customer, settings);
    if (settings.showGstFields && settings.showCustomerGstin)
        customerTaxId = taxId(customer.gstin);
    customerExtras = customerExtraLines(customer, settings.customerFieldSettings, invoice.date.date(),
                                        settings.datePattern);
    if (showShipTo(customer, settings.customerFieldSettings))
        shipTo = shipToLines(customer);
    std::copy_if(invoice.customFields.begin(), invoice.customFields.end(), std::back_inserter(customFields),
                 [](const CustomFieldValue &field) { return !field.value.trimmed().isEmpty(); });

    bankAccount = bankAccountOf(invoice, settings);
    upiId = upiIdOf(invoice, settings, balance);
}

QString DocumentContext::money(double amount) const {
    return AmountFormat::withSymbol(invoice.currencySymbol, amount, SymbolGap::Blank,
                                    settings.amountSeparator);
}

QString DocumentContext::plainMoney(double amount) const {
    return AmountFormat::money(amount, settings.amountSeparator);
}

QString DocumentContext::taxId(const QString &number) const {
    return number.isEmpty() ? QString() : taxLabel(company.country) + ": " + number;
}
