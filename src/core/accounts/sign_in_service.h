#pragma once

#include "core/accounts/pin_service.h"
#include "core/company/company_registry_service.h"
#include "core/records/user.h"

/// What the pages around signing in ask for, each action in one call.
namespace SignInService {

/// Who may sign in where.
struct Choices {
    QList<CompanyProfile> companies;
    QString activeCompany;
    QList<User> usersWithPin;
    QString companyName;
    /// The company is new: its first account is still to be made.
    bool needsFirstAccount = false;
};

Choices getChoices(Database &db);

/// An account with the recovery code that was made for it. Only here can the code be read.
struct AccountWithCode {
    User user;
    QString recoveryCode;
    QString company;
};

/// Claims the account that a new company begins with. Refuses a name that somebody else has, and an account
/// that has been claimed meanwhile.
AccountWithCode createFirstAccount(Database &db, const QString &username, const QString &password);

/// A code for an administrator who has none, unless it was declined within the last two weeks.
std::optional<AccountWithCode> offerRecoveryCode(Database &db, const User &user);
void declineRecoveryCode(Database &db, const QString &userId);

/// What became of a PIN. The user is there when it was right.
struct PinAnswer {
    PinCheck check = PinCheck::wrong;
    int attemptsLeft = 0;
    std::optional<User> user;
};

PinAnswer checkPin(Database &db, const QString &userId, const QString &pin);

/// What somebody shows who forgot the password.
struct ResetProof {
    enum class Kind { recoveryCode, supportCode };

    Kind kind = Kind::recoveryCode;
    QString username;
    QString code;
};

/// Whose password may be set anew. Which part of a wrong proof is wrong, nobody learns.
std::optional<User> verifyReset(Database &db, const ResetProof &proof);
/// Stores the password and a new recovery code. None when the proof is no longer good.
std::optional<AccountWithCode> resetPassword(Database &db, const ResetProof &proof, const QString &password);

/// As the company's details give it; empty as long as nobody has named it.
QString companyName(Database &db);

/// Against the password that is stored now, which may be another one than at the sign-in.
bool confirmPassword(Database &db, const QString &userId, const QString &password);

/// Answers the account as it is stored now.
User changePassword(Database &db, const QString &userId, const QString &password);

} // namespace SignInService
