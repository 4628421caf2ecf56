#pragma once

#include "ui/sign_in/auth_layout.h"

#include <functional>

class CheckBox;

/// Shows a new recovery code. It can't be shown again, so the page asks whether the user has saved it.
class RecoveryCodeScreen : public AuthLayout {
public:
    struct Content {
        QString code;
        QString username;
        QString company;
        /// Both are called with this page, which they close or replace.
        std::function<void(QWidget *page)> done;
        /// Only set if the user may skip the code.
        std::function<void(QWidget *page)> later = {};
    };

    explicit RecoveryCodeScreen(const Content &content);

private:
    QWidget *makeActions();
    void save();

    const Content m_content;
    CheckBox *m_confirmed;
};
