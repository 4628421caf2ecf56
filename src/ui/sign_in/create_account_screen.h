#pragma once

#include "ui/sign_in/auth_layout.h"

class AuthForm;
class PasswordField;
class TextField;

/// The owner of a new company chooses the account to sign in with.
class CreateAccountScreen : public AuthLayout {
public:
    CreateAccountScreen();

private:
    void create();

    AuthForm *m_form;
    TextField *m_username;
    PasswordField *m_password;
    PasswordField *m_confirmation;
};
