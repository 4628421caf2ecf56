/*
 * Stores user accounts and builds the two forms that edit them: the password dialog, and the side
 * panel for name and role. Both work through a `PageWork`, which brings the page, its guard and
 * its reload. The writes go to `UserAdministration` together with the id of the signed-in user as
 * the actor. Afterwards the session is refreshed if the account was the actor's own, and the form
 * is closed if it is still open.
 */
#include "ui/settings/users/user_form.h"

#include "core/accounts/user_administration.h"
#include "ui/session/session.h"
#include "ui/settings/users/account_fields.h"
#include "ui/widgets/fields/choices/drop_down.h"

namespace {

constexpr int passwordDialogWidth = 400;

struct Passwords {
    QString current;
    QString chosen;
    QString confirmation;
};

// The session holds the signed-in user, so it has to read the record again after a change to that
// same account.
void refreshIfOwn(const QString &id) {
    if (id == Session::instance().user().id)
        Session::instance().refreshUser();
}

/// The reason why a user's role can't be changed, or empty.
QString roleLock(const QList<User> &stored, const QString &id) {
    // A new user has an empty id, isn't found among the stored users and so has no lock.
    const auto user = std::ranges::find(stored, id, &User::id);
    if (user == stored.end())
        return {};
    // Asks about the one change the panel could make to the role, which is the opposite role with
    // the name unchanged: for an administrator, becoming a regular user.
    return UserAdministration::reasonAgainst(
        stored, Session::instance().user().id,
        {UserAdministration::Wish::Kind::edit, id, user->username, !user->isAdmin()});
}

} // namespace

void saveUser(const PageWork &work, const User &user, std::function<void()> saved) {
    // Without a token the guard is taken by another action, and the call does nothing. Both result
    // handlers capture the token, which keeps the guard held until the write has ended, whether it
    // succeeded or failed.
    const ActionGuard::Token token = work.guard->start();
    if (!token)
        return;
    change(
        work.page,
        [user, actor = Session::instance().user().id](Database &db) {
            UserAdministration::saveUser(db, actor, user);
        },
        [work, token, id = user.id, saved = std::move(saved)] {
            const AppLocalizations &texts = AppLocalizations::of();
            refreshIfOwn(id);
            work.reload();
            if (saved)
                saved();
            // This is the id from before the write, so it is empty exactly when a new user was
            // added.
            AppError::showSuccess(work.page, id.isEmpty() ? texts.userMgmtAddedMessage()
                                                          : texts.userMgmtUpdatedMessage());
        },
        [work, token](const Failure &failure) {
            // A refusal is shown in its own words; another failure is put into the general message
            // about saving.
            AppError::show(work.page, failure.as<Refusal>()
                                          ? failure.text
                                          : AppLocalizations::of().userMgmtSaveErrorMessage(failure.text));
        });
}

void showUserPasswordDialog(const PageWork &work, const User &user) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Only the new password has its length checked. The confirmation has to equal it anyway.
    auto *form = new Form<Passwords>(
        {{&Passwords::current,
          passwordLook(texts.userMgmtCurrentPasswordLabel(), texts.userMgmtCurrentPasswordRequiredMessage())},
         {&Passwords::chosen,
          passwordLook(texts.userMgmtNewPasswordLabel(), texts.userMgmtNewPasswordRequiredMessage(),
                       texts.userMgmtPasswordMinLengthMessage())},
         {&Passwords::confirmation, passwordLook(texts.userMgmtConfirmNewPasswordLabel(),
                                                 texts.userMgmtConfirmPasswordRequiredMessage())}});
    if (user.id != Session::instance().user().id)
        form->field(&Passwords::current)->setHelp(texts.userMgmtEitherPasswordHelp());
    auto *dialog = new DialogFrame(work.page, texts.userMgmtChangePasswordTitle(), passwordDialogWidth);
    dialog->setIcon("lock", Tone::Blue);
    dialog->content()->addWidget(nameBox(texts.userMgmtUserColonLabel(user.username)));
    dialog->content()->addWidget(form);
    const auto submit = [work, dialog, form, id = user.id] {
        const Passwords typed = form->values();
        const bool complete = form->validate();
        // An empty confirmation doesn't count as different, since `validate` already reports it as
        // missing. Both checks run before the return, so a missing current password and a mismatch
        // are shown together.
        const bool differs = !typed.confirmation.isEmpty() && typed.confirmation != typed.chosen;
        if (differs)
            form->field(&Passwords::confirmation)
                ->setError(AppLocalizations::of().userMgmtPasswordsDoNotMatchMessage());
        if (!complete || differs)
            return;
        work.write(
            [=, actor = Session::instance().user().id](Database &db) {
                UserAdministration::changePassword(db, actor, id, typed.current, typed.chosen);
            },
            [id, page = work.page, open = QPointer(dialog)] {
                refreshIfOwn(id);
                // The dialog may have been closed and deleted while the write ran; the pointer is
                // then null.
                if (open)
                    open->close();
                AppError::showSuccess(page, AppLocalizations::of().userMgmtPasswordChangedMessage());
            });
    };
    dialog->addSaveButtons(*work.guard, texts.userMgmtChangePasswordTitle(), submit)->setIcon("check");
    dialog->open();
}

// An empty id makes this the form for a new user, with a password field. For a stored user the
// field is left out, as the password has a dialog of its own.
UserPanel::UserPanel(const PageWork &work, const User &user, const QList<User> &stored,
                     std::function<void(const User &)> setAside)
    : SidePanel(work.page, user.id.isEmpty() ? AppLocalizations::of().userMgmtAddNewUserTitle()
                                             : AppLocalizations::of().userMgmtEditUserTitle()),
      m_work(work),
      m_user(user),
      m_setAside(std::move(setAside)) {
    const AppLocalizations &texts = AppLocalizations::of();
    const bool adding = user.id.isEmpty();
    QList<FormField<User>> fields{{&User::username, usernameLook()}};
    if (adding)
        fields.append({&User::password, passwordLook(texts.userMgmtPasswordRequiredLabel(),
                                                     texts.userMgmtPasswordRequiredMessage(),
                                                     texts.userMgmtMinimum6CharsMessage())});
    m_form = new Form<User>(fields);
    m_form->setValues(user);
    m_form->field(&User::username)->setHint(texts.userMgmtEnterUsernameHint());
    if (adding)
        m_form->field(&User::password)->setHint(texts.userMgmtEnterPasswordHint());

    m_role = new DropDown(texts.userMgmtRoleRequiredLabel(),
                          {{texts.dashboardRoleAdmin(), "admin"}, {texts.dashboardRoleUser(), "user"}});
    m_role->setIcon("admin_panel_settings");
    // Without a type, a new user's role stays unchosen, so that it has to be picked before saving.
    // Values that were set aside earlier bring their type along, and it is shown again.
    if (!adding || !user.userType.isEmpty())
        m_role->setValue(user.isAdmin() ? "admin" : "user");
    const QString lock = roleLock(stored, user.id);
    m_role->setFixed(!lock.isEmpty());
    m_role->setHelp(lock);
    // The role isn't one of the form's fields, so `save` sets its error by hand, and it has to be
    // cleared by hand too.
    connect(m_role, &DropDown::chosen, this, [this] { m_role->setError({}); });
    m_form->rows()->addWidget(m_role);

    content()->addWidget(m_form);
    Button *button = addSaveButtons(
        *work.guard, adding ? texts.userMgmtSaveUserButton() : texts.productMgmtSaveChangesButton(),
        [this] { save(); });
    button->setIcon(adding ? "add" : "check");
}

User UserPanel::typed() const {
    // Starts from the user the panel was opened with, which keeps the id and the values that have
    // no field here.
    User user = m_form->values(m_user);
    user.userType = m_role->value().toString();
    return user;
}

void UserPanel::save() {
    const User user = typed();
    // Runs even if the role is missing, so that all errors appear at once. The role gets the focus
    // only if the other fields are in order.
    const bool complete = m_form->validate();
    if (user.userType.isEmpty()) {
        m_role->setError(AppLocalizations::of().userMgmtRoleRequiredMessage());
        if (complete)
            m_role->setFocus();
    } else if (complete) {
        saveUser(m_work, user, [open = QPointer(this)] {
            if (open)
                open->close();
        });
    }
}

void UserPanel::mousePressEvent(QMouseEvent *event) {
    // The base class has to handle the press first: only then does `isHidden` tell whether the
    // press closed the panel and the typed values need to be handed over.
    SidePanel::mousePressEvent(event);
    if (isHidden())
        m_setAside(typed());
}
