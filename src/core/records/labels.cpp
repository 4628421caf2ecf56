/*
 * Turns stored texts and enumeration values into labels in the user's language. Each table pairs a
 * value with the `AppLocalizations` method that gives its label, and `labelOf` finds the row and
 * calls that method on the texts it was passed. Since an unmatched value gets the label of the
 * last row, the order of a table matters: its last row must be the one that suits unknown values.
 * `documentTitles` is the exception, as it lists its table instead of searching it.
 */
#include "core/records/labels.h"

#include "core/records/document_type.h"
#include "core/records/payment_method.h"

#include <span>

namespace {

using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;

// Holds a pointer to a method and not a finished text, so the tables can be constants while the
// language is chosen with each call.
template <class Value>
struct Label {
    Value value;
    Message label;
};

/// The last row stands for every other value.
QString labelOf(const Texts &texts, const auto &labels, const auto &value) {
    // The span gives `back()` to plain arrays. `labelOf` needs nothing of a row but `value` and
    // `label`, so `paymentMethods` works here as well, though its rows are of another type.
    const auto rows = std::span(labels);
    // The first match wins. Where rows hold a `const char *`, the value sought is a `QString`, so
    // the characters are compared and not the pointers; case counts.
    for (const auto &row : rows)
        if (value == row.value)
            return (texts.*row.label)();
    return (texts.*rows.back().label)();
}

// The English texts are the keys that a document's reason is compared with, not what the user
// sees. Rewording one would make documents that hold the old text show as "Other", as any text
// outside this table does.
constexpr Label<const char *> returnReasons[] = {
    {"Damaged / defective", &Texts::returnReasonDamaged<>},
    {"Wrong item delivered", &Texts::returnReasonWrongItem<>},
    {"Not required", &Texts::returnReasonNotRequired<>},
    {"Quality issue", &Texts::returnReasonQualityIssue<>},
    {"Price revision", &Texts::returnReasonPriceRevision<>},
    {"Goods returned", &Texts::returnReasonGoodsReturned<>},
    {"Billing correction", &Texts::returnReasonBillingCorrection<>},
    {"Goodwill / discount", &Texts::returnReasonGoodwill<>},
    {"Other", &Texts::returnReasonOther<>}};

// Has a row for each settlement. A new one without its own row would be shown as customer credit,
// without any error from the compiler.
constexpr Label<CreditSettlement> creditSettlements[] = {
    {CreditSettlement::reduceInvoice, &Texts::returnSettledReduceInvoice<>},
    {CreditSettlement::refund, &Texts::returnSettledRefund<>},
    {CreditSettlement::customerCredit, &Texts::returnSettledCustomerCredit<>}};

// Invoice stands last, so that a type without a row is called an invoice. The plurals below need
// the same last row to agree with it.
constexpr Label<const char *> invoiceTypes[] = {{DocumentType::quotation, &Texts::labelQuotation<>},
                                                {DocumentType::receipt, &Texts::labelReceipt<>},
                                                {DocumentType::creditNote, &Texts::docTypeCreditNote<>},
                                                {DocumentType::debitNote, &Texts::docTypeDebitNote<>},
                                                {DocumentType::invoice, &Texts::labelInvoice<>}};

constexpr Label<const char *> invoiceTypePlurals[] = {{DocumentType::quotation, &Texts::navQuotations<>},
                                                      {DocumentType::receipt, &Texts::navReceipts<>},
                                                      {DocumentType::creditNote, &Texts::navCreditNotes<>},
                                                      {DocumentType::debitNote, &Texts::navDebitNotes<>},
                                                      {DocumentType::invoice, &Texts::navInvoices<>}};

constexpr Label<PaymentStatus> paymentStatuses[] = {{PaymentStatus::paid, &Texts::paymentStatusPaid<>},
                                                    {PaymentStatus::partial, &Texts::paymentStatusPartial<>},
                                                    {PaymentStatus::unpaid, &Texts::paymentStatusUnpaid<>}};

// Draft is last, so an empty or unknown status reads as a draft.
constexpr Label<const char *> quotationStatuses[] = {
    {DocumentStatus::sent, &Texts::quotationStatusSent<>},
    {DocumentStatus::accepted, &Texts::quotationStatusAccepted<>},
    {DocumentStatus::declined, &Texts::quotationStatusDeclined<>},
    {DocumentStatus::converted, &Texts::quotationStatusConverted<>},
    {DocumentStatus::draft, &Texts::quotationStatusDraft<>}};

// Not searched by `labelOf`, so the last row has no special role here; the order is that in which
// the titles are offered.
constexpr Label<const char *> titles[] = {
    {"", &Texts::labelInvoice<>},
    {"Tax Invoice", &Texts::gstTitleTaxInvoiceLabel<>},
    {"Bill of Supply", &Texts::gstTitleBillOfSupplyLabel<>},
    {"Invoice-cum-Bill of Supply", &Texts::gstTitleInvoiceCumBillLabel<>},
    {"Cash Bill", &Texts::gstTitleCashBillLabel<>},
    {"Credit Note", &Texts::gstTitleCreditNoteLabel<>},
    {"Debit Note", &Texts::gstTitleDebitNoteLabel<>},
    {"Revised Invoice", &Texts::gstTitleRevisedInvoiceLabel<>}};

constexpr Label<PageSize> pageSizes[] = {{PageSize::a4, &Texts::pageSizeA4Label<>},
                                         {PageSize::a5, &Texts::pageSizeA5Label<>},
                                         {PageSize::a6, &Texts::pageSizeA6Label<>},
                                         {PageSize::thermal80, &Texts::pageSizeThermal80Label<>},
                                         {PageSize::thermal58, &Texts::pageSizeThermal58Label<>}};

// These are the names of the formats for the user. The patterns themselves are in
// `storedTexts<DateFormatOption>`.
constexpr Label<DateFormatOption> dateFormats[] = {
    {DateFormatOption::ddmmyyyy, &Texts::dateFormatDdmmyyyyLabel<>},
    {DateFormatOption::mmddyyyy, &Texts::dateFormatMmddyyyyLabel<>},
    {DateFormatOption::ddMmmyyyy, &Texts::dateFormatDdMmmyyyyLabel<>},
    {DateFormatOption::yyyymmdd, &Texts::dateFormatYyyymmddLabel<>}};

constexpr Label<AmountSeparator> amountSeparators[] = {
    {AmountSeparator::none, &Texts::amountSeparatorNoneLabel<>},
    {AmountSeparator::international, &Texts::amountSeparatorInternationalLabel<>},
    {AmountSeparator::indian, &Texts::amountSeparatorIndianLabel<>}};

// "large" comes after "xlarge" because the last row is also the answer for unknown sizes. Sorting
// the table by size would turn those into extra large.
constexpr Label<const char *> sizes[] = {{"xsmall", &Texts::sizeXSmallLabel<>},
                                         {"small", &Texts::sizeSmallLabel<>},
                                         {"medium", &Texts::sizeMediumLabel<>},
                                         {"xlarge", &Texts::sizeXLargeLabel<>},
                                         {"large", &Texts::sizeLargeLabel<>}};

} // namespace

QString paymentMethodLabel(const AppLocalizations &texts, const QString &stored) {
    return labelOf(texts, paymentMethods, stored);
}

// A method that exists but isn't meant for refunds is looked up as an empty text, so its own label
// doesn't appear on a refund.
QString refundMethodLabel(const AppLocalizations &texts, const QString &stored) {
    const bool isKnown = std::ranges::any_of(paymentMethods, [&](const PaymentMethod &method) {
        return method.isForRefunds && stored == method.value;
    });
    return paymentMethodLabel(texts, isKnown ? stored : QString());
}

QString returnReasonLabel(const AppLocalizations &texts, const QString &stored) {
    return labelOf(texts, returnReasons, stored);
}

QString creditSettlementLabel(const AppLocalizations &texts, CreditSettlement settlement) {
    return labelOf(texts, creditSettlements, settlement);
}

QString invoiceTypeLabel(const AppLocalizations &texts, const QString &type) {
    return labelOf(texts, invoiceTypes, type);
}

QString invoiceTypePluralLabel(const AppLocalizations &texts, const QString &type) {
    return labelOf(texts, invoiceTypePlurals, type);
}

QString paymentStatusLabel(const AppLocalizations &texts, PaymentStatus status) {
    return labelOf(texts, paymentStatuses, status);
}

QString quotationStatusLabel(const AppLocalizations &texts, const QString &status) {
    return labelOf(texts, quotationStatuses, status);
}

// Offers the titles for a document whose title is now `current`. The two note titles are left out
// unless one of them is the current one, so that an existing choice stays in the list: with
// "Credit Note" there are seven entries, without "Debit Note"; with "Tax Invoice" there are six. A
// current title that isn't in the table is not added, so the caller can't count on finding it.
QList<DocumentTitle> documentTitles(const AppLocalizations &texts, const QString &current) {
    QList<DocumentTitle> offered;
    for (const auto &[stored, message] : titles) {
        // Notes are recognised by their label method, which keeps this independent of the stored
        // text. A row that is given another method must be changed here too.
        const bool isNote =
            message == &Texts::gstTitleCreditNoteLabel<> || message == &Texts::gstTitleDebitNoteLabel<>;
        if (!isNote || current == stored)
            offered.append({stored, (texts.*message)()});
    }
    return offered;
}

QString pageSizeLabel(const AppLocalizations &texts, PageSize pageSize) {
    return labelOf(texts, pageSizes, pageSize);
}

QString dateFormatOptionLabel(const AppLocalizations &texts, DateFormatOption format) {
    return labelOf(texts, dateFormats, format);
}

QString amountSeparatorLabel(const AppLocalizations &texts, AmountSeparator separator) {
    return labelOf(texts, amountSeparators, separator);
}

// Takes the stored text and not an enumeration, since logo, signature, company name and font sizes
// are separate types that share these words.
QString genericSizeLabel(const AppLocalizations &texts, const QString &size) {
    return labelOf(texts, sizes, size);
}
