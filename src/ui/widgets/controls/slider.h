#pragma once

#include <QSlider>

/// A number on a line. The user moves it in single steps; the program may set it between two of them.
class Slider : public QSlider {
    Q_OBJECT

public:
    Slider(const QString &accessibleName, int least, int most, int step = 1);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override { return sizeHint(); }

Q_SIGNALS:
    /// Emitted at every step, but not when set by code.
    void moved(int value);
    /// The user has let go of the mouse or pressed a key.
    void settled(int value);

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    QRectF track() const;
    void moveTo(double place);
};
