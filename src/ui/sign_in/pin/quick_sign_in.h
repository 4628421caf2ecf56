#pragma once

#include "core/records/user.h"

#include <QWidget>

#include <functional>

/// The pictures of those who can sign in with a PIN.
class QuickSignIn : public QWidget {
public:
    QuickSignIn(const QList<User> &users, std::function<void(const User &)> chosen);
};
