/*
 * Presents a table with painted rows to screen readers as a list with one child per row.
 * TableInterface creates the row objects when they are asked for and keeps their ids. A row object
 * holds just the table and a number and reads the rest from the table at each call, so it needs no
 * update when the rows change. install() registers the factory for these objects, and the
 * functions after it report changes of the rows, the current row and the ticks.
 */
#include "ui/widgets/lists/table_accessible.h"

#include "ui/widgets/lists/table_view.h"

#include <QAccessibleWidget>

namespace {

// Stands for a position, not for a record: after the rows have changed, it speaks for the row that
// has its number now. It is invalid while the table has fewer rows.
class RowInterface : public QAccessibleInterface, public QAccessibleActionInterface {
public:
    RowInterface(TableView *table, int row) : m_table(table), m_row(row) {}

    bool isValid() const override { return m_table && m_row < m_table->rowCount(); }
    QObject *object() const override { return nullptr; }
    QAccessibleInterface *parent() const override { return QAccessible::queryAccessibleInterface(m_table); }
    QAccessibleInterface *child(int) const override { return nullptr; }
    QAccessibleInterface *childAt(int, int) const override { return nullptr; }
    int childCount() const override { return 0; }
    int indexOfChild(const QAccessibleInterface *) const override { return -1; }
    QAccessible::Role role() const override { return QAccessible::ListItem; }
    void setText(QAccessible::Text, const QString &) override {}

    QString text(QAccessible::Text kind) const override {
        return isValid() && kind == QAccessible::Name ? m_table->rowText(m_row) : QString();
    }

    QRect rect() const override {
        if (!isValid())
            return {};
        // The table gives the area in its own coordinates, but accessibility works with those of
        // the screen.
        const QRect area = m_table->rowArea(m_row);
        return {m_table->mapToGlobal(area.topLeft()), area.size()};
    }

    QAccessible::State state() const override {
        QAccessible::State state;
        if (!isValid()) {
            state.invalid = true;
            return state;
        }
        state.focusable = true;
        state.focused = m_table->hasFocus() && m_table->currentRow() == m_row;
        state.checkable = m_table->hasTickBoxes();
        state.checked = m_table->isTicked(m_row);
        return state;
    }

    // The cast matters: the action interface is the second base class, so its address differs from
    // that of `this`.
    void *interface_cast(QAccessible::InterfaceType type) override {
        return type == QAccessible::ActionInterface ? static_cast<QAccessibleActionInterface *>(this)
                                                    : nullptr;
    }

    QStringList actionNames() const override {
        QStringList names;
        if (isValid())
            for (const RowAction &action : m_table->allActions(m_row))
                names.append(action.text);
        return names;
    }

    // Actions are known by their text alone, so the first one with this text runs. Returning at
    // once ends the loop, since the action may change the rows.
    void doAction(const QString &name) override {
        if (isValid())
            for (const RowAction &action : m_table->allActions(m_row))
                if (action.text == name)
                    return action.run();
    }

    QStringList keyBindingsForAction(const QString &) const override { return {}; }

private:
    // Turns null when the table is destroyed, and isValid() is false from then on.
    QPointer<TableView> m_table;
    int m_row;
};

class TableInterface : public QAccessibleWidget {
public:
    explicit TableInterface(TableView *table) : QAccessibleWidget(table, QAccessible::List) {}

    // Registered interfaces belong to Qt's cache, so they are deleted by their ids and not
    // directly.
    ~TableInterface() override {
        for (const QAccessible::Id id : m_rows)
            QAccessible::deleteAccessibleInterface(id);
    }

    int childCount() const override { return table()->rowCount(); }

    // Fills the gap up to the index, so that an id's place in m_rows is its row number: asking for
    // row 3 first creates rows 0 to 3. Objects beyond a shrunken list stay and become valid again
    // when it grows.
    QAccessibleInterface *child(int index) const override {
        if (index < 0 || index >= childCount())
            return nullptr;
        while (m_rows.size() <= index)
            m_rows.append(
                QAccessible::registerAccessibleInterface(new RowInterface(table(), int(m_rows.size()))));
        return QAccessible::accessibleInterface(m_rows[index]);
    }

    // Works because child() only appends to m_rows. An interface that isn't in there gives -1.
    int indexOfChild(const QAccessibleInterface *wanted) const override {
        return int(m_rows.indexOf(QAccessible::uniqueId(const_cast<QAccessibleInterface *>(wanted))));
    }

    QAccessibleInterface *childAt(int x, int y) const override {
        for (int i = 0; i < childCount(); ++i)
            if (child(i)->rect().contains(x, y))
                return child(i);
        return nullptr;
    }

    // A current row out of range becomes null in child().
    QAccessibleInterface *focusChild() const override {
        return table()->hasFocus() ? child(table()->currentRow()) : nullptr;
    }

private:
    TableView *table() const { return static_cast<TableView *>(widget()); }

    mutable QList<QAccessible::Id> m_rows;
};

// A row of -1 means the table itself.
void tell(TableView *table, QAccessible::Event type, int row = -1) {
    if (!QAccessible::isActive())
        return;
    QAccessibleEvent event(table, type);
    event.setChild(row);
    QAccessible::updateAccessibility(&event);
}

} // namespace

namespace TableAccessible {

void install() {
    // The initializer of a local static runs once, however often install() is called.
    static const bool done = [] {
        QAccessible::installFactory([](const QString &, QObject *object) -> QAccessibleInterface * {
            auto *table = qobject_cast<TableView *>(object);
            // Null tells Qt that this factory doesn't know the object, so that it looks further.
            return table ? new TableInterface(table) : nullptr;
        });
        return true;
    }();
    Q_UNUSED(done)
}

void rowsChanged(TableView *table) {
    tell(table, QAccessible::ObjectReorder);
}

void currentChanged(TableView *table) {
    tell(table, QAccessible::Focus, table->currentRow());
}

void tickChanged(TableView *table, int row) {
    if (!QAccessible::isActive())
        return;
    // Names the state that changed, not its new value, so `checked` is set for unticking too. The
    // new value comes from the row's state().
    QAccessible::State changed;
    changed.checked = true;
    QAccessibleStateChangeEvent event(table, changed);
    event.setChild(row);
    QAccessible::updateAccessibility(&event);
}

} // namespace TableAccessible
