#pragma once

#include "core/company/setting_texts.h"

/// The settings for new documents: their list, and how they are read and stored.
namespace InvoiceSettings {

const QList<SettingRow> &rows();

/// The starting number is locked once a document has a number.
SettingTexts read(Database &db, const QList<SettingRow> &which = rows());
/// Doesn't change the starting number if a document has got a number since the settings were read.
void store(Database &db, SettingTexts values);

/// Conversion between the stored text and the keys of product details that are printed in columns of their
/// own.
QStringList printedDetails(const QString &text);
QString printedDetailsText(const QStringList &printed);

QList<CustomFieldDef> fieldDefs(const QString &text);
QString fieldDefsText(const QList<CustomFieldDef> &definitions);

} // namespace InvoiceSettings
