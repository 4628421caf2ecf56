#pragma once

#include "core/accounts/sign_in_service.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/sign_in/auth_layout.h"

class DropDown;
class PasswordField;
class TextField;

/// The page for signing in: choice of the company, and the user.
class LoginScreen : public CardPage {
public:
    /// The page for the first account opens by itself only once, so `firstAccountOffered` is kept when a
    /// change of language builds this page again. The gear opens `companiesPage`.
    explicit LoginScreen(std::shared_ptr<bool> firstAccountOffered,
                         std::function<QWidget *()> companiesPage = {});

protected:
    void showEvent(QShowEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    QWidget *makeSetupCard();
    QWidget *makeContent();
    Button *makeLoginButton(Button::Kind kind);
    QWidget *makeFoot();

    void load();
    void showChoices(const SignInService::Choices &choices);
    void showPictures(const QList<User> &users);
    void openCreateAccount();
    void openForgotPassword();
    void openCompanyManagement(const std::function<QWidget *()> &page);
    void changeCompany(const QString &id);
    void login();
    /// Keeps the token, so that nothing else can start while the next page is being opened.
    void enter(const User &user, const ActionGuard::Token &token);

    const std::shared_ptr<bool> m_firstAccountOffered;
    SignInService::Choices m_choices;
    Loader m_loader;
    /// Active during a change of company and a sign-in, and blocks all other actions, so that nobody is
    /// signed in to another company than the one shown.
    ActionGuard m_guard;
    ActionGuard::Token m_companyChange;
    ActionGuard::Token m_entering;

    QWidget *m_setupCard;
    Button *m_gear;
    DropDown *m_company;
    QVBoxLayout *const m_pictures = new QVBoxLayout;
    QPointer<QWidget> m_quickSignIn;
    TextField *m_username;
    PasswordField *m_password;
    Button *m_login;
    /// Replaces `m_login` while creating the first account is the main action.
    Button *m_quietLogin;
};
