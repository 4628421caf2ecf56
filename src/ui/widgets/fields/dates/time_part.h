#pragma once

#include <QWidget>

/// A spin box for two digits, with the arrows above and below them.
class TimePart : public QWidget {
    Q_OBJECT

public:
    TimePart(const QString &accessibleName, int least, int most, int value);

    int value() const { return m_value; }
    void setValue(int value);

    QSize sizeHint() const override;

Q_SIGNALS:
    /// Both digits were typed.
    void filled();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    void step(int by);
    void type(int digit);

    int m_least;
    int m_most;
    int m_value;
    /// The first digit, while the second is still to come; otherwise -1.
    int m_typed = -1;
};
