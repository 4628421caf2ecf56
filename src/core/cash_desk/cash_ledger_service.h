#pragma once

#include "core/cash_desk/cash_entries.h"
#include "core/storage/failure.h"

#include <cmath>

/// The entry is gone, or the user may not change it any more.
struct CashEntryLocked : Refusal {
    using Refusal::Refusal;
};

/// Somebody else has corrected the entry since it was read.
struct CashEntryOutdated : Refusal {
    using Refusal::Refusal;
};

/// One edit or deletion.
struct CashLedgerChange {
    static constexpr const char *edit = "edit";
    static constexpr const char *deletion = "delete";

    QString action;
    QDateTime changedAt;
    std::optional<QString> changedByName;
    /// As it was before.
    CashLedgerEntry entry;
};

/// Writes the ledger of the cash desk and keeps its history. Rights are those of the user as stored.
namespace CashLedgerService {

inline constexpr int changesOnPage = 10;

/// Beyond eleven digits it is a slip or a scanned barcode, and sums of such amounts lose their paise.
inline bool isPlausible(double amount) {
    return std::abs(amount) < 1e11;
}

/// Each answers the entry as it is stored; an exchange has the next receipt number.
CashLedgerEntry addExchange(Database &db, const QString &userId, CashLedgerEntry entry);
CashLedgerEntry addMovement(Database &db, const QString &userId, CashLedgerEntry entry);
CashLedgerEntry addAdjustment(Database &db, const QString &userId, CashLedgerEntry entry);
/// There is one; a new one takes its place and leaves no history.
void saveOpening(Database &db, const QString &userId, QDate day, const CashBalances &balances);

/// `seen` is the version that the user began with. Id, receipt number, creator and time of creation stay. An
/// edit that changes nothing writes nothing.
void updateEntry(Database &db, const QString &userId, CashLedgerEntry seen, CashLedgerEntry edited);
void deleteEntry(Database &db, const QString &userId, const QString &id);

std::optional<CashLedgerEntry> getEntry(Database &db, const QString &id);
std::optional<CashLedgerEntry> getOpening(Database &db);

/// Newest first. An empty `action` stands for both.
QList<CashLedgerChange> getHistory(Database &db, const QString &entryId);
QList<CashLedgerChange> getChanges(Database &db, const QString &action, int offset);
int countChanges(Database &db, const QString &action);

} // namespace CashLedgerService
