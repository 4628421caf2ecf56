#pragma once

#include <functional>

class Database;

/// Returns `job` with a check: it is refused unless the signed-in user is an administrator by then.
std::function<void(Database &)> asAdministrator(std::function<void(Database &)> job);
