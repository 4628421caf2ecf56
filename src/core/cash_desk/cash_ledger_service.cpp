/*
 * Stores the entries of the cash desk and keeps a history of their changes. New entries other than
 * the opening go through addMovement, which checks the amounts and records the creator. Edits and
 * deletions first go through changeable, which reads the stored entry and the user's rights, and
 * then write the former state to the history, all in one transaction with the change itself. The
 * opening is a single row that is replaced in place.
 */
#include "core/cash_desk/cash_ledger_service.h"

#include "core/accounts/user_administration.h"
#include "core/accounts/user_service.h"
#include "core/records/new_id.h"
#include "core/storage/condition.h"
#include "core/text/app_localizations.h"

// These are the columns that are read for display; addToHistory fills the others too. The old_data
// column holds the whole entry as it was before the change.
template <>
inline constexpr auto
    recordTable<CashLedgerChange> = table("cash_ledger_history", column("action", &CashLedgerChange::action),
                                          column("changed_at", &CashLedgerChange::changedAt),
                                          column("changed_by_name", &CashLedgerChange::changedByName),
                                          column("old_data", &CashLedgerChange::entry));

namespace {

constexpr const char *newestFirst = "changed_at DESC, rowid DESC";

QString nextReceiptNumber(Database &db) {
    qint64 highest = 0;
    Query rows = db.query("SELECT receipt_number FROM cash_ledger WHERE receipt_number IS NOT NULL");
    while (rows.next()) {
        QString number = rows.get<QString>(0);
        // The digits are compared as numbers, because as text EXC-10000 would sort below EXC-9999.
        // EXC-0012 gives 12, and so the next is EXC-0013; a text without digits gives 0.
        highest = std::max(highest, number.removeIf([](QChar c) { return c < '0' || c > '9'; }).toLongLong());
    }
    return CashLedgerService::exchangeReceiptNumber(quint64(highest) + 1);
}

void requirePlausible(const CashLedgerEntry &entry) {
    // An exchange is judged by what was entered, since its changes already have the fee mixed in;
    // any other entry by its two changes.
    const auto [first, second] = entry.isExchange() ? std::pair(entry.exchangeAmount, entry.serviceFee)
                                                    : std::pair(entry.cashDelta, entry.upiDelta);
    if (!CashLedgerService::isPlausible(first) || !CashLedgerService::isPlausible(second))
        throw Refusal(AppLocalizations::of().paymentDialogInvalidAmountError());
}

struct Changeable {
    CashLedgerEntry entry;
    User user;
};

// Call this within the transaction that makes the change, so that the rights are judged on the
// same state that is then changed.
Changeable changeable(Database &db, const QString &userId, const QString &id) {
    const std::optional<CashLedgerEntry> entry = CashLedgerService::getEntry(db, id);
    if (!entry)
        throw CashEntryLocked("Ledger entry " + id + " no longer exists");
    const std::optional<User> user = UserService::getUserById(db, userId);
    if (!user || !CashLedgerService::canModify(*entry, *user))
        throw CashEntryLocked("Not allowed to change ledger entry " + id);
    return {*entry, *user};
}

// The name is stored beside the user's id, so the history keeps it as it was at the time of the
// change.
void addToHistory(Database &db, const Changeable &before, const char *action) {
    db.run("INSERT INTO cash_ledger_history (id, entry_id, action, old_data, changed_by, changed_by_name, "
           "changed_at) VALUES (?, ?, ?, ?, ?, ?, ?)",
           newId(), before.entry.id, action, before.entry, before.user.id, before.user.username,
           AppDate::now());
}

Condition withAction(const QString &action) {
    return action.isEmpty() ? Condition("TRUE") : Condition("action = ?", action);
}

} // namespace

namespace CashLedgerService {

CashLedgerEntry addExchange(Database &db, const QString &userId, CashLedgerEntry entry) {
    // Finding the number and storing the entry belong in one transaction; otherwise two exchanges
    // could get the same number.
    return db.transaction([&] {
        entry.receiptNumber = nextReceiptNumber(db);
        return addMovement(db, userId, entry);
    });
}

CashLedgerEntry addMovement(Database &db, const QString &userId, CashLedgerEntry entry) {
    requirePlausible(entry);
    // Whatever the caller has set here is overwritten, because canModify later relies on both
    // values.
    entry.createdBy = userId;
    entry.createdAt = AppDate::now();
    insertRecord(db, entry);
    return entry;
}

CashLedgerEntry addAdjustment(Database &db, const QString &userId, CashLedgerEntry entry) {
    UserAdministration::requireAdmin(db, userId);
    return addMovement(db, userId, std::move(entry));
}

void saveOpening(Database &db, const QString &userId, QDate day, const CashBalances &balances) {
    db.transaction([&] {
        UserAdministration::requireAdmin(db, userId);
        const std::optional<CashLedgerEntry> former = getOpening(db);
        // The former id is kept, so that a second saving updates the same row instead of adding
        // another opening.
        const CashLedgerEntry opening{.id = former ? former->id : newId(),
                                      .entryType = CashEntryType::opening,
                                      .cashDelta = balances.cash,
                                      .upiDelta = balances.upiBank,
                                      .dateTime = day.startOfDay(Qt::UTC),
                                      .createdBy = userId};
        requirePlausible(opening);
        if (!updateRecord(db, opening))
            insertRecord(db, opening);
    });
}

void updateEntry(Database &db, const QString &userId, CashLedgerEntry seen, CashLedgerEntry edited) {
    requirePlausible(edited);
    const QString id = seen.id;
    db.transaction([&] {
        const Changeable before = changeable(db, userId, id);
        const CashLedgerEntry &stored = before.entry;
        // Lists work this mark out from the history, while getEntry reads the bare row. Without
        // this line an entry that was edited before could seem to have changed.
        seen.edited = stored.edited;
        // Refuses the edit when the entry is no longer as the user saw it, so that another user's
        // change isn't overwritten unnoticed.
        if (seen != stored)
            throw CashEntryOutdated(AppLocalizations::of().refusalEntryChanged());
        // Identity, receipt number and origin come from the stored row, so an edit can't alter
        // them, nor restart the time in which its creator may correct it.
        edited.id = id;
        edited.receiptNumber = stored.receiptNumber;
        edited.createdBy = stored.createdBy;
        edited.createdAt = stored.createdAt;
        edited.edited = false;
        // Saving without a change leaves no trace in the history.
        if (edited == stored)
            return;
        addToHistory(db, before, CashLedgerChange::edit);
        // Stored times may be finer than the program reads them.
        const auto timeText = db.value<QString>("SELECT date_time FROM cash_ledger WHERE id = ?", id);
        // Both texts must be read before updateRecord overwrites them.
        const auto createdText = db.value<QString>("SELECT created_at FROM cash_ledger WHERE id = ?", id);
        updateRecord(db, edited);
        // Puts the exact stored texts back. The date is restored only if the user left it alone;
        // otherwise NULL is passed, and COALESCE keeps the new one that updateRecord has just
        // written.
        db.run("UPDATE cash_ledger SET date_time = COALESCE(?, date_time), created_at = ? WHERE id = ?",
               edited.dateTime == stored.dateTime ? timeText : std::nullopt, createdText, id);
    });
}

void deleteEntry(Database &db, const QString &userId, const QString &id) {
    db.transaction([&] {
        // The history entry has to be made from the row while it still exists; afterwards it is
        // the record of what was deleted.
        addToHistory(db, changeable(db, userId, id), CashLedgerChange::deletion);
        db.run("DELETE FROM cash_ledger WHERE id = ?", id);
    });
}

std::optional<CashLedgerEntry> getEntry(Database &db, const QString &id) {
    return readRecord<CashLedgerEntry>(db.query("SELECT * FROM cash_ledger WHERE id = ?", id));
}

std::optional<CashLedgerEntry> getOpening(Database &db) {
    return readRecord<CashLedgerEntry>(
        db.query("SELECT * FROM cash_ledger WHERE entry_type = ? LIMIT 1", CashEntryType::opening));
}

QList<CashLedgerChange> getHistory(Database &db, const QString &entryId) {
    return readPage<CashLedgerChange>(db, Condition("entry_id = ?", entryId), newestFirst);
}

QList<CashLedgerChange> getChanges(Database &db, const QString &action, int offset) {
    return readPage<CashLedgerChange>(db, withAction(action), newestFirst, changesOnPage, offset);
}

int countChanges(Database &db, const QString &action) {
    // Uses the same condition as getChanges, so that the count fits its pages.
    return countRows<CashLedgerChange>(db, withAction(action));
}

} // namespace CashLedgerService
