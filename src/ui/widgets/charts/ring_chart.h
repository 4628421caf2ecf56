#pragma once

#include "ui/theme/palette.h"
#include "ui/widgets/charts/chart.h"

/// The shares of a whole, clockwise from the top.
class RingChart : public Chart {
    Q_OBJECT

public:
    struct Slice {
        /// What screen readers say, with its figure: "Paid 12".
        QString name;
        /// Only what lies above 0 has a share.
        double value = 0;
        Tone tone = Tone::Blue;
        /// Stands inside, where it fits.
        QString text = {};
    };

    struct Ring {
        int holeRadius = 46;
        int thickness = 38;
        int gap = 3;
    };

    explicit RingChart(const Ring &ring);

    void setSlices(QList<Slice> slices);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QList<double> shownValues() const;

    const Ring m_ring;
    QList<Slice> m_slices;
    QList<double> m_former;
};
