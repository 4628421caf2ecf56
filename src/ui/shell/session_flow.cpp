#include "ui/shell/session_flow.h"

#include "core/accounts/user_service.h"
#include "core/backups/legacy_data_migration.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/jobs/write_condition.h"
#include "documents/pdf_font_service.h"
#include "ui/editor/create_invoice_screen.h"
#include "ui/session/failed_start.h"
#include "ui/session/session.h"
#include "ui/settings/companies/company_management_screen.h"
#include "ui/settings/onboarding/onboarding_screen.h"
#include "ui/settings/settings_hub.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/splash_page.h"
#include "ui/shell/terms_page.h"
#include "ui/sign_in/login_screen.h"
#include "ui/sign_in/recovery/recovery_code_screen.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/overlay.h"
#include "ui/widgets/pages/page_stack.h"

#include <QTimer>

namespace {

/// Loading the fonts of PDFs waits until the first page has appeared.
constexpr int fontDelayMs = 2000;

struct Opened {
    CompanyState company;
    bool termsAccepted;
    QString importFailure;
};

} // namespace

SessionFlow::SessionFlow(PageStack &pages, std::chrono::milliseconds idleLimit)
    : QObject(&pages), m_pages(pages), m_watch(idleLimit) {
    Session &session = Session::instance();
    connect(&session, &Session::signedIn, this, &SessionFlow::navigateAfterAuth);
    connect(&session, &Session::watchStopped, &m_watch, &SessionManager::dispose);
    connect(&session, &Session::signedOut, this, &SessionFlow::endSession);
    connect(&session, &Session::companyChanged, this, &SessionFlow::endSession);
}

SessionFlow::~SessionFlow() {
    setWriteCondition({});
}

void SessionFlow::start() {
    m_pages.replaceAll([] { return new SplashPage; });
    openCompany();
}

void SessionFlow::openCompany() {
    changeFile(
        this,
        [](DatabaseHelper &helper) {
            const QString importFailure = openCompanyAtStart(helper);
            return Opened{readCompanyState(helper), TermsPage::areAccepted(), importFailure};
        },
        [this](const Opened &opened) {
            opened.company.apply(&m_pages);
            const auto goOn = [this, accepted = opened.termsAccepted] {
                if (accepted)
                    signIn();
                else
                    m_pages.replaceAll([this] { return new TermsPage([this] { signIn(); }); });
            };
            if (opened.importFailure.isEmpty())
                goOn();
            else
                tellFailedImport(m_pages.currentWidget(), opened.importFailure, goOn);
        },
        [this](const Failure &failure) {
            showFailedStart(m_pages.currentWidget(), failure, [this] { openCompany(); });
        });
}

void SessionFlow::signIn() {
    const auto companies = [] {
        return new CompanyManagementScreen(CompanyManagementScreen::WayBack::Arrow);
    };
    m_pages.replaceAll(
        [offered = std::make_shared<bool>(false), companies] { return new LoginScreen(offered, companies); });
}

void SessionFlow::navigateAfterAuth(QWidget *page, const User &user) {
    const auto enter = [this, page, user](const std::optional<SignInService::AccountWithCode> &offer) {
        if (!m_pages.shows(page))
            return;
        beginSession(user);
        if (offer)
            offerRecoveryCode(*offer);
        else
            openCompanyPages();
    };
    m_onboardingDue = false;
    ask(
        page, [](Database &db) { return SettingsService::getSetting(db, SettingKey::onboardingCompleted); },
        [this](bool completed) { m_onboardingDue = !completed; });
    change(
        page, [user](Database &db) { return SignInService::offerRecoveryCode(db, user); }, enter,
        [enter](const Failure &failure) {
            qWarning("No recovery code could be offered: %s", qPrintable(failure.text));
            enter(std::nullopt);
        });
}

void SessionFlow::beginSession(const User &user) {
    Session::instance().setUser(user);
    // The program may be open twice, and the account be deleted in the other window.
    setWriteCondition([id = user.id](Database &db) {
        if (!UserService::getUserById(db, id))
            throw Refusal(AppLocalizations::of().refusalUserDeleted());
    });
    m_watch.start([this] {
        if (auto *editor = m_pages.findChild<CreateInvoiceScreen *>())
            editor->keepAsDraft();
        endSession();
        AppError::showPlain(&m_pages, "Session expired due to inactivity.");
    });
    QTimer::singleShot(fontDelayMs, &m_pages, PdfFontService::warmUp);
}

void SessionFlow::offerRecoveryCode(const SignInService::AccountWithCode &account) {
    const auto decline = [this, id = account.user.id](QWidget *page) {
        change(
            page, [id](Database &db) { SignInService::declineRecoveryCode(db, id); },
            [this] { openCompanyPages(); }, [this](const Failure &) { openCompanyPages(); });
    };
    const RecoveryCodeScreen::Content content{.code = account.recoveryCode,
                                              .username = account.user.username,
                                              .company = account.company,
                                              .done = [this](QWidget *) { openCompanyPages(); },
                                              .later = decline};
    m_pages.replaceAll([content] { return new RecoveryCodeScreen(content); });
}

void SessionFlow::openCompanyPages() {
    if (!m_onboardingDue || !Session::instance().user().isAdmin())
        return openMainWindow();
    m_pages.replaceAll([this, place = std::make_shared<OnboardingPlace>()] {
        return new OnboardingScreen(place, [this] { openMainWindow(); });
    });
}

void SessionFlow::openMainWindow() {
    // These outlive the page: a change of language runs the builder again, which opens the same place.
    m_pages.replaceAll([page = std::make_shared<int>(-1), settings = std::make_shared<SettingsPlace>()] {
        return new DashboardScreen(page, settings);
    });
}

void SessionFlow::endSession() {
    m_watch.dispose();
    Overlay::dismissAll(&m_pages);
    while (QWidget *popup = QApplication::activePopupWidget())
        popup->close();
    MessageBars::of(&m_pages).clear();
    Session::instance().setUser({});
    setWriteCondition({});
    signIn();
}
