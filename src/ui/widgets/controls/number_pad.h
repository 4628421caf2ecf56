#pragma once

#include <QWidget>

class Button;

/// On-screen keys for a PIN. The pad itself has the focus, not its buttons, or Enter would press the digit
/// that was clicked last.
class NumberPad : public QWidget {
    Q_OBJECT

public:
    NumberPad();

    void setCanContinue(bool can);

Q_SIGNALS:
    /// "0" to "9", whatever script the keyboard types them in.
    void digitTyped(const QString &digit);
    void deletePressed();
    void continuePressed();

protected:
    void keyPressEvent(QKeyEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void paintEvent(QPaintEvent *event) override;

private:
    Button *m_continue;
    bool m_showsFocus = false;
};
