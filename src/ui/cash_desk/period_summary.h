#pragma once

#include "core/cash_desk/cash_desk_page.h"
#include "ui/widgets/cards/section_card.h"

class Button;

/// Shows which days and types are listed and, if known, the balances at the start and end of the period.
class PeriodSummary : public SectionCard {
    Q_OBJECT

public:
    PeriodSummary();

    void showPage(const CashDeskPage &page, const CashDeskChoice &choice);

Q_SIGNALS:
    void otherDatesWanted();

private:
    class Block;

    void arrange();

    bool m_hasFigures = false;
    bool m_showsBalances = true;
    Label *m_showing;
    Button *m_changeDates;
    Label *m_closingLine;
    Button *m_toggle;
    QWidget *m_blocks;
    Block *m_opening;
    Block *m_closing;
};
