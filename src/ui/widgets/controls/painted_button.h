#pragma once

#include <QAbstractButton>

/// The base of what is painted as a whole and can be pressed. Enter presses it as the space bar does.
class PaintedButton : public QAbstractButton {
    Q_OBJECT

protected:
    PaintedButton();

    void keyPressEvent(QKeyEvent *event) override;
};
