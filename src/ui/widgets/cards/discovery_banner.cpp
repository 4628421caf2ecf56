/*
 * Lays out an icon, a column of two texts, an action button and a close button in one row, and
 * paints a card behind them. Both clicks are passed on as signals and change nothing here, so
 * whoever shows the banner has to remove it.
 */
#include "ui/widgets/cards/discovery_banner.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

DiscoveryBanner::DiscoveryBanner(const Content &content) {
    // Minimum makes the height of the size hint the least height, so the layout doesn't squeeze
    // the wrapped texts.
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(Gap::cards, Gap::controls, Gap::cards, Gap::controls);
    row->setSpacing(Gap::controls);
    row->addWidget(new MarkView(Marks::iconCircle(content.icon, content.tone)));

    auto *lines = new QVBoxLayout;
    lines->setSpacing(0);
    lines->addWidget((new Label(content.title, Text::Body, Weight::Bold))->wrapped());
    lines->addWidget(
        (new Label(content.text, Text::Small, Weight::Regular, &QvPalette::mutedText))->wrapped());
    // The stretch gives the free width to the texts; the icon and the buttons have none.
    row->addLayout(lines, 1);

    auto *action = new Button(Button::Kind::Text, content.action);
    connect(action, &QPushButton::clicked, this, &DiscoveryBanner::actionPressed);
    row->addWidget(action);
    auto *close = new Button(Button::Kind::Icon, AppLocalizations::of().actionDismiss(), "close");
    connect(close, &QPushButton::clicked, this, &DiscoveryBanner::dismissed);
    row->addWidget(close);
}

void DiscoveryBanner::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    Draw::box(painter, rect(), Corner::card, colors.surface, colors.thinLine);
}
