#pragma once

#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QBoxLayout>
#include <QWidget>

class Label;

/// A card that groups what belongs together, with a heading in small capitals where one is given.
class SectionCard : public QWidget {
public:
    explicit SectionCard(const QString &title = {}, int padding = Gap::cards);

    /// For a table with its pager: it reaches the card's edges.
    static SectionCard *withoutPadding() { return new SectionCard({}, 0); }

    QVBoxLayout *content() const { return m_content; }
    void setTitle(const QString &title);
    /// Its tint and line set it apart from the others.
    void setTone(Tone tone) { m_tone = tone; }
    /// Off for a card inside another one: it only ends in a line.
    void setFramed(bool framed);
    /// At the end of the heading.
    void addToHeading(QWidget *widget);
    /// Directly behind the heading's text.
    void addToTitle(QWidget *widget);
    /// Behind the heading's text, or below the heading while the card is narrower than `besideFrom`.
    void setActions(QWidget *actions, int besideFrom);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

    bool hasActionsBelow() const { return m_actions && width() < m_actionsBesideFrom; }

private:
    void placeActions();

    QHBoxLayout *m_heading = nullptr;
    Label *m_title = nullptr;
    QVBoxLayout *m_content;
    QWidget *m_actions = nullptr;
    int m_actionsBesideFrom = 0;
    std::optional<Tone> m_tone;
    bool m_framed = true;
};
