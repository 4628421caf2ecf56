/*
 * Offers the language and the theme, each either as a form field or as buttons, depending on the
 * look. Both pickers hand a choice to storeThenApply(), which writes it to the database first and
 * sets the shared state cell only once that has worked. A failed write therefore leaves the app as
 * it was, and only the control may need to be put back.
 */
#include "ui/settings/choices/language_and_theme.h"

#include "core/company/settings_service.h"
#include "core/text/app_localizations.h"
#include "ui/session/state/company_state.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/overlays/app_error.h"
#include "ui/widgets/overlays/menu.h"

namespace {

// The code is what gets stored and what is compared with localeName, so the two must be spelt
// alike. The names are written in their own languages and not translated, so that people can find
// theirs whatever language is set.
constexpr struct {
    const char *code;
    const char *name;
} languages[] = {{"en", "English"}, {"es", "Español"}, {"fr", "Français"}, {"gu", "ગુજરાતી"},
                 {"hi", "हिन्दी"},   {"ne", "नेपाली"},   {"bo", "བོད་ཡིག"},    {"zh", "中文"}};

/// The window is the context, so the choice is applied even if the page is gone.
void storeThenApply(QWidget *picker, const Setting<QString> &setting, const QString &text,
                    std::function<void()> apply, std::function<void()> failed) {
    // Found now, because the picker may no longer exist when the job ends. For the same reason
    // apply must not use the picker.
    QWidget *window = picker->window();
    change(
        window, [setting, text](Database &db) { SettingsService::setSetting(db, setting, text); }, apply,
        [window, failed, picker = QPointer(picker)](const Failure &failure) {
            AppError::show(window, failure.text);
            // failed changes widgets of the picker, so it needs the picker to be alive. It may
            // also be empty, and calling an empty std::function throws.
            if (picker && failed)
                failed();
        });
}

} // namespace

LanguagePicker::LanguagePicker(ChoiceLook look) {
    const QString current = AppLocalizations::of().localeName;
    QList<ListEntry> entries;
    QString currentName;
    for (const auto &[code, name] : languages) {
        entries.append({name, QString(code)});
        // If no code matches, this stays empty and so does the text of the menu button below.
        if (code == current)
            currentName = name;
    }
    if (look == ChoiceLook::Form) {
        auto *field = new DropDown({}, entries);
        field->setIcon("language");
        field->setAccessibleName(AppLocalizations::of().a11yLanguage());
        field->setValue(current);
        connect(field, &DropDown::chosen, this, [=, this](const QVariant &code) {
            // The field already shows the new choice, so a failure sets it back to the language
            // that was in use when the picker was made.
            choose(code.toString(), [=] { field->setValue(current); });
        });
        columnsIn(this, Gap::tight)->addWidget(field);
        return;
    }
    for (ListEntry &entry : entries) {
        entry.icon = entry.value == current ? "radio_button_checked" : "radio_button_unchecked";
        // The code is copied into the function, which runs long after this loop. There is nothing
        // to put back on failure, as the marks are set here once and a click doesn't change them.
        entry.run = [this, code = entry.value.toString()] { choose(code); };
    }
    auto *button = new MenuButton(Button::Kind::Text, currentName, "language", [entries] { return entries; });
    button->setOnInk();
    columnsIn(this, Gap::tight)->addWidget(button);
}

void LanguagePicker::choose(const QString &language, std::function<void()> failed) {
    storeThenApply(
        this, SettingKey::appLocale, language, [language] { stateCells().localeProvider.set(language); },
        failed);
}

ThemePicker::ThemePicker(ChoiceLook look) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QList<Segments::Part> parts{{texts.themeLight(), "light", "light_mode"},
                                      {texts.themeDark(), "dark", "dark_mode"},
                                      {texts.themeSystem(), "system", "brightness_auto"}};
    Cell<ThemeMode> &mode = stateCells().themeModeProvider;
    QHBoxLayout *row = columnsIn(this, Gap::tight);
    if (look == ChoiceLook::Form) {
        auto *segments = new Segments("Theme", parts);
        // Finds the part for the current mode. It serves both for following the cell and for a
        // failed write: the cell hasn't changed then, so this moves the segments back to the old
        // mode.
        const auto show = [parts, segments, &mode] {
            for (const Segments::Part &part : parts)
                if (themeModeFromText(part.value.toString()) == mode.value())
                    segments->setValue(part.value);
        };
        mode.follow(this, [show](ThemeMode) { show(); });
        connect(segments, &Segments::chosen, this,
                [this, show](const QVariant &stored) { choose(stored.toString(), show); });
        row->addWidget(segments);
        return;
    }
    for (const Segments::Part &part : parts) {
        auto *button = new Button(Button::Kind::Icon, part.text, part.icon);
        button->setOnInk();
        const QString stored = part.value.toString();
        // The mark depends on the cell alone, which changes only after a successful write, so
        // choose() gets no function for failure here.
        mode.follow(this, [=](ThemeMode now) { button->setChosen(now == themeModeFromText(stored)); });
        connect(button, &Button::clicked, this, [this, stored] { choose(stored); });
        row->addWidget(button);
    }
}

void ThemePicker::choose(const QString &stored, std::function<void()> failed) {
    storeThenApply(
        this, SettingKey::themeMode, stored,
        [stored] { stateCells().themeModeProvider.set(themeModeFromText(stored)); }, failed);
}
