#pragma once

#include <QWidget>

class RadioEntry;

/// A column of radio buttons. They don't check themselves: the owner calls `setCurrent`.
class RadioList : public QWidget {
    Q_OBJECT

public:
    explicit RadioList(const QStringList &labels);

    void setCurrent(int index);
    void setLabel(int index, const QString &label);

Q_SIGNALS:
    /// Emitted for the selected entry, too.
    void pressed(int index);

private:
    QList<RadioEntry *> m_entries;
};
