/*
 * Checks the product columns page against the JSON text of its setting: what it shows for a given
 * text, and what it stores on Save or leaves alone.
 */
#include "settings_test.h"
#include "ui/settings/product_columns_settings_screen.h"
#include "ui/widgets/controls/switch_row.h"

namespace {

using ProductColumnsSettingsTest = SettingsTest;
using SettingKey::productColumnsConfig;

TEST_F(ProductColumnsSettingsTest, DetailsKeepTheirSwitchesWhileTheyAreHidden) {
    // Here null stands for a switch without a value. It stays in the stored text until Save, and
    // the form read afterwards has the default for it.
    store(productColumnsConfig, R"({"productMetadata": false, "metaNotes": false, "stock": null})");
    show(new ProductColumnsSettingsScreen);
    EXPECT_FALSE(button("Notes"));
    press("Product Metadata");
    EXPECT_FALSE(button("Notes")->isChecked());
    press("Unit");
    EXPECT_TRUE(stored(productColumnsConfig).contains("\"stock\": null"));

    press("Save");
    // The metadata switch was turned on again, so only Unit and Notes differ from the defaults.
    EXPECT_EQ(TextForm<ProductColumnsConfig>::read(stored(productColumnsConfig)),
              (ProductColumnsConfig{.unit = false, .metaNotes = false}));
}

TEST_F(ProductColumnsSettingsTest, WhatCantBeReadIsNotStoredOver) {
    store(productColumnsConfig, "damaged");
    show(new ProductColumnsSettingsScreen);
    EXPECT_FALSE(button("Save"));
    EXPECT_TRUE(button("Retry"));
    EXPECT_EQ(stored(productColumnsConfig), "damaged");
}

} // namespace
