/*
 * Keeps a table as columns with a function for each cell, and writes it for the screen, PDF or
 * CSV. add() stores a column and sums it at once; the texts are worked out only when asked for.
 * texts() picks the columns of a place and calls text() for each cell, which goes through cell()
 * and numberText(). Every method that takes a row also accepts totalsRow in place of a row's
 * number.
 */
#include "core/reports/tables/report_table.h"

#include "core/records/invoice_totals.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"

// As in the moods below, amounts within zeroAmount of zero count as zero, so a rest from adding
// doubles doesn't change the colour. Breaking even is good here, but plain in badBelowZero.
Mood gainOrLoss(double amount) {
    return amount < -zeroAmount ? Mood::Bad : Mood::Good;
}

Mood received(double amount) {
    return amount > zeroAmount ? Mood::Good : Mood::Quiet;
}

Mood owed(double amount) {
    return amount > zeroAmount ? Mood::Bad : Mood::Quiet;
}

Mood badBelowZero(double amount) {
    return amount < -zeroAmount ? Mood::Bad : Mood::Plain;
}

// The number of rows must be known by now, as the sum runs over them. A summed column has to give
// a double in each row: std::get throws on an empty or text cell.
void ReportTable::add(ReportColumn column, std::function<ReportCell(int)> cell) {
    if (column.sums) {
        double sum = 0;
        for (int row = 0; row < m_rowCount; ++row)
            sum += std::get<double>(cell(row).value);
        column.total = sum;
    }
    m_columns.append(std::move(column));
    m_cells.append(std::move(cell));
}

QString ReportTable::leftOut(ReportPlace place) const {
    // With 500 rows of 620 the message names both numbers; with all rows present there is no
    // message.
    if (m_allRows <= m_rowCount)
        return {};
    return place == OnScreen
               ? AppLocalizations::of().reportsRowsLeftOutMessage(m_rowCount, m_allRows)
               : QString("%1 of %2 rows are shown. The totals are of all.").arg(m_rowCount).arg(m_allRows);
}

QList<int> ReportTable::columnsIn(ReportPlace place) const {
    QList<int> indexes;
    for (int index = 0; index < m_columns.size(); ++index)
        if (m_columns[index].places.testFlag(place))
            indexes.append(index);
    return indexes;
}

bool ReportTable::hasTotals(ReportPlace place) const {
    // A place gets a totals row only if some column names it there, even when other columns have
    // sums.
    return std::ranges::any_of(m_columns,
                               [place](const ReportColumn &one) { return one.namesTotals.testFlag(place); });
}

ReportCell ReportTable::cell(int row, int column) const {
    ReportCell cell = row == totalsRow ? m_columns[column].total : m_cells[column](row);
    // The column's mood replaces the cell's own, but only for numbers, so pills keep theirs.
    // Totals are coloured by the same rule.
    if (const auto *number = std::get_if<double>(&cell.value); number && m_columns[column].mood)
        cell.mood = m_columns[column].mood(*number);
    return cell;
}

QString ReportTable::numberText(double number, const ReportColumn &column, ReportPlace place) const {
    const bool screen = place == OnScreen;
    switch (column.kind) {
    case ReportColumn::Money:
        // Only the screen swaps zero for the column's sign; CSV gets a bare number without symbol
        // or grouping.
        if (screen)
            return !column.zero.isEmpty() && std::abs(number) < zeroAmount ? column.zero
                                                                           : m_format.screenMoney(number);
        return place == InPdf ? m_format.paperMoney(number) : Numbers::toFixed(number, 2);
    case ReportColumn::Percent:
        return place == InCsv ? Numbers::toFixed(number, 1) : formatPercent(number, screen ? 0 : 1);
    case ReportColumn::Quantity:
        return screen ? formatCount(number) : Numbers::toFixed(number, 2);
    case ReportColumn::Count:
        return screen ? formatCount(number) : Numbers::toFixed(number, 0);
    case ReportColumn::Days:
        return screen ? AppLocalizations::of().reportsDaysCountLabel(int(number))
                      : Numbers::toFixed(number, 0);
    default:
        return Numbers::toFixed(number, 0);
    }
}

QString ReportTable::text(int row, int index, ReportPlace place) const {
    const ReportColumn &column = m_columns[index];
    // Comes before the value is read, so the name wins over a total in the same column.
    if (row == totalsRow && column.namesTotals.testFlag(place))
        return place == OnScreen ? AppLocalizations::of().reportsTotalLabel() : "Total";
    const ReportCell shown = cell(row, index);
    if (const auto *number = std::get_if<double>(&shown.value))
        return numberText(*number, column, place);
    const auto *text = std::get_if<QString>(&shown.value);
    // An empty total stays blank, since a dash would look like a missing value. CSV leaves empty
    // cells blank as well.
    if (!text) {
        if (row == totalsRow || place == InCsv)
            return {};
        return place == OnScreen ? "—" : column.kind == ReportColumn::Days ? "-" : "";
    }
    // PDF always gets English month names, to go with its English heads.
    const QString language = place == InPdf ? "en" : "";
    if (column.kind == ReportColumn::Month && place != InCsv)
        return formatMonthKey(*text, "MMM yyyy", language);
    // CSV keeps the stored text, and so does a day that can't be parsed in the other places.
    if (column.kind == ReportColumn::Day && place != InCsv)
        if (const std::optional<QDateTime> time = AppDate::parse(*text))
            return m_format.day(time->date(), language);
    return *text;
}

QList<QStringList> ReportTable::texts(ReportPlace place) const {
    const QList<int> columns = columnsIn(place);
    QList<QStringList> rows;
    const auto add = [&](int row) {
        QStringList &cells = rows.emplaceBack();
        for (const int column : columns)
            cells.append(text(row, column, place));
    };
    for (int row = 0; row < m_rowCount; ++row)
        add(row);
    // The totals come last, after every row.
    if (hasTotals(place))
        add(totalsRow);
    return rows;
}

QString ReportTable::toCsv() const {
    // Starts with one empty row for the heads. They follow the same columnsIn(InCsv) as the cells,
    // which keeps both in line.
    QList<QList<CsvCell>> rows(1);
    for (const int column : columnsIn(InCsv))
        rows[0].append(m_columns[column].head);
    for (const QStringList &cells : texts(InCsv))
        rows.emplaceBack(cells.begin(), cells.end());
    return buildQuotedCsv(rows);
}
