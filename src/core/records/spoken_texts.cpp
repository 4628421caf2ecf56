/*
 * Puts together the sentences spoken for an invoice. `invoiceSentence` joins three parts with a
 * space: an introduction with the type, number and customer, then the total, then the payment
 * state. The wording comes from `AppLocalizations`; the code here prepares the values and picks
 * which phrase applies.
 */
#include "core/records/spoken_texts.h"

#include "core/records/labels.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"

namespace {

/// "INV-00412" is read as 412.
QString spokenNumber(const QString &number) {
    // Drops what stands before the first digit, but keeps what follows it: "INV-2024-007" gives
    // "2024-007". A number without digits gives an empty text.
    qsizetype start = 0;
    while (start < number.size() && !number[start].isDigit())
        ++start;
    const QString digits = number.mid(start);
    qsizetype zeros = 0;
    while (zeros < digits.size() && digits[zeros] == '0')
        ++zeros;
    // With nothing but zeros, as in "000", the zeros stay so that something is left to read.
    return zeros < digits.size() ? digits.mid(zeros) : digits;
}

QString spokenState(const AppLocalizations &texts, const Invoice &invoice) {
    switch (invoice.paymentStatus()) {
    case PaymentStatus::paid:
        return texts.speakInvoicePaid();
    case PaymentStatus::partial:
        return texts.speakInvoicePartlyPaid();
    case PaymentStatus::unpaid:
        break;
    }
    return invoice.dueDate ? texts.speakInvoiceDueOn(AppFormatters::formatShortDate(invoice.dueDate))
                           : texts.speakInvoiceDue();
}

} // namespace

namespace SpokenTexts {

QString total(const AppLocalizations &texts, double total, const QString &currencyCode) {
    QString amount = AmountFormat::money(total);
    // 250.00 is spoken as "250", while 250.50 keeps its decimals.
    if (amount.endsWith(".00"))
        amount.chop(3);
    return texts.speakInvoiceTotal(amount, currencyCode == "INR" ? texts.speakRupees() : currencyCode);
}

QString invoiceSentence(const AppLocalizations &texts, const Invoice &invoice, const QString &number) {
    const QStringList sentences{texts.speakInvoiceIntro(invoiceTypeLabel(texts, invoice.type),
                                                        spokenNumber(number), invoice.customer.name),
                                total(texts, invoice.total(), invoice.currencyCode),
                                spokenState(texts, invoice)};
    return sentences.join(' ');
}

} // namespace SpokenTexts
