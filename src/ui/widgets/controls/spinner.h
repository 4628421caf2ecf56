#pragma once

#include <QWidget>

/// Animates the progress ring of a control. The ring stands still when motion is reduced.
class Spinner : public QObject {
    Q_OBJECT

public:
    explicit Spinner(QWidget *owner);

    void setTurning(bool turning);
    bool isTurning() const { return m_turning; }
    int angle() const { return m_angle; }

protected:
    void timerEvent(QTimerEvent *event) override;

private:
    QWidget *m_owner;
    bool m_turning = false;
    int m_timer = 0;
    int m_angle = 0;
};

/// The large ring of a list or page that loads.
class ProgressRing : public QWidget {
    Q_OBJECT

public:
    explicit ProgressRing(int size = 32);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    Spinner m_spinner;
};
