#include "ui/widgets/overlays/window_input.h"

#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/reading_order.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/overlays/overlay.h"

#include <QDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMouseEvent>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QStyleHints>
#include <QTextEdit>
#include <QTimer>
#include <QWindow>

namespace {

constexpr char wasHidden[] = "wasHidden";

/// The dialogs and pop-ups of the system keep their own ways.
bool isOurs(const QWidget *widget) {
    return widget && widget->window()->windowType() == Qt::Window &&
           !qobject_cast<QDialog *>(widget->window());
}

QWidget *widgetOf(const QWindow *window) {
    for (QWidget *widget : QApplication::topLevelWidgets())
        if (widget->windowHandle() == window)
            return widget;
    return nullptr;
}

bool hasSeveralLines(const QWidget *widget) {
    return qobject_cast<const QPlainTextEdit *>(widget) || qobject_cast<const QTextEdit *>(widget);
}

bool takesSecondClick(const QWidget *widget) {
    const auto *label = qobject_cast<const QLabel *>(widget);
    return RepeatedClicks::areAllowed(widget) || qobject_cast<const QLineEdit *>(widget) ||
           qobject_cast<const QScrollBar *>(widget) || hasSeveralLines(widget->parentWidget()) ||
           (label && label->textInteractionFlags() & Qt::TextSelectableByMouse);
}

/// It sees the mouse at the window, before a click has moved the focus.
class OnePress : public QObject {
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        switch (event->type()) {
        case QEvent::MouseButtonPress:
            if (!watched->isWindowType())
                return false;
            m_before = std::exchange(m_pressed, under(watched, event));
            m_swallows = m_pressed && followsSwallowed(*static_cast<QMouseEvent *>(event));
            return m_swallows;
        case QEvent::MouseButtonDblClick:
            // The window gets the second press first, and this event after it.
            if (watched->isWindowType() && m_pressed)
                m_swallows = m_swallows || m_pressed != m_before || !takesSecondClick(m_pressed);
            if (const auto *click = static_cast<QMouseEvent *>(event); m_swallows)
                m_swallowed = {click->timestamp(), click->globalPosition()};
            return m_swallows;
        case QEvent::MouseMove:
            return m_swallows && watched->isWidgetType() && static_cast<QMouseEvent *>(event)->buttons();
        case QEvent::MouseButtonRelease:
            if (!m_swallows || !watched->isWidgetType())
                return false;
            m_swallows = false;
            return true;
        case QEvent::KeyPress:
            return isHeldEnter(static_cast<QKeyEvent *>(event));
        default:
            return false;
        }
    }

private:
    static QWidget *under(QObject *window, QEvent *event) {
        QWidget *widget = widgetOf(static_cast<QWindow *>(window));
        return isOurs(widget) ? widget->childAt(static_cast<QMouseEvent *>(event)->pos()) : nullptr;
    }

    /// Qt counts a third click as a first one.
    bool followsSwallowed(const QMouseEvent &press) const {
        const QStyleHints *hints = QGuiApplication::styleHints();
        return m_swallowed &&
               press.timestamp() - m_swallowed->first < quint64(hints->mouseDoubleClickInterval()) &&
               (press.globalPosition() - m_swallowed->second).manhattanLength() <=
                   hints->mouseDoubleClickDistance();
    }

    static bool isHeldEnter(const QKeyEvent *key) {
        return key->isAutoRepeat() && (key->key() == Qt::Key_Return || key->key() == Qt::Key_Enter) &&
               !hasSeveralLines(QApplication::focusWidget());
    }

    QPointer<QWidget> m_pressed;
    QPointer<QWidget> m_before;
    bool m_swallows = false;
    /// When and where a click did nothing last.
    std::optional<std::pair<quint64, QPointF>> m_swallowed;
};

class FocusKeeper : public QObject {
public:
    explicit FocusKeeper(QObject *parent) : QObject(parent) {
        connect(qApp, &QApplication::focusChanged, this, &FocusKeeper::follow);
    }

protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (event->type() != QEvent::KeyPress || !watched->isWidgetType())
            return false;
        const auto *key = static_cast<QKeyEvent *>(event);
        auto *widget = static_cast<QWidget *>(watched);
        if ((key->key() != Qt::Key_Tab && key->key() != Qt::Key_Backtab) ||
            key->modifiers() & (Qt::ControlModifier | Qt::AltModifier) || !isOurs(widget))
            return false;
        if (Overlay *front = Overlay::top(widget); front && !front->isAncestorOf(widget))
            widget = front;
        const bool forward = key->key() == Qt::Key_Tab && !(key->modifiers() & Qt::ShiftModifier);
        if (QWidget *next = ReadingOrder::next(widget, forward))
            next->setFocus(forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
        return true;
    }

private:
    void follow(QWidget *before, QWidget *now) {
        if (!before)
            return;
        // A click on the blank part of a dialog or page leaves the cursor where it was.
        if (now && now->focusPolicy() == Qt::ClickFocus && QApplication::mouseButtons() &&
            now->isAncestorOf(before) && before->isVisible() && before->isEnabled())
            return before->setFocus(Qt::OtherFocusReason);
        // A late answer on the page mustn't take it from a dialog. One that is closing has gone by then.
        if (now && ReadingOrder::scopeOf(before) != before->window() &&
            ReadingOrder::scopeOf(now) == now->window())
            QTimer::singleShot(0, this,
                               [dialog = QPointer(ReadingOrder::scopeOf(before))] { returnTo(dialog); });
        if (now || !QApplication::activeWindow())
            return;
        QList<QPointer<QWidget>> around;
        for (QWidget *widget = before->parentWidget(); widget; widget = widget->parentWidget())
            around.append(widget);
        QTimer::singleShot(0, this, [around] { findFocus(around); });
    }

    static void returnTo(QWidget *dialog) {
        if (!dialog || Overlay::top(dialog) != dialog || dialog->isAncestorOf(QApplication::focusWidget()))
            return;
        const QWidgetList stops = ReadingOrder::stopsIn(dialog);
        QWidget *last = dialog->focusWidget();
        (stops.contains(last) ? last : stops.value(0, dialog))->setFocus(Qt::OtherFocusReason);
    }

    /// The control that had it is gone: the nearest one that is left takes it.
    static void findFocus(QList<QPointer<QWidget>> around) {
        QWidget *window = QApplication::activeWindow();
        if (QApplication::focusWidget() || !isOurs(window))
            return;
        if (Overlay *front = Overlay::top(window))
            around = {front};
        for (QWidget *part : around)
            if (part && part->isVisible() && part->window() == window)
                if (QWidget *first = ReadingOrder::stopsIn(part).value(0))
                    return first->setFocus(Qt::OtherFocusReason);
    }
};

/// Notes what a click or a key brings out of hiding.
class OpenedParts : public QObject {
public:
    explicit OpenedParts(QObject *parent) : QObject(parent) {
        m_handled.setSingleShot(true);
        connect(&m_handled, &QTimer::timeout, this, &OpenedParts::reveal);
    }

protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (!watched->isWidgetType())
            return false;
        auto *widget = static_cast<QWidget *>(watched);
        switch (event->type()) {
        case QEvent::MouseButtonRelease:
        case QEvent::KeyPress:
        case QEvent::KeyRelease:
            if (!m_handled.isActive())
                m_origin = widget;
            m_handled.start(0);
            break;
        case QEvent::HideToParent:
            widget->setProperty(wasHidden, true);
            break;
        case QEvent::ShowToParent:
            if (m_handled.isActive() && widget->isVisible() && widget->property(wasHidden).toBool())
                m_opened.append(widget);
            break;
        default:
            break;
        }
        return false;
    }

private:
    void reveal() {
        // The menu of a drop-down has closed by now, and its field has the focus.
        QWidget *origin = m_origin && m_origin->isVisible() ? m_origin.data() : QApplication::focusWidget();
        for (QWidget *part : std::exchange(m_opened, {}))
            if (part && origin)
                ScrollArea::revealBelow(part, origin);
    }

    QTimer m_handled;
    QPointer<QWidget> m_origin;
    QList<QPointer<QWidget>> m_opened;
};

} // namespace

void WindowInput::install() {
    static bool installed = false;
    if (std::exchange(installed, true))
        return;
    // The last one is asked first.
    qApp->installEventFilter(new FocusKeeper(qApp));
    qApp->installEventFilter(new OpenedParts(qApp));
    qApp->installEventFilter(new OnePress(qApp));
}
