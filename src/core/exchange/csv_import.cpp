#include "core/exchange/csv_import.h"

#include "core/storage/failure.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"
#include "core/text/csv_reader.h"

namespace {

void checkHeaders(QStringList &headers, const CsvFormat &format) {
    QStringList known;
    for (const CsvFormat::Column &column : format.columns) {
        if (!column.missing.isEmpty() && !headers.contains(column.header))
            throw Refusal(column.missing);
        known.append(column.header);
    }
    const QString &own = format.ownPrefix;
    for (QString &header : headers) {
        if (!own.isEmpty() && header.startsWith(own))
            header = own + header.mid(own.size()).trimmed();
        else if (!known.contains(header))
            throw Refusal(AppLocalizations::of().customerMgmtUnknownColumnMessage(
                CsvTable::shortened(header),
                known.join(", ") + (own.isEmpty() ? QString() : ", " + own + "<field>")));
    }
}

} // namespace

CsvTable::CsvTable(const QByteArray &file, const CsvFormat &format) {
    const CsvRows found = readCsv(file, format.mostRows + 1);
    m_rows = found.rows;
    const AppLocalizations &texts = AppLocalizations::of();
    if (m_rows.isEmpty())
        throw Refusal(texts.customerMgmtCsvEmptyMessage());
    for (const QString &header : m_rows.takeFirst())
        m_headers.append(header.trimmed().toLower());
    checkHeaders(m_headers, format);
    if (found.count - 1 > format.mostRows)
        throw Refusal(texts.customerMgmtCsvTooManyRowsMessage(found.count - 1, format.mostRows));
    for (QStringList &row : m_rows)
        for (QString &cell : row)
            cell = stripCsvFormulaGuard(cell.trimmed());
}

QString CsvTable::shortened(const QString &cell) {
    constexpr int longest = 40;
    return cell.size() > longest ? cell.left(longest) + "…" : cell;
}

int CsvTable::columnOf(const QString &header, int nth) const {
    qsizetype column = m_headers.indexOf(header);
    for (; nth > 0 && column >= 0; --nth)
        column = m_headers.indexOf(header, column + 1);
    return int(column);
}

void ImportPlan::refuseAsStoredMeanwhile(const QString &name) {
    throw Refusal(AppLocalizations::of().refusalImportMatches(CsvTable::shortened(name)));
}
