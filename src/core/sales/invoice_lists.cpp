#include "core/records/document_type.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_service.h"
#include "core/sales/open_amounts.h"
#include "core/sales/payments/payment_service.h"
#include "core/storage/json.h"
#include "core/storage/text_bytes.h"
#include "core/text/same_day.h"

namespace {

constexpr const char *isOneOfRows = "rowid IN (SELECT value FROM json_each(?))";

/// Leaves out damaged rows without an id or a date, so that every page has its full number of documents.
Condition readable(Condition condition) {
    return condition.add("+id IS NOT NULL AND +date IS NOT NULL");
}

/// Gives each document its rows of another table.
template <class Part>
void addParts(Database &db, QList<Invoice> &invoices, const QHash<QString, int> &places,
              QList<Part> Invoice::*parts, const QString &order, Damaged damaged) {
    Condition ofThese("invoice_id IS NOT NULL");
    ofThese.addIn("invoice_id", places.keys());
    Query rows = db.query(QString("SELECT * FROM %1 WHERE %2 ORDER BY invoice_id, %3")
                              .arg(recordTable<Part>.name, ofThese.text(), order),
                          ofThese.values());
    for (Part &part : readRecords<Part>(std::move(rows), damaged))
        (invoices[places[part.invoiceId]].*parts).append(std::move(part));
}

QString orderText(const InvoiceListQuery &query) {
    const QString direction = query.orderAscending ? " ASC" : " DESC";
    if (query.orderBy == InvoiceOrder::id)
        return "id" + direction;
    // Equal dates or names are ordered by row, so that no page repeats or skips a document.
    const QString column = query.orderBy == InvoiceOrder::date ? "date" : "customer_name COLLATE NOCASE";
    return column + direction + ", rowid" + direction;
}

/// The dates and the numbers from ... to ... of a filter or an export.
template <class Range>
void addRange(Condition &condition, const Range &range) {
    if (range.fromDate)
        condition.add("date >= ?", AppDate::dateKeyStart(*range.fromDate));
    if (range.toDate)
        condition.add("date <= ?", AppDate::dateKeyEnd(*range.toDate));
    const QString number = "CAST(COALESCE(invoice_number, id) AS INTEGER)";
    if (range.fromNumber)
        condition.add(number + " >= ?", qint64(*range.fromNumber));
    if (range.toNumber)
        condition.add(number + " <= ?", qint64(*range.toNumber));
}

void addDueWindow(Condition &condition, DueFilter filter) {
    const QDate today = AppDate::now().date();
    condition.add("due_date IS NOT NULL");
    if (filter == DueFilter::overdue) {
        condition.add("due_date < ?", AppDate::dateKeyStart(today));
        return;
    }
    QDate end = today.addDays(1);
    if (filter == DueFilter::dueWeek)
        end = today.addDays(7);
    else if (filter == DueFilter::dueMonth)
        end = sameDayIn(today, 1);
    condition.add("due_date >= ?", AppDate::dateKeyStart(today));
    condition.add("due_date < ?", AppDate::dateKeyStart(end));
}

/// With `avoidTypeIndex`, SQLite is kept from the indexes of types and goes by dates or row ids.
Condition listCondition(const InvoiceListQuery &query, bool avoidTypeIndex = false) {
    const InvoiceListFilter &filter = query.filter;
    const bool byPayment =
        filter.paymentFilter != PaymentFilter::all && filter.paymentFilter != PaymentFilter::declined;
    Condition condition("deleted_at IS NULL");
    if (!query.search.isEmpty())
        condition.addSearch({"customer_name", "id", "invoice_number"}, query.search,
                            Condition::Wildcards::Work);
    if (!query.type.isEmpty())
        condition.add(avoidTypeIndex ? "+type = ?" : "type = ?", query.type);
    if (!query.customerId.isEmpty())
        condition.add("customer_id = ?", query.customerId);
    addRange(condition, filter);
    if (filter.dueFilter != DueFilter::all)
        addDueWindow(condition, filter.dueFilter);
    if (filter.dueFilter != DueFilter::all || byPayment)
        condition.add("is_draft = 0");
    if (filter.paymentFilter == PaymentFilter::declined)
        condition.add("status = ?", DocumentStatus::declined);
    if (byPayment || filter.dueFilter == DueFilter::overdue ||
        (filter.hideDeclined && filter.paymentFilter != PaymentFilter::declined))
        condition.add(DocumentIs::notVoid);
    return condition;
}

/// A document of the list. These compare as `orderText` sorts, and sorting them here, no further than the
/// page ends, is quicker than SQLite's sorting of all.
struct Listed {
    static QStringList columns(InvoiceOrder order) {
        if (order == InvoiceOrder::customerName)
            return {"rowid", "LOWER(customer_name)"};
        return {"rowid", order == InvoiceOrder::date ? "date" : "id"};
    }

    explicit Listed(const Query &stored)
        : key(stored.get<std::optional<std::string_view>>(1)), row(stored.get<qint64>(0)) {}

    auto operator<=>(const Listed &) const = default;

    std::optional<std::string> key;
    qint64 row;
};

InvoicePage pageOf(Database &db, std::vector<Listed> listed, const InvoiceListQuery &query) {
    const auto startOf = [&](int page) {
        return listed.begin() + std::min(size_t(page) * query.pageSize, listed.size());
    };
    const auto first = startOf(query.page);
    const auto last = startOf(query.page + 1);
    const auto comesFirst = [&](const Listed &one, const Listed &other) {
        return query.orderAscending ? one < other : other < one;
    };
    std::nth_element(listed.begin(), last, listed.end(), comesFirst);
    std::nth_element(listed.begin(), first, last, comesFirst);
    QList<qint64> rows;
    std::ranges::transform(first, last, std::back_inserter(rows), &Listed::row);
    return {InvoiceService::getInvoicesAt(db, rows, orderText(query)), int(listed.size())};
}

/// What the filters by balance look at beside a document's amounts.
struct Candidate {
    Listed listed;
    bool isInvoice = false;
    /// Only where the filter asks for it.
    QString dueDate;
};

bool passes(const InvoiceListFilter &filter, const Candidate &document, const OpenAmount &amount,
            QDate today) {
    const double balance = amount.balance();
    if (filter.hideFullyPaid && document.isInvoice && balance == 0)
        return false;
    if (filter.dueFilter == DueFilter::overdue &&
        (balance == 0 || !InvoiceCalculator::isOverdue(AppDate::parse(document.dueDate), balance, today)))
        return false;
    const PaymentStatus status = InvoiceCalculator::paymentStatus(amount.paid(), amount.total());
    switch (filter.paymentFilter) {
    case PaymentFilter::paid:
        return status == PaymentStatus::paid;
    case PaymentFilter::partial:
        return status == PaymentStatus::partial;
    case PaymentFilter::unpaid:
        return status == PaymentStatus::unpaid;
    default:
        return true;
    }
}

std::vector<Listed> listedByBalance(Database &db, const InvoiceListQuery &query) {
    std::deque<Candidate> documents;
    const auto read = [&](const Query &row) {
        documents.push_back({Listed(row), row.get<bool>(2), row.get<QString>(3)});
    };
    const bool overdue = query.filter.dueFilter == DueFilter::overdue;
    const QStringList columns = Listed::columns(query.orderBy)
                                << DocumentIs::invoice << (overdue ? "due_date" : "NULL");
    // Invoices are most of the table, and then going through it is quicker than following an index.
    const bool wholeTable = query.type == DocumentType::invoice && query.customerId.isEmpty() &&
                            (overdue || query.filter.dueFilter == DueFilter::all);
    const QList<OpenAmount> amounts =
        openAmounts(db, readable(listCondition(query, wholeTable)), {.document = {columns, read}});
    const QDate today = AppDate::now().date();
    std::vector<Listed> listed;
    for (qsizetype place = 0; place < amounts.size(); ++place)
        if (passes(query.filter, documents[place], amounts[place], today))
            listed.push_back(std::move(documents[place].listed));
    return listed;
}

/// Few documents match most searches, and the indexes tell which without a look at the others. Nothing if
/// many match, or if a customer or a due date leaves few to look at anyway. Of those found, the list still
/// leaves out the ones that match only with anything in place of a blank.
std::optional<QList<qint64>> fewRowsMatchingSearch(Database &db, const InvoiceListQuery &query) {
    if (query.search.isEmpty() || query.type.isEmpty() || !query.customerId.isEmpty() ||
        query.filter.dueFilter != DueFilter::all)
        return std::nullopt;
    constexpr int many = 8000;
    const QList<qint64> rows = db.values<qint64>(
        "SELECT rowid FROM invoices WHERE customer_name LIKE ?1 "
        "UNION ALL SELECT rowid FROM invoices WHERE type = ?2 AND deleted_at IS NULL AND id LIKE ?1 "
        "UNION ALL SELECT rowid FROM invoices WHERE type = ?2 AND invoice_number LIKE ?1 LIMIT ?3",
        searchPattern(QString(query.search).replace(' ', '%')), query.type, many);
    return rows.size() < many ? std::optional(rows) : std::nullopt;
}

std::vector<Listed> allListed(Database &db, const InvoiceListQuery &query) {
    const std::optional<QList<qint64>> matching = fewRowsMatchingSearch(db, query);
    Condition condition = readable(listCondition(query, matching.has_value()));
    if (matching)
        condition.add(isOneOfRows, JsonForm::toText(Json(*matching)));
    Query rows = db.query(QString("SELECT %1 FROM invoices WHERE %2")
                              .arg(Listed::columns(query.orderBy).join(", "), condition.text()),
                          condition.values());
    std::vector<Listed> listed;
    while (rows.next())
        listed.emplace_back(rows);
    return listed;
}

int countListed(Database &db, const InvoiceListQuery &query) {
    const Condition condition = listCondition(query);
    const Condition unfiltered = listCondition({.filter = {.hideDeclined = false}, .type = query.type});
    if (query.type != DocumentType::invoice || condition.text() != unfiltered.text())
        return countRows<Invoice>(db, condition);
    // Most documents are invoices, and SQLite counts a whole table by its pages, so the others are counted.
    int count = *db.value<int>("SELECT COUNT(*) FROM invoices");
    for (const char *others : {"type < ?", "type > ?", "type = ? AND deleted_at IS NOT NULL"})
        count -= countRows<Invoice>(db, Condition(others, query.type));
    return count - countRows<Invoice>(db, Condition("type IS NULL"));
}

Condition exportCondition(const InvoiceExportRange &range) {
    Condition condition("deleted_at IS NULL AND is_draft = 0");
    if (!range.type.isEmpty())
        condition.add("type = ?", range.type);
    addRange(condition, range);
    return condition;
}

} // namespace

std::optional<Invoice> InvoiceService::getInvoiceById(Database &db, const QString &id) {
    std::optional<Invoice> invoice =
        readRecord<Invoice>(db.query("SELECT * FROM invoices WHERE id = ? AND deleted_at IS NULL", id));
    if (!invoice)
        return std::nullopt;
    if (!invoice->date.isValid())
        throw std::runtime_error("The date of document " + id.toStdString() + " can't be read.");
    invoice->items = InvoiceItemService::getInvoiceItemsByInvoiceId(db, id);
    for (InvoiceItem &item : invoice->items)
        item.isProductSaved = false;
    invoice->payments = PaymentService::getPaymentsForInvoice(db, id);
    return invoice;
}

QList<Invoice> InvoiceService::getInvoices(Database &db, const Condition &condition, const QString &order,
                                           int limit, int offset) {
    QList<Invoice> invoices = readPage<Invoice>(db, readable(condition), order, limit, offset);
    QHash<QString, int> places;
    for (Invoice &invoice : invoices) {
        places.insert(invoice.id, int(places.size()));
        if (!invoice.date.isValid())
            invoice.date = AppDate::now();
        if (!invoice.notes)
            invoice.notes = "";
    }
    if (invoices.isEmpty())
        return invoices;
    addParts(db, invoices, places, &Invoice::items, "rowid", Damaged::LeaveOut);
    // Money that came in counts, also when its date can't be read.
    addParts(db, invoices, places, &Invoice::payments, "date_paid, rowid", Damaged::KeepRow);
    return invoices;
}

QList<Invoice> InvoiceService::getInvoicesAt(Database &db, const QList<qint64> &rows, const QString &order) {
    return getInvoices(db, Condition(isOneOfRows, JsonForm::toText(Json(rows))), order);
}

InvoicePage InvoiceService::getInvoicePage(Database &db, const InvoiceListQuery &query) {
    // Where finding the page takes a look at every document, that look gives the count too.
    if (query.filter.needsBalance())
        return pageOf(db, listedByBalance(db, query), query);
    if (!query.search.isEmpty() || query.orderBy == InvoiceOrder::customerName)
        return pageOf(db, allListed(db, query), query);
    const int total = countListed(db, query);
    const bool alongDates = query.orderBy == InvoiceOrder::date && !areFewDocuments(db, total);
    const Condition condition = readable(listCondition(query, alongDates));
    const QString order = orderText(query);
    // Only the row ids are sorted, not the documents.
    const QList<qint64> rows =
        db.values<qint64>(QString("SELECT rowid FROM invoices WHERE %1 ORDER BY %2 LIMIT ? OFFSET ?")
                              .arg(condition.text(), order),
                          condition.values(), query.pageSize, query.page * query.pageSize);
    return {getInvoicesAt(db, rows, order), total};
}

QList<Invoice> InvoiceService::getInvoicesPaginated(Database &db, const InvoiceListQuery &query) {
    return getInvoicePage(db, query).invoices;
}

QList<CustomerName> InvoiceService::getCustomersWithInvoices(Database &db, const QString &type) {
    Condition condition("deleted_at IS NULL AND customer_id <> ''");
    if (!type.isEmpty())
        condition.add("type = ?", type);
    Query rows =
        db.query("SELECT DISTINCT customer_id, customer_name FROM invoices WHERE " + condition.text(),
                 condition.values());
    QList<CustomerName> customers;
    QHash<QString, int> places;
    while (rows.next()) {
        const CustomerName customer{rows.get<QString>(0), rows.get<QString>(1)};
        const auto known = places.constFind(customer.id);
        if (known != places.constEnd()) {
            customers[*known] = customer;
            continue;
        }
        places.insert(customer.id, int(customers.size()));
        customers.append(customer);
    }
    return customers;
}

QList<Invoice> InvoiceService::getOpenInvoicesForCustomer(Database &db, const QString &customerId) {
    // Ids that differ in the blanks around them are one customer's.
    Condition condition("deleted_at IS NULL AND is_draft = 0 AND TRIM(customer_id, CHAR(9, 10, 13, 32)) = ?",
                        customerId.trimmed());
    condition.add(DocumentIs::invoice).add(DocumentIs::notVoid);
    QList<Invoice> invoices = getInvoices(db, condition, "date, rowid");
    invoices.removeIf([](const Invoice &invoice) { return invoice.outstandingBalance() == 0; });
    return invoices;
}

double InvoiceService::getPreviousBalanceDueForCustomer(Database &db, const QString &customerId,
                                                        const QString &currencyCode, const QDateTime &date,
                                                        const QString &beforeId) {
    const QString customer = customerId.trimmed();
    if (customer.isEmpty())
        return 0;
    const QString day = AppDate::dateKey(date);
    Condition earlier("customer_id = ? AND type IN (?, ?) AND deleted_at IS NULL AND is_draft = 0 AND "
                      "currency_code = ?",
                      customer, DocumentType::invoice, DocumentType::debitNote, currencyCode);
    earlier.add(DocumentIs::notVoid);
    if (const QString id = beforeId.trimmed(); id.isEmpty())
        earlier.add("SUBSTR(date, 1, 10) < ?", day);
    else
        earlier.add("(SUBSTR(date, 1, 10) < ? OR (SUBSTR(date, 1, 10) = ? AND id < ?))", day, day, id);
    double due = 0;
    for (const OpenAmount &amount : openAmounts(db, earlier))
        due += amount.balance();
    due -= db.value<double>("SELECT SUM(amount - applied_amount) FROM customer_credits WHERE customer_id = ? "
                            "AND currency_code = ? AND SUBSTR(created_at, 1, 10) <= ?",
                            customer, currencyCode, day)
               .value_or(0);
    return due > zeroAmount ? due : 0;
}

double InvoiceService::getPreviousBalanceDueForInvoice(Database &db, const Invoice &invoice) {
    if (invoice.type != DocumentType::invoice)
        return 0;
    return getPreviousBalanceDueForCustomer(db, invoice.customer.id, invoice.currencyCode, invoice.date,
                                            invoice.id);
}

QList<Invoice> InvoiceService::getInvoicesForExport(Database &db, const InvoiceExportRange &range) {
    return getInvoices(db, exportCondition(range), "date, rowid");
}

int InvoiceService::countInvoicesForExport(Database &db, const InvoiceExportRange &range) {
    return countRows<Invoice>(db, exportCondition(range));
}

QList<InvoiceItem> InvoiceItemService::getInvoiceItemsByInvoiceId(Database &db, const QString &invoiceId) {
    return readRecords<InvoiceItem>(
        db.query("SELECT * FROM invoice_items WHERE invoice_id = ? ORDER BY rowid", invoiceId),
        Damaged::LeaveOut);
}
