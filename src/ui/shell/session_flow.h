#pragma once

#include "core/accounts/sign_in_service.h"
#include "ui/session/session_manager.h"
#include "ui/session/state/company_state.h"

class PageStack;
struct User;

/// Leads from the start to a signed-in user and back: splash, terms, sign-in, main window, another company.
class SessionFlow : public QObject {
    Q_OBJECT

public:
    explicit SessionFlow(PageStack &pages, std::chrono::milliseconds idleLimit = std::chrono::minutes(30));
    ~SessionFlow() override;

    /// Opens the company's file while the splash page shows, then goes on to the terms or the sign-in.
    void start();

private:
    void openCompany();
    void navigateAfterAuth(QWidget *page, const User &user);
    void beginSession(const User &user);
    void offerRecoveryCode(const SignInService::AccountWithCode &account);
    /// The main window; for the administrator of a new company the wizard first.
    void openCompanyPages();
    void openMainWindow();
    void endSession();
    void signIn();

    PageStack &m_pages;
    SessionManager m_watch;
    bool m_onboardingDue = false;
};
