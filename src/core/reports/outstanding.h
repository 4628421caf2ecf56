#pragma once

#include "core/storage/database.h"

#include <QHash>
#include <QStringList>

/// What the list of customers shows of their invoices.
namespace ReportService {

/// The codes on final invoices, void ones too, from A to Z.
QStringList getInvoiceCurrencies(Database &db);

/// What each customer still owes, by `CustomerIdentity::key`; who owes nothing is missing. Without a code all
/// currencies are added up.
QHash<QString, double> getOutstandingByCustomer(Database &db, const std::optional<QString> &currencyCode);

} // namespace ReportService
