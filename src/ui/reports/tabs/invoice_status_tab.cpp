/*
 * Lists invoices by payment status, for a range or for one day set in the shared state. load()
 * chooses the period, labels it and reads the rows; the rows are then counted once for each filter
 * and cut down to the chosen one for the table. A chip changes the shared filter and filters the
 * kept rows again, while a change of range or clearing the day starts a new read.
 */
#include "core/reports/tables/customer_tables.h"
#include "ui/reports/range_selector.h"
#include "ui/reports/report_parts.h"
#include "ui/reports/report_table_view.h"
#include "ui/reports/tabs/tabs.h"
#include "ui/widgets/cards/chip_row.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/controls/chip.h"
#include "ui/widgets/controls/label.h"

namespace {

constexpr int pageSize = 25;

struct Filter {
    InvoiceFilter filter;
    const char *icon;
    Tone tone;
};

// One list feeds both the chips and the key figures, so their order here is the order of both.
constexpr Filter filters[] = {{InvoiceFilter::all, "receipt_long", Tone::Blue},
                              {InvoiceFilter::paid, "check_circle", Tone::Green},
                              {InvoiceFilter::partial, "timelapse", Tone::Amber},
                              {InvoiceFilter::unpaid, "schedule", Tone::Red},
                              {InvoiceFilter::overdue, "warning", Tone::Red}};

class InvoiceStatusTab : public ReportTab {
public:
    explicit InvoiceStatusTab(ReportsState &state) : ReportTab(state) {
        addRangeChoice();
        m_figures = add(new KeyFigureRow);
        QList<ChipRow::Entry> chips;
        for (const Filter &one : filters)
            chips.append({filterLabel(one.filter), int(one.filter)});
        m_chips = new ChipRow(chips);
        // The choice goes into the shared state first, because showKept() takes the filter from
        // there and not from the chips.
        connect(m_chips, &ChipRow::chosen, this, [this](const QVariant &filter) {
            m_state.statusFilter = InvoiceFilter(filter.toInt());
            showKept();
        });
        auto *card = add(new ReportCard(m_chips));
        // The CSV and the PDF are built from the table as filtered, so they hold the invoices of
        // the chosen status and not all that were read.
        card->addButtons(exportButtons(
            {"invoice_status", [this] { return csvOf(m_table->table()); },
             [this] { return pdfOf(statusPaper(m_table->table(), m_state.statusFilter, asked())); }}));
        m_table = card->addTable(
            new ReportTableView(AppLocalizations::of().reportsNoInvoicesMatchFilterMessage(), pageSize));
    }

private:
    void addRangeChoice() {
        addChoice(m_dated = remark());
        addChoice(m_range = new RangeSelector({DailyMode::last30, DailyMode::monthYear}, m_state.settings));
        connect(m_range, &RangeSelector::changed, this, [this] { reload(); });
        // Stands in for the range selector while a single day is set; load() shows one of the two
        // and hides the other.
        addChoice(m_singleDay = new QWidget);
        auto *row = new QHBoxLayout(m_singleDay);
        row->setContentsMargins(0, 0, 0, 0);
        row->addWidget(new MarkView(Marks::icon("event", &QvPalette::primary)));
        row->addWidget(m_day = new Label({}, Text::Body, Weight::Bold, &QvPalette::primary));
        auto *clear = new Button(Button::Kind::Text, AppLocalizations::of().actionClear());
        row->addWidget(clear);
        row->addStretch(1);
        connect(clear, &QPushButton::clicked, this, [this] {
            // The day must be gone before the reload, or load() would choose it again. After that
            // the period comes from the range selector, which kept its value while hidden.
            m_state.statusDay.reset();
            reload();
        });
    }

    void load(ReportQuestion question) override {
        const AppLocalizations &texts = AppLocalizations::of();
        const std::optional<QDate> day = m_state.statusDay;
        // A single day takes precedence over the range and becomes a period that begins and ends
        // on it.
        question.period = day ? Period{*day, *day} : m_range->period();
        m_dated->setText(texts.reportsShowingInvoicesDatedLabel(statusRangeLabel(question)));
        // Set in either case, but visible for a single day alone, when the start of the period is
        // that day.
        m_day->setText(texts.reportsFilteredToDateLabel(question.format().day(question.period.from)));
        m_range->setVisible(!day);
        m_singleDay->setVisible(day.has_value());
        read(
            question,
            [](Database &db, const ReportQuestion &asked) {
                return ReportService::getInvoiceStatusList(db, asked.scope(), asked.today);
            },
            [this](const QList<InvoiceStatusRow> &rows) {
                m_rows = rows;
                showCounts();
                showKept();
            });
    }

    // Counts over all rows read, not over the filtered ones, so the numbers on the chips stay the
    // same whichever chip is chosen.
    void showCounts() {
        QList<KeyFigure::Content> figures;
        for (const Filter &one : filters) {
            // as_const keeps the iteration from detaching the list, which would copy the rows if
            // they are shared.
            const auto count = std::ranges::count_if(std::as_const(m_rows), [&](const InvoiceStatusRow &row) {
                return ReportService::keeps(one.filter, row);
            });
            const QString label = one.filter == InvoiceFilter::all
                                      ? AppLocalizations::of().reportsTotalInvoicesLabel()
                                      : filterLabel(one.filter);
            figures.append(figure(one.icon, label, formatCount(double(count)), one.tone));
            // Chips are looked up by the filter's number, the same value they were created with.
            m_chips->chip(int(one.filter))->setCount(count);
        }
        m_figures->setContents(figures);
    }

    void showKept() {
        const InvoiceFilter filter = m_state.statusFilter;
        // Works on a copy: removeIf() detaches it, so m_rows stays complete for the next filter.
        QList<InvoiceStatusRow> kept = m_rows;
        kept.removeIf([filter](const InvoiceStatusRow &row) { return !ReportService::keeps(filter, row); });
        // Brings the chips in line with the shared state, which may already hold a filter other
        // than the first when this tab is built.
        m_chips->setValue(int(filter));
        m_table->setTable(statusTable(kept, asked()));
    }

    QList<InvoiceStatusRow> m_rows;
    Label *m_dated;
    RangeSelector *m_range;
    QWidget *m_singleDay;
    Label *m_day;
    KeyFigureRow *m_figures;
    ChipRow *m_chips;
    ReportTableView *m_table;
};

} // namespace

ReportTab *invoiceStatusTab(ReportsState &state) {
    return new InvoiceStatusTab(state);
}
