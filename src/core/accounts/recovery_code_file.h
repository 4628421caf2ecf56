#pragma once

#include <QString>

/// The text file in which a user keeps the recovery code.
namespace RecoveryCodeFile {

QString suggestedName(const QString &username);
/// In the language of the program. Without a company its line is left out.
QString text(const QString &code, const QString &username, const QString &company);

} // namespace RecoveryCodeFile
