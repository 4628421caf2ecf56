/*
 * Builds account statements with a running balance, one for each currency, and lists the customers
 * who can have one. getCustomerStatements collects the ids of a customer's documents, accountsOf
 * turns those documents, their payments and their refunds into entries by currency, and
 * statementOf sorts the entries and runs the balance through them. The period is applied only in
 * that last step, because the opening balance depends on everything before it.
 */
#include "core/reports/queries/statements.h"

#include "core/company/settings_service.h"
#include "core/records/invoice.h"
#include "core/reports/as_printed.h"
#include "core/reports/report_rows.h"
#include "core/sales/document_is.h"
#include "core/sales/invoice_number_service.h"
#include "core/storage/text_bytes.h"
#include "core/text/app_date.h"

#include <QHash>
#include <QMap>

namespace {

/// The order of entries on the same day.
enum class LineOrder { invoice, payment, note, paymentOfNote, refund };

// The order stays beside the line because statementOf needs it twice, to sort and to tell payments
// and refunds from documents.
struct Entry {
    LineOrder order;
    CustomerStatementLine line;
};

// Set aside while the rows are being loaded, since its entry needs the currency, kind and printed
// number of the finished row.
struct Payment {
    /// The index of its document's row.
    int place;
    QString date;
    QString receiptNumber;
    QString method;
    double amount;
};

/// Everything that ever happened in one currency.
struct Account {
    // The customer's name is filled in from invoices only, so an empty one marks a currency
    // without any.
    CustomerStatement statement;
    QList<Entry> entries;
};

/// The ids of the documents of every type whose customer has this key.
QStringList documentsOf(Database &db, const QString &key) {
    // Those whose customer id begins with the key, and those where it is missing or may begin with a blank.
    Query rows = db.query("SELECT id, customer_id, customer_name FROM invoices WHERE customer_id IS NULL OR "
                          "customer_id BETWEEN ?1 AND ?1 || CHAR(65535) OR customer_id < '!' OR "
                          "customer_id BETWEEN CHAR(133) AND CHAR(65535)",
                          key);
    QStringList ids;
    // The query only narrows the candidates. The key made here decides, because the stored id
    // alone doesn't settle whom a document belongs to.
    while (rows.next())
        if (CustomerIdentity::key(rows.get<QString>(1), rows.get<QString>(2)) == key)
            ids.append(rows.get<QString>(0));
    return ids;
}

/// For each of the documents that is the return of a receipt: the credit that it left, used or not.
QHash<QString, double> creditFromReceipts(Database &db, const Condition &documents) {
    Query rows = db.query("SELECT id, (SELECT TOTAL(amount) FROM customer_credits WHERE source_id = "
                          "invoices.id) FROM invoices WHERE " +
                              documents.text() + " AND +" + DocumentIs::creditNote + " AND " +
                              ReportService::correctsReceipt(),
                          documents.values());
    QHash<QString, double> credit;
    // TOTAL gives 0 and not NULL when there is no credit. A return that left nothing is therefore
    // present with 0, while a note that corrects no receipt is absent, and accountsOf tells the
    // two apart.
    while (rows.next())
        credit.insert(rows.get<QString>(0), toPaise(rows.get<double>(1)));
    return credit;
}

/// A statement goes to the customer, who knows the documents by their papers. A hidden number is empty.
QHash<QString, QString> printedNumbers(Database &db, const Condition &documents) {
    // Looked up once for each type, not for each document.
    QHash<QString, QString> prefixes;
    for (const QString &type : ReportService::reportedTypes())
        prefixes.insert(type, InvoiceNumberService::prefixFor(db, type));
    const bool leadingZeros = SettingsService::getSetting(db, SettingKey::invoiceLeadingZeros);
    // NULLIF makes an empty number the same as a missing one, so the optional below has no value
    // in both cases.
    Query rows = db.query("SELECT id, type, NULLIF(invoice_number, ''), hide_invoice_number, "
                          "custom_invoice_number FROM invoices WHERE " +
                              documents.text(),
                          documents.values());
    QHash<QString, QString> numbers;
    while (rows.next()) {
        const Invoice document{.id = rows.get<QString>(0),
                               .invoiceNumber = rows.get<std::optional<QString>>(2),
                               .hideInvoiceNumber = rows.get<bool>(3),
                               .customInvoiceNumber = rows.get<std::optional<QString>>(4)};
        numbers.insert(
            document.id,
            document.pdfNumberText(prefixes.value(rows.get<QString>(1)), leadingZeros).value_or(QString()));
    }
    return numbers;
}

QString inBrackets(const QString &method) {
    // Carries its own leading blank, so "Refund" stays as it is without a method and becomes
    // "Refund (Cash)" with one.
    return method.isEmpty() ? QString() : " (" + method + ")";
}

// A debit raises what the customer owes and a credit lowers it. Invoices and debit notes fill the
// debit and leave the credit out; a credit note writes 0 there and puts its total in the credit.
Entry entryOf(const ReportRow &row) {
    if (row.isInvoice())
        return {LineOrder::invoice,
                {row.date, DocumentType::invoice, row.number, "Invoice raised", row.total}};
    if (row.kind == ReportKind::debitNote)
        return {LineOrder::note, {row.date, DocumentType::debitNote, row.number, "Debit note", row.total}};
    return {LineOrder::note, {row.date, DocumentType::creditNote, row.number, "Credit note", 0, row.total}};
}

Entry entryOf(const Payment &payment, const ReportRow &paid) {
    // Debit notes are numbered on their own, so an invoice may have the same number.
    const bool ofNote = paid.kind == ReportKind::debitNote;
    // Gives "Payment for 12 (Cash)" for an invoice and "Payment for debit note 12 (Cash)" for a
    // note. Without a printed number the kind is named, as in "Payment for invoice".
    QStringList words{"Payment for"};
    if (ofNote || paid.number.isEmpty())
        words.append(ofNote ? "debit note" : "invoice");
    if (!paid.number.isEmpty())
        words.append(paid.number);
    // A payment without a receipt number is listed under the number of the document it paid.
    return {ofNote ? LineOrder::paymentOfNote : LineOrder::payment,
            {payment.date, "Payment", payment.receiptNumber.isEmpty() ? paid.number : payment.receiptNumber,
             words.join(' ') + inBrackets(payment.method), 0, payment.amount}};
}

QMap<QString, Account> accountsOf(Database &db, const Condition &documents, QDate today) {
    QList<Payment> payments;
    // Called while loadRows runs. The place is the index of the document in the rows that come
    // back, which is why it can be used on them later.
    const auto readPayment = [&](int place, const Query &row, double amount) {
        // A credit note has a line of its own; what it settled would count twice.
        if (!row.get<bool>(0))
            payments.append(
                {place, row.get<QString>(1), row.get<QString>(2), row.get<QString>(3), toPaise(amount)});
    };
    QList<ReportRow> rows = ReportService::loadRows(
        db, documents, {.id = true, .customer = true, .dueDate = true, .currency = true},
        {{ReportService::isSettlement(), "date_paid", "receipt_number", "payment_method"}, readPayment});

    QMap<QString, Account> accounts;
    // Points into rows, so nothing may be added to or removed from that list until the refunds are
    // read.
    QHash<QString, const ReportRow *> creditNotes;
    const QHash<QString, double> fromReceipts = creditFromReceipts(db, documents);
    const QHash<QString, QString> numbers = printedNumbers(db, documents);
    for (ReportRow &row : rows) {
        // Replaces the stored number before any entry is made, as payments and refunds take theirs
        // from the row later.
        row.number = numbers.value(row.id);
        // A receipt has no line, so neither has what a note took off it. Credit can pay invoices, though.
        if (const auto credit = fromReceipts.constFind(row.id); credit != fromReceipts.constEnd()) {
            // Skipped before it reaches creditNotes, so its refunds are left out as well. If a
            // return of 500 left a credit of 200, the statement shows a credit of 200.
            if (*credit == 0)
                continue;
            row.total = *credit;
        }
        auto &[statement, entries] = accounts[row.currencyCode];
        entries.append(entryOf(row));
        if (row.kind == ReportKind::creditNote)
            creditNotes.insert(row.id, &row);
        // Notes still get their entries, but the name, the currency symbol and the overdue sum
        // come from invoices alone.
        if (!row.isInvoice())
            continue;
        if (statement.customerName.isEmpty())
            statement = {.currencyCode = row.currencyCode, .currencySymbol = row.currencySymbol};
        // Overwritten by each further invoice, so the last one loaded gives the name.
        statement.customerName = row.customerName;
        // A missing due date becomes empty text. The sum takes in invoices of all time as of
        // today, not those of the period.
        if (row.balance > 0 &&
            InvoiceCalculator::isOverdue(AppDate::parse(row.dueDate.value_or("")), row.balance, today))
            statement.overdue += row.balance;
    }
    // Runs after the loop above because the words of a payment use the printed number set there.
    for (const Payment &payment : std::as_const(payments))
        if (const ReportRow &row = rows[payment.place]; row.kind != ReportKind::creditNote)
            accounts[row.currencyCode].entries.append(entryOf(payment, row));

    // Limited to the notes that got an entry, so the lookup below finds a row for each refund and
    // can be dereferenced.
    const Condition ofNotes = Condition("TRUE").addIn("credit_note_id", creditNotes.keys());
    Query refunds =
        db.query("SELECT date_refunded, credit_note_id, refund_method, amount FROM refunds WHERE " +
                     ofNotes.text() + " ORDER BY rowid",
                 ofNotes.values());
    while (refunds.next()) {
        const ReportRow &note = *creditNotes.value(refunds.get<QString>(1));
        // Goes into the debit: money handed back uses up the credit that the note gave.
        accounts[note.currencyCode].entries.append(
            {LineOrder::refund,
             {refunds.get<QString>(0), "Refund", note.number, "Refund" + inBrackets(refunds.get<QString>(2)),
              toPaise(refunds.get<double>(3))}});
    }
    return accounts;
}

// Takes its own copy, since it sorts the entries and writes balances into them.
CustomerStatement statementOf(Account account, const ReportScope &scope) {
    auto &[statement, entries] = account;
    const DayRange period = scope.dayRange();
    statement.period = scope.period;
    // Payments and refunds have no time, and would come before the invoice of their day.
    std::ranges::stable_sort(entries, {}, [](const Entry &entry) {
        const QStringView date(entry.line.date);
        // The day comes first, then the kind, then the full text, so two invoices of one day still
        // go by their time. An invoice at "2024-05-03T14:20" thus precedes a payment of
        // "2024-05-03", which would win as plain text.
        return std::tuple(date.left(10), entry.order, date);
    });
    // Starts with the first entry of all time. If 1000 was invoiced and 400 paid before the
    // period, it opens at 600, and an invoice of 500 within it closes at 1100.
    double balance = 0;
    for (auto &[order, line] : entries) {
        const bool earlier = line.date < period.first;
        // Entries after the period leave before they touch the balance, so the closing balance is
        // that of the period's end.
        if (!earlier && !period.holds(line.date))
            continue;
        line.balance = balance = toPaise(balance + line.debit - line.credit);
        if (earlier) {
            // Assigned and not added, because the balance is already a running sum; the last
            // earlier entry leaves the right value.
            statement.openingBalance = balance;
            continue;
        }
        statement.lines.append(line);
        // Credit notes and refunds change the balance but neither sum: a note adds a debit of 0 to
        // invoiced, and a refund is skipped. Opening plus invoiced less paid therefore need not
        // equal closing.
        if (order == LineOrder::payment || order == LineOrder::paymentOfNote)
            statement.paid += line.credit;
        else if (order != LineOrder::refund)
            statement.invoiced += line.debit;
    }
    // Equals the opening balance when the period has no entries.
    statement.closingBalance = balance;
    return statement;
}

} // namespace

QList<CustomerStatementCustomer>
ReportService::getStatementCustomers(Database &db, const std::optional<QString> &currencyCode) {
    const Condition invoices = ReportScope{.currencyCode = currencyCode}.documents({DocumentType::invoice});
    Query rows = db.query("SELECT customer_id, customer_name FROM invoices WHERE " + invoices.text(),
                          invoices.values());
    // A key is made once for each stored spelling, not for each invoice.
    struct Spelling : CustomerStatementCustomer {
        // The position of the last row with this spelling. Rows count from 1, so a new entry with
        // 0 loses to any real one.
        int lastRow = 0;
    };
    ByText<Spelling> spellings;
    std::string stored;
    for (int row = 1; rows.next(); ++row) {
        // The zero character keeps the two parts apart; without it "ab" with "c" and "a" with "bc"
        // would share an entry. The buffer is reused for each row.
        stored = rows.get<std::string_view>(0);
        Spelling &spelling = spellings[stored.append(1, '\0').append(rows.get<std::string_view>(1))];
        spelling.lastRow = row;
        // The count is still 0 only on the first row of a spelling, when the name and key are
        // made.
        if (spelling.invoiceCount++ == 0) {
            spelling.name = CustomerIdentity::displayName(rows.get<QString>(1));
            spelling.key = CustomerIdentity::key(rows.get<QString>(0), spelling.name);
        }
    }
    QHash<QString, Spelling> byKey;
    for (const auto &[text, spelling] : spellings) {
        Spelling &customer = byKey[spelling.key];
        // Added up before the assignment below, which would replace the count with that of one
        // spelling.
        const int invoiceCount = customer.invoiceCount + spelling.invoiceCount;
        // Of several spellings with one key, the one seen last gives the name.
        if (spelling.lastRow > customer.lastRow)
            customer = spelling;
        customer.invoiceCount = invoiceCount;
    }
    // Copies only the base part of each entry, which drops lastRow.
    QList<CustomerStatementCustomer> customers(byKey.cbegin(), byKey.cend());
    std::ranges::sort(customers, [](const auto &one, const auto &other) {
        // Names that differ only in case tie here and go by key, so the order doesn't depend on
        // the hash.
        const int byName = one.name.compare(other.name, Qt::CaseInsensitive);
        return byName != 0 ? byName < 0 : one.key < other.key;
    });
    return customers;
}

QList<CustomerStatement> ReportService::getCustomerStatements(Database &db, const QString &customerKey,
                                                              const ReportScope &scope, QDate today) {
    // The period is left out on purpose: earlier documents are needed for the opening balance.
    const Condition documents = ReportScope{.currencyCode = scope.currencyCode}
                                    .counted(reportedTypes())
                                    .addIn("id", documentsOf(db, customerKey));
    QList<CustomerStatement> statements;
    // The map is sorted by currency code, which gives the statements their order. A currency that
    // has notes but no invoice is passed over.
    for (const Account &account : accountsOf(db, documents, today))
        if (!account.statement.customerName.isEmpty())
            statements.append(statementOf(account, scope));
    return statements;
}
