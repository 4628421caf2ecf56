#pragma once

#include "core/records/user.h"
#include "ui/widgets/lists/list_page.h"

/// The accounts of the company, for an administrator.
class UserManagementScreen : public ListPage<User> {
public:
    UserManagementScreen();

protected:
    void load() override;
    NoticeText emptyText() const override;

private:
    void addTools();
    QList<RowAction> actionsOf(const User &user);
    void showCounts();

    void openPanel(const User &user);
    void deleteUser(const User &user);
    void deleteSelected();
    void remove(const QStringList &ids, std::function<void()> removed);

    QList<User> m_users;
    /// std::nullopt shows all roles.
    std::optional<bool> m_onlyAdmins;
    /// The values of a panel that was closed by a click outside. They are restored when it is opened for the
    /// same user.
    std::optional<User> m_setAside;
    KeyFigureRow *m_counts;
};

/// For administrators the list of users, for others only their own account.
QWidget *makeUsersPage();
