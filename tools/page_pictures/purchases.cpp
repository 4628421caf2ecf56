/*
 * Makes the pictures of the purchase bill and supplier screens. page() returns a builder that
 * opens a shop, adds bills and suppliers if it is to be filled, shows the screen for an
 * administrator and then carries out the steps. Steps are small functions that press a button, run
 * a row's action or type into a field, and operator+ chains them, so that a table entry reads as a
 * sequence.
 */
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "pictures.h"
#include "steps.h"
#include "ui/purchases/bills/purchase_bill_management_screen.h"
#include "ui/purchases/suppliers/supplier_management_screen.h"

#include <QLineEdit>

namespace {

using Texts = AppLocalizations;
using Steps = std::function<void(QWidget &)>;

const User admin{.id = "user-001", .userType = "admin"};

/// The newest bill: partly paid, with lines of every kind. One bill and one supplier are in the trash.
void addBills(DatabaseHelper &helper) {
    Database &db = helper.database();
    const QString name = "Shree Ganesh Wholesale Provisions & General Merchants";
    SupplierService::insertSupplier(db,
                                    {"a", "A. " + name, "Ganesh Traders", "98765 43210", "sales@example.com",
                                     "14 Market Yard\nPune", "27AAAPA1234A1Z5", "Delivers on Mondays"});
    // Reaches the trash by being inserted with deletedAt already set, while the bill below is
    // inserted and then soft-deleted through its service.
    SupplierService::insertSupplier(db, {.id = "gone", .name = name, .deletedAt = AppDate::now()});
    // The first line refers to a product by id, the second has none. The first comes to 240 x 590
    // = 141,600 including 18 % tax, that is 120,000 and 21,600, so the 50,000 paid below covers
    // only a part.
    PurchaseBill bill{
        .id = "gone",
        .supplierId = "a",
        .supplierName = name,
        .billNumber = "GT/2026/0418",
        .notes = "Two cartons came wet.",
        .items = {{.productId = "x",
                   .productName = "Basmati rice 5 kg",
                   .quantity = 240,
                   .costPerUnit = 590,
                   .taxRate = 18,
                   .costIncludesTax = true},
                  {.productName = "Freight " + name, .quantity = 2.5, .costPerUnit = 400, .taxRate = 5}}};
    PurchaseBillService::insertPurchaseBill(db, bill);
    PurchaseBillService::softDeletePurchaseBill(db, bill.id);
    // The same object serves for a second bill. It needs a new id, and its lines get new ones too,
    // so that they stay apart from those of the deleted bill.
    bill.id = "newest";
    for (PurchaseBillItem &item : bill.items)
        item.id = newId();
    PurchaseBillService::insertPurchaseBill(db, bill);
    SupplierPaymentService::payBill(db, bill.id,
                                    {50'000, AppDate::now().date(), "Bank Transfer", "First part"});
}

// Screen must be constructible from a User. The shop is opened before bills are added, and an
// unfilled shop skips addBills(), which gives the empty pictures.
template <class Screen>
auto page(bool filled, Steps steps) {
    return [=] {
        openShop(filled);
        if (filled)
            onDatabase(addBills);
        return after(windowWith([] { return new Screen(admin); }), steps);
    };
}

// Short names for two instances of the template, so that the table can call them like ordinary
// functions.
constexpr auto bills = page<PurchaseBillManagementScreen>;
constexpr auto suppliers = page<SupplierManagementScreen>;

Steps pressing(QString (Texts::*text)() const) {
    return [=](QWidget &window) { press(window, (Texts::of().*text)()); };
}

Steps inFirstRow(QString (Texts::*text)() const) {
    return [=](QWidget &window) { runRowAction(window, 0, (Texts::of().*text)()); };
}

// Finds the field by its accessible name. insert() puts the text at the cursor or in place of a
// selection, so other text in the field remains.
Steps typing(QString (Texts::*field)() const, const QString &text) {
    return [=](QWidget &window) {
        for (QLineEdit *edit : window.findChildren<QLineEdit *>())
            if (edit->accessibleName() == (Texts::of().*field)()) {
                edit->setFocus();
                edit->insert(text);
            }
    };
}

// settle() lets the window finish what the first step set off before the second looks for its
// buttons. The operator groups from the left: a + b + c runs a, settles, runs b, settles, and runs
// c.
Steps operator+(Steps first, Steps second) {
    return [=](QWidget &window) {
        first(window);
        settle();
        second(window);
    };
}

} // namespace

const QList<Picture> &purchasePictures() {
    // The widths differ by a single pixel, and bills-wide and bills-narrow show the same data at
    // both.
    constexpr QSize wide(900, 700);
    constexpr QSize narrow(899, 700);
    // A function that does nothing, and not an empty std::function, which would throw when called.
    const Steps nothing = [](QWidget &) {};
    const Steps edit = inFirstRow(&Texts::actionEdit<>);
    const Steps newBill = pressing(&Texts::purchaseBillMgmtNewBillButton<>);
    const Steps trash = pressing(&Texts::invoiceMgmtTrashLabel<>);
    static const QList<Picture> all{
        {"bills-wide", bills(true, nothing), wide},
        {"bills-narrow", bills(true, nothing), narrow, true},
        {"bills-empty", bills(false, nothing), wide},
        {"bills-none-found", bills(true, typing(&Texts::purchaseBillMgmtSearchHint<>, "zzz")), wide},
        {"bills-filter", bills(true, pressing(&Texts::invoiceMgmtFilterLabel<>)), wide},
        {"bills-sort", bills(true, pressing(&Texts::invoiceMgmtSortLabel<>)), wide},
        {"bills-trash", bills(true, trash), wide},
        {"bills-details", bills(true, inFirstRow(&Texts::actionView<>)), {900, 900}, true},
        {"bills-payment", bills(true, inFirstRow(&Texts::actionApplyPayment<>)), wide},
        {"bills-form-new", bills(true, newBill), wide, true},
        {"bills-form-wide", bills(true, edit + typing(&Texts::purchaseBillMgmtSearchProductsHint<>, "a")),
         wide},
        {"bills-form-narrow", bills(true, edit), {899, 900}},
        {"bills-form-line",
         bills(true, newBill + pressing(&Texts::purchaseBillMgmtAddCustomItemTitle<>) +
                         pressing(&Texts::actionAdd<>)),
         wide},
        {"bills-form-supplier", bills(true, newBill + pressing(&Texts::supplierMgmtAddSupplierButton<>)),
         wide},
        {"suppliers-list", suppliers(true, nothing), wide, true},
        {"suppliers-empty", suppliers(false, nothing), narrow},
        {"suppliers-view", suppliers(true, inFirstRow(&Texts::actionView<>)), wide},
        {"suppliers-panel", suppliers(true, edit), wide},
        {"suppliers-trash", suppliers(true, trash), wide}};
    return all;
}
