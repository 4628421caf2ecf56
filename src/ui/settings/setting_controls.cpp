/*
 * Connects controls with a page's setting texts. A control passes the user's choice to `set`,
 * which updates the shared `m_values` and emits `changed`; what was registered with `follow` then
 * reads the new value from there. A choice that is written at once also starts a database job, and
 * `m_before` remembers the text to go back to.
 */
#include "ui/settings/setting_controls.h"

#include "core/records/labels.h"
#include "ui/session/as_administrator.h"
#include "ui/widgets/controls/switch_row.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/long_text_dialog.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"
#include "ui/widgets/overlays/app_error.h"

// The page is the parent, so this object and its connections last until the page is destroyed.
SettingControls::SettingControls(QWidget *page, SettingTexts &values)
    : QObject(page), m_page(page), m_values(values) {}

void SettingControls::set(SettingName setting, const QString &text, Written written) {
    if (written == Written::BySave) {
        m_before.remove(setting.key);
    } else {
        // Taken before `m_values` changes below. An entry that exists is kept, since during an
        // earlier write `m_values` has a text that may not get stored. For example, A is stored,
        // and B and then C are chosen: if B is written and C fails, the setting goes back to B. If
        // B fails, C stays until its own result.
        if (!m_before.contains(setting.key))
            m_before.insert(setting.key, m_values.text(setting));
        change(
            m_page, asAdministrator([setting, text](Database &db) {
                SettingsService::storeText(db, setting.key, text);
            }),
            [this, setting, text] { m_before.insert(setting.key, text); },
            [this, setting, text](const Failure &failure) {
                AppError::show(m_page, failure.text);
                // Unless the user has chosen something else since, which has its own result.
                if (m_values.text(setting) == text)
                    set(setting, m_before.value(setting.key));
            });
    }
    m_values.set(setting, text);
    // Comes last, since followers read the new text from `m_values`.
    Q_EMIT changed();
}

void SettingControls::follow(QObject *follower, std::function<void()> show) {
    // Called before the connection takes it over by a move, which would leave nothing to call
    // here.
    show();
    // With `follower` as the context, Qt drops the connection when it is destroyed, so `show` can
    // use it without a check.
    connect(this, &SettingControls::changed, follower, std::move(show));
}

void SettingControls::showWhile(QWidget *widget, std::function<bool(const SettingTexts &)> condition) {
    // A widget without a parent would open as a window.
    follow(widget, [=, this] {
        // Hiding works without a parent, too: Qt keeps a widget that was hidden explicitly out of
        // sight when a layout takes it later.
        if (const bool shown = condition(m_values); !shown || widget->parentWidget())
            widget->setVisible(shown);
    });
}

void SettingControls::showWhileOn(QWidget *widget, SettingName flag) {
    showWhile(widget, [flag](const SettingTexts &values) { return values.isOn(flag); });
}

SwitchRow *SettingControls::switchRow(SettingName flag, const QString &icon, const QString &title,
                                      const QString &line) {
    auto *row = new SwitchRow(icon, title, line);
    follow(row, [=, this] { row->setOn(m_values.isOn(flag)); });
    connect(row, &SwitchRow::switched, this, [this, flag](bool on) { set(flag, flagText(on)); });
    return row;
}

Switch *SettingControls::bareSwitch(SettingName flag, const QString &name) {
    auto *toggle = new Switch(name);
    follow(toggle, [=, this] { toggle->setChecked(m_values.isOn(flag)); });
    connect(toggle, &Switch::clicked, this, [this, flag](bool on) { set(flag, flagText(on)); });
    return toggle;
}

// Filled once and not by `follow`, so a `set` from elsewhere changes the stored copy but not the
// text in the field. The connection is made last, so that filling the field doesn't count as a
// change.
TextField *SettingControls::textField(SettingName setting, const QString &label, const QString &help) {
    const SettingRow row = m_values.row(setting);
    TextField *field = row.numbers ? new NumberField(label, *row.numbers) : new TextField(label);
    field->setText(m_values.text(setting));
    field->setLimit(row.limit);
    field->setHelp(help);
    connect(field, &TextField::textChanged, this,
            [this, setting](const QString &text) { set(setting, text); });
    return field;
}

TextArea *SettingControls::textArea(SettingName setting, const QString &label) {
    auto *field = new TextArea(label, 3, m_values.text(setting));
    const int limit = m_values.row(setting).limit;
    field->setLimit(limit);
    addLargerView(field, label, limit);
    connect(field, &TextArea::textChanged, this,
            [this, setting](const QString &text) { set(setting, text); });
    return field;
}

DropDown *SettingControls::dropDown(SettingName setting, const QString &label,
                                    const QList<ListEntry> &entries) {
    return bind(new DropDown(label, entries), setting);
}

// The only control made here that can write at once; the others wait for Save.
Segments *SettingControls::segments(SettingName setting, const QString &name,
                                    const QList<Segments::Part> &parts, Written written) {
    return bind(new Segments(name, parts), setting, written);
}

// The translated label is only for display. The value is the size as given, which is what `bind`
// compares with the setting's text.
QList<ListEntry> sizeEntries(const QStringList &sizes) {
    QList<ListEntry> entries;
    for (const QString &size : sizes)
        entries.append({genericSizeLabel(AppLocalizations::of(), size), size});
    return entries;
}
