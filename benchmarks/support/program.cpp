/*
 * Runs benchmarks inside the real program: an application, a temporary data folder and a copy of a
 * sample company as the active file. The helpers drive it from outside an event loop: settle turns
 * events until no database job is left, onFile runs work as such a job, and longestGap times how
 * long events were held up.
 */
#include "support/program.h"

#include "core/storage/disk/folders.h"
#include "core/storage/jobs/ask.h"
#include "ui/theme/theme.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>
#include <QTimer>

#include <benchmark/benchmark.h>

int runBenchmarksIn(const SampleCompany &company, int argc, char **argv) {
    // Has to be set before QApplication is made, which picks its platform then. A value given by
    // the user is kept.
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    benchmark::Initialize(&argc, argv);
    const QTemporaryDir folder;
    const QApplication app(argc, argv);
    // Comes before activeDbPath is asked for, so that the benchmarks work in the temporary folder.
    Folders::setRoot(folder.path());
    Theme::install();
    copyKeptCompany(company, DatabaseJobs::helper().activeDbPath());
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}

void settle() {
    do {
        while (!DatabaseJobs::idle())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        // An answer may open a dialog, whose own answer starts the next job.
        for (int turn = 0; turn < 3; ++turn)
            QCoreApplication::processEvents();
    } while (!DatabaseJobs::idle());
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

void onFile(const std::function<void(Database &)> &work) {
    QObject asker;
    changeFile(
        &asker, [work](DatabaseHelper &helper) { work(helper.database()); }, [] {},
        [](const Failure &failure) { qFatal("%s", qPrintable(failure.text)); });
    // Waits for the job, so `asker` and whatever `work` refers to are still alive while it runs.
    settle();
}

double longestGap(const std::function<void()> &work) {
    QElapsedTimer clock;
    qint64 last = 0;
    qint64 longest = 0;
    QTimer beat;
    beat.setTimerType(Qt::PreciseTimer);
    // The timer beats every 5 ms, and a beat can't come while the thread is busy. If work blocks
    // for 80 ms, the next beat finds a gap of about 80 ms; with nothing blocking, the answer stays
    // near 0.005 seconds.
    const auto tick = [&] {
        const qint64 now = clock.nsecsElapsed();
        longest = std::max(longest, now - last);
        last = now;
    };
    QObject::connect(&beat, &QTimer::timeout, tick);
    clock.start();
    beat.start(5);
    work();
    settle();
    // Painting follows the answers.
    while (last < clock.nsecsElapsed() - 5'000'000)
        QCoreApplication::processEvents();
    // Counts the stretch since the last beat, which no further beat will measure.
    tick();
    return double(longest) / 1e9;
}
