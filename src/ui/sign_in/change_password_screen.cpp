/*
 * Shows the form for a new password and stores it in one database job. The Use given to the
 * constructor decides the texts, whether the page can be left, and whether the current password is
 * asked for. submit() checks the typed texts first, so a job starts only with a usable new
 * password. The job then confirms the current password, if there is one, and a Refusal thrown
 * there reaches the form as its message.
 */
#include "ui/sign_in/change_password_screen.h"

#include "core/accounts/account_rules.h"
#include "core/accounts/sign_in_service.h"
#include "ui/session/session.h"
#include "ui/sign_in/auth_form.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

PasswordRules rulesOfThisPage() {
    return {.trimsUsername = false,
            .tooShort = "New password must be at least 8 characters.",
            .isUsername = "Password cannot be the same as your username.",
            .dontMatch = "Passwords do not match."};
}

} // namespace

ChangePasswordScreen::ChangePasswordScreen(const User &user, Use use)
    : AuthLayout(use == Use::Forced ? "Change Password Required" : "Change Password",
                 use == Use::Forced ? "You must set a new password before continuing." : "",
                 use == Use::Forced ? Back::Refused : Back::Allowed),
      m_user(user) {
    card()->addWidget(new HintBox("warning_amber", "Remember this password.", Tone::Amber));

    m_form = new AuthForm("Change Password", [this] { submit(); });
    m_form->setFailureText("Failed to change password. Please try again.");
    // Enter follows the order in which fields are added, so the current password has to come
    // before the new one.
    if (use == Use::Voluntary)
        m_current = addField("Current Password");
    m_password = addField("New Password (min 8 characters)");
    m_confirmation = addField("Confirm New Password");
    card()->addWidget(m_form);
    setFocusProxy(m_form);
}

// Needs m_form to exist. The new field is linked in both directions with those added earlier and
// joins the form only afterwards, so it is never linked with itself. With three fields this gives
// three pairs.
PasswordField *ChangePasswordScreen::addField(const QString &label) {
    auto *field = new PasswordField(label, AppLocalizations::of().a11yShowHidePassword());
    // The "show password" button of one field applies to all.
    for (PasswordField *other : m_form->findChildren<PasswordField *>()) {
        connect(field, &PasswordField::obscuredChanged, other, &PasswordField::setObscured);
        connect(other, &PasswordField::obscuredChanged, field, &PasswordField::setObscured);
    }
    m_form->add(field);
    return field;
}

void ChangePasswordScreen::submit() {
    const QString password = m_password->text();
    const QString issue = passwordIssue(rulesOfThisPage(), password, m_confirmation->text(), m_user.username);
    if (!issue.isEmpty())
        return m_form->setError(issue);
    // No value makes the job skip the check. A field left blank still gives a value, the empty
    // text, which is checked like any other.
    const std::optional<QString> current = m_current ? std::optional(m_current->text()) : std::nullopt;
    m_form->change(
        [id = m_user.id, current, password](Database &db) {
            if (current && !SignInService::confirmPassword(db, id, *current))
                throw Refusal("Current password is incorrect.");
            return SignInService::changePassword(db, id, password);
        },
        [this](const User &user) {
            AppError::showSuccess(this, "Password changed successfully.");
            Session::instance().navigateAfterAuth(this, user);
        });
}
