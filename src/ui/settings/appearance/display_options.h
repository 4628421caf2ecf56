#pragma once

class QWidget;
class SettingControls;

/// Options for the content of documents. Each is visible only for templates that print it.
QWidget *displayOptions(SettingControls &controls);
