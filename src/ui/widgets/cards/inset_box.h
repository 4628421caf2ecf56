#pragma once

#include <QWidget>

/// A box inside a card or a form, around what belongs together.
class InsetBox : public QWidget {
public:
    enum class Look {
        Quiet,  ///< grey, for fixed text
        Tinted, ///< in the accent colour, for what matters most
    };

    explicit InsetBox(Look look) : m_look(look) {}

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    const Look m_look;
};
