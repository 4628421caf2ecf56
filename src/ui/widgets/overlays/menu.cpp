/*
 * Opens a list of entries in an overlay at a control or a part of it. A choice closes the menu,
 * then emits `chosen`, then runs the entry's own function. `MenuButton` asks for its entries at
 * each click and makes a new `Menu` from them, so they are never out of date.
 */
#include "ui/widgets/overlays/menu.h"

#include <QKeyEvent>

Menu::Menu(QWidget *asker, const QList<ListEntry> &entries, const QRect &part)
    : Overlay(asker, Backdrop::Clear),
      m_part(part.isNull() ? asker->rect() : part),
      m_list(new EntryList(m_card)) {
    setClosesOnPressBeside(true);
    auto *layout = new QVBoxLayout(m_card);
    layout->setContentsMargins(1, 1, 1, 1);
    layout->addWidget(m_list);
    m_list->setEntries(entries);
    connect(m_list, &EntryList::chosen, this, [this](int index) {
        // Both are fetched before closing. A receiver of `chosen` may destroy the asker, and then
        // the entry's function is skipped. The signal is emitted after close(), so closing must
        // not delete the menu at once.
        const QPointer<QWidget> owner = this->asker();
        const std::function<void()> run = m_list->entries()[index].run;
        close();
        Q_EMIT chosen(index);
        if (run && owner)
            run();
    });
}

void Menu::setCurrent(int index) {
    m_list->setEntries(QList<ListEntry>(m_list->entries()), index);
}

QWidget *Menu::leaveByTab() {
    if (!m_tabChooses)
        return nullptr;
    const QPointer<QWidget> field = asker();
    // A successful choice closes the menu through `chosen`; otherwise it is closed here. The
    // choice may also destroy the field, and the QPointer then returns null.
    if (!m_list->chooseHighlighted())
        close();
    return field;
}

QRect Menu::place(const QSize &page) {
    const QRect control(asker()->mapTo(parentWidget(), m_part.topLeft()), m_part.size());
    const QSize list = m_list->fullSize();
    // The 2 makes up for the layout's margin of 1 on each side: a list 250 wide gets 252, and one
    // of 150 gets the least width of 200.
    return placeAt(control, {std::max(list.width() + 2, m_leastWidth), list.height() + 2}, page);
}

QWidget *Menu::firstFocus() {
    return m_list;
}

void Menu::resizeEvent(QResizeEvent *event) {
    Overlay::resizeEvent(event);
    // The list has its size only afterwards.
    QMetaObject::invokeMethod(
        m_list, [this] { m_list->scrollTo(m_list->currentIndex()); }, Qt::QueuedConnection);
}

MenuButton::MenuButton(Kind kind, const QString &text, const QString &icon, Entries entries)
    : Button(kind, text, icon) {
    if (kind != Kind::Icon)
        setArrow();
    connect(this, &QPushButton::clicked, this, [this, entries = std::move(entries)] {
        const QList<ListEntry> now = entries();
        if (!now.isEmpty())
            (new Menu(this, now))->open();
    });
}

void MenuButton::keyPressEvent(QKeyEvent *event) {
    if (event->key() == Qt::Key_Down)
        click();
    else
        Button::keyPressEvent(event);
}
