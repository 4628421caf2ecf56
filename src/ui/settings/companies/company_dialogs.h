#pragma once

#include "core/company/company_registry_service.h"

class QWidget;

/// Each dialog stays open until its work has succeeded. Renaming and deleting are for the open company.

void showNewCompanyDialog(QWidget *asker, const QList<CompanyProfile> &companies);
void showRenameCompanyDialog(QWidget *asker, const QString &name, std::function<void()> renamed);
void showDeleteCompanyDialog(QWidget *asker, const QString &name);
