/*
 * Switches a page between two arrangements of the same widgets: it's built as the wide one, then
 * rearranged whenever a resize crosses `m_wideFrom`.
 */
#include "ui/settings/panel_and_column.h"

#include "ui/settings/settings_page.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/pages/rail.h"

namespace {

constexpr int panelWidth = 240;

} // namespace

PanelAndColumn::PanelAndColumn(const Parts &parts, int wideFrom)
    : m_parts(parts), m_wideFrom(wideFrom), m_panel(new RailColumn(panelWidth)) {
    QHBoxLayout *columns = columnsIn(this, 0);
    columns->addWidget(m_panel);
    columns->addWidget(parts.column, 1);
    if (parts.narrowTop) {
        m_panel->rows()->addWidget(parts.top);
        parts.column->rows()->insertWidget(0, parts.narrowTop);
    }
    arrange();
}

void PanelAndColumn::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    // Only crossing the limit matters: with 900, going from 900 to 899 rearranges the page, and
    // going on to 800 doesn't.
    if (const bool wide = width() >= m_wideFrom; std::exchange(m_wide, wide) != wide)
        arrange();
}

void PanelAndColumn::arrange() {
    QVBoxLayout *column = m_parts.column->rows();
    m_panel->setVisible(m_wide);
    // With a `narrowTop`, `top` stays in the panel and is hidden along with it. Otherwise `top`
    // itself moves, as Qt takes a widget out of its old layout when another one gets it.
    if (m_parts.narrowTop)
        m_parts.narrowTop->setVisible(!m_wide);
    else
        (m_wide ? m_panel->rows() : column)->insertWidget(0, m_parts.top);
    if (m_parts.note)
        (m_wide ? m_panel->foot() : column)->addWidget(m_parts.note);
}
