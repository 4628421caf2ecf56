#pragma once

#include <QVariant>
#include <QWidget>

class Chip;

/// Chips of which one is on. They go on in a further line where the width ends.
class ChipRow : public QWidget {
    Q_OBJECT

public:
    struct Entry {
        QString text;
        QVariant value;
    };

    /// The first one is on.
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
    /// Only by the user.
    void chosen(const QVariant &value);

private:
    QVariantList m_values;
    QList<Chip *> m_chips;
    QVariant m_value;
};
