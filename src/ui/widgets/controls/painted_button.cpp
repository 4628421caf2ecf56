/*
 * Sets up tab focus and hover for painted buttons; Enter clicks once, however long it is held
 * down.
 */
#include "ui/widgets/controls/painted_button.h"

#include <QKeyEvent>

PaintedButton::PaintedButton() {
    setFocusPolicy(Qt::TabFocus);
    setAttribute(Qt::WA_Hover);
}

void PaintedButton::keyPressEvent(QKeyEvent *event) {
    if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter)
        QAbstractButton::keyPressEvent(event);
    else if (!event->isAutoRepeat())
        click();
}
