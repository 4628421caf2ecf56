#include "core/text/phone_numbers.h"

#include "core/text/app_localizations.h"

namespace {

/// So many digits are somebody's number without the country, and enough to know it by.
constexpr qsizetype shortestNational = 7;
/// When neither number names its country, the shorter one needs this many: with fewer, its area code may be
/// missing.
constexpr qsizetype shortestWithArea = 10;
constexpr qsizetype longestCountryCode = 3;

} // namespace

QString PhoneNumbers::problemOf(const QString &text) {
    constexpr int mostDigits = 15;
    return std::ranges::count_if(text, [](QChar c) { return c.isDigit(); }) > mostDigits
               ? AppLocalizations::of().fieldPhoneTooLongMessage()
               : QString();
}

PhoneNumber::PhoneNumber(const QString &written) {
    // "+44 (0)20 ..." shows the 0 to those who call from within the country.
    const QString dialled = QString(written).remove("(0)");
    for (const QChar sign : dialled)
        if (sign.isDigit())
            m_digits += QChar('0' + sign.digitValue());
        else if (sign == '+' && m_digits.isEmpty())
            m_namesCountry = true;
    if (!m_namesCountry && m_digits.startsWith("00")) {
        m_namesCountry = true;
        m_digits.remove(0, 2);
    } else if (!m_namesCountry && m_digits.startsWith('0')) {
        m_digits.remove(0, 1);
    }
}

bool PhoneNumber::isSameAs(const PhoneNumber &other) const {
    if (m_namesCountry == other.m_namesCountry && m_digits == other.m_digits)
        return true;
    const qsizetype more = m_digits.size() - other.m_digits.size();
    const bool isWhole = more > 0 || (more == 0 && m_namesCountry);
    const PhoneNumber &whole = isWhole ? *this : other;
    const PhoneNumber &national = isWhole ? other : *this;
    // Spreadsheets lose the "+", so a country's code may stand there without it.
    return !national.m_namesCountry &&
           national.m_digits.size() >= (whole.m_namesCountry ? shortestNational : shortestWithArea) &&
           std::abs(more) <= longestCountryCode && whole.m_digits.endsWith(national.m_digits);
}

QString PhoneNumber::end() const {
    return m_digits.right(shortestNational);
}
