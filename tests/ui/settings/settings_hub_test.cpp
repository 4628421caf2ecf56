#include "support/company_page.h"
#include "ui/settings/settings_hub.h"
#include "ui/widgets/pages/rail.h"

namespace {

class SettingsHubTest : public CompanyPage {
protected:
    SettingsHub *open(const QString &userType) {
        auto *hub = new SettingsHub({.userType = userType}, place);
        hub->setParent(&page);
        hub->resize(page.size());
        hub->show();
        finish();
        return hub;
    }

    const std::shared_ptr<SettingsPlace> place = std::make_shared<SettingsPlace>();
};

TEST_F(SettingsHubTest, AnOrdinaryUserSeesOnlyWhatTheProgramIs) {
    place->section = SettingsSection::Accessibility;
    const SettingsHub *hub = open("user");
    EXPECT_FALSE(hub->findChild<Rail *>());
    EXPECT_FALSE(findButton(page, "Reduce motion"));
    EXPECT_TRUE(findButton(page, "Privacy Policy"));
}

TEST_F(SettingsHubTest, TheSectionOutlivesTheHubAndWhatWasTypedOnlyItsSection) {
    const SettingsHub *first = open("admin");
    press("Accessibility");
    place->typed = 1;
    press("Accessibility");
    delete first;

    open("admin");
    EXPECT_TRUE(findButton(page, "Reduce motion"));
    EXPECT_TRUE(place->typed.has_value());
    press("About");
    EXPECT_FALSE(findButton(page, "Reduce motion"));
    EXPECT_FALSE(place->typed.has_value());
}

} // namespace
