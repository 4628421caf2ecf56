#pragma once

#include "support/user_input.h"
#include "ui/widgets/lists/table_view.h"
#include "ui/widgets/overlays/menu.h"

/// What a user presses in windows, tables and menus. What isn't offered throws.

/// In the uppermost dialog, or on the page.
inline void press(const QWidget &window, const QString &name) {
    const QWidget *above = Overlay::top(&window);
    QAbstractButton *button = findButton(above ? *above : window, name);
    if (!button)
        throw std::runtime_error("There is no button " + name.toStdString());
    UserInput::click(button);
}

/// In the list that has opened last.
inline void chooseEntry(const QWidget &window, const QString &text) {
    const QWidget *above = Overlay::top(&window);
    if (auto *list = above ? above->findChild<EntryList *>() : nullptr)
        for (int i = 0; i < list->entries().size(); ++i)
            if (list->entries()[i].text == text && list->entries()[i].enabled) {
                const QModelIndex entry = list->model()->index(i, 0);
                list->scrollTo(entry);
                return UserInput::click(list->viewport(), list->visualRect(entry).center());
            }
    throw std::runtime_error("No menu offers " + text.toStdString());
}

inline void chooseFromMenu(const QWidget &window, const QString &button, const QString &entry) {
    press(window, button);
    chooseEntry(window, entry);
}

/// From the menu that a right click opens. In `inside` itself when it is a table, else in the first one that
/// it shows.
inline void runRowAction(QWidget &inside, int row, const QString &text) {
    auto *table = qobject_cast<TableView *>(&inside);
    for (TableView *below : inside.findChildren<TableView *>())
        if (!table && below->isVisible())
            table = below;
    if (!table || row >= table->rowCount())
        throw std::runtime_error("There is no such row");
    table->setCurrentRow(row);
    UserInput::click(table, table->rowArea(row).center(), Qt::RightButton);
    chooseEntry(inside, text);
}
