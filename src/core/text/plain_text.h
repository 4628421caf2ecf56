#pragma once

#include <QString>

/// A text of one line without what nobody can see in it, such as the marks of direction around a phone number
/// from a chat. Every blank becomes a plain one. Two of the invisible signs belong to the spelling of some
/// languages and stay.
inline QString plainText(QString text) {
    constexpr QStringView spelling = u"\u200c\u200d";
    text.removeIf([&](QChar c) { return c.category() == QChar::Other_Format && !spelling.contains(c); });
    std::ranges::replace_if(
        text, [](QChar c) { return c.isSpace(); }, ' ');
    return text;
}
