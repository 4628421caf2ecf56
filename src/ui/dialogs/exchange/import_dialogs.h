#pragma once

#include "ui/dialogs/exchange/import_flow.h"

/// The two dialogs of an import. Each closes before it calls its callback.
void showImportHelp(QWidget *page, const CsvImport &import, std::function<void()> saveSample,
                    std::function<void()> chooseFile);
void showImportPreview(QWidget *page, const CsvImport &import, const ImportPlan &plan,
                       std::function<void(const QList<bool> &overwrite)> write);
