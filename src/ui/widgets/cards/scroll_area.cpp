#include "ui/widgets/cards/scroll_area.h"

#include "ui/theme/sizes.h"
#include "ui/widgets/controls/reading_order.h"

#include <QApplication>
#include <QLabel>
#include <QPointer>
#include <QScrollBar>
#include <QTimer>
#include <QWheelEvent>

namespace {

/// A layout request reaches only the next parent, so each level needs its own pass.
void finishLayouts(const QWidget *widget) {
    for (; widget; widget = widget->parentWidget())
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
}

QRect areaIn(const QWidget *content, const QWidget *widget) {
    return {widget->mapTo(content, QPoint()), widget->size()};
}

/// Scrolls each area around the widget. Where not everything fits, the tops of `origin` and of the widget
/// matter more than its bottom.
void scrollTo(QWidget *widget, const QWidget *origin) {
    for (QWidget *around = widget->parentWidget(); around; around = around->parentWidget()) {
        auto *area = qobject_cast<QScrollArea *>(around);
        if (!area || !area->widget()->isAncestorOf(widget) || !area->widget()->isAncestorOf(origin))
            continue;
        const QRect wanted = areaIn(area->widget(), widget);
        const int top = std::min(wanted.top(), areaIn(area->widget(), origin).top()) - Gap::inner;
        const int least = wanted.bottom() + Gap::inner - area->height();
        QScrollBar *bar = area->verticalScrollBar();
        const int value = std::min(top, std::max(bar->value(), least));
        if (origin == widget || value > bar->value())
            bar->setValue(value);
    }
}

/// Where to end the visible part: above a control that would be cut, and above a heading that would be left
/// without its controls. The controls of a group that fit stay visible.
int endBetweenControls(QWidget *content, int height) {
    const QWidgetList parts = ReadingOrder::widgetsIn(content);
    int end = height;
    for (const QWidget *part : parts)
        if (const QRect area = areaIn(content, part);
            !part->layout() && area.top() < end && area.bottom() >= height && 3 * area.height() < height)
            end = area.top();
    const QWidget *last = content;
    for (const QWidget *part : parts)
        if (areaIn(content, part).top() < end)
            last = part;
    return qobject_cast<const QLabel *>(last) && last->font().bold() ? areaIn(content, last).top() : end;
}

} // namespace

ScrollArea::ScrollArea(QWidget *content, QWidget *parent) : QScrollArea(parent) {
    setWidget(content);
    setWidgetResizable(true);
    setFocusPolicy(Qt::NoFocus);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    content->setAutoFillBackground(false);
    connect(qApp, &QApplication::focusChanged, this, &ScrollArea::follow);
    connect(verticalScrollBar(), &QScrollBar::rangeChanged, this, &ScrollArea::fitViewport,
            Qt::QueuedConnection);
}

// The focus also changes while the content is being deleted.
ScrollArea::~ScrollArea() {
    disconnect(qApp, &QApplication::focusChanged, this, &ScrollArea::follow);
}

// Doesn't scroll on a mouse click, since a pressed button has to stay under the pointer, nor when the window
// becomes active again, nor to something high, such as a number pad, which would push out what is above it.
void ScrollArea::follow(QWidget *before, QWidget *now) {
    if (!before || !now || !widget() || !widget()->isAncestorOf(now) ||
        QApplication::mouseButtons() != Qt::NoButton || 2 * now->height() > viewport()->height())
        return;
    ensureWidgetVisible(now, 0, Gap::sections);
}

void ScrollArea::setBarInMargin() {
    m_barInMargin = true;
}

void ScrollArea::setEndsBetweenControls() {
    m_endsBetweenControls = true;
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, &ScrollArea::fitViewport,
            Qt::QueuedConnection);
}

/// Qt scrolls only over the viewport, not over the margin that is left below the last whole control.
bool ScrollArea::event(QEvent *event) {
    if (event->type() != QEvent::Wheel)
        return QScrollArea::event(event);
    wheelEvent(static_cast<QWheelEvent *>(event));
    return event->isAccepted();
}

void ScrollArea::resizeEvent(QResizeEvent *event) {
    QScrollArea::resizeEvent(event);
    if (m_endsBetweenControls)
        QMetaObject::invokeMethod(this, &ScrollArea::fitViewport, Qt::QueuedConnection);
}

void ScrollArea::fitViewport() {
    if (!widget() || (!m_barInMargin && !m_endsBetweenControls))
        return;
    const bool scrolls = widget()->height() > height();
    const int end = scrolls && m_endsBetweenControls && verticalScrollBar()->value() == 0
                        ? endBetweenControls(widget(), height())
                        : height();
    const QMargins margins(0, 0, scrolls && m_barInMargin ? -verticalScrollBar()->sizeHint().width() : 0,
                           height() - end);
    if (margins != viewportMargins())
        setViewportMargins(margins);
}

void ScrollArea::reveal(QWidget *widget) {
    QTimer::singleShot(0, widget, [widget] { revealBelow(widget, widget); });
}

void ScrollArea::revealBelow(QWidget *widget, QWidget *origin) {
    if (!widget->isVisible())
        return;
    finishLayouts(widget);
    scrollTo(widget, origin);
}
