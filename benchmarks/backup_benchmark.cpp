/*
 * Times a database backup in turns with a plain copy of the same file, and runs one JSON backup
 * with its restore to record seconds, file size and growth of the peak memory. The jobs go through
 * changeFile while longestGap watches, and a result without success ends the process. The first
 * entry of the backup list is taken as the one just made, so nothing else may back up "measured"
 * in between.
 */
#include "core/backups/backup_manager.h"
#include "core/storage/jobs/ask.h"
#include "support/floor.h"
#include "support/program.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>

// Backups of a company with 100,000 documents: against a bare copy of its file, and the memory that they
// take.

namespace {

double secondsOf(const std::function<void()> &work) {
    QElapsedTimer clock;
    clock.start();
    work();
    return double(clock.nsecsElapsed()) / 1e9;
}

/// Answers the longest time for which the window was held.
double run(std::function<BackupResult(DatabaseHelper &)> job) {
    return longestGap([&] {
        changeFile(qApp, job,
                   [](const BackupResult &result) {
                       if (!result.success)
                           qFatal("%s", qPrintable(result.message));
                   },
                   {});
    });
}

double backUp(BackupType type) {
    return run([type](DatabaseHelper &helper) {
        return BackupManager::createBackup(helper, "measured", "Shop", type);
    });
}

QString newestBackup() {
    return BackupManager::getBackupList("measured").first().path;
}

void databaseBackup(benchmark::State &state) {
    QString file;
    onFile([&](Database &db) { file = db.path(); });
    const auto copy = [&] {
        const double seconds = secondsOf([&] {
            if (!QFile::copy(file, file + ".copy"))
                qFatal("The file can't be copied.");
        });
        // Stays outside the timed part, and has to happen: QFile::copy doesn't overwrite, so a
        // copy left behind would end the next run.
        QFile::remove(file + ".copy");
        return seconds;
    };
    measureInTurns(state, copy, [] {
        // The longest hold that backUp answers is dropped here, as only the whole time can be
        // compared with the copy.
        const double seconds = secondsOf([] { backUp(BackupType::database); });
        BackupManager::deleteBackup(newestBackup());
        return seconds;
    });
}

void jsonBackupAndRestore(benchmark::State &state) {
    for (auto _ : state) {
        const double before = peakMegabytes();
        // One run gives two figures: the inner assignment keeps the hold in milliseconds, 0.02 s
        // as 20, while secondsOf times the whole job around it.
        state.counters["backup_s"] =
            secondsOf([&] { state.counters["held_ms"] = 1000 * backUp(BackupType::json); });
        state.counters["backup_MB"] = peakMegabytes() - before;
        const QString path = newestBackup();
        state.counters["file_MB"] = double(QFile(path).size()) / 1e6;
        state.counters["restore_s"] = secondsOf([&] {
            run([path](DatabaseHelper &helper) { return BackupManager::restoreBackup(helper, path); });
        });
        state.counters["both_MB"] = peakMegabytes() - before;
    }
}

// First, while the most that the process has held is still small.
BENCHMARK(jsonBackupAndRestore)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK(databaseBackup)->Apply(fewRuns);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 100'000}, argc, argv);
}
