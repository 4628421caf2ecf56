#pragma once

#include <QString>

#include <functional>

class QWidget;

/// How a file is offered to its user, and what they are told about it.
struct FileToSave {
    /// Of the system's dialog.
    QString title;
    QString suggestedName;
    /// Without its point: "pdf".
    QString extension;
    /// "Saved: " and the path, where none is given.
    std::function<QString(const QString &path)> savedMessage = {};
    /// Until its "OK" is pressed.
    bool messageStays = false;
    /// As a success; plain otherwise.
    bool green = false;
    /// The red message; the reason alone where none is given.
    std::function<QString(const QString &reason)> failedMessage = {};
    /// In the system's program for it. A file that can't be opened is saved all the same.
    bool opens = false;
    /// When the dialog can't open, the file goes to the documents folder instead of failing.
    bool fallsBackToDocuments = false;
    std::function<void(const QString &path)> saved = {};
};

/// Asks for the path, writes the bytes whole and says so. `bytes` runs on another thread and may throw.
void saveFile(QWidget *context, const FileToSave &file, std::function<QByteArray()> bytes);

/// The first and the last step of `saveFile`, for what is written piece by piece.
void askWhereToSave(QWidget *context, const FileToSave &file, std::function<void(const QString &path)> write);
void announceSaved(QWidget *context, const FileToSave &file, const QString &path);
