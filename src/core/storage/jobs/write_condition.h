#pragma once

#include <functional>

class Database;

/// Every `change` that is asked for from now on begins with this, inside its transaction; what it throws is
/// that job's failure. Like a job it captures values only. An empty one lets all pass.
void setWriteCondition(std::function<void(Database &)> condition);
