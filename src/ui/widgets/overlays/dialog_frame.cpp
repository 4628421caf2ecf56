#include "ui/widgets/overlays/dialog_frame.h"

#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

#include <QKeyEvent>
#include <QScrollBar>

namespace {

int heightFor(const QWidget *widget, int width) {
    const QLayout *layout = widget->layout();
    return layout->hasHeightForWidth() ? layout->heightForWidth(width) : layout->sizeHint().height();
}

} // namespace

DialogFrame::DialogFrame(QWidget *asker, const QString &title, int width)
    : Overlay(asker, Backdrop::Dimmed),
      m_width(width),
      m_title(new QHBoxLayout),
      m_titleText((new Label({}, Text::Heading))->wrapped()),
      m_scroll(new ScrollArea(new QWidget)),
      m_content(new QVBoxLayout),
      m_buttons(new QHBoxLayout) {
    auto *rows = new QVBoxLayout(m_card);
    rows->setContentsMargins(0, Gap::sections, 0, Gap::sections);
    rows->setSpacing(0);

    m_title->setContentsMargins(Gap::sections, 0, Gap::sections, 0);
    m_title->setSpacing(Gap::controls);
    m_title->addWidget(m_titleText, 1);
    rows->addLayout(m_title);
    setTitle(title);

    QWidget *inside = m_scroll->widget();
    inside->setLayout(m_content);
    inside->installEventFilter(this);
    m_content->setContentsMargins(Gap::sections, Gap::controls, Gap::sections, 0);
    m_content->setSpacing(Gap::controls);
    m_scroll->setFixedHeight(0);
    rows->addWidget(m_scroll);

    m_buttons->setContentsMargins(Gap::sections, Gap::sections, Gap::sections, 0);
    m_buttons->setSpacing(Gap::controls);
    m_buttons->addStretch(1);
    rows->addLayout(m_buttons);
}

void DialogFrame::setTitle(const QString &title) {
    setAccessibleName(title);
    m_titleText->setText(title);
    m_titleText->setVisible(!title.isEmpty());
}

void DialogFrame::setIcon(const QString &name, Tone tone) {
    setPicture(new MarkView(Marks::iconCircle(name, tone)));
}

void DialogFrame::setPicture(QWidget *picture) {
    m_title->insertWidget(0, picture);
}

void DialogFrame::setWidth(int width) {
    m_width = width;
    arrange();
}

void DialogFrame::addToTitle(QWidget *widget) {
    m_title->addWidget(widget);
}

Button *DialogFrame::addFirstButton(const QString &text, std::function<void()> action) {
    auto *button = new Button(Button::Kind::Text, text);
    connect(button, &QPushButton::clicked, this, std::move(action));
    m_buttons->insertWidget(0, button);
    return button;
}

void DialogFrame::addCloseButton() {
    auto *button = new Button(Button::Kind::Icon, AppLocalizations::of().actionClose(), "close");
    connect(button, &QPushButton::clicked, this, &QWidget::close);
    addToTitle(button);
}

Button *DialogFrame::addButton(Button::Kind kind, const QString &text, std::function<void()> action) {
    auto *button = new Button(kind, text);
    connect(
        button, &QPushButton::clicked, this, action ? std::move(action) : [this] { close(); });
    m_buttons->addWidget(button);
    if (kind == Button::Kind::Filled)
        m_filled = button;
    return button;
}

QRect DialogFrame::place(const QSize &page) {
    const int width = std::min(m_width, page.width() - 2 * Gap::cards);
    const int height = fit(width, page.height() - 2 * Gap::cards);
    return {(page.width() - width) / 2, (page.height() - height) / 2, width, height};
}

int DialogFrame::fit(int width, int height, bool fills) {
    const int rest = heightFor(m_card, width) - m_scroll->minimumHeight();
    const int room = std::max(0, height - rest);
    // The scroll bar takes its room from the margin, so that all edges stay in line.
    const bool scrolls = heightFor(m_scroll->widget(), width) > room;
    m_content->setContentsMargins(
        Gap::sections, Gap::controls,
        Gap::sections - (scrolls ? m_scroll->verticalScrollBar()->sizeHint().width() : 0), 0);
    m_scroll->setFixedHeight(fills ? room : std::min(room, heightFor(m_scroll->widget(), width)));
    return rest + m_scroll->height();
}

QWidget *DialogFrame::firstFocus() {
    for (QWidget *widget : m_scroll->widget()->findChildren<QWidget *>())
        if (widget->focusPolicy() & Qt::TabFocus && widget->isEnabled() && widget->isVisibleTo(this) &&
            !widget->focusProxy())
            return widget;
    return m_filled;
}

void DialogFrame::keyPressEvent(QKeyEvent *event) {
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (enter && !event->isAutoRepeat() && m_filled) {
        const QWidget *from = window()->focusWidget();
        const bool counts = m_submitFields.isEmpty() ||
                            std::any_of(m_submitFields.begin(), m_submitFields.end(), [&](QWidget *field) {
                                return field == from || field->isAncestorOf(from);
                            });
        if (counts)
            m_filled->click();
    }
    Overlay::keyPressEvent(event);
}

bool DialogFrame::eventFilter(QObject *watched, QEvent *event) {
    if (watched == m_scroll->widget() && event->type() == QEvent::LayoutRequest && isVisible())
        arrange();
    return Overlay::eventFilter(watched, event);
}
