#pragma once

#include "ui/theme/palette.h"
#include "ui/widgets/charts/chart.h"

/// Groups of bars over grid lines. Where the room is short, the bars get thinner and only some groups keep
/// their text.
class BarChart : public Chart {
    Q_OBJECT

public:
    struct Series {
        QString name;
        Shade color = &QvPalette::primary;
        /// Paler towards the foot of the bar.
        bool fades = false;
    };

    struct Group {
        /// Stands below the bars.
        QString label;
        /// One for each series.
        QList<double> values;
    };

    struct Data {
        QList<Series> series;
        QList<Group> groups;
        /// The ends of the axis, which holds 0. Grid lines are a quarter of `highest` apart.
        double lowest = 0;
        double highest = 100;
        /// A value in the tooltip, below the name of its series, and for screen readers.
        std::function<QString(double)> valueText;
        /// Beside the grid lines; without it there is no left axis.
        std::function<QString(double)> axisText = {};
    };

    struct Bars {
        int width = 8;
        int gap = 4;
        int corner = 4;
    };

    BarChart(const Bars &bars, int height);

    void setData(Data data);

    /// Where a bar is painted now, also during the animation.
    QRectF barArea(int group, int series) const;
    /// The tooltip for a point on or above a bar.
    QString tooltipAt(QPointF point) const;

protected:
    bool event(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    struct Geometry;

    Geometry measure() const;
    Data shown() const;

    const Bars m_bars;
    Data m_data;
    Data m_former;
};
