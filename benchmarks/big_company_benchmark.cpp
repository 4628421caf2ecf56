/*
 * Measures the reads behind the invoice list, the sums, the dashboard and the outstanding amounts,
 * each against a scan of the same open company file. Two cases stand apart. One destroys a page in
 * the middle of its load and times the next read, and the other sells the same kind of invoice in
 * a small and in the big company in turns. The results of a page are checked for their number, so
 * that an empty answer can't pass for a fast one.
 */
#include "core/products/product_service.h"
#include "core/reports/dashboard_figures.h"
#include "core/reports/outstanding.h"
#include "core/sales/document_saving.h"
#include "core/sales/invoice_service.h"
#include "core/sales/open_amounts.h"
#include "core/storage/jobs/loader.h"
#include "core/storage/schema/company_file.h"
#include "support/floor.h"
#include "support/program.h"
#include "ui/invoices/invoice_list_choices.h"

#include <QElapsedTimer>
#include <QSemaphore>
#include <QTemporaryDir>

// What a shop with 100,000 documents does all day, against the scan.

namespace {

// The scan is prepared once from the open file. Each measured run then puts all queries of `read`
// into a single db.reading, the way a page needs them together.
void againstScan(benchmark::State &state, const std::function<void(Database &)> &read) {
    onFile([&](Database &db) { measureAgainst(state, scanOf(db), [&] { db.reading([&] { read(db); }); }); });
}

/// The whole job of the list: the page, its count and its notes.
void firstPage(benchmark::State &state, const InvoiceListChoices &choices) {
    againstScan(state, [&](Database &db) {
        const Paging paging;
        // A filter or search that matches fewer invoices than a page holds ends the process, so a
        // new case needs enough matches in the sample data.
        if (readInvoiceListPage(db, DocumentType::invoice, choices, paging).rows.size() != paging.pageSize)
            qFatal("The page isn't full.");
    });
}

void sums(benchmark::State &state) {
    againstScan(state, [](Database &db) {
        double outstanding = 0;
        for (const OpenAmount &amount : openAmounts(db, Condition("type = 'Invoice' AND deleted_at IS NULL")))
            outstanding += amount.balance();
        benchmark::DoNotOptimize(outstanding);
    });
}

void dashboard(benchmark::State &state) {
    againstScan(state, [](Database &db) {
        InvoiceService::getDashboardFigures(db);
        InvoiceService::getDueSoonInvoices(db);
        InvoiceService::getRecentInvoices(db, 10);
    });
}

void outstandingByCustomer(benchmark::State &state) {
    againstScan(state, [](Database &db) { ReportService::getOutstandingByCustomer(db, "INR"); });
}

// Tells how long a small read takes when it follows a page that was destroyed while it loaded. If
// the abandoned read held up the next one, the ratio to the scan would show it.
void readAfterLeaving(benchmark::State &state) {
    double scan = 0;
    onFile([&](Database &db) { scan = scanOf(db).run(); });
    double sum = 0;
    for (auto _ : state) {
        // The job on the loader releases this by reference. It is declared before the page, so it
        // is also destroyed after it.
        QSemaphore running;
        auto page = std::make_unique<Loader>();
        page->load(
            [&running](Database &db) {
                running.release();
                InvoiceService::getDashboardFigures(db);
            },
            [] {});
        // Waits until the job has begun and takes its single permit. The tryAcquire below
        // therefore finds none and only sleeps for half a scan: a scan of 0.04 s gives 20 ms.
        running.acquire();
        // The user leaves when the load is well on its way.
        running.tryAcquire(1, int(scan * 1000 / 2));
        QElapsedTimer clock;
        clock.start();
        page.reset();
        onFile([](Database &db) { InvoiceService::getRecentInvoices(db, 1); });
        const double seconds = double(clock.nsecsElapsed()) / 1e9;
        // Given by hand, because the waiting above is part of the loop but not of the figure.
        state.SetIterationTime(seconds);
        sum += seconds;
    }
    // The mean round divided by the scan: rounds of 0.01 s and 0.03 s against a scan of 0.04 s
    // give 0.5.
    state.counters["ratio"] = sum / double(state.iterations()) / scan;
}

// Reads at most ten products and builds the invoice before the measuring starts, so that only
// saveDocument counts. The products come from the given company, as their ids have to exist there.
double secondsOfSelling(Database &db) {
    DocumentToSave save{.document = {.customer = {.id = "asha", .name = "Asha"},
                                     .date = AppDate::now(),
                                     .type = DocumentType::invoice},
                        .payment = {.status = PaymentStatus::paid},
                        .sellsMissingStock = true};
    for (const Product &product : ProductService::getProductsPaginated(db, {}, "both").mid(0, 10))
        save.document.items.append({.product = product, .quantity = 2});
    return processorSecondsOf([&] { saveDocument(db, save); });
}

/// Its ratio is to saving in a company with 1,000 documents.
void saving(benchmark::State &state) {
    onFile([&](Database &big) {
        // Declared before `small`, so that the database is destroyed before the directory that
        // holds its file.
        const QTemporaryDir folder;
        copyKeptCompany({.documents = 1'000}, folder.filePath("small.db"));
        const std::unique_ptr<Database> small = openCompanyFile(folder.filePath("small.db"));
        measureInTurns(
            state, [&] { return secondsOfSelling(*small); }, [&] { return secondsOfSelling(big); });
    });
}

BENCHMARK_CAPTURE(firstPage, byId, {})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, byDate, {.orderBy = InvoiceOrder::date})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, oldestFirst, {.orderBy = InvoiceOrder::date, .orderAscending = true})
    ->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, byDateHidingVoid,
                  {.filter = {.hideDeclined = true}, .orderBy = InvoiceOrder::date})
    ->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, byName, {.orderBy = InvoiceOrder::customerName})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, searchName, {.search = "mee"})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, searchOneLetter, {.search = "m"})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, searchNumber, {.search = "4711"})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, hideFullyPaid, {.filter = {.hideFullyPaid = true}})->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, hideFullyPaidByDate,
                  {.filter = {.hideFullyPaid = true}, .orderBy = InvoiceOrder::date})
    ->Apply(fewRuns);
BENCHMARK_CAPTURE(firstPage, overdue, {.filter = {.dueFilter = DueFilter::overdue}})->Apply(fewRuns);
BENCHMARK(sums)->Apply(fewRuns);
BENCHMARK(dashboard)->Apply(fewRuns);
BENCHMARK(outstandingByCustomer)->Apply(fewRuns);
BENCHMARK(readAfterLeaving)->Apply(fewRuns);
// Iterations comes after fewRuns, so that 30 is the count that holds for this case.
BENCHMARK(saving)->Apply(fewRuns)->Iterations(30);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 100'000}, argc, argv);
}
