/*
 * Draws a horizontal slider and handles the mouse itself. Moves by mouse or key end in moveTo(),
 * which rounds to a step and emits moved(); settled() follows when the mouse is released or the
 * key has been handled. A plain setValue() emits neither signal and isn't rounded.
 */
#include "ui/widgets/controls/slider.h"

#include "ui/theme/draw.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QMouseEvent>

namespace {

constexpr int handleRadius = 8;
constexpr int trackHeight = 4;

} // namespace

Slider::Slider(const QString &accessibleName, int least, int most, int step) : QSlider(Qt::Horizontal) {
    setAccessibleName(accessibleName);
    setRange(least, most);
    setSingleStep(step);
    setPageStep(5 * step);
    setFocusPolicy(Qt::StrongFocus);
}

QSize Slider::sizeHint() const {
    return {4 * Gap::sections, Height::small};
}

// Inset at both ends, so that the handle and its focus ring still fit at the least and greatest
// value.
QRectF Slider::track() const {
    const int end = handleRadius + Gap::halo;
    return QRectF(end, (height() - trackHeight) / 2.0, width() - 2 * end, trackHeight);
}

// Steps count from the minimum: with minimum 10 and step 5, place 23 is 2.6 steps, rounded to 3,
// which gives 25. setValue() keeps the result in range.
void Slider::moveTo(double place) {
    setValue(minimum() + qRound((place - minimum()) / singleStep()) * singleStep());
    Q_EMIT moved(value());
}

void Slider::keyPressEvent(QKeyEvent *event) {
    const int before = value();
    QSlider::keyPressEvent(event);
    if (value() == before)
        return;
    // From a value between two steps, a key moves to the next step in its direction.
    moveTo(value() + (value() > before ? -0.25 : 0.25));
    Q_EMIT settled(value());
}

void Slider::mousePressEvent(QMouseEvent *event) {
    if (event->button() != Qt::LeftButton)
        return;
    // Marks the drag that the move and release handlers check for. The press itself then counts as
    // a move, so the handle jumps to the pointer.
    setSliderDown(true);
    mouseMoveEvent(event);
}

void Slider::mouseMoveEvent(QMouseEvent *event) {
    if (isSliderDown())
        moveTo(minimum() +
               (event->position().x() - track().left()) / track().width() * (maximum() - minimum()));
}

void Slider::mouseReleaseEvent(QMouseEvent *event) {
    if (event->button() != Qt::LeftButton || !isSliderDown())
        return;
    setSliderDown(false);
    Q_EMIT settled(value());
}

// The wheel scrolls the page.
void Slider::wheelEvent(QWheelEvent *event) {
    event->ignore();
}

void Slider::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    const QColor color = isEnabled() ? colors.primary : colors.outline;
    QRectF line = track();
    QPainter painter(this);
    Draw::box(painter, line, trackHeight / 2.0, colors[Tone::Grey].line);
    // The right end of the filled part is also the centre of the handle.
    line.setWidth(line.width() * (value() - minimum()) / (maximum() - minimum()));
    Draw::box(painter, line, trackHeight / 2.0, color);
    const QRectF handle(line.right() - handleRadius, height() / 2.0 - handleRadius, 2 * handleRadius,
                        2 * handleRadius);
    Draw::box(painter, handle, handleRadius, color);
    if (hasFocus())
        Draw::focusRing(painter, handle.adjusted(-Gap::halo, -Gap::halo, Gap::halo, Gap::halo),
                        handleRadius + Gap::halo);
}
