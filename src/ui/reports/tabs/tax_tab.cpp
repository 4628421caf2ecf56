/*
 * Builds the tax report: two key figures, and a card with a table of the tax for each rate. load()
 * queries the buckets through read() and fills the figures and the table from the same list. That
 * list is kept in m_buckets for the PDF export, while the CSV export takes the table on the
 * screen.
 */
#include "core/reports/tables/sales_tables.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/cards/turning_row.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int halfRowFrom = 800;

class TaxTab : public ReportTab {
public:
    explicit TaxTab(ReportsState &state) : ReportTab(state), m_figures(new KeyFigureRow) {
        const AppLocalizations &texts = AppLocalizations::of();
        QBoxLayout *half = add(new TurningRow(halfRowFrom, 0))->row();
        // The figures and the stretch after them have the same factor, so the figures get half of
        // the row.
        half->addWidget(m_figures, 1);
        half->addStretch(1);
        auto *card = add(new ReportCard(texts.reportsTaxCollectedByRateTitle()));
        // The exports look up m_table and m_buckets when they are run, so the table may be created
        // after the buttons.
        card->addButtons(exportButtons({"tax_report", [this] { return csvOf(m_table->table()); },
                                        [this] { return pdfOf(taxPaper(m_buckets, asked())); }}));
        card->addAbove(remark(texts.reportsTaxAccrualNote()));
        m_table = card->addTable(new ReportTableView(texts.reportsNoTaxableItemsMessage()));
    }

private:
    void load(ReportQuestion question) override {
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getTaxByRate(db, asked.scope());
            },
            [this](const QList<TaxBucket> &buckets) {
                const AppLocalizations &texts = AppLocalizations::of();
                m_buckets = buckets;
                // The total is added up here from the buckets: 19 and 7 give 26, and an empty list
                // gives 0.
                double tax = 0;
                for (const TaxBucket &bucket : buckets)
                    tax += bucket.taxAmount;
                m_figures->setContents(
                    {{"account_balance", texts.reportsTotalTaxCollectedLabel(), money(tax)},
                     {"pie_chart", texts.reportsTaxRateBucketsLabel(), QString::number(buckets.size())}});
                m_table->setTable(taxTable(buckets, asked()));
            });
    }

    QList<TaxBucket> m_buckets;
    KeyFigureRow *m_figures;
    ReportTableView *m_table;
};

} // namespace

ReportTab *taxTab(ReportsState &state) {
    return new TaxTab(state);
}
