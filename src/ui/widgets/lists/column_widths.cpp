#include "ui/widgets/lists/column_widths.h"

#include <cmath>

namespace {

/// The minimum width of a column with a share.
constexpr int leastShare = 48;

/// Divides `free` among the columns that have a share. A column whose content can't be cut takes what it
/// needs from the others; with `shortTexts`, so does one that lacks only a little. False when `free` isn't
/// enough.
bool shareOut(QList<int> &widths, const QList<ColumnWish> &wishes, int free, bool shortTexts) {
    int shares = 0;
    for (const ColumnWish &wish : wishes)
        shares += wish.share;
    int rest = free;
    int restShares = shares;
    QList<bool> settled(wishes.size());
    for (bool again = true; again;) {
        again = false;
        for (int i = 0; i < wishes.size(); ++i) {
            const int share = wishes[i].share;
            if (!share || settled[i])
                continue;
            const qreal whole = std::ceil(wishes[i].whole);
            qreal needed = std::max<qreal>(std::ceil(wishes[i].least), std::max(wishes[i].width, leastShare));
            if (shortTexts && whole <= 1.5 * free * share / shares)
                needed = std::max(needed, whole);
            if (needed <= qreal(rest) * share / restShares)
                continue;
            widths[i] = int(needed);
            rest -= widths[i];
            restShares -= share;
            settled[i] = true;
            again = restShares > 0;
        }
    }
    int given = 0;
    int givenShares = 0;
    for (int i = 0; i < wishes.size(); ++i) {
        if (!wishes[i].share || settled[i])
            continue;
        givenShares += wishes[i].share;
        widths[i] = rest * givenShares / restShares - given;
        given += widths[i];
    }
    return rest >= 0;
}

} // namespace

QList<int> columnWidths(const QList<ColumnWish> &wishes, int room) {
    QList<int> widths;
    int free = room;
    for (const ColumnWish &wish : wishes) {
        widths.append(wish.share ? 0 : std::max(wish.width, int(std::ceil(wish.least))));
        free -= widths.last();
    }
    if (!shareOut(widths, wishes, free, true))
        shareOut(widths, wishes, free, false);
    return widths;
}
