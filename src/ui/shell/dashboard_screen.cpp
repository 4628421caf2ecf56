/*
 * Runs the frame of a signed-in user: a sidebar and a stacked layout with the open page. A wish to
 * go elsewhere passes leave(), which asks m_guard about unsaved work, and then showPage(), which
 * builds the new page from the table of main pages and drops the old one. The user and switches in
 * m_state decide which pages are available; they come from the session, the state cells and the
 * database. The editor takes its input from m_editor, so setEditor() has to run before that page
 * is shown.
 */
#include "ui/shell/dashboard_screen.h"

#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/records/document_type.h"
#include "ui/dialogs/help_search_dialog.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/session/company_change.h"
#include "ui/session/session.h"
#include "ui/session/state/state_cells.h"
#include "ui/settings/companies/company_management_screen.h"
#include "ui/settings/settings_hub.h"
#include "ui/shell/main_pages.h"
#include "ui/shell/sidebar.h"
#include "ui/sign_in/my_account_dialog.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/pages/page_stack.h"

#include <QShortcut>
#include <QStackedLayout>

namespace {

struct Switches {
    bool reportsAdminOnly;
    bool purchaseBillsAndSuppliersAdminOnly;
    bool returnsEnabled;
    bool cashUpiExchangeEnabled;
};

constexpr int narrowBelow = 800;

Switches readSwitchesOf(Database &db) {
    return {SettingsService::getSetting(db, SettingKey::reportsAdminOnly),
            SettingsService::getSetting(db, SettingKey::purchaseBillsAndSuppliersAdminOnly),
            SettingsService::getSetting(db, SettingKey::returnsEnabled),
            SettingsService::getSetting(db, SettingKey::cashUpiExchangeEnabled)};
}

} // namespace

// `page` must not be null, as it is read without a check. Without `settings` the screen makes a
// place of its own, so m_settings can be dereferenced everywhere.
DashboardScreen::DashboardScreen(std::shared_ptr<int> page, std::shared_ptr<SettingsPlace> settings)
    : m_page(std::move(page)),
      m_settings(settings ? std::move(settings) : std::make_shared<SettingsPlace>()),
      m_sidebar(new Sidebar),
      m_host(new QStackedLayout),
      m_newInvoice(new QShortcut(QKeySequence("Ctrl+Q"), this)) {
    QHBoxLayout *layout = columnsIn(this, 0);
    layout->addWidget(m_sidebar);
    layout->addLayout(m_host, 1);

    connect(m_sidebar, &Sidebar::pageChosen, this, &DashboardScreen::selectTab);
    connect(m_sidebar, &Sidebar::accountRequested, this, [this] { showMyAccountDialog(this); });
    connect(m_sidebar, &Sidebar::supportRequested, this, [this] { showHelpSearchDialog(this); });
    connect(m_sidebar, &Sidebar::signOutRequested, this,
            [this] { leave([] { Session::instance().signOut(); }); });
    connect(m_sidebar, &Sidebar::companyChosen, this, [this](const CompanyEntry &company) {
        if (!company.active)
            leave([this, company] { askCompanyChange(this, company.id, company.name); });
    });
    // Opening another company there ends this session, so ask about unsaved work first.
    connect(m_sidebar, &Sidebar::companiesRequested, this, [this] { leave([this] { manageCompanies(); }); });
    connect(m_newInvoice, &QShortcut::activated, this,
            [this] { createDocumentOfType(DocumentType::invoice); });

    m_state.user = Session::instance().user();
    // Ties one field of m_state to its cell: each change is stored and the sidebar is drawn from
    // the whole state again.
    const auto follow = [this](Cell<bool> &cell, bool FrameState::*member) {
        cell.follow(this, [this, member](bool on) {
            m_state.*member = on;
            m_sidebar->showState(m_state);
        });
    };
    StateCells &cells = stateCells();
    follow(cells.enablePurchaseBillsAndSuppliersProvider, &FrameState::enablePurchaseBillsAndSuppliers);
    follow(cells.returnsEnabledProvider, &FrameState::returnsEnabled);
    follow(cells.cashUpiExchangeEnabledProvider, &FrameState::cashUpiExchangeEnabled);

    connect(&Session::instance(), &Session::userChanged, this, [this](const User &user) {
        // Compares with the former user, so it has to come before m_state.user is overwritten. A
        // user with an empty id doesn't count as demoted.
        const bool demoted = !user.id.isEmpty() && m_state.user.isAdmin() && !user.isAdmin();
        m_state.user = user;
        m_sidebar->showState(m_state);
        // The editor may hold unsaved work, and shows nothing that only administrators may see.
        if (demoted && *m_page != MainPage::Editor)
            showPage(*m_page);
    });

    // The first page may be the editor, which is built from m_editor. setEditor() copies
    // m_state.user, so the user has to be known by now.
    setEditor({});
    readSwitches();
    readCompanies();
    showPage(*m_page >= 0 ? *m_page : MainPage::Dashboard);
}

void DashboardScreen::showEvent(QShowEvent *event) {
    // In the constructor the screen has no parent yet, so it registers with its stack here. The
    // stack then asks the same guard as leave().
    PageStack::of(this).setLeaveQuestion(this, [this](LeaveGuard::Answer answer) { m_guard.ask(answer); });
    QWidget::showEvent(event);
}

// Collapses the sidebar in a narrow window, to leave room for the page. The user can still open it.
void DashboardScreen::resizeEvent(QResizeEvent *event) {
    QWidget::resizeEvent(event);
    // Acts only when the width crosses the limit. Going from 900 to 799 collapses the sidebar, and
    // from 799 to 700 changes nothing, so a sidebar the user has opened again stays open. Exactly
    // 800 still counts as wide.
    if (const bool narrow = width() < narrowBelow; narrow != m_narrow) {
        m_narrow = narrow;
        m_sidebar->setCollapsed(narrow);
    }
}

// Choosing the open page again doesn't build it anew; only an editor is told, through
// leaveStored(). The cast gives null for other pages and for the notice that stands in for a
// locked one.
void DashboardScreen::selectTab(int number) {
    if (number == *m_page) {
        if (auto *editor = qobject_cast<CreateInvoiceScreen *>(m_host->currentWidget()))
            editor->leaveStored();
        return;
    }
    // Showing the editor directly would reuse the arguments of the last document. This way it
    // starts with a new invoice, and openEditor() asks about unsaved work.
    if (number == MainPage::Editor)
        return createDocumentOfType(DocumentType::invoice);
    leave([this, number] { showPage(number); });
}

void DashboardScreen::editInvoice(const Invoice &document) {
    openEditor({.invoice = document});
}

void DashboardScreen::cloneInvoice(const Invoice &document, const QString &type) {
    openEditor({.cloneFrom = document, .cloneAsType = type});
}

void DashboardScreen::createDocumentOfType(const QString &type, bool quickBill) {
    openEditor({.initialType = type, .quickBill = quickBill});
}

// Like cloneInvoice() with the invoice type, but the quotation's id goes along, which sets a
// conversion apart from a plain copy.
void DashboardScreen::convertQuotationToInvoice(const Invoice &quotation) {
    openEditor({.cloneFrom = quotation,
                .cloneAsType = DocumentType::invoice,
                .convertingQuotationId = quotation.id});
}

void DashboardScreen::viewStatement(const QString &customerKey) {
    leave([this, customerKey] {
        // Stored only once the page may be left. If the user stays, no customer is left behind for
        // a later visit to the reports.
        m_statementCustomer = customerKey;
        showPage(MainPage::Reports);
    });
}

void DashboardScreen::openEditor(EditorArguments arguments) {
    // `mutable` lets the captured arguments be moved on; in a constant lambda std::move would copy
    // them. m_editor stays as it is until the user agrees to leave.
    leave([this, arguments = std::move(arguments)]() mutable {
        setEditor(std::move(arguments));
        showPage(MainPage::Editor);
    });
}

// Completes the caller's arguments with the current user, the guard and the way to a next
// document. That next one keeps only the quick bill choice: a clone or an edited invoice is
// followed by an empty document. It is shown without asking the guard.
void DashboardScreen::setEditor(EditorArguments arguments) {
    arguments.currentUser = m_state.user;
    arguments.guard = &m_guard;
    arguments.onCreateNewInvoice = [this, quickBill = arguments.quickBill] {
        setEditor({.quickBill = quickBill});
        showPage(MainPage::Editor);
    };
    m_editor = std::move(arguments);
}

void DashboardScreen::leave(std::function<void()> goOn) {
    // The answer may come after this screen is gone. The steps passed in hold a bare `this`, so
    // they may run only while the pointer is still set.
    m_guard.ask([here = QPointer(this), goOn = std::move(goOn)](bool mayLeave) {
        if (mayLeave && here)
            goOn();
    });
}

void DashboardScreen::showPage(int number) {
    // The program may be open twice, and rights be changed in the other window.
    if (m_host->currentWidget()) {
        // The constructor's own call finds no page yet and skips this, having just taken the user
        // and read the switches itself.
        Session::instance().refreshUser();
        readSwitches();
    }
    // m_page still names the page being left, so this catches changes made to the companies in the
    // settings.
    if (*m_page == MainPage::Settings)
        readCompanies();
    if (number != MainPage::Settings)
        *m_settings = {};
    *m_page = number;
    // The editor has the same shortcut, and Qt runs neither of two that are enabled.
    m_newInvoice->setEnabled(number != MainPage::Editor);

    const MainPage *page = findMainPage(number);
    QWidget *shown = nullptr;
    // An unknown number and a page the user has no right to both end in the notice. Reports, for
    // example, are locked for a user who isn't an administrator while reportsAdminOnly is on.
    if (!page || !page->available(m_state))
        shown = new Notice({"lock", AppLocalizations::of().dashboardUnknownTabLabel()});
    else
        shown = buildPage([this, page] { return page->build(*this); });

    QWidget *old = m_host->currentWidget();
    // Park the focus: Qt would give it to the first entry of the sidebar, which would scroll there.
    m_sidebar->setFocus();
    m_host->addWidget(shown);
    m_host->setCurrentWidget(shown);
    setFocusProxy(shown);
    if (old) {
        m_host->removeWidget(old);
        old->hide();
        // The old page may be what called this, as when the editor goes on to a new invoice.
        // Deleting it at once would destroy an object whose code is still running.
        old->deleteLater();
    }
    m_sidebar->markPage(number);
    focusPage(shown);
}

void DashboardScreen::readSwitches() {
    ask(this, &readSwitchesOf, [this](const Switches &switches) {
        // These two reach m_state through their cells, which the constructor follows. The two
        // admin switches are stored directly below.
        stateCells().returnsEnabledProvider.set(switches.returnsEnabled);
        stateCells().cashUpiExchangeEnabledProvider.set(switches.cashUpiExchangeEnabled);
        const FrameState before = m_state;
        m_state.reportsAdminOnly = switches.reportsAdminOnly;
        m_state.purchaseBillsAndSuppliersAdminOnly = switches.purchaseBillsAndSuppliersAdminOnly;
        // showPage() reads the switches again, so a rebuild from here leads back to this point. An
        // unchanged state ends the round.
        if (m_state == before)
            return;
        m_sidebar->showState(m_state);
        if (const MainPage *page = findMainPage(*m_page); page && !page->available(m_state))
            showPage(*m_page);
    });
}

void DashboardScreen::manageCompanies() {
    // The companies page lies on the stack above this screen, which stays alive beneath with its
    // open page. The pointer guards against a screen that has gone in the meantime.
    PageStack::of(this).push([here = QPointer(this)] {
        return new CompanyManagementScreen(CompanyManagementScreen::WayBack::Arrow, [here] {
            if (!here)
                return;
            here->readCompanies();
            // Beneath, these two still have the former name and would store it again.
            auto *settings = qobject_cast<SettingsHub *>(here->m_host->currentWidget());
            for (const SettingsSection section : {SettingsSection::Company, SettingsSection::Companies})
                if (settings && settings->place()->section == section)
                    settings->open(section);
        });
    });
}

void DashboardScreen::readCompanies() {
    ask(
        this,
        [](Database &db) {
            const QString active = CompanyRegistryService::getOpenCompanyId(db);
            QList<CompanyEntry> entries;
            // The entry marked active is the open company; the handler of companyChosen ignores a
            // click on it.
            for (const CompanyProfile &company : CompanyRegistryService::listCompanies(db))
                entries.append({company.id, company.name, company.id == active});
            return entries;
        },
        [this](const QList<CompanyEntry> &companies) { m_sidebar->showCompanies(companies); });
}
