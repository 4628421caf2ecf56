#pragma once

#include "core/company/setting_texts.h"

/// The settings that shape new documents: which there are, and what Save makes of them.
namespace InvoiceSettings {

const QList<SettingRow> &rows();

/// The starting number is locked once a document has a number.
SettingTexts read(Database &db, const QList<SettingRow> &which = rows());
/// Leaves the starting number alone when that has happened meanwhile.
void store(Database &db, SettingTexts values);

/// The details of products that documents print in columns of their own, by their keys.
QStringList printedDetails(const QString &text);
QString printedDetailsText(const QStringList &printed);

QList<CustomFieldDef> fieldDefs(const QString &text);
QString fieldDefsText(const QList<CustomFieldDef> &definitions);

} // namespace InvoiceSettings
