#pragma once

#include "core/cash_desk/cash_desk_page.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/cash_desk/cash_texts.h"
#include "ui/widgets/overlays/dialog_frame.h"

class NumberField;
class Segments;

/// What the dialogs of the cash desk need from its page.
struct CashDesk {
    QWidget *page;
    User user;
    CashDeskPage shown;
    std::function<void()> reload;

    CashMoney money() const { return {shown.currencySymbol}; }
};

/// Base of the dialogs that record money: the shared fields, and a guard against saving twice.
class EntryForm : public DialogFrame {
protected:
    using Adding = CashLedgerEntry (*)(Database &db, const QString &userId, CashLedgerEntry entry);

    /// With `editing`, the title says that an entry is edited.
    EntryForm(const CashDesk &desk, const QString &type, const std::optional<CashLedgerEntry> &editing,
              int width = 440);

    /// Checks the fields and calls `store` or `write`.
    virtual void save() = 0;

    /// The field is empty for 0. A number that is too large can't be saved.
    NumberField *amountField(const QString &label, double value, bool isSigned = false);
    /// An empty field counts as 0.
    static double amountIn(const NumberField *field);
    static void refuseAmount(NumberField *field);

    Segments *addAccountChoice(const QString &label, const QString &account);
    void addDateAndNotes(int noteLines = 1);

    /// Stores the entry with the form's date and notes, as a new one or in place of the edited one.
    void store(CashLedgerEntry entry, Adding add);
    void write(std::function<void(Database &)> job);

    const CashDesk m_desk;
    const std::optional<CashLedgerEntry> m_editing;

private:
    void checkAndSave();

    QList<NumberField *> m_amounts;
    QDateTime m_dateTime;
    std::function<QString()> m_notes;
    ActionGuard m_saving;
};
