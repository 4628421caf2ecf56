#include "core/accounts/pin_service.h"

#include "core/accounts/password_utils.h"
#include "core/storage/failure.h"

#include <QRegularExpression>

namespace {

constexpr int allowedFailures = 5;

std::optional<int> failuresOf(Database &db, const QString &userId) {
    return db.value<int>("SELECT COALESCE(pin_failures, 0) FROM users WHERE id = ?", userId);
}

} // namespace

namespace PinService {

bool isValidPin(const QString &pin) {
    static const QRegularExpression digits(QRegularExpression::anchoredPattern("[0-9]{4,6}"));
    return digits.match(pin).hasMatch();
}

bool isTooSimple(const QString &pin) {
    return QString("01234567890").contains(pin) || QString("09876543210").contains(pin) ||
           pin.count(pin[0]) == pin.size();
}

bool hasPin(Database &db, const QString &userId) {
    return db.value<int>("SELECT 1 FROM users WHERE id = ? AND pin_hash <> ''", userId).has_value();
}

void setPin(Database &db, const QString &userId, const QString &pin) {
    if (!isValidPin(pin))
        throw Refusal("PIN must be 4–6 digits");
    const auto [hash, salt] = PasswordUtils::protect(pin);
    db.run("UPDATE users SET pin_hash = ?, pin_salt = ?, pin_failures = 0 WHERE id = ?", hash, salt, userId);
}

void clearPin(Database &db, const QString &userId) {
    db.run("UPDATE users SET pin_hash = NULL, pin_salt = NULL, pin_failures = 0 WHERE id = ?", userId);
}

PinCheck verify(Database &db, const QString &userId, const QString &pin) {
    if (isLocked(db, userId))
        return PinCheck::locked;
    Query row = db.query("SELECT pin_hash, pin_salt FROM users WHERE id = ? AND pin_hash <> '' "
                         "AND pin_salt IS NOT NULL",
                         userId);
    if (!row.next())
        return PinCheck::wrong;
    const auto hash = row.get<QString>(0);
    const auto salt = row.get<QString>(1);
    // Counted first: where nothing can be written, the right PIN fails like a wrong one.
    const auto failures = db.value<int>(
        "UPDATE users SET pin_failures = COALESCE(pin_failures, 0) + 1 WHERE id = ? RETURNING pin_failures",
        userId);
    if (!PasswordUtils::verify(pin, hash, salt))
        return failures < allowedFailures ? PinCheck::wrong : PinCheck::locked;
    resetFailures(db, userId);
    return PinCheck::ok;
}

int attemptsLeft(Database &db, const QString &userId) {
    return std::clamp(allowedFailures - failuresOf(db, userId).value_or(allowedFailures), 0, allowedFailures);
}

bool isLocked(Database &db, const QString &userId) {
    return failuresOf(db, userId).value_or(0) >= allowedFailures;
}

void resetFailures(Database &db, const QString &userId) {
    db.run("UPDATE users SET pin_failures = 0 WHERE id = ?", userId);
}

QList<User> usersWithPin(Database &db) {
    return readRecords<User>(
        db.query("SELECT * FROM users WHERE pin_hash <> '' ORDER BY username COLLATE NOCASE"));
}

} // namespace PinService
