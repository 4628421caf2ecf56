#include "core/products/product_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/storage/company_file.h"
#include "support/floor.h"

#include <benchmark/benchmark.h>

// Saves purchase bills of 20 lines in a company with 20,000 products, and runs the same statements bare.

namespace {

constexpr int productCount = 20'000;

class Company {
public:
    Company() {
        db->transaction([this] {
            for (int i = 0; i < productCount; ++i)
                insertRecord<Product>(*db, {.id = newId(), .name = QString("Product %1").arg(i)});
        });
        products = db->values<QString>("SELECT id FROM products");
        for (int i = 0; i < 200; ++i)
            saveBill();
    }

    void saveBill() {
        PurchaseBill bill{.id = newId(), .supplierName = "Mill"};
        for (int line = 0; line < 20; ++line)
            bill.items.append({.productId = products[(m_next += 977) % productCount],
                               .productName = "Basmati rice",
                               .quantity = 12,
                               .costPerUnit = 90,
                               .taxRate = 5});
        PurchaseBillService::insertPurchaseBill(*db, bill);
    }

    QTemporaryDir folder;
    std::unique_ptr<Database> db = openCompanyFile(folder.filePath("company.db"));
    QStringList products;

private:
    int m_next = 0;
};

Company &company() {
    static Company company;
    return company;
}

void savePurchaseBill(benchmark::State &state) {
    Company &shop = company();
    for (auto _ : state)
        shop.saveBill();
}

void savePurchaseBillBare(benchmark::State &state) {
    const Floor floor = floorOf(*company().db, [] { company().saveBill(); });
    for (auto _ : state)
        state.SetIterationTime(floor.run());
}

BENCHMARK(savePurchaseBill)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(100);
BENCHMARK(savePurchaseBillBare)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(100);

} // namespace

BENCHMARK_MAIN();
