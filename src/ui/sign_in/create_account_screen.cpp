/*
 * Collects a username and password for the first account, creates it in the database and passes
 * the resulting recovery code on to its own page. create() checks the input before it starts the
 * job, the username first, as the password rules compare against it. Signing in is completed only
 * from the `done` callback of the recovery code page.
 */
#include "ui/sign_in/create_account_screen.h"

#include "core/accounts/account_rules.h"
#include "core/accounts/sign_in_service.h"
#include "ui/session/session.h"
#include "ui/sign_in/auth_form.h"
#include "ui/sign_in/recovery/recovery_code_screen.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/pages/page_stack.h"

CreateAccountScreen::CreateAccountScreen()
    : AuthLayout(AppLocalizations::of().createAccountTitle(), AppLocalizations::of().createAccountIntro(),
                 Back::Allowed) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_form = new AuthForm(texts.createAccountButton(), [this] { create(); });
    m_form->add(m_username = new TextField(texts.authUsernameLabel()));
    m_username->setIcon("person");
    m_username->setHelp(texts.authUsernameHelp());
    m_form->add(m_password = new PasswordField(texts.authPasswordLabel()));
    m_password->setHelp(texts.authPasswordHelp());
    m_form->add(m_confirmation = new PasswordField(texts.authConfirmPasswordLabel()));
    card()->addWidget(m_form);

    Label *note = Label::note(texts.createAccountPrivacyNote());
    note->setAlignment(Qt::AlignCenter);
    card()->addWidget(note);
    setFocusProxy(m_form);
}

void CreateAccountScreen::create() {
    // Spaces around the name are dropped, so " anna " is checked and stored as "anna". The
    // password is taken exactly as typed.
    const QString username = m_username->text().trimmed();
    const QString password = m_password->text();
    if (!isValidUsername(username))
        return m_form->setError(AppLocalizations::of().authUsernameRule(), m_username);
    const QString issue = passwordIssue(passwordRules(), password, m_confirmation->text(), username);
    // No field is named here, so the form itself picks the one to focus.
    if (!issue.isEmpty())
        return m_form->setError(issue);
    m_form->change(
        [=](Database &db) { return SignInService::createFirstAccount(db, username, password); },
        [this](const SignInService::AccountWithCode &account) {
            // `done` keeps its own copy of the user, because it runs when this page has already
            // been replaced.
            const RecoveryCodeScreen::Content content{.code = account.recoveryCode,
                                                      .username = account.user.username,
                                                      .company = account.company,
                                                      .done = [user = account.user](QWidget *page) {
                                                          Session::instance().navigateAfterAuth(page, user);
                                                      }};
            // Replaces this page instead of covering it, so that the user doesn't come back to a
            // form for an account that already exists.
            PageStack::of(this).replace(this, [content] { return new RecoveryCodeScreen(content); });
        });
}
