#include "ui/session/state/company_state.h"

#include "core/company/company_registry_service.h"
#include "core/company/settings_service.h"
#include "core/storage/jobs/ask.h"

namespace {

QString readWindowTitle(Database &db) {
    if (CompanyRegistryService::listCompanies(db).size() < 2)
        return "Quorvanite";
    return "Quorvanite — " + CompanyRegistryService::getActiveCompanyName(db);
}

} // namespace

ThemeMode themeModeFromText(const QString &text) {
    return text == "light" ? ThemeMode::light : text == "dark" ? ThemeMode::dark : ThemeMode::system;
}

CompanyState CompanyState::read(Database &db) {
    using SettingsService::getSetting;
    return {
        .themeMode = themeModeFromText(getSetting(db, SettingKey::themeMode)),
        .language = getSetting(db, SettingKey::appLocale),
        .reduceMotion = getSetting(db, SettingKey::reduceMotion),
        .successSound = getSetting(db, SettingKey::successSound),
        .enablePurchaseBillsAndSuppliers = getSetting(db, SettingKey::enablePurchaseBillsAndSuppliers),
        .amountSeparator = getSetting(db, SettingKey::amountSeparator),
        .datePattern = toStoredText(getSetting(db, SettingKey::dateFormat)),
        .windowTitle = readWindowTitle(db),
    };
}

void CompanyState::apply(QWidget *window) const {
    StateCells &cells = stateCells();
    cells.themeModeProvider.set(themeMode);
    cells.reduceMotionProvider.set(reduceMotion);
    cells.successSoundProvider.set(successSound);
    cells.enablePurchaseBillsAndSuppliersProvider.set(enablePurchaseBillsAndSuppliers);
    AmountFormat::setStyle(amountSeparator);
    AppFormatters::setDatePattern(datePattern);
    window->window()->setWindowTitle(windowTitle);
    // Last, since it builds the open pages again.
    cells.localeProvider.set(language.isEmpty() ? "en" : language);
}

CompanyState readCompanyState(DatabaseHelper &helper) {
    try {
        return CompanyState::read(helper.database());
    } catch (const std::exception &error) {
        qWarning("The company's settings could not be read: %s", error.what());
        return {};
    }
}

CompanyState switchCompany(DatabaseHelper &helper, const QString &id) {
    CompanyRegistryService::switchToCompany(helper, id);
    return readCompanyState(helper);
}

void refreshWindowTitle(QWidget *widget) {
    ask(
        widget->window(), &readWindowTitle,
        [window = widget->window()](const QString &title) { window->setWindowTitle(title); },
        [](const Failure &failure) {
            qWarning("The company's name could not be read: %s", qPrintable(failure.text));
        });
}
