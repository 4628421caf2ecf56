/*
 * Moves settings between the database and an editing page as plain texts. The constructors fill
 * one text for each row, from its initial value or from what is stored, and `store` sends each
 * through `textToStore` and writes the outcome. Locked settings, and those for which `textToStore`
 * gives none, keep what the database holds.
 */
#include "core/company/setting_texts.h"

#include <QLocale>

// Used as `saved`, it makes an emptied field leave the stored text alone.
std::optional<QString> SettingRow::unlessEmpty(const QString &shown) {
    return shown.isEmpty() ? std::nullopt : std::optional(shown);
}

SettingRow SettingRow::flag(const Setting<bool> &setting) {
    // The lambda copies the setting, because the row may outlive the reference.
    return {setting.key, flagText(setting.initial), [setting](const StoredSettings &stored) {
                return flagText(SettingsService::getSetting(stored, setting));
            }};
}

SettingRow SettingRow::text(const Setting<QString> &setting, int limit, Saved saved) {
    return {.key = setting.key, .initial = setting.initial, .saved = saved, .limit = limit};
}

SettingRow SettingRow::notSaved() const {
    SettingRow row = *this;
    row.saved = [](const QString &) { return std::optional<QString>(); };
    return row;
}

std::optional<QString> SettingRow::textToStore(const QString &shown) const {
    // `saved` is asked before `numbers`, which is why `notSaved` also works on a row for a number.
    if (saved || !numbers)
        return saved ? saved(shown) : shown;
    if (shown.trimmed().isEmpty() && !numbers->isRequired)
        return initial;
    const std::optional<double> number = TypedNumbers::read(shown, numbers->kind);
    if (!number || !TypedNumbers::problemOf(shown, *numbers).isEmpty())
        return std::nullopt;
    return numbers->decimals == 0 ? shownNumber(*number) : Numbers::toText(*number);
}

QString SettingRow::shownNumber(double number) {
    // Gives "18" for 18.0 and "0.12" for 0.12, without an exponent.
    return QString::number(number, 'f', QLocale::FloatingPointShortest);
}

SettingTexts::SettingTexts(const QList<SettingRow> &rows) : m_rows(rows) {
    for (const SettingRow &row : rows)
        m_texts.insert(row.key, row.initial);
}

SettingTexts::SettingTexts(const QList<SettingRow> &rows, const StoredSettings &stored) : m_rows(rows) {
    for (const SettingRow &row : rows)
        m_texts.insert(row.key, row.read ? row.read(stored) : stored.text(row.key).value_or(row.initial));
}

SettingRow SettingTexts::row(SettingName setting) const {
    for (const SettingRow &row : m_rows)
        if (qstrcmp(row.key, setting.key) == 0)
            return row;
    // An unknown setting gets a row whose key is a null pointer.
    return {};
}

void SettingTexts::lock(SettingName setting) {
    m_locked.append(setting.key);
}

void SettingTexts::store(Database &db) const {
    for (const SettingRow &row : m_rows) {
        const std::optional<QString> text = row.textToStore(m_texts.value(row.key));
        if (text && !m_locked.contains(row.key))
            SettingsService::storeText(db, row.key, *text);
    }
}
