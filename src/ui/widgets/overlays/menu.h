#pragma once

#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/overlays/overlay.h"

/// A list that opens at a control and closes with a choice, Escape or a press beside it.
class Menu : public Overlay {
    Q_OBJECT

public:
    /// Opens at `asker`, or at this part of it.
    explicit Menu(QWidget *asker, const QList<ListEntry> &entries, const QRect &part = {});

    /// The entry that is chosen now, which gets the highlight first.
    void setCurrent(int index);
    void setLeastWidth(int width) { m_leastWidth = width; }

    /// For the list of a field: Tab takes the highlighted entry and goes on from the field.
    void setTabChooses() { m_tabChooses = true; }
    /// Handles Tab. Returns the field, or nullptr if Tab stays in the menu.
    QWidget *leaveByTab();

Q_SIGNALS:
    /// After it closed. The entry's own function runs then, too.
    void chosen(int index);

protected:
    QRect place(const QSize &page) override;
    QWidget *firstFocus() override;
    void resizeEvent(QResizeEvent *event) override;

private:
    QRect m_part;
    int m_leastWidth = 200;
    bool m_tabChooses = false;
    EntryList *m_list;
};

/// Opens a menu. Its entries are asked for when it opens.
class MenuButton : public Button {
    Q_OBJECT

public:
    using Entries = std::function<QList<ListEntry>()>;

    MenuButton(Kind kind, const QString &text, const QString &icon, Entries entries);

protected:
    void keyPressEvent(QKeyEvent *event) override;
};
