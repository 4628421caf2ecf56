#pragma once

#include "support/controls.h"

#include <QKeySequence>
#include <QScrollArea>
#include <QTest>

#include <optional>
#include <stdexcept>

/// What a calm user does with mouse and keyboard. It comes through the window, as real input does, so the
/// program's own filters see it. What a user couldn't press throws.
///
/// Answers may arrive before these return. A test of what happens before an answer calls `click()` on the
/// button itself.
namespace UserInput {

/// Notes whether a press gets as far as the control under the pointer.
class Arrival : public QObject {
public:
    bool came = false;

protected:
    bool eventFilter(QObject *, QEvent *event) override {
        came |= event->type() == QEvent::MouseButtonPress;
        return false;
    }
};

inline std::string nameOf(const QWidget *control) {
    const QString text = control->property("text").toString();
    const QString &name = text.isEmpty() ? control->accessibleName() : text;
    return std::string(control->metaObject()->className()) + " \"" + name.toStdString() + '"';
}

/// In the middle of the control, or at a place in it. What is out of sight is scrolled to first.
inline void click(QWidget *control, std::optional<QPoint> place = {},
                  Qt::MouseButton button = Qt::LeftButton) {
    const auto refuse = [name = nameOf(control)](const std::string &why) {
        throw std::runtime_error(name + " can't be pressed: it " + why);
    };
    if (!control->isVisible())
        refuse("isn't shown");
    if (!control->isEnabled())
        refuse("is disabled");
    const QPoint inside = place.value_or(control->rect().center());
    for (QWidget *around = control->parentWidget(); around; around = around->parentWidget())
        if (auto *area = qobject_cast<QScrollArea *>(around)) {
            const QPoint wanted = control->mapTo(area->widget(), inside);
            area->ensureVisible(wanted.x(), wanted.y());
        }
    const QWidget *window = control->window();
    const QPoint at = control->mapTo(window, inside);
    QWidget *hit = window->childAt(at);
    if (control != window && !control->isAncestorOf(hit))
        refuse(hit ? "is covered by " + nameOf(hit) : "lies outside the window");
    Arrival arrival;
    (hit ? hit : control)->installEventFilter(&arrival);
    QTest::mouseClick(window->windowHandle(), button, {}, at);
    if (!arrival.came)
        refuse("never gets the press");
}

/// Goes to whatever has the keyboard in the window.
inline void press(const QWidget &inside, Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
    QWindow *window = inside.window()->windowHandle();
    // Tests are quicker than anybody. After another key, this Enter is no second one of a quick pair.
    if (key == Qt::Key_Return || key == Qt::Key_Enter)
        QTest::keyClick(window, Qt::Key_Shift);
    QTest::keyClick(window, key, modifiers);
}

inline void type(const QWidget &inside, const QString &text) {
    for (const QChar letter : text)
        QTest::keyClick(inside.window()->windowHandle(), letter.toLatin1());
}

} // namespace UserInput
