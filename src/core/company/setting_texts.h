#pragma once

#include "core/company/settings_service.h"
#include "core/text/typed_numbers.h"

/// Stands for a setting of any type.
struct SettingName {
    template <class T>
    constexpr SettingName(const Setting<T> &setting) : key(setting.key) {}

    const char *key;
};

/// How a page shows one setting, and what its Save makes of it.
struct SettingRow {
    /// The text to store; none leaves the stored one alone.
    using Saved = std::optional<QString> (*)(const QString &shown);

    const char *key;
    /// While nothing is stored.
    QString initial = {};
    /// For the few that don't show their stored text as it is.
    std::function<QString(const StoredSettings &)> read = {};
    /// Without one, the text is stored as it is shown.
    Saved saved = nullptr;
    /// How many characters can be typed; 0 for any number.
    int limit = 0;
    /// For numbers: which can be typed. Save stores `initial` for an empty field, unless a number is
    /// required, and leaves the stored one alone when there is any other text.
    std::optional<TypedNumbers::Limits> numbers = {};

    static std::optional<QString> unlessEmpty(const QString &shown);

    static SettingRow flag(const Setting<bool> &setting);
    static SettingRow text(const Setting<QString> &setting, int limit = 0, Saved saved = nullptr);

    /// A stored text that can't be read gives way to the initial number.
    template <class Number>
    static SettingRow number(const Setting<Number> &setting, const TypedNumbers::Limits &limits) {
        return {.key = setting.key,
                .initial = shownNumber(setting.initial),
                .read =
                    [setting](const StoredSettings &stored) {
                        return shownNumber(SettingsService::getSetting(stored, setting));
                    },
                .numbers = limits};
    }

    /// A stored text that names no choice is kept.
    template <class Enum>
    static SettingRow choice(const Setting<Enum> &setting) {
        return {setting.key, toStoredText(setting.initial)};
    }

    /// A stored text that names no choice gives way to the initial one.
    template <class Enum>
    static SettingRow knownChoice(const Setting<Enum> &setting) {
        return {setting.key, toStoredText(setting.initial), [setting](const StoredSettings &stored) {
                    return toStoredText(SettingsService::getSetting(stored, setting));
                }};
    }

    /// Save leaves it alone: it is stored by other means.
    SettingRow notSaved() const;

    /// What Save makes of the shown text.
    std::optional<QString> textToStore(const QString &shown) const;

private:
    static QString shownNumber(double number);
};

/// A page's copy of its settings, each as a text.
class SettingTexts {
public:
    SettingTexts() = default;
    /// As a new company has them.
    explicit SettingTexts(const QList<SettingRow> &rows);
    SettingTexts(const QList<SettingRow> &rows, const StoredSettings &stored);

    QString text(SettingName setting) const { return m_texts.value(setting.key); }

    bool isOn(SettingName setting) const { return text(setting) == "true"; }

    template <class Enum>
    Enum choice(const Setting<Enum> &setting) const {
        return fromStoredText<Enum>(text(setting)).value_or(setting.initial);
    }

    void set(SettingName setting, const QString &text) {
        // Without a row, Save wouldn't store it.
        Q_ASSERT(m_texts.contains(setting.key));
        m_texts[setting.key] = text;
    }

    SettingRow row(SettingName setting) const;

    /// Save leaves it alone from now on.
    void lock(SettingName setting);
    bool isLocked(SettingName setting) const { return m_locked.contains(setting.key); }

    void store(Database &db) const;

    bool operator==(const SettingTexts &other) const { return m_texts == other.m_texts; }

private:
    QList<SettingRow> m_rows;
    QHash<QString, QString> m_texts;
    QStringList m_locked;
};

inline QString flagText(bool on) {
    return on ? "true" : "false";
}
