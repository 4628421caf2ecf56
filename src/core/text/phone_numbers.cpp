#include "core/text/phone_numbers.h"

#include "core/text/app_localizations.h"

QString PhoneNumbers::problemOf(const QString &text) {
    constexpr int mostDigits = 15;
    return std::ranges::count_if(text, [](QChar c) { return c.isDigit(); }) > mostDigits
               ? AppLocalizations::of().fieldPhoneTooLongMessage()
               : QString();
}
