#pragma once

#include "ui/widgets/cards/key_figure.h"

class FlowLayout;

/// Key figures of one width, in as few lines as leave every value whole.
class KeyFigureRow : public QWidget {
public:
    KeyFigureRow();

    /// One card for each; those that are there already stay and change.
    void setContents(const QList<KeyFigure::Content> &contents);
    KeyFigure *figure(int index) const { return m_figures[index]; }

private:
    FlowLayout *m_layout;
    QList<KeyFigure *> m_figures;
};
