#pragma once

#include <QString>

namespace PhoneNumbers {

/// Why a typed text can't be one number, for whoever typed it. Blanks and signs don't count, so it may be
/// written as people write it.
QString problemOf(const QString &text);

} // namespace PhoneNumbers

/// What a written number means: its digits, in whatever script and with whatever between them.
class PhoneNumber {
public:
    explicit PhoneNumber(const QString &written);

    bool isEmpty() const { return m_digits.isEmpty(); }

    /// Also when only one of them names its country.
    bool isSameAs(const PhoneNumber &other) const;

    /// What all have in common that are the same number, to look them up by.
    QString end() const;

private:
    /// Without the signs or the 0 that stand before a country's or an area's code.
    QString m_digits;
    bool m_namesCountry = false;
};
