#pragma once

#include <QWidgetList>

/// The tab order. It follows the layouts, whereas Qt's own follows the order in which widgets were made.
namespace ReadingOrder {

/// The part that Tab doesn't leave: the dialog or menu that holds this widget, or else its window.
QWidget *scopeOf(QWidget *widget);

/// `root` and the visible widgets inside it, without the dialogs above it.
QWidgetList widgetsIn(QWidget *root);

/// The tab stops among them.
QWidgetList stopsIn(QWidget *root);

/// The stop after this widget, or the one before it; the last is followed by the first.
QWidget *next(QWidget *widget, bool forward = true);

} // namespace ReadingOrder
