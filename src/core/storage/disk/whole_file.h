#pragma once

#include <QByteArray>
#include <QString>

/// Replaces the file as a whole, or throws with the system's reason and leaves it as it was.
void writeWholeFile(const QString &path, const QByteArray &bytes);
