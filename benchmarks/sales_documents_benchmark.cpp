/*
 * Times saving a sale, reading a page of invoices and adding up the dashboard, for companies of
 * 1,000, 10,000 and 100,000 documents. Each action is a method of Shop and is registered twice:
 * run times the method itself, runBare reports the seconds that a Floor made for it answers. Both
 * get their Shop from shopOf, which keeps one at a time, so sales made by one benchmark stay in
 * the file for the next of the same size.
 */
#include "core/products/product_service.h"
#include "core/records/document_type.h"
#include "core/reports/dashboard_figures.h"
#include "core/sales/invoice_number_service.h"
#include "core/sales/invoice_service.h"
#include "core/storage/company_file.h"
#include "sample_company.h"
#include "support/floor.h"

#include <benchmark/benchmark.h>

// What a shop does all day, in companies of three sizes, and the same SQL statements bare.

namespace {

class Shop {
public:
    // The fixed clock time gives the sample company the same last day whenever the benchmark is
    // run.
    explicit Shop(int documents) {
        fillSampleCompany(
            *db, {.documents = documents, .now = QDateTime(QDate(2026, 11, 26), QTime(18, 30), Qt::UTC)});
        products = ProductService::getProductsPaginated(*db, {}, "both").mid(0, 10);
    }

    // Sells two each of the first ten products to a customer with a new id, so each call adds a
    // document and the company grows a little with every iteration.
    void sell() {
        db->transaction([this] {
            Invoice sale{.id = InvoiceService::generateNextId(*db),
                         .invoiceNumber = InvoiceService::generateNextInvoiceNumber(*db, "Invoice"),
                         .customer = {.id = newId(), .name = "Meena Joshi"},
                         .date = AppDate::now(),
                         .type = DocumentType::invoice};
            for (const Product &product : products)
                sale.items.append({.product = product, .quantity = 2});
            InvoiceService::insertInvoice(*db, sale);
        });
    }

    void readPage() { benchmark::DoNotOptimize(InvoiceService::getInvoicesPaginated(*db, {}).size()); }

    void addUp() { benchmark::DoNotOptimize(InvoiceService::getDashboardFinancials(*db).outstanding); }

    // Stands before `db` so that the database is closed before the folder is deleted.
    QTemporaryDir folder;
    std::unique_ptr<Database> db = openCompanyFile(folder.filePath("company.db"));
    QList<Product> products;
};

/// One at a time: the next size takes the place of the last.
Shop &shopOf(int documents) {
    static std::unique_ptr<Shop> shop;
    static int size = 0;
    // The size starts at 0, which no benchmark asks for, so the first call always builds.
    if (size != documents) {
        // Without this, make_unique would fill the new company while the old one was still open
        // and on disk.
        shop.reset();
        shop = std::make_unique<Shop>(documents);
        size = documents;
    }
    return *shop;
}

void run(benchmark::State &state, void (Shop::*action)()) {
    // The action runs once before the loop, so that the first timed iteration doesn't pay for
    // building the shop or for cold caches.
    Shop &shop = shopOf(int(state.range(0)));
    (shop.*action)();
    for (auto _ : state)
        (shop.*action)();
}

void runBare(benchmark::State &state, void (Shop::*action)()) {
    Shop &shop = shopOf(int(state.range(0)));
    const Floor floor = floorOf(*shop.db, [&] { (shop.*action)(); });
    // The loop reports the floor's own seconds instead of the time that passes, which is why it is
    // registered with UseManualTime.
    for (auto _ : state)
        state.SetIterationTime(floor.run());
}

void registerAll() {
    const struct {
        const char *name;
        void (Shop::*action)();
    } actions[] = {{"save", &Shop::sell}, {"page", &Shop::readPage}, {"dashboard", &Shop::addUp}};
    // The size is the outer loop, so the six benchmarks of one size follow each other and share a
    // shop. The other way round, shopOf would build a company anew for nearly each of them.
    for (const int documents : {1'000, 10'000, 100'000})
        for (const auto &[name, action] : actions) {
            benchmark::RegisterBenchmark(name, run, action)
                ->Arg(documents)
                ->Unit(benchmark::kMillisecond)
                ->UseRealTime()
                ->Iterations(20);
            benchmark::RegisterBenchmark((std::string(name) + "Bare").c_str(), runBare, action)
                ->Arg(documents)
                ->Unit(benchmark::kMillisecond)
                ->UseManualTime()
                ->Iterations(20);
        }
}

} // namespace

int main(int argc, char **argv) {
    benchmark::Initialize(&argc, argv);
    registerAll();
    benchmark::RunSpecifiedBenchmarks();
}
