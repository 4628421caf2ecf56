/*
 * Shows how many quotations and invoices fall in the chosen scope, and the conversion rate between
 * them. The explanation of the rate is fixed text placed once by the constructor, while load()
 * replaces the figures after each read. The tab keeps no result of its own.
 */
#include "core/reports/queries/revenue.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/controls/label.h"

namespace {

class QuotationsTab : public ReportTab {
public:
    explicit QuotationsTab(ReportsState &state) : ReportTab(state), m_figures(add(new KeyFigureRow)) {
        const AppLocalizations &texts = AppLocalizations::of();
        add(new ReportCard(texts.reportsAboutConversionRateTitle()))
            ->addAbove(remark(texts.reportsConversionRateExplanationBody()));
    }

private:
    // The question is used as it came, with no range of the tab's own. The rate arrives ready from
    // the query and is just formatted here, so any rule for a period without quotations belongs
    // there.
    void load(ReportQuestion question) override {
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getQuotationStats(db, asked.scope());
            },
            [this](const QuotationStats &stats) {
                const AppLocalizations &texts = AppLocalizations::of();
                m_figures->setContents(
                    {{"request_quote", texts.reportsQuotationsIssuedLabel(), formatCount(stats.quotations)},
                     {"receipt", texts.reportsInvoicesInPeriodLabel(), formatCount(stats.invoices)},
                     {"trending_up", texts.reportsConversionRateLabel(),
                      formatPercent(stats.conversionRate, 1)}});
            });
    }

    KeyFigureRow *m_figures;
};

} // namespace

ReportTab *quotationsTab(ReportsState &state) {
    return new QuotationsTab(state);
}
