#pragma once

#include "ui/widgets/controls/label.h"

/// One figure of a document: its label, and the amount at the right.
struct Figure {
    QString label;
    QString amount;
    Shade shade = {};
    bool total = false;
    /// Used where `label` doesn't fit beside the amount.
    QString shortLabel = {};
};

class FigureRow : public QWidget {
public:
    explicit FigureRow(const Figure &figure = {});

    void setFigure(const Figure &figure);
    /// Right after the label.
    void addToLabel(QWidget *widget);

protected:
    void resizeEvent(QResizeEvent *event) override;

private:
    void showLabel();

    Figure m_figure;
    Label *m_label;
    Label *m_amount;
};
