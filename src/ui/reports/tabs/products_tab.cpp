/*
 * Ranks products by revenue or by profit, as bars and as a table. The button switches the measure
 * and reads again, because the database query does the ranking. load() first settles whether
 * profit may be used at all, and showRanking() then words the heading and the button to match.
 * When costs are hidden, the button and the exports are hidden too.
 */
#include "core/reports/tables/sales_tables.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"

namespace {

constexpr int pageSize = 10;
constexpr int barCount = 10;

class ProductsTab : public ReportTab {
public:
    explicit ProductsTab(ReportsState &state) : ReportTab(state), m_card(add(new ReportCard(QString()))) {
        m_rank = m_card->addButtons(new Button(Button::Kind::Text, {}));
        m_rank->setSmall();
        connect(m_rank, &QPushButton::clicked, this, [this] {
            // Sorting the rows at hand would not do: the best products by profit can be others
            // than the best by revenue.
            m_rankByProfit = !m_rankByProfit;
            reload();
        });
        m_exports = m_card->addButtons(
            exportButtons({"top_products", [this] { return csvOf(m_table->table()); },
                           [this] { return pdfOf(productPaper(m_products, m_rankByProfit, asked())); }}));
        m_banner = m_card->addAbove(new MissingCostBanner);
        m_bars = m_card->addAbove(new BarList);
        m_table = m_card->addTable(
            new ReportTableView(AppLocalizations::of().reportsNoProductDataMessage(), pageSize));
    }

private:
    // Hidden costs reset the choice itself and not just this read, so the ranking stays by revenue
    // when costs become visible again, until the button is pressed.
    void load(ReportQuestion question) override {
        // Even the order of a ranking by profit would reveal hidden costs.
        m_rankByProfit = m_rankByProfit && !question.settings.costsHidden;
        // The measure is copied into the query, so pressing the button meanwhile does not alter a
        // read already under way.
        read(
            question,
            [byProfit = m_rankByProfit](Database &db, const ReportQuestion &asked) {
                return ReportService::getTopProducts(db, asked.scope(), byProfit);
            },
            [this](const ProductRanking &ranking) { showRanking(ranking); });
    }

    void showRanking(const ProductRanking &ranking) {
        const AppLocalizations &texts = AppLocalizations::of();
        m_products = ranking;
        const QList<TopProduct> &best = ranking.best;
        const QString metric = m_rankByProfit ? texts.reportsProfitLabel() : texts.reportsNavRevenueLabel();
        // An empty ranking gets no heading, which would otherwise announce a top zero. The table
        // has its own message for that case.
        m_card->setHeading(best.isEmpty() ? QString()
                                          : texts.reportsTopProductsByMetricTitle(best.size(), metric));
        // The button names the measure in force, not the one a press would switch to.
        m_rank->setText(m_rankByProfit ? texts.reportsRankByProfitLabel()
                                       : texts.reportsRankByRevenueLabel());
        m_rank->setIcon(m_rankByProfit ? "trending_up" : "payments");
        m_rank->setVisible(!asked().settings.costsHidden);
        m_exports->setVisible(!asked().settings.costsHidden);
        m_banner->setCount(ranking.missingCostCount, asked().settings);
        QList<BarList::Bar> bars;
        // mid() stops at the end of the list, so 4 products give 4 bars and 14 give 10.
        for (const TopProduct &product : best.mid(0, barCount))
            bars.append({product.productName, product.revenue});
        m_bars->setBars(bars, asked().format());
        m_table->setTable(productTable(m_products, asked()));
    }

    bool m_rankByProfit = false;
    // Kept for the PDF, which is built from the ranking and not from the table.
    ProductRanking m_products;
    ReportCard *m_card;
    Button *m_rank;
    QWidget *m_exports;
    MissingCostBanner *m_banner;
    BarList *m_bars;
    ReportTableView *m_table;
};

} // namespace

ReportTab *productsTab(ReportsState &state) {
    return new ProductsTab(state);
}
