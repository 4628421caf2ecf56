#pragma once

#include "core/storage/disk/preferences.h"
#include "support/platform_stand_in.h"
#include "support/window_test.h"
#include "ui/session/session.h"
#include "ui/shell/app_window.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/session_flow.h"
#include "ui/widgets/pages/page_stack.h"

/// The whole program in a new installation whose terms are accepted, before its start.
class ProgramTest : public WindowTest<AppWindow> {
protected:
    ProgramTest() { Preferences::write("terms_accepted_version", "2026-11-10.4"); }

    ~ProgramTest() override { Session::instance().setUser({}); }

    void start() {
        flow.start();
        finish();
    }

    /// Nothing unless somebody is signed in and has come as far.
    DashboardScreen *mainWindow() const { return dynamic_cast<DashboardScreen *>(pages.currentWidget()); }

    PlatformStandIn platform;
    PageStack &pages = page.pages();
    SessionFlow flow{pages};
};
