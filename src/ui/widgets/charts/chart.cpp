/*
 * Runs an animation from 0 to 1 that repaints the chart at each step, while the derived chart
 * blends its values through between(). A chart must save its shown values before glide(), which
 * stops the running animation.
 */
#include "ui/widgets/charts/chart.h"

#include "ui/theme/theme.h"

#include <cmath>

namespace {

constexpr int glideMs = 150;

} // namespace

Chart::Chart() {
    m_glide.setStartValue(0.0);
    m_glide.setEndValue(1.0);
    connect(&m_glide, &QVariantAnimation::valueChanged, this, [this] { update(); });
}

void Chart::glide() {
    m_glide.stop();
    m_glide.setDuration(QvMotion::duration(glideMs));
    // A hidden chart skips the animation, and between() gives the new value at once.
    if (isVisible())
        m_glide.start();
    update();
}

double Chart::between(double from, double to) const {
    const bool underWay = m_glide.state() == QAbstractAnimation::Running;
    return underWay ? std::lerp(from, to, m_glide.currentValue().toDouble()) : to;
}
