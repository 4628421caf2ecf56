#include "core/accounts/recovery_code_file.h"

#include "core/text/app_localizations.h"

#include <QRegularExpression>

namespace RecoveryCodeFile {

QString suggestedName(const QString &username) {
    // Users may be called anything, also what would name another folder.
    static const QRegularExpression refused(R"([<>:"/\\|?*\x{0}-\x{1F}\x{7F}])");
    return "Quorvanite-recovery-code-" + QString(username).replace(refused, "-") + ".txt";
}

QString text(const QString &code, const QString &username, const QString &company) {
    const AppLocalizations &texts = AppLocalizations::of();
    QStringList lines{"Quorvanite — " + texts.recoveryCodeTitle(), ""};
    if (!company.isEmpty())
        lines << company;
    lines << texts.authUsernameLabel() + ": " + username << texts.recoveryCodeTitle() + ": " + code << ""
          << texts.recoveryCodeFileHelp();
    return lines.join('\n') + '\n';
}

} // namespace RecoveryCodeFile
