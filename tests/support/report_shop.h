/*
 * Fills a database with a small, fixed set of sales documents, payments, refunds, cash entries and
 * products against which reports can be checked. Short local helpers build the rows: a document is
 * stored first, then its payments refer to it by id. SQL updates come after the insertion of the
 * row they change. Apart from those of the payments, the ids are fixed, so a second fill of the
 * same database would repeat them.
 */
#pragma once

#include "core/records/cash_ledger_entry.h"
#include "core/sales/invoice_rows.h"

/// The day on which the shop below is looked at.
inline const QDate reportDay(2026, 6, 30);

/// A few documents whose figures can be worked out by hand. Tea costs the shop 60; nothing else has a cost.
inline void fillReportShop(Database &db) {
    // Ten o'clock UTC is the same calendar day in every zone from UTC-10 to UTC+13.
    const auto at = [](int month, int day) {
        return QDateTime(QDate(2026, month, day), QTime(10, 0), Qt::UTC);
    };
    // The cost depends on the exact name "tea"; lines of rice and freight carry 0, although the
    // product record for rice below has 40.
    const auto line = [](const QString &name, double quantity, double price) {
        return InvoiceItem{
            .product = {.name = name, .price = price, .purchasePrice = name == "tea" ? 60. : 0.},
            .quantity = quantity};
    };
    // Two payments of one invoice share a receipt number, such as "A-R", and differ in their id.
    const auto pay = [&](const QString &id, double amount, int month, int day, const QString &method) {
        insertRecord<InvoicePayment>(db, {.id = newId(),
                                          .invoiceId = id,
                                          .receiptNumber = id + "-R",
                                          .amountPaid = amount,
                                          .datePaid = QDate(2026, month, day),
                                          .paymentMethod = method});
    };
    const Customer asha{.id = "asha", .name = "Asha"};
    // Without an id, only the name tells who this is; E repeats it with spaces around it, as B
    // does with Asha's id.
    const Customer ravi{.name = "=Ravi"};
    // `change` runs before the rows are written, so what it sets is stored with them. Left out, it
    // is an empty function, which would throw if called.
    const auto add = [&](const QString &id, const char *type, const Customer &customer, const QDateTime &date,
                         const QList<InvoiceItem> &items, const std::function<void(Invoice &)> &change = {}) {
        Invoice document{.id = id, .customer = customer, .items = items, .date = date, .type = type};
        if (change)
            change(document);
        insertInvoiceRows(db, document);
    };

    // 1000, of which 500 are open.
    add("A", "Invoice", asha, at(3, 10), {line("tea", 10, 100)},
        [&](Invoice &one) { one.dueDate = at(3, 31); });
    pay("A", 400, 3, 15, "Cash");
    pay("A", 100, 5, 1, "Cash");
    // 200 + 56 + 44 - 30 = 270, of which 35 are open.
    add("B", "Invoice", {.id = " asha ", .name = "Asha"}, at(5, 1), {line("tea", 2, 100)}, [&](Invoice &one) {
        // A fraction here, whereas the rates of the products in C are percentages.
        one.taxRate = 0.28;
        one.additionalCosts = {{"Delivery", 44}};
        // Ten percent of 200 + 56 + 44 = 300, which gives the 30.
        one.invoiceDiscountValue = 10;
        // 30 days before reportDay; A was due 91 days before it and C 15.
        one.dueDate = at(5, 31);
    });
    pay("B", 135, 5, 1, "UPI");
    // Same customer, day and amount as credit note D below.
    pay("B", 100, 6, 2, "Credit Note");
    // 100 + 28 and 80 + 4, paid in July.
    add("C", "Invoice", ravi, at(6, 10), {line("rice", 1, 128), line("tea", 1, 100)}, [&](Invoice &one) {
        one.taxMode = TaxMode::perItem;
        one.items[0].product.taxRate = 28;
        // The tax is inside the price, 128 / 1.28 = 100, while the tea's 5 % comes on top of 80.
        // Together 128 + 84 = 212.
        one.items[0].product.priceIncludesTax = true;
        one.items[1].product.taxRate = 5;
        one.items[1].discount = 20;
        one.dueDate = at(6, 15);
    });
    // Pays everything, but five days after reportDay.
    pay("C", 212, 7, 5, "Cash");
    add("D", "Credit Note", asha, at(6, 2), {line("tea", 1, 100)});
    add("E", "Credit Note", {.name = " =Ravi "}, at(6, 20), {line("rice", 1, 50)});
    add("F", "Debit Note", asha, at(6, 15), {line("freight", 1, 10)});
    // Sold below its cost of 60, and in another currency than the rest.
    add("G", "Invoice", asha, at(6, 1), {line("tea", 1, 40)}, [](Invoice &one) {
        one.currencyCode = "USD";
        one.currencySymbol = "$";
    });
    // Not a date, so it can't be set through the document's typed field.
    db.run("UPDATE invoices SET due_date = 'soon' WHERE id = 'G'");

    // None of these counts.
    add("void", "Invoice", {.name = "Void"}, at(6, 5), {line("tea", 9, 100)},
        [](Invoice &one) { one.status = "declined"; });
    // Like its neighbours it has 9 * 100 = 900, so one that slips into a total is easy to spot.
    add("draft", "Invoice", asha, at(6, 5), {line("tea", 9, 100)}, [](Invoice &one) { one.isDraft = true; });
    add("receipt", "Receipt", asha, at(6, 5), {line("tea", 9, 100)});
    add("quote", "Quotation", asha, at(6, 5), {line("tea", 9, 100)});
    add("trash", "Credit Note", asha, at(6, 5), {line("tea", 9, 100)});
    db.run("UPDATE invoices SET deleted_at = '2026-06-06' WHERE id = 'trash'");
    for (const char *note : {"E", "trash"})
        insertRecord<Refund>(db, {.id = note,
                                  .creditNoteId = note,
                                  .amount = 50,
                                  .refundMethod = "Cash",
                                  .dateRefunded = QDate(2026, 6, 21)});

    insertRecord<CashLedgerEntry>(
        db, {.id = "1", .entryType = "opening", .cashDelta = 9000, .dateTime = at(5, 1)});
    // 500 leaves the cash and 510 arrives, the fee of 10 included. The deltas then add up to 8500
    // in cash and 510 in UPI.
    insertRecord<CashLedgerEntry>(db, {.id = "2",
                                       .entryType = "upi_to_cash",
                                       .serviceFee = 10,
                                       .cashDelta = -500,
                                       .upiDelta = 510,
                                       .dateTime = at(6, 10)});
    // Negative stock: at cost, -2 * 40 = -80, against 1200 * 60 = 72000 for tea.
    insertRecord<Product>(db, {.id = "rice", .name = "rice", .price = 50, .stock = -2, .purchasePrice = 40});
    insertRecord<Product>(db, {.id = "tea", .name = "tea", .price = 100, .stock = 1200, .purchasePrice = 60});
    // Has a stock figure although it is unlimited, and no purchase price.
    insertRecord<Product>(db, {.id = "salt", .name = "salt", .price = 9, .stock = 5, .unlimitedStock = true});
}
