/*
 * Supplies the pictures of the purchase bill and supplier screens. Each entry in the list pairs a
 * name with a function that runs later: it fills the database if asked, opens one screen for the
 * owner and then plays a step on the window, such as pressing a button or typing in a field. Steps
 * are joined with + in the order they should happen. The data has to be stored before the window
 * is made, so that the screen finds it when it opens.
 */
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "steps.h"
#include "ui/purchases/bills/purchase_bill_form_screen.h"
#include "ui/purchases/bills/purchase_bill_management_screen.h"
#include "ui/purchases/suppliers/supplier_management_screen.h"

namespace {

/// The newest bill: partly paid, with lines of every kind. One bill and one supplier are in the trash.
void addBills(Database &db) {
    const QString name = "Shree Ganesh Wholesale Provisions & General Merchants";
    // The bill below names this supplier by the id "a", so the two must change together.
    SupplierService::insertSupplier(db,
                                    {"a", "A. " + name, "Ganesh Traders", "98765 43210", "sales@example.com",
                                     "14 Market Yard\nPune", "27AAAPA1234A1Z5", "Delivers on Mondays"});
    SupplierService::insertSupplier(db, {.id = "gone", .name = name, .deletedAt = AppDate::now()});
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
    // One bill is stored twice: first as "gone", which goes to the trash, then as "newest". The
    // lines get new ids in between, so that the two bills do not share any.
    PurchaseBillService::insertPurchaseBill(db, bill);
    PurchaseBillService::softDeletePurchaseBill(db, bill.id);
    bill.id = "newest";
    for (PurchaseBillItem &item : bill.items)
        item.id = newId();
    PurchaseBillService::insertPurchaseBill(db, bill);
    // The rice alone comes to 240 × 590 = 141,600 with its tax, so 50,000 leaves the bill partly
    // paid.
    SupplierPaymentService::payBill(db, bill.id,
                                    {50'000, AppDate::now().date(), "Bank Transfer", "First part"});
}

// Nothing happens until the returned function is called; it keeps its own copies of both
// arguments. With `filled` false it writes no data, and the screen shows the database as it finds
// it.
template <class Screen>
auto page(bool filled, Step step) {
    return [=] {
        if (filled) {
            fillShop();
            onDatabase(addBills);
        }
        return after(windowWith([] { return new Screen(owner); }), step);
    };
}

constexpr auto bills = page<PurchaseBillManagementScreen>;
constexpr auto suppliers = page<SupplierManagementScreen>;

// The label is looked up when the step runs, not when the list is built. insert() adds at the
// cursor and replaces only selected text, so anything else in the field stays.
Step typing(TextOf field, const QString &text) {
    return [=](QWidget &window) {
        QLineEdit *edit = findField(window, (Texts::of().*field)());
        edit->setFocus();
        edit->insert(text);
    };
}

} // namespace

QList<Picture> purchasePictures() {
    // The widths are one pixel apart, so a layout that switches at 900 is seen on both sides of
    // the switch.
    constexpr QSize wide(900, 700);
    constexpr QSize narrow(899, 700);
    const Step nothing;
    const Step edit = inRow(0, &Texts::actionEdit<>);
    const Step newBill = pressing(&Texts::purchaseBillMgmtNewBillButton<>);
    const Step trash = pressing(&Texts::invoiceMgmtTrashLabel<>);
    // The return ends the search at the first form found. The callback ignores the answer, since
    // only the question is wanted in the picture.
    const Step leave = [](QWidget &window) {
        for (QWidget *widget : window.findChildren<QWidget *>())
            if (auto *form = dynamic_cast<PurchaseBillFormScreen *>(widget))
                return form->askToLeave([](bool) {});
    };
    return {{"bills-wide", bills(true, nothing), wide},
            {"bills-narrow", bills(true, nothing), narrow, true},
            {"bills-empty", bills(false, nothing), wide},
            {"bills-none-found", bills(true, typing(&Texts::purchaseBillMgmtSearchHint<>, "zzz")), wide},
            {"bills-filter", bills(true, pressing(&Texts::invoiceMgmtFilterLabel<>)), wide},
            {"bills-sort", bills(true, pressing(&Texts::invoiceMgmtSortLabel<>)), wide},
            {"bills-trash", bills(true, trash), wide},
            {"bills-details", bills(true, inRow(0, &Texts::actionView<>)), {900, 900}, true},
            {"bills-payment", bills(true, inRow(0, &Texts::actionApplyPayment<>)), wide},
            {"bills-form-new", bills(true, newBill), wide, true},
            {"bills-form-wide", bills(true, edit + typing(&Texts::purchaseBillMgmtSearchProductsHint<>, "a")),
             wide},
            {"bills-form-narrow", bills(true, edit), {899, 900}},
            {"bills-form-line",
             bills(true, newBill + pressing(&Texts::purchaseBillMgmtAddCustomItemTitle<>) +
                             pressing(&Texts::actionAdd<>)),
             wide},
            {"bills-form-leaving",
             bills(true, newBill + typing(&Texts::purchaseBillMgmtBillNumberOptionalLabel<>, "7") + leave),
             wide},
            {"bills-form-supplier", bills(true, newBill + pressing(&Texts::supplierMgmtAddSupplierButton<>)),
             wide},
            {"suppliers-list", suppliers(true, nothing), wide, true},
            {"suppliers-empty", suppliers(false, nothing), narrow},
            {"suppliers-view", suppliers(true, inRow(0, &Texts::actionView<>)), wide},
            {"suppliers-panel", suppliers(true, edit), wide},
            {"suppliers-trash", suppliers(true, trash), wide}};
}
