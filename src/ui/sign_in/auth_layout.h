#pragma once

#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/button.h"

/// As wide as the card.
Button *wideButton(Button::Kind kind, const QString &text, const QString &icon = {});

/// A muted text with an icon before it.
QLayout *iconLine(const QString &icon, const QString &text);

/// A page for signing in and the like: one centred card, which scrolls in a small window.
class CardPage : public QWidget {
public:
    enum class Back { Allowed, Refused };

protected:
    explicit CardPage(int width, Back back = Back::Refused);

    QVBoxLayout *card() const { return m_card->content(); }
    void addAbove(QWidget *widget);

    void showEvent(QShowEvent *event) override;

private:
    const Back m_back;
    QVBoxLayout *m_column;
    SectionCard *m_card;
    Button *m_arrow;
};

/// The frame of the pages with a title: the program's name stands above the card.
class AuthLayout : public CardPage {
protected:
    AuthLayout(const QString &title, const QString &subtitle, Back back);
};
