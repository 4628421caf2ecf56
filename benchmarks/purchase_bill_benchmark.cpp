#include "core/products/product_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/storage/company_file.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// Saves purchase bills of 20 lines in a company with 200 products and in one with 20,000.

namespace {

class Company {
public:
    explicit Company(int productCount) {
        db->transaction([&] {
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
            bill.items.append({.productId = products[(m_next += 977) % products.size()],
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

void savePurchaseBill(benchmark::State &state) {
    Company shop(int(state.range(0)));
    for (auto _ : state)
        shop.saveBill();
}

BENCHMARK(savePurchaseBill)->Arg(200)->Arg(20'000)->Unit(benchmark::kMillisecond)->Iterations(100);

} // namespace

BENCHMARK_MAIN();
