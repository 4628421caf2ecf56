#include "core/customers/customer_service.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

using namespace CustomerService;

namespace {

class CustomerServiceTest : public testing::Test {
protected:
    CustomerServiceTest() {
        insertBatch(
            db,
            {{.id = "b", .name = "Asha", .email = "a_b@x.in", .gstin = "24AAA", .businessName = "Asha & Co"},
             {.id = "a", .name = "ravi", .phone = "98 76", .businessName = " \t\r\n"},
             {.id = "c", .name = "Zoya", .address = "12 Hill Road", .gstin = "\n"}});
        db->run("UPDATE customers SET business_name = NULL WHERE id = 'c'");
    }

    static QString ids(const QList<Customer> &customers) {
        QString ids;
        for (const Customer &customer : customers)
            ids += customer.id;
        return ids;
    }

    TestCompany db;
};

TEST_F(CustomerServiceTest, WhatTheListShows) {
    const struct {
        ListQuery query;
        const char *ids;
    } cases[] = {{{}, "bac"},
                 {{.ascending = false}, "cab"},
                 {{.orderBy = "id", .ascending = false}, "cab"},
                 {{.orderBy = "outstanding", .ascending = false}, "bac"},
                 {{.tab = "business"}, "b"},
                 {{.tab = "individual"}, "ac"},
                 {{.tab = "tax"}, "b"},
                 {{.tab = "no_tax"}, "ac"},
                 {{.search = "_"}, "b"},
                 {{.search = "%"}, ""},
                 {{.search = " hill"}, "c"},
                 {{.search = " ravi"}, ""},
                 {{.search = "'"}, ""}};
    for (const auto &[query, expected] : cases) {
        EXPECT_EQ(ids(getCustomerListPage(db, query)), expected) << query.search.toStdString();
        EXPECT_EQ(getCustomerListIds(db, query).join(""), expected);
        EXPECT_EQ(getCustomerListCount(db, query), QString(expected).size());
    }
    EXPECT_EQ(getCustomerListStats(db), (CustomerListStats{3, 1, 2, 1}));
}

TEST_F(CustomerServiceTest, OtherWaysToFindSomebody) {
    EXPECT_EQ(ids(getCustomersPaginated(db, "R%I")), "a");
    EXPECT_EQ(ids(getCustomersPaginated(db, "\\")), "");
    EXPECT_EQ(ids(getCustomersPaginated(db, "")), "bac");
    EXPECT_EQ(ids(getCustomersByIds(db, {"c", "who", "a", "c"})), "cac");

    for (const char *same : {" 98 76 ", "9876", "(98)-7 6"})
        EXPECT_EQ(findByPhone(db, same).value_or(Customer()).id, "a") << same;
    for (const char *other : {" ", "-", "987", "98760", "+9876", "%"})
        EXPECT_FALSE(findByPhone(db, other)) << other;
}

TEST_F(CustomerServiceTest, AnImportIsStoredWholeOrNotAtAll) {
    EXPECT_THROW(insertBatch(db, {{.id = "d"}, {.id = "a"}}), DatabaseError);
    EXPECT_EQ(getTotalCustomerCount(db), 3);
}

} // namespace
