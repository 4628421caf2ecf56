#pragma once

#include <QVariantAnimation>
#include <QWidget>

/// What the charts share: they glide from the figures that they show to new ones.
class Chart : public QWidget {
protected:
    Chart();

    /// Begins the way to new figures.
    void glide();
    /// Where a figure stands on that way.
    double between(double from, double to) const;

private:
    QVariantAnimation m_glide;
};
