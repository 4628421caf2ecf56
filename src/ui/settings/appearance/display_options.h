#pragma once

class QWidget;
class SettingControls;

/// What can be set for a template; each option shows with the templates that print it.
QWidget *displayOptions(SettingControls &controls);
