/*
 * Shows administrators the users in a paged table with search, role filter and figures, and
 * decides which users page the signed-in user gets. `load` reads all users, filters them in the
 * database job and returns one page together with the full list. That list stays in `m_users`,
 * where the figures and the role lock of `UserPanel` need it. Adding and editing go through the
 * panel, and both ways of deleting meet in `remove`. The signed-in user's own account is kept out
 * of deletion in the row actions and in the bulk action.
 */
#include "ui/settings/users/user_management_screen.h"

#include "core/accounts/user_administration.h"
#include "core/accounts/user_service.h"
#include "ui/session/session.h"
#include "ui/settings/users/account_fields.h"
#include "ui/settings/users/own_account_view.h"
#include "ui/settings/users/user_form.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int actionsWidth = 164;
constexpr int wideFrom = 600;

// `rows` is one page of the matches, `total` counts all matches, and `all` ignores search and
// filter. With 12 users, 5 matches and a page size of 2, the first page has 2 rows, a total of 5
// and 12 users in `all`.
struct FoundUsers {
    QList<User> rows;
    int total;
    QList<User> all;
};

bool isOwn(const User &user) {
    return user.id == Session::instance().user().id;
}

ListPageOptions options() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.title = texts.userMgmtTitle(),
            .line = texts.userMgmtSubtitle(),
            .failedTitle = texts.userMgmtLoadErrorMessage(QString()),
            .range =
                [](int first, int last, int total) {
                    return AppLocalizations::of().userMgmtShowingRangeLabel(first, last, total);
                },
            .keepsTicks = true,
            .wideFrom = wideFrom};
}

TableCell nameCell(const User &user) {
    TableCell cell(Marks::text(user.username, {}, Weight::Bold));
    if (isOwn(user))
        cell.lines.append({Marks::badge(AppLocalizations::of().userMgmtYouBadgeLabel(), Tone::Blue)});
    return cell.after(avatarOf(user));
}

TableCell roleCell(const User &user) {
    return {{{Marks::icon(user.isAdmin() ? "admin_panel_settings" : "person"), roleChip(user)}}};
}

void showUser(QWidget *page, const User &user) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(page, user.username);
    dialog->setPicture(new MarkView(avatarOf(user)));
    // Nothing is typed in this dialog, so a press beside it loses nothing.
    dialog->setClosesOnPressBeside(true);
    dialog->content()->addWidget(new MarkView(roleChip(user)), 0, Qt::AlignLeft);
    if (isOwn(user))
        dialog->content()->addWidget(Label::muted(texts.userMgmtThisIsYourAccountMessage()));
    dialog->addButton(Button::Kind::Outlined, texts.actionClose());
    dialog->open();
}

} // namespace

UserManagementScreen::UserManagementScreen() : ListPage(options()), m_counts(addFigures()) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Ticks are held by user id, and `deleteSelected` passes these ids on for deletion.
    table()->setTickBoxes([](const User &user) { return user.id; });
    table()->setColumns({{.title = texts.userMgmtColUser(), .share = 3, .cell = nameCell},
                         {.title = texts.userMgmtColRole(), .share = 2, .cell = roleCell}});
    table()->setActions(
        {texts.customerMgmtColActions(), actionsWidth, [this](const User &user) { return actionsOf(user); }});
    pager()->hideSizes();
    addTools();
    // Fills the figures before the first result is there. Loading comes last because it reads the
    // search text, whose field `addTools` creates.
    showCounts();
    load();
}

void UserManagementScreen::addTools() {
    const AppLocalizations &texts = AppLocalizations::of();
    // No id means a new user, and the type is emptied so that the panel opens with no role chosen.
    addButton(Button::Kind::Filled, texts.userMgmtAddUserButton(), "add",
              [this] { openPanel({.userType = {}}); });
    addSearch(texts.userMgmtSearchHint(), 0);

    // The menu's entries change the button's text, but the button exists only once `addMenu` has
    // returned. The callback therefore holds a shared slot that is filled afterwards and outlives
    // this method.
    auto role = std::make_shared<Button *>();
    *role =
        addMenu(texts.userMgmtRoleColonLabel(texts.userMgmtAllLabel()), "filter_list", [this, role, &texts] {
            // `onlyAdmins` has three states: empty for all roles, true for administrators and
            // false for regular users.
            const auto entry = [&](const QString &text, const QString &shown,
                                   std::optional<bool> onlyAdmins) {
                const auto choose = [this, button = *role, onlyAdmins,
                                     label = texts.userMgmtRoleColonLabel(shown)] {
                    // Has to be set before loading, because `load` copies the filter into its job.
                    // Loading starts at the first page, since the current one may not exist among
                    // fewer matches.
                    m_onlyAdmins = onlyAdmins;
                    button->setText(label);
                    button->setChosen(onlyAdmins.has_value());
                    loadFirstPage();
                };
                // The optionals are compared as a whole, so "no filter" and false stay apart and
                // only one entry is checked.
                return ListEntry{
                    .text = text, .icon = onlyAdmins == m_onlyAdmins ? "check" : "", .run = choose};
            };
            return QList{entry(texts.userMgmtAllRolesLabel(), texts.userMgmtAllLabel(), std::nullopt),
                         entry(texts.dashboardRoleAdmin(), texts.dashboardRoleAdmin(), true),
                         entry(texts.dashboardRoleUser(), texts.dashboardRoleUser(), false)};
        });
    (*role)->setToolTip(texts.userMgmtFilterByRoleTooltip());

    Button *bulk = addMenu(texts.userMgmtBulkActionsLabel(), "checklist", [this, &texts] {
        return QList{ListEntry{
            .text = texts.userMgmtDeleteSelectedMenuLabel(), .icon = "delete", .red = true, .run = [this] {
                deleteSelected();
            }}};
    });
    bulk->setToolTip(texts.userMgmtBulkActionsTooltip());
    // Nothing is ticked yet; from here on `tickedChanged` keeps the count and the enabled state up
    // to date.
    bulk->setEnabled(false);
    connect(table(), &TableView::tickedChanged, bulk, [this, bulk] {
        bulk->setCount(int(table()->ticked().size()));
        bulk->setEnabled(!table()->ticked().isEmpty());
    });
}

QList<RowAction> UserManagementScreen::actionsOf(const User &user) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Stays empty for the signed-in user's own row, so that its delete action has nothing to run.
    std::function<void()> remove;
    if (!isOwn(user))
        remove = [this, user] { deleteUser(user); };
    return {{texts.actionView(), "visibility", [this, user] { showUser(this, user); }},
            {texts.actionEdit(), "edit", [this, user] { openPanel(user); }},
            {texts.userMgmtChangePasswordTitle(), "lock_reset",
             [this, user] { showUserPasswordDialog(work(), user); }},
            {texts.actionDelete(), "delete", remove, Tone::Red}};
}

void UserManagementScreen::load() {
    // Search text and filter are copied when loading starts, so that later changes don't affect a
    // running job.
    loadPage(
        [search = searchText().toLower(), onlyAdmins = m_onlyAdmins](Database &db, const Paging &paging) {
            const QList<User> all = UserService::getAllUsers(db);
            QList<User> found = all;
            // Drops users with the wrong role, and those with the search text in neither name nor
            // type. Typing "adm" thus also finds users of the type "admin". An empty search is
            // contained in every text and drops nobody.
            found.removeIf([&](const User &user) {
                return (onlyAdmins && user.isAdmin() != *onlyAdmins) ||
                       (!user.username.toLower().contains(search) &&
                        !user.userType.toLower().contains(search));
            });
            // `mid` shortens the last page by itself: 25 matches with offset 20 and page size 10
            // give 5 rows. The total is taken from the matches, not from the page.
            return FoundUsers{found.mid(paging.offset(), paging.pageSize), int(found.size()), all};
        },
        [this](const FoundUsers &found) {
            m_users = found.all;
            showCounts();
        });
}

void UserManagementScreen::showCounts() {
    // Counts all users rather than the matches, so searching doesn't change the figures. Regular
    // users are the remainder, which makes both numbers add up to the total.
    const qsizetype admins = std::ranges::count_if(m_users, &User::isAdmin);
    m_counts->setContents(
        {{"people", "Total Users", QString::number(m_users.size()), "All users"},
         {"admin_panel_settings", "Admin Users", QString::number(admins), "Full access"},
         {"person", "Regular Users", QString::number(m_users.size() - admins), "Standard access"}});
}

NoticeText UserManagementScreen::emptyText() const {
    return {"person_search", AppLocalizations::of().userMgmtNoUsersFoundMessage()};
}

void UserManagementScreen::openPanel(const User &user) {
    // Takes the set-aside values out, so they serve at most once. They return if the panel opens
    // for the same id, where new users share the empty one. Opening it for somebody else discards
    // them, and the given user is shown.
    const std::optional<User> typed = std::exchange(m_setAside, std::nullopt);
    (new UserPanel(work(), typed && typed->id == user.id ? *typed : user, m_users, [this](const User &left) {
        m_setAside = left;
    }))->open();
}

void UserManagementScreen::deleteUser(const User &user) {
    const AppLocalizations &texts = AppLocalizations::of();
    const AppError::Question question{.title = texts.userMgmtDeleteUserTitle(),
                                      .message = texts.userMgmtDeleteUserConfirmLabel(),
                                      .confirmLabel = texts.actionDelete()};
    DialogFrame *dialog = AppError::confirm(this, question, [this, id = user.id] {
        // A single deletion takes the same path as the bulk one, with a list of one id.
        remove({id},
               [this] { AppError::showSuccess(this, AppLocalizations::of().userMgmtDeletedMessage()); });
    });
    dialog->content()->addWidget(nameBox(user.username));
    dialog->content()->addWidget(
        (new Label(texts.userMgmtActionCannotBeUndoneMessage(), Text::Body, Weight::Regular, Tone::Red))
            ->wrapped());
}

void UserManagementScreen::deleteSelected() {
    const AppLocalizations &texts = AppLocalizations::of();
    QStringList ids = table()->ticked().values();
    // The own account is taken out instead of stopping the whole deletion: with it and two others
    // ticked, the two are deleted and a note tells of the one left out. If it was the only one,
    // the list is empty and just the message appears.
    const bool withOwn = ids.removeOne(Session::instance().user().id);
    if (ids.isEmpty())
        return AppError::show(this, texts.userMgmtCantDeleteOwnAccountMessage());
    const AppError::Question question{.title = texts.userMgmtDeleteSelectedTitle(),
                                      .message = texts.userMgmtBulkDeleteBody(ids.size()),
                                      .confirmLabel = texts.actionDelete()};
    DialogFrame *dialog = AppError::confirm(this, question, [this, ids] {
        remove(ids, [this, count = ids.size()] {
            // The ticked users are gone, so their ids mustn't stay ticked for the next bulk
            // action.
            table()->setTicked({});
            AppError::showSuccess(this, AppLocalizations::of().userMgmtBulkDeletedMessage(count));
        });
    });
    dialog->setClosesOnPressBeside(true);
    if (withOwn)
        dialog->content()->addWidget(Label::note(texts.userMgmtOwnAccountSkippedMessage()));
}

void UserManagementScreen::remove(const QStringList &ids, std::function<void()> removed) {
    // The actor's id is read when the write is started and goes along with the ids. A failure of a
    // single deletion is also reported with the bulk message.
    work().write(
        [ids, actor = Session::instance().user().id](Database &db) {
            UserAdministration::deleteUsers(db, actor, ids);
        },
        std::move(removed),
        [](const QString &reason) { return AppLocalizations::of().userMgmtBulkDeleteErrorMessage(reason); });
}

QWidget *makeUsersPage() {
    // The role is checked once, when the page is made, so another role takes effect only with a
    // new page.
    if (Session::instance().user().isAdmin())
        return new UserManagementScreen;
    return new OwnAccountView;
}
