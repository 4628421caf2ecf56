#pragma once

#include <QString>

#include <functional>

class QWidget;

/// How a file is offered to its user, and what they are told about it.
struct FileToSave {
    /// The title of the system's file dialog.
    QString title;
    QString suggestedName;
    /// Without the dot: "pdf".
    QString extension;
    /// The message after saving; by default "Saved: " and the path.
    std::function<QString(const QString &path)> savedMessage = {};
    /// The message stays until its "OK" is pressed.
    bool messageStays = false;
    /// A green success message in place of a plain one.
    bool green = false;
    /// The error message; by default the reason alone.
    std::function<QString(const QString &reason)> failedMessage = {};
    /// Opens the saved file in the system's program for it. It counts as saved even if that fails.
    bool opens = false;
    /// When the dialog can't open, the file goes to the documents folder instead of failing.
    bool fallsBackToDocuments = false;
    std::function<void(const QString &path)> saved = {};
};

/// Asks for the path, writes the file (all of it or nothing) and shows the message. `bytes` runs on another
/// thread and may throw.
void saveFile(QWidget *context, const FileToSave &file, std::function<QByteArray()> bytes);

/// The first and the last step of `saveFile`, for files that are written piece by piece.
void askWhereToSave(QWidget *context, const FileToSave &file, std::function<void(const QString &path)> write);
void announceSaved(QWidget *context, const FileToSave &file, const QString &path);
