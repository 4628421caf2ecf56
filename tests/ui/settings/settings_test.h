/*
 * Base for tests of settings pages: it signs in an administrator, reads and writes the raw texts
 * of settings, and works the page's drop-downs. Tests usually store texts first, then show the
 * page, then compare what is stored.
 */
#pragma once

#include "core/company/setting_texts.h"
#include "support/company_page.h"
#include "ui/session/session.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/overlays/menu.h"

/// A settings page over a new company, and its stored texts.
class SettingsTest : public CompanyPage {
protected:
    SettingsTest() { Session::instance().setUser({.id = "user-001", .userType = "admin"}); }

    /// "none" without a row.
    QString stored(SettingName setting) {
        // A setting whose text really is "none" looks the same as one without a row.
        return inDatabase(
            [setting](Database &db) { return StoredSettings(db).text(setting.key).value_or("none"); });
    }

    void store(SettingName setting, const QString &text) {
        inDatabase([=](Database &db) { SettingsService::storeText(db, setting.key, text); });
    }

    /// From now on, writing it fails with "disk is full".
    void refuse(SettingName setting) {
        inDatabase([setting](Database &db) {
            // The key goes into both the trigger's name and its condition, so a second call for
            // the same setting fails. A plain UPDATE does not fire it.
            db.run(QString("CREATE TRIGGER full_%1 BEFORE INSERT ON settings WHEN new.key = '%1' "
                           "BEGIN SELECT RAISE(ABORT, 'disk is full'); END")
                       .arg(setting.key));
        });
    }

    DropDown *dropDown(const QString &label) {
        for (DropDown *field : page.findChildren<DropDown *>())
            if (field->accessibleName() == label && field->isVisible())
                return field;
        return nullptr;
    }

    void choose(const QString &label, const QString &entry) {
        // This ends only choose(), not the test that called it.
        ASSERT_TRUE(dropDown(label)) << qPrintable(label);
        UserInput::click(dropDown(label));
        chooseEntry(page, entry);
        finish();
    }

    bool isOn(const QString &name) { return findButton(page, name)->isChecked(); }
};
