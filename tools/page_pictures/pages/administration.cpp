/*
 * Describes the pictures of the screens for users, companies and backups. Each entry holds a
 * function that fills a fresh database, sets who is signed in and returns the window, some with
 * steps to take in it afterwards. All of them go through pageFor(), which keeps the order: first
 * data, then user, then page.
 */
#include "core/accounts/user_service.h"
#include "core/backups/backup_manager.h"
#include "core/company/company_registry_service.h"
#include "steps.h"
#include "ui/session/session.h"
#include "ui/settings/backups/backup_management_screen.h"
#include "ui/settings/companies/company_management_screen.h"
#include "ui/settings/users/user_management_screen.h"
#include "ui/widgets/lists/table_view.h"

namespace {

// Used as the name of a user, of a company and in a backup, so each of the three screens has to
// cope with a text this long.
const QString longName = "Shah & Sons Electric Works, Repairs and General Suppliers of the Northern District";

// The company is opened and the owner's account claimed before `prepare` adds its own records, so
// the owner exists on every page. The account claimed is always the owner's, even when `user` is
// someone else.
QWidget *pageFor(const User &user, PageStack::Builder page, std::function<void(DatabaseHelper &)> prepare) {
    onFile([prepare](DatabaseHelper &helper) {
        CompanyRegistryService::openActiveCompany(helper);
        UserService::claimAccount(helper.database(), owner.username, "tea at four");
        prepare(helper);
    });
    // Set before the window is made, so that a page which asks for the current user while it is
    // built finds this one.
    Session::instance().setUser(user);
    return windowWith(std::move(page));
}

QWidget *users(int colleagues, const User &user = owner) {
    return pageFor(user, makeUsersPage, [colleagues](DatabaseHelper &helper) {
        const QStringList names{"Ravi", "अनिल", longName, "🛒 counter"};
        // The first four take the names above, and from index 4 on they are "clerk4", "clerk5" and
        // so forth. Every fifth is an admin: with 24 colleagues those at 0, 5, 10, 15 and 20. The
        // owner comes on top of the number given.
        for (int i = 0; i < colleagues; ++i)
            UserService::insertUser(helper.database(), {.id = QString::number(i),
                                                        .username = names.value(i, QString("clerk%1").arg(i)),
                                                        .userType = i % 5 ? "user" : "admin"});
    });
}

// The count includes the company that is already there, so 4 creates three more. It has to lie
// between 1 and 4, as first() must not be asked for a negative number or more names than the list
// has.
QWidget *companies(int count, const User &user = owner) {
    const auto page = [] { return new CompanyManagementScreen(CompanyManagementScreen::WayBack::Arrow); };
    return pageFor(user, page, [count](DatabaseHelper &) {
        for (const QString &name : QStringList{longName, "Green Leaf Traders", "पटेल किराना"}.first(count - 1))
            CompanyRegistryService::createCompany(name);
    });
}

// The two backups differ in type and in the length of the company name. Without `filled` the page
// finds none made here.
QWidget *backups(bool filled) {
    return pageFor(
        owner, [] { return new BackupManagementScreen; },
        [filled](DatabaseHelper &helper) {
            if (!filled)
                return;
            BackupManager::createBackup(helper, "default", "Patel Home Store", BackupType::database);
            BackupManager::createBackup(helper, "default", longName, BackupType::json);
        });
}

// Returns a function, so the window is built and the step taken when the picture is drawn, not
// when the list is put together.
auto withUsers(Step step) {
    return [=] { return after(users(3), step); };
}

} // namespace

// The user in "users-own-account" has the id and name of the colleague at index 1, so the account
// signed in is one of the rows and not the owner. In "companies-before-sign-in" the session gets a
// default User.
QList<Picture> administrationPictures() {
    return {
        {"users-one", [] { return users(0); }},
        {"users-many", [] { return users(24); }, laptop, true},
        {"users-own-account", [] { return users(2, {.id = "1", .username = "अनिल"}); }},
        {"users-new",
         withUsers(pressing(&Texts::userMgmtAddUserButton<>) + pressing(&Texts::userMgmtSaveUserButton<>))},
        {"users-own-role", withUsers(inRow(0, &Texts::actionEdit<>))},
        {"users-password", withUsers(inRow(3, &Texts::userMgmtChangePasswordTitle<>))},
        {"users-delete", withUsers(inRow(3, &Texts::actionDelete<>))},
        {"users-delete-selected", withUsers([](QWidget &window) {
             // Comes before the menu, as the entry chosen there acts on the selected rows.
             window.findChild<TableView *>()->togglePage();
             chooseFromMenu(window, Texts::of().userMgmtBulkActionsLabel(),
                            Texts::of().userMgmtDeleteSelectedMenuLabel());
         })},
        {"companies-one", [] { return companies(1); }},
        {"companies-four", [] { return companies(4); }, laptop, true},
        {"companies-before-sign-in", [] { return companies(4, {}); }},
        {"companies-new",
         [] {
             // The two steps are joined with + and run in that order, so "Create" is pressed with
             // nothing typed into the form.
             return after(companies(1), pressing(&Texts::companyMgmtNewCompanyButton<>) +
                                            pressing(&Texts::companyMgmtCreateButton<>));
         }},
        {"companies-delete", [] { return after(companies(2), pressing(&Texts::companyMgmtDeleteButton<>)); }},
        {"backups-empty", [] { return backups(false); }},
        {"backups-filled", [] { return backups(true); }, laptop, true}};
}
