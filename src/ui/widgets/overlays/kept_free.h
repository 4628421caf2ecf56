#pragma once

#include <QVariant>
#include <QWidget>

/// Marks a control that message bars must not cover, in addition to the buttons at the foot of pages and in
/// dialogs.
namespace KeptFree {

inline constexpr char property[] = "keptFreeOfMessageBars";

inline void mark(QWidget *control, bool on = true) {
    control->setProperty(property, on);
}

inline bool isMarked(const QWidget *control) {
    return control->property(property).toBool();
}

} // namespace KeptFree
