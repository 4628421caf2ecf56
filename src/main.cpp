#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/storage/folders.h"
#include "ui/shell/app_window.h"
#include "ui/shell/session_flow.h"
#include "ui/theme/theme.h"

#include <QApplication>
#include <QDir>

namespace {

/// An exception that leaves an event handler would end the program.
class Application : public QApplication {
public:
    using QApplication::QApplication;

    bool notify(QObject *receiver, QEvent *event) override {
        try {
            return QApplication::notify(receiver, event);
        } catch (const std::exception &error) {
            qCritical("An event handler failed: %s", error.what());
        } catch (...) {
            qCritical("An event handler failed.");
        }
        return false;
    }
};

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
    Application app(argc, argv);
    QApplication::setApplicationName("Quorvanite");
    Theme::install();
    stateCells().themeModeProvider.set(storedThemeMode());

    AppWindow window;
    SessionFlow flow(window.pages());
    flow.start();
    window.showOnScreen();
    return QApplication::exec();
}
