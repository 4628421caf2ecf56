#pragma once

#include <functional>

class Database;

/// The job, refused unless whoever is signed in is an administrator when it runs.
std::function<void(Database &)> asAdministrator(std::function<void(Database &)> job);
