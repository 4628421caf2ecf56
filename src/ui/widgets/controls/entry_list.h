#pragma once

#include <QListView>
#include <QVariant>

#include <functional>

/// One row of a menu, a drop-down or a list of suggestions.
struct ListEntry {
    QString text;
    /// The value of a drop-down or choice field when this entry is chosen.
    QVariant value = {};
    QString icon = {};
    /// In front, such as a currency's symbol.
    QString before = {};
    /// Muted, at the end.
    QString after = {};
    /// Muted, below the text.
    QString line = {};
    /// It destroys something: a red icon.
    bool red = false;
    bool enabled = true;
    /// A line above sets it apart from the entries before it.
    bool divided = false;
    /// What a menu runs.
    std::function<void()> run = {};

    /// The text in one line, for an entry that is shown outside the list.
    QString shown() const;
};

/// Custom painting for rows that show more than a `ListEntry`. Entries without a value keep the usual look.
struct EntryLook {
    /// The least; a row grows with its two lines of text.
    int height = 0;
    int width = 0;
    std::function<void(QPainter &painter, const QRect &row, const ListEntry &entry)> paint = {};
};

/// The rows inside a pop-up card. Arrows, typed letters and the pointer move the highlight; Enter and a click
/// choose.
class EntryList : public QListView {
    Q_OBJECT

public:
    explicit EntryList(QWidget *parent);

    /// The highlight is on the first one that can be chosen, or on the given one.
    void setEntries(const QList<ListEntry> &entries, int highlighted = -1);
    const QList<ListEntry> &entries() const { return m_entries; }

    void setLook(const EntryLook &look) { m_look = look; }

    /// What it needs to show everything.
    QSize fullSize() const;

    /// Chooses the highlighted entry if the user has highlighted it. Returns false otherwise.
    bool chooseHighlighted();

    void keyPressEvent(QKeyEvent *event) override;

Q_SIGNALS:
    void chosen(int index);

protected:
    void mouseMoveEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    void highlight(int row);
    void move(int from, int step);
    void choose(const QModelIndex &index);

    QList<ListEntry> m_entries;
    EntryLook m_look;
    /// The row that was highlighted at first, until the user uses the list.
    int m_firstRow = -1;
};

/// Places a pop-up card at a control: below it, or above where there is more room.
QRect placeAt(const QRect &control, QSize card, const QSize &page);
