#pragma once

#include "core/storage/database.h"

#include <QDate>
#include <QMap>

/// What one day did to the cash desk.
struct DailyNet {
    /// By the ledger's own entries, with their fees.
    double cash = 0;
    double upiBank = 0;
    double fee = 0;
    int exchanges = 0;
    /// Payments of documents, from the desk's opening day on.
    double payCash = 0;
    double payUpi = 0;
};

namespace CashLedgerService {

/// By "yyyy-MM-dd"; a day on which nothing happened is missing. With a code, payments in other
/// currencies are left out.
QMap<QString, DailyNet> getDailyNet(Database &db, QDate from, QDate to,
                                    const std::optional<QString> &currencyCode = {});

} // namespace CashLedgerService
