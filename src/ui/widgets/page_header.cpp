/*
 * Paints an ink-coloured bar with a title, a line below it and a row of widgets at its end. The
 * constructor builds the layouts once; later calls change the two texts or append to the end row.
 */
#include "ui/widgets/page_header.h"

#include "ui/theme/sizes.h"
#include "ui/widgets/button.h"
#include "ui/widgets/label.h"

PageHeader::PageHeader(const QString &title, const QString &line)
    : m_title((new Label(title, Text::Title, Weight::Bold, &QvPalette::inkText))->elided()),
      m_line((new Label(line, Text::Small, Weight::Regular, &QvPalette::inkMuted))->elided()),
      m_end(new QHBoxLayout) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setMinimumHeight(Height::titleBar);
    auto *row = new QHBoxLayout(this);
    row->setContentsMargins(Gap::cards, Gap::tight, Gap::inner, Gap::tight);
    row->setSpacing(Gap::controls);
    auto *texts = new QVBoxLayout;
    texts->setSpacing(0);
    // This stretch and its twin below keep the texts centred in height, also when the title stands
    // alone.
    texts->addStretch(1);
    texts->addWidget(m_title);
    texts->addWidget(m_line);
    texts->addStretch(1);
    row->addLayout(texts, 1);
    m_end->setSpacing(Gap::tight);
    row->addLayout(m_end);
    // The label has its text already; this call hides it if the text is empty.
    setLine(line);
}

void PageHeader::setTitle(const QString &title) {
    m_title->setText(title);
}

void PageHeader::setLine(const QString &line) {
    m_line->setText(line);
    m_line->setVisible(!line.isEmpty());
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
    // Painted after the fill, or the fill would cover it.
    if (colors.dark)
        painter.fillRect(0, height() - 1, width(), 1, colors.inkLine);
}
