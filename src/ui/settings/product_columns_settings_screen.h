#pragma once

#include "core/records/product_columns_config.h"
#include "core/storage/action_guard.h"
#include "core/storage/loader.h"

#include <QWidget>

class Button;
class SwitchRow;

/// Where an administrator chooses which product fields the company uses. Nothing is stored before Save.
class ProductColumnsSettingsScreen : public QWidget {
    Q_OBJECT

public:
    ProductColumnsSettingsScreen();

private:
    struct Entry {
        bool ProductColumnsConfig::*field;
        SwitchRow *row;
    };

    QWidget *buildCard();
    QWidget *buildDetails();
    void add(QBoxLayout *rows, bool ProductColumnsConfig::*field, SwitchRow *row);
    void showConfig(const ProductColumnsConfig &config);
    void save();

    Loader m_loader;
    ActionGuard m_saving;
    ProductColumnsConfig m_config;
    QList<Entry> m_entries;
    QWidget *m_details;
    Button *m_save;
};
