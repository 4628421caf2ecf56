/*
 * Turns a CSV file into checked headers and cleaned cells, and cells into values. Building a
 * `CsvTable` refuses files that are empty, too long or have the wrong columns, so later steps can
 * rely on its headers. `CellReader` then reports a `CellFault` for each cell that it can't take,
 * and `complaint` words it for the user. Much of the rest deals with what spreadsheets do to a
 * file on saving: rounded numbers, rewritten dates and letters replaced by "?".
 */
#include "core/exchange/csv_import.h"

#include "core/storage/database.h"
#include "core/storage/failure.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"
#include "core/text/csv_reader.h"
#include "core/text/plain_text.h"

#include <QLocale>
#include <QRegularExpression>

#include <cmath>

namespace {

// Expects headers that are trimmed and in lower case. Missing columns are reported before unknown
// ones: a file separated by semicolons arrives as one long header, and would otherwise be refused
// as an unknown column.
void checkHeaders(QStringList &headers, const CsvFormat &format) {
    QStringList known;
    for (const CsvFormat::Column &column : format.columns) {
        // Where a comma is the decimal sign, spreadsheets separate the cells by semicolons.
        if (!column.missing.isEmpty() && !headers.contains(column.header))
            throw Refusal(headers.first().contains(';') ? AppLocalizations::of().errorCsvSemicolons()
                                                        : column.missing);
        known.append(column.header);
    }
    // Blanks after the prefix are dropped, so that with the prefix "x:" both "x: size" and
    // "x:size" name one column.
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

/// A spreadsheet shows long numbers as 9.19253E+11, and saves what it shows.
bool isRounded(const QString &cell) {
    // The plus sign is required, so a code such as 2E3 isn't mistaken for a rounded number.
    static const QRegularExpression form("^[0-9]([.,][0-9]+)?E\\+[0-9]+$",
                                         QRegularExpression::CaseInsensitiveOption);
    return form.match(cell).hasMatch();
}

/// The patterns to try after yyyy/M/d. Every separator has become "/" by then.
QStringList patternsOf(DateFormatOption order) {
    switch (order) {
    case DateFormatOption::ddmmyyyy:
        return {"d/M/yyyy"};
    case DateFormatOption::mmddyyyy:
        return {"M/d/yyyy"};
    case DateFormatOption::ddMmmyyyy:
        return {"d/M/yyyy", "d/MMM/yyyy", "d MMM yyyy"};
    // Needs no pattern of its own, as year first is tried for every order.
    case DateFormatOption::yyyymmdd:
        return {};
    }
    return {};
}

// An invalid date when nothing fits. The stored form and year first come before the chosen order,
// which only decides what is ambiguous.
QDate readDate(const QString &cell, DateFormatOption order) {
    // A time may follow.
    if (const std::optional<QDate> date = TextForm<QDate>::read(cell))
        return *date;
    static const QRegularExpression sign("[-.]");
    // "5.3.2024" becomes "5/3/2024", which is 5 March by d/M/yyyy but 3 May by M/d/yyyy.
    const QString text = withPlainDigits(cell).replace(sign, "/");
    for (const QString &pattern : QStringList("yyyy/M/d") + patternsOf(order))
        if (const QDate date = QDate::fromString(text, pattern); date.isValid())
            return date;
    return {};
}

/// Whether the cell is the stored day, in whatever order a spreadsheet's region writes it.
bool isSameDay(const QString &cell, const QString &stored) {
    // A cell that is itself in the stored form is left out, as comparing the texts has settled it
    // already. Day first and month first are both tried: for a stored 5 March 2024, "5/3/2024" and
    // "3/5/2024" both count as unchanged.
    const std::optional<QDate> day = TextForm<QDate>::read(stored);
    return day && !TextForm<QDate>::read(cell) &&
           (readDate(cell, DateFormatOption::ddMmmyyyy) == day ||
            readDate(cell, DateFormatOption::mmddyyyy) == day);
}

/// Whether the cell is the stored text as a plain number: 713 of 0713, 2000 of 2E3, 1.5 of 1.50. By the signs
/// of three regions, since one spreadsheet writes 1234 for 1.234 and another for 1,234.
bool isSameNumber(const QString &cell, const QString &stored) {
    // This is asked for each cell that was edited.
    if (cell[0] != '0' && !stored.contains(cell[0]))
        return false;
    // Beyond 15 digits two texts could be the same number.
    constexpr double mostExact = 1e15;
    // Built once, since this runs for many cells. Each region reads the stored text by its own
    // signs and writes the number back plainly: "1.50" is 1.5 in the first and gives "1.5", while
    // "1.234" is 1234 in the second and gives "1234".
    static const QLocale regions[] = {QLocale("en_IN"), QLocale("de"), QLocale("fr")};
    for (const QLocale &region : regions) {
        bool isNumber = false;
        const double number = region.toDouble(stored, &isNumber);
        if (isNumber && std::abs(number) < mostExact &&
            cell == QString::number(number, 'f', QLocale::FloatingPointShortest)
                        .replace('.', region.decimalPoint()))
            return true;
    }
    return false;
}

QString withLostLetters(QString text) {
    constexpr char16_t last = 0xFF;
    for (QChar &sign : text)
        if (sign > last)
            sign = '?';
    return text;
}

} // namespace

// Takes "true" and "false" in any case, and leaves other words to `number`, with 1 as the limit.
// `value` is written only without a fault, so a refused cell leaves it as it was.
CellFault CellReader::flag(const QString &cell, bool &value) {
    const QString word = cell.toLower();
    int number = cell.isEmpty() ? value : word == "true";
    const CellFault fault = number || word == "false" ? CellFault::None : CellReader::number(cell, number, 1);
    if (fault == CellFault::None)
        value = number;
    return fault;
}

// The digits that rounding dropped can't be recovered, so such a cell is refused and not stored as
// text.
CellFault CellReader::text(const QString &cell, QString &value) {
    if (isRounded(cell))
        return CellFault::Value;
    value = cell;
    return CellFault::None;
}

// The same test as for `text`, under a fault of its own so that the message can speak of the phone
// number.
CellFault CellReader::phone(const QString &cell, QString &value) {
    return text(cell, value) == CellFault::None ? CellFault::None : CellFault::Phone;
}

// An invalid `QDate` has the year 0, so one comparison catches both unreadable cells and years
// such as 0024. An empty cell is no fault.
CellFault CellReader::date(const QString &cell, QString &value, DateFormatOption order) {
    constexpr int firstYearOfFourFigures = 1000;
    const QDate date = readDate(cell, order);
    if (!cell.isEmpty() && date.year() < firstYearOfFourFigures)
        return CellFault::Date;
    value = AppDate::dateKey(date);
    return CellFault::None;
}

CsvTable::CsvTable(const QByteArray &file, const CsvFormat &format) {
    // One row more than allowed, for the headers. With a limit of 1000, 1001 rows pass, and 1002
    // are refused as 1001.
    const CsvRows found = readCsv(file, format.mostRows + 1);
    m_rows = found.rows;
    const AppLocalizations &texts = AppLocalizations::of();
    if (m_rows.isEmpty())
        throw Refusal(texts.customerMgmtCsvEmptyMessage());
    for (const QString &header : m_rows.takeFirst())
        m_headers.append(header.trimmed().toLower());
    // Spreadsheets write columns that were emptied, too.
    while (m_headers.size() > 1 && m_headers.last().isEmpty())
        m_headers.removeLast();
    // At least one header is left here, which `checkHeaders` and `surplus` need for `first` and
    // `last`.
    checkHeaders(m_headers, format);
    if (found.count - 1 > format.mostRows)
        throw Refusal(texts.customerMgmtCsvTooManyRowsMessage(found.count - 1, format.mostRows));
    for (QStringList &row : m_rows)
        for (QString &cell : row)
            cell = cleaned(cell);
}

QString CsvTable::shortened(const QString &cell) {
    constexpr int longest = 40;
    return cell.size() > longest ? cell.left(longest) + "…" : cell;
}

// Each line passes through `plainText` by itself and the breaks are put back after it, so a cell
// of several lines keeps them, as "\n" whatever the file used.
QString CsvTable::cleaned(const QString &cell) {
    QStringList lines = stripCsvFormulaGuard(cell.trimmed()).replace("\r\n", "\n").split('\n');
    std::ranges::transform(lines, lines.begin(), plainText);
    return lines.join('\n').trimmed();
}

// `cell` must have been cleaned already; the stored text is cleaned here so that both have had the
// same treatment. The test for an empty cell also protects `isSameNumber`, which looks at the
// first sign.
bool CsvTable::repeats(const QString &cell, const QString &stored) {
    const QString text = cleaned(stored);
    return cell == text || (!cell.isEmpty() && (isSameNumber(cell, text) || isSameDay(cell, text)));
}

// `nth` counts from 0, for headers that occur more than once. With "a,b,a", the column of "a" is 0
// for 0, 2 for 1, and -1 for 2.
int CsvTable::columnOf(const QString &header, int nth) const {
    qsizetype column = m_headers.indexOf(header);
    for (; nth > 0 && column >= 0; --nth)
        column = m_headers.indexOf(header, column + 1);
    return int(column);
}

QString CsvTable::missingName(int row) {
    return AppLocalizations::of().customerMgmtRowMissingNameMessage(lineOf(row));
}

void CsvTable::refuseLostLetters(const QString &cell, const QString &stored, bool isName) {
    if (!cell.contains('?'))
        return;
    // A stored text without signs beyond 0xFF can't have lost any, so a "?" that stands in it is
    // taken as meant.
    const QString lost = withLostLetters(stored);
    const bool canLose = lost != stored;
    // Some write one "?" for a rare sign, which takes two places here.
    QString shorter = stored;
    shorter.removeIf([](QChar sign) { return sign.isLowSurrogate(); });
    const bool hasLetters = std::ranges::any_of(cell, [](QChar sign) { return sign.isLetter(); });
    if ((canLose && (cell == cleaned(lost) || cell == cleaned(withLostLetters(shorter)))) ||
        (cell.contains("??") && !hasLetters && (isName || canLose)))
        throw Refusal(AppLocalizations::of().errorCsvNotUtf8());
}

void CsvTable::refuseLostName(Database &db, const QString &records, const QString &name) {
    if (!name.contains('?'))
        return;
    // The pattern only narrows the candidates, and `refuseLostLetters` decides. "%" fits any
    // length, so it doesn't matter whether a sign became one "?" or two. `records` becomes part of
    // the statement and must be the name of a table.
    const QString pattern = QString(name).replace('?', '%');
    for (Query stored = db.query("SELECT name FROM " + records + " WHERE name LIKE ?", pattern);
         stored.next();)
        refuseLostLetters(name, stored.get<QString>(0), true);
}

QString CsvTable::surplus(int row) const {
    // Starts at the cell of the last header, so one remaining cell is normal and more are surplus.
    // With three headers, "a,b,c,d" leaves "c" and "d" and is reported as "c,d", while "a,b,c,,"
    // leaves only "c" and passes.
    QStringList cells = m_rows[row].mid(m_headers.size() - 1);
    while (!cells.isEmpty() && cells.last().isEmpty())
        cells.removeLast();
    return cells.size() > 1 ? complaint(row, m_headers.last(), cells.join(','), CellFault::Value) : QString();
}

QString CsvTable::complaint(int row, const QString &header, const QString &cell, CellFault fault) {
    const AppLocalizations &texts = AppLocalizations::of();
    const int line = lineOf(row);
    const QString quoted = shortened(cell);
    switch (fault) {
    case CellFault::Price:
        return texts.productMgmtRowInvalidPriceMessage(line, quoted);
    case CellFault::Date:
        return texts.importInvalidDateMessage(line, header, quoted);
    case CellFault::Phone:
        return texts.importDamagedPhoneMessage(line, quoted);
    case CellFault::Length:
        return texts.importLongCellMessage(line, header, longestCell);
    // Takes every fault without a message of its own, `CellFault::Value` among them.
    default:
        return texts.importInvalidCellMessage(line, header, quoted);
    }
}

// Doesn't return: it throws, which ends the import that called it.
void ImportPlan::refuseAsStoredMeanwhile(const QString &name) {
    throw Refusal(AppLocalizations::of().refusalImportMatches(CsvTable::shortened(name)));
}
