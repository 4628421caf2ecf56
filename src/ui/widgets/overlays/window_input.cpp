#include "ui/widgets/overlays/window_input.h"

#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/reading_order.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/menu.h"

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
/// How far the pointer may move between two taps on a touchpad, in pixels.
constexpr int farthestSlip = 16;

/// False for Qt's dialogs and pop-up windows, which keep their usual behaviour.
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

bool comesQuickly(const QInputEvent &event, quint64 after) {
    return event.timestamp() - after < quint64(QGuiApplication::styleHints()->mouseDoubleClickInterval());
}

/// Drops the second click of a double click. It filters the events of the QWindow, before a click has moved
/// the focus. MouseButtonDblClick isn't enough: Qt doesn't send it when the pointer has moved a little, nor
/// for a third click.
class OneClick : public QObject {
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (!watched->isWindowType())
            return false;
        switch (event->type()) {
        case QEvent::MouseButtonPress:
            m_swallows =
                !takes(widgetOf(static_cast<QWindow *>(watched)), *static_cast<QMouseEvent *>(event));
            return m_swallows;
        case QEvent::MouseButtonDblClick:
        case QEvent::MouseMove:
            return m_swallows;
        case QEvent::MouseButtonRelease:
            RepeatedClicks::isUnderWay = false;
            return std::exchange(m_swallows, false);
        default:
            return false;
        }
    }

private:
    struct Press {
        QPointer<QWidget> control;
        Qt::MouseButton button;
        quint64 time;
        QPointF place;
    };

    bool takes(const QWidget *window, const QMouseEvent &event) {
        QWidget *control = isOurs(window) ? window->childAt(event.pos()) : nullptr;
        const std::optional<Press> before =
            std::exchange(m_last, Press{control, event.button(), event.timestamp(), event.globalPosition()});
        if (!control || !before || before->button != event.button() || !comesQuickly(event, before->time))
            return true;
        const bool same = control == before->control;
        const bool nearby = QLineF(event.globalPosition(), before->place).length() <= farthestSlip;
        if (!nearby && !(same && qobject_cast<QAbstractButton *>(control)))
            return true;
        const bool neighbours = before->control &&
                                before->control->parentWidget() == control->parentWidget() &&
                                takesSecondClick(before->control);
        RepeatedClicks::isUnderWay = true;
        return neighbours && takesSecondClick(control);
    }

    std::optional<Press> m_last;
    bool m_swallows = false;
};

/// Drops the repeats of a held Enter. Also drops a quick second Enter that would answer the dialog opened by
/// the first, act on what lay below the dialog closed by it, or press a button that got the focus only
/// because the focused control is gone.
class OneEnter : public QObject {
public:
    using QObject::QObject;

protected:
    bool eventFilter(QObject *watched, QEvent *event) override {
        if (event->type() != QEvent::KeyPress || !watched->isWindowType())
            return false;
        const auto &key = *static_cast<QKeyEvent *>(event);
        const QWidget *window = widgetOf(static_cast<QWindow *>(watched));
        if ((key.key() != Qt::Key_Return && key.key() != Qt::Key_Enter) || !isOurs(window)) {
            m_time.reset();
            return false;
        }
        if (m_window != window)
            m_time.reset();
        m_window = window;
        if (key.isAutoRepeat())
            return !hasSeveralLines(QApplication::focusWidget());
        auto *dialog = qobject_cast<DialogFrame *>(Overlay::top(window));
        const bool opened = dialog && dialog != m_dialog;
        const bool closed = !dialog && m_shieldsPage;
        if (m_time && comesQuickly(key, *m_time) &&
            (opened ? !RepeatedClicks::areAllowed(dialog) : closed || hasButtonInheritedFocus()))
            return true;
        m_time = key.timestamp();
        m_dialog = dialog;
        m_shieldsPage = dialog && !RepeatedClicks::areAllowed(dialog);
        m_focus = QApplication::focusWidget();
        return false;
    }

private:
    bool hasButtonInheritedFocus() const {
        return qobject_cast<QAbstractButton *>(QApplication::focusWidget()) &&
               !(m_focus && m_focus->isVisible() && m_focus->isEnabled());
    }

    /// The time of the last key if it was Enter, and the window, dialog and focus at that time.
    std::optional<quint64> m_time;
    QPointer<const QWidget> m_window;
    QPointer<DialogFrame> m_dialog;
    QPointer<QWidget> m_focus;
    /// Whether that dialog, which may be gone by now, refuses quick Enters.
    bool m_shieldsPage = false;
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
        if (auto *menu = qobject_cast<Menu *>(Overlay::top(widget)))
            if (QWidget *field = menu->leaveByTab())
                widget = field;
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
        // A page that finishes loading mustn't take the focus from a dialog. Queued, since a dialog that is
        // closing is gone by then.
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

    /// The focused control is gone: the nearest one that is left gets the focus.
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

/// Scrolls to the widgets that a click or a key has made visible.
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
            if (!m_handled.isActive()) {
                m_origin = widget;
                m_isInDialog = qobject_cast<DialogFrame *>(ReadingOrder::scopeOf(widget));
            }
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
        const bool isGone = !m_origin || !m_origin->isVisible();
        QWidget *origin = isGone ? QApplication::focusWidget() : m_origin.data();
        // Behind a closed dialog, a mere figure mustn't push out what the dialog has changed.
        const bool onlyControls = isGone && m_isInDialog;
        for (QWidget *part : std::exchange(m_opened, {}))
            if (part && origin && !(onlyControls && ReadingOrder::stopsIn(part).isEmpty()))
                ScrollArea::revealBelow(part, origin);
    }

    QTimer m_handled;
    QPointer<QWidget> m_origin;
    bool m_isInDialog = false;
    QList<QPointer<QWidget>> m_opened;
};

} // namespace

void WindowInput::install() {
    // The filter installed last runs first.
    qApp->installEventFilter(new FocusKeeper(qApp));
    qApp->installEventFilter(new OpenedParts(qApp));
    qApp->installEventFilter(new OneEnter(qApp));
    qApp->installEventFilter(new OneClick(qApp));
}
