#pragma once

#include <QVariant>
#include <QWidget>

class Chip;

/// Chips of which exactly one is selected. They wrap into further lines.
class ChipRow : public QWidget {
    Q_OBJECT

public:
    struct Entry {
        QString text;
        QVariant value;
    };

    /// Selects the first one.
    explicit ChipRow(const QList<Entry> &entries);

    QVariant value() const { return m_value; }
    void setValue(const QVariant &value);

    template <class T>
    T valueAs() const {
        return value().template value<T>();
    }

    /// To rename it, hide it or give it a count.
    Chip *chip(const QVariant &value) const;

Q_SIGNALS:
    /// Not emitted when set by code.
    void chosen(const QVariant &value);

private:
    QVariantList m_values;
    QList<Chip *> m_chips;
    QVariant m_value;
};
