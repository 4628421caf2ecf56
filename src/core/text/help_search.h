#pragma once

#include <QStringList>

/// An answer to a question, or the way to a setting.
struct HelpEntry {
    QString title;
    QString text;
    QStringList keywords;
};

/// From a JSON list of objects; what isn't one gives none.
QList<HelpEntry> helpEntriesFrom(const QByteArray &json);

/// The entries in whose title, text and keywords every typed word occurs, letter case and words like "how"
/// aside. Those with more of the words in their title come first, then those with more among their keywords.
QList<HelpEntry> searchHelp(QList<HelpEntry> entries, const QString &typed);
