/*
 * Covers a page with a child widget that holds one card and takes the mouse and key events meant
 * for what lies below. `open` notes the focus, lets the subclass fill the card in `prepare` and
 * position it in `place`, then moves the focus inside. The event filter repeats the placing when
 * the page is resized or the card's layout changes. On closing, the focus goes back first and
 * `closed` is emitted last.
 */
#include "ui/widgets/overlays/overlay.h"

#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/reading_order.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLineEdit>
#include <QStackedWidget>

namespace {

// An overlay on a page that its stack has hidden isn't visible, so it drops out here and can't
// block the page shown instead.
QList<Overlay *> overlaysOf(const QWidget *widget) {
    QList<Overlay *> found = widget->window()->findChildren<Overlay *>();
    found.removeIf([](const Overlay *overlay) { return !overlay->isVisible(); });
    return found;
}

/// Blocks the shortcuts of a page while an overlay lies above it.
class ShortcutGate : public QObject {
protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (event->type() != QEvent::Shortcut)
            return false;
        QObject *owner = watched;
        // A QShortcut is no widget, so its nearest parent that is one tells where the shortcut
        // belongs.
        while (owner && !owner->isWidgetType())
            owner = owner->parent();
        const auto *widget = static_cast<QWidget *>(owner);
        const Overlay *front = widget ? Overlay::top(widget) : nullptr;
        return front && front != widget && !front->isAncestorOf(widget);
    }
};

} // namespace

Overlay::Overlay(QWidget *asker, Backdrop backdrop)
    : QWidget(pageOf(asker), Qt::SubWindow), m_card(new QWidget(this)), m_asker(asker), m_backdrop(backdrop) {
    static auto *gate = [] {
        auto *made = new ShortcutGate;
        qApp->installEventFilter(made);
        return made;
    }();
    Q_UNUSED(gate)
    hide();
    setAttribute(Qt::WA_DeleteOnClose);
    setFocusPolicy(Qt::ClickFocus);
    // The overlay's parent is the page, so the end of the asker alone wouldn't delete it.
    connect(asker, &QObject::destroyed, this, &QObject::deleteLater);
    // A click that hits no control, such as the second of a double click, leaves the focus where it was.
    connect(qApp, &QApplication::focusChanged, this, [this](QWidget *from, QWidget *to) {
        if (to == this && from && isAncestorOf(from) && from->isVisible() && from->isEnabled())
            from->setFocus(Qt::OtherFocusReason);
    });
    parentWidget()->installEventFilter(this);
    m_card->installEventFilter(this);
}

void Overlay::open() {
    m_focusBefore = window()->focusWidget();
    prepare();
    arrange();
    show();
    raise();
    QWidget *first = firstFocus();
    // With no control to take the focus, the overlay takes it itself, so that Escape still reaches
    // `keyPressEvent`.
    if (!first)
        first = ReadingOrder::stopsIn(this).value(0, this);
    first->setFocus(Qt::OtherFocusReason);
    // Selected, so that typing replaces the value instead of adding to it.
    if (auto *line = qobject_cast<QLineEdit *>(window()->focusWidget()); line && isAncestorOf(line))
        line->selectAll();
}

QWidget *Overlay::pageOf(QWidget *asker) {
    QWidget *page = asker->window();
    // The climb goes on past the first stack, so with nested stacks the page of the outermost one
    // wins.
    for (QWidget *widget = asker; widget && !widget->isWindow(); widget = widget->parentWidget())
        if (qobject_cast<QStackedWidget *>(widget->parentWidget()))
            page = widget;
    return page;
}

Overlay *Overlay::top(const QWidget *asker) {
    Overlay *front = nullptr;
    // `raise` moves a widget to the end of its parent's children, so a higher index means further
    // in front.
    for (Overlay *overlay : overlaysOf(asker))
        if (!front || overlay->parentWidget()->children().indexOf(overlay) >
                          front->parentWidget()->children().indexOf(front))
            front = overlay;
    return front;
}

void Overlay::dismissAll(const QWidget *window) {
    for (Overlay *overlay : window->window()->findChildren<Overlay *>()) {
        overlay->blockSignals(true);
        // Hidden, not closed: `closeEvent` doesn't run and the focus isn't handed back. Overlays
        // on hidden pages are included, unlike in `overlaysOf`.
        overlay->hide();
        overlay->deleteLater();
    }
}

void Overlay::arrange() {
    resize(parentWidget()->size());
    m_card->setGeometry(place(size()));
    update();
}

bool Overlay::event(QEvent *event) {
    switch (event->type()) {
    // A single press isn't listed, since `mousePressEvent` needs it. QWidget would turn a double
    // click into another press.
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::Wheel:
    case QEvent::ContextMenu:
        // Don't let the event through to the page below.
        event->accept();
        return true;
    default:
        return QWidget::event(event);
    }
}

bool Overlay::eventFilter(QObject *watched, QEvent *event) {
    const bool resized = watched == parentWidget() && event->type() == QEvent::Resize;
    const bool changed = watched == m_card && event->type() == QEvent::LayoutRequest;
    if (isVisible() && (resized || changed))
        arrange();
    return QWidget::eventFilter(watched, event);
}

void Overlay::closeEvent(QCloseEvent *event) {
    QWidget::closeEvent(event);
    // Focus that has already moved outside the overlay stays there. If the window has no focus
    // widget, `this` stands in and counts as inside.
    if (m_focusBefore && isAncestorOf(window()->focusWidget() ? window()->focusWidget() : this))
        m_focusBefore->setFocus(Qt::OtherFocusReason);
    Q_EMIT closed();
}

void Overlay::keyPressEvent(QKeyEvent *event) {
    if (event->key() == Qt::Key_Escape && m_closesOnEscape)
        close();
    // Accepted for every key, so that unused ones don't climb to the page.
    event->accept();
}

void Overlay::mousePressEvent(QMouseEvent *event) {
    if (m_closesOnPressBeside && m_closesOnEscape && !m_card->geometry().contains(event->pos()))
        close();
}

void Overlay::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    if (m_backdrop == Backdrop::Dimmed)
        painter.fillRect(rect(), QColor(0, 0, 0, 77));
    const QvPalette &colors = BrenkTokens::of();
    Draw::shadow(painter, m_card->geometry(), Corner::card);
    Draw::box(painter, m_card->geometry(), Corner::card, colors.surface, colors.thinLine);
}
