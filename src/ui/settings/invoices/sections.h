#pragma once

#include "ui/settings/invoices/custom_field_defs_editor.h"
#include "ui/settings/setting_controls.h"

/// The sections of the invoice settings. Each answers with its parts from top to bottom.
namespace InvoiceSections {

using Parts = QList<QWidget *>;

Parts general(SettingControls &controls);
Parts branding(SettingControls &controls);
Parts tax(SettingControls &controls);
Parts items(SettingControls &controls);
Parts customer(SettingControls &controls);
Parts columns(SettingControls &controls);
Parts customFields(SettingControls &controls);

QWidget *definitionsEditor(SettingControls &controls, SettingName setting,
                           const CustomFieldDefsEditor::Options &options);

/// The first run asks for these too.
QWidget *startingNumberField(SettingControls &controls);
QWidget *leadingZerosSwitch(SettingControls &controls);
QWidget *taxRateField(SettingControls &controls);

} // namespace InvoiceSections
