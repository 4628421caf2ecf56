/*
 * Lays out a dimmed overlay with a title bar above a scrollable document. The constructor fills
 * the overlay's card and puts the close button into the action row before anything else, and
 * addAction relies on that button being there. place derives the card's rectangle from the size of
 * the page underneath.
 */
#include "ui/dialogs/papers/paper_viewer.h"

#include "ui/dialogs/papers/pdf_viewer.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/label.h"

PaperViewer::PaperViewer(QWidget *asker, const QString &title, std::shared_ptr<const PdfDocument> paper)
    : Overlay(asker, Backdrop::Dimmed), m_actions(new QHBoxLayout), m_pages(new PdfViewer(std::move(paper))) {
    setAccessibleName(title);
    auto *bar = new QHBoxLayout;
    bar->setContentsMargins(Gap::cards, Gap::inner, Gap::inner, Gap::inner);
    bar->setSpacing(Gap::controls);
    bar->addWidget((new Label(title, Text::Heading))->elided(), 1);
    m_actions->setSpacing(Gap::tight);
    bar->addLayout(m_actions);
    auto *close = new Button(Button::Kind::Icon, AppLocalizations::of().actionClose(), "close");
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    m_actions->addWidget(close);

    auto *rows = new QVBoxLayout(m_card);
    // Margins keep the pages off the card's border and rounded lower corners.
    rows->setContentsMargins(1, 0, 1, Corner::card);
    rows->setSpacing(0);
    rows->addLayout(bar);
    rows->addWidget(m_pages, 1);
}

void PaperViewer::addAction(const QString &icon, const QString &tooltip, std::function<void()> action) {
    auto *button = new Button(Button::Kind::Icon, tooltip, icon);
    connect(button, &QPushButton::clicked, this, std::move(action));
    // The close button is last, so count() - 1 is the index just before it. With one earlier
    // action the count is 2 and the new button goes to index 1.
    m_actions->insertWidget(m_actions->count() - 1, button);
}

QRect PaperViewer::place(const QSize &page) {
    const QSize most = page - QSize(2 * Gap::cards, 2 * Gap::cards);
    // A page 2000 wide gives 1600, held at 900. One 320 wide gives 256, raised to 300, and `most`
    // then cuts it if the margins leave less.
    const QSize size =
        QSize(std::clamp(page.width() * 8 / 10, 300, 900), std::clamp(page.height() * 9 / 10, 400, 1000))
            .boundedTo(most);
    return {QPoint((page.width() - size.width()) / 2, (page.height() - size.height()) / 2), size};
}
