#pragma once

#include "ui/widgets/lists/list_frame.h"
#include "ui/widgets/lists/table.h"

/// A page that lists records. It brings loading, paging, and the empty and the failed state; a list gives its
/// tools, columns and actions, and its question:
///
///     void SupplierList::load() {
///         loadPage([search = searchText()](Database &db, const Paging &paging) {
///             return PageOfRows<Supplier>{...};
///         });
///     }
template <class Row>
class ListPage : public ListFrame {
protected:
    explicit ListPage(const ListPageOptions &options) : ListFrame(options, new Table<Row>) {}

    Table<Row> *table() const { return static_cast<Table<Row> *>(m_table); }

    /// `job` returns a struct with `rows` and `total`. `answered` gets it before the rows are shown. When the
    /// current page no longer exists, the last one is shown.
    template <class Job, class Answered>
    void loadPage(Job job, Answered answered) {
        const auto read = [job, asked = m_paging](Database &db) {
            std::pair found(asked, job(db, asked));
            if (const int last = asked.lastPage(found.second.total); asked.page > last) {
                found.first.page = last;
                found.second = job(db, found.first);
            }
            return found;
        };
        dropTicks();
        m_loader.load(read, [this, answered](const auto &found) {
            const auto &[paging, page] = found;
            const bool staysInPlace =
                !std::exchange(m_isAnotherList, false) && paging.page == position().page;
            showPosition(paging, page.total);
            answered(page);
            // The user may have ticked old rows while the new ones were loading.
            dropTicks();
            if (staysInPlace)
                table()->updateRows(page.rows);
            else
                table()->setRows(page.rows);
            showRowCount(int(page.rows.size()));
        });
    }

    template <class Job>
    void loadPage(Job job) {
        loadPage(std::move(job), [](const auto &) {});
    }

private:
    void dropTicks() {
        if (!m_options.keepsTicks)
            table()->setTicked({});
    }
};
