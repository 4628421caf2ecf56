/*
 * Shows the signed-in user's own account in a dialog: setting, changing or removing the PIN,
 * choosing a new password and making a new recovery code. Whether a PIN exists is read before the
 * dialog opens and again after each change, and showPin() fits the buttons to the answer. The PIN
 * is handled on top of the open dialog, whereas changing the password closes it and continues on
 * the page stack. A new recovery code is made only after the current password was confirmed.
 */
#include "ui/sign_in/my_account_dialog.h"

#include "core/accounts/pin_service.h"
#include "core/accounts/recovery_code_service.h"
#include "core/storage/jobs/action_guard.h"
#include "ui/session/session.h"
#include "ui/sign_in/change_password_screen.h"
#include "ui/sign_in/confirm_password.h"
#include "ui/sign_in/option_tile.h"
#include "ui/sign_in/pin/pin_dialogs.h"
#include "ui/sign_in/recovery/recovery_code_screen.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/user_avatar.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/pages/page_stack.h"

namespace {

class MyAccountDialog : public DialogFrame {
public:
    // The label and the PIN buttons are created by their member initializers, so makePinRow() can
    // already place them. showPin() comes last and settles which of them are visible before the
    // dialog is opened.
    MyAccountDialog(QWidget *page, const User &user, bool hasPin)
        : DialogFrame(page, user.username, 468), m_page(page), m_user(user) {
        const AppLocalizations &texts = AppLocalizations::of();
        setPicture(new MarkView(Marks::userAvatar(user.username, 22)));
        content()->addWidget(makePinRow());
        addWay("password", texts.myAccountChangePassword(), {}, [this] { changePassword(); });
        addWay("key", texts.myAccountNewRecoveryCode(), texts.myAccountNewRecoveryCodeHelp(),
               [this] { askForRecoveryCode(); });
        addButton(Button::Kind::Outlined, texts.actionClose());
        showPin(hasPin);
    }

private:
    QWidget *makePinRow() {
        const AppLocalizations &texts = AppLocalizations::of();
        auto *row = new SectionCard({}, Gap::controls);
        auto *layout = new QHBoxLayout;
        row->content()->addLayout(layout);
        layout->setSpacing(Gap::controls);
        layout->addWidget(new MarkView(Marks::iconCircle("dialpad")));
        auto *lines = new QVBoxLayout;
        lines->setSpacing(0);
        lines->addWidget((new Label(texts.pinTitle(), Text::Control, Weight::Bold))->wrapped());
        lines->addWidget(m_pinHelp);
        layout->addLayout(lines, 1);
        for (Button *button : {m_setPin, m_changePin, m_removePin})
            layout->addWidget(button);
        connect(m_setPin, &Button::clicked, this, &MyAccountDialog::setPin);
        // Setting and changing use the same dialog, as a new PIN is chosen in both cases.
        connect(m_changePin, &Button::clicked, this, &MyAccountDialog::setPin);
        connect(m_removePin, &Button::clicked, this, &MyAccountDialog::removePin);
        m_removePin->setTone(Tone::Red);
        return row;
    }

    void addWay(const QString &icon, const QString &title, const QString &line, std::function<void()> go) {
        auto *tile = new OptionTile(icon, title, line);
        connect(tile, &OptionTile::clicked, this, std::move(go));
        content()->addWidget(tile);
    }

    // Reads the state from the database instead of assuming it.
    void refresh() {
        ask(
            this, [id = m_user.id](Database &db) { return PinService::hasPin(db, id); },
            [this](bool has) {
                // The button that was pressed may be hidden by this, such as "remove" after the
                // PIN was removed, so the focus then goes to a visible one.
                showPin(has);
                (has ? m_changePin : m_setPin)->setFocus();
            });
    }

    // With a PIN the row offers change and remove, without one only set.
    void showPin(bool has) {
        const AppLocalizations &texts = AppLocalizations::of();
        m_pinHelp->setText(has ? texts.pinOnHelp() : texts.pinOffHelp());
        m_setPin->setVisible(!has);
        m_changePin->setVisible(has);
        m_removePin->setVisible(has);
    }

    void setPin() {
        showSetPin(this, m_user, [this] {
            AppError::showPlain(this, AppLocalizations::of().pinSaved());
            refresh();
        });
    }

    // Both answers hold the token, so a second click before the job has ended does nothing.
    void removePin() {
        const ActionGuard::Token token = m_guard.start();
        if (!token)
            return;
        change(
            this, [id = m_user.id](Database &db) { PinService::clearPin(db, id); },
            [this, token] {
                AppError::showPlain(this, AppLocalizations::of().pinRemoved());
                refresh();
            },
            [this, token](const Failure &) { fail(); });
    }

    /// Asks about unsaved changes first, since all pages are replaced once the password was changed.
    void changePassword() {
        close();
        PageStack &pages = PageStack::of(m_page);
        // The lambda takes a copy of the user, because the dialog is already closed when the new
        // page is built.
        pages.askToLeaveAll([&pages, user = m_user] {
            pages.push(
                [user] { return new ChangePasswordScreen(user, ChangePasswordScreen::Use::Voluntary); });
        });
    }

    // The prompt is empty because the title already says what the password is needed for.
    void askForRecoveryCode() {
        confirmPassword(this, AppLocalizations::of().myAccountConfirmPassword(), {}, m_user,
                        [this] { makeRecoveryCode(); });
    }

    void makeRecoveryCode() {
        change(
            this, [id = m_user.id](Database &db) { return RecoveryCodeService::createFor(db, id); },
            [this](const QString &code) {
                // Unlike after creating an account, the user is already signed in, so `done`
                // merely closes the page with the code.
                const RecoveryCodeScreen::Content content{
                    .code = code, .username = m_user.username, .done = [](QWidget *page) {
                        PageStack::of(page).close(page);
                    }};
                PageStack::of(this).push([content] { return new RecoveryCodeScreen(content); });
            },
            [this](const Failure &) { fail(); });
    }

    void fail() { AppError::show(this, AppLocalizations::of().authSomethingWentWrong()); }

    // The page that opened the dialog. changePassword() finds the page stack through it, having
    // closed the dialog itself.
    QWidget *m_page;
    const User m_user;
    ActionGuard m_guard;
    Label *m_pinHelp = Label::note({});
    Button *m_setPin = new Button(Button::Kind::Outlined, AppLocalizations::of().pinSet());
    Button *m_changePin = new Button(Button::Kind::Text, AppLocalizations::of().pinChange());
    Button *m_removePin = new Button(Button::Kind::Text, AppLocalizations::of().pinRemove());
};

} // namespace

// Opens the dialog only when the answer has arrived, so it starts with the right buttons. The user
// is copied from the session and passed along, so that the PIN state and the dialog belong to the
// same user. If the job fails, no dialog opens.
void showMyAccountDialog(QWidget *page) {
    const User user = Session::instance().user();
    ask(
        page, [id = user.id](Database &db) { return PinService::hasPin(db, id); },
        [page, user](bool hasPin) {
            // A double click asks for the dialog twice.
            if (!Overlay::top(page))
                (new MyAccountDialog(page, user, hasPin))->open();
        });
}
