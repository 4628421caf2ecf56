#pragma once

#include "support/controls.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/overlays/menu.h"

#include <stdexcept>

/// What a user does in tables and menus. What isn't offered throws.

/// In `inside` itself when it is a table, else in the first one that it shows.
inline void runRowAction(const QWidget &inside, int row, const QString &text) {
    const auto *table = qobject_cast<const TableView *>(&inside);
    for (const TableView *below : inside.findChildren<TableView *>())
        if (!table && below->isVisible())
            table = below;
    if (table && row < table->rowCount())
        for (const RowAction &action : table->allActions(row))
            if (action.text == text && action.run)
                return action.run();
    throw std::runtime_error("The row doesn't offer " + text.toStdString());
}

inline void chooseFromMenu(const QWidget &window, const QString &button, const QString &entry) {
    if (QAbstractButton *opener = findButton(window, button)) {
        opener->click();
        EntryList *list = Overlay::top(&window)->findChild<EntryList *>();
        for (int i = 0; i < list->entries().size(); ++i)
            if (list->entries()[i].text == entry)
                return Q_EMIT list->chosen(i);
    }
    throw std::runtime_error("No menu offers " + entry.toStdString());
}
