/*
 * Creates, renames and deletes companies through one DatabaseHelper and compares the registry's
 * names before and after. The fixture opens the active company and then creates "Second", which
 * leaves "Second" open, so a rename or deletion through the helper is aimed at it and not at "My
 * Company". Refused actions are read as text through refusalOf.
 */
#include "core/accounts/company_administration.h"
#include "core/accounts/sign_in_service.h"
#include "core/accounts/user_service.h"
#include "core/storage/disk/preferences.h"
#include "support/shop.h"

#include <gtest/gtest.h>

using namespace CompanyAdministration;

namespace {

class CompaniesTest : public testing::Test {
protected:
    CompaniesTest() {
        CompanyRegistryService::openActiveCompany(helper);
        createCompany(helper, {"Second", "bela", " x"});
    }

    QStringList names() {
        QStringList names;
        for (const CompanyProfile &profile : CompanyRegistryService::listCompanies(helper.database()))
            names.append(profile.name);
        return names;
    }

    const QString admin = "user-001";
    DatabaseHelper helper;
};

TEST_F(CompaniesTest, ANewOneHasItsAdministratorAndANameOfItsOwn) {
    const std::optional<User> user = UserService::getUser(helper.database(), "bela", " x");
    EXPECT_TRUE(user && user->isAdmin() && user->passwordChanged);
    // Leading spaces and case don't make a name new: " my COMPANY" collides with "My Company".
    EXPECT_EQ(refusalOf([&] {
                  createCompany(helper, {" my COMPANY", "a", "b"});
              }),
              "A company with this name already exists");
    EXPECT_EQ(names(), QStringList({"My Company", "Second"}));
}

TEST_F(CompaniesTest, OnlyAnAdministratorRenamesAndDeletes) {
    UserService::insertUser(helper.database(), {.id = "u", .username = "uma"});
    EXPECT_NE(refusalOf([&] { renameOpenCompany(helper.database(), "u", "Mine"); }), "");
    EXPECT_NE(refusalOf([&] { deleteOpenCompany(helper, "u"); }), "");
    // This name is accepted without a refusal, yet the registry goes on listing "Second".
    renameOpenCompany(helper.database(), admin, "Your Company Name");
    EXPECT_EQ(names(), QStringList({"My Company", "Second"}));
}

TEST_F(CompaniesTest, ACompanyWithoutAnEntryNeverStandsForAnother) {
    // Writing back the registry from before "Third" leaves the helper with an open company that
    // has no entry, while the active id names "default". The deletion must be refused instead of
    // falling on the default company.
    const QString withoutThird = *Preferences::read("company_registry");
    createCompany(helper, {"Third", "chen", "x"});
    Preferences::write("company_registry", withoutThird);
    Preferences::write("active_company_id", "default");
    EXPECT_NE(refusalOf([&] { deleteOpenCompany(helper, admin); }), "");
    EXPECT_EQ(names(), QStringList({"My Company", "Second"}));
}

TEST_F(CompaniesTest, ARecoveryCodePutOffInOneCompanyIsOfferedInTheOther) {
    // The refusal is noted in the open company's database. Both companies have a user-001, so the
    // same user is asked again after the switch.
    SignInService::declineRecoveryCode(helper.database(), admin);
    const User user{.id = admin, .userType = "admin"};
    EXPECT_FALSE(SignInService::offerRecoveryCode(helper.database(), user));
    CompanyRegistryService::switchToCompany(helper, "default");
    EXPECT_TRUE(SignInService::offerRecoveryCode(helper.database(), user));
}

TEST_F(CompaniesTest, WhatAnotherWindowHasSwitchedToIsLeftAlone) {
    DatabaseHelper other;
    // The second helper moves to "default" while the first keeps "Second" open, and the rename
    // must still reach "Second".
    CompanyRegistryService::switchToCompany(other, "default");
    renameOpenCompany(helper.database(), admin, "Renamed");
    EXPECT_EQ(names(), QStringList({"My Company", "Renamed"}));
    EXPECT_EQ(CompanyRegistryService::listCompanies(other.database()).last().name, "Renamed");

    deleteOpenCompany(helper, admin);
    EXPECT_EQ(names(), QStringList("My Company"));
    EXPECT_NE(refusalOf([&] { deleteOpenCompany(helper, admin); }), "");
}

} // namespace
