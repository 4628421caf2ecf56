#pragma once

#include "documents/kit/block.h"

#include <functional>

namespace Kit {

enum class Align { Start, Center, End };

/// A paragraph. It wraps at words, else anywhere, and keeps its line breaks.
Block text(const QString &text, const TextStyle &style = {}, Align align = Align::Start);

/// A paragraph of parts that look different.
Block text(const QList<Span> &spans, Align align = Align::Start);

/// A paragraph that shrinks somewhat rather than break a word.
Block wholeWords(const QString &text, const TextStyle &style = {}, Align align = Align::Start);

/// One line that shrinks until it fits its width, and never grows.
Block fittedText(const QString &text, const TextStyle &style = {}, Align align = Align::Start);

/// Short parts side by side in centred lines; no separator stands where a line ends.
Block packedText(const QStringList &parts, const QString &separator, const TextStyle &style);

/// How wide a text is on one line.
using WidthOf = std::function<qreal(const QString &text, const TextStyle &style)>;

/// What `arrange` makes once texts can be measured. It takes the whole width, and no page ends in it.
Block byTextWidths(std::function<Block(const WidthOf &)> arrange);

/// The text without places to break it, for figures such as "₹ 1,250.00".
QString inOnePiece(QString text);

} // namespace Kit
