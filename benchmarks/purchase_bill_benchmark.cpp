/*
 * Measures three things around purchase bills: saving them, listing the first page of a long list,
 * and typing into the item search of the bill form. Saving and listing work on a Company, which
 * makes its own file in a temporary folder. The typing benchmark instead opens the real form on
 * the sample company that main has set up. Listing is judged against plain SELECTs, typing by the
 * longest time the event loop stands still.
 */
#include "core/products/product_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/storage/schema/company_file.h"
#include "support/floor.h"
#include "support/program.h"
#include "ui/purchases/bills/bill_items_card.h"
#include "ui/purchases/bills/purchase_bill_form_screen.h"

#include <QLineEdit>
#include <QTemporaryDir>

// Saves purchase bills of 20 lines in a company with 200 products and in one with 20,000, lists 100,000
// bills, and searches among 20,000 products.

namespace {

class Company {
public:
    explicit Company(int productCount) {
        db->transaction([&] {
            for (int i = 0; i < productCount; ++i)
                insertRecord<Product>(*db, {.id = newId(), .name = QString("Product %1").arg(i)});
        });
        products = db->values<QString>("SELECT id FROM products");
        // The timed saves then add to a file that already holds 200 bills with 4,000 lines, not to
        // empty tables.
        for (int i = 0; i < 200; ++i)
            saveBill();
    }

    void saveBill() {
        PurchaseBill bill{.id = newId(), .supplierName = "Mill"};
        // The step of 977 shares no factor with 200 or 20,000, so the lines walk through all
        // products before one repeats. With 200 products the first indexes are 177, 154 and 131,
        // and no bill names a product twice.
        for (int line = 0; line < 20; ++line)
            bill.items.append({.productId = products[(m_next += 977) % products.size()],
                               .productName = "Basmati rice",
                               .quantity = 12,
                               .costPerUnit = 90,
                               .taxRate = 5});
        PurchaseBillService::insertPurchaseBill(*db, bill);
    }

    // Must stay above `db`: the path comes from it, and members are destroyed in reverse, so the
    // database is closed before its folder is removed.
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

/// Three years of bills: a third paid, a third partly paid.
void addBills(Database &db) {
    // A hundred bills share a day: i = 0 to 99 fall on today, i = 100 to 199 on yesterday, and the
    // last ones 999 days back.
    for (int i = 0; i < 100'000; ++i) {
        const PurchaseBill bill{.id = newId(),
                                .supplierName = QString("Supplier %1").arg(i % 300),
                                .billNumber = QString("B-%1").arg(i),
                                .billDate = AppDate::now().addDays(-i / 100),
                                .items = {{.quantity = 10, .costPerUnit = 90}}};
        PurchaseBillService::insertPurchaseBill(db, bill);
        // The goods come to 10 * 90 = 900. A remainder of 1 pays 450, a remainder of 2 pays 900,
        // and a remainder of 0 leaves the bill without a payment.
        if (i % 3)
            insertRecord<SupplierPayment>(db, {.id = newId(),
                                               .billId = bill.id,
                                               .amountPaid = 450.0 * (i % 3),
                                               .datePaid = bill.billDate.date()});
    }
}

void firstPage(benchmark::State &state, const char *tab, const QStringList &floor) {
    static Company shop(200);
    Database &db = *shop.db;
    // The shop is static and serves both tabs. It starts with 200 bills, so the first call adds
    // the 100,000; later calls count more than 1,000 and leave it as it is.
    if (PurchaseBillService::getPurchaseBillCount(db, {}) < 1000)
        db.transaction([&] { addBills(db); });
    const ListQuery query{.tab = tab, .orderBy = "bill_date", .ascending = false, .limit = 10};
    measureAgainst(state, floorOf(db, floor), [&] {
        db.reading([&] {
            PurchaseBillService::getPurchaseBillsPaginated(db, query);
            PurchaseBillService::getPurchaseBillCount(db, query);
        });
    });
}

/// The worst search is the one that finds nothing.
void typingHoldsWindow(benchmark::State &state) {
    PurchaseBillFormScreen form({}, std::nullopt, [] {});
    form.resize(1366, 768);
    form.show();
    form.activateWindow();
    // Whatever the form loads on opening is finished here, before the first gap is measured.
    settle();
    auto *search = form.findChild<BillItemsCard *>()->findChild<QLineEdit *>();
    search->setFocus();
    // Each run adds one more letter ("z", "zz", "zzz"), so the text changes every time and a new
    // search is due.
    for (auto _ : state)
        state.SetIterationTime(longestGap([search] { search->insert("z"); }));
}

const QString bills =
    "SELECT id, supplier_name, bill_date, total_amount, deleted_at, is_draft FROM purchase_bills";
const QString payments = "SELECT bill_id, amount_paid FROM supplier_payments";

BENCHMARK_CAPTURE(firstPage, all, "all", {bills})->Apply(fewRuns);
// Whether a bill is partly paid depends on its payments, so this floor reads both tables.
BENCHMARK_CAPTURE(firstPage, partial, "partial", QStringList({bills, payments}))->Apply(fewRuns);
BENCHMARK(typingHoldsWindow)->Apply(fewRuns);
// The fixed count lets both companies grow by the same 100 bills while they are timed.
BENCHMARK(savePurchaseBill)->Arg(200)->Arg(20'000)->Unit(benchmark::kMillisecond)->Iterations(100);

} // namespace

int main(int argc, char **argv) {
    return runBenchmarksIn({.documents = 200, .products = 20'000}, argc, argv);
}
