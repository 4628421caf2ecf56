/*
 * Builds the fixed wording of sales documents: dates, labelled details, lines about returns,
 * customers and shipping, and amounts in words. The functions keep no state between calls;
 * returnInfoLines and customerExtraLines leave out what is absent or hidden, so a layout can print
 * the list as it comes. Dates go through formatPdfDate, which fixes the language. Amounts in words
 * pass from AmountInWords::amount to inGroups, which cuts the number into named groups and leaves
 * the words of each to threeDigits and twoDigits.
 */
#include "documents/sales/document_texts.h"

#include "core/records/document_type.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "core/text/quantities.h"
#include "documents/kit/text.h"

#include <QSet>

#include <cmath>

QString formatPdfDate(const QDateTime &date, const QString &pattern) {
    return AppFormatters::formatShortDate(date, pattern, "en");
}

QString formatPdfTime(const QDateTime &date, const QString &timeFormat) {
    // A value other than "12" gives the 24-hour clock: five past three in the afternoon is "3:05
    // PM" with "12" and "15:05" otherwise.
    return formatPdfDate(date, timeFormat == "12" ? "h:mm AP" : "HH:mm");
}

QString formatPdfDateTime(const QDateTime &date, const QString &pattern, bool showTime,
                          const QString &timeFormat) {
    const QString day = formatPdfDate(date, pattern);
    return showTime ? day + ' ' + formatPdfTime(date, timeFormat) : day;
}

QString withDecimal(double number) {
    return Numbers::toText(Quantities::rounded(number));
}

QStringList shownTexts(std::initializer_list<ShownText> details) {
    QStringList shown;
    for (const ShownText &detail : details)
        if (detail.isShown && !detail.text.isEmpty())
            shown.append(detail.label + detail.text);
    return shown;
}

QString inOneLine(QStringList facts) {
    // Each fact is made one piece before the join, so the blanks between facts remain the places
    // where a long line can break.
    std::transform(facts.begin(), facts.end(), facts.begin(), Kit::inOnePiece);
    return facts.join("   ");
}

QStringList returnInfoLines(const Invoice &invoice, AmountSeparator separator) {
    if (!DocumentType::isNote(invoice.type))
        return {};
    // A date stays in one line.
    const auto day = [](const QDateTime &date) {
        return Kit::inOnePiece(formatPdfDate(date, "dd MMM yyyy"));
    };
    const auto money = [&](double amount) {
        return AmountFormat::withSymbol(invoice.currencySymbol, amount, SymbolGap::None, separator);
    };
    QStringList lines;
    const QString number = invoice.originalInvoiceNumber.value_or(QString());
    // A hidden number leaves the type and the date.
    if (!number.isEmpty() || invoice.originalDocumentType) {
        // An original that isn't a receipt is named an invoice, also when its type is unknown.
        const QString type = invoice.originalDocumentType == DocumentType::receipt ? DocumentType::receipt
                                                                                   : DocumentType::invoice;
        lines.append("Against " + type + (number.isEmpty() ? QString() : ": " + number));
        // The date extends the line just appended, so it doesn't appear without the type.
        if (invoice.originalInvoiceDate)
            lines.last() += " dated " + day(*invoice.originalInvoiceDate);
    }
    if (const QString reason = invoice.returnReason.value_or(QString()).trimmed(); !reason.isEmpty())
        lines.append("Reason: " + reason);
    // The part of the total beyond keptCredit went against the invoice. With a total of 500 and
    // 200 kept, 300 was adjusted and 200 credited, so both lines appear; with all 500 kept, just
    // the second does.
    if (invoice.creditSettlement == CreditSettlement::reduceInvoice) {
        // What was more than the open balance became credit.
        if (invoice.total() - invoice.keptCredit > zeroAmount)
            lines.append("Adjusted against the invoice balance");
        if (invoice.keptCredit > 0)
            lines.append("Credited to the customer account: " + money(invoice.keptCredit));
    } else if (invoice.creditSettlement == CreditSettlement::refund)
        lines.append("Refunded to the customer");
    else if (invoice.creditSettlement == CreditSettlement::customerCredit)
        lines.append("Credited to the customer account");
    for (const Refund &refund : invoice.refunds) {
        const QString method = refund.refundMethod.value_or(QString());
        // dateRefunded is a plain date, while formatPdfDate takes a date with a time, so it gets
        // the start of that day.
        lines.append("Refund " + refund.receiptNumber + ": " + money(refund.amount) + " on " +
                     day(refund.dateRefunded.startOfDay(Qt::UTC)) +
                     (method.isEmpty() ? QString() : " via " + method));
    }
    return lines;
}

bool showShipTo(const Customer &customer, const CustomerFieldSettings &settings) {
    return settings.shippingEnabled && settings.showShipToInPdf && !customer.shippingSameAsBilling &&
           !customer.shippingAddress.trimmed().isEmpty();
}

// The address is appended without a check, so ask showShipTo first; a blank address would leave an
// empty line at the end.
QStringList shipToLines(const Customer &customer, const QString &phonePrefix) {
    QStringList lines;
    if (const QString name = customer.shippingName.trimmed(); !name.isEmpty())
        lines.append(name);
    if (const QString phone = customer.shippingPhone.trimmed(); !phone.isEmpty())
        lines.append(phonePrefix + phone);
    return lines << customer.shippingAddress.trimmed();
}

QStringList customerExtraLines(const Customer &customer, const CustomerFieldSettings &settings, QDate asOf,
                               const QString &datePattern, const QString &separator) {
    QStringList person;
    // An age that can't be worked out is skipped even when the settings show it.
    if (const auto age = customer.ageOn(asOf); settings.ageEnabled && settings.showAgeInPdf && age)
        person.append("Age: " + QString::number(*age));
    if (const auto birth = AppDate::parse(customer.dob);
        settings.dobEnabled && settings.showDobInPdf && birth)
        person.append("DOB: " + formatPdfDate(*birth, datePattern));
    // The stored gender is compared with the lower-case word, so "female" prints as "Gender:
    // Female"; a value outside the three prints nothing.
    if (settings.genderEnabled && settings.showGenderInPdf)
        for (const char *gender : {"Male", "Female", "Other"})
            if (customer.gender == QString(gender).toLower())
                person.append("Gender: " + QString(gender));
    QStringList lines;
    if (!person.isEmpty())
        lines.append(person.join(separator));
    if (!settings.customFieldsEnabled)
        return lines;

    // Collects the hidden definitions rather than the shown ones, so a value whose definition is
    // missing from the settings still prints.
    QSet<QString> hidden;
    for (const CustomFieldDef &field : settings.customDefs)
        if (!field.showInPdf)
            hidden.insert(field.id);
    for (const CustomFieldValue &field : customer.customFields)
        if (const QString value = field.value.trimmed(); !value.isEmpty() && !hidden.contains(field.defId))
            lines.append(field.label + ": " + value);
    return lines;
}

namespace {

// The joint appears just between two texts that both have content, so "Forty" with an empty unit
// gets no trailing blank.
QString join(QString words, const QString &joint, const QString &more) {
    return words.isEmpty() || more.isEmpty() ? words + more : words + joint + more;
}

// Takes 0 to 99, the range of the two tables. 42 gives tens[4] and units[2], "Forty Two"; 0 gives
// an empty text, which join then drops.
QString twoDigits(qint64 number) {
    static const QStringList units{"",        "One",     "Two",       "Three",    "Four",
                                   "Five",    "Six",     "Seven",     "Eight",    "Nine",
                                   "Ten",     "Eleven",  "Twelve",    "Thirteen", "Fourteen",
                                   "Fifteen", "Sixteen", "Seventeen", "Eighteen", "Nineteen"};
    static const QStringList tens{"",      "",      "Twenty",  "Thirty", "Forty",
                                  "Fifty", "Sixty", "Seventy", "Eighty", "Ninety"};
    return number < 20 ? units[number] : join(tens[number / 10], " ", units[number % 10]);
}

// Also works above 999, as the hundreds go through twoDigits: 1999 becomes "Nineteen Hundred and
// Ninety Nine".
QString threeDigits(qint64 number) {
    const QString hundreds = number < 100 ? QString() : twoDigits(number / 100) + " Hundred";
    return join(hundreds, " and ", twoDigits(number % 100));
}

// The name brings its own leading blank, because it is appended straight to the count.
struct Group {
    qint64 size;
    const char *name;
};

/// The highest group holds what is beyond it: "One Hundred and Twenty Crore".
QString inGroups(qint64 number, std::initializer_list<Group> groups) {
    // Without this no group would add a word and the result would be empty.
    if (number == 0)
        return "Zero";
    if (number < 0)
        return "Minus " + inGroups(-number, groups);
    QString words;
    // Sizes must fall and end with 1, so that each remainder passes to the next group. For
    // 1,234,567 the Indian groups take 12, 34 and 567: "Twelve Lakh Thirty Four Thousand Five
    // Hundred and Sixty Seven".
    for (const Group &group : groups) {
        const qint64 count = number / group.size;
        number %= group.size;
        // A count of 2000 or more, possible in the highest group alone, is itself split by the
        // same groups: 2,500 crore reads "Two Thousand Five Hundred Crore".
        if (count > 0)
            words =
                join(words, " ", (count < 2000 ? threeDigits(count) : inGroups(count, groups)) + group.name);
    }
    return words;
}

} // namespace

QString AmountInWords::number(qint64 number) {
    return inGroups(number, {{10'000'000, " Crore"}, {100'000, " Lakh"}, {1000, " Thousand"}, {1, ""}});
}

QString AmountInWords::numberInternational(qint64 number) {
    return inGroups(number,
                    {{1'000'000'000, " Billion"}, {1'000'000, " Million"}, {1000, " Thousand"}, {1, ""}});
}

QString AmountInWords::amount(bool isIndian, double amount) {
    // Halves are rounded away from zero, so 99.5 becomes "One Hundred Only". The clamp keeps the
    // value within what qint64 can hold, since converting a larger double is undefined, and leaves
    // room for the negation in inGroups.
    const auto whole = qint64(std::clamp(std::round(amount), -9e18, 9e18));
    return (isIndian ? number(whole) : numberInternational(whole)) + " Only";
}
