#pragma once

#include "core/records/product_columns_config.h"
#include "ui/settings/settings_form.h"

class SwitchRow;

/// Where an administrator chooses which product fields the company uses. Nothing is stored before Save.
class ProductColumnsSettingsScreen : public SettingsForm {
    Q_OBJECT

public:
    /// The back arrow is for a page that was opened on top of another one.
    enum class WayBack { Arrow, None };

    explicit ProductColumnsSettingsScreen(WayBack wayBack = WayBack::Arrow);

private:
    QWidget *buildContent();
    QWidget *buildCard();
    QWidget *buildDetails();
    void add(QBoxLayout *rows, bool ProductColumnsConfig::*field, SwitchRow *row);
    void save();

    ProductColumnsConfig m_config;
    QWidget *m_details = nullptr;
};
