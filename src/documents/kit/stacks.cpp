/*
 * Builds blocks out of other blocks: stacked in columns, side by side in rows, or wrapped to steer
 * where pages may break. Parents settle the widths first and then ask each child for its height at
 * that width. Measuring and placing must take widths from the same helper, `widthOf` or
 * `childWidths`, or the marks would no longer fit the measured height.
 */
#include "documents/kit/stacks.h"

#include <numeric>

namespace Kit {

namespace {

// The methods use the blocks without a null check, so `m_blocks` must hold no null.
class Column : public BlockNode {
public:
    Column(const QList<Block> &blocks, Across across) : m_blocks(present(blocks)), m_across(across) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        qreal y = area.y();
        for (const Block &block : m_blocks) {
            const qreal width = widthOf(fonts, *block, area.width());
            const qreal free = area.width() - width;
            // In an area of 200, a block 120 wide leaves 80 free and starts at 80 for `End`, at 40
            // for `Center` and otherwise at 0.
            const qreal x = m_across == Across::End ? free : m_across == Across::Center ? free / 2 : 0;
            const qreal height = block->heightFor(fonts, width);
            block->place(fonts, {area.x() + x, y, width, height}, marks);
            y += height;
        }
    }

protected:
    Widths measureWidths(Fonts &fonts) override {
        Widths widest;
        for (const Block &block : m_blocks) {
            const Widths &own = block->widths(fonts);
            widest = {std::max(widest.natural, own.natural), std::max(widest.least, own.least)};
        }
        return widest;
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        qreal height = 0;
        for (const Block &block : m_blocks)
            height += block->heightFor(fonts, widthOf(fonts, *block, width));
        return height;
    }

    const QList<Block> m_blocks;

private:
    // Blocks that fill the width get all of it whatever `m_across` says; others get their natural
    // width, but no more than there is.
    qreal widthOf(Fonts &fonts, BlockNode &block, qreal width) const {
        return m_across == Across::Stretch || block.fillsWidth()
                   ? width
                   : std::min(width, block.widths(fonts).natural);
    }

    const Across m_across;
};

// Lets its blocks cut themselves one after the other into the same list, so a page may end between
// them or inside one that can be cut. It stretches its blocks, so `place` gives them the same full
// width as `cut`.
class Flow : public Column {
public:
    explicit Flow(const QList<Block> &blocks) : Column(blocks, Across::Stretch) {}

    void cut(Fonts &fonts, qreal x, qreal width, QList<Piece> &pieces) override {
        for (const Block &block : m_blocks)
            block->cut(fonts, x, width, pieces);
    }
};

// Sets one flag of a piece, chosen by a pointer to member, so one class serves both directions.
class Kept : public Column {
public:
    Kept(const Block &block, bool Piece::*keeps) : Column({block}, Across::Stretch), m_keeps(keeps) {}

    void cut(Fonts &fonts, qreal x, qreal width, QList<Piece> &pieces) override {
        Column::cut(fonts, x, width, pieces);
        // Needs the call above to have appended a piece; otherwise `last` would hit a neighbour's
        // piece or an empty list.
        pieces.last().*m_keeps = true;
    }

private:
    bool Piece::*m_keeps;
};

class Unbroken : public Column {
public:
    explicit Unbroken(const Block &block) : Column({block}, Across::Stretch) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        // This mark paints nothing. It carries `keepsTogether` for the whole area and comes before
        // the marks of the content.
        marks.append({.area = area, .what = Paint([](QPainter &, const QRectF &) {}), .keepsTogether = true});
        Column::place(fonts, area, marks);
    }
};

class Row : public BlockNode {
public:
    // Children without a block are dropped here, so they take neither a gap nor a part of the free
    // width.
    Row(const RowLook &look, const QList<RowChild> &children) : m_look(look) {
        std::copy_if(children.begin(), children.end(), std::back_inserter(m_children),
                     [](const RowChild &child) { return child.block != nullptr; });
    }

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        const QList<qreal> widths = childWidths(fonts, area.width());
        const qreal used = std::accumulate(widths.begin(), widths.end(), gaps());
        // Children may need more than the row has; then nothing is free and they run on from the
        // left.
        const qreal free = std::max(0.0, area.width() - used);
        const auto count = qreal(m_children.size());
        qreal x = area.x();
        qreal between = m_look.gap;
        // With a width of 300, a gap of 10 and three children of 60, 100 is free. `End` starts at
        // 100, `Ends` widens both gaps to 60, and `Evenly` starts at 25 with gaps of 35. `Ends`
        // with a single child would divide by zero, so that child stays at the start.
        if (m_look.spread == Spread::End) {
            x += free;
        } else if (m_look.spread == Spread::Ends && count > 1) {
            between += free / (count - 1);
        } else if (m_look.spread == Spread::Evenly) {
            x += free / (count + 1);
            between += free / (count + 1);
        }
        for (int i = 0; i < m_children.size(); ++i) {
            const qreal height = m_children[i].block->heightFor(fonts, widths[i]);
            const qreal lower = m_look.middle ? (area.height() - height) / 2 : 0;
            m_children[i].block->place(fonts, {x, area.y() + lower, widths[i], height}, marks);
            x += widths[i] + between;
        }
    }

    // A spread needs free width to hand out, and a `Share` child takes what is left. `ShareUpTo`
    // isn't counted, since it stops at the child's natural width.
    bool fillsWidth() const override {
        return m_look.spread != Spread::Start ||
               std::any_of(m_children.begin(), m_children.end(),
                           [](const RowChild &child) { return child.width == RowChild::Width::Share; });
    }

protected:
    Widths measureWidths(Fonts &fonts) override {
        Widths sum{gaps(), gaps()};
        for (const RowChild &child : m_children) {
            const Widths wish = wishOf(fonts, child);
            sum = {sum.natural + wish.natural, sum.least + wish.least};
        }
        return sum;
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        const QList<qreal> widths = childWidths(fonts, width);
        qreal height = 0;
        for (int i = 0; i < m_children.size(); ++i)
            height = std::max(height, m_children[i].block->heightFor(fonts, widths[i]));
        return height;
    }

private:
    static bool shares(const RowChild &child) {
        return child.width == RowChild::Width::Share || child.width == RowChild::Width::ShareUpTo;
    }

    // A fixed child wishes for exactly its measure, whatever its block would like.
    static Widths wishOf(Fonts &fonts, const RowChild &child) {
        return child.width == RowChild::Width::Fixed ? Widths{child.measure, child.measure}
                                                     : child.block->widths(fonts);
    }

    // The lower bound keeps a row without children from having a negative gap.
    qreal gaps() const { return m_look.gap * qreal(std::max<qsizetype>(0, m_children.size() - 1)); }

    QList<qreal> childWidths(Fonts &fonts, qreal width) const {
        QList<Widths> wishes;
        for (const RowChild &child : m_children) {
            wishes.append(wishOf(fonts, child));
            // A word that takes most of the row is broken rather than leave no room for its neighbours.
            if (child.width != RowChild::Width::Fixed && wishes.last().least > width * 2 / 3)
                wishes.last().least = 0;
        }
        QList<qreal> widths = shareWidth(wishes, width - gaps());

        // Second step: what the children without a share got is taken off the width, and the rest
        // replaces the widths of those with a share.
        qreal left = width - gaps();
        qreal weights = 0;
        for (int i = 0; i < m_children.size(); ++i)
            (shares(m_children[i]) ? weights : left) +=
                shares(m_children[i]) ? m_children[i].measure : -widths[i];
        for (int i = 0; i < m_children.size(); ++i) {
            if (!shares(m_children[i]))
                continue;
            // With 200 left, weights of 1 and 3 give 50 and 150. The weights of a row must add up
            // to more than 0.
            const qreal part = std::max(0.0, left) * m_children[i].measure / weights;
            // A `ShareUpTo` child with a part of 150 and a natural width of 90 takes 90. The other
            // 60 aren't shared out again but stay free for the row's spread.
            widths[i] =
                m_children[i].width == RowChild::Width::Share ? part : std::min(part, wishes[i].natural);
        }
        return widths;
    }

    const RowLook m_look;
    QList<RowChild> m_children;
};

} // namespace

Block column(const QList<Block> &blocks, Across across) {
    return std::make_shared<Column>(blocks, across);
}

Block flow(const QList<Block> &blocks) {
    return std::make_shared<Flow>(blocks);
}

// No block in gives no block out, so callers can wrap an optional block without asking first.
Block keptWithPrevious(const Block &block) {
    return block ? std::make_shared<Kept>(block, &Piece::keepsWithPrevious) : Block();
}

Block keptWithNext(const Block &block) {
    return std::make_shared<Kept>(block, &Piece::keepsWithNext);
}

Block unbroken(const Block &block) {
    return block ? std::make_shared<Unbroken>(block) : Block();
}

// The third value is a width in points here, but a weight relative to the other shares in the two
// functions below.
RowChild fixed(qreal width, const Block &block) {
    return {block, RowChild::Width::Fixed, width};
}

RowChild share(qreal weight, const Block &block) {
    return {block, RowChild::Width::Share, weight};
}

RowChild shareUpTo(qreal weight, const Block &block) {
    return {block, RowChild::Width::ShareUpTo, weight};
}

Block row(const RowLook &look, const QList<RowChild> &children) {
    return std::make_shared<Row>(look, children);
}

} // namespace Kit
