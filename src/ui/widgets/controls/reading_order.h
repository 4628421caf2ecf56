#pragma once

#include <QWidgetList>

/// The order in which a page is read, which is that of its layouts, whenever their parts were made. Tab
/// follows it.
namespace ReadingOrder {

/// What the keyboard stays inside: the dialog or menu that holds this widget, or else its window.
QWidget *scopeOf(QWidget *widget);

/// What can be seen of `root` and inside it. Dialogs above it are no part of it.
QWidgetList widgetsIn(QWidget *root);

/// Those of them where Tab stops.
QWidgetList stopsIn(QWidget *root);

/// The stop after this widget, or the one before it; the last is followed by the first.
QWidget *next(QWidget *widget, bool forward = true);

} // namespace ReadingOrder
