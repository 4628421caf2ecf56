#pragma once

#include "core/records/user.h"
#include "ui/sign_in/auth_layout.h"

class AuthForm;
class PasswordField;

/// A user chooses a new password: by wish, or because the account asks for it before anything else.
class ChangePasswordScreen : public AuthLayout {
public:
    enum class Use { Voluntary, Forced };

    ChangePasswordScreen(const User &user, Use use);

private:
    PasswordField *addField(const QString &label);
    void submit();

    const User m_user;
    AuthForm *m_form;
    /// None in the forced use: the user has just signed in with it.
    PasswordField *m_current = nullptr;
    PasswordField *m_password;
    PasswordField *m_confirmation;
};
