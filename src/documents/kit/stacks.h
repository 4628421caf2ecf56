#pragma once

#include "documents/kit/block.h"

namespace Kit {

enum class Across { Stretch, Start, Center, End };

/// Blocks below one another that stay together on a page. Unless stretched, each is as wide as its content.
Block column(const QList<Block> &blocks, Across across = Across::Stretch);

/// Blocks below one another between which a page may end.
Block flow(const QList<Block> &blocks);

/// In a `flow`: it never begins a page, but takes along what stands before it.
Block keptWithPrevious(const Block &block);
/// In a `flow`: it never ends a page, but goes along with what follows, as a heading does.
Block keptWithNext(const Block &block);

/// Inside a block that is higher than a page: the cut goes above or below it.
Block unbroken(const Block &block);

/// A child of a row: as wide as its content, or see `fixed`, `share` and `shareUpTo`.
struct RowChild {
    enum class Width { Natural, Fixed, Share, ShareUpTo };

    RowChild(const Block &block, Width width = Width::Natural, qreal measure = 0)
        : block(block), width(width), measure(measure) {}

    Block block;
    Width width;
    qreal measure;
};

RowChild fixed(qreal width, const Block &block);
/// Fills its part, by weight, of what the others leave.
RowChild share(qreal weight, const Block &block);
/// Gets the same part, but is no wider than its content.
RowChild shareUpTo(qreal weight, const Block &block);

enum class Spread { Start, End, Ends, Evenly };

struct RowLook {
    /// Where the width goes that no child takes.
    Spread spread = Spread::Start;
    /// Children in the middle of the row's height instead of at its top.
    bool middle = false;
    /// The least distance between two children.
    qreal gap = 0;
};

/// Blocks side by side. When they are too wide, those above an equal share divide what is left, and wrap.
Block row(const RowLook &look, const QList<RowChild> &children);

} // namespace Kit
