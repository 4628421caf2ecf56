#pragma once

#include <QBoxLayout>
#include <QWidget>

class RailEntry;

/// A vertical list of the sections of a page, of which one is selected. It has no margins and doesn't scroll.
class Rail : public QWidget {
    Q_OBJECT

public:
    struct Entry {
        QString label;
        QString icon = {};
    };

    /// Where rails stand side by side, only the innermost choice is blue.
    enum class Place { Inner, Outer };
    enum class Shows { Both, Labels, Icons };

    explicit Rail(const QList<Entry> &entries, Place place = Place::Inner);

    /// -1 while none is chosen.
    int current() const { return m_current; }

    void setCurrent(int index);
    void setEntryVisible(int index, bool visible);
    void setShows(Shows shows);
    /// Lower entries, for a rail with more below it.
    void setCompact();

Q_SIGNALS:
    /// Also emitted for the entry that is selected already, but not when set by code.
    void chosen(int index);

private:
    QList<RailEntry *> m_entries;
    int m_current = -1;
};

/// The column at the left edge of a page that holds its rails, ended by a thin line.
class RailColumn : public QWidget {
public:
    explicit RailColumn(int width);

    /// These scroll where the window is too low for them.
    QVBoxLayout *rows() const { return m_rows; }

    /// Always in sight, below the rows.
    QVBoxLayout *foot() const { return m_foot; }

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QVBoxLayout *m_rows;
    QVBoxLayout *m_foot;
};
