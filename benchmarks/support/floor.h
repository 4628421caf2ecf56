#pragma once

#include "core/storage/database.h"

#include <QStringList>

#include <benchmark/benchmark.h>

#include <functional>

/// What reading some rows costs at least: plain SELECTs, stepped through SQLite's own interface on a
/// connection of their own, each value fetched in its own type and thrown away.
class Floor {
public:
    /// Answers the seconds of processor time.
    double run() const;

private:
    friend Floor floorOf(Database &db, const QStringList &selects);

    std::shared_ptr<sqlite3> m_connection;
    QStringList m_selects;
};

/// The statements are written for the purpose, never taken from the code that is judged: a wasteful query
/// would be its own floor.
Floor floorOf(Database &db, const QStringList &selects);

/// The scan: all documents, lines and payments in the order of their tables, with the columns that totals
/// need.
Floor scanOf(Database &db);

double processorSecondsOf(const std::function<void()> &work);

/// The most memory that the program has held so far. Only Linux tells; 0 elsewhere.
double peakMegabytes();

/// How far the program's memory rises above what it was, while `work` runs.
double megabytesAddedBy(const std::function<void()> &work);

/// Runs floor and work in turns; each answers its seconds. Reports the work's time, and the `ratio` of the
/// best run of each. Register with `->Apply(fewRuns)`.
void measureInTurns(benchmark::State &state, const std::function<double()> &floor,
                    const std::function<double()> &work);

/// The same by processor time.
void measureAgainst(benchmark::State &state, const Floor &floor, const std::function<void()> &work);

/// Five runs that report their own time, in milliseconds.
void fewRuns(benchmark::internal::Benchmark *benchmark);
