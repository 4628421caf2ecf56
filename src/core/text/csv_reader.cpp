/*
 * Reads a CSV file in one pass over its decoded text. Commas and line feeds outside quotes end a
 * cell, while a quoted stretch is taken in one jump, so that separators inside it stay text. Rows
 * past the limit run through the same loop, only to be counted.
 */
#include "core/text/csv_reader.h"

#include "core/text/app_localizations.h"

#include <QStringDecoder>

#include <stdexcept>

namespace {

// Further cells of a row are dropped. This also bounds `row` once the limit of rows is passed,
// since it is no longer emptied then.
constexpr int mostCells = 1000;

/// The place of the quote that closes the one at `opening`; -1 when there is none.
qsizetype closingQuote(const QString &text, qsizetype opening) {
    qsizetype place = text.indexOf('"', opening + 1);
    // A doubled quote is one quote of the text, so the search goes on behind the pair.
    while (place >= 0 && place + 1 < text.size() && text[place + 1] == '"')
        place = text.indexOf('"', place + 2);
    return place;
}

} // namespace

CsvRows readCsv(const QByteArray &file, int mostRows) {
    // A stateless decoder drops the byte-order mark.
    QStringDecoder decode(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    QString text = decode(file);
    if (decode.hasError() || text.contains(QChar::Null))
        throw std::runtime_error(AppLocalizations::of().errorCsvNotUtf8().toStdString());

    // Rows are stored at a line feed, so a last line without one would be lost.
    if (!text.isEmpty() && !text.endsWith('\n'))
        text += '\n';

    CsvRows found;
    QStringList row;
    QString cell;
    bool blank = true;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar character = text.at(i);
        if (character == ',' || character == '\n') {
            if (row.size() < mostCells)
                row.append(cell);
            cell.clear();
            blank = true;
            if (character == '\n' && ++found.count <= mostRows)
                found.rows.append(std::exchange(row, {}));
            continue;
        }
        // A quote opens only while the cell holds nothing but blanks; in `5" pipe` it is text.
        if (const qsizetype end = character == '"' && blank ? closingQuote(text, i) : -1; end >= 0) {
            cell += text.mid(i + 1, end - i - 1).replace("\"\"", "\"");
            i = end;
        } else {
            cell += character;
        }
        blank = blank && character.isSpace();
    }
    return found;
}
