#pragma once

#include "core/records/user.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/settings/settings_page.h"

/// What is left of the users page for somebody who is no administrator: the own name and password.
class OwnAccountView : public SettingsPage {
public:
    OwnAccountView();

private:
    ActionGuard m_guard;
};
