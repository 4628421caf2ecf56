/*
 * Checks that preferences survive awkward characters, can be read from a file written by
 * QSettings, and keep their old values when a write fails. The tests go through the real file at
 * Preferences::path().
 */
#include "core/storage/disk/preferences.h"
#include "support/full_disk.h"

#include <QSettings>

#include <gtest/gtest.h>

namespace {

const QString awkward = QString::fromUtf8("[{\"name\":\"Ünal \\\"Çay\\\", 100%;\\n茶=\"}]");

TEST(Preferences, AFileOfAnEarlierVersionIsUnderstoodAndKept) {
    {
        // The braces matter: QSettings writes its values out at the latest when it is destroyed,
        // which has to happen before Preferences touches the file.
        QSettings earlier(Preferences::path(), QSettings::IniFormat);
        earlier.setValue("plain", "2026-11-10.4");
        earlier.setValue("company_registry", awkward);
    }
    Preferences::write("new", awkward + "\n2");
    Preferences::write("plain", "");
    EXPECT_EQ(Preferences::read("company_registry"), awkward);
    EXPECT_EQ(Preferences::read("new"), awkward + "\n2");
    EXPECT_EQ(Preferences::read("plain"), "");
    EXPECT_EQ(Preferences::read("company"), std::nullopt);
}

#ifdef Q_OS_UNIX
TEST(Preferences, ARefusedChangeNeverAppears) {
    Preferences::write("company_registry", "shops");
    {
        const FullDisk disk(20);
        EXPECT_ANY_THROW(Preferences::write("company_registry", "another"));
        EXPECT_ANY_THROW(Preferences::write("active", "another"));
        EXPECT_EQ(Preferences::read("company_registry"), "shops");
    }
    // A write that succeeds later must not carry along the two changes refused before.
    Preferences::write("later", "");
    EXPECT_EQ(Preferences::read("company_registry"), "shops");
    EXPECT_EQ(Preferences::read("active"), std::nullopt);
}
#endif

} // namespace
