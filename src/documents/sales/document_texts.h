#pragma once

#include "core/company/settings_service.h"
#include "core/records/invoice.h"

/// Texts that every layout of a sales document prints in the same words, English in every language.

QString formatPdfDate(const QDateTime &date, const QString &pattern);
/// `timeFormat` is "12" or "24".
QString formatPdfTime(const QDateTime &date, const QString &timeFormat);
QString formatPdfDateTime(const QDateTime &date, const QString &pattern, bool showTime,
                          const QString &timeFormat);

/// 18 as "18.0", and without the last bits of a fraction times 100.
QString withDecimal(double number);

/// A detail that a setting shows or hides.
struct ShownText {
    bool isShown;
    QString text;
    QString label = {};
};

/// Those that are shown and not empty, each after its label.
QStringList shownTexts(std::initializer_list<ShownText> details);

/// Side by side; a line that is too long breaks between them.
QString inOneLine(QStringList facts);

/// What a credit or debit note says about the document that it corrects.
QStringList returnInfoLines(const Invoice &invoice, AmountSeparator separator);

bool showShipTo(const Customer &customer, const CustomerFieldSettings &settings);
QStringList shipToLines(const Customer &customer, const QString &phonePrefix = {});

/// Age, date of birth and gender in one line, then the shop's own fields of customers.
QStringList customerExtraLines(const Customer &customer, const CustomerFieldSettings &settings, QDate asOf,
                               const QString &datePattern, const QString &separator = " · ");

/// The whole amount as English words with "Only" after them; by lakh and crore when `isIndian`.
namespace AmountInWords {

QString amount(bool isIndian, double amount);
QString number(qint64 number);
QString numberInternational(qint64 number);

} // namespace AmountInWords
