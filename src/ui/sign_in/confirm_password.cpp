/*
 * Asks for the password of a given user in a dialog and runs a callback once the database has
 * confirmed it. A wrong password or a failed job leaves the dialog open with an error at the
 * field, so the user can try again. Cancelling never runs the callback.
 */
#include "ui/sign_in/confirm_password.h"

#include "core/accounts/sign_in_service.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/ask.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

class PasswordDialog : public DialogFrame {
public:
    PasswordDialog(QWidget *page, const QString &title, const QString &prompt, const User &user,
                   std::function<void()> confirmed)
        : DialogFrame(page, title, 368), m_userId(user.id), m_confirmed(std::move(confirmed)) {
        const AppLocalizations &texts = AppLocalizations::of();
        if (!prompt.isEmpty())
            content()->addWidget(Label::muted(prompt, Text::Control)->wrapped());
        content()->addWidget(m_password = new PasswordField(texts.authPasswordLabel()));
        addButton(Button::Kind::Outlined, texts.actionCancel());
        Button *goOn = addButton(Button::Kind::Filled, texts.actionContinue(), [this] { check(); });
        connect(&m_guard, &ActionGuard::activeChanged, goOn, &Button::setBusy);
    }

private:
    // Both answers hold the token, which keeps the guard active and the Continue button busy until
    // one of them has run. Meanwhile another click gets an empty token and returns.
    void check() {
        const ActionGuard::Token token = m_guard.start();
        if (!token)
            return;
        ask(
            this,
            [id = m_userId, password = m_password->text()](Database &db) {
                return SignInService::confirmPassword(db, id, password);
            },
            [this, token](bool right) {
                // A wrong password is an ordinary answer of the job, while the failure handler
                // below is for a job that couldn't be completed.
                if (!right)
                    return m_password->setError(AppLocalizations::of().pinPasswordWrong());
                // Closes before calling m_confirmed, so that what the callback opens doesn't find
                // this dialog still in front.
                close();
                m_confirmed();
            },
            [this, token](const Failure &) {
                m_password->setError(AppLocalizations::of().authSomethingWentWrong());
            });
    }

    const QString m_userId;
    const std::function<void()> m_confirmed;
    ActionGuard m_guard;
    PasswordField *m_password;
};

} // namespace

void confirmPassword(QWidget *page, const QString &title, const QString &prompt, const User &user,
                     std::function<void()> confirmed) {
    (new PasswordDialog(page, title, prompt, user, std::move(confirmed)))->open();
}
