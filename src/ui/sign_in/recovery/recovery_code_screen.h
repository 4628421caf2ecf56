#pragma once

#include "ui/sign_in/auth_layout.h"

#include <functional>

class CheckBox;

/// A recovery code that has just been made. It can't be shown again, so the page asks whether it was kept.
class RecoveryCodeScreen : public AuthLayout {
public:
    struct Content {
        QString code;
        QString username;
        QString company;
        /// Both get the page that is to be left.
        std::function<void(QWidget *page)> done;
        /// For whom the code is an offer.
        std::function<void(QWidget *page)> later = {};
    };

    explicit RecoveryCodeScreen(const Content &content);

private:
    QWidget *makeActions();
    void save();

    const Content m_content;
    CheckBox *m_confirmed;
};
