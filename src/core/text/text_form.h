#pragma once

#include <QString>

#include <concepts>
#include <optional>

/// How a type that is neither a number nor a text is stored: as a text. Each such type has its own, beside
/// it: `write(value)` gives the text, `read(text)` the value, or none when the text can't be read.
template <class T>
struct TextForm;

template <class T>
concept HasTextForm = requires(const T &value, const QString &text) {
    { TextForm<T>::write(value) } -> std::convertible_to<QString>;
    { TextForm<T>::read(text) } -> std::same_as<std::optional<T>>;
};
