#pragma once

#include "core/records/user.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/overlays/page_work.h"
#include "ui/widgets/overlays/side_panel.h"

class DropDown;

/// Stores a new user, or for a user with an id only name and role, and shows the result.
void saveUser(const PageWork &work, const User &user, std::function<void()> saved = {});

void showUserPasswordDialog(const PageWork &work, const User &user);

/// The form for a new user, or for name and role of a user with an id. An empty type means that no role is
/// chosen yet.
class UserPanel : public SidePanel {
public:
    /// `stored` are all users, which decide whether the role can be changed. `setAside` gets the typed values
    /// if a click outside closes the panel.
    UserPanel(const PageWork &work, const User &user, const QList<User> &stored,
              std::function<void(const User &)> setAside);

protected:
    void mousePressEvent(QMouseEvent *event) override;

private:
    User typed() const;
    void save();

    const PageWork m_work;
    const User m_user;
    const std::function<void(const User &)> m_setAside;
    Form<User> *m_form;
    DropDown *m_role;
};
