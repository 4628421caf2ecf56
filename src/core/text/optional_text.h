#pragma once

#include <QString>

#include <optional>

/// What is stored of a text that needn't be typed: trimmed, and none when nothing is left.
inline std::optional<QString> unlessBlank(const QString &text) {
    const QString trimmed = text.trimmed();
    return trimmed.isEmpty() ? std::nullopt : std::optional(trimmed);
}
