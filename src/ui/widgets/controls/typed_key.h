#pragma once

#include <QKeyEvent>

#include <utility>

/// Keys of somebody who types on without looking where the cursor is.
namespace TypedKey {

/// Whether the key writes something: a sign, a blank, Backspace or Enter, but no shortcut.
inline bool writes(const QKeyEvent &key) {
    return !key.text().isEmpty() && key.key() != Qt::Key_Escape && key.key() != Qt::Key_Tab &&
           !(key.modifiers() & (Qt::ControlModifier | Qt::AltModifier));
}

/// A letter or figure, with which a name or code begins.
inline bool beginsText(const QKeyEvent &key) {
    return writes(key) && key.text()[0].isLetterOrNumber();
}

inline bool beginsNumber(const QKeyEvent &key) {
    return writes(key) && (key.text()[0].isDigit() || key.text()[0] == '.' || key.text()[0] == ',');
}

} // namespace TypedKey

/// A text that is typed on a control which takes none. Its blanks and the Enter at its end would press the
/// control, or run its dialog.
class StrayText {
public:
    /// Whether the control must not get this event of its own.
    bool holds(const QEvent &event) {
        if (event.type() == QEvent::FocusOut)
            m_isTyped &= static_cast<const QFocusEvent &>(event).reason() == Qt::ActiveWindowFocusReason;
        if (event.type() != QEvent::KeyPress)
            return false;
        const auto &key = static_cast<const QKeyEvent &>(event);
        if (key.key() == Qt::Key_Shift)
            return false;
        const bool isRest = std::exchange(m_isTyped, false) && TypedKey::writes(key);
        const bool ends = key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter;
        m_isTyped = !ends && (isRest || TypedKey::beginsText(key));
        return isRest;
    }

private:
    bool m_isTyped = false;
};
