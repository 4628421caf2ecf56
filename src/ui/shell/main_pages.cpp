/*
 * Holds the table of main pages, with a number, place, icon, label, condition and builder for
 * each. DashboardScreen looks an entry up by number, tests the condition against its FrameState
 * and calls the builder with itself as argument. The builders give the pages their user and
 * callbacks that lead back to the screen, so that one page opens another through the screen's
 * methods, where unsaved work is asked about.
 */
#include "ui/shell/main_pages.h"

#include "core/records/document_type.h"
#include "ui/cash_desk/cash_exchange_screen.h"
#include "ui/customers/customer_management_screen.h"
#include "ui/dashboard/dashboard_home.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/invoices/invoice_management_screen.h"
#include "ui/products/product_management_screen.h"
#include "ui/purchases/bills/purchase_bill_management_screen.h"
#include "ui/purchases/suppliers/supplier_management_screen.h"
#include "ui/reports/reports_screen.h"
#include "ui/settings/product_columns_settings_screen.h"
#include "ui/settings/settings_hub.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/widgets/pages/page_stack.h"

namespace {

bool always(const FrameState &) {
    return true;
}

bool withReturns(const FrameState &state) {
    return state.returnsEnabled;
}

bool withPurchases(const FrameState &state) {
    return state.purchasesShown();
}

// Translates a choice on the dashboard into a call on the screen. A quick bill is an invoice with
// the second argument set. The switch has no default, so a compiler can warn when an action is
// added without a case.
void carryOut(DashboardScreen &screen, DashboardAction action) {
    switch (action) {
    case DashboardAction::quickBill:
        return screen.createDocumentOfType(DocumentType::invoice, true);
    case DashboardAction::newInvoice:
        return screen.createDocumentOfType(DocumentType::invoice);
    case DashboardAction::newQuotation:
        return screen.createDocumentOfType(DocumentType::quotation);
    case DashboardAction::newReceipt:
        return screen.createDocumentOfType(DocumentType::receipt);
    case DashboardAction::invoices:
        return screen.selectTab(MainPage::Invoices);
    case DashboardAction::customers:
        return screen.selectTab(MainPage::Customers);
    case DashboardAction::products:
        return screen.selectTab(MainPage::Products);
    case DashboardAction::reports:
        return screen.selectTab(MainPage::Reports);
    }
}

// The callbacks hold the screen by reference, which works because the page becomes a child of the
// screen and doesn't outlive it. The user is the one known when the page is built, while
// reportsLocked is a function, so it gives the state at the time it is called.
QWidget *buildDashboard(DashboardScreen &screen) {
    return new DashboardHome(
        screen.state().user,
        {.onEditInvoice = [&screen](const Invoice &document) { screen.editInvoice(document); },
         .onCloneInvoice = [&screen](const Invoice &document,
                                     const QString &as) { screen.cloneInvoice(document, as); },
         .onAction = [&screen](DashboardAction action) { carryOut(screen, action); },
         .reportsLocked = [&screen] { return screen.state().reportsLocked(); }});
}

// The hub shares the place object with the screen, so the open section is still known when the hub
// is built again. Changes to the companies go on to the sidebar's menu.
QWidget *buildSettings(DashboardScreen &screen) {
    auto *hub = new SettingsHub(screen.state().user, screen.settingsPlace());
    QObject::connect(hub, &SettingsHub::companiesChanged, &screen, &DashboardScreen::readCompanies);
    return hub;
}

QWidget *products(DashboardScreen &screen) {
    return new ProductManagementScreen(screen.state().user, [&screen] {
        // The column settings go on the stack above the whole screen, not into its layout. The
        // product page stays open beneath, so the guard isn't asked.
        PageStack::of(&screen).push([] { return new ProductColumnsSettingsScreen; });
    });
}

// Serves five entries of the table, which differ only in the type. In the callbacks `as` is the
// type of the document to be made, which need not be the type of the list.
QWidget *documents(DashboardScreen &screen, const QString &type) {
    InvoiceListCallbacks callbacks{
        .onEdit = [&screen](const Invoice &document) { screen.editInvoice(document); },
        .onClone = [&screen](const Invoice &document,
                             const QString &as) { screen.cloneInvoice(document, as); },
        .onCreateDocument = [&screen](const QString &as,
                                      bool quickBill) { screen.createDocumentOfType(as, quickBill); }};
    // For other types the callback stays an empty function, so it mustn't be called without a
    // check.
    if (type == DocumentType::quotation)
        callbacks.onConvertQuotation = [&screen](const Invoice &quotation) {
            screen.convertQuotationToInvoice(quotation);
        };
    return new InvoiceManagementScreen(screen.state().user, type, callbacks);
}

QWidget *customers(DashboardScreen &screen) {
    // Stays empty while the reports are locked, as a statement opens on the reports page and would
    // end in the notice there. This is settled when the page is built.
    CustomerManagementScreen::ViewStatement viewStatement;
    if (!screen.state().reportsLocked())
        viewStatement = [&screen](const Customer &customer) {
            screen.viewStatement(CustomerIdentity::key(customer.id, customer.name));
        };
    return new CustomerManagementScreen(screen.state().user, viewStatement);
}

} // namespace

// The table is built on the first call and lives until the program ends, so pointers into it stay
// valid. Labels are functions and not texts, because the language can change later, and a stored
// text would stay in the first one.
const std::vector<MainPage> &mainPages() {
    using enum MainPage::Place;
    static const std::vector<MainPage> pages = {
        {MainPage::Dashboard, Main, "dashboard", [] { return AppLocalizations::of().navDashboard(); }, always,
         buildDashboard},
        {MainPage::Editor, Main, "post_add", [] { return AppLocalizations::of().navNewInvoice(); }, always,
         [](DashboardScreen &screen) -> QWidget * {
             // The arguments are those of the last setEditor() call, so whoever wants a certain
             // document has to set them before showing this page.
             return new CreateInvoiceScreen(screen.editorArguments());
         }},
        {MainPage::Invoices, Main, "receipt_long", [] { return AppLocalizations::of().navInvoices(); },
         always, [](DashboardScreen &screen) { return documents(screen, DocumentType::invoice); }},
        {MainPage::Customers, Main, "people", [] { return AppLocalizations::of().navCustomers(); }, always,
         customers},
        {MainPage::Products, Main, "inventory_2", [] { return AppLocalizations::of().navProducts(); }, always,
         products},
        {MainPage::Quotations, More, "request_quote", [] { return AppLocalizations::of().navQuotations(); },
         always, [](DashboardScreen &screen) { return documents(screen, DocumentType::quotation); }},
        {MainPage::Receipts, More, "receipt", [] { return AppLocalizations::of().navReceipts(); }, always,
         [](DashboardScreen &screen) { return documents(screen, DocumentType::receipt); }},
        {MainPage::CreditNotes, More, "assignment_return",
         [] { return AppLocalizations::of().navCreditNotes(); }, withReturns,
         [](DashboardScreen &screen) { return documents(screen, DocumentType::creditNote); }},
        {MainPage::DebitNotes, More, "note_add", [] { return AppLocalizations::of().navDebitNotes(); },
         withReturns, [](DashboardScreen &screen) { return documents(screen, DocumentType::debitNote); }},
        {MainPage::CashExchange, More, "currency_exchange",
         [] { return AppLocalizations::of().navServices(); },
         [](const FrameState &state) { return state.cashUpiExchangeEnabled; },
         [](DashboardScreen &screen) -> QWidget * { return new CashExchangeScreen(screen.state().user); }},
        {MainPage::PurchaseBills, More, "shopping_cart",
         [] { return AppLocalizations::of().navPurchaseBills(); }, withPurchases,
         [](DashboardScreen &screen) -> QWidget * {
             // This page gets the guard directly to register its question about unsaved work; the
             // editor receives it within its arguments.
             return new PurchaseBillManagementScreen(screen.state().user, &screen.leaveGuard());
         }},
        {MainPage::Suppliers, More, "local_shipping", [] { return AppLocalizations::of().navSuppliers(); },
         withPurchases,
         [](DashboardScreen &screen) -> QWidget * {
             return new SupplierManagementScreen(screen.state().user);
         }},
        {MainPage::Reports, More, "bar_chart", [] { return AppLocalizations::of().navReports(); },
         [](const FrameState &state) { return !state.reportsLocked(); },
         [](DashboardScreen &screen) -> QWidget * {
             // Taking the customer also clears it. After viewStatement() the reports open with
             // that key once, and the next time they are built it is empty.
             return new ReportsScreen(screen.state().user, screen.takeStatementCustomer());
         }},
        {MainPage::Settings, Main, "settings", [] { return AppLocalizations::of().navSettings(); }, always,
         buildSettings},
    };
    return pages;
}

// Searches by the number stored in the entry, not by position, so entries can be reordered freely.
// Numbers must be unique, as the first match wins. The result is null for an unknown number, which
// callers have to check.
const MainPage *findMainPage(int number) {
    for (const MainPage &page : mainPages())
        if (page.number == number)
            return &page;
    return nullptr;
}
