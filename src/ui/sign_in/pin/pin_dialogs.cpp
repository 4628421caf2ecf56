/*
 * Holds the two PIN dialogs: one checks a PIN to sign in, the other sets a new one. Both get the
 * digits from a PinEntry callback, send them off with a database job, and use the answer either to
 * close and run the caller's callback or to empty the entry with an error. Setting a PIN first
 * goes through confirmPassword(), and its dialog is only created by the callback handed over
 * there.
 */
#include "ui/sign_in/pin/pin_dialogs.h"

#include "core/accounts/sign_in_service.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/ask.h"
#include "ui/sign_in/confirm_password.h"
#include "ui/sign_in/pin/pin_entry.h"
#include "ui/widgets/controls/user_avatar.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int dialogWidth = 368;

class PinSignInDialog : public DialogFrame {
public:
    PinSignInDialog(QWidget *page, const User &user, std::function<void(const User &)> signedIn)
        : DialogFrame(page, {}, dialogWidth),
          m_userId(user.id),
          m_signedIn(std::move(signedIn)),
          m_prompt(Label::muted({}, Text::Control)->wrapped()),
          m_entry(
              new PinEntry(PinEntry::Error::GoesWithNextDigit, [this](const QString &pin) { check(pin); })),
          m_cancel(addButton(Button::Kind::Outlined, AppLocalizations::of().actionCancel())) {
        const AppLocalizations &texts = AppLocalizations::of();
        setAccessibleName(texts.pinSignInAs(user.username));
        setClosesOnPressBeside(true);
        auto *name = (new Label(user.username, Text::Title, Weight::Bold))->elided();
        name->setAlignment(Qt::AlignCenter);
        m_prompt->setText(texts.pinEnterPrompt());
        m_prompt->setAlignment(Qt::AlignCenter);
        content()->addWidget(new MarkView(Marks::userAvatar(user.username, 28)), 0, Qt::AlignHCenter);
        content()->addWidget(name);
        content()->addWidget(m_prompt);
        content()->addWidget(m_entry);

        // The entry is usable while this question is under way. If the account turns out to be
        // locked, lock() then takes the entry away; if the question fails, the user can still try
        // a PIN.
        ask(
            this, [id = m_userId](Database &db) { return PinService::isLocked(db, id); },
            [this](bool locked) {
                if (locked)
                    lock();
            },
            [this](const Failure &) { fail(); });
    }

private:
    // Without a token from the guard the PIN is dropped and no job starts. Both callbacks capture
    // the token, so it lives on until they are gone and not just until this method returns.
    void check(const QString &pin) {
        const ActionGuard::Token token = m_guard.start();
        if (!token)
            return;
        change(
            this, [id = m_userId, pin](Database &db) { return SignInService::checkPin(db, id, pin); },
            [this, token](const SignInService::PinAnswer &answer) {
                if (answer.check == PinCheck::locked)
                    lock();
                else if (answer.check == PinCheck::wrong)
                    m_entry->startAgain(AppLocalizations::of().pinWrong(answer.attemptsLeft));
                else if (answer.user) {
                    // The dialog closes before the callback runs, and the callback gets the user
                    // from the answer, not the one the dialog was opened with.
                    close();
                    m_signedIn(*answer.user);
                }
            },
            [this, token](const Failure &) { fail(); });
    }

    void fail() { m_entry->startAgain(AppLocalizations::of().authSomethingWentWrong()); }

    // Reached both from the question at the start and from a check that finds the PIN locked. The
    // entry is hidden for good here, so the focus moves to the remaining button, which now offers
    // the password instead of cancelling.
    void lock() {
        m_entry->hide();
        m_prompt->setText(AppLocalizations::of().pinLocked());
        m_prompt->setShade(Tone::Red);
        m_cancel->setText(AppLocalizations::of().pinUsePassword());
        m_cancel->setFocus();
    }

    const QString m_userId;
    const std::function<void(const User &)> m_signedIn;
    ActionGuard m_guard;
    Label *m_prompt;
    PinEntry *m_entry;
    Button *m_cancel;
};

/// The PIN is chosen and then typed once more.
class SetPinDialog : public DialogFrame {
public:
    SetPinDialog(QWidget *page, const User &user, std::function<void()> saved)
        : DialogFrame(page, AppLocalizations::of().pinSetTitle(), dialogWidth),
          m_userId(user.id),
          m_saved(std::move(saved)),
          m_prompt(Label::muted({}, Text::Control)->wrapped()),
          m_entry(new PinEntry(PinEntry::Error::Stays, [this](const QString &pin) { take(pin); })) {
        m_prompt->setAlignment(Qt::AlignCenter);
        content()->addWidget(m_prompt);
        content()->addWidget(m_entry);
        addButton(Button::Kind::Outlined, AppLocalizations::of().actionCancel());
        choose();
    }

private:
    // Goes back to the first of the two entries. Clearing m_first is what makes take() treat the
    // next PIN as a new choice.
    void choose(const QString &error = {}) {
        m_first.clear();
        m_prompt->setText(AppLocalizations::of().pinSetChoose());
        m_entry->startAgain(error);
    }

    // An empty m_first means that this is the first entry. If 4827 passes the check for simple
    // PINs, it is kept and asked for again; a second 4827 is stored, while 4872 forgets both and
    // starts over. The PIN must be copied to m_first before startAgain(), which empties the string
    // that `pin` refers to.
    void take(const QString &pin) {
        const AppLocalizations &texts = AppLocalizations::of();
        if (m_first.isEmpty()) {
            if (PinService::isTooSimple(pin))
                return choose(texts.pinTooSimple());
            m_first = pin;
            m_prompt->setText(texts.pinSetConfirm());
            m_entry->startAgain();
        } else if (pin != m_first) {
            choose(texts.pinMismatch());
        } else {
            store(pin);
        }
    }

    // Uses the guard as the sign-in dialog does. After a failure the user has to choose and
    // confirm again, since choose() also forgets the first entry.
    void store(const QString &pin) {
        const ActionGuard::Token token = m_guard.start();
        if (!token)
            return;
        change(
            this, [id = m_userId, pin](Database &db) { PinService::setPin(db, id, pin); },
            [this, token] {
                close();
                m_saved();
            },
            [this, token](const Failure &) { choose(AppLocalizations::of().authSomethingWentWrong()); });
    }

    const QString m_userId;
    const std::function<void()> m_saved;
    ActionGuard m_guard;
    QString m_first;
    Label *m_prompt;
    PinEntry *m_entry;
};

} // namespace

void showPinSignIn(QWidget *page, const User &user, std::function<void(const User &)> signedIn) {
    (new PinSignInDialog(page, user, std::move(signedIn)))->open();
}

void showSetPin(QWidget *page, const User &user, std::function<void()> saved) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The user and the callback are held by value because this runs after showSetPin() has
    // returned. `saved` is copied into the dialog, not moved, as the captures of this lambda are
    // const.
    const auto choose = [page, user, saved = std::move(saved)] {
        (new SetPinDialog(page, user, saved))->open();
    };
    confirmPassword(page, texts.pinSetTitle(), texts.pinSetPasswordPrompt(), user, choose);
}
