#pragma once

#include "core/records/invoice_totals.h"
#include "core/storage/condition.h"

#include <QHash>

/// What a document comes to and what was paid for it.
class OpenAmount {
public:
    explicit OpenAmount(const InvoiceTerms &terms) : m_calculator(terms) {}

    double total() const { return m_calculator.totals().total(); }

    double paid() const { return m_paid; }

    double balance() const { return InvoiceCalculator::balance(m_paid, total()); }

    void addLine(const InvoiceLineValues &line) { m_calculator.add(line); }

    void addPayment(double amount) { m_paid += amount; }

private:
    InvoiceTotalsCalculator m_calculator;
    double m_paid = 0;
};

/// The amounts of every document that meets the condition, by its id. They are worked out from the stored
/// rows in one pass, without building documents.
QHash<QString, OpenAmount> openAmounts(Database &db, const Condition &condition);
