/*
 * Lays out the dark bar over a page as one row: an optional back arrow, the texts with widgets
 * beside the title, an optional middle and the end row. The add methods find their place from the
 * trailing stretch or the end layout, so a back arrow put in front doesn't disturb them.
 */
#include "ui/widgets/pages/page_header.h"

#include "ui/theme/sizes.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/pages/page_stack.h"

PageHeader::PageHeader(const QString &title, const QString &line)
    : m_title((new Label(title, Text::Title, Weight::Bold, &QvPalette::inkText))->elided()),
      m_line((new Label(line, Text::Small, Weight::Regular, &QvPalette::inkMuted))->elided()),
      m_row(new QHBoxLayout(this)),
      m_start(new QHBoxLayout),
      m_end(new QHBoxLayout) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    // Sets a least height only, so the bar can still grow with its content.
    m_row->addStrut(Height::titleBar);
    m_row->setContentsMargins(Gap::cards, 0, Gap::inner, 0);
    m_row->setSpacing(Gap::controls);
    auto *texts = new QVBoxLayout;
    texts->setSpacing(0);
    texts->addStretch(1);
    texts->addLayout(m_start);
    texts->addWidget(m_line);
    texts->addStretch(1);
    m_start->setSpacing(Gap::controls);
    m_start->addWidget(m_title);
    // Has to stay the last item, as addBesideTitle inserts before it.
    m_start->addStretch(1);
    m_row->addLayout(texts, 1);
    m_end->setSpacing(Gap::tight);
    m_row->addLayout(m_end);
    setLine(line);
}

void PageHeader::setTitle(const QString &title) {
    m_title->setText(title);
}

void PageHeader::setLine(const QString &line) {
    m_line->setText(line);
    m_line->setVisible(!line.isEmpty());
}

void PageHeader::setMuted() {
    m_title->setShade(&QvPalette::inkMuted);
}

void PageHeader::addBackArrow(std::function<void()> back) {
    auto *arrow = new Button(Button::Kind::Icon, AppLocalizations::of().actionBack(), "arrow_back");
    arrow->setOnInk();
    // The stack is looked up at the click, not here, where the header may not be in a window yet.
    connect(arrow, &Button::clicked, this,
            [this, back = std::move(back)] { back ? back() : PageStack::of(this).back(); });
    m_row->insertWidget(0, arrow);
}

void PageHeader::addBesideTitle(QWidget *widget) {
    // With only title and stretch the count is 2, so the widget goes to index 1; the next one goes
    // to 2, after it.
    m_start->insertWidget(m_start->count() - 1, widget);
}

void PageHeader::addInMiddle(QWidget *widget) {
    m_row->insertWidget(m_row->indexOf(static_cast<QLayoutItem *>(m_end)), widget);
    // The end row now gets the same stretch as the texts, which holds the widget near the middle,
    // and the stretch inserted below pushes the end widgets to the right.
    m_row->setStretchFactor(m_end, 1);
    m_end->insertStretch(0);
}

void PageHeader::add(QWidget *widget) {
    if (auto *button = qobject_cast<Button *>(widget))
        button->setOnInk();
    m_end->addWidget(widget);
}

void PageHeader::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    painter.fillRect(rect(), colors.ink);
    if (colors.dark)
        painter.fillRect(0, height() - 1, width(), 1, colors.inkLine);
}
