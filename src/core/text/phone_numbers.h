#pragma once

#include <QString>

namespace PhoneNumbers {

/// Why a typed text can't be one number, for whoever typed it. Blanks and signs don't count, so it may be
/// written as people write it.
QString problemOf(const QString &text);

/// Whether a search is one for a number: four digits or more, with nothing but blanks and signs between them.
bool isSearch(const QString &text);

} // namespace PhoneNumbers

/// What a written number means: its digits, in whatever script and with whatever between them.
class PhoneNumber {
public:
    explicit PhoneNumber(const QString &written);

    /// Also for "-" or "000", which people write when there is no number.
    bool isEmpty() const { return m_national.isEmpty(); }

    /// Also when only one of them names its country.
    bool isSameAs(const PhoneNumber &other) const;

    /// Whether it contains the digits of a search, or begins with them but for the country's code or the 0
    /// before the area's.
    bool isFoundBy(const PhoneNumber &search) const;

    /// The same for all ways of writing a number, to look it up by.
    QString end() const;

private:
    /// All of them, as they are written.
    QString m_digits;
    /// Empty when the number is written without its country.
    QString m_country;
    /// Without the 0 that stands before an area's code.
    QString m_national;
};
