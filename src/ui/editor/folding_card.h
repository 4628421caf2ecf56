#pragma once

#include "ui/widgets/cards/section_card.h"

class Button;

/// A card that is opened and closed by a click on its heading.
class FoldingCard : public SectionCard {
public:
    explicit FoldingCard(const QString &title);

    QVBoxLayout *body() const { return m_rows; }
    bool isOpen() const { return !m_body->isHidden(); }
    void setOpen(bool open);

    /// Adds a widget to the heading, before the arrow.
    void addToHeading(QWidget *widget);

protected:
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    QWidget *m_body;
    QVBoxLayout *m_rows;
    Button *m_arrow;
};
