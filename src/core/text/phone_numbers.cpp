/*
 * Reduces written phone numbers to digits, splits off the country's code and leading zeros, and
 * compares the parts. The constructor does the splitting once, and the comparisons work on the
 * stored texts. As a number may be written without its country, the test for sameness then asks
 * for a minimum length, lest short numbers of different areas pass for one.
 */
#include "core/text/phone_numbers.h"

#include "core/text/app_localizations.h"

namespace {

/// Without its country, a shorter one may lack its area's code, too.
constexpr qsizetype shortestNational = 7;
constexpr qsizetype shortestWithArea = 10;

/// How many digits of an international number are its country's code.
qsizetype countryLength(const QString &digits) {
    // Blanks part the codes, so two digits can only match a whole one: "91" is found, while "971"
    // falls through to three digits.
    constexpr QStringView ofTwo =
        u"20 27 30 31 32 33 34 36 39 40 41 43 44 45 46 47 48 49 51 52 53 54 55 56 57 58 "
        u"60 61 62 63 64 65 66 81 82 84 86 90 91 92 93 94 95 98";
    if (digits.startsWith('1') || digits.startsWith('7'))
        return 1;
    return digits.size() > 1 && ofTwo.contains(digits.left(2)) ? 2 : 3;
}

QString withoutZeros(QString digits) {
    while (digits.startsWith('0'))
        digits.remove(0, 1);
    return digits;
}

} // namespace

QString PhoneNumbers::problemOf(const QString &text) {
    constexpr int mostDigits = 15;
    return std::ranges::count_if(text, [](QChar c) { return c.isDigit(); }) > mostDigits
               ? AppLocalizations::of().fieldPhoneTooLongMessage()
               : QString();
}

bool PhoneNumbers::isSearch(const QString &text) {
    constexpr int leastDigits = 4;
    const auto isDigit = [](QChar sign) { return sign.isDigit(); };
    return std::ranges::count_if(text, isDigit) >= leastDigits && std::ranges::all_of(text, [&](QChar sign) {
               return isDigit(sign) || sign.isSpace() || QStringView(u"+-()./").contains(sign);
           });
}

PhoneNumber::PhoneNumber(const QString &written) {
    bool isInternational = false;
    QString digits;
    for (const QChar sign : written)
        if (sign.isDigit())
            digits += QChar('0' + sign.digitValue());
        else if (sign == '+' && digits.isEmpty())
            isInternational = true;
    // Kept before zeros are stripped, so that a search can match the number as it was written.
    m_digits = digits;
    // "00" is the dialled form of the plus, and has to go before the country is read.
    if (isInternational || digits.startsWith("00")) {
        digits = withoutZeros(digits);
        m_country = digits.left(countryLength(digits));
    }
    // "+44 (0)20 7946 0000" has the country 44, and 02079460000 becomes 2079460000.
    m_national = withoutZeros(digits.mid(m_country.size()));
}

bool PhoneNumber::isSameAs(const PhoneNumber &other) const {
    if (m_national == other.m_national)
        return m_country == other.m_country ||
               ((m_country.isEmpty() || other.m_country.isEmpty()) && m_national.size() >= shortestNational);
    // Spreadsheets lose the "+", so a country's code may stand there without it.
    const bool isLonger = m_national.size() > other.m_national.size();
    const PhoneNumber &whole = isLonger ? *this : other;
    const PhoneNumber &national = isLonger ? other : *this;
    // "919876543210" against "9876543210": the longer one begins with a code of two digits, and
    // what follows equals the shorter one.
    const qsizetype country = countryLength(whole.m_national);
    return whole.m_country.isEmpty() && national.m_national.size() >= shortestWithArea &&
           whole.m_national.mid(country) == national.m_national &&
           (national.m_country.isEmpty() || national.m_country == whole.m_national.left(country));
}

bool PhoneNumber::isFoundBy(const PhoneNumber &search) const {
    // A search without digits is contained in every number, so it finds them all.
    if (m_digits.contains(search.m_digits))
        return true;
    const bool mayShareCountry =
        m_country.isEmpty() || search.m_country.isEmpty() || m_country == search.m_country;
    // A search of zeros alone has an empty national part, with which every number would begin.
    return !search.isEmpty() &&
           (isSameAs(search) || (mayShareCountry && m_national.startsWith(search.m_national)));
}

QString PhoneNumber::end() const {
    // "+91 98765 43210" and "098765 43210" both give "6543210". Different numbers may share these
    // digits, so a hit still needs isSameAs.
    return m_national.right(shortestNational);
}
