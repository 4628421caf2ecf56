/*
 * Shows how invoices divide by payment status, and which amounts are still outstanding by age. One
 * read supplies all three cards: the ring with its legend, the summary by age and the detailed
 * list. The result is also kept, because the PDF offered by both ageing cards is built from it,
 * while each CSV comes from the table of its own card.
 */
#include "core/reports/tables/customer_tables.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/turning_row.h"
#include "ui/widgets/charts/legend_entry.h"
#include "ui/widgets/charts/ring_chart.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int pageSize = 10;
constexpr int legendBesideFrom = 480;

// Ties a status to the counter that holds its number, by a pointer to member, so that legend and
// ring can be filled in one loop.
struct Share {
    InvoiceFilter status;
    int StatusBreakdown::*count;
    Tone tone;
};

// The order fixes that of the legend entries and the slices, which setCounts() matches by
// position.
constexpr Share shares[] = {{InvoiceFilter::paid, &StatusBreakdown::paid, Tone::Green},
                            {InvoiceFilter::partial, &StatusBreakdown::partial, Tone::Amber},
                            {InvoiceFilter::unpaid, &StatusBreakdown::unpaid, Tone::Red}};

// Holds both an empty message and the ring with its legend, and shows one of them depending on the
// number of invoices.
class StatusCard : public ReportCard {
public:
    StatusCard()
        : ReportCard(AppLocalizations::of().reportsPaymentStatusBreakdownTitle()),
          m_empty(addAbove(emptyState(AppLocalizations::of().reportsNoInvoicesInPeriodMessage()))),
          m_shown(addAbove(new TurningRow(legendBesideFrom, Gap::sections))),
          m_ring(new RingChart({.holeRadius = 48, .thickness = 44, .gap = 2})),
          m_total(remark()) {
        auto *legend = new QVBoxLayout;
        legend->setSpacing(Gap::inner);
        legend->addStretch(1);
        // Adds exactly one entry for each share, in order; setCounts() relies on this when it
        // indexes m_legend.
        for (const Share &share : shares)
            legend->addWidget(
                m_legend.emplaceBack(LegendEntry::ofSlice(share.tone, filterLabel(share.status))));
        legend->addWidget(m_total);
        legend->addStretch(1);
        m_shown->row()->addWidget(m_ring);
        m_shown->row()->addLayout(legend);
        m_shown->row()->addStretch(1);
    }

    void setCounts(const StatusBreakdown &counts) {
        m_empty->setVisible(counts.total() == 0);
        m_shown->setVisible(counts.total() > 0);
        QList<RingChart::Slice> slices;
        for (const Share &share : shares) {
            const int count = counts.*share.count;
            // The divisor is at least 1, so no invoices give 0 percent instead of a division by
            // zero. With 3 of 8 invoices the share is 37.5; the factor 100.0 keeps the division
            // from being done in integers.
            const double percent = 100.0 * count / std::max(1, counts.total());
            // The number of slices so far is the index of the current share, so this line must
            // stay ahead of the append: the first pass sees 0, the second 1.
            m_legend[slices.size()]->setFigure(QString("%1  (%2)").arg(count).arg(formatPercent(percent, 1)));
            slices.append({QString("%1 %2").arg(filterLabel(share.status)).arg(count), double(count),
                           share.tone, formatPercent(percent, 0)});
        }
        m_ring->setSlices(slices);
        m_total->setText(AppLocalizations::of().reportsTotalInvoicesCountLabel(counts.total()));
    }

private:
    QWidget *m_empty;
    TurningRow *m_shown;
    RingChart *m_ring;
    QList<LegendEntry *> m_legend;
    Label *m_total;
};

class ReceivablesTab : public ReportTab {
public:
    explicit ReceivablesTab(ReportsState &state) : ReportTab(state), m_status(add(new StatusCard)) {
        const AppLocalizations &texts = AppLocalizations::of();
        m_summaryCard = add(new ReportCard(texts.reportsArAgingSummaryTitle()));
        m_summary = addAgeing(m_summaryCard, "ar_aging_summary");
        m_detailCard = add(new ReportCard(QString()));
        m_detail = addAgeing(m_detailCard, "aged_receivables");
    }

private:
    /// Each card has its own CSV, and both have the same PDF.
    ReportTableView *addAgeing(ReportCard *card, const QString &csvName) {
        // The CSV captures this local pointer, so each card exports its own table although both go
        // through the same method.
        auto *view = card->addTable(
            new ReportTableView(AppLocalizations::of().reportsNoOutstandingInvoicesMessage(), pageSize));
        // The last name is for the PDF, which would otherwise have no name separate from the
        // CSV's.
        card->addButtons(
            exportButtons({csvName, [view] { return csvOf(view->table()); },
                           [this] { return pdfOf(agingPaper(m_receivables, asked())); }, "ar_aging"}));
        return view;
    }

    void load(ReportQuestion question) override {
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getReceivables(db, asked.scope(), asked.today);
            },
            [this](const Receivables &receivables) {
                // The PDF reads this member when it is asked for, so it must be replaced along
                // with the tables or the two would disagree.
                m_receivables = receivables;
                m_status->setCounts(receivables.statusBreakdown);
                // Without outstanding amounts the summary disappears, while the detail card stays
                // and its table can show the message for an empty list.
                m_summaryCard->setVisible(!receivables.agedSummary.isEmpty());
                m_summary->setTable(agedSummaryTable(receivables.agedSummary, asked()));
                m_detailCard->setHeading(
                    AppLocalizations::of().reportsAgedReceivablesTitle(receivables.agedReceivables.size()));
                m_detail->setTable(agedDetailTable(receivables.agedReceivables, asked()));
            });
    }

    Receivables m_receivables;
    StatusCard *m_status;
    ReportCard *m_summaryCard;
    ReportTableView *m_summary;
    ReportCard *m_detailCard;
    ReportTableView *m_detail;
};

} // namespace

ReportTab *receivablesTab(ReportsState &state) {
    return new ReceivablesTab(state);
}
