#pragma once

#include <QAbstractButton>

/// The base of buttons that paint themselves. Enter presses them as the space bar does.
class PaintedButton : public QAbstractButton {
    Q_OBJECT

protected:
    PaintedButton();

    void keyPressEvent(QKeyEvent *event) override;
};
