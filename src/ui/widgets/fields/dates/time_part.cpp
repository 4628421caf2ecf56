/*
 * Edits one number within two limits by arrow buttons, arrow keys, wheel or typed digits. Steps
 * wrap around at the limits, while digits are gathered in m_typed until no further digit can fit,
 * and filled() then lets the owner move on. Both end in setValue(), which takes its number
 * unchecked, so callers must keep to the limits.
 */
#include "ui/widgets/fields/dates/time_part.h"

#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/repeated_clicks.h"

#include <QKeyEvent>
#include <QWheelEvent>

namespace {

constexpr int partWidth = 72;
constexpr int boxHeight = Height::titleBar;

} // namespace

TimePart::TimePart(const QString &accessibleName, int least, int most, int value)
    : m_least(least), m_most(most), m_value(value) {
    setAccessibleName(accessibleName);
    setFocusPolicy(Qt::StrongFocus);
    setFixedSize(sizeHint());
    const AppLocalizations &texts = AppLocalizations::of();
    const auto arrow = [&](const char *icon, int top, int by) {
        auto *button =
            new Button(Button::Kind::Icon, by > 0 ? texts.a11yIncrease() : texts.a11yDecrease(), icon, this);
        // The focus stays on the box, so digits can be typed right after a press on an arrow.
        button->setFocusPolicy(Qt::NoFocus);
        RepeatedClicks::allow(button);
        button->setAutoRepeat(true);
        button->setGeometry((partWidth - Height::small) / 2, top, Height::small, Height::small);
        connect(button, &QPushButton::clicked, this, [this, by] { step(by); });
    };
    arrow("expand_less", 0, 1);
    arrow("expand_more", Height::small + boxHeight, -1);
}

QSize TimePart::sizeHint() const {
    return {partWidth, boxHeight + 2 * Height::small};
}

void TimePart::setValue(int value) {
    m_value = value;
    setAccessibleDescription(QString::number(value));
    update();
}

void TimePart::step(int by) {
    // From 0 to 59, a step up from 59 gives (59 + 1 + 60) % 60 = 0. From 1 to 12, a step down from
    // 1 gives 1 + 11 = 12. Adding count keeps the left side of % from going negative.
    const int count = m_most - m_least + 1;
    m_typed = -1;
    setValue(m_least + (m_value - m_least + by + count) % count);
}

// With hours up to 23, a 1 waits for a second digit, but a 3 is complete at once, since 30 is too
// much. A 2 and then a 7 would make 27, so the 7 replaces the 2. From 1 to 12, a first 0 waits
// without being set, and a 5 after it gives 5.
void TimePart::type(int digit) {
    const int whole = m_typed < 0 ? digit : m_typed * 10 + digit;
    const bool fits = whole <= m_most;
    const int now = fits ? whole : digit;
    const bool more = (m_typed < 0 || !fits) && now * 10 <= m_most;
    m_typed = more ? now : -1;
    if (now >= m_least)
        setValue(now);
    if (!more)
        Q_EMIT filled();
}

void TimePart::keyPressEvent(QKeyEvent *event) {
    if (event->key() == Qt::Key_Up)
        step(1);
    else if (event->key() == Qt::Key_Down)
        step(-1);
    else if (const QString text = event->text(); !text.isEmpty() && text[0].isDigit())
        type(text[0].digitValue());
    else
        QWidget::keyPressEvent(event);
}

void TimePart::wheelEvent(QWheelEvent *event) {
    // Without the focus, the wheel is left to the parent, so scrolling a page doesn't change the
    // time under the pointer.
    if (hasFocus() && event->angleDelta().y())
        step(event->angleDelta().y() > 0 ? 1 : -1);
    else
        event->ignore();
}

void TimePart::focusInEvent(QFocusEvent *event) {
    m_typed = -1;
    QWidget::focusInEvent(event);
}

void TimePart::focusOutEvent(QFocusEvent *event) {
    m_typed = -1;
    QWidget::focusOutEvent(event);
}

void TimePart::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    const QRect box(0, Height::small, width(), boxHeight);
    Draw::box(painter, box, Corner::control, colors.field, colors.controlLine);
    if (hasFocus())
        Draw::focusRing(painter, box, Corner::control);
    Draw::text(painter, box, QString("%1").arg(m_value, 2, 10, QChar('0')), Fonts::font(Text::Title),
               colors.text, Qt::AlignCenter);
}
