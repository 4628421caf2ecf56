/*
 * Opens the settings hub for different users and checks what it keeps between two openings. The
 * hubs of one test share a single place object, which carries the open section and the unsaved
 * input from a deleted hub to the next. Leaving a section drops what was typed there.
 */
#include "support/company_page.h"
#include "ui/settings/settings_hub.h"
#include "ui/widgets/pages/rail.h"

namespace {

class SettingsHubTest : public CompanyPage {
protected:
    SettingsHub *open(const QString &userType) {
        return show(new SettingsHub({.userType = userType}, place));
    }

    // Owned by the fixture as well, so it survives the deletion of a hub.
    const std::shared_ptr<SettingsPlace> place = std::make_shared<SettingsPlace>();
};

TEST_F(SettingsHubTest, AnOrdinaryUserSeesOnlyWhatTheProgramIs) {
    // A remembered section that this user may not see must not open.
    place->section = SettingsSection::Accessibility;
    const SettingsHub *hub = open("user");
    EXPECT_FALSE(hub->findChild<Rail *>());
    EXPECT_FALSE(findButton(page, "Reduce motion"));
    EXPECT_TRUE(findButton(page, "Privacy Policy"));
}

TEST_F(SettingsHubTest, WhatWasTypedOutlivesTheHubButNotItsSection) {
    const SettingsHub *first = open("admin");
    type("Company Name", "Half a na");
    // Pressing the section that is already open must not discard its input.
    press("Company Info");
    delete first;
    const SettingsHub *second = open("admin");
    EXPECT_EQ(field("Company Name")->text(), "Half a na");
    press("Accessibility");
    delete second;
    open("admin");
    EXPECT_TRUE(findButton(page, "Reduce motion"));
    press("Company Info");
    EXPECT_NE(field("Company Name")->text(), "Half a na");
}

TEST_F(SettingsHubTest, BothOffersLeadToTheirOwnOption) {
    open("admin");
    press("PDF Settings");
    press("Customization Options");
    EXPECT_TRUE(findButton(page, "Custom PDF Template")->isChecked());
    press("Invoice Settings");
    press("See Options");
    EXPECT_FALSE(findButton(page, "Custom PDF Template")->isChecked());
    EXPECT_TRUE(findButton(page, "Customize")->isChecked());
}

} // namespace
