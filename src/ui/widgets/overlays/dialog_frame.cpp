/*
 * Lays out a dialog as rows on a card: title, scrolling content and buttons. Callers add content
 * and buttons; `addButton` also notes which button is the filled one and which cancels, and focus,
 * Enter and the X depend on these two. `place` centres the card and lets `fit` share out the
 * height, and a layout request from the content runs that again while the dialog is visible.
 * `pressEnter` either clicks the filled button or moves the focus on.
 */
#include "ui/widgets/overlays/dialog_frame.h"

#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/controls/reading_order.h"

#include <QKeyEvent>
#include <QLineEdit>

namespace {

// Wrapped labels get taller as the width shrinks, so the plain size hint would be wrong for such a
// layout. The widget must have a layout.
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
    // The filter sees the layout requests of the content, which is how the dialog follows content
    // that grows or shrinks.
    inside->installEventFilter(this);
    m_content->setContentsMargins(Gap::sections, Gap::controls, Gap::sections, Gap::controls);
    m_content->setSpacing(Gap::controls);
    m_scroll->setBarInMargin();
    m_scroll->setFixedHeight(0);
    rows->addWidget(m_scroll);

    m_buttons->setContentsMargins(Gap::sections, Gap::controls, Gap::sections, 0);
    m_buttons->setSpacing(Gap::controls);
    // The stretch pushes later buttons to the right. `addFirstButton` inserts before it and so
    // lands at the left edge.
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

std::function<void()> DialogFrame::closing(std::function<void()> then) {
    return [this, then = std::move(then)] {
        close();
        then();
    };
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

void DialogFrame::prepare() {
    // The answer depends on the buttons added so far: one without an action sets `m_cancel`, and
    // then there is no X.
    if (!needsCloseButton())
        return;
    auto *button = new Button(Button::Kind::Icon, AppLocalizations::of().actionClose(), "close");
    connect(button, &QPushButton::clicked, this, &QWidget::close);
    addToTitle(button);
}

Button *DialogFrame::addButton(Button::Kind kind, const QString &text, std::function<void()> action) {
    const bool filled = kind == Button::Kind::Filled;
    auto *button = new Button(action || filled ? kind : Button::Kind::Outlined, text);
    m_buttons->addWidget(button);
    button->installEventFilter(this);
    if (filled)
        m_filled = button;
    // A filled button without an action, such as the OK of `tell`, becomes both `m_filled` and
    // `m_cancel`: Enter presses it, and it closes the dialog.
    if (!action) {
        m_cancel = button;
        action = [this] { close(); };
    }
    connect(button, &QPushButton::clicked, this, std::move(action));
    return button;
}

Button *DialogFrame::addSaveButtons(const ActionGuard &guard, const QString &text,
                                    std::function<void()> save) {
    addButton(Button::Kind::Outlined, AppLocalizations::of().actionCancel());
    Button *button = addButton(Button::Kind::Filled, text, std::move(save));
    // While the guard is held, Escape is off and the other buttons are disabled, among them
    // Cancel, the X and those in the content. The save button is left out because `setBusy`
    // handles it.
    connect(&guard, &ActionGuard::activeChanged, button, [this, button](bool busy) {
        setClosesOnEscape(!busy);
        for (Button *other : findChildren<Button *>())
            if (other != button)
                other->setDisabled(busy);
        button->setBusy(busy);
    });
    return button;
}

void DialogFrame::addAboveButtons(QWidget *widget) {
    auto *rows = static_cast<QVBoxLayout *>(m_card->layout());
    auto *row = new QHBoxLayout;
    row->setContentsMargins(Gap::sections, Gap::controls, Gap::sections, 0);
    row->addWidget(widget);
    // The buttons must stay the last row. With title, content and buttons, count() - 1 is 2, so
    // the new row goes between the last two.
    rows->insertLayout(rows->count() - 1, row);
    m_aboveButtons = widget;
}

void DialogFrame::focusCancel() {
    if (m_cancel)
        m_cancel->setFocus(Qt::OtherFocusReason);
}

QRect DialogFrame::place(const QSize &page) {
    // The card gives way to a narrow page but never exceeds `m_width`: 420 on a page 1000 wide
    // starts at (1000 - 420) / 2 = 290.
    const int width = std::min(m_width, page.width() - 2 * Gap::cards);
    const int height = fit(width, page.height() - 2 * Gap::cards);
    return {(page.width() - width) / 2, (page.height() - height) / 2, width, height};
}

int DialogFrame::fit(int width, int height, bool fills) {
    const int wanted = heightFor(m_scroll->widget(), width);
    // What the card needs besides the content. The content height and gap left by the previous
    // call are taken out, or repeated calls would add them up. For example, a card of 300 with 100
    // of content and no gap gives 200; if the content wants 500 and `height` is 600, 700 is too
    // much and it scrolls in 400 less the gap.
    const int around =
        heightFor(m_card, width) - m_scroll->minimumHeight() - m_title->contentsMargins().bottom();
    m_scrolls = around + wanted > height;
    // The line above scrolling content keeps its distance from the title.
    const int gap = m_scrolls ? Gap::controls : 0;
    if (gap != m_title->contentsMargins().bottom())
        m_title->setContentsMargins(Gap::sections, 0, Gap::sections, gap);
    const int room = std::max(0, height - around - gap);
    m_scroll->setFixedHeight(fills ? room : std::min(room, wanted));
    return around + gap + m_scroll->height();
}

QWidget *DialogFrame::firstFocus() {
    QWidget *first = ReadingOrder::stopsIn(m_scroll->widget()).value(0);
    // A red question opens on Cancel even if its content starts with a checkbox, so a quick Enter
    // destroys nothing. A line edit that comes first still gets the focus, as something is to be
    // typed.
    if (m_cancel && m_filled && m_filled->destroys() && !qobject_cast<QLineEdit *>(first))
        return m_cancel;
    if (first)
        return first;
    return m_filled && m_filled->isVisible() && m_filled->isEnabled() ? m_filled : m_cancel;
}

void DialogFrame::keyPressEvent(QKeyEvent *event) {
    const bool enter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    // A key that is held down repeats, and the repeats must not submit again. Fields that use
    // Enter themselves, such as a text with several lines, don't pass it on to here.
    if (enter && !event->isAutoRepeat() && m_filled && m_filled->isVisible())
        pressEnter();
    Overlay::keyPressEvent(event);
}

void DialogFrame::pressEnter() {
    QWidget *from = window()->focusWidget();
    const auto holdsFocus = [from](const QWidget *field) { return field->isAncestorOf(from); };
    // A field counts as well when the focus is on a widget inside it.
    if (m_submitFields.isEmpty() || std::ranges::any_of(m_submitFields, holdsFocus) ||
        (m_aboveButtons && holdsFocus(m_aboveButtons)))
        return m_filled->click();
    // Skip buttons: the next Enter would press them.
    const QWidgetList stops = ReadingOrder::stopsIn(m_scroll->widget());
    // If the focus is on none of the stops, indexOf() gives -1 and the search starts at the first
    // one. From the last field it reaches the end, and the filled button gets the focus without
    // being pressed.
    const auto next = std::find_if(stops.begin() + stops.indexOf(from) + 1, stops.end(),
                                   [](QWidget *stop) { return !qobject_cast<QPushButton *>(stop); });
    (next == stops.end() ? m_filled.data() : *next)->setFocus(Qt::TabFocusReason);
}

void DialogFrame::paintEvent(QPaintEvent *event) {
    Overlay::paintEvent(event);
    if (!m_scrolls)
        return;
    QPainter painter(this);
    // The scroll area's geometry is relative to the card, while the painter works in the dialog.
    // For an area from 100 to 299 the lines are at 99 and 300, just outside the content.
    const QRect area = m_scroll->geometry().translated(m_card->pos());
    for (const int y : {area.top() - 1, area.bottom() + 1})
        painter.fillRect(area.x(), y, area.width(), 1, BrenkTokens::of().thinLine);
}

bool DialogFrame::eventFilter(QObject *watched, QEvent *event) {
    if (watched == m_scroll->widget() && event->type() == QEvent::LayoutRequest && isVisible())
        arrange();
    // Returning true keeps the event from the button.
    if (qobject_cast<Button *>(watched) && m_strayText.holds(*event))
        return true;
    return Overlay::eventFilter(watched, event);
}
