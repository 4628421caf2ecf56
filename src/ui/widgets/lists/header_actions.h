#pragma once

#include "ui/widgets/overlays/menu.h"

#include <QTimer>

class QHBoxLayout;

/// The buttons at the end of a page's header, with Refresh (also F5) as the last. On a narrow page they fold
/// into one menu.
class HeaderActions : public QWidget {
public:
    enum class Look {
        Icon,
        Named, ///< its text beside the icon
        InMenu ///< an entry of "More"
    };

    explicit HeaderActions(std::function<void()> refresh);

    void add(const ListEntry &action, Look look = Look::Icon);
    /// Shows or hides the action with this text. All are shown at first.
    void setOffered(const QString &text, bool offered);
    void setFolded(bool folded);
    /// A ring in place of Refresh, unless the work is done before anybody could see one.
    void setBusy(bool busy);

private:
    void showBusy(bool busy);
    void showButtons();
    QList<ListEntry> offered(QList<ListEntry> actions) const;

    QHBoxLayout *m_row;
    QList<ListEntry> m_all;
    QList<ListEntry> m_more;
    QStringList m_withheld;
    QList<std::pair<QString, Button *>> m_buttons;
    Button *m_moreButton;
    Button *m_refresh;
    Button *m_menu;
    bool m_folded = false;
    QTimer m_busyPause;
};
