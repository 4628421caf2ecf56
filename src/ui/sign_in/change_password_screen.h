#pragma once

#include "core/records/user.h"
#include "ui/sign_in/auth_layout.h"

class AuthForm;
class PasswordField;

/// Lets a user choose a new password, voluntarily or because the account requires it after signing in.
class ChangePasswordScreen : public AuthLayout {
public:
    enum class Use { Voluntary, Forced };

    ChangePasswordScreen(const User &user, Use use);

private:
    PasswordField *addField(const QString &label);
    void submit();

    const User m_user;
    AuthForm *m_form;
    /// nullptr if the change is forced: the user has just signed in with the current password.
    PasswordField *m_current = nullptr;
    PasswordField *m_password;
    PasswordField *m_confirmation;
};
