/*
 * Lets the user pick a company and sign in by password or PIN, and leads to the pages for a first
 * account, a forgotten password and the companies. Each time the page is shown, load() fetches the
 * choices and showChoices() adapts the card to them. m_guard is shared by the sign-in and the
 * change of company: an action starts only if it gets a token, and the guard stays active while a
 * copy of that token is kept. A successful sign-in ends in enter(), which opens the session or
 * first demands a new password.
 */
#include "ui/sign_in/login_screen.h"

#include "core/accounts/user_service.h"
#include "core/text/maker.h"
#include "platform/platform.h"
#include "ui/dialogs/help_search_dialog.h"
#include "ui/dialogs/legal_document_screen.h"
#include "ui/session/contact.h"
#include "ui/session/failed_start.h"
#include "ui/session/session.h"
#include "ui/session/state/company_state.h"
#include "ui/sign_in/change_password_screen.h"
#include "ui/sign_in/create_account_screen.h"
#include "ui/sign_in/pin/pin_dialogs.h"
#include "ui/sign_in/pin/quick_sign_in.h"
#include "ui/sign_in/recovery/forgot_password_screen.h"
#include "ui/theme/brand.h"
#include "ui/widgets/cards/inset_box.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/link.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/password_field.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/overlay.h"
#include "ui/widgets/pages/loaded_view.h"
#include "ui/widgets/pages/page_stack.h"

#include <QShowEvent>

namespace {

constexpr int cardWidth = 420;
/// In milliseconds. The card stays hidden this long while it loads, so that it doesn't change under the
/// mouse.
constexpr int patience = 150;

} // namespace

LoginScreen::LoginScreen(std::shared_ptr<bool> firstAccountOffered, std::function<QWidget *()> companiesPage)
    : CardPage(cardWidth), m_firstAccountOffered(std::move(firstAccountOffered)) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_setupCard = makeSetupCard();
    m_company = new DropDown(texts.loginCompanyLabel());
    m_company->setIcon("business");
    m_company->hide();
    connect(m_company, &DropDown::chosen, this, [this](const QVariant &id) { changeCompany(id.toString()); });

    card()->setSpacing(Gap::cards);
    card()->addWidget(new BrandLockup, 0, Qt::AlignHCenter);
    card()->addWidget(m_setupCard);
    card()->addWidget(m_company);
    // Only the fields and login buttons are inside the LoadedView. The company list above and the
    // links below are outside it, so they stay within reach if loading fails.
    card()->addWidget(new LoadedView(&m_loader, makeContent(), texts.authSomethingWentWrong()));
    card()->addWidget(makeFoot());
    m_gear = new Button(Button::Kind::Icon, texts.loginCompanyGearTooltip(), "settings", this);
    connect(m_gear, &Button::clicked, this, [this, companiesPage] { openCompanyManagement(companiesPage); });

    // The widget that holds the card's layout. The gear belongs to the page itself and isn't
    // hidden with it.
    QWidget *shown = card()->parentWidget();
    shown->hide();
    // Whichever comes first shows the card: after a load of 40 ms it appears at 40 ms, during one
    // of 400 ms already at 150 ms. As `shown` is the context object, the timer does nothing once
    // that widget is gone.
    QTimer::singleShot(patience, shown, &QWidget::show);
    connect(&m_loader, &Loader::stateChanged, shown, [this, shown](Loader::State state) {
        if (state == Loader::State::Loading)
            return;
        // Reached after success and failure alike, so that a failed load doesn't leave the page
        // locked after a change of company.
        m_companyChange.reset();
        shown->show();
    });
}

QWidget *LoginScreen::makeSetupCard() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *box = new InsetBox(InsetBox::Look::Tinted);
    auto *rows = new QVBoxLayout(box);
    rows->setContentsMargins(Gap::cards, Gap::cards, Gap::cards, Gap::cards);
    rows->setSpacing(Gap::tight);
    rows->addWidget((new Label(texts.loginSetupTitle(), Text::Heading, Weight::Bold))->wrapped());
    rows->addWidget(Label::muted(texts.loginSetupBody())->wrapped());
    rows->addSpacing(Gap::inner);
    auto *button = wideButton(Button::Kind::Filled, texts.createAccountTitle(), "person_add");
    connect(button, &Button::clicked, this, &LoginScreen::openCreateAccount);
    rows->addWidget(button);
    // When the page's focus proxy is this box, the focus is passed on to the button.
    box->setFocusProxy(button);
    // Stays hidden until showChoices() knows whether a first account is needed.
    box->hide();
    return box;
}

// Creates the fields and both login buttons that showChoices() and login() use, so it has to run
// before the first load.
QWidget *LoginScreen::makeContent() {
    auto *content = new QWidget;
    QVBoxLayout *rows = rowsIn(content);

    m_username = new TextField("Username");
    m_username->setIcon("person");
    m_password = new PasswordField("Password", AppLocalizations::of().a11yShowHidePassword());
    m_login = makeLoginButton(Button::Kind::Filled);
    m_quietLogin = makeLoginButton(Button::Kind::Outlined);
    m_quietLogin->hide();
    connect(m_username, &TextField::submitted, m_password, [this] { m_password->setFocus(); });
    connect(m_password, &TextField::submitted, this, &LoginScreen::login);
    setFocusProxy(m_username);

    // Empty for now. showPictures() fills this place above the username if there are users with a
    // PIN.
    m_pictures->setContentsMargins(0, 0, 0, 0);
    rows->addLayout(m_pictures);
    rows->addWidget(m_username);
    rows->addWidget(m_password);
    rows->addSpacing(Gap::tight);
    rows->addWidget(m_login);
    rows->addWidget(m_quietLogin);
    return content;
}

// Both buttons follow the same guard, so the visible one shows the progress, whichever it is.
Button *LoginScreen::makeLoginButton(Button::Kind kind) {
    auto *button = wideButton(kind, "Login");
    connect(button, &Button::clicked, this, &LoginScreen::login);
    connect(&m_guard, &ActionGuard::activeChanged, button, &Button::setBusy);
    return button;
}

QWidget *LoginScreen::makeFoot() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *foot = new QWidget;
    QVBoxLayout *rows = rowsIn(foot, 0);

    auto *forgot = new Link(texts.loginForgotPassword(), Link::Look::Primary, {}, Text::Control);
    connect(forgot, &Link::clicked, this, &LoginScreen::openForgotPassword);
    rows->addWidget(forgot, 0, Qt::AlignRight);
    rows->addSpacing(Gap::inner);

    auto *help = new Link("Need help? Contact Support", Link::Look::Underlined, "support_agent");
    connect(help, &Link::clicked, this, [this] { showHelpSearchDialog(this); });
    rows->addWidget(help, 0, Qt::AlignHCenter);

    auto *website = new Link("Made by Brenk Labs · " + Maker::webDomain, Link::Look::Underlined);
    connect(website, &Link::clicked, this,
            [] { Platform::instance().openLink("https://" + Maker::webDomain); });
    rows->addWidget(website, 0, Qt::AlignHCenter);

    auto *legal = new QHBoxLayout;
    // The outer lambda may use references because it is called only within makeFoot(). The click
    // handler runs later and therefore copies the title; `file` points to a string literal, which
    // lives as long as the program.
    const auto addText = [&](const QString &title, const char *file) {
        auto *link = new Link(title);
        connect(link, &Link::clicked, this,
                [this, file, title] { LegalDocumentScreen::open(this, file, title); });
        legal->addWidget(link);
    };
    legal->setSpacing(Gap::inner);
    legal->addStretch(1);
    addText(texts.termsOfUseTitle(), "TERMS.md");
    legal->addWidget(Label::muted("·", Text::Small));
    addText(texts.privacyPolicyTitle(), "PRIVACY.md");
    legal->addStretch(1);
    rows->addLayout(legal);
    rows->addSpacing(Gap::tight);
    rows->addWidget(Label::muted(QString("v") + programVersion, Text::Small), 0, Qt::AlignHCenter);
    return foot;
}

void LoginScreen::showEvent(QShowEvent *event) {
    CardPage::showEvent(event);
    // Also reloads after a page on top was closed, which may have created the first account.
    if (!event->spontaneous())
        load();
}

// The gear is in no layout, so it is placed by hand in the lower right corner. With a page 800
// wide and a gear 40 wide, its left edge is at 760 minus Gap::cards.
void LoginScreen::resizeEvent(QResizeEvent *event) {
    CardPage::resizeEvent(event);
    const QSize gear = m_gear->sizeHint();
    m_gear->setGeometry(
        {QPoint(width() - gear.width() - Gap::cards, height() - gear.height() - Gap::cards), gear});
}

void LoginScreen::load() {
    m_loader.load(&SignInService::getChoices,
                  [this](const SignInService::Choices &choices) { showChoices(choices); });
}

// Runs after each successful load, also when nothing has changed. What was typed is cleared only
// if the active company is another one, since names and passwords belong to a company.
void LoginScreen::showChoices(const SignInService::Choices &choices) {
    const bool another = choices.activeCompany != m_choices.activeCompany;
    if (another) {
        m_username->clear();
        m_password->clear();
    }
    // Must come before m_choices is overwritten, because showPictures() compares the new users
    // with the old ones there.
    showPictures(choices.usersWithPin);
    m_choices = choices;

    QList<ListEntry> companies;
    for (const CompanyProfile &company : choices.companies)
        companies.append({.text = company.name, .value = company.id});
    m_company->setEntries(companies);
    m_company->setValue(choices.activeCompany);
    // With a single company there is nothing to choose.
    m_company->setVisible(companies.size() > 1);
    m_setupCard->setVisible(choices.needsFirstAccount);
    m_login->setVisible(!choices.needsFirstAccount);
    m_quietLogin->setVisible(choices.needsFirstAccount);
    setFocusProxy(choices.needsFirstAccount ? m_setupCard : m_username);

    // Takes the focus only for another company, so an ordinary reload doesn't move it while
    // someone is typing, and not while an overlay is open.
    if (another && isVisible() && !Overlay::top(this))
        setFocus();
    // std::exchange comes last, so the flag is set only if the page is really offered. If this
    // page is hidden at the moment, the offer remains for a later load. The first time, the
    // exchange returns false and the page opens; from then on it returns true.
    if (choices.needsFirstAccount && isVisible() && !std::exchange(*m_firstAccountOffered, true))
        openCreateAccount();
}

// Keeps the existing pictures if the users are the same, so a reload doesn't rebuild them.
void LoginScreen::showPictures(const QList<User> &users) {
    if (users == m_choices.usersWithPin)
        return;
    // Does nothing on the first call, when the pointer is null. Afterwards the QPointer becomes
    // null by itself, so returning for an empty list leaves no dangling pointer.
    delete m_quickSignIn;
    if (users.isEmpty())
        return;
    m_quickSignIn = new QuickSignIn(users, [this](const User &user) {
        if (m_guard.isActive())
            return;
        showPinSignIn(this, user, [this](const User &found) { enter(found, m_guard.start()); });
    });
    m_pictures->addWidget(m_quickSignIn);
    m_quickSignIn->show();
}

void LoginScreen::openCreateAccount() {
    if (!m_guard.isActive())
        PageStack::of(this).push([] { return new CreateAccountScreen; });
}

void LoginScreen::openForgotPassword() {
    if (m_guard.isActive())
        return;
    // The typed password may be the forgotten one, so it isn't kept for the return to this page.
    m_password->clear();
    // The login needs the exact stored name, while the recovery ignores upper and lower case.
    const ForgotPasswordScreen::State state{.company = m_choices.companyName,
                                            .recovered = [here = QPointer(this)](const QString &username) {
                                                // This page may be gone when the recovery ends; the
                                                // QPointer is null then.
                                                if (!here)
                                                    return;
                                                here->m_username->setText(username);
                                                here->setFocusProxy(here->m_password);
                                            }};
    PageStack::of(this).push([state] { return new ForgotPasswordScreen(state); });
}

void LoginScreen::openCompanyManagement(const std::function<QWidget *()> &page) {
    if (m_guard.isActive())
        return;
    m_username->clear();
    m_password->clear();
    PageStack::of(this).push(page);
}

// The list already shows the new choice when this is called. If another action is running or the
// change fails, it is set back to m_choices.activeCompany, the company whose users are on the
// page.
void LoginScreen::changeCompany(const QString &id) {
    const ActionGuard::Token token = m_guard.start();
    if (!token) {
        m_company->setValue(m_choices.activeCompany);
        return;
    }
    changeFile(
        this, [id](DatabaseHelper &helper) { return switchCompany(helper, id); },
        [this, token](const CompanyState &company) {
            // Set before load(), because the end of loading releases it. Until then the page still
            // shows the users of the previous company, and nobody can sign in.
            m_companyChange = token;
            load();
            company.apply(this);
        },
        [this, token, id](const Failure &failure) {
            m_company->setValue(m_choices.activeCompany);
            // The general message appears only if offerWaysToCompany() had nothing to offer. The
            // callback lets it try the same company again.
            if (!offerWaysToCompany(this, failure, [this, id] { changeCompany(id); }))
                AppError::show(this, AppLocalizations::of().companyMgmtSwitchErrorMessage(failure.text));
        });
}

// Only the name is trimmed, since spaces may be part of a password. Missing input is reported
// before the guard is started, so no token is taken for it.
void LoginScreen::login() {
    const QString username = m_username->text().trimmed();
    const QString password = m_password->text();
    if (username.isEmpty() || password.isEmpty())
        return AppError::showPlain(this, "Please enter Username and password");
    const ActionGuard::Token token = m_guard.start();
    if (!token)
        return;
    ask(
        this, [=](Database &db) { return UserService::getUser(db, username, password); },
        [this, token](const std::optional<User> &user) {
            // No user means that name and password don't match. A job that couldn't be completed
            // goes to the failure handler instead and gets a different text.
            if (!user) {
                // The next attempt replaces the wrong text.
                m_password->selectAll();
                return AppError::showPlain(this, AppLocalizations::of().loginInvalidCredentials());
            }
            // The right password resets the count of wrong PINs. If that fails, the user can sign in all the
            // same.
            change(
                this, [id = user->id](Database &db) { PinService::resetFailures(db, id); }, [] {},
                [](const Failure &failure) {
                    qWarning("The wrong PINs are still counted: %s", qPrintable(failure.text));
                });
            // Called without waiting for the reset above, whose outcome changes nothing here.
            enter(*user, token);
        },
        [this, token](const Failure &) {
            AppError::showPlain(this, AppLocalizations::of().authSomethingWentWrong());
        });
}

// Common end of the sign-in by password and by PIN. The member outlives the answer that brought
// the token, so the guard remains active after that answer is gone. A user whose passwordChanged
// is false gets the forced change instead of a session, and this page is replaced by it.
void LoginScreen::enter(const User &user, const ActionGuard::Token &token) {
    m_entering = token;
    if (user.passwordChanged)
        return Session::instance().navigateAfterAuth(this, user);
    PageStack::of(this).replace(
        this, [user] { return new ChangePasswordScreen(user, ChangePasswordScreen::Use::Forced); });
}
