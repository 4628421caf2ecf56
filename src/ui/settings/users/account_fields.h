#pragma once

#include "core/records/user.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/fields/form.h"

/// How an account is typed and shown where an administrator looks after it.

FormFieldLook usernameLook(int leastLength = 3);
/// Without a text for it, no password is too short.
FormFieldLook passwordLook(const QString &label, const QString &missing, const QString &tooShort = {});

Mark avatarOf(const User &user);
Mark roleChip(const User &user);
/// A name that a question is about.
QWidget *nameBox(const QString &text);
