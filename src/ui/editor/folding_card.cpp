/*
 * Hides or shows the card's body when the arrow or the heading strip is clicked. Both ways end in
 * setOpen, and the body's own hidden flag is the only record of the state.
 */
#include "ui/editor/folding_card.h"

#include "core/text/app_localizations.h"
#include "ui/widgets/controls/button.h"

#include <QMouseEvent>

FoldingCard::FoldingCard(const QString &title)
    : SectionCard(title, Gap::controls),
      m_body(new QWidget),
      m_rows(new QVBoxLayout(m_body)),
      m_arrow(new Button(Button::Kind::Icon, AppLocalizations::of().a11yCollapse(), "expand_less")) {
    layout()->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::controls);
    m_rows->setContentsMargins(0, 0, 0, 0);
    m_rows->setSpacing(Gap::controls);
    m_arrow->setAccessibleName(title);
    SectionCard::addToHeading(m_arrow);
    content()->addWidget(m_body);
    // isHidden tells whether the body itself was hidden, so it is right even while the whole card
    // isn't on screen.
    connect(m_arrow, &Button::clicked, this, [this] { setOpen(m_body->isHidden()); });
}

void FoldingCard::addToHeading(QWidget *widget) {
    SectionCard::addToHeading(widget);
    // Adding the arrow again puts it after the new widget.
    SectionCard::addToHeading(m_arrow);
}

void FoldingCard::mouseReleaseEvent(QMouseEvent *event) {
    if (event->pos().y() <= m_arrow->geometry().bottom())
        setOpen(m_body->isHidden());
}

// The card must already have a parent widget here, as its layout is looked up.
void FoldingCard::setOpen(bool open) {
    m_body->setVisible(open);
    // Without this, a closed card would be stretched to the height of the card beside it.
    if (QLayout *around = parentWidget()->layout())
        around->setAlignment(this, open ? Qt::Alignment() : Qt::AlignTop);
    m_arrow->setIcon(open ? "expand_less" : "expand_more");
    m_arrow->setToolTip(open ? AppLocalizations::of().a11yCollapse() : AppLocalizations::of().a11yExpand());
}
