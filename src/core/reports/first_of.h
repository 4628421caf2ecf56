#pragma once

#include <QList>

#include <algorithm>

/// The first few entries in the order of what `rank` gives for each.
template <class Entry, class Rank>
QList<Entry> firstOf(QList<Entry> entries, qsizetype length, Rank rank) {
    length = std::min(length, entries.size());
    std::partial_sort(entries.begin(), entries.begin() + length, entries.end(),
                      [&](const Entry &one, const Entry &other) { return rank(one) < rank(other); });
    return entries.first(length);
}
