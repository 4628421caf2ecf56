/*
 * Advances an angle by timer and repaints the owner, which reads angle() when it paints.
 */
#include "ui/widgets/controls/spinner.h"

#include "ui/theme/draw.h"
#include "ui/theme/theme.h"

#include <QTimerEvent>

Spinner::Spinner(QWidget *owner) : QObject(owner), m_owner(owner) {}

void Spinner::setTurning(bool turning) {
    if (turning == m_turning)
        return;
    m_turning = turning;
    m_angle = 0;
    if (m_timer)
        killTimer(std::exchange(m_timer, 0));
    // Steps of 12 degrees every 33 ms make a turn in about a second. With a duration of 0 no timer
    // runs, yet isTurning() is still true.
    if (turning && QvMotion::duration() > 0)
        m_timer = startTimer(33);
    m_owner->update();
}

void Spinner::timerEvent(QTimerEvent *) {
    m_angle = (m_angle + 12) % 360;
    m_owner->update();
}

ProgressRing::ProgressRing(int size) : m_spinner(this) {
    setFixedSize(size, size);
    m_spinner.setTurning(true);
}

void ProgressRing::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    Draw::ring(painter, rect(), BrenkTokens::of().primary, m_spinner.angle(), width() < 24 ? 2 : 3);
}
