/*
 * Turns keys and clicks into calls of `pick` or of the clear button, and tracks whether the field
 * was last reached by mouse. While that holds, m_strayText may take events before the field sees
 * them.
 */
#include "ui/widgets/fields/picked_field.h"

#include "ui/widgets/overlays/overlay.h"

#include <QKeyEvent>

PickedField::PickedField(const QString &label) : Field(label) {
    setFocusPolicy(Qt::StrongFocus);
}

void PickedField::openPicker(Overlay *picker) {
    connect(picker, &Overlay::closed, this, [this] {
        m_open = false;
        valueChanged();
    });
    // Set before opening, and with `closed` already connected, so that a picker closing at once
    // still leaves the field inactive.
    m_open = true;
    picker->open();
}

Button *PickedField::addClearButton(const QString &tooltip, std::function<void()> clear) {
    return m_clearButton = addButton("close", tooltip, std::move(clear));
}

bool PickedField::event(QEvent *event) {
    if (event->type() == QEvent::FocusIn) {
        const Qt::FocusReason reason = static_cast<QFocusEvent *>(event)->reason();
        // Focus can only end the clicked state, not begin it; a return from a popup keeps it.
        m_wasClicked &= reason != Qt::TabFocusReason && reason != Qt::BacktabFocusReason;
    }
    return (m_wasClicked && m_strayText.holds(*event)) || Field::event(event);
}

void PickedField::keyPressEvent(QKeyEvent *event) {
    const int key = event->key();
    const bool opens = key == Qt::Key_Space || key == Qt::Key_Down || key == Qt::Key_F4;
    const bool clears = key == Qt::Key_Delete || key == Qt::Key_Backspace;
    if (opens && !isFixed())
        pick();
    else if (clears && m_clearButton && !m_clearButton->isHidden())
        m_clearButton->click();
    else
        Field::keyPressEvent(event);
}

void PickedField::mousePressEvent(QMouseEvent *event) {
    // Any press counts, even one below the frame that doesn't open anything.
    m_wasClicked = true;
    if (event->button() == Qt::LeftButton && frame().contains(event->pos()) && !isFixed())
        pick();
}
