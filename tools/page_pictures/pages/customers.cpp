/*
 * Builds the pictures of the customer page and of the dialogs reached from it. `list` fills the
 * sample company, adds one more customer with four invoices and opens the main window on the page,
 * in that order, so the window starts with the rows in place. The picture of the empty page skips
 * the filling and opens the window directly.
 */
#include "core/sales/invoice_service.h"
#include "steps.h"
#include "ui/customers/customer_management_screen.h"

namespace {

/// The first of the list, with invoices in two currencies.
void addCustomer(Database &db) {
    const Customer first{.id = "first",
                         .name = "Aarav Shah & Sons",
                         .email = "accounts@shah-and-sons.example.in",
                         .phone = "98000 00412",
                         .address = "14 Station Road\nVadodara 390001",
                         .gstin = "24ABCDE1234F1Z5",
                         .businessName = "Shah Electric Works and Repairs"};
    CustomerService::insertCustomer(db, first);
    // The id and number are generated anew in each pass, after the previous invoice was inserted,
    // so that the next ones can follow on from it.
    for (const double price : {8'000.0, 12'345'678.0, 450.0, 99.0}) {
        Invoice invoice{.id = InvoiceService::generateNextId(db),
                        .invoiceNumber = InvoiceService::generateNextInvoiceNumber(db, "Invoice"),
                        .customer = first,
                        .items = {{.product = {.id = "work", .name = "Work", .price = price}, .quantity = 1}},
                        .date = AppDate::now(),
                        .type = "Invoice"};
        // Of the four prices just 99 is below 100, so three invoices keep the default currency and
        // the last one is in dollars.
        if (price < 100) {
            invoice.currencyCode = "USD";
            invoice.currencySymbol = "$";
        }
        InvoiceService::insertInvoice(db, invoice);
    }
}

/// The page of a company with customers, and something that is done on it once it has its rows.
std::function<QWidget *()> list(Step step = {}) {
    // The step is copied into the function, which may be called long after `list` has returned.
    return [step] {
        fillShop();
        onDatabase(addCustomer);
        return after(mainWindowOn(MainPage::Customers), step);
    };
}

} // namespace

// Row 0 in the steps below is meant to be the customer from `addCustomer`, whose long name,
// two-line address and second currency then appear in the dialogs.
QList<Picture> customerPictures() {
    return {
        {"customers", list(), laptop, true},
        {"customers-empty", [] { return mainWindowOn(MainPage::Customers); }},
        {"customers-add", list(pressing(&Texts::customerMgmtNewCustomerButton<>)), laptop, true},
        {"customers-view", list(inRow(0, &Texts::actionView<>))},
        {"customers-edit", list(inRow(0, &Texts::actionEdit<>))},
        {"customers-payment", list([](QWidget &window) { runRowAction(window, 0, "Receive Payment"); }),
         laptop, true},
    };
}
