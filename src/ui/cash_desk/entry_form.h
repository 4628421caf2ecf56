#pragma once

#include "core/cash_desk/cash_desk_page.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/cash_desk/cash_texts.h"
#include "ui/widgets/overlays/dialog_frame.h"

class NumberField;
class Segments;

/// What a dialog of the cash desk knows of its page.
struct CashDesk {
    QWidget *page;
    User user;
    CashDeskPage shown;
    std::function<void()> reload;

    CashMoney money() const { return {shown.currencySymbol}; }
};

/// What the dialogs that record money share: their fields, and saving once.
class EntryForm : public DialogFrame {
protected:
    using Adding = CashLedgerEntry (*)(Database &db, const QString &userId, CashLedgerEntry entry);

    /// With an entry to edit it is titled so.
    EntryForm(const CashDesk &desk, const QString &type, const std::optional<CashLedgerEntry> &editing,
              int width = 440);

    /// Checks the fields and calls `store` or `write`.
    virtual void save() = 0;

    /// Empty for 0. Nothing is saved while it holds too large a number.
    NumberField *amountField(const QString &label, double value, bool isSigned = false);
    /// An empty field counts as 0.
    static double amountIn(const NumberField *field);
    static void refuseAmount(NumberField *field);

    Segments *addAccountChoice(const QString &label, const QString &account);
    void addDateAndNotes(int noteLines = 1);

    /// With its date and notes: as a new entry, or in place of the one that is edited.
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
