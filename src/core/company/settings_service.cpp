/*
 * Reads and writes the settings table and works out the values that take more than one lookup or a
 * check: currency, UPI ids, custom fields, theme color and customer fields. Reading goes through
 * StoredSettings, which either queries the database for each key or, when made by `all`, answers
 * from a copy. Damaged custom fields count as none and a damaged color as no color, whereas
 * `setPdfThemeColor` refuses text it can't use. `getCustomFieldDefs` is a reader that also writes:
 * it stores the usual fields when there is no row.
 */
#include "core/company/settings_service.h"

#include "core/storage/failure.h"

#include <QRegularExpression>

namespace {

QList<CustomFieldDef> usualCustomFields() {
    const char *const labels[] = {"Delivery Note",    "Mode/Terms of Payment",    "Reference No. & Date",
                                  "Other References", "Buyer's Order No.",        "Buyer's Order Date",
                                  "Dispatch Doc No.", "Delivery Note Date",       "Dispatched Through",
                                  "Destination",      "Bill of Lading/LR-RR No.", "Motor Vehicle No.",
                                  "Terms of Delivery"};
    QList<CustomFieldDef> fields;
    for (const char *label : labels) {
        // Taken before the append, so the ids run from "cf-1" at place 0 to "cf-13" at place 12. A
        // label inserted in the middle would shift the ids of those after it.
        const int place = int(fields.size());
        fields.append({QString("cf-%1").arg(place + 1), label, place});
    }
    return fields;
}

/// Damaged definitions count as none.
QList<CustomFieldDef> customFieldsFrom(const QString &text) {
    return TextForm<QList<CustomFieldDef>>::read(text).value_or(QList<CustomFieldDef>());
}

std::optional<QString> colorIn(QString text) {
    static const QRegularExpression sixDigits(QRegularExpression::anchoredPattern("[0-9A-F]{6}"));
    text = text.trimmed().toUpper();
    // The sign is optional: "#1a2b3c" and "1a2b3c" both give "#1A2B3C". Just one is removed, so
    // "##1a2b3c" gives none, as does the short "#abc".
    if (const qsizetype sign = text.indexOf('#'); sign >= 0)
        text.remove(sign, 1);
    return sixDigits.match(text).hasMatch() ? std::optional('#' + text) : std::nullopt;
}

} // namespace

StoredSettings StoredSettings::all(Database &db) {
    StoredSettings all(db);
    Query rows = db.query("SELECT key, value FROM settings");
    while (rows.next())
        if (!rows.isNull(1))
            all.m_texts.insert(rows.get<QString>(0), rows.get<QString>(1));
    // From here on `text` answers from the map. The copy no longer needs the database and doesn't
    // see later changes.
    all.m_db = nullptr;
    return all;
}

std::optional<QString> StoredSettings::text(const char *key) const {
    if (m_db)
        return m_db->value<QString>("SELECT value FROM settings WHERE key = ?", key);
    const auto found = m_texts.constFind(key);
    // A key that is missing gives none, but one stored with an empty text gives that text;
    // `readCustomFieldDefs` depends on the difference.
    return found == m_texts.constEnd() ? std::nullopt : std::optional(*found);
}

namespace SettingsService {

void storeText(Database &db, const char *key, const QString &text) {
    // Takes the place of an older row only because keys are unique in the table.
    db.run("INSERT OR REPLACE INTO settings (key, value) VALUES (?, ?)", key, text);
}

CurrencyOption getCurrency(const StoredSettings &settings) {
    CurrencyOption currency = SupportedCurrencies::fromCode(getSetting(settings, SettingKey::currency));
    if (currency.code == "INR" && getSetting(settings, SettingKey::rupeeSymbol) == "symbol")
        currency.symbol = "₹";
    return currency;
}

QList<UpiEntry> getUpiIds(const StoredSettings &settings) {
    // The raw text decides, not the parsed list, so a stored "[]" stays an empty list and doesn't
    // bring the single id back.
    if (!settings.text(SettingKey::upiIds.key).value_or(QString()).isEmpty())
        return getSetting(settings, SettingKey::upiIds);
    const QString id = getSetting(settings, SettingKey::upiId).trimmed();
    return id.isEmpty() ? QList<UpiEntry>() : QList<UpiEntry>{{.id = id, .isDefault = true}};
}

// Tries the named id, then the default entry, then the first one. With "a" and a default "b"
// listed, naming "x" gives "b". An empty list gives an empty text.
QString upiIdFor(const QList<UpiEntry> &listed, const QString &named) {
    const QString id = named.trimmed();
    auto found = std::ranges::find(listed, id, [](const UpiEntry &entry) { return entry.id.trimmed(); });
    // An empty name is ruled out separately, since it would match an entry whose id is blank.
    if (id.isEmpty() || found == listed.end())
        found = std::ranges::find(listed, true, &UpiEntry::isDefault);
    return found == listed.end() ? listed.value(0).id : found->id;
}

QList<CustomFieldDef> getCustomFieldDefs(Database &db) {
    const QList<CustomFieldDef> fields = readCustomFieldDefs(db);
    // Only a missing row is filled. Damaged text stays in the table, although it is returned as no
    // fields.
    if (!StoredSettings(db).text(SettingKey::customFieldDefs.key))
        setSetting(db, SettingKey::customFieldDefs, fields);
    return fields;
}

QList<CustomFieldDef> readCustomFieldDefs(const StoredSettings &settings) {
    const std::optional<QString> text = settings.text(SettingKey::customFieldDefs.key);
    // A stored empty list is respected, so a company that removed all its fields doesn't get the
    // usual ones back.
    return text ? customFieldsFrom(*text) : usualCustomFields();
}

QList<CustomFieldDef> getCustomerCustomFieldDefs(const StoredSettings &settings) {
    return customFieldsFrom(settings.text(SettingKey::customerCustomFieldDefs.key).value_or(QString()));
}

QString normalizePdfThemeColor(const QString &text) {
    if (const std::optional<QString> color = colorIn(text))
        return *color;
    throw Refusal("PDF theme color must be a 6-digit hex value.");
}

std::optional<QString> getPdfThemeColor(const StoredSettings &settings) {
    return colorIn(getSetting(settings, SettingKey::pdfThemeColor));
}

void setPdfThemeColor(Database &db, const QString &color) {
    setSetting(db, SettingKey::pdfThemeColor, normalizePdfThemeColor(color));
}

void clearPdfThemeColor(Database &db) {
    // Removes the row instead of storing an empty text, which puts the setting back to its initial
    // state.
    db.run("DELETE FROM settings WHERE key = ?", SettingKey::pdfThemeColor.key);
}

} // namespace SettingsService

// Reads ten settings, so passing a copy made by `all` spares separate queries.
CustomerFieldSettings CustomerFieldSettings::load(const StoredSettings &settings) {
    const auto isOn = [&settings](const Setting<bool> &setting) {
        return SettingsService::getSetting(settings, setting);
    };
    CustomerFieldSettings fields{
        .ageEnabled = isOn(SettingKey::customerAgeEnabled),
        .dobEnabled = isOn(SettingKey::customerDobEnabled),
        .genderEnabled = isOn(SettingKey::customerGenderEnabled),
        .shippingEnabled = isOn(SettingKey::shippingAddressEnabled),
        .customFieldsEnabled = isOn(SettingKey::customerCustomFieldsEnabled),
        .customDefs = SettingsService::getCustomerCustomFieldDefs(settings),
        .showAgeInPdf = isOn(SettingKey::showCustomerAgeInPdf),
        .showDobInPdf = isOn(SettingKey::showCustomerDobInPdf),
        .showGenderInPdf = isOn(SettingKey::showCustomerGenderInPdf),
        .showShipToInPdf = isOn(SettingKey::showShipToInPdf),
    };
    // The definitions arrive in stored order. A stable sort keeps that order among those with an
    // equal `sortOrder`.
    std::ranges::stable_sort(fields.customDefs, {}, &CustomFieldDef::sortOrder);
    return fields;
}
