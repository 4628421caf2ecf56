#include "core/company/settings_service.h"
#include "support/buttons.h"
#include "support/settle.h"
#include "ui/session/session.h"
#include "ui/session/setting_switch.h"
#include "ui/settings/product_columns_settings_screen.h"

namespace {

const FailureHandler unexpected = [](const Failure &failure) { ADD_FAILURE() << failure.text.toStdString(); };

class ProductColumnsSettingsTest : public testing::Test {
protected:
    ProductColumnsSettingsTest() { Session::instance().setUser({.id = "user-001"}); }

    void store(const QString &text) {
        change(
            &asker,
            [text](Database &db) {
                SettingsService::storeText(db, SettingKey::productColumnsConfig.key, text);
            },
            [] {}, unexpected);
        settle();
    }

    QString stored() {
        QString text;
        ask(
            &asker,
            [](Database &db) {
                return StoredSettings(db).text(SettingKey::productColumnsConfig.key).value_or("none");
            },
            [&](const QString &found) { text = found; }, unexpected);
        settle();
        return text;
    }

    QObject asker;
};

TEST_F(ProductColumnsSettingsTest, DetailsKeepTheirSwitchesWhileTheyAreHidden) {
    store(R"({"productMetadata": false, "metaNotes": false, "stock": null})");
    ProductColumnsSettingsScreen page;
    page.resize(1200, 800);
    page.show();
    settle();
    EXPECT_FALSE(findButton(page, "Notes"));
    findButton(page, "Product Metadata")->click();
    EXPECT_FALSE(findButton(page, "Notes")->isChecked());
    findButton(page, "Unit")->click();
    EXPECT_TRUE(stored().contains("\"stock\": null"));

    findButton(page, "Save")->click();
    settle();
    EXPECT_EQ(TextForm<ProductColumnsConfig>::read(stored()),
              (ProductColumnsConfig{.unit = false, .metaNotes = false}));
}

TEST_F(ProductColumnsSettingsTest, WhatCantBeReadIsNotStoredOver) {
    store("damaged");
    ProductColumnsSettingsScreen page;
    page.resize(1200, 800);
    page.show();
    settle();
    EXPECT_FALSE(findButton(page, "Save"));
    EXPECT_TRUE(findButton(page, "Retry"));
    EXPECT_EQ(stored(), "damaged");
}

} // namespace
