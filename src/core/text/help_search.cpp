/*
 * Loads help entries from JSON, then narrows and ranks them by the words of a typed question. The
 * question is cut into words first, entries that lack one of them are dropped, and the rest are
 * sorted by where the words occur. Words match inside longer ones, so "tax" also finds "taxes".
 */
#include "core/text/help_search.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

namespace {

/// Without the marks and the small words that make a question of them, unless nothing else was typed.
QStringList wordsOf(const QString &typed) {
    static const QRegularExpression between(R"([\s?!.,"]+)");
    static const QStringList small =
        QString("a an are can change do does find for how i in is it me my of on please "
                "set the this to want what where which why")
            .split(' ');
    const QStringList all = typed.split(between, Qt::SkipEmptyParts);
    QStringList words = all;
    words.removeIf([](const QString &word) { return small.contains(word, Qt::CaseInsensitive); });
    // "how do i" would leave nothing to search for, so its words are all kept.
    return words.isEmpty() ? all : words;
}

} // namespace

QList<HelpEntry> helpEntriesFrom(const QByteArray &json) {
    QList<HelpEntry> entries;
    // An element that lacks one of these fields still becomes an entry, with that part empty.
    for (const QJsonValue value : QJsonDocument::fromJson(json).array())
        entries.append({value["title"].toString(), value["text"].toString(),
                        value["keywords"].toVariant().toStringList()});
    return entries;
}

QList<HelpEntry> searchHelp(QList<HelpEntry> entries, const QString &typed) {
    const QStringList words = wordsOf(typed);
    const auto hits = [&words](const QString &text) {
        return std::ranges::count_if(
            words, [&](const QString &word) { return text.contains(word, Qt::CaseInsensitive); });
    };
    entries.removeIf([&](const HelpEntry &entry) {
        // The blanks keep a word from matching across the end of one part and the start of the
        // next. Without typed words 0 < 0 is false, and all entries stay.
        return hits(entry.title + ' ' + entry.text + ' ' + entry.keywords.join(' ')) < words.size();
    });
    // Pairs compare the title's hits before the keywords'. Entries equal in both keep the order
    // they came in.
    std::ranges::stable_sort(entries, std::greater(), [&](const HelpEntry &entry) {
        return std::pair(hits(entry.title), hits(entry.keywords.join(' ')));
    });
    return entries;
}
