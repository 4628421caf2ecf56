/*
 * Writes the master data of the sample shop (company, suppliers, products, customers) and the
 * parts its documents are built from: purchase bills, cash entries and invoice lines. Each record
 * goes to the database through its service, while suppliers, products and customers are also kept
 * in lists from which later records pick. Suppliers must therefore exist before products, and
 * products before bills and invoice lines. Sales lower the stock in m_products and note shortages,
 * which the next purchase bill fills again. Choices come from the one seeded generator, so an
 * added or moved draw changes what follows it.
 */
#include "core/cash_desk/cash_ledger_service.h"
#include "core/company/company_info_service.h"
#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/products/product_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "sample_shop.h"
#include "sample_texts.h"

namespace {

// A product is noted for buying when its stock falls below this; exactly 12 is still enough. Goods
// start with at least 20, so none is short at the beginning.
constexpr int lowStock = 12;

// Joins the state code, five letters, the number padded to four digits, F1Z and the number's last
// digit. Pune with AABCW and 7 gives 27AABCW0007F1Z7. The result has 15 characters only while
// `number` stays below 10'000.
QString taxNumber(const Place &place, const QString &letters, int number) {
    return QString("%1%2%3F1Z%4")
        .arg(place.stateCode, letters)
        .arg(number, 4, 10, QChar('0'))
        .arg(number % 10);
}

} // namespace

void SampleShop::addCompany() {
    // The stored record is loaded and changed, so fields not set below keep their values.
    CompanyInfo info = CompanyInfoService::getCompanyInfo(m_db).value();
    info.name = "Sunrise General Stores";
    info.address = "14 Station Road\nPune 411001, Maharashtra";
    info.phone = "+91 98200 11223";
    info.email = "shop@example.com";
    info.website = "www.example.com";
    // The number holds the state code 27 of Pune, then the whole panNumber. Change address, gstin
    // and panNumber together.
    info.gstin = "27AAACS1234F1Z5";
    info.panNumber = "AAACS1234F";
    CompanyInfoService::updateCompanyInfo(m_db, info);

    using namespace SettingsService;
    for (const Setting<bool> &on :
         {SettingKey::onboardingCompleted, SettingKey::returnsEnabled, SettingKey::cashUpiExchangeEnabled,
          SettingKey::enablePurchaseBillsAndSuppliers, SettingKey::fractionalQuantity,
          SettingKey::showBankDetails, SettingKey::showUpiQr})
        setSetting(m_db, on, true);
    setSetting(m_db, SettingKey::amountSeparator, AmountSeparator::indian);
    setSetting(m_db, SettingKey::rupeeSymbol, "symbol");
    setSetting(m_db, SettingKey::upiIds, {{.label = "Counter", .id = "sunrise@example", .isDefault = true}});
    setSetting(m_db, SettingKey::bankAccounts,
               {{.label = "Current account",
                 .bankName = "Example Bank",
                 .accountNumber = "001234567890",
                 .ifscCode = "EXMP0000123",
                 .isDefault = true}});
}

void SampleShop::addSuppliers() {
    // One supplier for 50 documents, but 3 to 60: 200 documents give 4, none give 3. The lower
    // bound matters because pick cannot choose from an empty list.
    for (int i = 0; i < std::clamp(m_company.documents / 50, 3, 60); ++i) {
        const Place &place = pick(places);
        const QString name = QString("%1 %2").arg(pick(firstNames), pick(lastNames));
        // The tax number takes its state code from the same place as the address, so the two
        // agree. The running number keeps business names and email addresses distinct.
        m_suppliers.append({.id = id(),
                            .name = name,
                            .businessName = QString("%1 Wholesale %2").arg(pick(lastNames)).arg(i + 1),
                            .phone = QString("98%1").arg(random(100'000'000), 8, 10, QChar('0')),
                            .email = QString("supplier%1@example.com").arg(i + 1),
                            .address = QString("%1, %2").arg(pick(streets), place.name),
                            .gstin = taxNumber(place, "AABCW", i)});
        SupplierService::insertSupplier(m_db, m_suppliers.last());
    }
}

void SampleShop::addProducts() {
    // Stores one product and remembers it with its place in m_products.
    const auto add = [this](const Goods &kind, const QString &name) {
        // A service is recognised by the address of `kind`, so services must be passed as elements
        // of the table itself, not as copies.
        const bool service = std::begin(services) <= &kind && &kind < std::end(services);
        // The purchase price is 80 percent of the price, rounded to two decimals: 72.5 gives 58.
        // Services have no stock, and unlimitedStock makes countGoods pass over them.
        Product product{.id = id(),
                        .name = name,
                        .price = kind.price,
                        .stock = service ? 0 : 20 + random(180),
                        .hsncode = kind.hsn,
                        .taxRate = kind.taxRate,
                        .type = service ? "service" : "product",
                        .purchasePrice = std::round(kind.price * 80) / 100,
                        .unit = kind.unit,
                        .unlimitedStock = service};
        // Every third product gets a code from its first letter and its running number: the first
        // is B1, the fourth L4. The number keeps codes apart when letters repeat.
        if (m_products.size() % 3 == 0)
            product.quickCode = QString("%1%2").arg(name.left(1).toUpper()).arg(m_products.size() + 1);
        if (oneIn(6))
            product.description = "Best quality, checked by hand";
        if (oneIn(8))
            product.defaultDiscount = 5;
        product.priceIncludesTax = oneIn(5);
        ProductService::insertProduct(m_db, product);
        // The expiry date lies between 40 days before `now` and 459 days after it, so some batches
        // have already expired.
        if (!service && oneIn(4))
            ProductService::upsertProductMetadata(
                m_db, {.productId = product.id,
                       .storageLocation = QString("Shelf %1").arg(random(20) + 1),
                       .batchNumber = QString("B%1").arg(random(9000) + 1000),
                       .expiryDate = AppDate::dateKey(m_company.now.addDays(random(500) - 40)),
                       .supplierName = pick(m_suppliers).businessName});
        // Must come before the append, because the size is then still the index the product is
        // about to get.
        m_places.insert(product.id, int(m_products.size()));
        m_products.append(product);
    };
    // A given number wins; otherwise one product for 20 documents, between 12 and 5000. The fixed
    // tables below are added whole and already make 35, so 200 documents give 35 products, not 12.
    const int count =
        m_company.products > 0 ? m_company.products : std::clamp(m_company.documents / 20, 12, 5000);
    // The goods must come first: addPurchaseBill draws numbers below the size of `goods` and uses
    // them as places in m_products.
    for (const Goods &kind : goods)
        add(kind, kind.name);
    for (const Goods &kind : services)
        add(kind, kind.name);
    for (const Goods &kind : oddGoods)
        add(kind, kind.name);
    // Fills up to `count` with graded variants, going through all 24 goods before the next grade.
    // i = 0 gives "Basmati rice 5 kg, Premium", i = 24 the same rice as Economy. After seven
    // grades, at i = 168, the names start again with "No. 2", which keeps them unique for placeOf.
    for (int i = 0; m_products.size() < count; ++i) {
        Goods kind = goods[i % std::size(goods)];
        const int grade = i / int(std::size(goods));
        QString name = QString("%1, %2").arg(kind.name, grades[grade % std::size(grades)]);
        if (const int series = grade / int(std::size(grades)); series > 0)
            name += QString(" No. %1").arg(series + 1);
        // Between 90 and 149 percent of the table price, rounded to two decimals. `kind` is a
        // copy, so the next round starts from the table price again.
        kind.price = std::round(kind.price * (90 + random(60))) / 100;
        add(kind, name);
    }
}

void SampleShop::addCustomers() {
    const int count =
        m_company.customers > 0 ? m_company.customers : std::clamp(m_company.documents / 8, 12, 20'000);
    for (int i = 0; i < count; ++i) {
        const Place &place = pick(places);
        // Every eighth customer from i = 3 takes the next odd name until the list ends: 3, 11, 19
        // and so on up to 51. The default of 25 customers therefore shows three of them.
        const bool odd = i % 8 == 3 && i / 8 < int(std::size(oddCustomers));
        const QString name =
            odd ? QString(oddCustomers[i / 8]) : QString("%1 %2").arg(pick(firstNames), pick(lastNames));
        Customer customer{.id = id(), .name = name};
        // Of some people a shop knows no more than the name.
        if (i % 9 != 5) {
            customer.phone = QString("9%1").arg(random(1'000'000'000), 9, 10, QChar('0'));
            customer.address = QString("%1 %2\n%3").arg(random(200) + 1).arg(pick(streets), place.name);
        }
        if (oneIn(3))
            customer.email = QString("customer%1@example.com").arg(i + 1);
        if (oneIn(4)) {
            customer.businessName = QString("%1 %2").arg(pick(lastNames), pick(trades));
            // The remainder keeps the number at four digits, since there can be more than 10'000
            // customers. Customer 10'003 then has the digits 0003 again.
            customer.gstin = taxNumber(place, "AAECB", i % 10'000);
        }
        if (oneIn(10)) {
            customer.shippingSameAsBilling = false;
            customer.shippingName = customer.name;
            // The place is drawn anew, so goods may go to another state than the billing address.
            customer.shippingAddress = QString("Godown %1, %2").arg(random(40) + 1).arg(pick(places).name);
        }
        CustomerService::insertCustomer(m_db, customer);
        m_customers.append(customer);
    }
}

// Searches by exact name and returns the first match. An unknown name gives m_products.size(),
// which is no valid place, so callers must pass a name that was added.
int SampleShop::placeOf(const QString &productName) const {
    const auto named = [&](const Product &product) { return product.name == productName; };
    return int(std::find_if(m_products.begin(), m_products.end(), named) - m_products.begin());
}

void SampleShop::addPurchaseBill() {
    // With nothing running out, two random goods are bought. Both draws may hit the same product,
    // which then stands on the bill twice.
    if (m_shortages.isEmpty())
        m_shortages = {random(int(std::size(goods))), random(int(std::size(goods)))};
    const Supplier &supplier = pick(m_suppliers);
    PurchaseBill bill{.id = id(),
                      .supplierId = supplier.id,
                      .supplierName = supplier.name,
                      .billNumber = QString("W-%1").arg(random(90'000) + 10'000),
                      .billDate = AppDate::now(),
                      .isDraft = oneIn(25)};
    // Buys 50 to 290 of each, in steps of ten, at 75 to 84 percent of the selling price. A draft
    // leaves the stock in m_products as it is.
    for (const int place : m_shortages) {
        Product &product = m_products[place];
        const int quantity = 50 + 10 * random(25);
        bill.items.append({.id = id(),
                           .productId = product.id,
                           .productName = product.name,
                           .quantity = double(quantity),
                           .costPerUnit = std::round(product.price * (75 + random(10))) / 100,
                           .taxRate = double(product.taxRate)});
        if (!bill.isDraft)
            product.stock += quantity;
    }
    PurchaseBillService::insertPurchaseBill(m_db, bill);
    // Cleared after a draft too. A product that is still low is noted again by countGoods at its
    // next sale.
    m_shortages.clear();
    // Drafts are never paid, and one in five other bills stays open. Of the rest, one in four is
    // paid by half, rounded down: 1235.50 gives 617.
    if (!bill.isDraft && !oneIn(5))
        SupplierPaymentService::addPayment(m_db, bill,
                                           {.amount = oneIn(4) ? std::floor(bill.total() / 2) : bill.total(),
                                            .datePaid = bill.billDate.date(),
                                            .paymentMethod = "Bank Transfer"});
}

void SampleShop::addCashEntry(int number) {
    using namespace CashLedgerService;
    const QString owner = "user-001";
    const QString entryId = id();
    const double amount = 100 * (random(50) + 1);
    // The first entry is the opening balance. It does not use entryId; numberRows gives its row a
    // fixed id at the end.
    if (number == 0)
        return saveOpening(m_db, owner, AppDate::now().date(), {15'000, 40'000});
    CashLedgerEntry entry;
    // Three of four entries are exchanges; numbers 3, 7, 11 and so on are deposits or expenses.
    if (number % 4 != 3) {
        // The third argument is one percent of the amount but at least 10: 500 gives 10, 2500
        // gives 25.
        entry = buildExchange(oneIn(2), amount, std::max(10., amount / 100), CashAccount::cash);
        // Counted here: looking for the highest number each time would take a big company minutes.
        entry.receiptNumber = exchangeReceiptNumber(++m_exchanges);
        entry.customerName = pick(m_customers).name;
    } else {
        const bool deposit = oneIn(2);
        entry = buildMovement(deposit ? CashEntryType::bankDeposit : CashEntryType::expense, amount,
                              CashAccount::cash);
        entry.notes = deposit ? "Takings of the week" : "Tea, cleaning and small repairs";
    }
    // Set only now, because the builders above replace the whole entry. The id comes from the
    // seeded generator.
    entry.id = entryId;
    addMovement(m_db, owner, entry);
}

InvoiceItem SampleShop::newItem(int place) {
    const Product &product = m_products[place];
    InvoiceItem item{
        .id = id(), .product = product, .quantity = double(1 + random(product.price > 1000 ? 2 : 6))};
    // A line keeps no stock, discount or codes of its product.
    item.product.stock = 0;
    // These changes touch only the line's own copy; the product in m_products keeps its values.
    item.product.defaultDiscount = 0;
    item.product.quickCode.reset();
    if (product.unit == "kg")
        item.quantity += 0.25 * random(4);
    if (oneIn(9)) {
        item.discount = 5;
        item.discountIsPercent = true;
    }
    if (oneIn(25))
        item.description = "Packed separately";
    return item;
}

void SampleShop::countGoods(const QList<InvoiceItem> &items) {
    for (const InvoiceItem &item : items) {
        // The lookup gives 0 for an unknown id, which is the place of the first product, so items
        // must hold products that addProducts stored.
        const int place = m_places[item.product.id];
        Product &product = m_products[place];
        if (product.unlimitedStock)
            continue;
        // Stock is counted in whole units: 2.25 kg takes 2 off, 2.5 kg takes 3. Nothing stops it
        // from going below zero.
        product.stock -= int(std::round(item.quantity));
        // A place is noted once, however often the product is sold before the next bill.
        if (product.stock < lowStock && !m_shortages.contains(place))
            m_shortages.append(place);
    }
}
