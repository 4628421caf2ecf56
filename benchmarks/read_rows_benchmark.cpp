/*
 * Compares two ways of turning the same rows into a list of Line records: readRecords, guided by
 * the recordTable entry for Line, and a hand-written loop over SQLite's C functions. Both run the
 * same SELECT on the same connection of one shared file, so the difference between them is the
 * cost of the record layer.
 */
#include "core/storage/record.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <sqlite3.h>

// Reads 200,000 rows into records, through their table of columns and through SQLite's own interface.

namespace {

constexpr int rowCount = 200'000;

struct Line {
    QString id;
    QString name;
    double quantity = 0;
    double price = 0;
    int taxRate = 0;
    std::optional<QString> description;
};

} // namespace

// A variable template can't be specialised inside the unnamed namespace, which is why that is
// closed here and opened again below. The specialisation must come before the first use of
// readRecords<Line>.
template <>
inline constexpr auto
    recordTable<Line> = table("lines", column("id", &Line::id), column("name", &Line::name),
                              column("quantity", &Line::quantity), column("price", &Line::price),
                              column("tax_rate", &Line::taxRate), column("description", &Line::description));

namespace {

// readBare fetches by position, so the order of these columns must match its indexes 0 to 5.
const char *allLines = "SELECT id, name, quantity, price, tax_rate, description FROM lines";

class File {
public:
    File() {
        db.execute("CREATE TABLE lines (id TEXT, name TEXT, quantity REAL, price REAL, tax_rate INTEGER, "
                   "description TEXT)");
        // One transaction for all rows spares a commit per insert. Odd rows get a description and
        // even rows NULL, so both branches of an optional field are taken 100,000 times.
        db.transaction([this] {
            for (int i = 0; i < rowCount; ++i)
                db.run("INSERT INTO lines VALUES (?, ?, ?, ?, ?, ?)", QString::number(i),
                       QString("Basmati rice %1 kg").arg(i), 1.5, 99.95, 18,
                       i % 2 ? std::optional<QString>("Long grain") : std::nullopt);
        });
    }

    // Declared before `db`, so that the folder outlives the open database.
    QTemporaryDir folder;
    Database db{folder.filePath("lines.db")};
};

File &file() {
    static File file;
    return file;
}

void readIntoRecords(benchmark::State &state) {
    // The first call of file() fills the table; here, outside the loop, that isn't timed.
    Database &db = file().db;
    for (auto _ : state)
        benchmark::DoNotOptimize(readRecords<Line>(db.query(allLines)).size());
}

void readBare(benchmark::State &state) {
    sqlite3 *db = file().db.handle();
    // SQLite's pointer is good only until the next step or finalize, so the text is copied into a
    // QString at once.
    const auto text = [](sqlite3_stmt *statement, int column) {
        return QString::fromUtf8(reinterpret_cast<const char *>(sqlite3_column_text(statement, column)),
                                 sqlite3_column_bytes(statement, column));
    };
    for (auto _ : state) {
        QList<Line> lines;
        sqlite3_stmt *statement = nullptr;
        sqlite3_prepare_v2(db, allLines, -1, &statement, nullptr);
        while (sqlite3_step(statement) == SQLITE_ROW) {
            Line &line = lines.emplaceBack();
            line.id = text(statement, 0);
            line.name = text(statement, 1);
            line.quantity = sqlite3_column_double(statement, 2);
            line.price = sqlite3_column_double(statement, 3);
            line.taxRate = sqlite3_column_int(statement, 4);
            // The type is asked before the value is fetched, since sqlite3_column_text may convert
            // it. A NULL leaves the optional unset instead of making it an empty string.
            if (sqlite3_column_type(statement, 5) != SQLITE_NULL)
                line.description = text(statement, 5);
        }
        sqlite3_finalize(statement);
        benchmark::DoNotOptimize(lines.size());
    }
}

BENCHMARK(readIntoRecords)->Unit(benchmark::kMillisecond);
BENCHMARK(readBare)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
