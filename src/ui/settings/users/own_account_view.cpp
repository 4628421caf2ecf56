/*
 * Lets users change their own name and password in one card. The session's user is the source of
 * what is shown: it fills the card at the start and again whenever the session reports a change.
 * Saving and the password dialog are shared with the administrators' page.
 */
#include "ui/settings/users/own_account_view.h"

#include "ui/session/session.h"
#include "ui/settings/users/account_fields.h"
#include "ui/settings/users/user_form.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int cardWidth = 440;

} // namespace

OwnAccountView::OwnAccountView() : SettingsPage(AppLocalizations::of().userMgmtTitle()) {
    const AppLocalizations &texts = AppLocalizations::of();
    Session &session = Session::instance();
    auto *avatar = new MarkView;
    auto *name = (new Label({}, Text::Heading))->elided();
    auto *form = new Form<User>({{&User::username, usernameLook()}});
    const auto showUser = [=](const User &user) {
        avatar->setMark(avatarOf(user));
        name->setText(user.username);
        form->setValues(user);
    };
    showUser(session.user());
    // A change also puts the stored name back into the form, in place of an unsaved one.
    connect(&session, &Session::userChanged, this, showUser);

    // The reload step is empty because `userChanged` brings the card up to date. The name and the
    // password share one guard, a member of this view, so `work` mustn't be used after the view is
    // gone.
    const PageWork work{this, &m_guard, [] {}};
    auto *password = new Button(Button::Kind::Outlined, texts.userMgmtChangePasswordTitle(), "lock_reset");
    connect(password, &Button::clicked, this,
            [work] { showUserPasswordDialog(work, Session::instance().user()); });
    auto *save = new Button(Button::Kind::Filled, texts.actionSave(), "check");
    // The typed name is laid over the session's user as it is at the click, so that id and role
    // are passed on with it.
    connect(save, &Button::clicked, this, [work, form] {
        if (form->validate())
            saveUser(work, form->values(Session::instance().user()));
    });
    connect(&m_guard, &ActionGuard::activeChanged, save, &Button::setBusy);

    for (Button *button : {password, save})
        button->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);

    auto *who = new QHBoxLayout;
    who->addWidget(avatar);
    who->addWidget(name, 1);
    who->addWidget(new MarkView(roleChip(session.user())));
    auto *card = new SectionCard;
    card->content()->addLayout(who);
    card->content()->addWidget(form);
    auto *buttons = new QHBoxLayout;
    buttons->addWidget(password, 1);
    buttons->addWidget(save, 1);
    card->content()->addLayout(buttons);
    auto *column = new SettingsColumn(cardWidth);
    column->rows()->addWidget(card);
    body()->addWidget(column, 1);
}
