#pragma once

#include <QWidget>

class RadioEntry;

/// A few choices below one another, each with a radio mark. Its owner says which one is on.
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
