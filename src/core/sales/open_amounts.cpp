/*
 * Works out the amounts of many documents with one query each for terms, lines and payments,
 * without loading whole invoices. `Pass` reads the terms first, which fixes the place of each
 * document in the result; lines and payments are then added at that place, found by the document's
 * id. A caller can have extra columns read in the same queries and gets the rows through
 * callbacks. Its columns stand first in a row, so the ones needed here are counted from `first`.
 */
#include "core/sales/open_amounts.h"

#include "core/records/invoice.h"
#include "core/storage/text_bytes.h"

namespace {

/// "SELECT" with the columns that the caller wants, and then those that `openAmounts` needs.
QString select(const QStringList &first, const char *rest) {
    // The caller's columns thus begin at 0: "date" with "id, tax_rate" gives "SELECT date, id,
    // tax_rate". With no columns `join` adds no comma.
    return "SELECT " + (first + QStringList(rest)).join(", ");
}

// An empty text and "[]" have at most two bytes, and an array with something in it has more, so
// the length is enough to decide.
double sumOfCharges(const Query &row, int column) {
    // Most documents have none, and reading JSON costs more than the rest of the row.
    if (row.get<std::string_view>(column).size() <= std::string_view("[]").size())
        return 0;
    double sum = 0;
    for (const AdditionalCost &cost : row.get<QList<AdditionalCost>>(column))
        sum += cost.amount;
    return sum;
}

// Text that matches no mode gives the default of `InvoiceTerms` and doesn't fail.
TaxMode taxModeOf(std::string_view stored) {
    for (const auto &[mode, text] : storedTexts<TaxMode>)
        if (stored == text)
            return mode;
    return InvoiceTerms().taxMode;
}

// It keeps references to the condition and the callbacks, so it must not outlive them. `run` moves
// the result out and is meant for a single call.
class Pass {
public:
    Pass(Database &db, const Condition &documents, const AlsoRead &also)
        : m_db(db), m_documents(documents), m_also(also) {}

    QList<OpenAmount> run() {
        readTerms();
        if (m_amounts.isEmpty())
            return {};
        readLines();
        // When payments are skipped, the amounts come back as if nothing had been paid.
        if (!m_also.payment.skip)
            readPayments();
        return std::move(m_amounts);
    }

private:
    void readTerms() {
        const int first = int(m_also.document.columns.size());
        Query rows = m_db.query(select(m_also.document.columns,
                                       "id, tax_rate, tax_mode, additional_costs, invoice_discount_type, "
                                       "invoice_discount_value FROM invoices WHERE ") +
                                    m_documents.text(),
                                m_documents.values());
        while (rows.next()) {
            InvoiceTerms terms{.taxMode = taxModeOf(rows.get<std::string_view>(first + 2)),
                               .taxRate = rows.get<double>(first + 1),
                               .additionalCostsTotal = sumOfCharges(rows, first + 3),
                               .invoiceDiscountValue = rows.get<double>(first + 5)};
            if (terms.invoiceDiscountValue != 0)
                rows.read(first + 4, terms.invoiceDiscountType);
            // The size before the append is the index the new amount will get: 0 for the first
            // document. After the append it would point one too far.
            m_places[rows.get<std::string_view>(first)] = int(m_amounts.size());
            m_amounts.emplaceBack(terms);
            // No place is passed here, but the calls come in the order of the result: the third
            // call belongs to the third amount.
            if (m_also.document.read)
                m_also.document.read(rows);
        }
    }

    void readLines() {
        forEachRow(m_also.line.columns,
                   "invoice_id, COALESCE(unit_price, product_price), quantity, discount, discount_per_unit, "
                   "discount_is_percent, extra_cost, product_tax_rate, product_price_includes_tax "
                   "FROM invoice_items",
                   [this](int place, const Query &row, int first) {
                       InvoiceLineValues line{.price = row.get<double>(first + 1),
                                              .quantity = 1,
                                              .discount = row.get<double>(first + 3),
                                              .discountPerUnit = row.get<bool>(first + 4),
                                              .discountIsPercent = row.get<bool>(first + 5),
                                              .extraCost = row.get<double>(first + 6),
                                              .taxRate = row.get<double>(first + 7),
                                              .priceIncludesTax = row.get<bool>(first + 8)};
                       row.read(first + 2, line.quantity);
                       const InvoiceLineAmount amount = m_amounts[place].addLine(line);
                       if (!m_also.line.read)
                           return;
                       // The amount is worked out even if the price, quantity or discount is
                       // missing, so the callback is told. The price counts as missing when both
                       // price columns are null.
                       const bool lacks =
                           row.isNull(first + 1) || row.isNull(first + 2) || row.isNull(first + 3);
                       m_also.line.read(place, row, {line.quantity, amount, !lacks});
                   });
    }

    void readPayments() {
        forEachRow(m_also.payment.columns, "invoice_id, amount_paid FROM invoice_payments",
                   [this](int place, const Query &row, int first) {
                       const auto amount = row.get<double>(first + 1);
                       m_amounts[place].addPayment(amount);
                       if (m_also.payment.read)
                           m_also.payment.read(place, row, amount);
                   });
    }

    /// Calls `add` for each row that belongs to one of the documents; `own` begins with the document's id.
    template <class Add>
    void forEachRow(const QStringList &columns, const char *own, Add add) {
        const int first = int(columns.size());
        QString sql = select(columns, own);
        SqlValues values;
        // For many documents the whole table is read, and rows of other documents are dropped
        // below because their id has no place. Both ways give the same amounts.
        if (areFewDocuments(m_db, m_amounts.size())) {
            sql += " WHERE invoice_id IN (SELECT id FROM invoices WHERE " + m_documents.text() + ")";
            values = m_documents.values();
        }
        Query rows = m_db.query(sql, values);
        // The rows of one document stand together.
        std::string lastId;
        // The place is looked up again when the id changes. Scattered rows would cost more lookups
        // but still be added correctly.
        const int *place = nullptr;
        while (rows.next()) {
            if (const auto id = rows.get<std::string_view>(first); id != lastId) {
                lastId = id;
                place = m_places.find(id);
            }
            if (place)
                add(*place, rows, first);
        }
    }

    Database &m_db;
    const Condition &m_documents;
    const AlsoRead &m_also;
    QList<OpenAmount> m_amounts;
    ByText<int> m_places;
};

} // namespace

QList<OpenAmount> openAmounts(Database &db, const Condition &documents, const AlsoRead &also) {
    return Pass(db, documents, also).run();
}

// The highest rowid stands in for the number of documents, which spares counting them. At 1000,
// 249 are few and 250 are not; below 4 the limit is 0 and no count is few.
bool areFewDocuments(Database &db, qsizetype count) {
    return count < db.value<qint64>("SELECT MAX(rowid) FROM invoices").value_or(0) / 4;
}
