/*
 * Describes the form fields and marks that the user pages share. The looks for name and password
 * get their checks from one helper, which returns the message to show, or an empty string if the
 * text is accepted.
 */
#include "ui/settings/users/account_fields.h"

#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/controls/user_avatar.h"
#include "ui/widgets/fields/password_field.h"

namespace {

constexpr int shortestPassword = 6;

// Emptiness is tested first, so an empty text is reported as missing and not as too short. For a
// length of 6, "abc" gives `tooShort`; if that message is itself empty, the text passes.
auto atLeast(int length, const QString &missing, const QString &tooShort) {
    return [=](const QString &text) {
        return text.isEmpty() ? missing : text.size() < length ? tooShort : QString();
    };
}

} // namespace

FormFieldLook usernameLook(int leastLength) {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.label = texts.userMgmtUsernameRequiredLabel(),
            .icon = "person",
            .check = atLeast(leastLength, texts.userMgmtUsernameRequiredMessage(),
                             texts.userMgmtUsernameMinLengthMessage())};
}

// Trimming is turned off, so that spaces at either end stay part of the password.
FormFieldLook passwordLook(const QString &label, const QString &missing, const QString &tooShort) {
    return {.label = label,
            .check = atLeast(shortestPassword, missing, tooShort),
            .trimmed = false,
            .make = [](const QString &name) {
                return new PasswordField(name, AppLocalizations::of().a11yShowHidePassword());
            }};
}

Mark avatarOf(const User &user) {
    return Marks::userAvatar(user.username, Height::small / 2);
}

Mark roleChip(const User &user) {
    const AppLocalizations &texts = AppLocalizations::of();
    return user.isAdmin() ? Marks::pill(texts.dashboardRoleAdmin(), Tone::Blue)
                          : Marks::pill(texts.dashboardRoleUser(), Tone::Grey);
}

QWidget *nameBox(const QString &text) {
    return new HintBox("person", text, Tone::Grey);
}
