#pragma once

#include "core/reports/mood.h"
#include "core/reports/report_question.h"

#include <QFlags>

#include <functional>
#include <variant>

/// One description of a table that becomes the screen, the PDF and the CSV. Where they differ, a column says
/// in which of them it stands.

enum ReportPlace {
    OnScreen = 1,
    InPdf = 2,
    InCsv = 4,
    InFiles = InPdf | InCsv,
    Everywhere = OnScreen | InFiles
};
Q_DECLARE_FLAGS(ReportPlaces, ReportPlace)
Q_DECLARE_OPERATORS_FOR_FLAGS(ReportPlaces)

struct ReportCell {
    ReportCell() = default;

    ReportCell(double number) : value(number) {}

    ReportCell(const QString &text, Mood mood = Mood::Plain, const QString &warning = {})
        : value(text), mood(mood), warning(warning) {}

    /// A text is written as it is, whatever the kind of its column, but for days and months.
    std::variant<std::monostate, double, QString> value;
    Mood mood = Mood::Plain;
    /// On screen, below the value.
    QString warning;
};

/// Moods of amounts.
Mood gainOrLoss(double amount);
Mood received(double amount);
Mood owed(double amount);
Mood badBelowZero(double amount);

struct ReportColumn {
    enum Kind {
        Position, ///< the row's number, from 1
        Text,     ///< may be cut on screen, and wraps on paper
        Code,     ///< a text that is never cut
        Pill,
        Day,   ///< a stored date; the CSV writes it as it is
        Month, ///< "yyyy-MM", likewise
        Count,
        Quantity, ///< whole on screen, two decimals in files
        Money,
        Percent, ///< whole on screen, one decimal in files
        Days,
    };

    Kind kind = Text;
    QString label;
    /// In files, which are English.
    QString head;
    /// Of the screen's width; without one it is as narrow as it can be.
    int share = 2;
    ReportPlaces places = Everywhere;

    /// Where the table ends with totals, and the word for them stands in this column.
    ReportPlaces namesTotals = {};
    /// Its total is the sum of its numbers, or that of all rows where some are left out; else `total`.
    bool sums = false;
    ReportCell total = {};

    /// The rest is for the screen alone.
    bool bold = false;
    Mood (*mood)(double) = nullptr;
    /// In place of an amount of 0.
    QString zero = {};
    /// It stays empty below the same value.
    bool saysOnce = false;

    bool isFigure() const { return kind >= Count; }
};

template <class Row>
struct ReportColumnOf {
    ReportColumn column;
    /// A member or a function of the row.
    std::function<ReportCell(const Row &)> cell = {};
};

/// It holds its rows and makes a text only when that is asked for, on any thread.
class ReportTable {
public:
    /// In place of a row's index.
    static constexpr int totalsRow = -1;

    ReportTable() = default;

    template <class Row>
    ReportTable(const QList<Row> &rows, const QList<ReportColumnOf<Row>> &columns, const ReportFormat &format)
        : m_rowCount(int(rows.size())), m_format(format) {
        for (const auto &[column, cell] : columns)
            add(column,
                [rows, cell = cell](int row) { return cell ? cell(rows[row]) : ReportCell(row + 1); });
    }

    /// The rows are the first of so many, and `sums` is what all of them come to.
    template <class Row>
    ReportTable(const QList<Row> &rows, const QList<ReportColumnOf<Row>> &columns, const ReportFormat &format,
                int allRows, const Row &sums)
        : ReportTable(rows, columns, format) {
        setAllRows(allRows);
        for (int index = 0; index < columns.size(); ++index)
            if (m_columns[index].sums)
                m_columns[index].total = columns[index].cell(sums);
    }

    int rowCount() const { return m_rowCount; }

    void setAllRows(qsizetype count) { m_allRows = int(count); }

    /// A sentence when not all rows are here, else nothing.
    QString leftOut(ReportPlace place) const;

    const ReportFormat &format() const { return m_format; }

    /// The indexes of the columns that stand there.
    QList<int> columnsIn(ReportPlace place) const;

    const ReportColumn &column(int index) const { return m_columns[index]; }

    bool hasTotals(ReportPlace place) const;

    ReportCell cell(int row, int column) const;
    QString text(int row, int column, ReportPlace place) const;

    /// All rows, and the totals where the place has them.
    QList<QStringList> texts(ReportPlace place) const;

    /// With its head, and without a byte-order mark.
    QString toCsv() const;

private:
    void add(ReportColumn column, std::function<ReportCell(int row)> cell);
    QString numberText(double number, const ReportColumn &column, ReportPlace place) const;

    QList<ReportColumn> m_columns;
    QList<std::function<ReportCell(int row)>> m_cells;
    int m_rowCount = 0;
    int m_allRows = 0;
    ReportFormat m_format;
};

/// What the PDF of a report says.
struct ReportPaper {
    struct Tile {
        QString label;
        QString value;
    };

    struct Part {
        ReportTable table;
        QString heading = {};
        /// Smaller letters, for many columns.
        bool dense = false;
    };

    /// In capitals.
    QString title;
    QString subtitle;
    /// Below the subtitle, smaller.
    QString note = {};
    /// Rows of key figures above the first table.
    QList<QList<Tile>> tiles = {};
    QList<Part> parts;
    /// Below the last table.
    QStringList summary = {};
};
