#pragma once

#include <QString>

namespace PhoneNumbers {

/// Why a typed text can't be one number, for whoever typed it. Blanks and signs don't count, so it may be
/// written as people write it.
QString problemOf(const QString &text);

} // namespace PhoneNumbers
