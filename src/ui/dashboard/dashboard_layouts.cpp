/*
 * Arranges the parts of the dashboard into the layouts a user can choose from. The default one
 * stacks full-width sections, the others combine compact cards in columns that sit side by side if
 * there is room. Each builder creates new widgets for the given Dashboard and leaves it to the
 * caller to place the result.
 */
#include "ui/dashboard/dashboard_layouts.h"

#include "ui/dashboard/dashboard_cards.h"
#include "ui/dashboard/dashboard_sections.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/turning_row.h"

namespace {

using Texts = AppLocalizations;
using namespace DashboardCards;

/// Below this width, names would be cut in lists side by side.
constexpr int sideBySideFrom = 900;

// The stretch at the end takes spare height, so the parts stay together at the top.
QWidget *column(const QList<QWidget *> &parts) {
    auto *column = new QWidget;
    QVBoxLayout *rows = rowsIn(column);
    for (QWidget *part : parts)
        rows->addWidget(part);
    rows->addStretch(1);
    return column;
}

/// Side by side in a ratio of 3 to 2.
QWidget *beside(QWidget *wide, QWidget *narrow) {
    auto *both = new TurningRow(sideBySideFrom, Gap::controls);
    // Ignoring the width hints leaves the ratio alone to decide: of 1000 pixels to share, the
    // parts get 600 and 400, however long their texts are.
    for (QWidget *part : {wide, narrow})
        part->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    both->row()->addWidget(wide, 3);
    both->row()->addWidget(narrow, 2);
    return both;
}

// Sections and cards share function names such as dueSoon(), hence the qualified calls.
QWidget *defaultLayout(Dashboard &d) {
    namespace Sections = DashboardSections;
    return column({Sections::keyFigures(d), Sections::dueSoon(d), Sections::outOfStock(d),
                   Sections::lowStock(d), Sections::overdue(d), Sections::recentDocuments(d)});
}

// The single card on the left is wrapped too, so that the stretch and not the card fills the
// height beside the longer column.
QWidget *classicLayout(Dashboard &d) {
    return column({keyFigureRow(d, Texts::of().dashboardInvoicesKpiLabel()),
                   beside(revenueBars(d), revenueRing(d)),
                   beside(column({recentDocuments(d, 7)}),
                          column({dueSoon(d), overdue(d), outOfStock(d), lowStock(d), quickActions(d)}))});
}

QWidget *bentoLayout(Dashboard &d) {
    return column({beside(revenueBars(d), keyFigureGrid(d)),
                   beside(column({recentDocuments(d, 8), topProducts(d)}),
                          column({quickActions(d), overdue(d), dueSoon(d), outOfStock(d), lowStock(d)}))});
}

QWidget *simpleFeedLayout(Dashboard &d) {
    return column({keyFigureRow(d, Texts::of().navInvoices()),
                   beside(column({recentDocuments(d, 10), topCustomers(d), topProducts(d)}),
                          column({quickActions(d), overdue(d), dueSoon(d), outOfStock(d), lowStock(d)}))});
}

} // namespace

const QList<DashboardLayout> &dashboardLayouts() {
    // Built once and never changed, because DashboardHome keeps pointers to the entries. The names
    // are stored as settings: after renaming one, users who chose it would get the first layout.
    static const QList<DashboardLayout> layouts{
        {"default", "view_agenda", &Texts::dashboardLayoutDefaultTitle<>,
         &Texts::dashboardLayoutDefaultSubtitle<>, defaultLayout},
        {"classic", "grid_view", &Texts::dashboardLayoutClassic<>, &Texts::dashboardLayoutClassicSubtitle<>,
         classicLayout},
        {"bento", "auto_awesome_mosaic", &Texts::dashboardLayoutBentoTitle<>,
         &Texts::dashboardLayoutBentoSubtitle<>, bentoLayout},
        {"simple", "view_list", &Texts::dashboardLayoutSimpleTitle<>, &Texts::dashboardLayoutSimpleSubtitle<>,
         simpleFeedLayout}};
    return layouts;
}
