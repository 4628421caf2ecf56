#pragma once

#include <QVariant>
#include <QWidget>

/// Marks a control that message bars must not cover, although it is no button of a foot or a dialog.
namespace KeptFree {

inline constexpr char property[] = "keptFreeOfMessageBars";

inline void mark(QWidget *control, bool on = true) {
    control->setProperty(property, on);
}

inline bool isMarked(const QWidget *control) {
    return control->property(property).toBool();
}

} // namespace KeptFree
