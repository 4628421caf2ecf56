#include "core/accounts/user_administration.h"

#include "core/accounts/sign_in_service.h"
#include "core/accounts/user_service.h"
#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

#include <QRandomGenerator>

namespace UserAdministration {
namespace {

using enum Wish::Kind;

const User *find(const QList<User> &users, const QString &id) {
    const auto found = std::ranges::find(users, id, &User::id);
    return found == users.end() ? nullptr : &*found;
}

void require(Database &db, const QString &actorId, const Wish &wish) {
    if (const QString reason = reasonAgainst(UserService::getAllUsers(db), actorId, wish); !reason.isEmpty())
        throw Refusal(reason);
}

QString newUserId(Database &db) {
    QString id;
    do
        id = QString("[#%1]").arg(QRandomGenerator::global()->bounded(1 << 20), 5, 16, QChar('0'));
    while (UserService::getUserById(db, id));
    return id;
}

} // namespace

QString reasonAgainst(const QList<User> &stored, const QString &actorId, const Wish &wish) {
    const AppLocalizations &texts = AppLocalizations::of();
    const User *actor = find(stored, actorId);
    const User *user = wish.kind == add ? nullptr : find(stored, wish.userId);
    const bool own = actor && actor == user;
    if (wish.kind == remove && own)
        return texts.userMgmtCantDeleteOwnAccountMessage();
    if (wish.kind == edit && user && user->isAdmin() != wish.admin) {
        if (own)
            return texts.userMgmtCantChangeOwnRoleMessage();
        if (user->isAdmin() && std::ranges::count_if(stored, &User::isAdmin) <= 1)
            return texts.userMgmtCantDemoteLastAdminMessage();
    }
    if (!own && !(actor && actor->isAdmin()))
        return AppLocalizations::of().refusalAdminsOnly();
    if (!user && (wish.kind == edit || wish.kind == Wish::Kind::changePassword))
        return AppLocalizations::of().refusalUserDeleted();
    const auto isNamesake = [&](const User &other) {
        return &other != user && other.username == wish.username;
    };
    if ((wish.kind == add || wish.kind == edit) && std::ranges::any_of(stored, isNamesake))
        return texts.userMgmtUsernameTakenMessage();
    return {};
}

void requireAdmin(Database &db, const QString &actorId) {
    if (!UserService::isAdmin(db, actorId))
        throw Refusal(AppLocalizations::of().refusalAdminsOnly());
}

void saveUser(Database &db, const QString &actorId, User user) {
    require(db, actorId, {user.id.isEmpty() ? add : edit, user.id, user.username, user.isAdmin()});
    if (!user.id.isEmpty())
        return UserService::updateUser(db, user);
    user.id = newUserId(db);
    UserService::insertUser(db, user);
}

void changePassword(Database &db, const QString &actorId, const QString &userId, const QString &current,
                    const QString &password) {
    require(db, actorId, {Wish::Kind::changePassword, userId});
    if (!SignInService::confirmPassword(db, userId, current) &&
        !SignInService::confirmPassword(db, actorId, current))
        throw Refusal(AppLocalizations::of().userMgmtCurrentPasswordIncorrectMessage());
    UserService::updatePassword(db, userId, password);
}

void deleteUsers(Database &db, const QString &actorId, const QStringList &ids) {
    db.transaction([&] {
        for (const QString &id : ids) {
            require(db, actorId, {remove, id});
            if (!UserService::deleteUserSafely(db, id) && UserService::getUserById(db, id))
                throw std::runtime_error("The user is still there.");
        }
    });
}

} // namespace UserAdministration
