#pragma once

#include "core/exchange/csv_import.h"
#include "ui/widgets/overlays/page_work.h"

/// One kind of import: its texts, its format and its check.
struct CsvImport {
    QString title;
    QString chooseTitle;
    QString progressTitle;
    QString duplicatesNote;
    QString skippedNote;
    QString duplicatesHeading;
    QString (AppLocalizations::*willImport)(const int &) const;
    QString (AppLocalizations::*imported)(const int &) const;
    QString sampleName;
    QByteArray (*sampleFile)();
    CsvFormat format;
    std::function<ImportPlan(Database &, const CsvTable &)> check;
};

/// Explains the columns, lets the user choose a file, shows what it would change, and imports it in one
/// transaction.
void importCsv(const PageWork &work, const CsvImport &import);
