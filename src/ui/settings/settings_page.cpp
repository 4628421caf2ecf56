/*
 * Lays out the settings pages: a page stacks its title bar above whatever is added to its body,
 * and a column holds cards in a scrolling area, no wider than a given limit.
 */
#include "ui/settings/settings_page.h"

#include "ui/theme/sizes.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/pages/page_header.h"

SettingsColumn::SettingsColumn(int widest) : ScrollArea(new QWidget) {
    auto *column = new QWidget;
    column->setMaximumWidth(widest);
    auto *top = new QVBoxLayout(column);
    top->setContentsMargins(0, 0, 0, 0);
    m_rows = new QVBoxLayout;
    m_rows->setSpacing(Gap::cards);
    top->addLayout(m_rows);
    // Takes the spare height, so that a few cards stay at the top instead of spreading out.
    top->addStretch(1);
    auto *centre = new QHBoxLayout(widget());
    centre->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    centre->addWidget(column);
}

SettingsPage::SettingsPage(const QString &title, const QString &line)
    : m_header(new PageHeader(title, line)) {
    QVBoxLayout *rows = rowsIn(this, 0);
    rows->addWidget(m_header);
}
