/*
 * Builds windows around a stack of pages and brings them to the moment worth a picture.
 * windowWith() makes the window, mainWindowOn() puts the dashboard into it for a signed-in
 * administrator, and then() postpones work until events are processed. settle() processes those
 * events, so it has to run before the postponed work can be seen.
 */
#include "frame.h"

#include "core/storage/jobs/ask.h"
#include "ui/dialogs/legal_document_screen.h"
#include "ui/session/session.h"
#include "ui/shell/dashboard_screen.h"
#include "ui/shell/sidebar.h"
#include "ui/shell/splash_page.h"
#include "ui/shell/terms_page.h"
#include "ui/widgets/overlays/app_error.h"

#include <QTimer>

// Needs 20 passes in a row with no database job open. A job found open after pass 7 sets the count
// back to 0, so this does not return while jobs keep coming.
void settle() {
    // A new size goes up one level of widgets at a time, also after the last answer.
    for (int level = 0; level < 20; level = DatabaseJobs::idle() ? level + 1 : 0)
        QCoreApplication::processEvents();
    // Outside an event loop nobody else does.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

// Returns before `work` has run. The window is also the context of the timer, so nothing is called
// if it is deleted first.
QWidget *then(QWidget *window, std::function<void(QWidget &)> work) {
    QTimer::singleShot(0, window, [window, work = std::move(work)] { work(*window); });
    return window;
}

QWidget *windowWith(PageStack::Builder page) {
    auto *window = new QWidget;
    auto *layout = new QVBoxLayout(window);
    layout->setContentsMargins(0, 0, 0, 0);
    auto *pages = new PageStack;
    layout->addWidget(pages);
    pages->push(std::move(page));
    return window;
}

QWidget *mainWindowOn(int page) {
    // The session is shared by the whole process, so this user stays set afterwards.
    Session::instance().setUser({.id = "1", .username = "Asha Patel", .userType = "admin"});
    return windowWith([page] { return new DashboardScreen(std::make_shared<int>(page)); });
}

QWidget *splashPicture() {
    return windowWith([] { return new SplashPage; });
}

QWidget *termsPicture() {
    return windowWith([] { return new TermsPage([] {}); });
}

QWidget *legalTextPicture() {
    return then(termsPicture(), [](QWidget &window) {
        LegalDocumentScreen::open(window.findChild<PageStack *>()->currentWidget(), "THIRD_PARTY_NOTICES.md",
                                  AppLocalizations::of().aboutOpenSourceLicensesTitle());
    });
}

QWidget *collapsedSidebarPicture() {
    return then(mainWindowOn(-1), [](QWidget &window) { window.findChild<Sidebar *>()->setCollapsed(true); });
}

QWidget *companyMenuPicture() {
    return then(mainWindowOn(-1), [](QWidget &window) {
        auto *sidebar = window.findChild<Sidebar *>();
        // The companies have to be there before the menu opens.
        sidebar->showCompanies(
            {{"1", "Patel Home Store", true}, {"2", "Shah & Sons Electric Works and Repairs"}});
        sidebar->openCompanyMenu();
    });
}

QWidget *messageBarsPicture() {
    return then(mainWindowOn(-1), [](QWidget &window) {
        AppError::showSuccess(&window, "Invoice #412 created successfully");
        AppError::show(&window, "The payment could not be recorded: database or disk is full");
        AppError::showPlain(&window, "Copied to the clipboard");
    });
}

QWidget *confirmPicture() {
    return then(mainWindowOn(-1), [](QWidget &window) {
        // The action is empty, so confirming deletes nothing.
        AppError::confirm(window.findChild<PageStack *>()->currentWidget(),
                          {"Delete Customer", "Are you sure you want to delete \"Shah & Sons\"?"}, [] {});
    });
}
