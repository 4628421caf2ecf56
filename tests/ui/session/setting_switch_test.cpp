/*
 * Checks a switch tied to a stored setting and to a shared cell. A press has to reach both, and a
 * switch built later has to read the stored value back. Each step is followed by settle() before
 * anything is compared, since the answer to a press comes later.
 */
#include "support/settle.h"
#include "support/unexpected.h"
#include "ui/session/session.h"
#include "ui/session/setting_switch.h"

#include <QTest>

TEST(SettingSwitchTest, storesAPressAndTakesItBackWhenItCantBeStored) {
    Session::instance().setUser({.id = "user-001"});
    QWidget page;
    const auto prepare = [&](const char *sql) {
        changeFile(
            &page,
            [sql](DatabaseHelper &helper) {
                helper.switchToFile("switches.db");
                helper.database().execute(sql);
            },
            [] {}, unexpected);
        settle();
    };
    prepare("DELETE FROM settings");
    Cell<bool> cell;
    auto *row = new SettingSwitch("undo", "Returns", {}, SettingKey::returnsEnabled, &cell);
    row->setParent(&page);
    page.show();
    settle();
    EXPECT_FALSE(row->isOn());

    QTest::mouseClick(row, Qt::LeftButton);
    settle();
    EXPECT_TRUE(cell.value());
    SettingSwitch again("undo", "Returns", {}, SettingKey::returnsEnabled);
    settle();
    EXPECT_TRUE(again.isOn());

    // Its page is left before the answer comes.
    Cell<bool> sound;
    auto *left = new SettingSwitch({}, "Sound", {}, SettingKey::successSound, &sound);
    left->setParent(&page);
    // Emitting the signal directly and deleting the sender before settle() means the cell must
    // still turn true without it.
    Q_EMIT left->switched(true);
    delete left;
    settle();
    EXPECT_TRUE(sound.value());

    // Without its table the write fails, so this press, which would turn the switch off, has to
    // leave both row and cell at true.
    prepare("ALTER TABLE settings RENAME TO gone");
    QTest::mouseClick(row, Qt::LeftButton);
    settle();
    EXPECT_TRUE(row->isOn());
    EXPECT_TRUE(cell.value());
}
