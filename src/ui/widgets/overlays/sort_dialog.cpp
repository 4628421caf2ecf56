/*
 * Shows the orders as a list in a small dialog and reports the picked row.
 */
#include "ui/widgets/overlays/sort_dialog.h"

#include "ui/widgets/overlays/dialog_frame.h"

void chooseOrder(QWidget *page, QList<ListEntry> orders, int current, std::function<void(int)> chosen) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, texts.invoiceMgmtSortByTitle(), 388);
    // `orders` is a copy, so the mark doesn't reach the caller's list. `current` must be a valid
    // index.
    orders[current].after = "✓";
    auto *list = new EntryList(dialog);
    list->setEntries(orders, current);
    list->setFixedHeight(list->fullSize().height());
    dialog->content()->addWidget(list);
    // Captured by value, since this function has returned by then.
    QObject::connect(list, &EntryList::chosen, dialog, [=](int row) {
        dialog->close();
        if (row != current)
            chosen(row);
    });
    dialog->addButton(Button::Kind::Outlined, texts.actionClose());
    dialog->open();
}
