/*
 * Runs every action that the tables of the program offer and expects each to have a visible or
 * stored effect. places() lists where tables are found, and one test is made for each place. A
 * test opens its place, collects the distinct pairs of table and action, and follows them one by
 * one, opening the place again whenever an action has changed what is offered. A last test
 * compares the actions found on documents with the list of all that exist.
 */
#include "core/accounts/user_service.h"
#include "core/backups/backup_manager.h"
#include "core/cash_desk/cash_ledger_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/purchases/supplier_service.h"
#include "core/sales/invoice_number_service.h"
#include "core/text/app_date.h"
#include "sample_company.h"
#include "support/program_test.h"
#include "ui/dashboard/dashboard_layouts.h"
#include "ui/invoices/actions/document_actions.h"
#include "ui/shell/main_pages.h"

namespace {

using TextOf = QString (AppLocalizations::*)() const;

/// Where tables offer something to do with their rows: a page, and what a user presses there.
struct Place {
    std::string name;
    MainPage::Number page;
    TextOf button = nullptr;
    TextOf menuEntry = nullptr;

    /// For the list of all tests.
    friend void PrintTo(const Place &place, std::ostream *out) { *out << place.name; }
};

/// A table by its name, and one thing that it has for its rows.
using Entry = std::pair<QString, QString>;

/// Also what no row offers now.
struct AllEntries : TableView {
    // The derived struct is there only to reach a protected member: a pointer to it, taken through
    // AllEntries, can be applied to any TableView. No AllEntries object is ever made.
    static QStringList of(const TableView &table, int row) {
        QStringList texts;
        const Actions &actions = table.*(&AllEntries::m_actions);
        // Either function may be unset, which counts as no actions. Texts can come twice;
        // entries() removes the repeats.
        for (const auto &part : {actions.buttons, actions.menu})
            for (const RowAction &action : part ? part(row) : QList<RowAction>())
                texts.append(action.text);
        for (const RowAction &action : table.allActions(row))
            texts.append(action.text);
        return texts;
    }
};

// Called while the tests are being listed, before any fixture exists. This is why it holds
// pointers to the text functions, which open() calls later.
QList<Place> places() {
    const TextOf trash = &AppLocalizations::invoiceMgmtTrashLabel<>;
    QList<Place> all{{"Invoices", MainPage::Invoices},
                     {"Quotations", MainPage::Quotations},
                     {"Receipts", MainPage::Receipts},
                     {"CreditNotes", MainPage::CreditNotes},
                     {"DebitNotes", MainPage::DebitNotes},
                     {"Customers", MainPage::Customers},
                     {"Products", MainPage::Products},
                     {"PurchaseBills", MainPage::PurchaseBills},
                     {"Suppliers", MainPage::Suppliers},
                     {"CashDesk", MainPage::CashExchange},
                     {"Users", MainPage::Settings, &AppLocalizations::settingsNavUsersLabel<>},
                     {"Backups", MainPage::Settings, &AppLocalizations::settingsNavBackupLabel<>},
                     {"TrashOfDocuments", MainPage::Invoices, trash},
                     {"TrashOfPurchaseBills", MainPage::PurchaseBills, trash},
                     {"TrashOfSuppliers", MainPage::Suppliers, trash}};
    // The layout's name becomes part of a test name, so it must be unique and consist of letters,
    // digits and underscores.
    for (const DashboardLayout &layout : dashboardLayouts())
        all.append({std::string("Dashboard_") + layout.name, MainPage::Dashboard,
                    &AppLocalizations::dashboardLayoutTooltip<>, layout.title});
    return all;
}

/// A shop with records of all kinds, and its owner in the main window.
class RowActionsTest : public ProgramTest, public testing::WithParamInterface<Place> {
protected:
    // Must not use GetParam(), as the test at the end of the file runs on this fixture without a
    // parameter.
    RowActionsTest() {
        changeFile(
            &page, [](DatabaseHelper &helper) { fill(helper); }, [] {}, unexpected);
        settle();
        start();
        const User owner =
            inDatabase([](Database &db) { return *UserService::getUserByUsername(db, "owner"); });
        Session::instance().navigateAfterAuth(pages.currentWidget(), owner);
        finish();
        press("Later");
    }

    static void fill(DatabaseHelper &helper) {
        Database &db = helper.database();
        fillSampleCompany(db, {.documents = 120, .now = AppDate::now()});
        UserService::claimAccount(db, "owner", "tea at four");
        UserService::insertUser(db, {.id = "clerk", .username = "clerk", .userType = "user"});
        InvoiceNumberService::setAccess(db, CustomNumberAccess::admins);
        // One bill and one supplier go to the trash, so that the trash lists have rows. The sample
        // company must contain both, since the results are dereferenced.
        PurchaseBillService::softDeletePurchaseBill(
            db, *db.value<QString>("SELECT id FROM purchase_bills WHERE is_draft = 0"));
        SupplierService::softDeleteSupplier(db, *db.value<QString>("SELECT id FROM suppliers"));
        const QString owner = "user-001";
        const CashLedgerEntry entry = CashLedgerService::addExchange(
            db, owner, CashLedgerService::buildExchange(true, 500, 10, CashAccount::cash));
        CashLedgerEntry edited = entry;
        edited.notes = "For Asha";
        CashLedgerService::updateEntry(db, owner, entry, edited);
        // Gives the list of backups a row. This is also why fill() needs the helper and not just
        // the database.
        BackupManager::createBackup(helper, CompanyRegistryService::getOpenCompanyId(db), "Shop",
                                    BackupType::database);
    }

    /// Anew, whatever is open now.
    void open(const Place &place) {
        Overlay::dismissAll(&page);
        // Takes away the question about unsaved work, which could otherwise hold up the change of
        // page.
        mainWindow()->leaveGuard().set(nullptr, {});
        // Another page comes first, because selecting the page that is already open need not build
        // it again. Settings serves for this, except when it is the goal itself.
        mainWindow()->selectTab(place.page == MainPage::Settings ? MainPage::Suppliers : MainPage::Settings);
        mainWindow()->selectTab(place.page);
        finish();
        const AppLocalizations &texts = AppLocalizations::of();
        // A place with a menu entry must also name the button that opens the menu.
        if (place.menuEntry)
            fromMenu((texts.*place.button)(), (texts.*place.menuEntry)());
        else if (place.button)
            press((texts.*place.button)());
    }

    /// In the dialog, or on the page.
    QList<TableView *> tables() const {
        const QWidget *dialog = Overlay::top(&page);
        QList<TableView *> shown = (dialog ? dialog : &page)->findChildren<TableView *>();
        // Tables that are hidden remain in the widget tree and would be found too.
        shown.removeIf([](const TableView *table) { return !table->isVisible(); });
        return shown;
    }

    // Lists each pair once, in the order of first appearance, so two results can be compared to
    // see whether the place has changed.
    QList<Entry> entries() const {
        QList<Entry> all;
        for (const TableView *table : tables())
            for (int row = 0; row < table->rowCount(); ++row)
                for (const QString &text : AllEntries::of(*table, row))
                    if (const Entry entry(table->accessibleName(), text); !all.contains(entry))
                        all.append(entry);
        return all;
    }

    // SQLite counts the rows changed since the connection was opened. Only the difference between
    // two calls says anything.
    qint64 changesStored() {
        return inDatabase([](Database &db) { return *db.value<qint64>("SELECT total_changes()"); });
    }

    /// In the first row that offers it.
    void follow(const Entry &entry) {
        // The action may delete the table, and the pointer then becomes null instead of dangling.
        for (const QPointer<TableView> table : tables())
            for (int row = 0; row < table->rowCount(); ++row)
                for (const RowAction &action : table->allActions(row))
                    if (Entry(table->accessibleName(), action.text) == entry && action.run) {
                        // Drops earlier messages, so that one found below comes from this action.
                        messages();
                        const QWidget *dialog = Overlay::top(&page);
                        const auto before = std::tuple(platform.asked, changesStored());
                        runRowAction(*table, row, action.text);
                        finish();
                        // Any one of these is enough: the table is gone or hidden, another dialog
                        // is on top or the old one has closed, a message came, the platform was
                        // asked for something, or rows were changed.
                        EXPECT_TRUE(!table || !table->isVisible() || Overlay::top(&page) != dialog ||
                                    !messages().isEmpty() ||
                                    std::tuple(platform.asked, changesStored()) != before)
                            << "nothing follows";
                        // The lists being walked may be out of date after the action, so the loops
                        // must not go on.
                        return;
                    }
        ADD_FAILURE() << "no row offers it";
    }
};

TEST_P(RowActionsTest, SomethingFollowsEach) {
    open(GetParam());
    const QList<Entry> all = entries();
    EXPECT_FALSE(all.isEmpty());
    for (const Entry &entry : all) {
        SCOPED_TRACE(qPrintable(entry.first + ": " + entry.second));
        Overlay::dismissAll(&page);
        // Dismissing also closes a dialog that belongs to the place, such as a trash list, and an
        // action may have removed a row. In both cases the place is opened afresh.
        if (entries() != all)
            open(GetParam());
        follow(entry);
    }
}

INSTANTIATE_TEST_SUITE_P(Of, RowActionsTest, testing::ValuesIn(places()),
                         [](const auto &place) { return place.param.name; });

/// The lists leave out what none of their documents offers.
TEST_F(RowActionsTest, EveryActionOnDocumentsIsOfferedSomewhere) {
    QStringList offered;
    for (const auto number : {MainPage::Invoices, MainPage::Quotations, MainPage::Receipts,
                              MainPage::CreditNotes, MainPage::DebitNotes}) {
        open({{}, number});
        for (const Entry &entry : entries())
            offered.append(entry.second);
    }
    for (const ListActionEntry &entry : listActions()) {
        const QString label = entry.label(AppLocalizations::of(), {.returnsEnabled = true});
        EXPECT_TRUE(offered.contains(label)) << qPrintable(label);
    }
}

} // namespace
