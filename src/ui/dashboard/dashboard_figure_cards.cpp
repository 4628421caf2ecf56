/*
 * Builds the cards with key figures and the two revenue charts. Each builder creates its widgets
 * once and gives follow() a function that fills them from the dashboard's data, now and after each
 * load. Whatever depends on the data, such as the choice between a chart and its notice, therefore
 * belongs in that function and not in the builder. The functions refer to the data inside the
 * Dashboard, which has to outlive the widgets.
 */
#include "core/text/formatters.h"
#include "ui/dashboard/dashboard_cards.h"
#include "ui/widgets/cards/hint_box.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/charts/bar_chart.h"
#include "ui/widgets/charts/legend_entry.h"
#include "ui/widgets/charts/ring_chart.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

#include <QGridLayout>

namespace {

using Texts = AppLocalizations;

constexpr int barsHeight = 190;
constexpr double axisBeyondHighest = 1.25;
// Sums up to this amount count as nothing to draw.
constexpr double leastForRing = 0.01;

// figuresOf() fills these by position, so a change of their order must be made there too.
// keyFigureGrid() picks them by member pointer.
struct Figures {
    KeyFigure::Content revenue, outstanding, invoices, overdue, customers, products;
};

// Outstanding and overdue turn red as soon as they are above zero; only overdue also raises the
// alert. Amounts are shortened, counts are not.
Figures figuresOf(const DashboardData &data, const QString &invoicesLabel) {
    const Texts &texts = Texts::of();
    const DashboardFinancials &sums = data.figures.financials;
    const int overdue = data.figures.overdueCount;
    return {{"account_balance_wallet", texts.dashboardRevenueCollectedLabel(), data.shortMoney(sums.revenue)},
            {.icon = "hourglass_top",
             .label = texts.dashboardOutstandingLabel(),
             .value = data.shortMoney(sums.outstanding),
             .tone = sums.outstanding > 0 ? Tone::Red : Tone::Blue},
            {"receipt_long", invoicesLabel, QString::number(sums.count)},
            {.icon = "warning",
             .label = texts.dashboardOverdueSectionTitle(),
             .value = QString::number(overdue),
             .tone = overdue ? Tone::Red : Tone::Blue,
             .alert = overdue > 0},
            {"people", texts.navCustomers(), QString::number(data.totalCustomers)},
            {"inventory_2", texts.navProducts(), QString::number(data.totalProducts)}};
}

BarChart::Data barsOf(const DashboardData &data) {
    // The function for the values holds its own copy of the symbol, so the chart doesn't depend on
    // the data when it writes a label. A changed currency arrives with the next setData().
    BarChart::Data bars{
        .series = {{.fades = true}}, .highest = 0, .valueText = [symbol = data.currencySymbol](double value) {
            return shortMoney(symbol, value);
        }};
    for (const MonthlyRevenue &month : data.figures.monthlyRevenue) {
        // "-01" makes the month a full date that can be parsed. If that fails, the bar stays and
        // only its label is empty.
        const std::optional<QDateTime> first = AppDate::parse(month.month + "-01");
        bars.groups.append(
            {first ? AppFormatters::formatShortDate(first, "MMM") : QString(), {month.revenue}});
        // Leaves a quarter of the highest revenue free above its bar: with 40000 as the highest
        // month the axis ends at 50000.
        bars.highest = std::max(bars.highest, month.revenue * axisBeyondHighest);
    }
    return bars;
}

} // namespace

namespace DashboardCards {

QWidget *keyFigureRow(Dashboard &dashboard, const QString &invoicesLabel) {
    auto *row = new KeyFigureRow;
    dashboard.follow(row, [row, invoicesLabel, &data = dashboard.data] {
        const Figures all = figuresOf(data, invoicesLabel);
        // The overdue figure is left out here; only the grid has a place for it.
        row->setContents({all.revenue, all.outstanding, all.invoices, all.customers, all.products});
    });
    return row;
}

QWidget *keyFigureGrid(Dashboard &dashboard) {
    auto *part = new QWidget;
    auto *grid = new QGridLayout(part);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(Gap::controls);
    // This order fills the grid row by row, so revenue stands beside invoices, and outstanding
    // beside overdue.
    for (const auto member : {&Figures::revenue, &Figures::invoices, &Figures::outstanding, &Figures::overdue,
                              &Figures::customers, &Figures::products}) {
        auto *figure = new KeyFigure({});
        // Read before the figure is added, as adding raises the count. The third figure gets place
        // 2, which is row 1, column 0.
        const int place = grid->count();
        grid->addWidget(figure, place / 2, place % 2);
        grid->setColumnStretch(place % 2, 1);
        // Each figure follows the loads by itself and takes only its own member from a fresh set
        // of figures.
        dashboard.follow(figure, [figure, member, &data = dashboard.data] {
            figure->setContent(figuresOf(data, Texts::of().navInvoices()).*member);
        });
    }
    return part;
}

QWidget *revenueBars(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    auto *chart = new BarChart({.width = 28, .corner = 6}, barsHeight);
    auto *none = new Notice({"bar_chart", texts.dashboardNoPaymentDataYetLabel()});
    // At least as high as the chart, so the card doesn't shrink when the notice takes its place.
    none->setMinimumHeight(barsHeight);
    auto *card = new SectionCard(texts.dashboardRevenueLast6MonthsTitle());
    card->content()->addWidget(chart, 1);
    card->content()->addWidget(none, 1);
    dashboard.follow(card, [chart, none, &data = dashboard.data] {
        chart->setData(barsOf(data));
        // Opposite conditions, so exactly one of the two is visible.
        chart->setVisible(!data.figures.monthlyRevenue.isEmpty());
        none->setVisible(data.figures.monthlyRevenue.isEmpty());
    });
    return card;
}

// When there is nothing to draw, only the ring gives way to the notice; the legend stays and shows
// both amounts.
QWidget *revenueRing(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    auto *chart = new RingChart({});
    auto *none = new Notice({"donut_large", texts.dashboardNoInvoicesYetTitle()});
    auto *card = new SectionCard(texts.dashboardFinancialOverviewTitle());
    card->content()->setSpacing(Gap::inner);
    card->content()->addWidget(chart, 1);
    card->content()->addWidget(none, 1);
    auto *collected = LegendEntry::ofSlice(Tone::Green, texts.dashboardCollectedLabel());
    auto *outstanding = LegendEntry::ofSlice(Tone::Red, texts.dashboardOutstandingLabel());
    card->content()->addWidget(collected);
    card->content()->addWidget(outstanding);
    auto *warning = new HintBox("warning", {}, Tone::Red);
    card->content()->addWidget(warning);
    // The widget pointers are copied, as this runs again long after the builder has returned.
    // `texts` is itself a reference, so capturing it refers to the object from Texts::of(), not to
    // a local variable.
    dashboard.follow(card, [=, &texts, &data = dashboard.data] {
        const DashboardFinancials &sums = data.figures.financials;
        const QString paid = data.shortMoney(sums.revenue);
        const QString open = data.shortMoney(sums.outstanding);
        collected->setFigure(paid);
        outstanding->setFigure(open);
        // The short amounts are only for the labels; the slices get the exact sums.
        chart->setSlices({{texts.dashboardCollectedLabel() + ' ' + paid, sums.revenue, Tone::Green},
                          {texts.dashboardOutstandingLabel() + ' ' + open, sums.outstanding, Tone::Red}});
        // With no revenue and nothing outstanding the ring would have no shares, so the notice is
        // shown.
        const bool any = sums.revenue + sums.outstanding > leastForRing;
        chart->setVisible(any);
        none->setVisible(!any);
        // Set at each load, even for a count of 0, where the next line hides the box.
        warning->setText(texts.dashboardInvoiceCountOverdueLabel(data.figures.overdueCount));
        warning->setVisible(data.figures.overdueCount > 0);
    });
    return card;
}

} // namespace DashboardCards
