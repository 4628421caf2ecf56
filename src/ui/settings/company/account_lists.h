#pragma once

#include "core/records/payment_details.h"
#include "ui/session/state/cell.h"

class QWidget;

/// Editable lists of accounts. They write to the list that they are given, which must outlive them.
QWidget *upiIdList(QList<UpiEntry> &ids);
QWidget *bankAccountList(QList<BankAccount> &accounts, Cell<bool> &withIban);
/// Shows an error at each account in `part` that can't be stored; true if there are none.
bool areAccountsRight(QWidget *part);
