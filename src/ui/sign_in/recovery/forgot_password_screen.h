#pragma once

#include "core/accounts/sign_in_service.h"
#include "ui/sign_in/auth_layout.h"

class AuthForm;
class PasswordField;
class TextField;

/// The way back in for who forgot the password: a code, then a new password. Each step is a page of its own,
/// made from what is known so far.
class ForgotPasswordScreen : public AuthLayout {
public:
    enum class Step { choose, recoveryCode, supportCode, newPassword };

    struct State {
        Step step = Step::choose;
        QString company;
        /// What was typed; `username` is the stored one as soon as the code was right.
        SignInService::ResetProof proof;
        QString error = {};
        /// Gets the stored name of the account that has its new password.
        std::function<void(const QString &username)> recovered = {};
    };

    explicit ForgotPasswordScreen(const State &state);

private:
    void showWays();
    void showCodeForm();
    void showPasswordForm();
    void addSupport();

    void go(const State &state);
    void verify();
    void setPassword();

    const State m_state;
    AuthForm *m_form = nullptr;
    TextField *m_username = nullptr;
    TextField *m_code = nullptr;
    PasswordField *m_password = nullptr;
    PasswordField *m_confirmation = nullptr;
};
