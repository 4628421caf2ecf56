#pragma once

#include "support/kept_company.h"

#include <functional>

/// The running program around a benchmark: its company, its database thread and its event loop.

/// The `main` of a benchmark that works on a copy of this company.
int runBenchmarksIn(const SampleCompany &company, int argc, char **argv);

/// Returns when no job waits and all answers have arrived.
void settle();

/// Runs `work` on the database's thread, outside any transaction, and waits for it.
void onFile(const std::function<void(Database &)> &work);

/// The longest time for which the window can't answer while `work` runs and its answers arrive, in seconds.
double longestGap(const std::function<void()> &work);
