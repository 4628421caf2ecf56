#pragma once

#include "ui/theme/palette.h"

#include <QWidget>

class Label;
struct Mark;

/// The colour of a series or a slice, and what it stands for.
class LegendEntry : public QWidget {
public:
    static LegendEntry *ofSeries(Shade color, const QString &text);
    static LegendEntry *ofSlice(Tone tone, const QString &text);

    /// In bold, at the end.
    void setFigure(const QString &figure);

private:
    LegendEntry(const Mark &dot, const QString &text);

    Label *m_figure;
};
