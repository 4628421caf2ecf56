#pragma once

#include "core/accounts/sign_in_service.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/sign_in/auth_layout.h"

class DropDown;
class PasswordField;
class TextField;

/// Where every sign-in begins: which company, and who.
class LoginScreen : public CardPage {
public:
    /// `firstAccountOffered` outlives a change of language: the page for the first account opens by itself
    /// only once. `companiesPage` is what the gear opens.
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
    /// The token is kept: nothing else may begin while the next page is on its way.
    void enter(const User &user, const ActionGuard::Token &token);

    const std::shared_ptr<bool> m_firstAccountOffered;
    SignInService::Choices m_choices;
    Loader m_loader;
    /// Over everything that leads on from here, so that nobody is signed in to another company than the one
    /// that is shown.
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
    /// Stands in for it while the first account is what the page leads to.
    Button *m_quietLogin;
};
