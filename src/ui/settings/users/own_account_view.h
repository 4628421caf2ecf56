#pragma once

#include "core/records/user.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/settings/settings_page.h"

/// The users page for users who aren't administrators: only their own name and password.
class OwnAccountView : public SettingsPage {
public:
    OwnAccountView();

private:
    ActionGuard m_guard;
};
