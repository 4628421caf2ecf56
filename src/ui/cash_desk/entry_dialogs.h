#pragma once

#include "ui/cash_desk/entry_form.h"

/// Opens the dialog that records an entry of this type, or corrects one.
void showEntryDialog(const CashDesk &desk, const QString &type,
                     const std::optional<CashLedgerEntry> &editing = {});
