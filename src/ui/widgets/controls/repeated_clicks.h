#pragma once

#include <QVariant>
#include <QWidget>

/// The second click of a double click does nothing, except on text and on what is allowed here: controls that
/// are meant to be pressed quickly again.
namespace RepeatedClicks {

inline constexpr char property[] = "takesRepeatedClicks";

inline void allow(QWidget *control) {
    control->setProperty(property, true);
}

inline bool areAllowed(const QWidget *control) {
    return control->property(property).toBool();
}

} // namespace RepeatedClicks
