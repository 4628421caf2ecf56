/*
 * Times every report twice over: as a query and as a tab of the reports screen. Each Report pairs
 * the program's own query with a function that lists plain SELECTs for the same period; load runs
 * the two against each other on the sample company's file. The window benchmarks open a real
 * ReportsScreen, switch tabs, turn pages and export, and record how long the event loop is held.
 * The worst-case runs rewrite the shared file for good, so they have to be registered last.
 */
#include "core/reports/queries/daily_sales.h"
#include "core/reports/queries/inventory_valuation.h"
#include "core/reports/queries/rankings.h"
#include "core/reports/queries/revenue.h"
#include "core/reports/queries/statements.h"
#include "core/reports/queries/tax_by_rate.h"
#include "support/floor.h"
#include "support/platform_stand_in.h"
#include "support/program.h"
#include "ui/reports/reports_screen.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/pages/rail.h"

#include <QFile>
#include <QTemporaryDir>

// Each report of a company with 100,000 documents against a bare read of its rows, for all years and for one
// month; and the longest time for which a tab holds the window.

namespace {

using namespace ReportService;

// Ends on the day at which the sample company's clock stands by default.
const Period allYears{{2020, 1, 1}, {2026, 11, 26}};
const Period oneMonth{{2026, 10, 1}, {2026, 10, 31}};

/// The plain SELECTs for a period.
struct Rows {
    // True leaves out the date conditions, so that whole tables are read.
    bool all;

    // The dates are compared as text. '2026-10-31T18:30' sorts after '2026-10-31' but before
    // '2026-10-32', so the odd upper bound keeps the whole last day, with or without a time.
    QString where(const char *column) const {
        return all ? "" : QString(" WHERE %1 BETWEEN '2026-10-01' AND '2026-10-32'").arg(column);
    }

    // Lines and payments are picked by the date of their document, not by one of their own.
    QString ofDocuments() const {
        return all ? "" : " WHERE invoice_id IN (SELECT id FROM invoices" + where("date") + ")";
    }

    // `more` is pasted straight behind the last column, so it must be empty or begin with a comma.
    QString documents(const char *more = "") const {
        return QString("SELECT id, type, date, tax_mode, tax_rate, additional_costs, invoice_discount_type, "
                       "invoice_discount_value, is_draft%1 FROM invoices%2")
            .arg(more, where("date"));
    }

    QString lines(const char *more = "") const {
        return QString("SELECT invoice_id, unit_price, product_price, quantity, discount, discount_per_unit, "
                       "discount_is_percent, extra_cost, product_tax_rate, product_price_includes_tax%1 "
                       "FROM invoice_items%2")
            .arg(more, ofDocuments());
    }

    QString payments(const char *more = "") const {
        return QString("SELECT invoice_id, amount_paid%1 FROM invoice_payments%2").arg(more, ofDocuments());
    }

    // What it takes to work out open amounts. Receivables asks for it with `all` set whatever the
    // period, since a debt that is open on the last day may come from any earlier document.
    QStringList owed() const {
        return {documents(", customer_id, customer_name, due_date"), lines(), payments()};
    }
};

// `load` is what the program does, `floor` the least reading that could answer it. Both get the
// same period, the floor by way of Rows.
struct Report {
    const char *name;
    std::function<void(Database &, const ReportScope &)> load;
    std::function<QStringList(const Rows &)> floor;
};

// Takes the first customer of the list, so the company must have at least one in this currency.
// Finding the customers is part of the measured time.
void loadStatements(Database &db, const ReportScope &scope) {
    getCustomerStatements(db, getStatementCustomers(db, scope.currencyCode)[0].key, scope, allYears.to);
}

/// In the order of the tabs.
const Report reports[] = {
    {"revenue", getRevenueReport,
     [](const Rows &rows) {
         QStringList selects{rows.documents(), rows.lines(", product_purchase_price, restocked"),
                             rows.payments(", date_paid, payment_method"),
                             "SELECT credit_note_id, amount, date_refunded FROM refunds" +
                                 rows.where("date_refunded")};
         // A payment made in October may belong to an invoice of September, which the selection by
         // document date misses. For all years the payments above already cover everything.
         if (!rows.all)
             selects << "SELECT invoice_id, amount_paid, date_paid, payment_method FROM invoice_payments" +
                            rows.where("date_paid");
         return selects;
     }},
    {"receivables", [](Database &db, const ReportScope &scope) { getReceivables(db, scope, allYears.to); },
     [](const Rows &) { return Rows{true}.owed(); }},
    {"tax", getTaxByRate,
     [](const Rows &rows) {
         return QStringList{rows.documents(), rows.lines()};
     }},
    {"customers", getTopCustomers,
     [](const Rows &rows) {
         return QStringList{rows.documents(", customer_id, customer_name"), rows.lines(),
                            rows.payments(", payment_method")};
     }},
    {"products", [](Database &db, const ReportScope &scope) { getTopProducts(db, scope, true); },
     [](const Rows &rows) {
         return QStringList{rows.documents(),
                            rows.lines(", product_name, product_purchase_price, restocked")};
     }},
    {"quotations", getQuotationStats,
     [](const Rows &rows) {
         return QStringList("SELECT type, date, is_draft FROM invoices" + rows.where("date"));
     }},
    {"invoiceStatus",
     [](Database &db, const ReportScope &scope) { getInvoiceStatusList(db, scope, allYears.to); },
     &Rows::owed},
    {"daily", [](Database &db, const ReportScope &scope) { getDailyReport(db, scope, true); },
     [](const Rows &rows) {
         // Payments and cash entries are chosen by their own dates here, because a day's takings
         // include money for older documents.
         return QStringList{
             rows.documents(), rows.lines(", product_purchase_price, restocked"),
             "SELECT invoice_id, amount_paid, date_paid, payment_method FROM invoice_payments" +
                 rows.where("date_paid"),
             "SELECT date_time, entry_type, cash_delta, upi_delta, service_fee FROM cash_ledger" +
                 rows.where("date_time")};
     }},
    {"inventory", [](Database &db, const ReportScope &) { getInventoryValuation(db); },
     [](const Rows &) {
         return QStringList("SELECT type, unlimited_stock, name, stock, purchase_price, price FROM products");
     }},
};

// Kept out of `reports`, whose indexes serve as tab numbers, and so it gets no window benchmark.
const Report statements{
    "statements", loadStatements, [](const Rows &) {
        return QStringList(
            "SELECT customer_id, customer_name, type, deleted_at, currency_code, is_draft FROM invoices");
    }};

void load(benchmark::State &state, const Report &report, const Period &period, bool all) {
    onFile([&](Database &db) {
        const auto work = [&] { db.reading([&] { report.load(db, {period, "INR"}); }); };
        measureAgainst(state, floorOf(db, report.floor({all})), work);
        // An extra run after the timed ones, so that trimming the heap and resetting the peak
        // don't disturb their times.
        state.counters["added_MB"] = megabytesAddedBy(work);
    });
}

// Clicks the first visible button with exactly this text and stops; if there is none, nothing
// happens. Tabs may have buttons with the same text, hence the test for visibility.
void press(QWidget &page, const QString &text) {
    for (QAbstractButton *button : page.findChildren<QAbstractButton *>())
        if (button->isVisible() && button->text() == text)
            return button->click();
}

/// Its time is that of the longest stop while the tab opens; the counters tell the same of paging and saving,
/// and how many seconds and how much memory the PDF takes.
void window(benchmark::State &state, int tab) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("report");
    PlatformStandIn platform;
    // Answers the file dialog with this path, so that an export needs nobody to choose a file.
    platform.choices = {{FileChoice::Result::Chosen, path}};
    for (auto _ : state) {
        ReportsScreen page({.id = "user-001", .userType = "admin"});
        page.resize(1154, 697);
        page.show();
        // Opening the screen itself is over before the clock for the tab starts.
        settle();
        state.SetIterationTime(longestGap([&] {
            Q_EMIT page.findChild<Rail *>()->chosen(tab);
            press(page, "This year");
        }));
        if (tab == ReportsScreen::Quotations) // It has neither pages nor files.
            continue;
        state.counters["paging_ms"] = 1000 * longestGap([&] {
                                          // Only the first visible pager is used; the return
                                          // leaves the lambda after one signal.
                                          for (Pager *pager : page.findChildren<Pager *>())
                                              if (pager->isVisible())
                                                  return Q_EMIT pager->chosen(0, 100);
                                      });
        state.counters["csv_ms"] = 1000 * longestGap([&] { press(page, "Export CSV"); });
        // The CSV went to the same path. With it gone, the check below can only find a file that
        // the PDF export has written.
        QFile::remove(path);
        // Three measurements are nested around a single press, so the PDF is made once: memory
        // outside, then processor time, then the longest gap.
        state.counters["pdf_MB"] = megabytesAddedBy([&] {
            state.counters["pdf_s"] = processorSecondsOf(
                [&] { state.counters["pdf_ms"] = 1000 * longestGap([&] { press(page, "Export PDF"); }); });
        });
        if (!QFile::exists(path))
            state.SkipWithError("No PDF was saved.");
    }
}

/// From here on every invoice is open, and all documents are of this month.
void makeWorstCase(const benchmark::State &) {
    onFile([](Database &db) {
        // Setup calls this before each worst-case benchmark, but once the payments are gone
        // nothing is deleted and the dates stay. Rows are set 20 seconds apart from 1 November:
        // row 100,000 lands 2,000,000 seconds later, on 24 November at 03:33:20, still inside the
        // month.
        if (db.run("DELETE FROM invoice_payments") > 0)
            db.run("UPDATE invoices SET date = STRFTIME('%Y-%m-%dT%H:%M:%f', '2026-11-01', (rowid * 20) || ' "
                   "seconds')");
    });
}

void registerAll() {
    // Returns the benchmark so that calls can be chained: a later Iterations(1) replaces the five
    // runs that fewRuns has set.
    const auto add = [](const QString &name, auto... arguments) {
        return benchmark::RegisterBenchmark(qPrintable(name), arguments...)->Apply(fewRuns);
    };
    for (const Report &report : reports) {
        add(QString("allYears/") + report.name, load, report, allYears, true);
        add(QString("oneMonth/") + report.name, load, report, oneMonth, false);
    }
    add("allYears/statements", load, statements, allYears, true);
    // The index is used both for the name in `reports` and as the tab to open, so a report in the
    // wrong place would be timed under another's name.
    for (int tab = 0; tab < int(std::size(reports)); ++tab)
        add(QString("window/") + reports[tab].name, window, tab)->Iterations(1);
    // These two depend on what is unpaid, so they suffer most when every invoice is open. They
    // come last because benchmarks run in the order of registration and the payments don't come
    // back.
    for (const int tab : {ReportsScreen::Receivables, ReportsScreen::InvoiceStatus}) {
        add(QString("worst/") + reports[tab].name, load, reports[tab], allYears, true)->Setup(makeWorstCase);
        add(QString("worstWindow/") + reports[tab].name, window, tab)->Setup(makeWorstCase)->Iterations(1);
    }
}

} // namespace

int main(int argc, char **argv) {
    registerAll();
    return runBenchmarksIn({.documents = 100'000}, argc, argv);
}
