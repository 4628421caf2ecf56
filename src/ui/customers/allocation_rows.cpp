/*
 * Shows invoices as rows with an amount field and creates the rows in batches while the user
 * scrolls. Balances, typed texts and fields share the invoice's index, but m_fields ends at the
 * last row made, while m_typed covers all invoices and is what callers read. Edits and setAmounts
 * both update m_typed and then emit changed.
 */
#include "ui/customers/allocation_rows.h"

#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "core/text/numbers.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/number_field.h"

#include <QBoxLayout>
#include <QLineEdit>
#include <QScrollBar>

namespace {

constexpr int rowsInSight = 5;
constexpr int rowsAtOnce = 20;

} // namespace

AllocationRows::AllocationRows(const QList<Invoice> &invoices)
    : ScrollArea(new QWidget),
      m_invoices(invoices),
      m_typed(invoices.size(), Numbers::toFixed(0, 2)),
      m_rows(new QVBoxLayout(widget())) {
    // Has to be filled before makeRows, which reads the balances for its labels.
    for (const Invoice &invoice : invoices)
        m_balances.append(invoice.outstandingBalance());
    m_rows->setContentsMargins(0, 0, 0, 0);
    m_rows->setSpacing(Gap::inner);
    makeRows(rowsAtOnce);
    m_rows->setAlignment(Qt::AlignTop);
    fitHeight();
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, [this](int value) {
        // Adds a batch once no more than one height of the area is left below. With a maximum of
        // 900 and a height of 200, that is from 700 on.
        if (value >= verticalScrollBar()->maximum() - height())
            makeRows(m_fields.size() + rowsAtOnce);
    });
}

bool AllocationRows::eventFilter(QObject *watched, QEvent *event) {
    if (watched == widget() && event->type() == QEvent::LayoutRequest)
        fitHeight();
    return ScrollArea::eventFilter(watched, event);
}

void AllocationRows::fitHeight() {
    constexpr int row = Height::field + Gap::inner;
    // The top of the next row stays visible, to show that there are more.
    if (m_invoices.size() > rowsInSight)
        return setFixedHeight(rowsInSight * row + Gap::cards);
    // The plain row height is the lower bound. The layout's own height takes over when error texts
    // make rows taller.
    const int usual = int(m_invoices.size()) * row - Gap::tight;
    setFixedHeight(std::max(usual, m_rows->heightForWidth(width())));
}

void AllocationRows::makeRows(qsizetype count) {
    // The count is the wanted total, not the number to add. For 45 invoices, scrolling leads to
    // 20, 40 and then 45 rows, and a smaller count than before does nothing.
    for (qsizetype i = m_fields.size(); i < std::min(count, m_invoices.size()); ++i) {
        const Invoice &invoice = m_invoices[i];
        auto *texts = new QVBoxLayout;
        texts->setSpacing(0);
        texts->addWidget((new Label(invoice.displayNumber(), Text::Body, Weight::Bold))->wrapped());
        texts->addWidget(Label::muted(AppFormatters::formatShortDate(invoice.date), Text::Small));
        auto *balance = new Label(AmountFormat::withSymbol(invoice.currencySymbol, m_balances[i]), Text::Body,
                                  Weight::Regular, Tone::Amber);
        balance->setAlignment(Qt::AlignRight | Qt::AlignVCenter);

        auto *field = new NumberField({}, {.decimals = TypedNumbers::mostDecimals});
        // Taken from m_typed, so a row made late shows an amount that was set before it existed.
        field->setText(m_typed[i]);
        auto *line = field->findChild<QLineEdit *>();
        line->setAlignment(Qt::AlignRight);
        field->setAccessibleName(invoice.displayNumber());
        connect(field, &TextField::edited, this, [this, i](const QString &text) {
            m_typed[i] = text;
            Q_EMIT changed();
        });
        m_fields.append(field);

        auto *row = new QHBoxLayout;
        row->setSpacing(Gap::controls);
        row->addLayout(texts, 3);
        row->addWidget(balance, 2);
        row->addWidget(field, 2);
        m_rows->addLayout(row);
    }
}

void AllocationRows::setAmounts(const QList<double> &amounts) {
    for (int i = 0; i < amounts.size(); ++i) {
        m_typed[i] = Numbers::toFixed(amounts[i], 2);
        // Null for an invoice without a row. Its amount waits in m_typed until makeRows gets
        // there.
        if (NumberField *field = m_fields.value(i)) {
            field->setText(m_typed[i]);
            field->setError({});
        }
    }
    Q_EMIT changed();
}

void AllocationRows::focusRow(int invoice) {
    // The row may not exist yet: index 37 needs 38 rows before its field can be focused.
    makeRows(invoice + 1);
    m_fields[invoice]->setFocus(Qt::TabFocusReason);
    reveal(m_fields[invoice]);
}
