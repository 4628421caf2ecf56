#pragma once

#include "core/text/text_form.h"

#include <type_traits>

/// An enumeration is stored as texts. One list for each names them, in the order of the members:
///
///     template <>
///     inline constexpr StoredText<TaxMode> storedTexts<TaxMode>[] = {{TaxMode::none, "none"}, ...};

template <class Enum>
struct StoredText {
    Enum member;
    const char *text;
};

template <class Enum>
inline constexpr StoredText<Enum> storedTexts[1] = {};

template <class Enum>
QString toStoredText(Enum member) {
    for (const auto &[known, text] : storedTexts<Enum>)
        if (known == member)
            return text;
    return {};
}

/// The member whose text this is, letter by letter.
template <class Enum>
std::optional<Enum> fromStoredText(const QString &stored) {
    for (const auto &[member, text] : storedTexts<Enum>)
        if (text && stored == QLatin1String(text))
            return member;
    return std::nullopt;
}

template <class Enum>
requires std::is_enum_v<Enum>
struct TextForm<Enum> {
    static QString write(Enum member) { return toStoredText(member); }
    static std::optional<Enum> read(const QString &text) { return fromStoredText<Enum>(text); }
};
