/*
 * Values the stock on hand: what it cost, what it could sell for, and the difference between them.
 * The read takes nothing from the question, so neither period nor currency narrows the result.
 * showStock() keeps the full valuation for the exports and gives the table a shortened copy.
 * Products left out of the valuation are reported in a warning above the table.
 */
#include "core/reports/tables/sales_tables.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/key_figure_row.h"

namespace {

constexpr int pageSize = 25;
// Limits the table on screen, not the exports, which are built from m_stock.
constexpr int mostRowsShown = 500;

class InventoryTab : public ReportTab {
public:
    explicit InventoryTab(ReportsState &state) : ReportTab(state) {
        const AppLocalizations &texts = AppLocalizations::of();
        m_values = add(new KeyFigureRow);
        m_excluded = add(new HintBox("warning", {}, Tone::Amber));
        auto *card = add(new ReportCard(texts.reportsInventoryBreakdownTitle()));
        card->addButtons(exportButtons({"inventory_valuation",
                                        [this] { return csvOf(inventoryTable(m_stock.rows, asked())); },
                                        [this] { return pdfOf(inventoryPaper(m_stock, asked())); }}));
        m_table = card->addTable(new ReportTableView(texts.reportsNoInventoryDataMessage(), pageSize));
    }

private:
    // The question is unused by the query but still passed to read(), as the display and the
    // exports take their settings from asked().
    void load(ReportQuestion question) override {
        read(
            question,
            [](Database &db, const ReportQuestion &) { return ReportService::getInventoryValuation(db); },
            [this](const InventoryValuation &stock) { showStock(stock); });
    }

    void showStock(const InventoryValuation &stock) {
        const AppLocalizations &texts = AppLocalizations::of();
        const ReportFormat format = inventoryFormat(asked());
        const InventoryValuationSummary &sums = stock.summary;
        // Stock that cost 1200 and would sell for 1500 gives 300. The result is negative when the
        // retail value is below the cost, which is why its tone is chosen from the amount.
        const double locked = sums.retailValue - sums.stockValue;
        m_stock = stock;
        m_values->setContents(
            {{"lock", texts.reportsInventoryBlockedValueLabel(), format.screenMoney(sums.stockValue)},
             {"local_offer", texts.reportsInventoryPotentialSaleValueLabel(),
              format.screenMoney(sums.retailValue)},
             figure("savings", texts.reportsInventoryLockedProfitLabel(), format.screenMoney(locked),
                    toneOfGain(locked)),
             {"layers", texts.reportsInventoryTotalUnitsLabel(), formatCount(double(sums.totalUnits))},
             {"inventory_2", texts.reportsInventoryProductCountLabel(), formatCount(sums.productCount)}});
        m_excluded->setText(texts.reportsInventoryExcludedBannerMessage(sums.excludedCount));
        // With nothing excluded the warning would only say zero, so it is hidden.
        m_excluded->setVisible(sums.excludedCount > 0);
        ReportTable shown = inventoryTable(stock.rows.mid(0, mostRowsShown), asked());
        // Tells the table the full number of rows, which it cannot know from the shortened copy:
        // of 1200 products it receives 500 rows and the count 1200.
        shown.setAllRows(stock.rows.size());
        m_table->setTable(shown);
    }

    InventoryValuation m_stock;
    KeyFigureRow *m_values;
    HintBox *m_excluded;
    ReportTableView *m_table;
};

} // namespace

ReportTab *inventoryTab(ReportsState &state) {
    return new InventoryTab(state);
}
