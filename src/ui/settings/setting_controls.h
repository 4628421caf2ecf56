#pragma once

#include "core/company/setting_texts.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/controls/segments.h"

class DropDown;
class Switch;
class SwitchRow;
class TextArea;
class TextField;

/// Makes the controls of a page's settings, and keeps its copy of them up to date.
class SettingControls : public QObject {
    Q_OBJECT

public:
    enum class Written { BySave, AtOnce };

    /// `values` must live as long as `page`.
    SettingControls(QWidget *page, SettingTexts &values);

    QWidget *page() const { return m_page; }

    const SettingTexts &values() const { return m_values; }

    /// A value that is written at once is shown at once, and reset if writing fails.
    void set(SettingName setting, const QString &text, Written written = Written::BySave);
    /// Calls `show` now and after each change, while `follower` exists.
    void follow(QObject *follower, std::function<void()> show);
    void showWhile(QWidget *widget, std::function<bool(const SettingTexts &)> condition);
    void showWhileOn(QWidget *widget, SettingName flag);

    SwitchRow *switchRow(SettingName flag, const QString &icon, const QString &title,
                         const QString &line = {});
    Switch *bareSwitch(SettingName flag, const QString &name);
    TextField *textField(SettingName setting, const QString &label, const QString &help = {});
    /// With a button that opens a larger view.
    TextArea *textArea(SettingName setting, const QString &label);
    /// The entries' values are the texts to store.
    DropDown *dropDown(SettingName setting, const QString &label, const QList<ListEntry> &entries);
    Segments *segments(SettingName setting, const QString &name, const QList<Segments::Part> &parts,
                       Written written = Written::BySave);

    /// Binds any control that has `setValue` and the signal `chosen`.
    template <class Control>
    Control *bind(Control *control, SettingName setting, Written written = Written::BySave) {
        follow(control, [=, this] {
            if (const QVariant text = m_values.text(setting); control->value() != text)
                control->setValue(text);
        });
        connect(control, &Control::chosen, this,
                [=, this](const QVariant &value) { set(setting, value.toString(), written); });
        return control;
    }

Q_SIGNALS:
    void changed();

private:
    QWidget *m_page;
    SettingTexts &m_values;
    /// The stored values, to restore if writing fails.
    QHash<QString, QString> m_before;
};

/// One entry for each of these sizes, named by their stored texts.
QList<ListEntry> sizeEntries(const QStringList &sizes);
