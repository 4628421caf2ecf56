#pragma once

#include "core/company/company_registry_service.h"

class QWidget;

/// Each stays open with what was typed until its work is done. Renaming and deleting are for the open
/// company.

void showNewCompanyDialog(QWidget *asker, const QList<CompanyProfile> &companies);
void showRenameCompanyDialog(QWidget *asker, const QString &name, std::function<void()> renamed);
void showDeleteCompanyDialog(QWidget *asker, const QString &name);
