#pragma once

#include "core/records/user.h"

#include <functional>

class QWidget;

/// Continues only if the user enters the stored password. `prompt` explains the reason if the title doesn't.
void confirmPassword(QWidget *page, const QString &title, const QString &prompt, const User &user,
                     std::function<void()> confirmed);
