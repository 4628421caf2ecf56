/*
 * Checks that a company name too long for the sidebar is given in full as a tooltip, and that a
 * short one gets none.
 */
#include "ui/shell/sidebar.h"
#include "ui/shell/sidebar_entry.h"

TEST(SidebarTest, TellsWhatItCutsOff) {
    Sidebar sidebar;
    const auto tips = [&] {
        // Grabbing renders the sidebar, so its entries are laid out before their tooltips are
        // read.
        sidebar.grab();
        QStringList found;
        for (const SidebarEntry *entry : sidebar.findChildren<SidebarEntry *>())
            if (!entry->toolTip().isEmpty())
                found.append(entry->toolTip());
        return found;
    };
    const QString longName = "Patel Home Store and Sons, Vadodara";
    sidebar.showCompanies({{.id = "1", .name = longName, .active = true}});
    EXPECT_EQ(tips(), QStringList{longName});
    sidebar.showCompanies({{.id = "1", .name = "Patel", .active = true}});
    EXPECT_EQ(tips(), QStringList());
}
