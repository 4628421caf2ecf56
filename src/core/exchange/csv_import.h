#pragma once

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

/// The rows of a file that fits its format. Headers are in small letters; cells are trimmed and without their
/// formula guard.
class CsvTable {
public:
    /// A file that doesn't fit is a `Refusal`.
    CsvTable(const QByteArray &file, const CsvFormat &format);

    int rowCount() const { return int(m_rows.size()); }

    /// As a spreadsheet counts it.
    static int lineOf(int row) { return row + 2; }

    /// As a message quotes it.
    static QString shortened(const QString &cell);

    /// `nth` tells apart columns of one name, from 0; -1 when there is none.
    int columnOf(const QString &header, int nth = 0) const;
    /// Empty where the column is missing or the row too short.
    QString cell(int row, int column) const { return m_rows[row].value(column); }

    QString cell(int row, const QString &header) const { return cell(row, columnOf(header)); }

private:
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
