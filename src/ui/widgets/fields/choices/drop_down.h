#pragma once

#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/fields/picked_field.h"

class NumberField;

/// A combo box. Its value changes only by a choice from the open list, not by arrow keys or the mouse wheel.
class DropDown : public PickedField {
    Q_OBJECT

public:
    explicit DropDown(const QString &label = {}, const QList<ListEntry> &entries = {});

    /// The value that is chosen stays when it is still among them.
    void setEntries(const QList<ListEntry> &entries);

    /// A value that isn't among the entries shows nothing.
    void setValue(const QVariant &value);
    QVariant value() const;

    template <class T>
    T valueAs() const {
        return value().template value<T>();
    }

    /// As it is shown.
    QString text() const { return shownValue(); }

    /// Figures that are typed after a choice by mouse go there, unless somebody has typed a number already.
    void setNumber(NumberField *number) { m_number = number; }

    int currentIndex() const { return m_current; }
    void setCurrentIndex(int index);

Q_SIGNALS:
    /// The user chose another entry. Not emitted when set by code.
    void chosen(const QVariant &value);
    /// The user chose the entry that was selected already.
    void confirmed(const QVariant &value);

protected:
    QString shownValue() const override;
    void keyPressEvent(QKeyEvent *event) override;
    void pick() override;

private:
    QList<ListEntry> m_entries;
    int m_current = -1;
    NumberField *m_number = nullptr;
};
