#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/storage/disk/folders.h"
#include "ui/shell/app_window.h"
#include "ui/shell/application.h"
#include "ui/shell/session_flow.h"

#include <QAccessible>
#include <QDir>
#include <QLoggingCategory>

namespace {

Q_LOGGING_CATEGORY(focusLog, "quorvanite.focus", QtWarningMsg)

/// With QT_LOGGING_RULES=quorvanite.focus.debug=true the console says where the keyboard is, as a screen
/// reader would. Whoever drives the program from outside goes by it.
void tellFocus(QWidget *, QWidget *now) {
    if (!now || !focusLog().isDebugEnabled())
        return;
    const QAccessibleInterface *control = QAccessible::queryAccessibleInterface(now);
    const QAccessibleInterface *row = control->focusChild();
    qCDebug(focusLog).noquote() << (row ? row : control)->text(QAccessible::Name);
}

/// All that is read before the window shows; the file itself is opened behind the splash page.
ThemeMode storedThemeMode() {
    try {
        const QDir folder(Folders::applicationSupport());
        Database db(folder.filePath(CompanyRegistryService::getActiveCompanyDbFileName()),
                    Database::Mode::ReadOnly);
        return themeModeFromText(SettingsService::getSetting(db, SettingKey::themeMode));
    } catch (const std::exception &) {
        return ThemeMode::system;
    }
}

} // namespace

int main(int argc, char **argv) {
#ifdef __MINGW32__
    // Compiled patterns keep a thread_local, and this compiler frees those before it destroys them.
    qputenv("QT_ENABLE_REGEXP_JIT", "0");
#endif
    Application app(argc, argv);
    QObject::connect(&app, &QApplication::focusChanged, &tellFocus);
    stateCells().themeModeProvider.set(storedThemeMode());

    AppWindow window;
    SessionFlow flow(window.pages());
    flow.start();
    window.showOnScreen();
    return QApplication::exec();
}
