#pragma once

#include "ui/cash_desk/entry_form.h"

/// Opens the dialog for a new entry of this type, or for editing one.
void showEntryDialog(const CashDesk &desk, const QString &type,
                     const std::optional<CashLedgerEntry> &editing = {});
