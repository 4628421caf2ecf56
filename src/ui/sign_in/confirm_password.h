#pragma once

#include "core/records/user.h"

#include <functional>

class QWidget;

/// Goes on only with the user's password as it is stored now. `prompt` says what for, where the title
/// doesn't.
void confirmPassword(QWidget *page, const QString &title, const QString &prompt, const User &user,
                     std::function<void()> confirmed);
