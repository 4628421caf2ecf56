#pragma once

#include "core/records/user.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/overlays/page_work.h"
#include "ui/widgets/overlays/side_panel.h"

class DropDown;

/// Stores a new user, or the name and role of one who has an id, and says how it went.
void saveUser(const PageWork &work, const User &user, std::function<void()> saved = {});

void showUserPasswordDialog(const PageWork &work, const User &user);

/// The form for a new user, or for name and role of one who has an id. An empty type is no role yet.
class UserPanel : public SidePanel {
public:
    /// `stored` tells whose role is locked. `setAside` gets what was typed when a press beside closes the
    /// panel.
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
