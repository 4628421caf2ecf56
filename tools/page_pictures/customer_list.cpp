/*
 * Makes the pictures of the customers page inside the main window. list() returns a builder that
 * opens the shop, stores one more customer with invoices and only then opens the page; a step
 * given to it runs through after(). Opening the panel for a new customer and running an action of
 * the first row are such steps.
 */
#include "core/sales/invoice_service.h"
#include "pictures.h"
#include "steps.h"
#include "ui/customers/customer_management_screen.h"
#include "ui/shell/main_pages.h"

namespace {

/// The first of the list, with invoices in two currencies.
void addCustomer(DatabaseHelper &helper) {
    Database &db = helper.database();
    // onFirstRow() acts on row 0, so this customer has to stay at the head of the list. In a list
    // sorted by name, "Aa" sees to that; take care when renaming.
    const Customer first{.id = "first",
                         .name = "Aarav Shah & Sons",
                         .email = "accounts@shah-and-sons.example.in",
                         .phone = "98000 00412",
                         .address = "14 Station Road\nVadodara 390001",
                         .gstin = "24ABCDE1234F1Z5",
                         .businessName = "Shah Electric Works and Repairs"};
    CustomerService::insertCustomer(db, first);
    // Only 99 is below the limit of 100 in the loop, so three invoices, 12,354,128 together, keep
    // the default currency and one of 99 is in dollars.
    for (const double price : {8'000.0, 12'345'678.0, 450.0, 99.0}) {
        // Id and number are asked for anew in each round, after the invoice before has been
        // stored, so that the database they are worked out from already knows it.
        Invoice invoice{.id = InvoiceService::generateNextId(db),
                        .invoiceNumber = InvoiceService::generateNextInvoiceNumber(db, "Invoice"),
                        .customer = first,
                        .items = {{.product = {.id = "work", .name = "Work", .price = price}, .quantity = 1}},
                        .date = AppDate::now(),
                        .type = "Invoice"};
        if (price < 100) {
            invoice.currencyCode = "USD";
            invoice.currencySymbol = "$";
        }
        InvoiceService::insertInvoice(db, invoice);
    }
}

/// The page of a company with customers, and something that is done on it once it has its rows.
std::function<QWidget *()> list(std::function<void(QWidget &window)> work = {}) {
    // Holds its own copy of the step, since the builder runs after list() has returned. An empty
    // step is not handed on: calling an empty std::function throws.
    return [work] {
        openShop(true);
        onDatabase(addCustomer);
        QWidget *window = mainWindowOn(MainPage::Customers);
        return work ? after(window, work) : window;
    };
}

std::function<QWidget *()> onFirstRow(const QString &icon) {
    return list([icon](QWidget &window) {
        // Looks for the action by its icon, which doesn't change with the language. If no action
        // has that icon, nothing runs and the picture shows the plain list.
        for (const RowAction &action : window.findChild<TableView *>()->allActions(0))
            if (action.icon == icon)
                action.run();
    });
}

void openPanel(QWidget &window) {
    press(window, AppLocalizations::of().customerMgmtNewCustomerButton());
}

} // namespace

// Calling list() here only makes closures; the shop is opened when a picture is built.
// "customers-empty" goes round list() and so gets neither the shop nor the customer.
const QList<Picture> &customerListPictures() {
    static const QList<Picture> all{
        {"customers", list(), laptop, true},
        {"customers-empty", [] { return mainWindowOn(MainPage::Customers); }},
        {"customers-add", list(openPanel), laptop, true},
        {"customers-view", onFirstRow("visibility")},
        {"customers-edit", onFirstRow("edit")},
        {"customers-payment", onFirstRow("payments"), laptop, true},
    };
    return all;
}
