#pragma once

#include "core/records/enumerations.h"
#include "core/text/typed_numbers.h"

#include <QStringList>

#include <functional>

class Database;

/// What a file must look like to be imported.
struct CsvFormat {
    struct Column {
        QString header;
        /// Empty for a column that is read but not explained.
        QString help;
        /// The refusal for a file without it; empty where it may be missing.
        QString missing = {};
    };

    QList<Column> columns;
    int mostRows;
    /// Headers that begin so are known too.
    QString ownPrefix = {};
    QString ownHelp = {};
};

enum class CellFault { None, Value, Price, Date, Phone, Length };

/// What the cells of a file mean. Each function sets `value`, unless the cell has a fault.
namespace CellReader {

/// From 0 to `most`, or what is stored already, which an empty cell leaves.
template <class Number>
CellFault number(const QString &cell, Number &value, double most,
                 TypedNumbers::Kind kind = TypedNumbers::Kind::Amount) {
    const std::optional<double> read = cell.isEmpty() ? value : TypedNumbers::read(cell, kind);
    if (!read || (*read != value && (*read < 0 || *read > most || Number(*read) != *read)))
        return CellFault::Value;
    value = Number(*read);
    return CellFault::None;
}

CellFault flag(const QString &cell, bool &value);
/// A long number that a spreadsheet has rounded is a fault.
CellFault text(const QString &cell, QString &value);
CellFault phone(const QString &cell, QString &value);
/// Becomes a date key. The cell is written as one, or in the company's order.
CellFault date(const QString &cell, QString &value, DateFormatOption order);

} // namespace CellReader

/// The rows of a file that fits its format. Headers are in small letters, cells are `cleaned`.
class CsvTable {
public:
    /// A file that doesn't fit is a `Refusal`.
    CsvTable(const QByteArray &file, const CsvFormat &format);

    int rowCount() const { return int(m_rows.size()); }

    /// As a spreadsheet counts it.
    static int lineOf(int row) { return row + 2; }

    /// As a message quotes it.
    static QString shortened(const QString &cell);

    /// Refuses the file when a new record would be a stored one whose name has lost letters.
    static void refuseLostName(Database &db, const QString &records, const QString &name);

    /// Trimmed, without its formula guard, and each line as a field would take it.
    static QString cleaned(const QString &cell);

    /// Whether the cell is the stored text, or what a spreadsheet makes of it: 713 of 0713, 3/4/2027 of
    /// 2027-03-04. It isn't the other way round: whoever writes 0713 for 713 corrects it.
    static bool repeats(const QString &cell, const QString &stored);

    /// `nth` tells apart columns of one name, from 0; -1 when there is none.
    int columnOf(const QString &header, int nth = 0) const;
    /// Empty where the column is missing or the row too short.
    QString cell(int row, int column) const { return m_rows[row].value(column); }

    QString cell(int row, const QString &header) const { return cell(row, columnOf(header)); }

    /// Reads a row into a new or a stored record. Answers why the row must be skipped; empty when it needn't.
    /// A cell that repeats what is stored passes whatever it says, so an export always comes back.
    template <class Record, class Column>
    QString read(int row, const QList<Column> &columns, Record &record) const {
        if (cell(row, "name").isEmpty())
            return missingName(row);
        if (const QString error = surplus(row); !error.isEmpty())
            return error;
        for (const Column &column : columns) {
            const QString text = cell(row, column.place);
            const QString stored = column.write(record);
            if (repeats(text, stored))
                continue;
            refuseLostLetters(text, stored, column.header.endsWith("name"));
            const CellFault fault = text.size() > longestCell ? CellFault::Length : column.read(record, text);
            if (fault != CellFault::None)
                return complaint(row, column.header, text, fault);
        }
        return {};
    }

private:
    /// A page would stand still for minutes while it lays out a word of a million letters.
    static constexpr int longestCell = 10000;

    static QString missingName(int row);
    /// Spreadsheets that don't save in UTF-8 write "?" for each letter of most languages.
    static void refuseLostLetters(const QString &cell, const QString &stored, bool isName);
    /// The complaint about cells that no column has: a comma without quotes parts a text or an amount.
    QString surplus(int row) const;
    static QString complaint(int row, const QString &header, const QString &cell, CellFault fault);

    QStringList m_headers;
    QList<QStringList> m_rows;
};

/// What an import would do. Nothing is written before `write`.
struct ImportPlan {
    /// A row that names a stored record, as the user is asked about it.
    struct Duplicate {
        QString title;
        QString line;
    };

    int newCount = 0;
    QList<Duplicate> duplicates;
    /// One for each row that is skipped.
    QStringList errors;
    /// With a flag for each duplicate. It belongs into one transaction. A `Refusal` when a new row has become
    /// a duplicate since the check, or a record to overwrite has gone: the user was asked about neither.
    std::function<void(Database &, const QList<bool> &overwrite)> write;

    [[noreturn]] static void refuseAsStoredMeanwhile(const QString &name);
};
