/*
 * Fills a company file with 100,000 products once, then times searches that match very different
 * shares of them. Each run asks ProductService for a detailed page with its total and sets that
 * against a bare count over the same text. The runs share one catalogue, so none of them may
 * change it.
 */
#include "core/products/product_service.h"
#include "core/records/new_id.h"
#include "core/storage/schema/company_file.h"
#include "support/floor.h"

#include <QTemporaryDir>

// One page of a search among 100,000 products, with its count and details. The floor only counts them.

namespace {

// Built on the first call, which searchProducts makes before its timed loop. The folder is
// declared before the database, so at exit the database goes first.
Database &catalogue() {
    static const QTemporaryDir folder;
    static const std::unique_ptr<Database> db = [] {
        const char *const kinds[] = {"Cotton shirt", "Basmati rice", "Steel bottle", "Ruled notebook",
                                     "Olive oil"};
        std::unique_ptr<Database> made = openCompanyFile(folder.filePath("company.db"));
        made->transaction([&] {
            for (int i = 0; i < 100'000; ++i) {
                // 7919 shares no factor with 100,000, so each number from 0 to 99,999 comes up
                // once, in scattered order: i = 1 gives "Basmati rice no. 7919 large". The search
                // "no. 54" therefore finds 1 + 10 + 100 + 1,000 = 1,111 names.
                const Product product{
                    .id = newId(),
                    .name = QString("%1 no. %2 large").arg(kinds[i % 5]).arg(i * 7919 % 100'000),
                    .price = 10.0 + i % 977,
                    .hsncode = "6109",
                    .quickCode = QString("Q%1").arg(i)};
                ProductService::insertProduct(*made, product);
                if (i % 3 == 0)
                    insertRecord<ProductMetadata>(*made, {.productId = product.id, .batchNumber = "B-1"});
            }
        });
        return made;
    }();
    return *db;
}

/// They find 1, about 1,000 and 20,000 products.
const char *const searches[] = {"no. 54321", "no. 54", "bottle"};

void searchProducts(benchmark::State &state) {
    Database &db = catalogue();
    const QString search = searches[state.range(0)];
    // For "no. 54" the pattern becomes '%no. 54%'; with a leading % no index order helps, so each
    // row has to be tested.
    const Floor scan =
        floorOf(db, {QString("SELECT COUNT(*) FROM products WHERE name LIKE '%%1%' OR alias_name LIKE '%%1%' "
                             "OR hsncode LIKE '%%1%' OR quick_code LIKE '%%1%'")
                         .arg(search)});
    measureAgainst(state, scan, [&] {
        state.counters["found"] =
            db.reading([&] { return ProductService::getDetailedPage(db, {.search = search}, {}).total; });
    });
}

BENCHMARK(searchProducts)->DenseRange(0, 2)->Apply(fewRuns);

} // namespace

BENCHMARK_MAIN();
