/*
 * Measures the cash desk over all time in two ways: its read against bare statements over the
 * three tables it draws on, and the time for which its screen holds the window when it opens and
 * when the period changes. Both run on the same company file, to which the first adds expense
 * entries.
 */
#include "core/cash_desk/cash_desk_page.h"
#include "support/floor.h"
#include "support/program.h"
#include "ui/cash_desk/cash_exchange_screen.h"

// The cash desk of a company with 100,000 documents, and more than as many entries and payments.

namespace {

void allTime(benchmark::State &state) {
    onFile([&](Database &db) {
        // A fourth of the rowids pass the test: of the rowids 1 to 8, 4 and 8 do. The entries
        // reuse the ids of their invoices, so OR IGNORE lets a repeated call pass over those
        // already there.
        db.run("INSERT OR IGNORE INTO cash_ledger (id, entry_type, cash_delta, upi_delta, date_time) "
               "SELECT id, 'expense', -10, 0, date FROM invoices WHERE rowid % 4 = 0");
        const Floor bare =
            floorOf(db, {"SELECT * FROM cash_ledger",
                         "SELECT invoice_id, amount_paid, date_paid, payment_method FROM invoice_payments",
                         "SELECT id FROM invoices"});
        measureAgainst(state, bare, [&] {
            state.counters["entries"] = db.reading([&] {
                return CashDeskPage::read(db, {CashPeriod::all}, {0, 25}, true).total;
            });
        });
    });
}

void window(benchmark::State &state) {
    for (auto _ : state) {
        // An optional lets the page be built inside the measured gap and still live for the next
        // step.
        std::optional<CashExchangeScreen> page;
        state.counters["open_ms"] = 1000 * longestGap([&] {
                                        page.emplace(User{.id = "user-001", .userType = "admin"});
                                        page->resize(1154, 697);
                                        page->show();
                                    });
        // The signal is sent directly, so the figure holds the page's answer to the choice and no
        // handling of a click.
        state.counters["all_time_ms"] =
            1000 * longestGap([&] { Q_EMIT page->findChild<ChipRow *>()->chosen(int(CashPeriod::all)); });
    }
}

BENCHMARK(allTime)->Apply(fewRuns);
BENCHMARK(window)->Apply(fewRuns);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 100'000}, argc, argv);
}
