#pragma once

#include "core/records/user.h"
#include "ui/widgets/controls/mark.h"
#include "ui/widgets/fields/form.h"

/// Fields and marks for user accounts, shared by the pages for administrators.

FormFieldLook usernameLook(int leastLength = 3);
/// Without `tooShort`, the length isn't checked.
FormFieldLook passwordLook(const QString &label, const QString &missing, const QString &tooShort = {});

Mark avatarOf(const User &user);
Mark roleChip(const User &user);
/// A box with the name that a confirmation is about.
QWidget *nameBox(const QString &text);
