#pragma once

#include <QVariantAnimation>
#include <QWidget>

/// The base of all charts: animates the change from the old values to new ones.
class Chart : public QWidget {
protected:
    Chart();

    /// Starts the animation.
    void glide();
    /// The value at the present step of the animation.
    double between(double from, double to) const;

private:
    QVariantAnimation m_glide;
};
