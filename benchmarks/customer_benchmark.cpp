/*
 * Drives the customer screen through typing, sorting and paging with 20,000 customers and measures
 * how long each step holds the window. A step is a plain function that gets the page and a growing
 * run number, from which it derives an action that differs from the one before. The screen is
 * opened and settled once, so its first load isn't counted.
 */
#include "support/floor.h"
#include "support/program.h"
#include "ui/customers/customer_management_screen.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/overlays/window_input.h"

#include <QCoreApplication>
#include <QKeyEvent>

namespace {

// Opens the menu by a click on the button with this tooltip, then sends the choice through the
// list of the topmost overlay. The tooltip has to match a menu, since the overlay is used
// unchecked.
void choose(QWidget &page, const QString &button, int entry) {
    for (Button *menu : page.findChildren<MenuButton *>())
        if (menu->toolTip() == button)
            menu->click();
    Q_EMIT Overlay::top(&page)->findChild<EntryList *>()->chosen(entry);
}

// Even runs type "a" and odd ones delete it, so the search text switches between one letter and
// none and each key changes it.
void type(QWidget &page, int run) {
    QKeyEvent key(QEvent::KeyPress, run % 2 ? Qt::Key_Backspace : Qt::Key_A, {}, run % 2 ? "" : "a");
    QCoreApplication::sendEvent(page.findChild<SearchField *>()->focusProxy(), &key);
}

/// By name and by what is owed, in turns.
void sort(QWidget &page, int run) {
    choose(page, "Sort", run % 2 ? 1 : 4);
}

void turn(QWidget &page, int run) {
    // The number grows with each run, so no run asks again for the page already shown.
    Q_EMIT page.findChild<Pager *>()->chosen(run + 1, 100);
}

/// The longest time for which a step holds the window.
void heldBy(benchmark::State &state, void (*step)(QWidget &, int run)) {
    WindowInput::install();
    SearchField::setPauses(false);
    CustomerManagementScreen page({.userType = "admin"});
    page.resize(1154, 697);
    page.show();
    settle();
    int run = 0;
    double longest = 0;
    for (auto _ : state) {
        const double seconds = longestGap([&] { step(page, run++); });
        longest = std::max(longest, seconds);
        state.SetIterationTime(seconds);
    }
    // The worst single step, which a mean would hide: steps of 10, 30 and 20 ms give 30.
    state.counters["longest_ms"] = 1000 * longest;
}

BENCHMARK_CAPTURE(heldBy, typing, type)->Apply(fewRuns);
BENCHMARK_CAPTURE(heldBy, sorting, sort)->Apply(fewRuns);
BENCHMARK_CAPTURE(heldBy, paging, turn)->Apply(fewRuns);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 2'000, .customers = 20'000}, argc, argv);
}
