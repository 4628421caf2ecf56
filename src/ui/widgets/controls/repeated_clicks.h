#pragma once

#include <QVariant>
#include <QWidget>

/// The second click of a double click does nothing, except on text and on what is allowed here: controls that
/// are meant to be pressed quickly again.
namespace RepeatedClicks {

inline constexpr char property[] = "takesRepeatedClicks";

/// True while a second click is handled, for controls of which only some parts take it.
inline bool isUnderWay = false;

/// On a dialog: it takes the second of two quick Enters.
inline void allow(QWidget *control) {
    control->setProperty(property, true);
}

inline bool areAllowed(const QWidget *control) {
    return control->property(property).toBool();
}

} // namespace RepeatedClicks
