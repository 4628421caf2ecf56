/*
 * Builds a card as a column of an optional heading row above a content layout that the caller
 * fills, and paints its background itself. The heading row and its label exist only when the
 * constructor gets a title, so setTitle(), addToHeading() and addToTitle() need a card built with
 * one. The actions widget moves between the heading and the column as the width changes, which is
 * checked again at each resize.
 */
#include "ui/widgets/cards/section_card.h"

#include "ui/theme/draw.h"
#include "ui/widgets/controls/label.h"

SectionCard::SectionCard(const QString &title, int padding) : m_content(new QVBoxLayout) {
    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(padding, padding, padding, padding);
    rows->setSpacing(Gap::inner);
    if (!title.isEmpty()) {
        m_heading = new QHBoxLayout;
        m_heading->setSpacing(Gap::inner);
        m_title = new Label(title.toUpper(), Text::Capitals, Weight::Bold, &QvPalette::mutedText);
        m_heading->addWidget(m_title->elided(), 1);
        rows->addLayout(m_heading);
    }
    m_content->setContentsMargins(0, 0, 0, 0);
    // Without padding the parts of the content touch.
    m_content->setSpacing(padding ? Gap::controls : 0);
    rows->addLayout(m_content, 1);
}

void SectionCard::setTitle(const QString &title) {
    m_title->setText(title.toUpper());
}

void SectionCard::setFramed(bool framed) {
    m_framed = framed;
    update();
}

void SectionCard::addToHeading(QWidget *widget) {
    m_heading->addWidget(widget);
}

void SectionCard::addToTitle(QWidget *widget) {
    // The title gives up its stretch to a spacer behind the new widget, or the widget would land
    // at the far end.
    m_heading->setStretch(0, 0);
    m_heading->insertWidget(1, widget);
    m_heading->insertStretch(2, 1);
}

void SectionCard::setActions(QWidget *actions, int besideFrom) {
    m_actions = actions;
    m_actionsBesideFrom = besideFrom;
    placeActions();
}

void SectionCard::resizeEvent(QResizeEvent *) {
    placeActions();
}

void SectionCard::placeActions() {
    if (!m_actions)
        return;
    QBoxLayout *place = hasActionsBelow() ? static_cast<QBoxLayout *>(layout()) : m_heading;
    // Index 1 is behind the title in the heading, and between heading and content in the column.
    // Inserting also takes the widget out of the layout it was in; the check spares a new layout
    // at each resize.
    if (place->indexOf(m_actions) < 0)
        place->insertWidget(1, m_actions);
}

void SectionCard::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    if (!m_framed)
        return painter.fillRect(0, height() - 1, width(), 1, colors.thinLine);
    Draw::box(painter, rect(), Corner::card, m_tone ? colors[*m_tone].tint : colors.surface,
              m_tone ? colors[*m_tone].line : colors.thinLine);
}
