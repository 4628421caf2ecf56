#include "core/company/settings_service.h"
#include "support/floor.h"
#include "support/program.h"
#include "ui/dashboard/dashboard_home.h"
#include "ui/dashboard/dashboard_layouts.h"
#include "ui/session/state/state_cells.h"

// The home page of a company with 100,000 documents: its load against the scan, and how long it holds the
// window.

namespace {

void wholeLoad(benchmark::State &state) {
    onFile([&](Database &db) {
        measureAgainst(state, scanOf(db), [&] { db.reading([&] { DashboardData::read(db, true); }); });
    });
}

/// Each round loads the page with the next layout.
void windowHeld(benchmark::State &state) {
    DashboardHome page({.userType = "admin"}, {.reportsLocked = [] { return false; }});
    page.resize(1366, 768);
    page.show();
    settle();
    qsizetype round = 0;
    double longest = 0;
    for (auto _ : state) {
        const QString layout = dashboardLayouts()[++round % dashboardLayouts().size()].name;
        onFile([&](Database &db) { SettingsService::setSetting(db, SettingKey::dashboardLayout, layout); });
        Cell<int> &changes = stateCells().documentChanges;
        const double gap = longestGap([&] { changes.set(changes.value() + 1); });
        state.SetIterationTime(gap);
        longest = std::max(longest, gap);
    }
    state.counters["longest_ms"] = 1000 * longest;
}

BENCHMARK(wholeLoad)->Apply(fewRuns);
BENCHMARK(windowHeld)->Apply(fewRuns);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 100'000}, argc, argv);
}
