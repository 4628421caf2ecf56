/*
 * Writes the messages that go to a customer with a document or as a reminder to pay, and finds the
 * number they go to. Both buildMessage functions collect names, amounts and settings in one Facts,
 * put their own lines together and leave the rest to Facts::message, which drops empty lines and
 * normalizes the phone. A phone that gives no sure number doesn't stop the message: it travels
 * without one, and whatsAppUri then makes a link that names no recipient.
 */
#include "core/exchange/customer_messages.h"

#include "core/company/company_info_service.h"
#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/records/labels.h"
#include "core/sales/invoice_number_service.h"
#include "core/storage/disk/folders.h"
#include "core/text/app_localizations.h"
#include "core/text/formatters.h"
#include "core/text/plain_text.h"

#include <QDir>
#include <QUrl>

namespace {

constexpr char clickToChat[] = "https://wa.me/";
// Both count digits after the other characters are gone. The upper one doesn't apply to a number
// written with + or 00.
constexpr int shortestNumber = 8;
constexpr int longestNumber = 15;

/// "invoice INV-00001004" as on its paper, or "invoice" when that shows no number.
QString referenceTo(Database &db, const Invoice &document) {
    const QString type = invoiceTypeLabel(AppLocalizations::of(), document.type).toLower();
    const std::optional<QString> number = InvoiceNumberService::printedNumber(db, document);
    return number ? type + ' ' + *number : type;
}

/// The one that the customer has now, or that of the document when none is stored.
QString phoneOf(Database &db, const Customer &customer) {
    // A customer who is no longer stored gives an empty phone here, so the document's copy steps
    // in just as for one stored without a phone.
    const QString phone =
        CustomerService::getCustomerById(db, customer.id).value_or(Customer()).phone.trimmed();
    return phone.isEmpty() ? customer.phone : phone;
}

/// What both messages name.
struct Facts {
    Facts(Database &db, const Invoice &document)
        : document(document),
          customer(document.customer.name.trimmed()),
          phone(phoneOf(db, document.customer)),
          company(CompanyInfoService::getCompanyInfo(db).value_or(CompanyInfo()).name),
          reference(referenceTo(db, document)),
          separator(SettingsService::getSetting(db, SettingKey::amountSeparator)),
          upiIds(SettingsService::getUpiIds(db)) {}

    QString money(double amount) const {
        return AmountFormat::withSymbol(document.currencySymbol, amount, SymbolGap::None, separator);
    }

    /// As on its paper: nobody pays a credit note, or what is paid.
    QString upiLine() const {
        const QString own = document.upiId.value_or(QString()).trimmed();
        // A document without an id of its own gets no line, and upiIdFor isn't asked for another.
        const QString id = own.isEmpty() ? own : SettingsService::upiIdFor(upiIds, own).trimmed();
        return id.isEmpty() || document.type == DocumentType::creditNote || document.outstandingBalance() <= 0
                   ? QString()
                   : AppLocalizations::of().whatsAppMessageUpi(id);
    }

    /// Without the empty ones.
    CustomerMessage message(QStringList lines) const {
        lines.removeAll(QString());
        // "... Pvt. Ltd." ends a sentence by itself.
        if (company.endsWith('.'))
            lines.replaceInStrings(company + '.', company);
        return {WhatsAppShareService::normalizePhone(phone, document.currencyCode), lines.join('\n')};
    }

    // Refers to the caller's document, so a Facts must not outlive it.
    const Invoice &document;
    const QString customer;
    const QString phone;
    const QString company;
    const QString reference;
    const AmountSeparator separator;
    const QList<UpiEntry> upiIds;
};

} // namespace

QString CustomerMessage::whatsAppUri() const {
    // The five marks are exceptions that stay unencoded. Line breaks and & are encoded, so the
    // text remains a single parameter.
    return clickToChat + phone.value_or(QString()) + "?text=" + QUrl::toPercentEncoding(text, "!*'()");
}

std::optional<QString> WhatsAppShareService::normalizePhone(const QString &phone,
                                                            const QString &currencyCode) {
    // "+44 (0)20 ..." shows the 0 to those who call from within the country.
    QString written = withPlainDigits(plainText(phone)).trimmed();
    // At the very start the (0) is the number's own leading zero and is needed below to tell that
    // it is national.
    if (!written.startsWith("(0)"))
        written.remove("(0)");
    // "+44 (0)20 1234 5678" becomes 442012345678, and so does the same number with 0044 in front,
    // whose 00 is cut here.
    QString digits = written.mid(written.startsWith("00") ? 2 : 0);
    digits.removeIf([](QChar character) { return character < '0' || character > '9'; });
    if (digits.size() < shortestNumber)
        return std::nullopt;
    // The prefix is looked for in the written form, as the digits have lost it by now.
    if (written.startsWith('+') || written.startsWith("00"))
        return digits;
    const bool isNational = digits.startsWith('0');
    // With INR, 01234567890 and 1234567890 both become 911234567890. Ten digits that begin with 0
    // don't fit and end as no number.
    if ((currencyCode == "INR" || currencyCode == "NPR") && digits.size() == (isNational ? 11 : 10))
        return (currencyCode == "INR" ? "91" : "977") + digits.right(10);
    // Without its country such a number would be somebody else's.
    return isNational || digits.size() > longestNumber ? std::nullopt : std::optional(digits);
}

CustomerMessage WhatsAppShareService::buildMessage(Database &db, const Invoice &document) {
    const Facts facts(db, document);
    return facts.message({AppLocalizations::of().whatsAppMessage(
                              facts.customer, facts.reference, facts.money(document.total()), facts.company),
                          facts.upiLine()});
}

QString WhatsAppShareService::sharedFolder() {
    const QString folder = QDir(Folders::documents()).filePath("Quorvanite/Shared");
    QDir().mkpath(folder);
    return folder;
}

CustomerMessage PaymentReminder::buildMessage(Database &db, const Invoice &invoice) {
    const AppLocalizations &texts = AppLocalizations::of();
    const Facts facts(db, invoice);
    const QString pattern = toStoredText(SettingsService::getSetting(db, SettingKey::dateFormat));
    // Asks for what is still owed, where the other message names the total. Without a due date its
    // line is empty and Facts::message drops it.
    return facts.message(
        {texts.paymentReminderMessage(facts.customer, facts.company, facts.reference,
                                      facts.money(invoice.outstandingBalance())),
         invoice.dueDate ? texts.paymentReminderDue(AppFormatters::formatShortDate(invoice.dueDate, pattern))
                         : QString(),
         facts.upiLine(), texts.paymentReminderThanks()});
}
