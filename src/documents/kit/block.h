#pragma once

#include "documents/kit/mark.h"

namespace Kit {

/// The natural width holds everything without a new line; below the least one, words would be cut or shrink.
struct Widths {
    qreal natural = 0;
    qreal least = 0;
};

/// A rectangle that is given its width and answers with its height. Papers don't use this class: the
/// functions of the kit make the blocks. A block belongs to one document, since it keeps what it has
/// measured.
class BlockNode {
public:
    virtual ~BlockNode() = default;

    const Widths &widths(Fonts &fonts);
    qreal heightFor(Fonts &fonts, qreal width);

    /// Adds what the block shows. The area is at least as high as `heightFor` its width.
    virtual void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) = 0;

    /// Adds the pieces between which a page may end. Most blocks are one piece.
    virtual void cut(Fonts &fonts, qreal x, qreal width, QList<Piece> &pieces);

    /// True for what fills the width of its column however that is aligned, such as a rule.
    virtual bool fillsWidth() const { return false; }

protected:
    virtual Widths measureWidths(Fonts &fonts) = 0;
    virtual qreal measureHeight(Fonts &fonts, qreal width) = 0;

private:
    std::optional<Widths> m_widths;
    qreal m_heightWidth = -1;
    qreal m_height = 0;
};

/// What the functions of the kit make and take. An empty one is left out wherever it stands.
using Block = std::shared_ptr<BlockNode>;

/// The blocks that aren't empty.
QList<Block> present(const QList<Block> &blocks);

/// Shares `available` among neighbours. Who fits keeps its natural width; the others get the same share, but
/// none less than its least width as long as that is possible.
QList<qreal> shareWidth(const QList<Widths> &wishes, qreal available);

} // namespace Kit
