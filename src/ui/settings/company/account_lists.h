#pragma once

#include "core/records/company_info.h"
#include "core/records/payment_details.h"
#include "ui/session/state/cell.h"

class QWidget;
class TextField;

/// Editable lists of accounts. They write to the list that they are given, which must outlive them.
QWidget *upiIdList(QList<UpiEntry> &ids);
QWidget *bankAccountList(QList<BankAccount> &accounts, Cell<bool> &withIban);
/// A field for one of the company's own numbers.
TextField *companyNumberField(CompanyInfo &company, QString CompanyInfo::*number, const QString &label,
                              int limit);
/// Shows an error at each of these numbers in `part` that can't be stored; true if there are none.
bool areAccountsRight(QWidget *part);
