#include "core/accounts/account_rules.h"

#include "core/text/app_localizations.h"

#include <QRegularExpression>

PasswordRules passwordRules() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.tooShort = texts.authPasswordTooShort(),
            .isUsername = texts.authPasswordIsUsername(),
            .dontMatch = texts.authPasswordsDontMatch()};
}

QString passwordIssue(const PasswordRules &rules, const QString &password, const QString &confirmation,
                      const QString &username) {
    if (password.size() < rules.leastLength)
        return rules.tooShort;
    if (password.toLower() == (rules.trimsUsername ? username.trimmed() : username).toLower())
        return rules.isUsername;
    if (password != confirmation)
        return rules.dontMatch;
    return {};
}

bool isValidUsername(const QString &username) {
    static const QRegularExpression pattern(QRegularExpression::anchoredPattern("[A-Za-z0-9._@-]{3,32}"));
    return pattern.match(username).hasMatch();
}
