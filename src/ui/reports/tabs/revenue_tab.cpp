/*
 * Builds the revenue report: key figures, a banner about missing costs, a monthly trend chart and
 * a table of the same months. The constructor creates these parts once; load() then sends the
 * query through read() and hands the result to showReport(), which refills them. The report is
 * also kept in m_report, because the PDF export builds its paper from it later, while the CSV
 * export takes the table as it is on the screen. When costs are hidden, the profit figures, the
 * profit series with its legend entry, and the export buttons all go away.
 */
#include "core/reports/tables/sales_tables.h"
#include "core/text/formatters.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/charts/bar_chart.h"
#include "ui/widgets/charts/legend_entry.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int chartHeight = 240;
constexpr double headroom = 1.2;

/// The last one is only for users who may see costs.
QList<BarChart::Series> allSeries() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {{texts.reportsBilledLabel()},
            {texts.dashboardCollectedLabel(), Tone::Green},
            {texts.reportsProfitLabel(), Tone::Amber}};
}

// The series and the values of each group are cut to the same length from the front, so that every
// value keeps the name and colour of its series. Hiding the costs drops only the profit, which
// therefore has to stay last in both lists.
BarChart::Data chartOf(const QList<MonthlyPoint> &months, const ReportQuestion &asked) {
    const int shown = asked.settings.costsHidden ? 2 : 3;
    BarChart::Data data{
        .series = allSeries().first(shown),
        .valueText = [format = asked.format()](double value) { return format.screenMoney(value); },
        .axisText = abbreviateNum};

    double top = 0;
    for (const MonthlyPoint &month : months) {
        const QList<double> values = QList{month.billed, month.collected, month.profit}.first(shown);
        data.groups.append({formatMonthKey(month.month, AppFormatters::monthPattern()), values});
        top = std::max(top, std::ranges::max(values));
        // A month with a loss of -50 asks for a lower end of -60, which leaves some room below the
        // bar; std::min keeps the lowest end found so far.
        data.lowest = std::min(data.lowest, std::ranges::min(values) * headroom);
    }
    // With a highest value of 500 the chart ends at 600. If no value is above zero, top is still 0
    // and the end is set to 100, so that the upper end stays above zero.
    data.highest = top > 0 ? top * headroom : 100;
    return data;
}

class RevenueTab : public ReportTab {
public:
    explicit RevenueTab(ReportsState &state) : ReportTab(state) {
        const AppLocalizations &texts = AppLocalizations::of();
        m_amounts = add(new KeyFigureRow);
        m_banner = add(new MissingCostBanner);
        auto *trend = add(new ReportCard(texts.reportsMonthlyRevenueTrendTitle()));
        // Both exports read m_table and m_report only when they are run, so it doesn't matter that
        // the table is created further down.
        m_exports =
            trend->addButtons(exportButtons({"revenue_report", [this] { return csvOf(m_table->table()); },
                                             [this] { return pdfOf(revenuePaper(m_report, asked())); }}));
        m_count = trend->addAbove(remark());
        m_empty = trend->addAbove(emptyState(texts.reportsNoInvoiceDataMessage()));
        m_chart = trend->addAbove(new BarChart({}, chartHeight));
        m_legend = trend->addAbove(new QWidget);
        m_legend->setLayout(new FlowLayout(Gap::sections, Qt::AlignHCenter));
        // Each pass overwrites m_profitLegend, so after the loop it points to the entry of the
        // last series, the profit. In another order showReport() would hide the wrong entry.
        for (const BarChart::Series &series : allSeries())
            m_legend->layout()->addWidget(m_profitLegend = LegendEntry::ofSeries(series.color, series.name));
        m_breakdown = add(new ReportCard(texts.reportsMonthlyBreakdownTitle()));
        m_table = m_breakdown->addTable(new ReportTableView({}));
    }

private:
    void load(ReportQuestion question) override {
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getRevenueReport(db, asked.scope());
            },
            [this](const RevenueReport &report) { showReport(report); });
    }

    void showReport(const RevenueReport &report) {
        const AppLocalizations &texts = AppLocalizations::of();
        const bool costs = !asked().settings.costsHidden;
        const RevenueKpi &kpi = report.kpi;
        m_report = report;
        const QList<KeyFigure::Content> figures{
            {"receipt_long", texts.reportsTotalBilledLabel(), money(kpi.billed)},
            figure("check_circle", texts.reportsTotalCollectedLabel(), money(kpi.collected), Tone::Green),
            figure("schedule", texts.dashboardOutstandingLabel(), money(kpi.outstanding), Tone::Red),
            {"trending_up", texts.reportsAvgInvoiceValueLabel(), money(kpi.avgInvoiceValue)},
            figure("savings", texts.reportsTotalProfitLabel(), money(kpi.totalProfit),
                   toneOfGain(kpi.totalProfit)),
            figure("payments", texts.reportsRealizedProfitLabel(), money(kpi.realizedProfit),
                   toneOfGain(kpi.realizedProfit))};
        // Without costs only the first four figures remain, so the two profits must stay at the
        // end of the list.
        m_amounts->setContents(figures.first(costs ? 6 : 4));
        m_banner->setCount(report.missingCostCount, asked().settings);
        m_exports->setVisible(costs);
        m_profitLegend->setVisible(costs);
        m_count->setText(texts.reportsInvoiceCountInPeriodLabel(kpi.count, asked().scopeLabel()));
        // Either this message is visible or the chart, legend and breakdown are, depending on
        // whether there are any months.
        m_empty->setVisible(report.monthly.isEmpty());
        for (QWidget *part : std::initializer_list<QWidget *>{m_chart, m_legend, m_breakdown})
            part->setVisible(!report.monthly.isEmpty());
        // Also done without any months, so that the hidden chart and table don't keep the previous
        // period.
        m_chart->setData(chartOf(report.monthly, asked()));
        m_table->setTable(revenueTable(report.monthly, asked()));
    }

    RevenueReport m_report;
    KeyFigureRow *m_amounts;
    MissingCostBanner *m_banner;
    QWidget *m_exports;
    Label *m_count;
    QWidget *m_empty;
    BarChart *m_chart;
    QWidget *m_legend;
    QWidget *m_profitLegend = nullptr;
    ReportCard *m_breakdown;
    ReportTableView *m_table;
};

} // namespace

ReportTab *revenueTab(ReportsState &state) {
    return new RevenueTab(state);
}
