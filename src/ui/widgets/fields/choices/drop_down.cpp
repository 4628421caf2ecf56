/*
 * Shows one of a list of entries and lets the user change it through a menu. The state is an
 * index, m_current, with -1 for none; value and text are read from the entry at that index.
 * Setters by code end in setCurrentIndex, which emits neither `chosen` nor `confirmed`; those come
 * from the menu's answer in pick.
 */
#include "ui/widgets/fields/choices/drop_down.h"

#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/overlays/menu.h"

#include <QAccessibleWidget>

namespace {

/// Screen readers hear label and value.
class DropDownAccess : public QAccessibleWidget {
public:
    explicit DropDownAccess(DropDown *field) : QAccessibleWidget(field, QAccessible::ComboBox) {}

    QString text(QAccessible::Text kind) const override {
        const auto *field = static_cast<DropDown *>(widget());
        return kind == QAccessible::Value ? field->text() : QAccessibleWidget::text(kind);
    }

    // Qt asks each factory about objects of all kinds. Null leaves the object to the others.
    static QAccessibleInterface *make(const QString &, QObject *object) {
        auto *field = qobject_cast<DropDown *>(object);
        return field ? new DropDownAccess(field) : nullptr;
    }
};

} // namespace

DropDown::DropDown(const QString &label, const QList<ListEntry> &entries) : PickedField(label) {
    // A static is initialised once, so the factory is installed with the first drop-down and not
    // again. The comma gives the void call a value to store.
    static const bool installed = (QAccessible::installFactory(&DropDownAccess::make), true);
    Q_UNUSED(installed)
    setEndIcon("expand_more");
    setEntries(entries);
}

// Remembers the value, not the index, which means nothing in the new list: a value that moves from
// row 2 to row 0 stays chosen. One that is gone leaves -1.
void DropDown::setEntries(const QList<ListEntry> &entries) {
    const QVariant before = value();
    m_entries = entries;
    m_current = -1;
    setValue(before);
}

void DropDown::setValue(const QVariant &value) {
    const auto found = std::find_if(m_entries.begin(), m_entries.end(),
                                    [&](const ListEntry &entry) { return entry.value == value; });
    setCurrentIndex(found == m_entries.end() ? -1 : int(found - m_entries.begin()));
}

QVariant DropDown::value() const {
    return m_current < 0 ? QVariant() : m_entries[m_current].value;
}

// Must be -1 or a valid row, since value and shownValue index the entries without a check.
void DropDown::setCurrentIndex(int index) {
    m_current = index;
    valueChanged();
}

QString DropDown::shownValue() const {
    return m_current < 0 ? QString() : m_entries[m_current].shown();
}

void DropDown::pick() {
    if (m_entries.isEmpty())
        return;
    auto *menu = new Menu(this, m_entries, frame());
    menu->setLeastWidth(width());
    menu->setCurrent(m_current);
    menu->setTabChooses();
    // The index is set before `chosen` is emitted, so receivers that ask value() get the new one.
    connect(menu, &Menu::chosen, this, [this](int index) {
        if (index == m_current)
            return Q_EMIT confirmed(value());
        setCurrentIndex(index);
        Q_EMIT chosen(value());
    });
    openPicker(menu);
}

void DropDown::keyPressEvent(QKeyEvent *event) {
    if (wasClicked() && m_number && m_number->isVisible() && !m_number->isTyped() &&
        TypedKey::beginsNumber(*event))
        return m_number->begin(event);
    // "%" is neither letter nor figure, but may begin an entry, so it counts as typing here.
    const bool types = TypedKey::beginsText(*event) || event->text() == "%";
    if (isFixed() || (types && wasClicked()) || (!types && event->key() != Qt::Key_Up))
        return PickedField::keyPressEvent(event);
    // An open list has the focus by now. If pick opened none, the cast below gives null and the
    // letter is dropped. Up only opens the list and isn't passed on.
    pick();
    // The letter that opened the list also moves its highlight.
    if (auto *list = qobject_cast<EntryList *>(window()->focusWidget()); list && types)
        list->keyPressEvent(event);
}
