#pragma once

#include <QString>

#include <optional>

/// What belongs to this installation and not to one of its companies. May be called from any thread; a file
/// that can't be read or written throws.
namespace Preferences {

/// Of the file that holds them.
QString path();

std::optional<QString> read(const QString &key);
void write(const QString &key, const QString &text);

} // namespace Preferences
