/*
 * Examines a window that is shown and returns a list of sentences about what is wrong with its
 * layout and keyboard use. It first paints the window to see which texts are cut or drawn over
 * each other, then measures the controls of the page and of each visible overlay. After that it
 * walks through the page or the topmost overlay with Tab, and last it types into the fields or
 * opens their pickers. The steps that only look come before those that move the focus or change
 * contents. Everything found is gathered in one list, without duplicates.
 */
#include "page_check.h"

#include "core/storage/jobs/ask.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/key_figure.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/controls/reading_order.h"
#include "ui/widgets/fields/picked_field.h"
#include "ui/widgets/fields/typed_field.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/overlays/message_bars.h"
#include "ui/widgets/overlays/overlay.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_stack.h"

#include <QAccessible>
#include <QKeyEvent>
#include <QLabel>
#include <QRadioButton>
#include <QScrollArea>
#include <QTest>

namespace {

/// Neighbours may touch, and letters have empty edges.
constexpr int leeway = 2;

// The nearest ancestor of this kind, or null; the widget itself doesn't count. The dynamic cast
// also finds classes that Qt's own cast doesn't know.
template <class Kind>
Kind *around(const QWidget *widget) {
    for (QWidget *parent = widget->parentWidget(); parent; parent = parent->parentWidget())
        if (auto *found = dynamic_cast<Kind *>(parent))
            return found;
    return nullptr;
}

// Goes on to the widget that really takes the keyboard, since that is the one a screen reader
// announces. Empty if it has no accessible interface.
QString spokenName(QWidget *widget) {
    while (widget->focusProxy())
        widget = widget->focusProxy();
    const QAccessibleInterface *access = QAccessible::queryAccessibleInterface(widget);
    return access ? access->text(QAccessible::Name) : QString();
}

QRect areaOf(const QWidget *widget) {
    return {widget->mapTo(widget->window(), QPoint()), widget->size()};
}

// Gives, for example: Button "Save" at 12,40. Line breaks in the name are folded, and it is cut
// after 40 characters.
QString nameOf(QWidget *widget) {
    const QPoint place = areaOf(widget).topLeft();
    return QString("%1 \"%2\" at %3,%4")
        .arg(widget->metaObject()->className(), spokenName(widget).simplified().left(40))
        .arg(place.x())
        .arg(place.y());
}

// A key figure counts only if it can take the focus; otherwise it is merely shown.
bool isPressed(const QWidget *widget) {
    if (qobject_cast<const KeyFigure *>(widget))
        return widget->focusPolicy() != Qt::NoFocus;
    return qobject_cast<const QAbstractButton *>(widget) || qobject_cast<const Field *>(widget);
}

// Wider than isPressed(): also what is only read. A label with neither text nor picture has
// nothing to show and is left out.
bool isControl(const QWidget *widget) {
    if (const auto *label = qobject_cast<const QLabel *>(widget))
        return !label->text().isEmpty() || !label->pixmap().isNull();
    return isPressed(widget) || qobject_cast<const KeyFigure *>(widget) ||
           qobject_cast<const TableView *>(widget) || dynamic_cast<const MarkView *>(widget);
}

// Both directions must exceed the leeway. Controls that share a strip 2 pixels wide pass, however
// high it is; a shared patch of 3 by 3 doesn't.
bool overlap(const QRectF &one, const QRectF &other) {
    const QRectF both = one & other;
    return both.width() > leeway && both.height() > leeway;
}

/// What the widgets around it leave of it; with `scrolling`, whatever can be scrolled to counts as left.
QRect partLeft(const QWidget *widget, bool scrolling) {
    QRect left = areaOf(widget);
    for (const QWidget *parent = widget->parentWidget(); parent; parent = parent->parentWidget()) {
        QRect room = areaOf(parent);
        // True when the parent is the viewport of a scroll area, the widget that cuts off the
        // content.
        if (const auto *area = qobject_cast<QScrollArea *>(parent->parentWidget()); area && scrolling) {
            // Up and down it reaches everything, as long as the area itself is whole.
            room = partLeft(parent, true);
            // Only the height is opened up, so content that is too wide still counts as lost. If
            // the viewport itself is cut, nothing is added.
            if (room.height() == parent->height() && room.height() > 0)
                room.adjust(0, -QWIDGETSIZE_MAX, 0, QWIDGETSIZE_MAX);
            // The recursive call has already dealt with the widgets further out.
            return left & room;
        }
        left &= room;
    }
    return left;
}

bool lacksRoom(const QWidget *widget) {
    const QSize least = widget->minimumSizeHint();
    // A label on one line needs its full width and, but for the leeway, its height. Wrapped labels
    // and the like are judged below by the height they need at their present width.
    if (const auto *label = qobject_cast<const QLabel *>(widget); label && !label->wordWrap())
        return !label->text().isEmpty() &&
               (label->width() < least.width() || label->height() + leeway < least.height());
    return widget->hasHeightForWidth() && widget->height() + leeway < widget->heightForWidth(widget->width());
}

/// Its own word on which keys it takes.
struct RuleOf : TypedField {
    using TypedField::rule;
};

/// What the field should show when these keys are typed into it while it is empty.
QString taken(const TypedField &field, const QString &keys) {
    // The using declaration opens up the name, but the pointer is still one to a member of
    // TypedField, so it can be applied to a field that isn't a RuleOf.
    const TypingRule &rule = (field.*(&RuleOf::rule))();
    QString text;
    // Each key is judged against the text that the earlier ones left, as in real typing.
    for (const QChar key : keys)
        text += rule.apply(text, key, {});
    return text;
}

// One examination of one window. It keeps a reference, so the window must outlive it.
class Check {
public:
    explicit Check(QWidget &window) : m_window(window) {}

    QStringList run() {
        readPaintedTexts();
        measure(&m_window);
        // Each overlay is measured by itself, because it lies over the page on purpose and would
        // otherwise seem to overlap it.
        for (Overlay *overlay : m_window.findChildren<Overlay *>())
            if (overlay->isVisible())
                measure(overlay);
        Overlay *front = Overlay::top(&m_window);
        // An open overlay has the keyboard to itself, so the page below can't be walked through.
        walk(front ? front : &m_window);
        useFields(front ? front : &m_window);
        m_faults.removeDuplicates();
        return m_faults;
    }

private:
    void note(QWidget *widget, const QString &fault) { m_faults.append(nameOf(widget) + ": " + fault); }

    void readPaintedTexts() {
        QHash<QWidget *, QList<std::pair<QRectF, QString>>> drawn;
        // The callback uses local variables, so it has to be taken off again before the method
        // returns.
        Draw::watchTexts([&](const QPainter &painter, const QRectF &place, const QString &text, bool cut) {
            // Must come before the cast, which is valid only if the painter draws on a widget.
            if (painter.device()->devType() != QInternal::Widget)
                return;
            auto *widget = static_cast<QWidget *>(painter.device());
            if (cut)
                note(widget, '"' + text + "\" has less room than it needs");
            // A line is higher than its letters.
            QRectF letters = place.adjusted(0, place.height() / 4, 0, -place.height() / 4);
            // Clipping comes before the transformation, as the painter gives its clip in the same
            // untransformed coordinates as the text. A text 20 high has been reduced to its middle
            // 10 by now.
            if (painter.hasClipping())
                letters &= painter.clipBoundingRect();
            // Texts may be painted under different offsets; in the coordinates of the widget they
            // can be compared.
            letters = painter.worldTransform().mapRect(letters);
            // The same text in exactly the same place is a repeated painting and no fault.
            for (const auto &[other, otherText] : drawn[widget])
                if (overlap(letters, other) && (letters != other || text != otherText))
                    note(widget, '"' + text + "\" is drawn over \"" + otherText + '"');
            drawn[widget].append({letters, text});
        });
        m_window.grab();
        Draw::watchTexts({});
    }

    /// The controls of the page, or those of one dialog above it.
    void measure(QWidget *layer) {
        QWidgetList controls = ReadingOrder::widgetsIn(layer);
        controls.removeIf(
            [](const QWidget *widget) { return !isControl(widget) || around<MessageBars>(widget); });
        for (qsizetype i = 0; i < controls.size(); ++i) {
            QWidget *control = controls[i];
            if (lacksRoom(control))
                note(control, "has less room than it needs");
            // With scrolling allowed, so a control further down the page isn't lost. One 100 wide
            // of which 60 can be reached has lost 40.
            const QSize lost = control->size() - partLeft(control, true).size();
            if (!control->size().isEmpty() && (lost.width() > leeway || lost.height() > leeway))
                note(control, "lies outside what can be seen or scrolled to");
            if (isPressed(control) && spokenName(control).isEmpty())
                note(control, "has no name for screen readers");
            // Looks only at the controls before this one, so each pair is compared once. Here just
            // the parts in view count, as something scrolled away covers nothing.
            for (QWidget *other : controls.first(i))
                if (!other->isAncestorOf(control) &&
                    overlap(partLeft(control, false), partLeft(other, false)))
                    note(control, "overlaps " + nameOf(other));
        }
    }

    // Needs a widget with the focus, which walk() makes sure of. Returns null if the focus goes
    // nowhere, and that ends the walk.
    static QWidget *pressTab() {
        QKeyEvent tab(QEvent::KeyPress, Qt::Key_Tab, Qt::NoModifier);
        QCoreApplication::sendEvent(QApplication::focusWidget(), &tab);
        return QApplication::focusWidget();
    }

    /// A field for its editor, and an area that scrolls for what lies in it, unless `other` does too.
    static QRect placeOf(const QWidget *stop, const QWidget *other) {
        const QWidget *whole = around<Field>(stop) ? around<Field>(stop) : stop;
        // Climbs until the area holds both stops. Inside one area they are compared directly; seen
        // from outside, the area counts as a block, wherever it is scrolled to.
        for (auto *area = around<QScrollArea>(stop); area && !area->isAncestorOf(other);
             area = around<QScrollArea>(area))
            whole = area;
        return areaOf(whole);
    }

    /// Reading goes on to the right, where a new column may begin further up, or down.
    static bool goesBack(const QWidget *from, const QWidget *to) {
        const QRect before = placeOf(from, to);
        const QRect after = placeOf(to, from);
        // From a stop at x 0 to 99 and y 100 to 129, one at y 0 to 29 goes back if it begins at x
        // 0, but at x 200 it starts a new column. In the same row, whatever ends left of the old
        // stop goes back. Further down is always forward.
        const bool above = after.bottom() < before.top() + leeway;
        const bool below = after.top() > before.bottom() - leeway;
        return above ? after.left() < before.right() - leeway
                     : !below && after.right() < before.left() + leeway;
    }

    /// Buttons inside a control that has keys of its own are reached through it.
    static bool isReached(QWidget *control, const QWidgetList &stops) {
        // Tab stops at one radio button of a group, so any stop under their common parent will do
        // for all of them.
        QWidget *group = qobject_cast<QRadioButton *>(control) ? control->parentWidget() : control;
        if (around<Field>(control))
            group = around<Field>(control);
        // In Qt a widget is also its own ancestor here, so a control that is itself a stop passes.
        return std::ranges::any_of(stops, [&](const QWidget *stop) {
            return group->isAncestorOf(stop) || stop->isAncestorOf(control);
        });
    }

    void walk(QWidget *scope) {
        QWidgetList wanted = ReadingOrder::widgetsIn(scope);
        wanted.removeIf([](const QWidget *widget) { return !isPressed(widget) || !widget->isEnabled(); });
        // Looked at before the walk moves the focus, and only in windows with a page stack. A
        // loading view or a radio button may hold the focus without being a listed stop.
        if (const QWidgetList all = ReadingOrder::stopsIn(scope);
            m_window.findChild<PageStack *>() && !all.isEmpty() &&
            !all.contains(QApplication::focusWidget()) &&
            !qobject_cast<LoadedView *>(QApplication::focusWidget()) &&
            !qobject_cast<QRadioButton *>(QApplication::focusWidget()))
            note(QApplication::focusWidget() ? QApplication::focusWidget() : scope,
                 "no control shows the focus");
        QWidgetList stops;
        if (QWidget *first = ReadingOrder::stopsIn(scope).value(0)) {
            first->setFocus(Qt::TabFocusReason);
            // Ends when Tab comes back to a stop it has seen, so it can't go round for ever.
            for (QWidget *stop = QApplication::focusWidget(); stop && !stops.contains(stop);
                 stop = pressTab()) {
                if (!stops.isEmpty() && !around<MessageBars>(stop) && goesBack(stops.last(), stop))
                    note(stop,
                         "Tab comes to it from " + nameOf(stops.last()) + ", against the order of reading");
                stops.append(stop);
            }
        }
        for (QWidget *control : wanted)
            if (!isReached(control, stops))
                note(control, "Tab doesn't reach it");
    }

    void press(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
        QTest::keyClick(m_window.windowHandle(), key, modifiers);
    }

    /// Each finds the page as it was before the others.
    void useFields(QWidget *scope) {
        // Typing into one field can make the page delete others, so each is checked again before
        // its turn.
        QList<QPointer<Field>> fields;
        for (QWidget *widget : ReadingOrder::widgetsIn(scope))
            if (auto *field = qobject_cast<Field *>(widget); field && field->isEnabled() && !field->isFixed())
                fields.append(field);
        for (const QPointer<Field> &field : fields) {
            if (!field || !field->isVisible() || !field->isEnabled()) {
                // A deleted field can't be named any more, so the fault is noted against the page
                // or dialog.
                note(field ? field.data() : scope, "is gone or disabled after typing into another field");
                continue;
            }
            field->setFocus(Qt::TabFocusReason);
            if (auto *typed = qobject_cast<TypedField *>(field))
                typeInto(typed);
            else if (qobject_cast<PickedField *>(field))
                openPicker(field);
        }
    }

    void typeInto(const QPointer<TypedField> &field) {
        const QString before = field->text();
        const QString keys = "12ab";
        // Selects the old text so that the first key replaces it; the expected text is worked out
        // from an empty field too.
        press(Qt::Key_A, Qt::ControlModifier);
        for (const QChar key : keys)
            QTest::keyClick(m_window.windowHandle(), key.toLatin1());
        // An answer that comes late mustn't change it either.
        waitForAnswers();
        if (!field)
            return;
        const QString expected = taken(*field, keys);
        // A rule that takes digits alone should leave "12" of "12ab". A field that takes none of
        // the four keys is also reported.
        if (expected.isEmpty() || field->text() != expected)
            note(field, QString("shows \"%1\" when \"%2\" is typed").arg(field->text(), keys));
        // The answers may have moved the focus, and the keys that follow would empty another
        // field.
        field->setFocus();
        press(Qt::Key_A, Qt::ControlModifier);
        press(Qt::Key_Backspace);
        QInputMethodEvent restore;
        // Puts the old text back as a whole, not key by key.
        restore.setCommitString(before);
        QCoreApplication::sendEvent(QApplication::focusWidget(), &restore);
        waitForAnswers();
    }

    void openPicker(Field *field) {
        const Overlay *front = Overlay::top(&m_window);
        press(Qt::Key_Down);
        // Escape is pressed only if something new has opened; otherwise it would close the very
        // dialog that is being examined.
        if (Overlay::top(&m_window) == front)
            note(field, "opens nothing to choose from");
        else
            press(Qt::Key_Escape);
    }

    // Handles events at least once, and goes on until no database job is left, since an answer can
    // start further jobs.
    static void waitForAnswers() {
        do
            QCoreApplication::processEvents();
        while (!DatabaseJobs::idle());
    }

    QWidget &m_window;
    QStringList m_faults;
};

} // namespace

// An empty list means that nothing was found. The window must have been shown, because the keys
// are sent to its native handle.
QStringList faultsOfPage(QWidget &window) {
    return Check(window).run();
}
