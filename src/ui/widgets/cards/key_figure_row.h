#pragma once

#include "ui/widgets/cards/key_figure.h"

class FlowLayout;

/// Key figures of equal width, in as few lines as possible without cutting a value.
class KeyFigureRow : public QWidget {
public:
    KeyFigureRow();

    /// Shows one card for each and reuses the existing cards.
    void setContents(const QList<KeyFigure::Content> &contents);
    KeyFigure *figure(int index) const { return m_figures[index]; }

private:
    FlowLayout *m_layout;
    QList<KeyFigure *> m_figures;
};
