#pragma once

#include "core/records/payment_details.h"
#include "ui/session/state/cell.h"

class QWidget;

/// Lines to add, fill, star and remove. They change the list that they are given, which must outlive them.
QWidget *upiIdList(QList<UpiEntry> &ids);
QWidget *bankAccountList(QList<BankAccount> &accounts, Cell<bool> &withIban);
/// Says at the fields of the list why an account can't be stored. True when all can.
bool areBankAccountsRight(QWidget *list);
