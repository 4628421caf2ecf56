/*
 * Builds the pictures of the cash desk, pairing each picture's name with a function that makes its
 * widget when called. Such a function comes from `desk`: it first runs a prepare function on the
 * database, then creates the screen, then hands over the step that may open a dialog above it. The
 * rows have to be stored before the screen is created, as nothing here tells the screen to load
 * again. The prepare functions build on one another, `overdrawn` starting with the rows of `day`.
 */
#include "core/cash_desk/cash_ledger_service.h"
#include "core/sales/invoice_service.h"
#include "core/sales/payments/payment_service.h"
#include "steps.h"
#include "ui/cash_desk/cash_exchange_screen.h"
#include "ui/cash_desk/cash_texts.h"
#include "ui/cash_desk/change_dialogs.h"

namespace {

using namespace CashLedgerService;

void nothing(Database &) {}

// Writes one day at the desk through the same services that keep the ledger, in the order in which
// it would happen: opening amounts first, then a sale with its UPI payment, then movements and
// exchanges. The payment of 1850 matches one fan at 1850.
void day(Database &db) {
    saveOpening(db, owner.id, AppDate::now().date(), {15'000, 40'000});
    const Invoice sale{.id = "1",
                       .invoiceNumber = "00000017",
                       .customer = {.name = "Sunita Varma"},
                       .items = {{.product = {.id = "fan", .name = "Fan", .price = 1850}, .quantity = 1}},
                       .date = AppDate::now(),
                       .type = "Invoice"};
    InvoiceService::insertInvoice(db, sale);
    PaymentService::addPayment(db, sale, {.amount = 1850, .date = sale.date.date(), .method = "UPI"});
    CashLedgerEntry tea = buildMovement(CashEntryType::expense, 120, CashAccount::cash);
    tea.notes = "Tea for the staff";
    addMovement(db, owner.id, tea);
    // The deposit is removed again by the id of the entry that `addMovement` returns, so the day
    // includes a deletion.
    deleteEntry(db, owner.id,
                addMovement(db, owner.id, buildMovement(CashEntryType::bankDeposit, 5000, {})).id);
    addExchange(db, owner.id, buildExchange(false, 2500, 25, CashAccount::cash));
    // Both passes use the id "corrected". With a fee of 10 nothing is found under it, so the
    // exchange is added; with 20 the stored one is found and updated, which leaves an entry that
    // has been edited.
    for (const double fee : {10, 20}) {
        CashLedgerEntry exchange = buildExchange(true, 2000, fee, CashAccount::upiBank);
        exchange.id = "corrected";
        exchange.customerName = "Ramesh Kumar Chaudhary";
        exchange.customerPhone = "9800000417";
        if (const std::optional<CashLedgerEntry> stored = getEntry(db, exchange.id))
            updateEntry(db, owner.id, *stored, exchange);
        else
            addExchange(db, owner.id, exchange);
    }
}

// The withdrawal is far above both opening amounts, 15,000 and 40,000, and puts an eight-digit
// figure on the screen.
void overdrawn(Database &db) {
    day(db);
    addMovement(db, owner.id, buildMovement(CashEntryType::withdrawal, 12'345'678, CashAccount::cash));
}

/// The desk, and what is done once its rows are there.
std::function<QWidget *()> desk(void (*prepare)(Database &), Step step = {}, const char *userType = "admin") {
    // Captures by value, because the returned function runs after the arguments of `desk` are
    // gone.
    return [=] {
        onDatabase([=](Database &db) {
            prepare(db);
            // The type goes into the stored user as well as into the screen's own user, so that
            // both agree on the role.
            db.run("UPDATE users SET user_type = ? WHERE id = ?", userType, owner.id);
        });
        return after(
            windowWith([=] { return new CashExchangeScreen({.id = owner.id, .userType = userType}); }), step);
    };
}

// Finds the button by the label that belongs to the entry type, so a changed wording needs no
// change here.
Step dialogFor(const char *type) {
    return [type](QWidget &window) { press(window, CashEntryLook::of(type).label()); };
}

} // namespace

QList<Picture> cashDeskPictures() {
    return {{"cash-desk", desk(day), laptopPage, true},
            {"cash-desk-unopened", desk(nothing), laptopPage, true},
            {"cash-desk-user", desk(day, {}, "user"), laptopPage},
            {"cash-desk-user-unopened", desk(nothing, {}, "user"), laptopPage},
            {"cash-desk-overdrawn", desk(overdrawn), laptopPage, true},
            {"cash-desk-exchange", desk(overdrawn, dialogFor(CashEntryType::upiToCash)), laptopPage, true},
            {"cash-desk-expense", desk(day, dialogFor(CashEntryType::expense)), laptopPage},
            {"cash-desk-adjustment", desk(day, dialogFor(CashEntryType::adjustment)), laptopPage},
            {"cash-desk-opening", desk(day, dialogFor(CashEntryType::opening)), laptopPage},
            {"cash-desk-edit", desk(day, inRow(0, &Texts::actionEdit<>)), laptopPage},
            {"cash-desk-history", desk(day, inRow(0, &Texts::cashExchangeHistoryTitle<>)), laptopPage},
            {"cash-desk-log",
             desk(day, [](QWidget &window) { showChangeLog(pageIn(window), owner.id, {"₹"}); }), laptopPage,
             true}};
}
