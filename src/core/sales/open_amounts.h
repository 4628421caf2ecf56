#pragma once

#include "core/records/invoice_totals.h"
#include "core/storage/condition.h"

#include <functional>

/// What a document comes to and what was paid for it.
class OpenAmount {
public:
    explicit OpenAmount(const InvoiceTerms &terms) : m_calculator(terms) {}

    InvoiceTotals totals() const { return m_calculator.totals(); }

    double total() const { return totals().total(); }

    double paid() const { return m_paid; }

    double balance() const { return InvoiceCalculator::balance(m_paid, total()); }

    InvoiceLineAmount addLine(const InvoiceLineValues &line) { return m_calculator.add(line); }

    void addPayment(double amount) { m_paid += amount; }

private:
    InvoiceTotalsCalculator m_calculator;
    double m_paid = 0;
};

/// A line as the pass has worked it out.
struct PassedLine {
    double quantity = 0;
    InvoiceLineAmount amount;
    /// Price, quantity and discount are all stored.
    bool isComplete = true;
};

/// What else a caller wants from the rows that `openAmounts` reads anyway. Its columns stand first in the
/// row that its function gets; `place` is that of the document in the result.
struct AlsoRead {
    struct Documents {
        QStringList columns;
        /// Called for each document, in the order of the result.
        std::function<void(const Query &row)> read;
    } document;

    struct Lines {
        QStringList columns;
        std::function<void(int place, const Query &row, const PassedLine &line)> read;
    } line;

    struct Payments {
        QStringList columns;
        std::function<void(int place, const Query &row, double amount)> read;
        /// For those who don't ask what is paid: nothing is, then.
        bool skip = false;
    } payment;
};

/// The amounts of every document that meets the condition. They are worked out from
/// the stored rows in one pass, without building documents. A damaged line, which a whole document
/// leaves out, counts here with the numbers that it holds.
QList<OpenAmount> openAmounts(Database &db, const Condition &documents, const AlsoRead &also = {});

/// Whether so many documents are too few to be worth reading all for: looking up more than a quarter of the
/// rows one by one takes longer than going through the table.
bool areFewDocuments(Database &db, qsizetype count);
