#include "core/reports/dashboard_figures.h"
#include "core/reports/outstanding.h"
#include "sample_company.h"
#include "support/shop.h"

// What is worked out from rows, against the same worked out from whole documents.

namespace {

class QuickAnswersTest : public testing::Test {
protected:
    QuickAnswersTest() {
        fillSampleCompany(db, {.documents = 150, .now = QDateTime(today, QTime(18, 30), Qt::UTC)});
        documents = InvoiceService::getAllInvoices(db);
    }

    ~QuickAnswersTest() override { AppDate::setNow({}); }

    bool isListed(const Invoice &one, const InvoiceListQuery &query) const {
        const InvoiceListFilter &filter = query.filter;
        const bool isVoid = one.status == DocumentStatus::declined;
        const bool owes = one.outstandingBalance() > 0;
        const QHash<PaymentFilter, PaymentStatus> wanted{{PaymentFilter::paid, PaymentStatus::paid},
                                                         {PaymentFilter::partial, PaymentStatus::partial},
                                                         {PaymentFilter::unpaid, PaymentStatus::unpaid}};
        if (wanted.contains(filter.paymentFilter) &&
            (isVoid || one.isDraft || one.paymentStatus() != wanted[filter.paymentFilter]))
            return false;
        if (filter.dueFilter == DueFilter::overdue &&
            (isVoid || one.isDraft || !owes || !one.dueDate || one.dueDate->date() >= today))
            return false;
        if (filter.paymentFilter == PaymentFilter::declined ? !isVoid : isVoid && filter.hideDeclined)
            return false;
        return (query.type.isEmpty() || one.type == query.type) &&
               (!filter.hideFullyPaid || owes || one.type != DocumentType::invoice) &&
               (!filter.fromDate || one.date.date() >= *filter.fromDate) &&
               QStringList{one.customer.name, one.id, one.displayNumber()}.join('\n').contains(
                   query.search, Qt::CaseInsensitive);
    }

    /// In this company ids rise with the dates and with the rows.
    QStringList expectedIds(const InvoiceListQuery &query) const {
        QList<Invoice> listed = documents;
        listed.removeIf([&](const Invoice &one) { return !isListed(one, query); });
        const bool byName = query.orderBy == InvoiceOrder::customerName;
        std::ranges::sort(listed, {}, [&](const Invoice &one) {
            return std::pair(byName ? one.customer.name.toUtf8().toLower() : QByteArray(), one.id);
        });
        QStringList ids;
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
                                         {.dueFilter = DueFilter::overdue},
                                         {.paymentFilter = PaymentFilter::paid},
                                         {.paymentFilter = PaymentFilter::partial},
                                         {.paymentFilter = PaymentFilter::unpaid},
                                         {.paymentFilter = PaymentFilter::declined}};
    const std::pair<const char *, const char *> lists[] = {
        {"Invoice", ""}, {"Invoice", "A"}, {"Receipt", ""}, {"", "01"}};
    for (const InvoiceListFilter &filter : filters)
        for (const auto &[type, search] : lists)
            for (const InvoiceOrder order :
                 {InvoiceOrder::id, InvoiceOrder::date, InvoiceOrder::customerName})
                for (const int page : {0, 1}) {
                    const InvoiceListQuery query{filter, type, {}, search, order, page == 1, page, 4};
                    const InvoicePage found = InvoiceService::getInvoicePage(db, query);
                    QStringList ids;
                    for (const Invoice &one : found.invoices)
                        ids.append(one.id);
                    const QStringList expected = expectedIds(query);
                    SCOPED_TRACE(testing::Message() << &filter - filters << type << search << int(order));
                    ASSERT_EQ(ids, expected.mid(page * 4, 4));
                    ASSERT_EQ(found.total, expected.size());
                }
}

TEST_F(QuickAnswersTest, WhatIsOwedAndPaid) {
    DashboardFinancials sums;
    QHash<QString, double> owed;
    for (const Invoice &one : documents) {
        if (one.type != DocumentType::invoice || one.isDraft || one.status == DocumentStatus::declined)
            continue;
        ++sums.count;
        sums.outstanding += one.outstandingBalance();
        sums.revenue += one.amountPaid();
        if (one.outstandingBalance() > 0)
            owed[CustomerIdentity::key(one.customer.id, one.customer.name)] += one.outstandingBalance();
    }
    const DashboardFinancials quick = InvoiceService::getDashboardFigures(db).financials;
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
    shop.pay(add(" Asha ", "INR"), 30);
    shop.pay(add("Settled", "INR"), 99.996);
    shop->run("UPDATE invoices SET currency_code = NULL WHERE id = ?", add("", "EUR").id);
    InvoiceService::declineInvoice(shop, add("Void", "AED").id, true);

    using Owed = QHash<QString, double>;
    EXPECT_EQ(ReportService::getInvoiceCurrencies(shop), QStringList({"AED", "INR", "USD"}));
    EXPECT_EQ(ReportService::getOutstandingByCustomer(shop, "INR"), Owed({{"Asha", 170}, {"Unknown", 100}}));
    EXPECT_EQ(ReportService::getOutstandingByCustomer(shop, "AED"), Owed({{"Unknown", 100}}));
}

} // namespace
