/*
 * Builds the windows for the sign-in pictures and lists them in signInPictures(). The list holds
 * functions, so accounts and windows come into being only when a picture is asked for. Pictures
 * that depend on stored people first put the users table into a known state, then open a window,
 * and then() adds the typing and pressing that lead to the wanted state. The account data and the
 * texts typed later belong together: the password and PIN given in makeAccount() decide what the
 * later steps enter.
 */
#include "sign_in.h"

#include "core/accounts/user_service.h"
#include "frame.h"
#include "ui/session/session.h"
#include "ui/sign_in/change_password_screen.h"
#include "ui/sign_in/create_account_screen.h"
#include "ui/sign_in/login_screen.h"
#include "ui/sign_in/my_account_dialog.h"
#include "ui/sign_in/pin/pin_dialogs.h"
#include "ui/sign_in/recovery/forgot_password_screen.h"
#include "ui/sign_in/recovery/recovery_code_screen.h"

#include <QLineEdit>

namespace {

// signInPictures() repeats this id inside its SQL and forgotPassword() repeats the username, so
// they have to change together.
const User owner{.id = "user-001", .username = "asha.patel", .userType = "admin"};

/// Runs before whatever the page asks for.
void prepare(std::function<void(Database &)> work) {
    // A failure ends the program at once, so no picture is taken of a page with half-prepared
    // data.
    change(
        qApp, std::move(work), [] {}, [](const Failure &failure) { qFatal("%s", qPrintable(failure.text)); });
}

// setPin() types this same password to get past its first stage, and pinSignIn() enters digits
// chosen against this PIN: "258" is its unfinished beginning and "1111" differs from it.
void makeAccount(Database &db, const QString &id, const QString &name, bool withPin) {
    UserService::insertUser(db, {.id = id, .username = name, .password = "tea at four", .userType = "admin"});
    if (withPin)
        PinService::setPin(db, id, "2580");
}

void makeOwner(Database &db, bool withPin) {
    // Emptying the table first lets the same ids be inserted again for the next picture and leaves
    // the owner as the only user.
    db.run("DELETE FROM users");
    makeAccount(db, owner.id, owner.username, withPin);
}

QWidget *login(std::function<void(Database &)> work) {
    // The active company is asked for before the work is handed over, since the work writes to the
    // users of that company. The window comes last, so its page finds the people already prepared.
    changeFile(qApp, &CompanyRegistryService::openActiveCompany, [] {}, {});
    prepare(std::move(work));
    return windowWith([] { return new LoginScreen(std::make_shared<bool>(true)); });
}

QWidget *loginOfManyPeople() {
    return login([](Database &db) {
        makeOwner(db, true);
        // The owner has an id of another form, so counting from 2 can't collide with it. The
        // eleven names get the ids "2" to "12", which makes twelve people in all.
        int id = 2;
        for (const char *name : {"Ravi", "Meena Joshi", "counter", "Dorje Wangchuk", "अनिल", "kavita",
                                 "Li Wei", "Night shift", "Omprakash", "Zoya", "José"})
            makeAccount(db, QString::number(id++), name, true);
        // The check keeps repeated runs from piling up companies: with one listed, two are
        // created, and the next run finds enough and adds none.
        if (CompanyRegistryService::listCompanies(db).size() < 2)
            for (const char *name : {"Shah & Sons Electric Works and Repairs", "Green Leaf Traders"})
                CompanyRegistryService::createCompany(name);
    });
}

// Finds a button by its text or, for buttons that show only an icon, by its tooltip. Hidden ones
// are passed over, as pages and stages that aren't showing can hold the same text. The first match
// wins, and a missing button ends the program, so callers use the result unchecked.
QAbstractButton *button(const QWidget &window, const QString &text) {
    for (QAbstractButton *button : window.findChildren<QAbstractButton *>())
        if (button->isVisible() && (button->text() == text || button->toolTip() == text))
            return button;
    qFatal("There is no button \"%s\".", qPrintable(text));
}

// Fills the visible fields in the order in which findChildren() meets them. Hidden fields use up
// no text, surplus texts are dropped and surplus fields keep what they hold.
void type(const QWidget &window, const QStringList &texts) {
    int next = 0;
    for (QLineEdit *edit : window.findChildren<QLineEdit *>())
        if (edit->isVisible() && next < texts.size())
            edit->setText(texts[next++]);
}

QWidget *firstAccount() {
    const auto fill = [](QWidget &window) {
        // The last two texts differ in their final letter on purpose, so the button is pressed
        // with two entries that don't match.
        type(window, {"owner", "long enough", "long enougj"});
        button(window, AppLocalizations::of().createAccountButton())->click();
    };
    return then(windowWith([] { return new CreateAccountScreen; }), fill);
}

QWidget *recoveryCode() {
    const RecoveryCodeScreen::Content content{.code = "7K2M-9QXD-04VB-ZT8W",
                                              .username = "owner",
                                              .done = [](QWidget *) {},
                                              .later = [](QWidget *) {}};
    return windowWith([content] { return new RecoveryCodeScreen(content); });
}

QWidget *forgotPassword(ForgotPasswordScreen::Step step, const QString &error = {}) {
    const ForgotPasswordScreen::State state{
        .step = step, .company = "Patel Home Store", .proof = {.username = "asha.patel"}, .error = error};
    return windowWith([state] { return new ForgotPasswordScreen(state); });
}

QWidget *changePassword(ChangePasswordScreen::Use use) {
    return windowWith([use] { return new ChangePasswordScreen(owner, use); });
}

QWidget *pinSignIn(int failures, const QString &digits) {
    QWidget *window = login([failures](Database &db) {
        makeOwner(db, true);
        // No WHERE is needed, because makeOwner() has just left a single row.
        db.run("UPDATE users SET pin_failures = ?", failures);
    });
    return then(window, [digits](QWidget &shown) {
        showPinSignIn(shown.findChild<PageStack *>()->currentWidget(), owner, [](const User &) {});
        for (const QChar digit : digits)
            button(shown, digit)->click();
        // Only a full PIN is confirmed. "258" stays on show as three entered digits, "1111" is
        // sent off, and an empty text presses nothing, so that picture shows what the stored
        // failures alone bring about.
        if (digits.size() == 4)
            button(shown, AppLocalizations::of().actionContinue())->click();
    });
}

QWidget *myAccount(bool withPin) {
    prepare([withPin](Database &db) { makeOwner(db, withPin); });
    return then(mainWindowOn(-1), [](QWidget &window) {
        // The dialog is given no user, so the session has to hold the owner before it opens.
        Session::instance().setUser(owner);
        showMyAccountDialog(window.findChild<PageStack *>()->currentWidget());
    });
}

/// The dialog for a new PIN, once the password was right.
QWidget *setPin(const QStringList &pins) {
    // The owner starts without a PIN. An empty list stops with the password typed but not
    // confirmed; otherwise each entry is pressed digit by digit in the stage that is then open.
    return then(myAccount(false), [pins](QWidget &window) {
        showSetPin(window.findChild<PageStack *>()->currentWidget(), owner, [] {});
        type(window, {"tea at four"});
        if (pins.isEmpty())
            return;
        button(window, AppLocalizations::of().actionContinue())->click();
        // The next stage opens with the database's answer.
        settle();
        for (const QString &pin : pins) {
            for (const QChar digit : pin)
                button(window, digit)->click();
            // An entry of any other length is left standing in its stage, which is how a picture
            // shows a half-filled one.
            if (pin.size() == 4)
                button(window, AppLocalizations::of().actionContinue())->click();
        }
    });
}

} // namespace

QList<Picture> signInPictures() {
    using Step = ForgotPasswordScreen::Step;
    using Use = ChangePasswordScreen::Use;
    const QSize size = laptop;
    const auto newCompany = [] {
        return login([](Database &db) { db.run("UPDATE users SET password = '' WHERE id = 'user-001'"); });
    };
    // The error text is looked up when the picture is made, not when the list is built, so it
    // follows the language in use by then.
    const auto expired = [] {
        return forgotPassword(Step::recoveryCode, AppLocalizations::of().forgotCodeInvalid());
    };
    // Entries that stop after the function leave the remaining values to Picture's defaults.
    return {
        {"login-new-company", newCompany, size, true},
        {"login", [] { return login([](Database &db) { makeOwner(db, false); }); }, size, true},
        {"login-many-people", loginOfManyPeople, size, true},
        {"first-account", firstAccount, size, true},
        {"recovery-code", recoveryCode, size, true},
        {"forgot-password", [] { return forgotPassword(Step::choose); }, size, true},
        {"forgot-recovery-code", expired, size, true},
        {"forgot-support-code", [] { return forgotPassword(Step::supportCode); }, size, true},
        {"forgot-new-password", [] { return forgotPassword(Step::newPassword); }},
        {"pin", [] { return pinSignIn(0, "258"); }, size, true},
        {"pin-wrong", [] { return pinSignIn(3, "1111"); }},
        {"pin-locked", [] { return pinSignIn(5, {}); }},
        {"set-pin-password", [] { return setPin({}); }},
        {"set-pin-choose",
         [] {
             // Presses 1, 2, 3, 4 and the continue button, then 2 and 5 without confirming.
             return setPin({"1234", "25"});
         },
         size, true},
        {"set-pin-confirm",
         [] {
             // After 2580 is confirmed, five more digits are pressed. Five isn't four, so the
             // continue button stays untouched.
             return setPin({"2580", "25801"});
         }},
        {"my-account", [] { return myAccount(false); }, size, true},
        {"my-account-pin", [] { return myAccount(true); }},
        {"change-password", [] { return changePassword(Use::Voluntary); }, size, true},
        {"change-password-forced", [] { return changePassword(Use::Forced); }},
    };
}
