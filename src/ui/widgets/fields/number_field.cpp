#include "ui/widgets/fields/number_field.h"

#include "core/text/numbers.h"

#include <QLocale>
#include <QRegularExpression>

namespace {

/// In texts of other programs a number has a currency before it and marks between its digits.
QString withoutCurrency(const QString &text) {
    static const QRegularExpression start(R"((?<!\p{L})-?\.?[0-9]|[0-9])");
    const QRegularExpressionMatch match = start.match(text);
    return match.hasMatch() ? text.mid(match.capturedStart()) : QString();
}

QString inPlainDigits(QString text) {
    for (QChar &c : text)
        if (c.isDigit())
            c = QChar('0' + c.digitValue());
    return text;
}

/// Where a comma stands before the decimals, dropping it would make ten times the number.
QString withPoint(QString text) {
    const bool commaIsPoint = QLocale(AppLocalizations::of().localeName).decimalPoint() == ",";
    const qsizetype comma = text.indexOf(',');
    if (commaIsPoint && text.count(',') == 1 && text.lastIndexOf('.') < comma)
        text.remove('.').replace(',', '.');
    return text;
}

TypingRule ruleFor(NumberField::Form form) {
    const QString decimals = form.decimals ? QString(R"((\.[0-9]{0,%1})?)").arg(form.decimals) : QString();
    const QRegularExpression whole(
        QRegularExpression::anchoredPattern((form.negative ? "-?[0-9]*" : "[0-9]*") + decimals));
    return {0, [whole](const QString &before, const QString &typed, const QString &after) {
                const QString text = withPoint(inPlainDigits(typed));
                QString kept;
                for (const QChar c : text.size() > 1 ? withoutCurrency(text) : text)
                    if (whole.match(before + kept + c + after).hasMatch())
                        kept += c;
                    else if (c == '.')
                        break;
                return kept;
            }};
}

} // namespace

NumberField::NumberField(const QString &label, Form form) : TextField(label) {
    if (!form.anyKeys)
        setRule(ruleFor(form));
}

std::optional<double> NumberField::value() const {
    return Numbers::parse(inPlainDigits(text().trimmed()));
}

void NumberField::setValue(std::optional<double> value) {
    QString text = value ? Numbers::toText(*value) : QString();
    if (text.endsWith(".0"))
        text.chop(2);
    setText(text);
}
