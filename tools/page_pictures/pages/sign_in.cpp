/*
 * Supplies the pictures for signing in, creating an account, recovering or changing a password,
 * and using a PIN. Pictures of the login screen and the account dialog first put known users into
 * the database; the other screens are built directly from the state they should show. Names,
 * passwords and PINs are then entered through the same fields and buttons a person would use. The
 * typed values must therefore agree with those that `makeAccount` stores.
 */
#include "core/accounts/user_service.h"
#include "steps.h"
#include "ui/sign_in/change_password_screen.h"
#include "ui/sign_in/create_account_screen.h"
#include "ui/sign_in/login_screen.h"
#include "ui/sign_in/my_account_dialog.h"
#include "ui/sign_in/pin/pin_dialogs.h"
#include "ui/sign_in/recovery/forgot_password_screen.h"
#include "ui/sign_in/recovery/recovery_code_screen.h"

#include <QLineEdit>

namespace {

// `setPin` types this same password, so the two must change together. The PIN needs the user's
// row, so it is set after the insert.
void makeAccount(Database &db, const QString &id, const QString &name, bool withPin) {
    UserService::insertUser(db, {.id = id, .username = name, .password = "tea at four", .userType = "admin"});
    if (withPin)
        PinService::setPin(db, id, "2580");
}

// All users are removed first, so calling this again does not collide with the earlier owner. The
// new row takes the id of `owner`, the user whom the screens here are opened for.
void makeOwner(Database &db, bool withPin) {
    db.run("DELETE FROM users");
    makeAccount(db, owner.id, owner.username, withPin);
}

// The active company is opened before `work` changes its database, and the screen comes last, so
// that it lists the users `work` left behind.
QWidget *login(std::function<void(Database &)> work) {
    onFile(&CompanyRegistryService::openActiveCompany);
    onDatabase(std::move(work));
    return windowWith([] { return new LoginScreen(std::make_shared<bool>(true)); });
}

QWidget *loginOfManyPeople() {
    return login([](Database &db) {
        // This must come before the others are added, because it empties the table. The eleven
        // names then get the ids 2 to 12.
        makeOwner(db, true);
        int id = 2;
        for (const char *name : {"Ravi", "Meena Joshi", "counter", "Dorje Wangchuk", "अनिल", "kavita",
                                 "Li Wei", "Night shift", "Omprakash", "Zoya", "José"})
            makeAccount(db, QString::number(id++), name, true);
        // Companies are not cleared along with the users, so they are added only while there are
        // fewer than two. Starting from one, the first run makes three and later runs add none.
        if (CompanyRegistryService::listCompanies(db).size() < 2)
            for (const char *name : {"Shah & Sons Electric Works and Repairs", "Green Leaf Traders"})
                CompanyRegistryService::createCompany(name);
    });
}

// Fills the visible fields in the order in which the window's children are found. Hidden fields
// are skipped without using up a text, and spare texts or spare fields are left alone.
void type(const QWidget &window, const QStringList &texts) {
    int next = 0;
    for (QLineEdit *edit : window.findChildren<QLineEdit *>())
        if (edit->isVisible() && next < texts.size())
            edit->setText(texts[next++]);
}

QWidget *firstAccount() {
    const auto fill = [](QWidget &window) {
        // The last two texts differ in their final letter, so the repeated password does not match
        // when the button is pressed.
        type(window, {"owner", "long enough", "long enougj"});
        press(window, Texts::of().createAccountButton());
    };
    return after(windowWith([] { return new CreateAccountScreen; }), fill);
}

QWidget *recoveryCode() {
    const RecoveryCodeScreen::Content content{.code = "7K2M-9QXD-04VB-ZT8W",
                                              .username = "owner",
                                              .done = [](QWidget *) {},
                                              .later = [](QWidget *) {}};
    return windowWith([content] { return new RecoveryCodeScreen(content); });
}

// The stage is given as state, so any of them can be shown without passing through the earlier
// ones.
QWidget *forgotPassword(ForgotPasswordScreen::Step step, const QString &error = {}) {
    const ForgotPasswordScreen::State state{
        .step = step, .company = "Patel Home Store", .proof = {.username = "asha.patel"}, .error = error};
    return windowWith([state] { return new ForgotPasswordScreen(state); });
}

QWidget *changePassword(ChangePasswordScreen::Use use) {
    return windowWith([use] { return new ChangePasswordScreen(owner, use); });
}

// Sets the number of earlier failures directly in the database, then opens the PIN dialog over the
// login screen.
QWidget *pinSignIn(int failures, const QString &digits) {
    QWidget *window = login([failures](Database &db) {
        makeOwner(db, true);
        db.run("UPDATE users SET pin_failures = ?", failures);
    });
    return after(window, [digits](QWidget &shown) {
        showPinSignIn(pageIn(shown), owner, [](const User &) {});
        for (const QChar digit : digits)
            press(shown, digit);
        // Only a full PIN is submitted. "258" stays in the dialog as typed, while "1111" is sent
        // and differs from the stored "2580".
        if (digits.size() == 4)
            press(shown, Texts::of().actionContinue());
    });
}

QWidget *myAccount(bool withPin, Step step = {}) {
    onDatabase([withPin](Database &db) { makeOwner(db, withPin); });
    const Step open = [](QWidget &window) { showMyAccountDialog(pageIn(window)); };
    // An empty step is left out rather than joined on.
    return after(mainWindowOn(MainPage::Dashboard), step ? open + step : open);
}

/// The dialog for a new PIN, once the password was right.
QWidget *setPin(const QStringList &pins) {
    return myAccount(false, [pins](QWidget &window) {
        press(window, Texts::of().pinSet());
        type(window, {"tea at four"});
        // Without PINs the picture stops here, with the password typed but not yet sent.
        if (pins.isEmpty())
            return;
        press(window, Texts::of().actionContinue());
        // The next stage opens with the database's answer.
        settle();
        for (const QString &pin : pins) {
            for (const QChar digit : pin)
                press(window, digit);
            // Each PIN of four digits is submitted and the next one goes into the stage that
            // follows. {"1234", "25"} sends the first and leaves two digits standing. In {"2580",
            // "25801"} the second has five digits, so all are pressed but it is not sent.
            if (pin.size() == 4)
                press(window, Texts::of().actionContinue());
        }
    });
}

} // namespace

QList<Picture> signInPictures() {
    using Stage = ForgotPasswordScreen::Step;
    using Use = ChangePasswordScreen::Use;
    // Changes one existing user in place and does not call makeOwner, so the row "user-001" has to
    // be there already.
    const auto newCompany = [] {
        return login([](Database &db) { db.run("UPDATE users SET password = '' WHERE id = 'user-001'"); });
    };
    const auto expired = [] { return forgotPassword(Stage::recoveryCode, Texts::of().forgotCodeInvalid()); };
    return {
        {"login-new-company", newCompany, laptop, true},
        {"login", [] { return login([](Database &db) { makeOwner(db, false); }); }, laptop, true},
        {"login-many-people", loginOfManyPeople, laptop, true},
        {"first-account", firstAccount, laptop, true},
        {"recovery-code", recoveryCode, laptop, true},
        {"forgot-password", [] { return forgotPassword(Stage::choose); }, laptop, true},
        {"forgot-recovery-code", expired, laptop, true},
        {"forgot-support-code", [] { return forgotPassword(Stage::supportCode); }, laptop, true},
        {"forgot-new-password", [] { return forgotPassword(Stage::newPassword); }},
        {"pin", [] { return pinSignIn(0, "258"); }, laptop, true},
        {"pin-wrong", [] { return pinSignIn(3, "1111"); }},
        {"pin-locked", [] { return pinSignIn(5, {}); }},
        {"set-pin-password", [] { return setPin({}); }},
        {"set-pin-choose",
         [] {
             return setPin({"1234", "25"});
         },
         laptop, true},
        {"set-pin-confirm",
         [] {
             return setPin({"2580", "25801"});
         }},
        {"my-account", [] { return myAccount(false); }, laptop, true},
        {"my-account-pin", [] { return myAccount(true); }},
        {"change-password", [] { return changePassword(Use::Voluntary); }, laptop, true},
        {"change-password-forced", [] { return changePassword(Use::Forced); }},
    };
}
