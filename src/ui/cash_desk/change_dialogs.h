#pragma once

#include "ui/cash_desk/cash_texts.h"

class QWidget;

/// The versions of one entry: the present one, then the one before each change.
void showEntryHistory(QWidget *asker, const QString &entryId, const QString &userId, const CashMoney &money);

/// Every edit and deletion of the ledger, the newest first.
void showChangeLog(QWidget *asker, const QString &userId, const CashMoney &money);
