/*
 * Checks the queries behind the invoice lists: filters, search, paging, counts, customer names,
 * previous balances, open amounts and export. The fixture sets the clock to 31 January 2026 and
 * stores documents for 100 under a title, so that an expected list can be written as a string of
 * titles. A test shapes a document through a change function before it is stored, and uses plain
 * SQL for states such as a damaged date or a missing quantity. Some results are read in two ways
 * that must agree, for example the total of a page and its rows.
 */
#include "core/sales/open_amounts.h"
#include "support/shop.h"
#include "support/stored_records.h"

#include <gtest/gtest.h>

namespace {

class InvoiceListsTest : public testing::Test {
protected:
    // Members are built before this body runs, so the clock holds for the documents a test adds
    // but not for the making of the shop.
    InvoiceListsTest() { AppDate::setNow(QDateTime(QDate(2026, 1, 31), QTime(10, 0), Qt::UTC)); }

    /// Stores a document for 100 that is known by its title.
    Invoice add(const QString &title, auto change) {
        Invoice invoice = shop.document();
        invoice.invoiceTitle = title;
        // Runs last before storing, so it can replace whatever the shop has filled in.
        change(invoice);
        return shop.stored(invoice);
    }

    static QDateTime day(int month, int day) {
        // Nine o'clock is earlier than the fixture's ten. A document due today is therefore past
        // its time already, and must still not count as overdue.
        return QDateTime(QDate(2026, month, day), QTime(9, 0), Qt::UTC);
    }

    QString find(const InvoiceListQuery &query) {
        QStringList titles;
        const InvoicePage page = InvoiceService::getInvoicePage(shop, query);
        // Pages come newest first, so prepending gives the titles in the order in which they were
        // added.
        for (const Invoice &invoice : page.invoices)
            titles.prepend(*invoice.invoiceTitle);
        // The total counts all hits and not just those on the page, so this helper suits searches
        // whose hits fit on one page.
        EXPECT_EQ(page.total, titles.size());
        return titles.join(" ");
    }

    Shop shop;
};

TEST_F(InvoiceListsTest, EachFilterFindsItsDocuments) {
    const auto due = [&](int month, int date) {
        return [=](Invoice &invoice) { invoice.dueDate = day(month, date); };
    };
    add("late", due(1, 30));
    shop.pay(add("latePaid", due(1, 30)), 100);
    shop.pay(add("today", due(1, 31)), 40);
    add("week", due(2, 6));
    // 31 January plus 30 days is 2 March, so this one falls just inside dueMonth and the next, a
    // day later, outside.
    add("month", due(3, 2));
    add("later", due(3, 3));
    add("draft", [&](Invoice &invoice) {
        invoice.isDraft = true;
        invoice.dueDate = day(1, 30);
    });
    add("void", [&](Invoice &invoice) {
        invoice.status = "declined";
        invoice.dueDate = day(1, 30);
    });
    shop.pay(add("receipt", [](Invoice &invoice) { invoice.type = "Receipt"; }), 100);
    const Invoice gone = add("gone", [](Invoice &) {});
    shop->run("UPDATE invoices SET deleted_at = '2026-01-31' WHERE id = ?", gone.id);

    // Overdue finds late alone: latePaid is settled, and draft and void do not count although they
    // were due on the same day. Void documents are hidden by default, yet the declined filter
    // finds them without further settings. The receipt stays in the list under hideFullyPaid, even
    // though the paid filter counts it as paid.
    const std::pair<InvoiceListFilter, const char *> cases[] = {
        {{}, "late latePaid today week month later draft receipt"},
        {{.hideDeclined = false}, "late latePaid today week month later draft void receipt"},
        {{.dueFilter = DueFilter::overdue, .hideDeclined = false}, "late"},
        {{.dueFilter = DueFilter::dueToday}, "today"},
        {{.dueFilter = DueFilter::dueWeek}, "today week"},
        {{.dueFilter = DueFilter::dueMonth}, "today week month"},
        {{.paymentFilter = PaymentFilter::paid}, "latePaid receipt"},
        {{.paymentFilter = PaymentFilter::partial}, "today"},
        {{.paymentFilter = PaymentFilter::unpaid, .hideDeclined = false}, "late week month later"},
        {{.paymentFilter = PaymentFilter::declined}, "void"},
        {{.hideFullyPaid = true}, "late today week month later draft receipt"},
    };
    for (const auto &[filter, titles] : cases)
        EXPECT_EQ(find({.filter = filter}), titles);
    EXPECT_EQ(find({.type = "Receipt"}), "receipt");
}

TEST_F(InvoiceListsTest, FindsByTextDateAndNumber) {
    const auto numbered = [&](const std::optional<QString> &number, const QString &customer, int date) {
        return [=](Invoice &invoice) {
            invoice.invoiceNumber = number;
            invoice.customer = {.id = customer, .name = customer};
            invoice.date = day(1, date);
        };
    };
    add("a", numbered("15", "Kiran 0005", 10));
    add("b", numbered(std::nullopt, "Śreya", 11));
    add("c", numbered("A-15", "Tenzin", 12));
    // The name contains a wide space, U+3000, which a search with a plain space has to match.
    add("d", numbered("B-16", "王\u3000小明", 13));
    // The search text must occur in one piece, so leaving out a character in the middle finds
    // nothing. Quotes and dashes are text to look for and never become part of the SQL. The
    // document b has no number of its own and was stored second, so it is found as 0002.
    const std::pair<const char *, const char *> searches[] = {
        {"0005", "a"}, {"kiran", "a"},   {"reya", "b"},    {"' OR 1=1 --", ""}, {"a-1", "c"},
        {"0002", "b"}, {"0", "a b c d"}, {"王 小明", "d"}, {"王 明", ""},
    };
    // An empty type stands for all types. The hits are the same both times, as these four
    // documents are invoices.
    for (const char *type : {"", "Invoice"})
        for (const auto &[search, titles] : searches)
            EXPECT_EQ(find({.type = type, .search = search}), titles) << search;
    EXPECT_EQ(find({.customerId = "Tenzin"}), "c");
    // The number of a is 15, and b counts as 2 for want of one. A-15 and B-16 are not plain
    // numbers and stay outside the range.
    EXPECT_EQ(find({.filter = {.fromNumber = 2, .toNumber = 20}}), "a b");
    EXPECT_EQ(find({.filter = {.fromDate = QDate(2026, 1, 11), .toDate = QDate(2026, 1, 11)}}), "b");
}

TEST_F(InvoiceListsTest, CountsAllOfManyInvoicesAndNothingElse) {
    // Fills 10000 rows in one statement. The updates below take four of them out of the count: the
    // one without a type, the credit note and the two deleted ones, which leaves 9996. Hiding void
    // documents removes the declined one as well, which leaves 9995.
    shop->run("WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 10000) "
              "INSERT INTO invoices (id, type, customer_name, date) "
              "SELECT n, 'Invoice', 'Asha', '2026-01-10' FROM numbers");
    shop->run("UPDATE invoices SET type = NULL WHERE id = '1'");
    shop->run("UPDATE invoices SET type = 'Credit Note' WHERE id = '2'");
    shop->run("UPDATE invoices SET type = 'Receipt', deleted_at = '2026-01-31' WHERE id = '3'");
    shop->run("UPDATE invoices SET deleted_at = '2026-01-31' WHERE id = '4'");
    shop->run("UPDATE invoices SET status = 'declined' WHERE id = '5'");
    // The stored name is Asha, so the second search also shows that case is ignored.
    for (const char *search : {"", "asha"})
        for (const bool hidesVoid : {false, true}) {
            const InvoiceListQuery query{
                .filter = {.hideDeclined = hidesVoid}, .type = "Invoice", .search = search};
            EXPECT_EQ(InvoiceService::getInvoicePage(shop, query).total, hidesVoid ? 9995 : 9996) << search;
        }
}

TEST_F(InvoiceListsTest, CutsPagesInOrder) {
    for (int i = 0; i < 7; ++i)
        add(QString::number(i), [&](Invoice &invoice) {
            // The names differ in case alone, so an order by customer must treat them as equal and
            // fall back to newest first.
            invoice.customer.name = i % 2 ? "ravi" : "Ravi";
            if (i == 3)
                invoice.date = day(1, 1);
        });
    // Pages count from 0. Seven documents in pages of three give 654, 321 and 0, and a page past
    // the end is empty.
    const auto page = [&](int number, InvoiceListFilter filter, InvoiceOrder order) {
        QString titles;
        for (const Invoice &invoice : InvoiceService::getInvoicesPaginated(
                 shop, {.filter = filter, .orderBy = order, .page = number, .pageSize = 3}))
            titles += *invoice.invoiceTitle;
        return titles;
    };
    // All seven documents are unpaid, so this filter has to cut the same pages as no filter at
    // all.
    for (const InvoiceListFilter &filter : {InvoiceListFilter{}, {.paymentFilter = PaymentFilter::unpaid}}) {
        EXPECT_EQ(page(0, filter, InvoiceOrder::id), "654");
        EXPECT_EQ(page(2, filter, InvoiceOrder::id), "0");
        EXPECT_EQ(page(3, filter, InvoiceOrder::id), "");
        // By date, document 3 moves from the middle to the end, which makes the pages 654, 210 and
        // 3.
        EXPECT_EQ(page(1, filter, InvoiceOrder::date), "210");
        EXPECT_EQ(page(2, filter, InvoiceOrder::date), "3");
        EXPECT_EQ(page(0, filter, InvoiceOrder::customerName), "654");
    }
}

TEST_F(InvoiceListsTest, ReadsDamagedDocumentsAsWellAsTheyCanBe) {
    const Invoice damaged = add("damaged", [](Invoice &) {});
    add("dateless", [](Invoice &) {});
    shop->run("UPDATE invoices SET date = 'soon', additional_costs = '[1]', tax_mode = 'odd' WHERE id = ?",
              damaged.id);
    shop->run("UPDATE invoices SET date = NULL WHERE invoice_title = 'dateless'");
    shop->run("UPDATE invoice_items SET quantity = NULL, restocked = NULL");
    const QList<Invoice> invoices = allInvoices(shop);
    ASSERT_EQ(invoices.size(), 1);
    EXPECT_EQ(InvoiceService::getInvoicesPaginated(shop, {.pageSize = 1}).size(), 1);
    // What is missing gets a default: the current time for the date, 1 for the quantity and true
    // for restocked.
    EXPECT_EQ(invoices[0].date, AppDate::now());
    EXPECT_EQ(invoices[0].items[0].quantity, 1);
    EXPECT_TRUE(invoices[0].items[0].restocked);
    // Opening the damaged document by its id must fail, whereas the list goes on without it.
    EXPECT_THROW(InvoiceService::getInvoiceById(shop, damaged.id), std::runtime_error);
}

TEST_F(InvoiceListsTest, ListsEachCustomerOnce) {
    // Both invoices belong to the id asha, and the name on the later one is listed. The walk-in
    // customer has no id and does not appear.
    for (const char *name : {"Asha", "Asha Rao"})
        add(name, [&](Invoice &invoice) { invoice.customer.name = name; });
    add("typed", [](Invoice &invoice) { invoice.customer = {.name = "Walk-in"}; });
    EXPECT_EQ(InvoiceService::getCustomersWithInvoices(shop, "Invoice"),
              QList<CustomerName>({{"asha", "Asha Rao"}}));
    EXPECT_TRUE(InvoiceService::getCustomersWithInvoices(shop, "Receipt").isEmpty());
}

TEST_F(InvoiceListsTest, PreviousBalanceIsWhatWasOwedBefore) {
    const auto on = [&](int date, auto change) {
        return [=](Invoice &invoice) {
            invoice.date = day(1, date);
            change(invoice);
        };
    };
    const auto nothing = [](Invoice &) {};
    shop.pay(add("open", on(5, nothing)), 50);
    add("debit", on(6, [](Invoice &invoice) { invoice.type = "Debit Note"; }));
    add("sameDay", on(10, nothing));
    const Invoice measured = add("measured", on(10, nothing));
    add("after", on(10, nothing));
    add("dollars", on(5, [](Invoice &invoice) { invoice.currencyCode = "USD"; }));
    add("draft", on(5, [](Invoice &invoice) { invoice.isDraft = true; }));
    add("void", on(5, [](Invoice &invoice) { invoice.status = "declined"; }));
    add("receipt", on(5, [](Invoice &invoice) { invoice.type = "Receipt"; }));
    add("ravi", on(5, [](Invoice &invoice) { invoice.customer.id = "ravi"; }));
    // The open 50 of the first invoice, 100 of the debit note and 100 of sameDay make 250. On the
    // same day just what was stored earlier counts, so after is left out. Another currency, a
    // draft, a void invoice, a receipt and another customer add nothing.
    EXPECT_DOUBLE_EQ(InvoiceService::getPreviousBalanceDueForInvoice(shop, measured), 250);
    // With a day in place of an invoice, that day itself is left out: 50 + 100 = 150.
    EXPECT_DOUBLE_EQ(InvoiceService::getPreviousBalanceDueForCustomer(shop, "asha", "INR", day(1, 10)), 150);

    const auto credit = [&](double amount, int date) {
        insertRecord<CustomerCredit>(*shop, {.id = newId(),
                                             .customerId = "asha",
                                             .currencyCode = "INR",
                                             .sourceId = "note",
                                             .amount = amount,
                                             .createdAt = day(1, date)});
    };
    // Credit counts up to the day of the invoice, so 250 - 30 = 220, and the 1000 from the 11th
    // come too late.
    credit(30, 10);
    credit(1000, 11);
    EXPECT_DOUBLE_EQ(InvoiceService::getPreviousBalanceDueForInvoice(shop, measured), 220);
    // This credit is older than the invoice and larger than the debt, and the balance stops at 0
    // instead of going negative.
    credit(1000, 1);
    EXPECT_EQ(InvoiceService::getPreviousBalanceDueForInvoice(shop, measured), 0);
}

TEST_F(InvoiceListsTest, AmountsFromRowsAreThoseOfTheDocument) {
    // One document for each tax mode. The two items bring in tax within and on top of the price,
    // discounts in percent and per unit, a unit price and an extra cost, so that a term treated
    // differently in the two calculations shows up in the totals.
    for (const TaxMode mode : {TaxMode::none, TaxMode::global, TaxMode::perItem})
        shop.pay(add("",
                     [&](Invoice &invoice) {
                         invoice.taxMode = mode;
                         invoice.taxRate = 0.05;
                         invoice.additionalCosts = {{"Freight", 12.5}, {"Rounding", -0.25}};
                         invoice.invoiceDiscountValue = 10;
                         invoice.items = {{.product = {.price = 118, .taxRate = 18, .priceIncludesTax = true},
                                           .quantity = 3,
                                           .discount = 5,
                                           .discountIsPercent = true},
                                          {.product = {.price = 9, .taxRate = 12},
                                           .quantity = 2,
                                           .discount = 1,
                                           .discountPerUnit = true,
                                           .unitPrice = 20,
                                           .extraCost = 4}};
                     }),
                 7);
    // A missing quantity must be read alike by both calculations.
    shop->run("UPDATE invoice_items SET quantity = NULL WHERE rowid = 1");
    const QList<OpenAmount> amounts = openAmounts(shop, Condition("deleted_at IS NULL"));
    // Sorted by rowid so that both lists can be compared place by place.
    const QList<Invoice> invoices = InvoiceService::getInvoices(shop, Condition("TRUE"), "rowid");
    ASSERT_EQ(amounts.size(), 3);
    for (int place = 0; place < 3; ++place) {
        EXPECT_DOUBLE_EQ(amounts[place].total(), invoices[place].total());
        EXPECT_EQ(amounts[place].paid(), 7);
    }
}

TEST_F(InvoiceListsTest, TheOrderOfPaymentsDoesNotDecideAboutHalfAPaisa) {
    // 100.10 with 5 % tax is 105.105, while the three payments add up to 105.10. The half paisa
    // between them must count as settled in the list filter as well as in the document, whatever
    // error the order of adding brings.
    const Invoice invoice = add("half", [](Invoice &one) {
        one.items = {Shop::item("tea", 1, 100.10)};
        one.taxRate = 0.05;
    });
    shop.pay(invoice, 17.93);
    shop.pay(invoice, 5.71);
    PaymentService::addPayment(shop, invoice, {.amount = 81.46, .date = QDate(2026, 1, 30)});
    EXPECT_EQ(find({.filter = {.paymentFilter = PaymentFilter::paid}}), "half");
    EXPECT_EQ(shop.reload(invoice).paymentStatus(), PaymentStatus::paid);
}

TEST_F(InvoiceListsTest, ExportsFinalDocumentsInOrderOfDate) {
    add("second", [](Invoice &) {});
    add("first", [&](Invoice &invoice) {
        invoice.date = day(1, 1);
        invoice.status = "declined";
    });
    add("draft", [](Invoice &invoice) { invoice.isDraft = true; });
    // The range covers three numbers, yet the draft is left out. The declined invoice is exported,
    // and its date of 1 January puts it ahead of the one stored before it.
    const InvoiceExportRange range{.type = "Invoice", .fromNumber = 1, .toNumber = 3};
    const QList<Invoice> invoices = InvoiceService::getInvoicesForExport(shop, range);
    ASSERT_EQ(invoices.size(), 2);
    EXPECT_EQ(invoices[0].invoiceTitle, "first");
    EXPECT_EQ(InvoiceService::countInvoicesForExport(shop, range), 2);
}

} // namespace
