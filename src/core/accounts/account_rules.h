#pragma once

#include <QString>

/// What is asked of a newly chosen password, in the texts of the page that asks.
struct PasswordRules {
    qsizetype leastLength = 8;
    /// Whether blanks around the user name are left out before the password is compared with it.
    bool trimsUsername = true;
    QString tooShort;
    QString isUsername;
    QString dontMatch;
};

/// The rules in the language of the program.
PasswordRules passwordRules();

/// What is wrong first, or nothing.
QString passwordIssue(const PasswordRules &rules, const QString &password, const QString &confirmation,
                      const QString &username);

/// For the name of the first account, blanks around it left out.
bool isValidUsername(const QString &username);
