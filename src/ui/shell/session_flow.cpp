#include "ui/shell/session_flow.h"

#include "core/storage/company_registry_service.h"
#include "core/storage/preferences.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/sign_in_stand_in.h"
#include "ui/shell/splash_page.h"
#include "ui/shell/terms_page.h"
#include "ui/widgets/app_error.h"
#include "ui/widgets/dialog_frame.h"
#include "ui/widgets/label.h"
#include "ui/widgets/page_stack.h"
#include "ui/widgets/session.h"

namespace {

struct Opened {
    CompanyState company;
    bool termsAccepted;
};

/// A company that can be opened can be signed in to, whatever is wrong with its settings.
CompanyState readCompanyState(DatabaseHelper &helper) {
    try {
        return CompanyState::read(helper.database());
    } catch (const std::exception &error) {
        qWarning("The company's settings could not be read: %s", error.what());
        return {};
    }
}

} // namespace

SessionFlow::SessionFlow(PageStack &pages) : QObject(&pages), m_pages(pages) {
    Session &session = Session::instance();
    connect(&session, &Session::signedIn, this,
            [this](QWidget *, const User &user) { navigateAfterAuth(user); });
    connect(&session, &Session::signedOut, this, [this] {
        endSession();
        signIn();
    });
    connect(&session, &Session::companyChanged, this, [this] {
        endSession();
        signIn();
    });
}

void SessionFlow::start() {
    m_pages.replaceAll([] { return new SplashPage; });
    openCompany();
}

void SessionFlow::openCompany() {
    changeFile(
        this,
        [](DatabaseHelper &helper) {
            CompanyRegistryService::openActiveCompany(helper);
            return Opened{readCompanyState(helper), TermsPage::areAccepted()};
        },
        [this](const Opened &opened) {
            opened.company.apply(&m_pages);
            if (opened.termsAccepted)
                signIn();
            else
                m_pages.replaceAll([this] { return new TermsPage([this] { signIn(); }); });
        },
        [this](const Failure &failure) { showFailedStart(failure); });
}

void SessionFlow::showFailedStart(const Failure &failure) {
    auto *dialog = new DialogFrame(m_pages.currentWidget(), "Initialization Error");
    dialog->setIcon("error_outline", Tone::Red);
    dialog->setClosesOnEscape(false);
    dialog->content()->addWidget((new Label(failure.text, Text::Control))->wrapped());
    dialog->addButton(Button::Kind::Filled, AppLocalizations::of().actionRetry(), [this, dialog] {
        dialog->close();
        openCompany();
    });
    dialog->open();
}

void SessionFlow::signIn() {
    m_pages.replaceAll([] { return new SignInStandIn; });
}

void SessionFlow::navigateAfterAuth(const User &user) {
    Session::instance().setUser(user);
    // The page that is open survives a change of language.
    m_pages.replaceAll([page = std::make_shared<int>(-1)] { return new DashboardScreen(page); });
    m_watch.start([this] {
        endSession();
        signIn();
        AppError::showPlain(&m_pages, "Session expired due to inactivity.");
    });
}

void SessionFlow::endSession() {
    m_watch.dispose();
    Overlay::dismissAll(&m_pages);
    while (QWidget *popup = QApplication::activePopupWidget())
        popup->close();
    MessageBars::of(&m_pages).clear();
    Session::instance().setUser({});
}

void askCompanyChange(QWidget *widget, const QString &id, const QString &name) {
    const AppLocalizations &texts = AppLocalizations::of();
    const AppError::Question question{.title = texts.companyMgmtSwitchConfirmTitle(),
                                      .message = texts.companyMgmtSwitchConfirmBody(name),
                                      .confirmLabel = texts.companyMgmtSwitchButton(),
                                      .tone = Tone::Blue,
                                      .cancelLabel = texts.actionCancel()};
    AppError::confirm(widget, question, [id, pages = &PageStack::of(widget)] {
        changeFile(
            pages,
            [id](DatabaseHelper &helper) {
                CompanyRegistryService::switchToCompany(helper, id);
                return readCompanyState(helper);
            },
            [pages](const CompanyState &company) {
                // First the sign-in page, so that nothing of the old company is built again.
                Session::instance().returnToLoginAfterCompanyChange();
                company.apply(pages);
            },
            [pages](const Failure &failure) {
                const AppLocalizations &texts = AppLocalizations::of();
                AppError::tell(pages->currentWidget(), texts.commonErrorTitle(),
                               texts.companyMgmtSwitchErrorMessage(failure.text));
            });
    });
}
