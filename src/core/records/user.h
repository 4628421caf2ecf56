#pragma once

#include "core/storage/record.h"

/// Somebody who can sign in.
struct User {
    QString id;
    QString username;
    /// The hash.
    QString password;
    /// "admin" or "user"
    QString userType = "user";
    /// None for accounts from before salts were used.
    std::optional<QString> salt;
    /// Off when the next sign-in must choose a new password.
    bool passwordChanged = true;

    bool operator==(const User &) const = default;

    bool isAdmin() const { return userType.toLower() == "admin"; }
};

template <>
inline constexpr auto
    recordTable<User> = table("users", column("id", &User::id), column("username", &User::username),
                              column("password", &User::password), column("user_type", &User::userType),
                              column("salt", &User::salt),
                              column("password_changed", &User::passwordChanged));
