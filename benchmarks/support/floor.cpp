/*
 * Supplies the yardsticks of the benchmarks: a Floor that steps through plain SELECTs on its own
 * read-only connection, and helpers for processor time and peak memory. measureAgainst wraps the
 * floor and the judged work as functions that answer seconds, and measureInTurns alternates them
 * and reports the ratio. An SQLite error ends the program, since a floor that read only some of
 * its rows would mislead.
 */
#include "support/floor.h"

#include <QFile>

#include <ctime>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

void check(int result, sqlite3 *db) {
    if (result != SQLITE_OK)
        qFatal("%s", sqlite3_errmsg(db));
}

// Asking for the stored type avoids conversions that would make the floor dearer. NULL and blobs
// are stepped over without a fetch.
void fetch(sqlite3_stmt *row, int column) {
    switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
        sqlite3_column_int64(row, column);
        break;
    case SQLITE_FLOAT:
        sqlite3_column_double(row, column);
        break;
    case SQLITE_TEXT:
        sqlite3_column_text(row, column);
        break;
    }
}

} // namespace

Floor floorOf(Database &db, const QStringList &selects) {
    // It gets what the program's own connection has: no lock for each value, and as much cache.
    sqlite3 *connection = nullptr;
    const int opened =
        sqlite3_open_v2(db.path().toUtf8(), &connection, SQLITE_OPEN_READONLY | SQLITE_OPEN_NOMUTEX, nullptr);
    // SQLite hands out a connection even when opening fails, so its message can still be read.
    check(opened, connection);
    // The cache size belongs to a connection and not to the file, so it is copied over. A negative
    // value passes unchanged: -2000 means 2,000 KiB.
    const QString cache = QString("PRAGMA cache_size = %1").arg(*db.value<int>("PRAGMA cache_size"));
    check(sqlite3_exec(connection, cache.toUtf8(), nullptr, nullptr, nullptr), connection);
    Floor floor;
    // Copies of a Floor share the connection, and the last one closes it.
    floor.m_connection = {connection, sqlite3_close};
    floor.m_selects = selects;
    return floor;
}

Floor scanOf(Database &db) {
    return floorOf(db,
                   {"SELECT id, tax_mode, tax_rate, additional_costs, invoice_discount_type, "
                    "invoice_discount_value FROM invoices",
                    "SELECT invoice_id, unit_price, product_price, quantity, discount, discount_per_unit, "
                    "discount_is_percent, extra_cost, product_tax_rate, product_price_includes_tax "
                    "FROM invoice_items",
                    "SELECT invoice_id, amount_paid FROM invoice_payments"});
}

double Floor::run() const {
    return processorSecondsOf([this] {
        for (const QString &select : m_selects) {
            sqlite3_stmt *row = nullptr;
            // Prepared anew on each run, so the cost of preparing counts towards the floor.
            check(sqlite3_prepare_v2(m_connection.get(), select.toUtf8(), -1, &row, nullptr),
                  m_connection.get());
            const int columns = sqlite3_column_count(row);
            while (sqlite3_step(row) == SQLITE_ROW)
                for (int column = 0; column < columns; ++column)
                    fetch(row, column);
            // The loop above ends on an error just as it does after the last row; sqlite3_finalize
            // returns that error, so this check catches both cases.
            check(sqlite3_finalize(row), m_connection.get());
        }
    });
}

double processorSecondsOf(const std::function<void()> &work) {
    // On Linux this counts the processor time of all threads of the program, but not time spent
    // waiting, such as for the disk.
    const std::clock_t start = std::clock();
    work();
    return double(std::clock() - start) / CLOCKS_PER_SEC;
}

double peakMegabytes() {
    QFile status("/proc/self/status");
    const QByteArray lines = status.open(QIODevice::ReadOnly) ? status.readAll() : QByteArray();
    // A line "VmHWM: 204800 kB" splits into words, of which the second gives 204800 / 1024 = 200.
    // Without the file the word is missing and the answer is 0.
    return lines.mid(lines.indexOf("VmHWM:")).simplified().split(' ').value(1).toDouble() / 1024;
}

double megabytesAddedBy(const std::function<void()> &work) {
#ifdef __GLIBC__
    // What earlier runs have freed would be used again unseen.
    malloc_trim(0);
#endif
    // Writing 5 sets the recorded peak back to the present size. Otherwise an earlier, higher peak
    // would hide what `work` adds. ExistingOnly keeps the file from being created where there is
    // none.
    if (QFile peak("/proc/self/clear_refs"); peak.open(QIODevice::WriteOnly | QIODevice::ExistingOnly))
        peak.write("5");
    const double before = peakMegabytes();
    work();
    return peakMegabytes() - before;
}

// Taking turns lets a slow spell of the machine hit both sides, and the best of each is the run
// least disturbed. Floors of 20 and 22 ms with work of 50 and 46 ms give a ratio of 46 / 20 = 2.3.
void measureInTurns(benchmark::State &state, const std::function<double()> &floor,
                    const std::function<double()> &work) {
    double bestFloor = qInf();
    double best = qInf();
    for (auto _ : state) {
        bestFloor = std::min(bestFloor, floor());
        const double seconds = work();
        best = std::min(best, seconds);
        state.SetIterationTime(seconds);
    }
    state.counters["floor_ms"] = bestFloor * 1000;
    state.counters["ratio"] = best / bestFloor;
}

void measureAgainst(benchmark::State &state, const Floor &floor, const std::function<void()> &work) {
    measureInTurns(
        state, [&] { return floor.run(); }, [&] { return processorSecondsOf(work); });
}

void fewRuns(benchmark::internal::Benchmark *benchmark) {
    // With manual time, each iteration has to call SetIterationTime, as measureInTurns does.
    benchmark->Unit(benchmark::kMillisecond)->Iterations(5)->UseManualTime();
}
