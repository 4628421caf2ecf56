#pragma once

#include "core/records/invoice.h"
#include "ui/widgets/cards/scroll_area.h"

class NumberField;
class QVBoxLayout;

/// The open invoices of one currency, each with a field for the amount to pay. Since there may be hundreds,
/// rows are created while scrolling.
class AllocationRows : public ScrollArea {
    Q_OBJECT

public:
    explicit AllocationRows(const QList<Invoice> &invoices);

    const QList<Invoice> &invoices() const { return m_invoices; }
    const QList<double> &balances() const { return m_balances; }
    const QStringList &typed() const { return m_typed; }

    void setAmounts(const QList<double> &amounts);
    void focusRow(int invoice);

Q_SIGNALS:
    void changed();

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    /// As long as all rows are in sight, they stay so when error texts appear below the fields.
    void fitHeight();
    void makeRows(qsizetype count);

    const QList<Invoice> m_invoices;
    QList<double> m_balances;
    QStringList m_typed;
    QVBoxLayout *m_rows;
    QList<NumberField *> m_fields;
};
