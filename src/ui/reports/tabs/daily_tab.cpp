/*
 * Shows sales and cash exchanges day by day, with sums above the table. A change of range reads
 * the database again, whereas a chip rebuilds the figures and lines from the days already read.
 * Both ways end in showView(), which settles the effective view, then fills the figures, the lines
 * and the table in turn. Hidden costs and a missing cash desk each reduce what appears. Pressing a
 * row can lead to the invoices of that day, through the callback in the shared state.
 */
#include "core/reports/tables/sales_tables.h"
#include "core/text/app_date.h"
#include "ui/reports/range_selector.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/chip_row.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int pageSize = 25;

// These numbers are the chips' values, so showView() can compare the chosen value with them
// directly.
enum DailyView { All, Invoices, Exchanges };

class DailyTab : public ReportTab {
public:
    explicit DailyTab(ReportsState &state) : ReportTab(state) {
        const AppLocalizations &texts = AppLocalizations::of();
        addChoice(m_range = new RangeSelector(
                      {DailyMode::today, DailyMode::last30, DailyMode::monthYear, DailyMode::custom},
                      state.settings));
        connect(m_range, &RangeSelector::changed, this, [this] { reload(); });
        m_banner = add(new MissingCostBanner);
        m_view = add(new ChipRow({{texts.invoiceMgmtStatusAllLabel(), int(All)},
                                  {texts.navInvoices(), int(Invoices)},
                                  {texts.reportsTransactionsLabel(), int(Exchanges)}}));
        connect(m_view, &ChipRow::chosen, this, [this] { showView(); });
        m_invoiceHeading = add(Label::groupHeading(texts.navInvoices()));
        m_invoiceFigures = add(new KeyFigureRow);
        m_exchangeHeading = add(Label::groupHeading(texts.reportsCashExchangeTypeLabel()));
        m_exchangeFigures = add(new KeyFigureRow);
        auto *card = add(new ReportCard(texts.reportsDailySalesProfitTitle()));
        m_exports =
            card->addButtons(exportButtons({"daily_report", [this] { return csvOf(m_table->table()); },
                                            [this] { return pdfOf(dailyPaper(m_lines, asked())); }}));
        m_table = card->addTable(new ReportTableView(texts.reportsNoSalesInPeriodMessage(), pageSize));
        m_table->setRowPress(
            {texts.reportsNavInvoiceStatusLabel(), [this](int row) { return opening(row); }});
    }

private:
    void load(ReportQuestion question) override {
        // The range chosen in this tab replaces the period the question came with. The question is
        // a copy, so the page's own period is untouched.
        question.period = m_range->period();
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getDailyReport(db, asked.scope(), asked.settings.includeCashDesk);
            },
            [this](const DailyReport &report) {
                // Kept whole, so that showView() can run again for another chip without a read.
                m_daily = report.daily;
                m_banner->setCount(report.missingCostCount, asked().settings);
                m_exports->setVisible(!asked().settings.costsHidden);
                m_view->setVisible(asked().settings.includeCashDesk);
                showView();
            });
    }

    void showView() {
        // Without the cash desk the chips are hidden, and whatever they were last set to must not
        // count: an earlier choice of Exchanges would otherwise leave the invoices out.
        const int view = asked().settings.includeCashDesk ? m_view->valueAs<int>() : Invoices;
        showFigures(view);
        // The two flags let in exchanges and invoices, in that order: All passes true and true,
        // Invoices false and true, Exchanges true and false.
        m_lines = ReportService::dailyLines(m_daily, view != Invoices, view != Exchanges);
        m_table->setTable(dailyTable(m_lines, asked()));
    }

    void showFigures(int view) {
        const AppLocalizations &texts = AppLocalizations::of();
        const ReportSettings &settings = asked().settings;
        // The sums cover all days read, whatever the view. The view decides just which of the
        // figures are visible.
        DailyPoint sums;
        for (const DailyPoint &day : m_daily)
            sums += day;
        const auto gain = [this](const char *icon, const QString &label, double amount) {
            return figure(icon, label, money(amount), toneOfGain(amount));
        };
        // With the cash desk this profit is labelled as that of the invoices, because the exchange
        // row can carry a total of its own. Without it, the same amount is labelled as the total.
        const QList<KeyFigure::Content> sold{
            {"receipt", texts.reportsSalesColumnLabel(), money(sums.sales)},
            {"inventory_2", texts.reportsCogsColumnLabel(), money(sums.cogs)},
            gain("savings",
                 settings.includeCashDesk ? texts.reportsInvoiceProfitLabel()
                                          : texts.reportsTotalProfitLabel(),
                 sums.invoiceProfit())};
        const QList<KeyFigure::Content> changed{
            {"swap_horiz", texts.reportsTxnsLabel(), formatCount(sums.exchangeCount)},
            {"trending_up", texts.reportsServiceIncomeLabel(), money(sums.exchangeFees)},
            gain("payments", texts.cashExchangeCashLabel(), sums.cashNet),
            gain("account_balance", texts.cashExchangeUpiBankLabel(), sums.upiBankNet),
            gain("savings", texts.reportsTotalProfitLabel(), sums.totalProfit())};
        // The order of the list matters, as first() cuts from the end: with hidden costs the sales
        // remain, and cost of goods and profit drop out.
        m_invoiceFigures->setContents(sold.first(settings.costsHidden ? 1 : 3));
        // The total profit comes last so that it can be cut off. It appears when both kinds are on
        // view and costs are not hidden, making 5 figures; otherwise 4 remain.
        m_exchangeFigures->setContents(changed.first(view == All && !settings.costsHidden ? 5 : 4));
        m_invoiceFigures->setVisible(view != Exchanges);
        m_exchangeFigures->setVisible(view != Invoices);
        // A heading is needed to tell the two groups apart, so a group shown alone goes without.
        m_invoiceHeading->setVisible(view == All);
        m_exchangeHeading->setVisible(view == All);
    }

    /// The action that opens a day's invoices; empty for a day without any.
    std::function<void()> opening(int row) const {
        // The row number is used as an index into m_lines, so the table must keep the order of the
        // lines it was built from.
        const DailyLine &line = m_lines[row];
        const std::optional<QDateTime> day = AppDate::parse(line.point.day);
        if (line.exchange || line.point.invoiceCount == 0 || !day)
            return {};
        // Holds copies of the callback and the day, so a later rebuild of the lines cannot change
        // which day opens. The callback must be set by the time a row is pressed, since calling an
        // empty std::function throws.
        return [open = m_state.openDay, day] { open(day->date()); };
    }

    QList<DailyPoint> m_daily;
    // Always replaced together with the table's contents in showView(); the PDF and the row press
    // both rely on it.
    QList<DailyLine> m_lines;
    RangeSelector *m_range;
    MissingCostBanner *m_banner;
    ChipRow *m_view;
    Label *m_invoiceHeading;
    KeyFigureRow *m_invoiceFigures;
    Label *m_exchangeHeading;
    KeyFigureRow *m_exchangeFigures;
    QWidget *m_exports;
    ReportTableView *m_table;
};

} // namespace

ReportTab *dailyTab(ReportsState &state) {
    return new DailyTab(state);
}
