/*
 * Ranks customers by what they bring in, as bars and as a table, and offers their statements on a
 * second card. Both cards are built at once; the chips switch which one is visible and start no
 * new read. load() fetches the ranking, and when that arrives the statements card gets its
 * question as well. The exports draw on what the cards and the kept ranking hold when they are
 * asked for.
 */
#include "core/reports/tables/customer_tables.h"
#include "documents/customer_statement_pdf_service.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/statements_card.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/chip_row.h"

namespace {

constexpr int pageSize = 10;
constexpr int barCount = 5;

enum CustomerReportMode { Overview, Statements };

class CustomersTab : public ReportTab {
public:
    explicit CustomersTab(ReportsState &state) : ReportTab(state) {
        const AppLocalizations &texts = AppLocalizations::of();
        addChoice(m_mode = new ChipRow({{texts.reportsOverviewLabel(), int(Overview)},
                                        {texts.reportsStatementsLabel(), int(Statements)}}));
        // Decided once, at construction: a customer already set in the shared state opens the
        // statements, otherwise the ranking comes first.
        m_mode->setValue(int(state.statementCustomerKey ? Statements : Overview));
        connect(m_mode, &ChipRow::chosen, this, [this] { showMode(); });

        m_overview = add(new ReportCard(QString()));
        m_overview->addButtons(exportButtons({"top_customers", [this] { return csvOf(m_table->table()); },
                                              [this] { return pdfOf(customerPaper(m_top, asked())); }}));
        m_bars = m_overview->addAbove(new BarList);
        m_table = m_overview->addTable(new ReportTableView(texts.reportsNoCustomerDataMessage(), pageSize));

        m_statements = add(new StatementsCard(state));
        m_statements->addButtons(exportButtons({"customer_statement", [this] { return statementsAsCsv(); },
                                                [this] { return statementsAsPdf(); }}));
        // Must come after both cards are built, as showMode() uses them. Without it neither card
        // would be hidden until a chip is chosen.
        showMode();
    }

private:
    void load(ReportQuestion question) override {
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getTopCustomers(db, asked.scope());
            },
            [this](const CustomerRanking &top) {
                showTop(top);
                m_statements->setQuestion(asked());
            });
    }

    void showMode() {
        m_overview->setVisible(m_mode->valueAs<int>() == Overview);
        m_statements->setVisible(m_mode->valueAs<int>() == Statements);
    }

    // The heading counts the whole ranking and the table is given all of it, while the bars stop
    // at barCount: 8 customers make 5 bars, and 3 make 3, since mid() ends with the list.
    void showTop(const CustomerRanking &top) {
        m_top = top;
        m_overview->setHeading(
            top.best.isEmpty() ? QString()
                               : AppLocalizations::of().reportsTopCustomersByRevenueTitle(top.best.size()));
        QList<BarList::Bar> bars;
        for (const TopCustomer &customer : top.best.mid(0, barCount))
            bars.append({customer.name, customer.paid});
        m_bars->setBars(bars, asked().format());
        m_table->setTable(customerTable(top, asked()));
    }

    // An empty function means there is nothing to export. Otherwise the result is taken now and
    // captured without the tab, so the export does not read the card again when it runs.
    MakeCsv statementsAsCsv() const {
        const auto shown = m_statements->shown();
        if (!shown)
            return {};
        return [shown] { return statementsCsv(*shown); };
    }

    MakePdf statementsAsPdf() const {
        const auto shown = m_statements->shown();
        // Stricter than the CSV: a result that is there but empty gives no PDF. The branding
        // choice is also fixed here, before the drawing starts.
        if (!shown || shown->isEmpty())
            return {};
        return [shown, branding = asked().settings.showBranding](const Letterhead &letterhead) {
            return CustomerStatementPdfService::draw(letterhead, *shown, branding);
        };
    }

    CustomerRanking m_top;
    ChipRow *m_mode;
    ReportCard *m_overview;
    BarList *m_bars;
    ReportTableView *m_table;
    StatementsCard *m_statements;
};

} // namespace

ReportTab *customersTab(ReportsState &state) {
    return new CustomersTab(state);
}
