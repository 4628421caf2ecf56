/*
 * Keeps one card for each content, adding or deleting cards at the end, and gives them all the
 * width of the neediest one.
 */
#include "ui/widgets/cards/key_figure_row.h"

#include "ui/widgets/cards/flow_layout.h"

KeyFigureRow::KeyFigureRow() : m_layout(new FlowLayout) {
    setLayout(m_layout);
}

void KeyFigureRow::setContents(const QList<KeyFigure::Content> &contents) {
    // Deleting a widget also takes it out of its layout.
    while (m_figures.size() > contents.size())
        delete m_figures.takeLast();
    int widest = 0;
    for (int i = 0; i < contents.size(); ++i) {
        if (i == m_figures.size())
            m_layout->addWidget(m_figures.emplaceBack(new KeyFigure({})));
        m_figures[i]->setContent(contents[i]);
        widest = std::max(widest, m_figures[i]->minimumSizeHint().width());
    }
    // Must follow the loop, as each new text can change the widest minimum.
    m_layout->setEqualWidths(widest);
}
