#pragma once

#include "core/records/user.h"

#include <functional>

class QWidget;

/// Asks for the user's PIN; `signedIn` runs only when it was right, with the user as stored now.
void showPinSignIn(QWidget *page, const User &user, std::function<void(const User &)> signedIn);

/// Asks for the password and then for a new PIN, twice; `saved` runs when it is stored.
void showSetPin(QWidget *page, const User &user, std::function<void()> saved);
