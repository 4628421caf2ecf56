/*
 * Builds the pictures of what surrounds the pages: the splash and terms pages, the legal text, the
 * sidebar, message bars and a confirmation. Each function returns a window, either one made around
 * a single page or the main window on the dashboard, and `after` attaches the step that brings it
 * into the wanted state. The sample company isn't filled here, since the names and messages are
 * given directly.
 */
#include "steps.h"
#include "ui/dialogs/legal_document_screen.h"
#include "ui/shell/sidebar.h"
#include "ui/shell/splash_page.h"
#include "ui/shell/terms_page.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

QWidget *splash() {
    return windowWith([] { return new SplashPage; });
}

// The callback is empty, so accepting the terms leads nowhere.
QWidget *terms() {
    return windowWith([] { return new TermsPage([] {}); });
}

// Opens the text above the terms page, reusing the window from `terms`.
QWidget *notices() {
    return after(terms(), [](QWidget &window) {
        LegalDocumentScreen::open(pageIn(window), "THIRD_PARTY_NOTICES.md",
                                  Texts::of().aboutOpenSourceLicensesTitle());
    });
}

QWidget *collapsedSidebar() {
    return after(mainWindowOn(MainPage::Dashboard),
                 [](QWidget &window) { window.findChild<Sidebar *>()->setCollapsed(true); });
}

QWidget *companyMenu() {
    return after(mainWindowOn(MainPage::Dashboard), [](QWidget &window) {
        auto *sidebar = window.findChild<Sidebar *>();
        // The companies are handed over before the menu is opened, so that it has them to list.
        // The first carries the extra flag, and the second has a long name that tests the width.
        sidebar->showCompanies(
            {{"1", "Patel Home Store", true}, {"2", "Shah & Sons Electric Works and Repairs"}});
        sidebar->openCompanyMenu();
    });
}

QWidget *messageBars() {
    // The three kinds of message are raised in one step on the same window, so they can be seen
    // together.
    return after(mainWindowOn(MainPage::Dashboard), [](QWidget &window) {
        AppError::showSuccess(&window, "Invoice #412 created successfully");
        AppError::show(&window, "The payment could not be recorded: database or disk is full");
        AppError::showPlain(&window, "Copied to the clipboard");
    });
}

QWidget *confirm() {
    return after(mainWindowOn(MainPage::Dashboard), [](QWidget &window) {
        // Confirming would do nothing, as the action passed along is empty.
        AppError::confirm(pageIn(window),
                          {"Delete Customer", "Are you sure you want to delete \"Shah & Sons\"?"}, [] {});
    });
}

} // namespace

QList<Picture> framePictures() {
    return {
        {"splash", splash, laptop, true},
        {"terms", terms, laptop, true},
        {"legal-text", notices},
        {"main-window", [] { return mainWindowOn(MainPage::Dashboard); }, laptop, true},
        {"collapsed-sidebar", collapsedSidebar, laptop, true},
        {"company-menu", companyMenu},
        {"message-bars", messageBars, laptop, true},
        {"confirm", confirm, laptop, true},
    };
}
