#pragma once

#include "ui/settings/invoices/custom_field_defs_editor.h"
#include "ui/settings/setting_controls.h"

/// Functions that create the widgets of each section, from top to bottom.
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

/// These are also used in the first run.
QWidget *startingNumberField(SettingControls &controls);
QWidget *leadingZerosSwitch(SettingControls &controls);
QWidget *taxRateField(SettingControls &controls);

} // namespace InvoiceSections
