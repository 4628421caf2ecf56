/*
 * Checks the customer list as a screen asks for it: segment, search, order and page, together with
 * what customers owe. The fixture stores four customers and unpaid invoices for them,
 * CustomerBalances::read sums these up for one currency, and CustomerList::page uses the amounts
 * to filter and sort.
 */
#include "core/reports/queries/customer_overview.h"
#include "support/shop.h"

namespace {

using enum CustomerSegment;

class CustomerListTest : public testing::Test {
protected:
    CustomerListTest() {
        CustomerService::insertBatch(shop, {{.id = "a", .name = "zoya", .gstin = "24AB"},
                                            {.id = "b", .name = "Meena", .businessName = "100% Cotton"},
                                            {.id = "c ", .name = "asha rao", .businessName = " \t"},
                                            {.id = "d", .name = "Ravi"}});
        sell("a", 50);
        sell("b", 200);
        // Stored as "c " and invoiced as " c", these must still meet: c is expected among those
        // who owe.
        sell(" c", 50);
        // An invoice whose customer isn't in the list. It must not raise the count of those who
        // owe.
        sell("gone", 70);
    }

    void sell(const QString &customerId, double price, const QString &currency = "INR") {
        Invoice invoice = shop.document("Invoice", {Shop::item("tea", 1, price)});
        invoice.customer.id = customerId;
        invoice.currencyCode = currency;
        shop.stored(invoice);
    }

    /// The first letters of the ids.
    QString shown(const CustomerQuestion &question, const Paging &paging = {}) {
        QString ids;
        for (const Customer &customer :
             CustomerList::page(shop, question, CustomerBalances::read(shop, "INR").amounts, paging).rows)
            ids += customer.id[0];
        return ids;
    }

    Shop shop;
};

TEST_F(CustomerListTest, FollowsSegmentSearchAndOrder) {
    const std::pair<CustomerQuestion, const char *> cases[] = {
        {{}, "cbda"},
        {{.ascending = false}, "adbc"},
        {{.order = CustomerOrder::id, .ascending = false}, "dcba"},
        {{businesses}, "b"},
        {{individuals}, "cda"},
        {{taxRegistered}, "a"},
        {{withoutTax}, "cbd"},
        {{withOutstanding}, "cba"},
        {{withOutstanding, "o", CustomerOrder::name, false}, "abc"},
        {{all, "%"}, "b"},
        {{all, "a "}, "c"},
        {{.order = CustomerOrder::outstanding}, "dacb"},
        {{.order = CustomerOrder::outstanding, .ascending = false}, "bacd"},
    };
    // Names sort regardless of case. A business name of blanks makes no business, "%" is searched
    // as it stands, and "a " keeps its blank, so it finds "asha rao" but not "Meena". a and c both
    // owe 50 and stay in that order whichever way the list runs.
    for (const auto &[question, ids] : cases)
        EXPECT_EQ(shown(question), ids) << ids;
    // Pages count from 0: with three rows to a page, page 1 holds just the fourth customer.
    EXPECT_EQ(shown({.order = CustomerOrder::outstanding}, {1, 3}), "b");
    EXPECT_EQ(shown({}, {1, 3}), "a");
}

TEST_F(CustomerListTest, CountsWhoOwesInTheChosenCurrency) {
    sell("d", 5, "EUR");
    // Nothing was invoiced in USD, so the choice falls back to INR.
    EXPECT_EQ(CurrencyChoice::read(shop, "USD").chosen, "INR");
    EXPECT_EQ(CurrencyChoice::read(shop, "EUR").chosen, "EUR");
    EXPECT_EQ(CustomerBalances::read(shop, "INR").owing, 3);
    const CustomerBalances euros = CustomerBalances::read(shop, "EUR");
    EXPECT_EQ(euros.owing, 1);
    EXPECT_EQ(euros.amounts.of("d"), 5);
}

} // namespace
