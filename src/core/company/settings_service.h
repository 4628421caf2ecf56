#pragma once

#include "core/company/setting_key.h"
#include "core/text/numbers.h"
#include "core/text/supported_currencies.h"

#include <QHash>

/// Where settings are read: one by one in the open file, or among all of its texts for those who need many.
class StoredSettings {
public:
    /// Not explicit, so that functions which read settings take the open file as it is.
    StoredSettings(Database &db) : m_db(&db) {}

    static StoredSettings all(Database &db);

    /// None when the setting was never stored.
    std::optional<QString> text(const char *key) const;

private:
    Database *m_db;
    QHash<QString, QString> m_texts;
};

/// The preferences of a company, one text for each key in its own file:
///
///     SettingsService::getSetting(db, SettingKey::showPhone)
///     SettingsService::setSetting(db, SettingKey::showPhone, false)
namespace SettingsService {

void storeText(Database &db, const char *key, const QString &text);

/// A text that doesn't fit a number or a choice counts as none. Damaged lists throw: a page that took them
/// for empty would store them so.
template <class T>
T getSetting(const StoredSettings &settings, const Setting<T> &setting) {
    const std::optional<QString> text = settings.text(setting.key);
    if constexpr (std::is_same_v<T, QString>) {
        return text ? *text : setting.initial;
    } else if constexpr (std::is_same_v<T, bool>) {
        return setting.initial ? text != "false" : text == "true";
    } else if constexpr (std::is_same_v<T, double>) {
        return Numbers::parse(text.value_or(QString())).value_or(setting.initial);
    } else if constexpr (std::is_same_v<T, qint64>) {
        return Numbers::parseWhole(text.value_or(QString())).value_or(setting.initial);
    } else if constexpr (std::is_enum_v<T>) {
        return TextForm<T>::read(text.value_or(QString())).value_or(setting.initial);
    } else {
        if (!text || text->isEmpty())
            return {};
        if (std::optional<T> value = TextForm<T>::read(*text))
            return std::move(*value);
        throw std::runtime_error(std::string("The setting \"") + setting.key + "\" can't be read.");
    }
}

template <class T>
void setSetting(Database &db, const Setting<T> &setting, const std::type_identity_t<T> &value) {
    if constexpr (std::is_same_v<T, QString>)
        storeText(db, setting.key, value);
    else if constexpr (std::is_same_v<T, bool>)
        storeText(db, setting.key, value ? "true" : "false");
    else if constexpr (std::is_same_v<T, double>)
        storeText(db, setting.key, Numbers::toText(value));
    else if constexpr (std::is_same_v<T, qint64>)
        storeText(db, setting.key, QString::number(value));
    else
        storeText(db, setting.key, TextForm<T>::write(value));
}

/// The company's currency; the rupee with the sign that the company chose for it.
CurrencyOption getCurrency(const StoredSettings &settings);

/// Older companies have a single id under another key.
QList<UpiEntry> getUpiIds(const StoredSettings &settings);
/// The one that a document names, or the default if the company doesn't list that any more.
QString upiIdFor(const QList<UpiEntry> &listed, const QString &named);

/// The fields of documents. The first call stores the 13 usual ones, so it belongs into a `change`.
QList<CustomFieldDef> getCustomFieldDefs(Database &db);
/// The same fields, for those who only read.
QList<CustomFieldDef> readCustomFieldDefs(const StoredSettings &settings);
QList<CustomFieldDef> getCustomerCustomFieldDefs(const StoredSettings &settings);

/// "#RRGGBB"; refuses a text that names no colour.
QString normalizePdfThemeColor(const QString &text);
/// None when documents keep the colour of their template.
std::optional<QString> getPdfThemeColor(const StoredSettings &settings);
void setPdfThemeColor(Database &db, const QString &color);
void clearPdfThemeColor(Database &db);

} // namespace SettingsService

/// Which details of customers the forms ask for and the documents print.
struct CustomerFieldSettings {
    bool ageEnabled = false;
    bool dobEnabled = false;
    bool genderEnabled = false;
    bool shippingEnabled = false;
    bool customFieldsEnabled = false;
    /// In their order.
    QList<CustomFieldDef> customDefs;
    bool showAgeInPdf = true;
    bool showDobInPdf = true;
    bool showGenderInPdf = true;
    bool showShipToInPdf = true;

    static CustomerFieldSettings load(const StoredSettings &settings);

    /// Whether forms have anything to ask for.
    bool any() const {
        return ageEnabled || dobEnabled || genderEnabled || shippingEnabled ||
               (customFieldsEnabled && !customDefs.isEmpty());
    }
};
