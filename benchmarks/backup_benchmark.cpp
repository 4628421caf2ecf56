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

/// The most that the process has held so far, where the system tells it.
double peakMegabytes() {
    QFile status("/proc/self/status");
    if (!status.open(QIODevice::ReadOnly))
        return 0;
    const QString text = QString::fromLatin1(status.readAll());
    return text.section("VmHWM:", 1).simplified().section(' ', 0, 0).toDouble() / 1024;
}

void databaseBackup(benchmark::State &state) {
    QString file;
    onFile([&](Database &db) { file = db.path(); });
    double bestFloor = 1e9;
    double best = 1e9;
    for (auto _ : state) {
        bestFloor = std::min(bestFloor, secondsOf([&] {
                                 if (!QFile::copy(file, file + ".copy"))
                                     qFatal("The file can't be copied.");
                             }));
        QFile::remove(file + ".copy");
        const double seconds = secondsOf([] { backUp(BackupType::database); });
        BackupManager::deleteBackup(newestBackup());
        best = std::min(best, seconds);
        state.SetIterationTime(seconds);
    }
    state.counters["ratio"] = best / bestFloor;
}

void jsonBackupAndRestore(benchmark::State &state) {
    for (auto _ : state) {
        const double before = peakMegabytes();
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
