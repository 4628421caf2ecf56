#include "core/accounts/sign_in_service.h"

#include "core/accounts/password_utils.h"
#include "core/accounts/recovery_code_service.h"
#include "core/accounts/reset_code_verifier.h"
#include "core/accounts/user_service.h"
#include "core/company/company_info_service.h"
#include "core/storage/disk/preferences.h"
#include "core/storage/failure.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"

namespace {

SignInService::AccountWithCode withNewCode(Database &db, const QString &userId) {
    return {.user = UserService::getUserById(db, userId).value(),
            .recoveryCode = RecoveryCodeService::createFor(db, userId),
            .company = SignInService::companyName(db)};
}

/// The preference that remembers when the user declined a recovery code. It names the company, since the
/// first administrator has the same id in all of them.
QString offerKey(Database &db, const QString &userId) {
    const QString company = CompanyRegistryService::getOpenCompanyId(db);
    return "qv_recovery_offered_" + userId +
           (company == CompanyRegistryService::firstId ? QString() : '_' + company);
}

bool wasDeclinedLately(Database &db, const QString &userId) {
    const std::optional<QDateTime> declined =
        AppDate::parse(Preferences::read(offerKey(db, userId)).value_or(QString()));
    return declined && declined->addDays(14) > AppDate::now();
}

} // namespace

namespace SignInService {

Choices getChoices(Database &db) {
    return {.companies = CompanyRegistryService::listCompanies(db),
            .activeCompany = CompanyRegistryService::getOpenCompanyId(db),
            .usersWithPin = PinService::usersWithPin(db),
            .companyName = companyName(db),
            .needsFirstAccount = UserService::getUnclaimedAccount(db).has_value()};
}

AccountWithCode createFirstAccount(Database &db, const QString &username, const QString &password) {
    const AppLocalizations &texts = AppLocalizations::of();
    const std::optional<User> account = UserService::getUnclaimedAccount(db);
    if (!account)
        throw Refusal(texts.authSomethingWentWrong());
    const std::optional<User> namesake = UserService::getUserByUsername(db, username);
    if (namesake && namesake->id != account->id)
        throw Refusal(texts.authUsernameTaken());
    UserService::claimAccount(db, username, password);
    return withNewCode(db, account->id);
}

std::optional<AccountWithCode> offerRecoveryCode(Database &db, const User &user) {
    if (!user.isAdmin() || RecoveryCodeService::hasCode(db, user.id) || wasDeclinedLately(db, user.id))
        return std::nullopt;
    return withNewCode(db, user.id);
}

void declineRecoveryCode(Database &db, const QString &userId) {
    RecoveryCodeService::clear(db, userId);
    Preferences::write(offerKey(db, userId), AppDate::toText(AppDate::now()));
}

PinAnswer checkPin(Database &db, const QString &userId, const QString &pin) {
    const PinCheck check = PinService::verify(db, userId, pin);
    return {.check = check,
            .attemptsLeft = PinService::attemptsLeft(db, userId),
            .user = check == PinCheck::ok ? UserService::getUserById(db, userId) : std::nullopt};
}

std::optional<User> verifyReset(Database &db, const ResetProof &proof) {
    if (proof.kind == ResetProof::Kind::recoveryCode)
        return RecoveryCodeService::verify(db, proof.username, proof.code);
    const QString installation = CompanyRegistryService::getOrCreateInstallationId();
    if (!ResetCodeVerifier::verifyResetCode(installation, proof.code))
        return std::nullopt;
    return UserService::getUserByUsername(db, proof.username);
}

std::optional<AccountWithCode> resetPassword(Database &db, const ResetProof &proof, const QString &password) {
    const std::optional<User> user = verifyReset(db, proof);
    if (!user)
        return std::nullopt;
    UserService::updatePassword(db, user->id, password);
    return withNewCode(db, user->id);
}

QString companyName(Database &db) {
    const std::optional<CompanyInfo> info = CompanyInfoService::getCompanyInfo(db);
    return info && info->name != Schema::placeholderCompanyName ? info->name : QString();
}

bool confirmPassword(Database &db, const QString &userId, const QString &password) {
    const std::optional<User> user = UserService::getUserById(db, userId);
    return user && PasswordUtils::verify(password, user->password, user->salt);
}

User changePassword(Database &db, const QString &userId, const QString &password) {
    UserService::updatePassword(db, userId, password);
    return UserService::getUserById(db, userId).value();
}

} // namespace SignInService
