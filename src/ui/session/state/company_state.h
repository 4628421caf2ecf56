#pragma once

#include "core/storage/jobs/database_helper.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "ui/session/state/state_cells.h"

class QWidget;

/// The open company's settings that concern the whole program.
struct CompanyState {
    ThemeMode themeMode = ThemeMode::system;
    QString language;
    bool reduceMotion = false;
    bool successSound = false;
    bool enablePurchaseBillsAndSuppliers = false;
    AmountSeparator amountSeparator = AmountSeparator::none;
    QString datePattern = "dd/MM/yyyy";
    QString windowTitle = "Quorvanite";

    static CompanyState read(Database &db);
    void apply(QWidget *window) const;
};

/// For `changeFile`. Gives the defaults if the settings can't be read, so that one can still sign in.
CompanyState readCompanyState(DatabaseHelper &helper);
/// Opens the file of another company; after a failure the former one is still open.
CompanyState switchCompany(DatabaseHelper &helper, const QString &id);

ThemeMode themeModeFromText(const QString &text);

/// Shows the company's name when there is more than one.
void refreshWindowTitle(QWidget *widget);
