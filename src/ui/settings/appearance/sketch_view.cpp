/*
 * Draws a sketch centred in the widget and scaled to fit, and blends from the old one to the new
 * when template or orientation change. setSketch() keeps the former sketch and starts the
 * animation; each step repaints the widget, and paintEvent() draws both with opposite opacities.
 */
#include "ui/settings/appearance/sketch_view.h"

#include "ui/theme/draw.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"
#include "ui/theme/theme.h"

namespace {

constexpr int fadeMs = 250;

} // namespace

SketchView::SketchView() {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    m_fade.setStartValue(0.0);
    m_fade.setEndValue(1.0);
    connect(&m_fade, &QVariantAnimation::valueChanged, this, qOverload<>(&QWidget::update));
}

// The first sketch appears without a fade, and so does a mere change of colour. m_before is set
// before the start, since paintEvent() reads it while the animation runs.
void SketchView::setSketch(const TemplatePreviewSketch &sketch) {
    if (m_sketch &&
        (m_sketch->invoiceTemplate != sketch.invoiceTemplate || m_sketch->landscape != sketch.landscape)) {
        m_before = m_sketch;
        m_fade.stop();
        m_fade.setDuration(QvMotion::duration(fadeMs));
        m_fade.start();
    }
    m_sketch = sketch;
    update();
}

void SketchView::paintEvent(QPaintEvent *) {
    const bool fading = m_fade.state() == QAbstractAnimation::Running;
    // At a value of 0.3 the old sketch is drawn with opacity 0.7 and the new one over it with 0.3.
    if (fading)
        paint(*m_before, 1 - m_fade.currentValue().toDouble());
    if (m_sketch)
        paint(*m_sketch, fading ? m_fade.currentValue().toDouble() : 1);
}

void SketchView::paint(const TemplatePreviewSketch &sketch, double opacity) {
    QRectF page(QPointF(),
                sketch.size().scaled(size() - QSize(2 * Gap::inner, 2 * Gap::inner), Qt::KeepAspectRatio));
    page.moveCenter(QRectF(rect()).center());
    QPainter painter(this);
    painter.setOpacity(opacity);
    // Drawn before the painter is scaled, so the frame keeps its line width at each size of the
    // page.
    Draw::box(painter, page.adjusted(-1, -1, 1, 1), Corner::pill, BrenkTokens::of()[Tone::Grey].line);
    painter.translate(page.topLeft());
    // The sketch paints in its own units: one 100 wide on a page of 300 is enlarged by 3.
    const double factor = page.width() / sketch.size().width();
    painter.scale(factor, factor);
    sketch.paint(painter);
}
