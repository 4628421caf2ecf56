/*
 * Checks which main pages are available for a user and a set of switches, by collecting the
 * numbers of the pages that refuse each state and comparing them with the expected set.
 */
#include "ui/shell/main_pages.h"

namespace {

struct Case {
    const char *name;
    FrameState state;
    std::set<int> missing;
};

TEST(MainPagesTest, ExistForWhomTheyAreMeant) {
    const User admin{.userType = "admin"};
    const FrameState all{.user = admin,
                         .enablePurchaseBillsAndSuppliers = true,
                         .returnsEnabled = true,
                         .cashUpiExchangeEnabled = true};
    FrameState locked = all;
    locked.reportsAdminOnly = locked.purchaseBillsAndSuppliersAdminOnly = true;
    FrameState lockedForUser = locked;
    // An empty user is no administrator, so the two admin-only switches take effect: 7, 10 and 11
    // go, while 9, 12 and 13 stay.
    lockedForUser.user = {};

    const Case cases[] = {
        {"everything on", all, {}},
        {"locked, for an administrator", locked, {}},
        {"locked, for a user", lockedForUser, {7, 10, 11}},
        {"nothing on", {.user = admin}, {9, 10, 11, 12, 13}},
    };
    for (const auto &[name, state, missing] : cases) {
        std::set<int> found;
        // Every page is asked, so one that is missing without being expected fails too.
        for (const MainPage &page : mainPages())
            if (!page.available(state))
                found.insert(page.number);
        EXPECT_EQ(found, missing) << name;
    }
}

} // namespace
