#pragma once

#include "core/accounts/sign_in_service.h"
#include "ui/sign_in/auth_layout.h"

class AuthForm;
class PasswordField;
class TextField;

/// Resets a forgotten password: first a code, then a new password. Each step is a new page, made from the
/// state so far.
class ForgotPasswordScreen : public AuthLayout {
public:
    enum class Step { choose, recoveryCode, supportCode, newPassword };

    struct State {
        Step step = Step::choose;
        QString company;
        /// The username as typed; once the code was accepted, as stored.
        SignInService::ResetProof proof;
        QString error = {};
        /// Called with the stored username after the password was changed.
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
