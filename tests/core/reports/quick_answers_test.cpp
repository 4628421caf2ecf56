/*
 * Checks figures that the services work out from database rows against reference answers computed
 * here from fully loaded documents. The fixture fills a sample company, shifts some dates with SQL
 * and then loads the documents, so both sides see the same data. One test compares invoice lists
 * page by page through isListed and expectedIds, another adds up money, rankings and overdue
 * documents in one pass and holds them against the dashboard. The last one uses a small shop to
 * pin how debts are grouped by customer and currency.
 */
#include "core/reports/dashboard_figures.h"
#include "core/reports/outstanding.h"
#include "core/text/numbers.h"
#include "sample_company.h"
#include "support/shop.h"
#include "support/stored_records.h"

// What is worked out from rows, against the same worked out from whole documents.

namespace {

class QuickAnswersTest : public testing::Test {
protected:
    QuickAnswersTest() {
        fillSampleCompany(db, {.documents = 150, .now = QDateTime(today, QTime(18, 30), Qt::UTC)});
        // Some are dated back, several to the same moment, and some fall due in the coming weeks.
        db->run("UPDATE invoices SET date = '2026-0' || (1 + rowid % 3) || '-01T10:00:00.000' WHERE rowid % "
                "7 < 2");
        // Every fourth row falls due rowid % 40 days after today, which for these rows is 0, 4, 8
        // and so on up to 36. Row 40 is due today, row 44 within the week, row 48 after 8 days
        // within the month, and row 72 after 32 days, outside the windows tested below.
        db->run("UPDATE invoices SET due_date = DATE('2026-11-26', (rowid % 40) || ' days') || "
                "'T09:00:00.000' WHERE rowid % 4 = 0");
        // Read after both updates, or the expected lists would be built from the old dates.
        documents = allInvoices(db);
    }

    // Decides for one document whether the query should list it, as a chain of refusals. The row
    // query is checked against this, so a new filter needs its condition here as well.
    bool isListed(const Invoice &one, const InvoiceListQuery &query) const {
        const InvoiceListFilter &filter = query.filter;
        const bool isVoid = one.status == DocumentStatus::declined;
        const bool owes = one.outstandingBalance() > 0;
        const QHash<PaymentFilter, PaymentStatus> wanted{{PaymentFilter::paid, PaymentStatus::paid},
                                                         {PaymentFilter::partial, PaymentStatus::partial},
                                                         {PaymentFilter::unpaid, PaymentStatus::unpaid}};
        // The payment filters in the map leave out drafts and void documents even when their
        // payments would match.
        if (wanted.contains(filter.paymentFilter) &&
            (isVoid || one.isDraft || one.paymentStatus() != wanted[filter.paymentFilter]))
            return false;
        if (filter.dueFilter == DueFilter::overdue &&
            (isVoid || one.isDraft || !owes || !one.dueDate || one.dueDate->date() >= today))
            return false;
        const QHash<DueFilter, int> windows{
            {DueFilter::dueToday, 1}, {DueFilter::dueWeek, 7}, {DueFilter::dueMonth, 30}};
        // A missing due date becomes -1, which the window test refuses like a past one. The window
        // length is exclusive: dueWeek takes 0 to 6 days ahead.
        const qint64 dueIn = one.dueDate ? today.daysTo(one.dueDate->date()) : -1;
        if (windows.contains(filter.dueFilter) &&
            (one.isDraft || dueIn < 0 || dueIn >= windows[filter.dueFilter]))
            return false;
        // A display number that is not a plain integer turns into 0. It passes when no lower limit
        // is given and fails a range that starts at 5.
        const int number = one.displayNumber().toInt();
        if (number < filter.fromNumber.value_or(0) || number > filter.toNumber.value_or(INT_MAX) ||
            one.date.date() > filter.toDate.value_or(today) ||
            (!query.customerId.isEmpty() && one.customer.id != query.customerId))
            return false;
        // The conditional binds last: with the declined filter, refuse what is not void; otherwise
        // refuse void documents if they are to be hidden. The declined filter thus works whatever
        // hideDeclined says.
        if (filter.paymentFilter == PaymentFilter::declined ? !isVoid : isVoid && filter.hideDeclined)
            return false;
        // The line break between the searched texts keeps a search from matching across the end of
        // one and the start of the next. An empty search matches everything.
        return (query.type.isEmpty() || one.type == query.type) &&
               (!filter.hideFullyPaid || owes || one.type != DocumentType::invoice) &&
               (!filter.fromDate || one.date.date() >= *filter.fromDate) &&
               QStringList{one.customer.name, one.id, one.displayNumber()}.join('\n').contains(
                   query.search, Qt::CaseInsensitive);
    }

    /// In this company ids rise with the rows.
    QStringList expectedIds(const InvoiceListQuery &query) const {
        QList<Invoice> listed = documents;
        listed.removeIf([&](const Invoice &one) { return !isListed(one, query); });
        const bool byName = query.orderBy == InvoiceOrder::customerName;
        // A column that is not ordered by gives a constant, and the id settles ties such as the
        // documents moved to the same moment. QByteArray::toLower folds ASCII letters only, so
        // other capitals sort by their bytes.
        std::ranges::sort(listed, {}, [&](const Invoice &one) {
            return std::tuple(byName ? one.customer.name.toUtf8().toLower() : QByteArray(),
                              query.orderBy == InvoiceOrder::date ? one.date.toMSecsSinceEpoch() : 0, one.id);
        });
        QStringList ids;
        // Descending order is the ascending one turned round by inserting at the front, so among
        // ties the higher id comes first.
        for (const Invoice &one : listed)
            ids.insert(query.orderAscending ? ids.size() : 0, one.id);
        return ids;
    }

    const QDate today{2026, 11, 26};
    TestCompany db;
    QList<Invoice> documents;
};

TEST_F(QuickAnswersTest, ListsForEveryFilterAndOrder) {
    const InvoiceListFilter filters[] = {{},
                                         {.hideDeclined = false},
                                         {.hideFullyPaid = true},
                                         {.fromDate = today.addDays(-150), .hideFullyPaid = true},
                                         {.toDate = QDate(2026, 2, 1)},
                                         {.fromNumber = 5, .toNumber = 60, .hideFullyPaid = true},
                                         {.dueFilter = DueFilter::overdue},
                                         {.dueFilter = DueFilter::dueToday},
                                         {.dueFilter = DueFilter::dueWeek},
                                         {.dueFilter = DueFilter::dueMonth},
                                         {.paymentFilter = PaymentFilter::paid},
                                         {.paymentFilter = PaymentFilter::partial},
                                         {.paymentFilter = PaymentFilter::unpaid},
                                         {.paymentFilter = PaymentFilter::declined}};
    const std::tuple<QString, QString, QString> lists[] = {{"Invoice", "", ""},
                                                           {"Invoice", "", "A"},
                                                           {"Invoice", documents[0].customer.id, ""},
                                                           {"Receipt", "", ""},
                                                           {"", "", "01"}};
    for (const InvoiceListFilter &filter : filters)
        for (const auto &[type, customer, search] : lists)
            for (const InvoiceOrder order :
                 {InvoiceOrder::id, InvoiceOrder::date, InvoiceOrder::customerName})
                for (const auto &[ascending, page] :
                     {std::pair(false, 0), {false, 1}, {true, 0}, {true, 1}}) {
                    const InvoiceListQuery query{filter, type, customer, search, order, ascending, page, 4};
                    const InvoicePage found = InvoiceService::getInvoicePage(db, query);
                    QStringList ids;
                    for (const Invoice &one : found.invoices)
                        ids.append(one.id);
                    const QStringList expected = expectedIds(query);
                    // The filter's place in the array names the failing case. This needs the loop
                    // to take filters by reference, as a copy would have another address.
                    SCOPED_TRACE(testing::Message()
                                 << &filter - filters << qPrintable(type + search) << int(order));
                    // Pages count from 0, so page 1 is places 4 to 7, and mid gives an empty list
                    // when there are no more than 4. The total counts the whole list, not the
                    // page.
                    ASSERT_EQ(ids, expected.mid(page * 4, 4));
                    ASSERT_EQ(found.total, expected.size());
                }
}

TEST_F(QuickAnswersTest, WhatIsOwedAndPaid) {
    DashboardFinancials sums;
    QHash<QString, double> owed;
    QHash<QString, double> sold;
    QHash<QString, double> paidBy;
    QMap<QString, double> months;
    QList<std::pair<QDateTime, QString>> overdue;
    for (const Invoice &one : documents) {
        if (one.type != DocumentType::invoice || one.isDraft || one.status == DocumentStatus::declined)
            continue;
        for (const InvoicePayment &payment : one.payments) {
            // Settling with credit brings in no new money, so these payments stay out of revenue,
            // the customer ranking and the months.
            if (payment.paymentMethod == "Credit Note" || payment.paymentMethod == "Customer Credit")
                continue;
            sums.revenue += payment.amountPaid;
            paidBy[one.customer.name] += payment.amountPaid;
            if (payment.datePaid >= QDate(2026, 5, 1))
                months[payment.datePaid.toString("yyyy-MM")] += payment.amountPaid;
        }
        ++sums.count;
        // Rounded per document before adding: three balances of 0.004 give 0.00 this way, but 0.01
        // if their sum were rounded.
        sums.outstanding += Numbers::rounded(one.outstandingBalance(), 2);
        for (const InvoiceItem &item : one.items)
            sold[item.product.name] += item.quantity;
        if (InvoiceCalculator::isOverdue(one.dueDate, one.outstandingBalance(), today))
            overdue.append({*one.dueDate, one.id});
        if (one.outstandingBalance() > 0)
            owed[CustomerIdentity::key(one.customer.id, one.customer.name)] +=
                Numbers::rounded(one.outstandingBalance(), 2);
    }
    const DashboardFigures figures = InvoiceService::getDashboardFigures(db);
    // Compares five places twice, by rank and then by the name found there, so entries with equal
    // amounts may come in either order. A name unknown to the reference reads as 0 from the const
    // hash.
    const auto expectBest = [](const auto &best, auto amount, const QHash<QString, double> &all) {
        QList<double> amounts = all.values();
        std::ranges::sort(amounts, std::greater());
        ASSERT_EQ(best.size(), 5);
        for (int place = 0; place < 5; ++place) {
            EXPECT_NEAR(best[place].*amount, amounts[place], 1e-6);
            EXPECT_NEAR(best[place].*amount, all[best[place].name], 1e-6);
        }
    };
    expectBest(figures.topProducts, &BestProduct::totalQuantity, sold);
    expectBest(figures.topCustomers, &BestCustomer::totalPaid, paidBy);
    ASSERT_EQ(figures.monthlyRevenue.size(), months.size());
    for (const auto &[month, revenue] : figures.monthlyRevenue)
        EXPECT_NEAR(revenue, months[month], 1e-6);
    // Pairs sort by due date and then by id, so the longest overdue come first. The count covers
    // them all while the list stops at 10.
    std::ranges::sort(overdue);
    EXPECT_EQ(figures.overdueCount, overdue.size());
    ASSERT_EQ(figures.overdueInvoices.size(), std::min<qsizetype>(10, overdue.size()));
    for (int place = 0; place < figures.overdueInvoices.size(); ++place)
        EXPECT_EQ(figures.overdueInvoices[place].id, overdue[place].second);

    const DashboardFinancials &quick = figures.financials;
    EXPECT_EQ(quick.count, sums.count);
    EXPECT_NEAR(quick.outstanding, sums.outstanding, 1e-6);
    EXPECT_NEAR(quick.revenue, sums.revenue, 1e-6);

    const QHash<QString, double> byCustomer = ReportService::getOutstandingByCustomer(db, std::nullopt);
    ASSERT_EQ(byCustomer.size(), owed.size());
    for (const auto &[key, amount] : owed.asKeyValueRange())
        EXPECT_NEAR(byCustomer[key], amount, 1e-6);
}

TEST(OutstandingTest, FollowsCurrencyAndCustomer) {
    Shop shop;
    EXPECT_TRUE(ReportService::getInvoiceCurrencies(shop).isEmpty());
    const auto add = [&](const QString &name, const QString &currency) {
        Invoice invoice = shop.document();
        invoice.customer = {.name = name};
        invoice.currencyCode = currency;
        return shop.stored(invoice);
    };
    add("Asha", "USD");
    add("Asha", "INR");
    // The spaces around the name do not make another customer: 100 from the Asha before and 70
    // left here give the 170 below.
    shop.pay(add(" Asha ", "INR"), 30);
    // This leaves 0.004 open, which rounds to 0.00, so Settled is not among those who owe.
    shop.pay(add("Settled", "INR"), 99.996);
    shop->run("UPDATE invoices SET currency_code = NULL WHERE id = ?", add("", "EUR").id);
    InvoiceService::declineInvoice(shop, add("Void", "AED").id, true);

    using Owed = QHash<QString, double>;
    // The void AED invoice still puts its currency on the list. The invoice whose currency is NULL
    // adds none, but its 100 is counted for INR and for AED alike, under Unknown because its
    // customer has no name.
    EXPECT_EQ(ReportService::getInvoiceCurrencies(shop), QStringList({"AED", "INR", "USD"}));
    EXPECT_EQ(ReportService::getOutstandingByCustomer(shop, "INR"), Owed({{"Asha", 170}, {"Unknown", 100}}));
    EXPECT_EQ(ReportService::getOutstandingByCustomer(shop, "AED"), Owed({{"Unknown", 100}}));
}

} // namespace
