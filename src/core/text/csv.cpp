/*
 * Writes rows of cells as CSV text and keeps spreadsheets from running a cell as a formula; adding
 * the guard and taking it off rest on the same test of a first character.
 */
#include "core/text/csv.h"

#include <QRegularExpression>

namespace {

bool startsFormula(QChar first) {
    return QStringView(u"=+-@\t\r").contains(first);
}

QString neutralizeCsvFormula(const QString &text) {
    // Negative numbers stay bare: "-1,200.50" matches, while "-5+3" doesn't and gets the
    // apostrophe.
    static const QRegularExpression plainNumber(
        QRegularExpression::anchoredPattern(R"(-?[0-9,]*(\.[0-9]+|[0-9]))"));
    if (text.isEmpty() || !startsFormula(text[0]) || plainNumber.match(text).hasMatch())
        return text;
    return '\'' + text;
}

} // namespace

QString buildQuotedCsv(const QList<QList<CsvCell>> &rows) {
    QString csv;
    for (const QList<CsvCell> &row : rows) {
        // Compared by address, so a row equal to the first still gets its line feed.
        if (&row != &rows.first())
            csv += '\n';
        for (const CsvCell &cell : row) {
            if (&cell != &row.first())
                csv += ',';
            csv += '"' + neutralizeCsvFormula(cell.text).replace('"', "\"\"") + '"';
        }
    }
    return csv;
}

QByteArray csvFile(const QString &text) {
    return "\xEF\xBB\xBF" + text.toUtf8();
}

QString stripCsvFormulaGuard(const QString &text) {
    // An apostrophe before other signs, as in "'tis", belongs to the text.
    return text.size() > 1 && text[0] == '\'' && startsFormula(text[1]) ? text.mid(1) : text;
}
