#pragma once

#include "ui/widgets/cards/figure_row.h"

class EditorModel;
class QVBoxLayout;
struct EditorState;

/// The colon after a label, as the window's language writes it.
QString colon();

/// The figures that add up to the total.
QList<Figure> figuresAboveTotal(const EditorState &state);
/// The amount due including the previous balance, if the customer owes more than this document.
QList<Figure> dueFigures(const EditorState &state);
/// What was paid on the stored invoice, and what that leaves of the total in the form.
QList<Figure> paidFigures(const EditorState &state);

/// The end of the side card, always in sight.
class TotalsFooter : public QWidget {
public:
    explicit TotalsFooter(EditorModel *model);

    /// Draws a line at the top, to separate the totals from what scrolls above them.
    void setLineAbove(bool line);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void showForm();
    void show(QList<FigureRow *> &rows, QVBoxLayout *layout, const QList<Figure> &figures);
    QString spokenTotal() const;

    EditorModel *m_model;
    bool m_lineAbove = false;
    QVBoxLayout *m_above;
    QVBoxLayout *m_below;
    QList<FigureRow *> m_aboveRows;
    QList<FigureRow *> m_belowRows;
    FigureRow *m_total;
    QWidget *m_paidInFull;
};
