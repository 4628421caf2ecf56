/*
 * Checks the queries behind the customer list, the search and the recognition of phone numbers.
 * Three customers with awkward blanks, invisible signs and a NULL are stored for each test; their
 * ids are single letters, so a result reads as a short string such as "bac". The rows, the ids and
 * the count of a list query are checked side by side because they must agree. The phone tests
 * rewrite the number of customer c and look for it in several ways.
 */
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
             {.id = "c", .name = "Zoya", .address = "12\u00a0\u202aHill\u3000\u00adRoad", .gstin = "\n"}});
        // Written past the service so that the column really holds NULL, which SQL comparisons
        // treat differently from an empty text.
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
                 {{.search = "12 hill road"}, "c"},
                 {{.search = " h ll"}, ""},
                 {{.search = " ravi"}, ""},
                 {{.search = "'"}, ""},
                 {{.search = "9876"}, "a"},
                 {{.search = "(98) 7-6"}, "a"},
                 {{.search = "987"}, ""},
                 {{.search = "9876 a"}, ""},
                 {{.search = "98_76"}, ""},
                 {{.search = "0000"}, ""}};
    // "_" and "%" are searched as they stand, not as wildcards of LIKE. The no-break and wide
    // blanks in Zoya's address count as plain ones and its invisible signs as nothing, so "12 hill
    // road" finds her. A phone is found by its digits from the fourth on: "9876" meets "98 76" but
    // "987" doesn't.
    for (const auto &[query, expected] : cases) {
        EXPECT_EQ(ids(getCustomerListPage(db, query)), expected) << query.search.toStdString();
        EXPECT_EQ(getCustomerListIds(db, query).join(""), expected);
        // Ids are one letter long, so the length of the text is the number of customers.
        EXPECT_EQ(getCustomerListCount(db, query), QString(expected).size());
    }
    EXPECT_EQ(getCustomerListStats(db), (CustomerListStats{3, 1, 2, 1}));
}

TEST_F(CustomerServiceTest, OtherWaysToFindSomebody) {
    // In this search "%" does act as a wildcard, unlike in the list above.
    EXPECT_EQ(ids(getCustomersPaginated(db, "R%I")), "a");
    EXPECT_EQ(ids(getCustomersPaginated(db, "\\")), "");
    EXPECT_EQ(ids(getCustomersPaginated(db, "")), "bac");
    // The answer follows the ids asked for: their order and repetitions are kept, unknown ones are
    // left out.
    EXPECT_EQ(ids(getCustomersByIds(db, {"c", "who", "a", "c"})), "cac");

    for (const char *same : {" 98 76 ", "9876", "(98)-7 6"})
        EXPECT_EQ(findByPhone(db, same).value_or(Customer()).id, "a") << same;
    // Without a digit there is no number. Otherwise " " or "-" would find Asha or Zoya, who have
    // no phone.
    for (const char *other : {" ", "-", "987", "98760", "+9876", "%"})
        EXPECT_FALSE(findByPhone(db, other)) << other;
    EXPECT_EQ(ids(getCustomersPaginated(db, "98-76")), "a") << "stored with a blank";
}

TEST_F(CustomerServiceTest, APhoneNumberIsTheSameHoweverItIsWritten) {
    const struct {
        const char *stored;
        const char *typed;
        bool same;
    } cases[] = {{"9876543210", "+91 98765 43210", true},
                 {"9876543210", "98765.43210", true},
                 {"9876543210", "098765 43210", true},
                 {"9876543210", "0091-98765-43210", true},
                 {"9876543210", "९८७६५ ४३२१०", true},
                 {"9876543210", "919876543210", true},
                 {"+91 98765 43210", "919876543210", true},
                 {"(+977) 1-4412345", "01/4412345", true},
                 {"+44 (0)20 7946 0958", "020 7946 0958", true},
                 {"9876543210", "9876543211", false},
                 {"9876543210", "+92 98765 4321", false},
                 {"+91 98765 43210", "+1 98765 43210", false},
                 {"+91 98765 43210", "+98765 43210", false},
                 {"022 2345 6789", "2345 6789", false},
                 {"+91 22 2345 6789", "2345 6789", false},
                 {"+91 543210", "543210", false},
                 {"+91 98765 43210", "876543210", false},
                 {"+91 98765 43210", "+91 098765 43210", true},
                 {"+65 6244 1234", "244 1234", false},
                 {"+65 6244 1234", "6244 1234", true},
                 {"9876543210", "43210", false}};
    // A leading 0, 00 or country code may be missing on one side, but two different country codes
    // keep numbers apart. A common ending isn't enough: "6244 1234" is the whole number behind
    // +65, while "2345 6789" lacks the area code 22 and "876543210" lacks a digit.
    for (const auto &[stored, typed, same] : cases) {
        // Stored past the service, so the number stays exactly as it is written in the table.
        db->run("UPDATE customers SET phone = ? WHERE id = 'c'", QString(stored));
        EXPECT_EQ(findByPhone(db, typed).value_or(Customer()).id, same ? "c" : "") << stored << ' ' << typed;
        EXPECT_EQ(isSamePhone(typed, stored), same) << stored << ' ' << typed;
        // A number that counts as the same must also be found by the list's search, and must find
        // nobody else.
        EXPECT_TRUE(!same || getCustomerListCount(db, {.search = typed}) == 1) << stored << ' ' << typed;
    }
}

TEST_F(CustomerServiceTest, APhoneNumberIsFoundWhileItIsTyped) {
    // Shorter input isn't looked for among the phones, as the case "987" shows above.
    constexpr int fromDigit = 4;
    const struct {
        const char *stored;
        const char *typed;
    } cases[] = {{"+91 98765 43210", "9876543210"},
                 {"098765 43210", "98765-43210"},
                 {"919876543210", "98765 43210"},
                 {"9876543210", "+91 98765 43210"},
                 {"९८७६५ ४३२१०", "098765.43210"},
                 {"(0413) 111012", "0413111012"},
                 {"413111012", "(0413) 111012"},
                 {"+91 98765 43210", "43210"},
                 {"\u202a+91\u00a098765\u00a043210\u202c", "+91 98765 43210"}};
    for (const auto &[stored, typed] : cases) {
        db->run("UPDATE customers SET phone = ? WHERE id = 'c'", QString(stored));
        int digits = 0;
        QString search;
        // Adds one sign at a time, as somebody types. isDigit also knows Devanagari digits. "+91
        // 98765 43210" is checked from "+91 98" on, though the stored number may have no 91 at its
        // start.
        for (const QChar sign : QString(typed)) {
            search += sign;
            digits += sign.isDigit();
            if (digits < fromDigit)
                continue;
            const std::string shown = search.toStdString();
            // Not an exact match, because "9876" finds ravi with his "98 76" as well.
            EXPECT_TRUE(ids(getCustomersPaginated(db, search)).contains('c')) << stored << ' ' << shown;
            EXPECT_TRUE(ids(getCustomerListPage(db, {.search = search})).contains('c'))
                << stored << ' ' << shown;
        }
    }
}

TEST_F(CustomerServiceTest, AnImportIsStoredWholeOrNotAtAll) {
    // "d" would be new, but "a" is taken. The count of 3 shows that "d" was undone together with
    // it.
    EXPECT_THROW(insertBatch(db, {{.id = "d"}, {.id = "a"}}), DatabaseError);
    EXPECT_EQ(getTotalCustomerCount(db), 3);
}

} // namespace
