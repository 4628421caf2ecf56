/*
 * Runs one program many times through a thread pool of its own. Each pooled task waits for its
 * process, and only the failing argument lists are collected, in the order in which the failures
 * come in.
 */
#include "side_by_side.h"

#include <QMutex>
#include <QProcess>
#include <QThreadPool>

namespace {

constexpr int longestRunMs = 120'000;

bool succeeds(const QString &program, const QStringList &arguments) {
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    process.start(program, arguments);
    return process.waitForFinished(longestRunMs) && process.exitStatus() == QProcess::NormalExit &&
           process.exitCode() == 0;
}

} // namespace

QList<QStringList> runSideBySide(const QString &program, const QList<QStringList> &runs, int atOnce) {
    QList<QStringList> failed;
    QMutex mutex;
    QThreadPool pool;
    pool.setMaxThreadCount(atOnce);
    for (const QStringList &arguments : runs)
        pool.start([&] {
            // The tasks borrow the caller's lists by reference, which holds because waitForDone()
            // keeps this function from returning before they end.
            if (succeeds(program, arguments))
                return;
            const QMutexLocker locked(&mutex);
            failed.append(arguments);
        });
    pool.waitForDone();
    return failed;
}
