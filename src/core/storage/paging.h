#pragma once

#include <QList>

#include <algorithm>

/// Which page of a list is asked for; the first is 0.
struct Paging {
    int page = 0;
    int pageSize = 10;

    int offset() const { return page * pageSize; }
    int lastPage(int total) const { return std::max(0, total - 1) / pageSize; }
};

/// The rows of one page, and how many there are on all pages.
template <class Row>
struct PageOfRows {
    QList<Row> rows;
    int total = 0;

    /// For lists that are read whole.
    static PageOfRows cutFrom(const QList<Row> &all, const Paging &paging) {
        return {all.mid(paging.offset(), paging.pageSize), int(all.size())};
    }
};
