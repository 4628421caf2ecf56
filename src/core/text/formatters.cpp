#include "core/text/formatters.h"

#include "core/text/app_localizations.h"

#include <QLocale>

namespace {

QString sharedDatePattern = "dd/MM/yyyy";

} // namespace

QString AppFormatters::datePattern() {
    return sharedDatePattern;
}

void AppFormatters::setDatePattern(const QString &pattern) {
    sharedDatePattern = pattern;
}

QString AppFormatters::formatShortDate(const std::optional<QDateTime> &date, const QString &pattern,
                                       const QString &language) {
    if (!date)
        return "-";
    const QLocale locale(language.isEmpty() ? AppLocalizations::of().localeName : language);
    return withPlainDigits(locale.toString(*date, pattern));
}

QString AppFormatters::dayPattern() {
    static const QHash<QString, QString> patterns{
        {"en", "MMM d, yyyy"}, {"zh", "yyyy年M月d日"}, {"bo", "yyyy-MM-dd"}, {"ne", "yyyy MMM d"}};
    return patterns.value(AppLocalizations::of().localeName, "d MMM yyyy");
}

QString AppFormatters::monthPattern() {
    // In these two, a month followed by two figures reads as a day.
    return QStringList{"zh", "bo"}.contains(AppLocalizations::of().localeName) ? "yyyy-MM" : "MMM yy";
}

QString StringLimit::limit(const QString &text) {
    constexpr int longest = 15;
    if (text.size() <= longest)
        return text;
    // A character beyond the first 65,536 takes two places and is never cut in half.
    return text.left(text[longest - 1].isHighSurrogate() ? longest - 1 : longest) + "...";
}
