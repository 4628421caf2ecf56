#include "core/text/typed_numbers.h"

#include "core/text/app_localizations.h"
#include "core/text/numbers.h"

#include <QLocale>
#include <QRegularExpression>

#include <cmath>

namespace {

/// Reads digits with these two signs. None when they are grouped wrongly: groups have three digits, or in
/// India the last one has three and those before it two.
std::optional<double> readFigures(const QString &figures, QChar decimalSign, QChar groupSign) {
    static const QRegularExpression grouped("^[1-9]([0-9]{0,2}(g[0-9]{3})+|[0-9]?(g[0-9]{2})*g[0-9]{3})$");
    const qsizetype sign = figures.indexOf(decimalSign);
    QString whole = figures.left(sign);
    const QString decimals = sign < 0 ? QString() : figures.mid(sign + 1);
    if (whole.contains(groupSign)) {
        whole.replace(groupSign, 'g');
        if (!grouped.match(whole).hasMatch())
            return std::nullopt;
        whole.remove('g');
    }
    return Numbers::parse(whole + '.' + decimals);
}

/// Whoever types "1.000" where there are no fractions may well mean a thousand.
TypedNumbers::Kind kindOfWhole(TypedNumbers::Kind kind) {
    using enum TypedNumbers::Kind;
    return kind == Quantity ? Amount : kind;
}

QString shortest(double number) {
    return QString::number(number, 'f', QLocale::FloatingPointShortest);
}

std::optional<double> readWithComma(QString figures, TypedNumbers::Kind kind) {
    // A blank only stands between groups, so that the other sign can only be the decimal one.
    static const QRegularExpression grouped("^[1-9][0-9]{0,2}( [0-9]{3})+([.,][0-9]*)?$");
    if (grouped.match(figures).hasMatch())
        return Numbers::parse(figures.remove(' ').replace(',', '.'));
    const std::optional<double> local = readFigures(figures, ',', '.');
    // The program writes its own amounts with a point in every language.
    const std::optional<double> printed = readFigures(figures, '.', ',');
    if (!local || !printed || local == printed)
        return local ? local : printed;
    // "1.234" may be a thousand or little more than one. That is refused for amounts; elsewhere the smaller
    // one is meant.
    return kind == TypedNumbers::Kind::Amount ? std::nullopt : std::min(local, printed);
}

} // namespace

TypedNumbers::DecimalSign TypedNumbers::decimalSign() {
    return QLocale(AppLocalizations::of().localeName).decimalPoint() == "," ? DecimalSign::Comma
                                                                            : DecimalSign::Point;
}

std::optional<double> TypedNumbers::read(const QString &text, Kind kind, DecimalSign sign) {
    // The program prints the real minus sign, and the blanks between groups may be no-break ones.
    const QString plain = withPlainDigits(text)
                              .replace(QChar(0x2212), '-')
                              .replace(QChar(0xA0), ' ')
                              .replace(QChar(0x202F), ' ');
    // A currency may stand before the number: "₹", "USD" or "Rs."; behind it only a sign, since "5 kg" is no
    // amount. One plus or minus may stand before either, but right behind letters it is a hyphen. "++" and
    // "*+" give nothing back, or a long word or a row of blanks would be cut up in every way.
    static const QRegularExpression form(R"(^(?!\D*[-+]\D*[-+])\s*+[-+]?((?:\p{L}++\.?(?![-+])|\p{Sc})*))"
                                         R"(\s*+[-+]?([0-9.,]+(?: [0-9.,]+)*)\s*+(%|\p{Sc}|)\s*$)",
                                         QRegularExpression::UseUnicodePropertiesOption);
    const QRegularExpressionMatch match = form.match(plain);
    if (!match.hasMatch())
        return std::nullopt;
    const QString behind = match.captured(3);
    if (behind == "%" ? kind != Kind::Rate : !behind.isEmpty() && !match.captured(1).isEmpty())
        return std::nullopt;
    const QString figures = match.captured(2);
    const std::optional<double> number =
        sign == DecimalSign::Point ? readFigures(figures, '.', ',') : readWithComma(figures, kind);
    return number && plain.contains('-') ? std::optional(0 - *number) : number;
}

std::optional<qint64> TypedNumbers::readWhole(const QString &text, Kind kind, DecimalSign sign) {
    constexpr double mostExact = 1LL << 53;
    const std::optional<double> number = read(text, kindOfWhole(kind), sign);
    return number && std::trunc(*number) == *number && std::abs(*number) <= mostExact
               ? std::optional(qint64(*number))
               : std::nullopt;
}

QString TypedNumbers::problemOf(const QString &text, const Limits &limits) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QString range = texts.fieldRangeMessage(shortest(limits.least), shortest(limits.most));
    if (text.trimmed().isEmpty())
        return limits.isRequired ? range : QString();
    const std::optional<double> number =
        read(text, limits.decimals == 0 ? kindOfWhole(limits.kind) : limits.kind);
    const bool isCode =
        !limits.mayHaveLetters && std::ranges::any_of(text, [](QChar sign) { return sign.isLetter(); });
    // "000123" is the number of a cheque.
    const bool isReference = limits.kind == Kind::Amount && number != 0.0 && text.trimmed().startsWith("00");
    if (!number || isCode || isReference)
        return limits.decimals == 0 ? texts.fieldWholeNumberMessage() : texts.fieldUnclearNumberMessage();
    const QString exact = shortest(*number);
    const qsizetype decimals = exact.contains('.') ? exact.size() - exact.indexOf('.') - 1 : 0;
    if (decimals > 0 && limits.decimals == 0)
        return limits.wholeOnly.isEmpty() ? texts.fieldWholeNumberMessage() : limits.wholeOnly;
    if (decimals > limits.decimals)
        return texts.fieldMostDecimalsMessage(limits.decimals);
    return *number < limits.least || *number > limits.most ? range : QString();
}

QString TypedNumbers::write(double number, DecimalSign sign) {
    QString text = Numbers::toText(number);
    // With three decimals a French reader could take the point for the sign between groups.
    if (sign == DecimalSign::Comma && text.size() - text.indexOf('.') == 4)
        text += '0';
    return text;
}
