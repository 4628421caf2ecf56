/*
 * Keeps what blocks have measured and shares out width among neighbours. `widths` and `heightFor`
 * call the virtual measuring methods only when no stored answer fits, and the default `cut` builds
 * on `heightFor` and `place` to make one piece.
 */
#include "documents/kit/block.h"

#include <numeric>

namespace Kit {

const Widths &BlockNode::widths(Fonts &fonts) {
    if (!m_widths)
        m_widths = measureWidths(fonts);
    return *m_widths;
}

qreal BlockNode::heightFor(Fonts &fonts, qreal width) {
    // Only the last width is remembered; asking for another one measures again.
    if (m_heightWidth != width) {
        m_height = measureHeight(fonts, width);
        m_heightWidth = width;
    }
    return m_height;
}

void BlockNode::cut(Fonts &fonts, qreal x, qreal width, QList<Piece> &pieces) {
    Piece piece{.height = heightFor(fonts, width)};
    place(fonts, QRectF(x, 0, width, piece.height), piece.marks);
    pieces.append(std::move(piece));
}

QList<Block> present(const QList<Block> &blocks) {
    QList<Block> result;
    std::copy_if(blocks.begin(), blocks.end(), std::back_inserter(result),
                 [](const Block &block) { return block != nullptr; });
    return result;
}

QList<qreal> shareWidth(const QList<Widths> &wishes, qreal available) {
    const auto sharesUpTo = [&](qreal limit, bool keepWords) {
        QList<qreal> shares;
        for (const Widths &wish : wishes)
            shares.append(std::min(wish.natural, std::max(limit, keepWords ? wish.least : 0)));
        return shares;
    };
    const auto sum = [](const QList<qreal> &shares) {
        return std::accumulate(shares.begin(), shares.end(), qreal(0));
    };
    QList<qreal> shares = sharesUpTo(std::numeric_limits<qreal>::max(), false);
    if (sum(shares) <= available)
        return shares;

    // If even the least widths don't fit together, they are given up for all.
    const bool keepWords = sum(sharesUpTo(0, true)) <= available;
    qreal low = 0;
    // Halves the range until the common limit is found: natural widths 100, 300 and 400 in 500 end
    // near a limit of 200, giving 100, 200 and 200. `low` moves only to limits that fit.
    for (qreal high = available; high - low > 0.001;) {
        const qreal middle = (low + high) / 2;
        (sum(sharesUpTo(middle, keepWords)) <= available ? low : high) = middle;
    }
    return sharesUpTo(low, keepWords);
}

} // namespace Kit
