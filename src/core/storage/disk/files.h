#pragma once

#include <QDateTime>
#include <QFileInfo>

#include <functional>
#include <stdexcept>

/// What the system refused, after the name of the file.
class FileError : public std::runtime_error {
public:
    FileError(const QString &path, const QString &reason);
};

/// Files that are there whole or as they were before, also when the disk is full, the program is killed or
/// the power fails. What was reported as done survives all of these. Every failure is a `FileError`.
namespace Files {

/// `write` fills a file beside the path, which then takes its place.
void write(const QString &path, const std::function<void(QIODevice &)> &write);
void write(const QString &path, const QByteArray &bytes);
/// The copy has the permissions of what it replaces, never those of its source.
void copy(const QString &from, const QString &to);
/// Of a file that is open for reading, and stays so.
void copy(QFile &from, const QString &to);
/// Replaces what is at `to` in one step.
void rename(const QString &from, const QString &to);
/// Tells why Windows has refused to replace or remove a file. The others let a file go that is open, and
/// don't answer this.
bool isOpenElsewhere(const QString &path);

/// With its parents. Answers the path.
QString ensureDirectory(const QString &path);

/// On the wall clock, like all points in time.
QDateTime modified(const QFileInfo &file);

} // namespace Files
