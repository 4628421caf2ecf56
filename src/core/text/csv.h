#pragma once

#include "core/text/numbers.h"

#include <QStringList>

#include <concepts>

/// One cell of a CSV file, as text. A missing value becomes "null".
struct CsvCell {
    CsvCell(const QString &text) : text(text) {}

    CsvCell(const char *text) : text(text) {}

    template <std::integral Number>
    CsvCell(Number number) : text(QString::number(number)) {}

    CsvCell(bool value) : text(value ? "true" : "false") {}

    CsvCell(double number) : text(Numbers::toText(number)) {}

    template <class T>
    CsvCell(const std::optional<T> &value) : text(value ? CsvCell(*value).text : "null") {}

    QString text;
};

/// Every cell in quotes, lines parted by a line feed, none after the last. A text that a spreadsheet would
/// take for a formula gets an apostrophe in front.
QString buildQuotedCsv(const QList<QList<CsvCell>> &rows);

/// UTF-8 behind a byte-order mark, by which spreadsheets know it.
QByteArray csvFile(const QString &text);

/// Takes that apostrophe off again.
QString stripCsvFormulaGuard(const QString &text);
