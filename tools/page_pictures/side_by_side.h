#pragma once

#include <QStringList>

/// Runs the program once with each list of arguments, so many at a time, and answers the lists of the runs
/// that failed or didn't end.
QList<QStringList> runSideBySide(const QString &program, const QList<QStringList> &runs, int atOnce);
