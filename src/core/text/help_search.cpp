#include "core/text/help_search.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

QList<HelpEntry> helpEntriesFrom(const QByteArray &json) {
    QList<HelpEntry> entries;
    for (const QJsonValue value : QJsonDocument::fromJson(json).array())
        entries.append({value["title"].toString(), value["text"].toString(),
                        value["keywords"].toVariant().toStringList()});
    return entries;
}

QList<HelpEntry> searchHelp(QList<HelpEntry> entries, const QString &typed) {
    // Questions are typed with their marks.
    static const QRegularExpression between(R"([\s?!,"]+)");
    const QStringList words = typed.split(between, Qt::SkipEmptyParts);
    const auto hits = [&words](const QString &text) {
        return std::ranges::count_if(
            words, [&](const QString &word) { return text.contains(word, Qt::CaseInsensitive); });
    };
    entries.removeIf([&](const HelpEntry &entry) {
        return hits(entry.title + ' ' + entry.text + ' ' + entry.keywords.join(' ')) < words.size();
    });
    std::ranges::stable_sort(entries, std::greater(), [&](const HelpEntry &entry) {
        return std::pair(hits(entry.title), hits(entry.keywords.join(' ')));
    });
    return entries;
}
