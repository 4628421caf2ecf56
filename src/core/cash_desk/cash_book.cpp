/*
 * Works out what is in the till and at the bank from two sources, the rows of cash_ledger and
 * those of invoice_payments. The constructor reads the opening balance first, because it decides
 * whether payments count and from which day. Sums, counts and lists of payments all take their
 * condition from paymentsIn, so they agree on which payments belong. The sums over all time are
 * kept in m_allPaid, so a book must not be used on after payments have changed.
 */
#include "core/cash_desk/cash_book.h"

#include "core/cash_desk/cash_ledger_service.h"
#include "core/company/settings_service.h"
#include "core/records/payment_method.h"

namespace {

using CountsAs = PaymentMethod::CountsAs;
const QString isCounted = PaymentMethod::isOneOf({CountsAs::Cash, CountsAs::Bank});
/// Of a payment that is counted: it is in cash, and otherwise at the bank.
const QString isCash = PaymentMethod::isOneOf({CountsAs::Cash});

/// `column` holds days or times.
Condition inRange(const QString &column, const CashRange &range) {
    Condition condition("TRUE");
    if (range.from)
        condition.add(column + " >= ?", AppDate::dateKey(*range.from));
    // The limit is the day after, exclusive, so that times on the last day still count: with 31
    // March as the end, a row from 18:00 that day lies below the key of 1 April.
    if (range.to)
        condition.add(column + " < ?", AppDate::dateKey(range.to->addDays(1)));
    return condition;
}

Condition ledgerIn(const CashRange &range, const QString &type) {
    Condition condition = inRange("date_time", range);
    return type.isEmpty() ? condition : condition.add("entry_type = ?", type);
}

/// The first row of two sums.
std::pair<double, double> twoSums(Database &db, const QString &select, const Condition &condition) {
    // TOTAL gives 0 rather than NULL when no row matches, and an aggregate without grouping always
    // gives one row, so neither needs a check.
    Query row = db.query(select + " WHERE " + condition.text(), condition.values());
    row.next();
    return {row.get<double>(0), row.get<double>(1)};
}

QStringList uncountedInvoices(Database &db) {
    return db.values<QString>("SELECT id FROM invoices WHERE deleted_at IS NOT NULL OR currency_code <> ?",
                              SettingsService::getCurrency(db).code);
}

} // namespace

// This relies on opening being declared before m_uncountedInvoices. Without an opening no payment
// counts, so the invoices need not be read.
CashBook::CashBook(Database &db)
    : opening(CashLedgerService::getOpening(db)),
      m_db(db),
      m_uncountedInvoices(opening ? uncountedInvoices(db) : QStringList()) {}

std::optional<QDate> CashBook::openingDay() const {
    return opening ? std::optional(opening->dateTime.date()) : std::nullopt;
}

std::optional<Condition> CashBook::paymentsIn(const CashRange &range, const QString &type) const {
    if (!opening || (!type.isEmpty() && type != CashEntryType::invoicePayment))
        return std::nullopt;
    // A missing date is less than any other, so an open start becomes the opening day and an
    // earlier one is raised to it: from 1 March, with the opening on 10 March, payments count from
    // the 10th.
    return inRange("date_paid", {std::max(range.from, openingDay()), range.to})
        .add(isCounted)
        .addIn("invoice_id NOT", m_uncountedInvoices);
}

CashBalances CashBook::getBalances(std::optional<QDate> before) const {
    // A range includes its last day, so the balance at the start of 10 March runs to the 9th. The
    // opening is itself a row of the ledger, so its amounts are already in the sum.
    const CashRange counted{openingDay(), before ? std::optional(before->addDays(-1)) : std::nullopt};
    // Nearly all rows count, and an index would only make the way to them longer.
    const auto [cash, upiBank] =
        twoSums(m_db, "SELECT TOTAL(cash_delta), TOTAL(upi_delta) FROM cash_ledger NOT INDEXED",
                ledgerIn(counted, {}));
    const CashBalances paid = paidIn(counted).sums;
    return {cash + paid.cash, upiBank + paid.upiBank};
}

CashBook::Paid CashBook::paidIn(const CashRange &range) const {
    const std::optional<Condition> payments = paymentsIn(range, {});
    if (!payments)
        return {};
    // An open or earlier start selects the same payments as the opening day, since paymentsIn
    // raises it; that is why they can share m_allPaid.
    const bool fromOpening = range.from <= openingDay();
    const bool isAll = fromOpening && !range.to;
    if (isAll && m_allPaid)
        return *m_allPaid;
    Query row = m_db.query(QString("SELECT TOTAL(amount_paid) FILTER (WHERE %1), TOTAL(amount_paid) FILTER "
                                   "(WHERE NOT %1), COUNT(*) FROM invoice_payments %2 WHERE %3")
                               .arg(isCash, fromOpening ? "NOT INDEXED" : "", payments->text()),
                           payments->values());
    row.next();
    const Paid paid{{row.get<double>(0), row.get<double>(1)}, row.get<int>(2)};
    if (isAll)
        m_allPaid = paid;
    return paid;
}

CashBalances CashBook::balancesAtStart(const CashRange &range) const {
    // For the opening day itself getBalances would sum an empty range and give 0, hence the
    // opening amounts below. Without an opening, a given start is greater than the missing day, so
    // the ledger before it is summed.
    if (range.from > openingDay())
        return getBalances(range.from);
    return opening ? CashBalances{opening->cashDelta, opening->upiDelta} : CashBalances();
}

CashPeriodTotals CashBook::getPeriodTotals(QDate from, QDate to) const {
    const auto [fees, expenses] = twoSums(m_db,
                                          "SELECT TOTAL(service_fee), TOTAL(-cash_delta - upi_delta) "
                                          "FILTER (WHERE entry_type = 'expense') FROM cash_ledger",
                                          ledgerIn({from, to}, {}));
    return {fees, expenses};
}

QList<CashLedgerEntry> CashBook::getEntries(const CashRange &range, const QString &type,
                                            const Paging &paging) const {
    // Each half gives its own newest rows up to the end of the page.
    const auto newest = [&](const QString &select, const Condition &condition, const char *order) {
        // A page may come wholly from one half, so each must be read to its end: with offset 20
        // and 10 rows a page, up to 30 of each are read and sorted together, and 10 are kept after
        // the first 20.
        return readRecords<CashLedgerEntry>(
            m_db.query(select + " WHERE " + condition.text() + " ORDER BY " + order + " LIMIT ?",
                       condition.values(), paging.offset() + paging.pageSize));
    };
    QList<CashLedgerEntry> entries =
        newest("SELECT *, EXISTS (SELECT 1 FROM cash_ledger_history WHERE entry_id = cash_ledger.id AND "
               "+action = 'edit') AS edited FROM cash_ledger",
               ledgerIn(range, type), "date_time DESC, entry_type = 'opening', rowid DESC");
    // The columns take the names of the ledger's, so that both halves become the same records. The
    // condition yields 1 or 0: 500 paid in cash gives a cash_delta of 500 and an upi_delta of 0.
    if (const std::optional<Condition> payments = paymentsIn(range, type))
        entries += newest(
            QString(
                "SELECT id, 'invoice_payment' AS entry_type, receipt_number, amount_paid AS exchange_amount, "
                "payment_method AS fee_method, amount_paid * (%1) AS cash_delta, "
                "amount_paid * (NOT %1) AS upi_delta, "
                "(SELECT customer_name FROM invoices WHERE invoices.id = invoice_id) AS customer_name, "
                "date_paid AS date_time, invoice_number AS notes FROM invoice_payments")
                .arg(isCash),
            *payments, "date_paid DESC, rowid DESC");
    // Payments stand at midnight, as the opening does, and came after it.
    std::ranges::stable_sort(entries, std::greater(), [](const CashLedgerEntry &entry) {
        return std::pair(entry.dateTime, entry.entryType != CashEntryType::opening);
    });
    return entries.mid(paging.offset(), paging.pageSize);
}

int CashBook::countEntries(const CashRange &range, const QString &type) const {
    // paidIn knows no type, so paymentsIn must first tell whether payments are listed at all.
    const int paid = paymentsIn(range, type) ? paidIn(range).count : 0;
    return countRows<CashLedgerEntry>(m_db, ledgerIn(range, type)) + paid;
}
