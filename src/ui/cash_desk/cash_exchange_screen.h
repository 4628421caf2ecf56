/*
 * Declares the cash desk page on top of ListPage, to which it supplies load() and the text for an
 * empty table. m_choice holds what is asked for, and m_desk the last page read.
 */
#pragma once

#include "ui/cash_desk/entry_form.h"
#include "ui/widgets/lists/list_page.h"

class PeriodSummary;

/// The cash desk: its balances, the buttons that record money, and the entries of a period.
class CashExchangeScreen : public ListPage<CashLedgerEntry> {
    Q_OBJECT

public:
    explicit CashExchangeScreen(const User &user);

protected:
    void load() override;
    NoticeText emptyText() const override;

private:
    void buildSetupCard();
    void buildButtons();
    void buildChoices();
    void buildTable();
    QList<RowAction> actionsFor(const CashLedgerEntry &entry);
    void showPage(const CashDeskPage &page);

    void choosePeriod(CashPeriod period);
    void pickDates();
    void openEntry(const QString &type, const std::optional<CashLedgerEntry> &editing = {});
    void confirmDelete(const QString &id);

    CashDesk m_desk;
    // Set by the first showPage() and never cleared; until then openEntry() does nothing.
    bool m_isLoaded = false;
    CashDeskChoice m_choice;
    QWidget *m_setup;
    KeyFigureRow *m_balances;
    ChipRow *m_periods;
    PeriodSummary *m_summary;
};
