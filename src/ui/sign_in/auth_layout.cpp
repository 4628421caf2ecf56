/*
 * Builds the frame of the sign-in pages: a column of fixed width, centred in a scroll area, with a
 * card as its last entry and a back arrow on top. CardPage sets this up once, but decides about
 * going back each time it is shown, since that depends on the page stack. AuthLayout puts the
 * brand above the card and the title first inside it, so whatever a derived page adds to card()
 * follows below the title.
 */
#include "ui/sign_in/auth_layout.h"

#include "ui/theme/brand.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/pages/page_stack.h"

namespace {

constexpr int cardPadding = Gap::sections + Gap::inner;
constexpr int layoutWidth = 460;

} // namespace

Button *wideButton(Button::Kind kind, const QString &text, const QString &icon) {
    auto *button = new Button(kind, text, icon);
    button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    if (kind == Button::Kind::Filled)
        button->setMinimumHeight(Height::bar);
    return button;
}

QLayout *iconLine(const QString &icon, const QString &text) {
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::controls);
    // Aligned to the top, so that the icon stays beside the first line when the text wraps.
    row->addWidget(new MarkView(Marks::icon(icon, &QvPalette::primary, IconSize::frame)), 0, Qt::AlignTop);
    row->addWidget(Label::muted(text)->wrapped(), 1);
    return row;
}

CardPage::CardPage(int width, Back back)
    : m_back(back),
      m_column(new QVBoxLayout),
      m_card(new SectionCard({}, cardPadding)),
      m_arrow(new Button(Button::Kind::Icon, AppLocalizations::of().actionBack(), "arrow_back", this)) {
    auto *column = new QWidget;
    column->setFixedWidth(width);
    column->setLayout(m_column);
    m_column->setContentsMargins(0, 0, 0, 0);
    m_column->setSpacing(Gap::sections);
    m_column->addWidget(m_card);

    auto *inside = new QWidget;
    auto *middle = new QGridLayout(inside);
    middle->setContentsMargins(Gap::cards, Gap::sections, Gap::cards, Gap::sections);
    middle->addWidget(column, 1, 1);
    for (const int side : {0, 2}) {
        middle->setRowStretch(side, 1);
        middle->setColumnStretch(side, 1);
    }

    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(new ScrollArea(inside));

    m_arrow->move(Gap::cards, Gap::cards);
    m_arrow->resize(m_arrow->sizeHint());
    // The arrow is in no layout, so it doesn't scroll with the card. The scroll area was added to
    // the page after it and would cover it without raise().
    m_arrow->raise();
    m_arrow->hide();
    connect(m_arrow, &Button::clicked, this, [this] { PageStack::of(this).back(); });
}

// Inserts just before the card, so several widgets stand in the order of the calls: the first gets
// index 0, the second index 1.
void CardPage::addAbove(QWidget *widget) {
    m_column->insertWidget(m_column->count() - 1, widget, 0, Qt::AlignHCenter);
}

void CardPage::showEvent(QShowEvent *event) {
    PageStack &pages = PageStack::of(this);
    if (m_back == Back::Refused)
        pages.refuseBack(this);
    m_arrow->setVisible(m_back == Back::Allowed && pages.canGoBack());
    QWidget::showEvent(event);
}

AuthLayout::AuthLayout(const QString &title, const QString &subtitle, Back back)
    : CardPage(layoutWidth, back) {
    addAbove(new BrandLockup);
    auto *heading = new QVBoxLayout;
    heading->setSpacing(Gap::tight);
    heading->addWidget((new Label(title, Text::Title, Weight::Bold))->wrapped());
    if (!subtitle.isEmpty())
        heading->addWidget(Label::muted(subtitle, Text::Control)->wrapped());
    card()->addLayout(heading);
    card()->addSpacing(Gap::tight);
}
