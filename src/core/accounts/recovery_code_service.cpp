#include "core/accounts/recovery_code_service.h"

#include "core/accounts/password_utils.h"
#include "core/accounts/user_service.h"

#include <QRandomGenerator>
#include <QRegularExpression>

namespace RecoveryCodeService {

QString generate() {
    // Without the letters that are taken for digits.
    constexpr char symbols[] = "0123456789ABCDEFGHJKMNPQRSTVWXYZ";
    QString code;
    for (int place = 0; place < 16; ++place) {
        if (place > 0 && place % 4 == 0)
            code += '-';
        code += symbols[QRandomGenerator::system()->bounded(32)];
    }
    return code;
}

QString normalize(const QString &code) {
    static const QRegularExpression separators("[\\s-]", QRegularExpression::UseUnicodePropertiesOption);
    return code.toUpper().remove(separators).replace('O', '0').replace('I', '1').replace('L', '1');
}

QString createFor(Database &db, const QString &userId) {
    const QString code = generate();
    const auto [hash, salt] = PasswordUtils::protect(normalize(code));
    db.run("UPDATE users SET recovery_hash = ?, recovery_salt = ? WHERE id = ?", hash, salt, userId);
    return code;
}

bool hasCode(Database &db, const QString &userId) {
    return db.value<int>("SELECT 1 FROM users WHERE id = ? AND recovery_hash <> ''", userId).has_value();
}

void clear(Database &db, const QString &userId) {
    db.run("UPDATE users SET recovery_hash = NULL, recovery_salt = NULL WHERE id = ?", userId);
}

std::optional<User> verify(Database &db, const QString &username, const QString &code) {
    const QString name = username.trimmed();
    // "Shop" and "shop" may both exist, each with a code of its own.
    Query rows = db.query("SELECT id, username, recovery_hash, recovery_salt FROM users "
                          "WHERE recovery_hash <> '' AND recovery_salt IS NOT NULL "
                          "ORDER BY username = ? DESC, rowid",
                          name);
    while (rows.next())
        if (rows.get<QString>(1).compare(name, Qt::CaseInsensitive) == 0 &&
            PasswordUtils::verify(normalize(code), rows.get<QString>(2), rows.get<QString>(3)))
            return UserService::getUserById(db, rows.get<QString>(0));
    return std::nullopt;
}

} // namespace RecoveryCodeService
