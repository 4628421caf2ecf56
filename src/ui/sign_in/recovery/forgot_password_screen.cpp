/*
 * Builds one page of the password reset from a State and moves on by replacing that page with a
 * new one made from a changed copy. The usual path is choosing a way, verify() for username and
 * code, setPassword() for the new password, and then the screen with the recovery code. The proof
 * travels in the State, because resetPassword() needs it again after verifyReset() has accepted
 * it. If the reset is refused, the path leads back to the code form with an error.
 */
#include "ui/sign_in/recovery/forgot_password_screen.h"

#include "core/accounts/account_rules.h"
#include "ui/session/contact.h"
#include "ui/sign_in/auth_form.h"
#include "ui/sign_in/option_tile.h"
#include "ui/sign_in/recovery/code_text.h"
#include "ui/sign_in/recovery/recovery_code_screen.h"
#include "ui/widgets/cards/inset_box.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_stack.h"

#include <QClipboard>

namespace {

using Step = ForgotPasswordScreen::Step;
using State = ForgotPasswordScreen::State;

struct Heading {
    QString title;
    QString subtitle;
};

// The last step leaves the switch and is answered below it, so the function returns a value on
// every path.
Heading headingOf(const State &state) {
    const AppLocalizations &texts = AppLocalizations::of();
    switch (state.step) {
    case Step::choose:
        return {texts.forgotTitle(),
                state.company.isEmpty() ? texts.forgotIntro() : texts.forgotIntroCompany(state.company)};
    case Step::recoveryCode:
        return {texts.forgotUseRecoveryCode(), texts.forgotRecoveryCodeIntro()};
    case Step::supportCode:
        return {texts.forgotAskSupport(), texts.forgotSupportIntro()};
    case Step::newPassword:
        break;
    }
    return {texts.forgotNewPasswordTitle(), texts.forgotNewPasswordFor(state.proof.username)};
}

/// The data about this computer that the support needs.
class InstallationIdBox : public InsetBox {
public:
    // The dots stand in until the id arrives. The copy button stays disabled until then, so that
    // they cannot be copied as if they were the id.
    InstallationIdBox() : InsetBox(Look::Quiet), m_id(new CodeText("…", 13)) {
        const AppLocalizations &texts = AppLocalizations::of();
        auto *layout = new QHBoxLayout(this);
        layout->setContentsMargins(Gap::controls, Gap::inner, Gap::inner, Gap::inner);
        auto *lines = new QVBoxLayout;
        lines->setSpacing(0);
        lines->addWidget(Label::muted(texts.forgotInstallationIdLabel(), Text::Smallest));
        lines->addWidget(m_id);
        layout->addLayout(lines, 1);
        auto *copy = new Button(Button::Kind::Icon, texts.actionCopy(), "content_copy");
        copy->setEnabled(false);
        connect(copy, &Button::clicked, this, [this] {
            QGuiApplication::clipboard()->setText(m_id->text());
            AppError::showPlain(this, AppLocalizations::of().forgotInstallationIdCopied());
        });
        layout->addWidget(copy);
        ask(
            this, [](Database &) { return CompanyRegistryService::getOrCreateInstallationId(); },
            [this, copy](const QString &id) {
                m_id->setText(id);
                copy->setEnabled(true);
            },
            [](const Failure &failure) {
                // A failure is only logged: the dots stay and copying remains disabled, but the
                // rest of the page can still be used.
                qWarning("The installation's id could not be read: %s", qPrintable(failure.text));
            });
    }

private:
    CodeText *m_id;
};

} // namespace

// The headings are made from the parameter because the base class is built before m_state exists.
// Only the first step allows the base's way back; the code steps have their own button, which
// returns to the choice of ways.
ForgotPasswordScreen::ForgotPasswordScreen(const State &state)
    : AuthLayout(headingOf(state).title, headingOf(state).subtitle,
                 state.step == Step::choose ? Back::Allowed : Back::Refused),
      m_state(state) {
    // Each step creates just its own fields and leaves the other pointers null. So verify() may
    // only run from the code form, and setPassword() only from the password form.
    if (state.step == Step::choose)
        showWays();
    else if (state.step == Step::newPassword)
        showPasswordForm();
    else
        showCodeForm();
}

void ForgotPasswordScreen::showWays() {
    const AppLocalizations &texts = AppLocalizations::of();
    // Step and kind are passed together and have to match: the step picks the form, while the kind
    // goes with the proof and later tells setPassword() which form to return to.
    const auto addWay = [this](const QString &icon, const QString &title, const QString &line, Step step,
                               SignInService::ResetProof::Kind kind) {
        auto *tile = new OptionTile(icon, title, line);
        connect(tile, &OptionTile::clicked, this, [this, step, kind] {
            State next = m_state;
            next.step = step;
            next.proof.kind = kind;
            go(next);
        });
        card()->addWidget(tile);
        return tile;
    };
    using Kind = SignInService::ResetProof::Kind;
    // The recovery code is the first way, and its tile gets the focus when the page does.
    setFocusProxy(addWay("key", texts.forgotUseRecoveryCode(), texts.forgotUseRecoveryCodeHelp(),
                         Step::recoveryCode, Kind::recoveryCode));
    addWay("support_agent", texts.forgotAskSupport(), texts.forgotAskSupportHelp(), Step::supportCode,
           Kind::supportCode);
    card()->addLayout(iconLine("group", texts.forgotAskAdmin()));
    Button *back = wideButton(Button::Kind::Text, texts.forgotBackToLogin());
    // This closes the page and leaves the reset, unlike the back button of the code form.
    connect(back, &Button::clicked, this, [this] { PageStack::of(this).close(this); });
    card()->addWidget(back);
}

// Serves both kinds of code. They differ in the label and icon-free hint, and support also gets
// the installation's id and a mail button above the form.
void ForgotPasswordScreen::showCodeForm() {
    const AppLocalizations &texts = AppLocalizations::of();
    const bool fromSupport = m_state.step == Step::supportCode;
    if (fromSupport)
        addSupport();
    m_form = new AuthForm(texts.forgotVerify(), [this] { verify(); });
    m_form->add(m_username = new TextField(texts.authUsernameLabel(), m_state.proof.username));
    m_username->setIcon("person");
    m_form->add(m_code =
                    new TextField(fromSupport ? texts.forgotSupportCodeLabel() : texts.recoveryCodeTitle()));
    m_code->setIcon("pin");
    if (!fromSupport)
        m_code->setHint("XXXX-XXXX-XXXX-XXXX");
    // Filled only when setPassword() has sent the user back here; on the normal way in it is
    // empty.
    m_form->setError(m_state.error);
    card()->addWidget(m_form);

    Button *back = wideButton(Button::Kind::Text, texts.actionBack());
    // The username is kept as typed, so it is filled in again whichever way is chosen next. The
    // error is cleared, or it would show up on the next code form.
    connect(back, &Button::clicked, this, [this] {
        State next = m_state;
        next.step = Step::choose;
        next.proof.username = m_username->text();
        next.error.clear();
        go(next);
    });
    card()->addWidget(back);
    setFocusProxy(m_form);
}

void ForgotPasswordScreen::addSupport() {
    card()->addWidget(new InstallationIdBox);
    Button *mail =
        wideButton(Button::Kind::Outlined, AppLocalizations::of().forgotEmailSupport(), "mail_outline");
    connect(mail, &Button::clicked, this,
            [this] { openContactOrTell(this, ContactChannel::support, "Password reset"); });
    card()->addWidget(mail);
}

void ForgotPasswordScreen::showPasswordForm() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_form = new AuthForm(texts.forgotSetPassword(), [this] { setPassword(); });
    m_form->add(m_password = new PasswordField(texts.authNewPasswordLabel()));
    m_password->setHelp(texts.authPasswordHelp());
    m_form->add(m_confirmation = new PasswordField(texts.authConfirmPasswordLabel()));
    card()->addWidget(m_form);
    setFocusProxy(m_form);
}

// The state is captured by value, so the new page does not depend on the one it replaces. Callers
// do nothing more with this page after calling go().
void ForgotPasswordScreen::go(const State &state) {
    PageStack::of(this).replace(this, [state] { return new ForgotPasswordScreen(state); });
}

// Spaces around both values are removed first, so " user7 " is looked up as "user7" and a field
// with only spaces counts as empty. The proof keeps the kind that was chosen with the tile.
void ForgotPasswordScreen::verify() {
    State next = m_state;
    next.step = Step::newPassword;
    next.proof.username = m_username->text().trimmed();
    next.proof.code = m_code->text().trimmed();
    if (next.proof.username.isEmpty() || next.proof.code.isEmpty())
        return m_form->setError(AppLocalizations::of().forgotEnterUsernameAndCode());
    m_form->ask([proof = next.proof](Database &db) { return SignInService::verifyReset(db, proof); },
                [this, next](const std::optional<User> &user) {
                    // One message covers every refusal, so it does not tell whether the username
                    // or the code was wrong.
                    if (!user)
                        return m_form->setError(AppLocalizations::of().forgotCodeInvalid());
                    // `next` is const inside this lambda, so the stored username goes into a copy.
                    // The password page then shows that spelling and checks the new password
                    // against it.
                    State found = next;
                    found.proof.username = user->username;
                    go(found);
                });
}

// The rules are checked before any job starts; an empty issue means that the password and its
// confirmation are accepted. The job then sends the same proof that verify() had checked.
void ForgotPasswordScreen::setPassword() {
    const QString password = m_password->text();
    const QString issue =
        passwordIssue(passwordRules(), password, m_confirmation->text(), m_state.proof.username);
    if (!issue.isEmpty())
        return m_form->setError(issue);
    m_form->change([proof = m_state.proof,
                    password](Database &db) { return SignInService::resetPassword(db, proof, password); },
                   [this](const std::optional<SignInService::AccountWithCode> &account) {
                       if (!account) {
                           // The code was used or has expired since it was checked.
                           State again = m_state;
                           // The step is newPassword by now and no longer tells where the user
                           // came from, so the kind of the proof decides which code form to open.
                           again.step = m_state.proof.kind == SignInService::ResetProof::Kind::recoveryCode
                                            ? Step::recoveryCode
                                            : Step::supportCode;
                           again.error = AppLocalizations::of().forgotCodeInvalid();
                           return go(again);
                       }
                       // The callback is optional. It has to run before the page is replaced,
                       // since it belongs to this page's state.
                       if (m_state.recovered)
                           m_state.recovered(account->user.username);
                       // Captures nothing and works on the page it is given, because this screen
                       // has been replaced by the time it runs. The message is shown while that
                       // page is still open, and then the page closes.
                       const auto done = [](QWidget *page) {
                           AppError::showPlain(page, AppLocalizations::of().forgotPasswordDone());
                           PageStack::of(page).close(page);
                       };
                       // A successful reset also returns a recovery code, which the next screen
                       // shows with the stored username and the company.
                       const RecoveryCodeScreen::Content content{.code = account->recoveryCode,
                                                                 .username = account->user.username,
                                                                 .company = account->company,
                                                                 .done = done};
                       PageStack::of(this).replace(this,
                                                   [content] { return new RecoveryCodeScreen(content); });
                   });
}
