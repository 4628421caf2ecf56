#pragma once

#include "ui/widgets/controls/label.h"

#include <functional>

class NumberPad;
class QVariantAnimation;

/// One dot for each digit of a PIN, at least four.
class PinDots : public QWidget {
public:
    PinDots();

    void setState(int filled, bool error);

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    struct State {
        int filled = 0;
        bool error = false;

        QColor color(int dot) const;
        QColor ring(int dot) const;
    };

    State m_before;
    State m_state;
    QVariantAnimation *m_change;
};

/// Lets the user enter a PIN: dots, a line for errors, and the keys.
class PinEntry : public QWidget {
public:
    enum class Error { GoesWithNextDigit, Stays };

    PinEntry(Error error, std::function<void(const QString &pin)> submit);

    /// Clears the digits.
    void startAgain(const QString &error = {});

private:
    void showDigits();

    const Error m_errorKind;
    QString m_digits;
    PinDots *m_dots;
    Label *m_error;
    NumberPad *m_pad;
};
