/*
 * Checks how a customer who is typed into a document ends up among the stored ones. saveCustomer
 * takes the typed details, the customer who was chosen from the list, if any, and the answer to an
 * earlier question; it returns an outcome and the customer concerned. Outcomes that ask or refuse
 * leave the list as it was, and the same input with another answer then carries the save through.
 * changeCustomer is checked for two edits that began from one copy.
 */
#include "core/customers/customer_saving.h"
#include "core/customers/customer_service.h"
#include "support/test_company.h"

#include <gtest/gtest.h>

namespace {

using Answer = CustomerAnswer;
using Result = CustomerSaveResult;

class CustomerSavingTest : public testing::Test {
protected:
    // The customers and db are declared further down but are ready here, since members are
    // initialised before the body of the constructor runs.
    CustomerSavingTest() { CustomerService::insertBatch(db, {asha, ravi, mira, twin}); }

    // One "name phone" pair for each customer, new ones at the end. Without a phone the blank
    // remains, as in "Mira ".
    QString list() {
        QStringList rows;
        for (const Customer &customer : CustomerService::getAllCustomers(db))
            rows.append(customer.name + ' ' + customer.phone);
        return rows.join(", ");
    }

    const Customer asha{.id = "a", .name = "Asha", .phone = "1", .gender = "female"};
    const Customer ravi{.id = "r", .name = "Ravi", .phone = "2"};
    const Customer mira{.id = "m", .name = "Mira"};
    const Customer twin{.id = "t", .name = "Twin", .phone = "1"};
    TestCompany db;
};

TEST_F(CustomerSavingTest, EachWayToSave) {
    // Taken once: the loop restores the same four customers before each case.
    const QString before = list();
    const struct {
        const char *name;
        const char *phone;
        std::optional<Customer> chosen;
        Answer answer;
        Result::Outcome outcome;
        // The name of the customer in the result: the stored one when a question is asked, the
        // changed one after an update.
        const char *about;
        // What is added to the end of the list, empty if nothing may change. nullptr marks an
        // update, where just the number of customers is compared.
        const char *stored;
    } cases[] = {
        {"New", " 9 ", {}, Answer::NotAsked, Result::Added, "New", ", New 9"},
        {"Mira", " ", {}, Answer::NotAsked, Result::Added, "Mira", ", Mira "},
        {"New", "2", {}, Answer::NotAsked, Result::AskAboutFound, "Ravi", ""},
        {"New", "2", {}, Answer::UseFound, Result::Found, "Ravi", ""},
        {"New", "2", {}, Answer::UpdateFound, Result::Updated, "New", nullptr},
        // The one who was chosen is meant, whoever shares the number or has none.
        {"Twins", "1", twin, Answer::NotAsked, Result::AskAboutFound, "Twin", ""},
        {"Mia", "", mira, Answer::UpdateFound, Result::Updated, "Mia", nullptr},
        {"Ravi", "(2) -", ravi, Answer::NotAsked, Result::AskAboutFound, "Ravi", ""},
        {"Ravi", "9", ravi, Answer::NotAsked, Result::AskAboutPhone, "Ravi", ""},
        {"Ravi", "9", ravi, Answer::SaveAsNew, Result::Added, "Ravi", ", Ravi 9"},
        {"Ravi", "9", ravi, Answer::UpdateChosen, Result::Updated, "Ravi", nullptr},
        {"Ravi", "1", ravi, Answer::SaveAsNew, Result::PhoneTaken, "Asha", ""},
        {"Ravi", "1", ravi, Answer::UpdateChosen, Result::PhoneTaken, "Asha", ""},
        // Deleted while the document was written.
        {"Gone", "9", Customer{.id = "g", .phone = "8"}, Answer::NotAsked, Result::Added, "Gone", ", Gone 9"},
    };
    // Phones are compared without blanks and signs, so "(2) -" is Ravi's own 2. With 9, which
    // nobody has, Ravi's new number leads to a question. With 1, which is Asha's, it is refused
    // whatever the answer.
    for (const auto &[name, phone, chosen, answer, outcome, about, stored] : cases) {
        SCOPED_TRACE(std::string(name) + ' ' + phone + ' ' + std::to_string(int(answer)));
        CustomerService::deleteAllCustomers(db);
        CustomerService::insertBatch(db, {asha, ravi, mira, twin});
        const Result result =
            saveCustomer(db, {.details = {.name = name, .phone = phone}, .chosen = chosen, .answer = answer});
        EXPECT_EQ(result.outcome, outcome);
        EXPECT_EQ(result.customer.name, about);
        if (stored)
            EXPECT_EQ(list(), before + stored);
        else
            EXPECT_EQ(CustomerService::getTotalCustomerCount(db), 4);
        // The result must equal the stored record even when nothing was written, so a question
        // can't show half-typed data as if it were stored.
        EXPECT_EQ(CustomerService::getCustomerById(db, result.customer.id), result.customer);
    }
}

TEST_F(CustomerSavingTest, WhatTheFormDidNotShowStaysStored) {
    CustomerToSave save{.details = {.name = "Asha B", .phone = "7"}, .chosen = asha};
    // Gender isn't switched on, so its empty form field says nothing and "female" stays.
    save.settings.dobEnabled = true;
    save.extraFields.dob = "1990-02-28";
    save.answer = Answer::UpdateChosen;
    const Customer stored = saveCustomer(db, save).customer;
    EXPECT_EQ(stored.id, "a");
    EXPECT_EQ(stored.gender, "female");
    EXPECT_EQ(stored.dob, "1990-02-28");
}

TEST_F(CustomerSavingTest, AnUpdateEmptiesOnlyWhatSomebodyHasEmptied) {
    // The same record as ravi, but with an address, a tax number and a gender. Choosing shown
    // means that these were on the screen; choosing ravi means that they were not.
    Customer shown = ravi;
    shown.address = "Here";
    shown.gstin = "27X";
    shown.gender = "male";
    const struct {
        const char *name;
        std::optional<Customer> chosen;
        const char *address;
        const char *stored;
    } cases[] = {{"ravi", {}, "", "Here 27X"},
                 {"Ravi", {}, "There", "There 27X"},
                 {"Ravi", shown, "Here", "Here "},
                 {"Ravi", ravi, "", "Here 27X"},
                 // Renamed since they were chosen.
                 {"Ravi K", Customer{.id = "r", .name = "Ravi K", .phone = "2"}, "", "Here 27X"},
                 // The name is typed more fully, or corrected in an old invoice.
                 {"Ravi Kumar", {}, "", "Here 27X"},
                 {"Rawi", ravi, "", "Here 27X"},
                 {"Rawi", shown, "", " "},
                 {"Walk-in customer", {}, "", "Here 27X"},
                 {"Sita", {}, "", " "}};
    // An empty field erases a stored value if the chosen copy had one there: "Rawi" with shown
    // loses both, "Rawi" with ravi loses nothing. "Sita" is another person on the same phone, so
    // nothing of Ravi's may stay with her, not even the gender.
    for (const auto &[name, chosen, address, stored] : cases) {
        // Puts the full record back, since the case before may have emptied or renamed it.
        CustomerService::updateCustomer(db, shown);
        const Customer customer =
            saveCustomer(db, {.details = {.name = name, .phone = "2", .address = address},
                              .chosen = chosen,
                              .answer = Answer::UpdateFound})
                .customer;
        // Address and tax number in one text: "Here " has lost the number, " " has lost both.
        EXPECT_EQ(customer.address + ' ' + customer.gstin, stored) << name << ' ' << address;
        EXPECT_EQ(customer.gender, QString(name) == "Sita" ? "" : "male") << name;
        EXPECT_NE(customer.name, "Walk-in customer");
    }
}

TEST_F(CustomerSavingTest, TwoEditsOfOneCustomerKeepEachOthersChanges) {
    // chosen is the copy that the form began with. What differs from it counts as changed.
    CustomerToSave first{.details = asha, .chosen = asha};
    first.settings.genderEnabled = first.settings.dobEnabled = first.settings.customFieldsEnabled = true;
    first.settings.customDefs = {{.id = "x", .label = "Route"}, {.id = "y", .label = "Card"}};
    first.extraFields.load(asha);
    // Copied before the first edit, so second knows nothing of the new phone and still carries
    // "1".
    CustomerToSave second = first;

    first.details.phone = "7";
    first.extraFields.dob = "1990-02-28";
    first.extraFields.setCustomText("x", "North");
    changeCustomer(db, first);
    second.details.email = "asha@example.in";
    second.extraFields.gender.clear();
    second.extraFields.setCustomText("y", "42");
    // Writing the whole of second would put the phone back to "1" and drop the birthday and
    // "North". Just its e-mail, the cleared gender and "42" may reach the record.
    changeCustomer(db, second);

    EXPECT_EQ(CustomerService::getCustomerById(db, "a"),
              (Customer{.id = "a",
                        .name = "Asha",
                        .email = "asha@example.in",
                        .phone = "7",
                        .dob = "1990-02-28",
                        .customFields = {{"x", "Route", "North"}, {"y", "Card", "42"}}}));
}

} // namespace
