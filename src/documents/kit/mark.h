#pragma once

#include "documents/kit/paragraph.h"

#include <variant>

namespace Kit {

/// Paints into an area of the page, in points.
using Paint = std::function<void(QPainter &painter, const QRectF &area)>;

/// Paints behind neighbouring rows as if they were one strip: `offset` is the height of the rows before.
using StripPaint = std::function<void(QPainter &painter, const QRectF &area, qreal offset)>;

struct TextMark {
    std::shared_ptr<const Paragraph> paragraph;
    int line = 0;
    /// For stamps: turned about its centre, in radians, and rising to the right.
    qreal turn = 0;
    qreal opacity = 1;
};

struct StripMark {
    std::shared_ptr<const StripPaint> paint;
    qreal offset = 0;
};

/// One thing at its place on a page: what remains of the blocks after the layout.
struct Mark {
    /// The order in which a page is painted.
    enum class Layer { Behind, Fill, Strip, Content, Front };

    QRectF area;
    std::variant<TextMark, Paint, StripMark> what;
    Layer layer = Layer::Content;
    /// Frames and fills go on over the end of a page; everything else stands on one page.
    bool divisible = false;
    /// No page ends within its height, as long as a page can hold it.
    bool keepsTogether = false;
};

struct Page {
    QSizeF size;
    QList<Mark> marks;
    bool isRoll = false;
};

/// What stays together on a page, counted from its own top.
struct Piece {
    enum class Kind {
        Content,
        /// Left out at the top of a page.
        Gap,
        /// Takes the height that is left on the last page.
        ExpandingGap
    };

    qreal height = 0;
    QList<Mark> marks;
    Kind kind = Kind::Content;
    /// Repeated on each page above the pieces that name it.
    std::shared_ptr<const Piece> head;
    bool keepsWithPrevious = false;
    bool keepsWithNext = false;
};

} // namespace Kit
