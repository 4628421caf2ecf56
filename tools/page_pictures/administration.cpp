/*
 * Makes the windows for pictures of the user, company and backup pages. The builders pass through
 * pageFor(), which fills the database, sets who is signed in and only then makes the page, so the
 * rows and the user are there before the page is. Entries that show a dialog or a form wrap a
 * builder in after() and press buttons by their translated text. The list holds closures, so no
 * window exists until an entry's build is called.
 */
#include "core/accounts/user_service.h"
#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "pictures.h"
#include "steps.h"
#include "ui/session/session.h"
#include "ui/settings/backups/backup_management_screen.h"
#include "ui/settings/companies/company_management_screen.h"
#include "ui/settings/users/user_management_screen.h"
#include "ui/widgets/lists/table_view.h"

namespace {

using Texts = AppLocalizations;

// Serves as a username, a company name and a name on a backup. Qt takes a single ampersand in a
// button's text as a shortcut mark and doesn't draw it, so this name tests that as well as the
// room for long text.
const QString longName = "Shah & Sons Electric Works, Repairs and General Suppliers of the Northern District";
const User owner{.id = "user-001", .username = "asha.patel", .userType = "admin"};

// The owner's account is claimed whichever user is signed in, so the rows that prepare adds come
// on top of it.
QWidget *pageFor(const User &user, PageStack::Builder page, std::function<void(DatabaseHelper &)> prepare) {
    onDatabase([prepare](DatabaseHelper &helper) {
        CompanyRegistryService::openActiveCompany(helper);
        UserService::claimAccount(helper.database(), owner.username, "tea at four");
        prepare(helper);
    });
    // Has to come before windowWith(), so that a page asking the session while it is built finds
    // this user. An empty User, as in companies(4, {}), stands for nobody signed in.
    Session::instance().setUser(user);
    return windowWith(std::move(page));
}

// Names run out after four, so users(24) goes on with clerk4 to clerk23. Every fifth colleague
// from 0 on is an admin: 0, 5, 10, 15 and 20. The id is the index as text, which
// "users-own-account" relies on: its user "1" is the second colleague, "अनिल".
QWidget *users(int colleagues, const User &user = owner) {
    return pageFor(user, makeUsersPage, [colleagues](DatabaseHelper &helper) {
        const QStringList names{"Ravi", "अनिल", longName, "🛒 counter"};
        for (int i = 0; i < colleagues; ++i)
            UserService::insertUser(helper.database(), {.id = QString::number(i),
                                                        .username = names.value(i, QString("clerk%1").arg(i)),
                                                        .userType = i % 5 ? "user" : "admin"});
    });
}

QWidget *companies(int count, const User &user = owner) {
    const auto page = [] { return new CompanyManagementScreen(CompanyManagementScreen::WayBack::Arrow); };
    return pageFor(user, page, [count](DatabaseHelper &) {
        // The count includes the company that pageFor() opens, so 1 creates none and 4 creates all
        // three. Only 1 to 4 will do, as first() must not be asked for a negative number or for
        // more than the list has.
        for (const QString &name : QStringList{longName, "Green Leaf Traders", "पटेल किराना"}.first(count - 1))
            CompanyRegistryService::createCompany(name);
    });
}

QWidget *backups(bool filled) {
    return pageFor(
        owner, [] { return new BackupManagementScreen; },
        [filled](DatabaseHelper &helper) {
            if (!filled)
                return;
            // One backup of each of two kinds, the second under the long name.
            BackupManager::createBackup(helper, "default", "Patel Home Store", BackupType::database);
            BackupManager::createBackup(helper, "default", longName, BackupType::json);
        });
}

// Takes the text as a member function and calls it only when the picture is built, so the action
// is looked up in the language in use at that moment. Rows count from 0.
auto userAction(int row, QString (Texts::*text)() const) {
    return [=] {
        return after(users(3), [=](QWidget &window) { runRowAction(window, row, (Texts::of().*text)()); });
    };
}

} // namespace

const QList<Picture> &administrationPictures() {
    static const QList<Picture> all{
        {"users-one", [] { return users(0); }},
        {.name = "users-many", .build = [] { return users(24); }, .alsoSmall = true},
        {"users-own-account", [] { return users(2, {.id = "1", .username = "अनिल"}); }},
        {"users-new",
         [] {
             return after(users(3), [](QWidget &window) {
                 // Saves straight after opening the form, with nothing typed, to show how the page
                 // answers an empty one.
                 press(window, Texts::of().userMgmtAddUserButton());
                 press(window, Texts::of().userMgmtSaveUserButton());
             });
         }},
        {"users-own-role", userAction(0, &Texts::actionEdit<>)},
        {"users-password", userAction(3, &Texts::userMgmtChangePasswordTitle<>)},
        {"users-delete", userAction(3, &Texts::actionDelete<>)},
        {"users-delete-selected",
         [] {
             return after(users(3), [](QWidget &window) {
                 // The rows are selected first, because the menu's delete entry works on the
                 // selection.
                 window.findChild<TableView *>()->togglePage();
                 chooseFromMenu(window, Texts::of().userMgmtBulkActionsLabel(),
                                Texts::of().userMgmtDeleteSelectedMenuLabel());
             });
         }},
        {"companies-one", [] { return companies(1); }},
        {.name = "companies-four", .build = [] { return companies(4); }, .alsoSmall = true},
        {"companies-before-sign-in", [] { return companies(4, {}); }},
        {"companies-new",
         [] {
             return after(companies(1), [](QWidget &window) {
                 press(window, Texts::of().companyMgmtNewCompanyButton());
                 press(window, Texts::of().companyMgmtCreateButton());
             });
         }},
        {"companies-delete",
         [] {
             return after(companies(2),
                          [](QWidget &window) { press(window, Texts::of().companyMgmtDeleteButton()); });
         }},
        {"backups-empty", [] { return backups(false); }},
        {.name = "backups-filled", .build = [] { return backups(true); }, .alsoSmall = true}};
    return all;
}
