/*
 * Wraps a database job so that the user who was signed in when it was wrapped is checked right
 * before it runs.
 */
#include "ui/session/as_administrator.h"

#include "core/accounts/user_administration.h"
#include "ui/session/session.h"

std::function<void(Database &)> asAdministrator(std::function<void(Database &)> job) {
    return [job = std::move(job), id = Session::instance().user().id](Database &db) {
        UserAdministration::requireAdmin(db, id);
        job(db);
    };
}
