/*
 * Times the first page of the invoice list under three filters, and beside each the bare run of
 * its statements. Both sides use readPage: one calls it, the other hands it to floorOf and then
 * runs the floor that comes back. The company is filled on first use and shared by all cases.
 */
#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "core/sales/return_service.h"
#include "core/storage/company_file.h"
#include "sample_company.h"
#include "support/floor.h"

#include <benchmark/benchmark.h>

// Reads the first page of the list of invoices with its count and its notes, in a company with 100,000
// documents, and runs the same statements bare.

namespace {

Database &company() {
    // Initialized before the database and therefore destroyed after it, so the directory outlasts
    // the file in use.
    static const QTemporaryDir folder;
    static const std::unique_ptr<Database> db = [] {
        std::unique_ptr<Database> made = openCompanyFile(folder.filePath("company.db"));
        fillSampleCompany(*made, {.documents = 100'000, .now = AppDate::now()});
        return made;
    }();
    return *db;
}

// Page, count and notes share one reading. The notes depend on the page, as they are asked for by
// the ids it returned.
void readPage(const InvoiceListFilter &filter) {
    const InvoiceListQuery query{.filter = filter, .type = DocumentType::invoice, .pageSize = 10};
    company().reading([&] {
        QStringList ids;
        for (const Invoice &invoice : InvoiceService::getInvoicesPaginated(company(), query))
            ids.append(invoice.id);
        benchmark::DoNotOptimize(InvoiceService::getInvoiceCount(company(), query));
        benchmark::DoNotOptimize(ReturnService::getNotesForInvoices(company(), ids));
    });
}

void listPage(benchmark::State &state, const InvoiceListFilter &filter) {
    // Fills the company ahead of the loop, as the first round would otherwise include the making
    // of 100,000 documents.
    company();
    for (auto _ : state)
        readPage(filter);
}

void listPageBare(benchmark::State &state, const InvoiceListFilter &filter) {
    const Floor floor = floorOf(company(), [&] { readPage(filter); });
    // The floor answers its own time, so the case has to be registered with UseManualTime.
    for (auto _ : state)
        state.SetIterationTime(floor.run());
}

const InvoiceListFilter all;
const InvoiceListFilter open{.hideFullyPaid = true};
const InvoiceListFilter overdue{.dueFilter = DueFilter::overdue};

// Registers a filter twice, through the editor's path and bare, under the variable's own name:
// PAIR(open) gives listPage/open and listPageBare/open. The last semicolon is left to the caller.
#define PAIR(filter)                                                                                         \
    BENCHMARK_CAPTURE(listPage, filter, filter)                                                              \
        ->Unit(benchmark::kMillisecond)                                                                      \
        ->UseRealTime()                                                                                      \
        ->Iterations(5);                                                                                     \
    BENCHMARK_CAPTURE(listPageBare, filter, filter)                                                          \
        ->Unit(benchmark::kMillisecond)                                                                      \
        ->UseManualTime()                                                                                    \
        ->Iterations(5)

PAIR(all);
PAIR(open);
PAIR(overdue);

} // namespace

BENCHMARK_MAIN();
