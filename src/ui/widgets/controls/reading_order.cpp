/*
 * Walks a scope from its root, depth first, and lists the visible widgets in layout order; the tab
 * stops are then filtered out of that list. Nothing is cached, so each call follows the current
 * layout, visibility and enabled state. next() finds the scope, lists it and searches it from the
 * given widget onwards.
 */
#include "ui/widgets/controls/reading_order.h"

#include <QGridLayout>
#include <QRadioButton>
#include <QSet>

namespace {

bool standsAbove(const QWidget *widget) {
    return widget->isWindow() || widget->windowType() == Qt::SubWindow;
}

// A grid numbers its items in the order they were added, so they are sorted by row and column
// first. In other layouts row and column stay 0 and the index decides. Nested layouts are entered
// in place, and spacers are skipped.
void addParts(QWidgetList &parts, const QLayout *layout) {
    QList<std::tuple<int, int, int>> places;
    const auto *grid = qobject_cast<const QGridLayout *>(layout);
    for (int i = 0; i < layout->count(); ++i) {
        int row = 0, column = 0, span = 0;
        if (grid)
            grid->getItemPosition(i, &row, &column, &span, &span);
        places.append({row, column, i});
    }
    std::sort(places.begin(), places.end());
    for (const auto &place : places) {
        QLayoutItem *item = layout->itemAt(std::get<2>(place));
        if (item->widget())
            parts.append(item->widget());
        else if (item->layout())
            addParts(parts, item->layout());
    }
}

/// The children: those in the layout first, then the others from top to bottom.
QWidgetList partsOf(const QWidget *widget) {
    QWidgetList parts;
    if (widget->layout())
        addParts(parts, widget->layout());
    const QSet<QWidget *> laidOut(parts.begin(), parts.end());
    QWidgetList others = widget->findChildren<QWidget *>(Qt::FindDirectChildrenOnly);
    // Widgets in the layout are normally children too and would be listed twice.
    others.removeIf([&](QWidget *child) { return laidOut.contains(child); });
    std::ranges::stable_sort(others, {},
                             [](const QWidget *child) { return std::pair(child->y(), child->x()); });
    return parts + others;
}

void addWidgets(QWidgetList &all, QWidget *widget) {
    all.append(widget);
    for (QWidget *part : partsOf(widget))
        if (!standsAbove(part) && part->isVisibleTo(widget))
            addWidgets(all, part);
}

/// A group of radio buttons is one tab stop; the arrow keys move inside it.
bool leadsItsGroup(const QRadioButton *button) {
    const auto group = button->parentWidget()->findChildren<QRadioButton *>(Qt::FindDirectChildrenOnly);
    const auto chosen = std::ranges::find_if(group, &QRadioButton::isChecked);
    return button == (chosen == group.end() ? group.first() : *chosen);
}

bool isStop(const QWidget *widget) {
    // A widget with a focus proxy hands its focus on, so the proxy is the stop instead.
    if (!widget->isEnabled() || widget->focusProxy())
        return false;
    const auto *choice = qobject_cast<const QRadioButton *>(widget);
    return choice && choice->parentWidget() ? leadsItsGroup(choice) : widget->focusPolicy() & Qt::TabFocus;
}

} // namespace

namespace ReadingOrder {

QWidget *scopeOf(QWidget *widget) {
    while (!standsAbove(widget))
        widget = widget->parentWidget();
    return widget;
}

QWidgetList widgetsIn(QWidget *root) {
    QWidgetList all;
    addWidgets(all, root);
    return all;
}

QWidgetList stopsIn(QWidget *root) {
    QWidgetList stops = widgetsIn(root);
    stops.removeIf(std::not_fn(isStop));
    return stops;
}

QWidget *next(QWidget *widget, bool forward) {
    QWidgetList all = widgetsIn(scopeOf(widget));
    // A hidden widget isn't in the list: go on from its nearest visible parent.
    while (!all.contains(widget))
        widget = widget->parentWidget();
    if (!forward)
        std::reverse(all.begin(), all.end());
    // From B in A B C D the list becomes C D A B. The start comes last, so it is found only if
    // there is no other stop.
    std::rotate(all.begin(), all.begin() + all.indexOf(widget) + 1, all.end());
    const auto found = std::ranges::find_if(all, isStop);
    return found == all.end() ? nullptr : *found;
}

} // namespace ReadingOrder
