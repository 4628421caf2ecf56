#pragma once

#include "core/company/settings_service.h"
#include "core/exchange/csv_import.h"
#include "core/records/customer.h"
#include "core/text/app_localizations.h"

namespace CustomerCsv {

using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;
using Settings = CustomerFieldSettings;

struct Column {
    QString header;
    Message help;
    /// None for what every export has.
    bool Settings::*group;
    std::function<QString(const Customer &)> write;
    std::function<CellFault(Customer &, const QString &cell)> read;
    /// In the file that is read.
    int place = -1;

    bool isInUse(const Settings &settings) const { return !group || settings.*group; }
};

/// Whom each row of a file would replace, if anybody.
QList<std::optional<Customer>> matchesOf(Database &db, const CsvTable &table, const QList<Column> &columns);

} // namespace CustomerCsv
