/*
 * Checks the way of customers out to a CSV file and back. CustomerCsv::check compares a file with
 * the stored customers and gives an ImportPlan of new rows, duplicates and errors without writing;
 * its write then stores the plan, with one yes or no for each duplicate. Much of this is about who
 * a row means: e-mail, phone and name, or all the rest where neither contact is known. The aim
 * throughout is that no record is overwritten by another person's row and that an exported file
 * changes nothing when it returns.
 */
#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/exchange/customer_csv.h"
#include "support/shop.h"
#include "support/stored_rows.h"

namespace {

class CustomerCsvTest : public testing::Test {
protected:
    CustomerCsvTest() {
        // The two fields must be defined before a file is checked, or a "custom:" column would
        // have nothing to belong to.
        SettingsService::setSetting(company, SettingKey::customerCustomFieldDefs, all.customDefs);
    }

    ImportPlan check(const QByteArray &file) {
        // The format is built from settings with everything switched off; columns such as gender
        // or shipping_address are still read, as the tests below rely on.
        return CustomerCsv::check(company, {file, CustomerCsv::format({})});
    }

    /// Overwrites everything, and answers with the first customer.
    Customer import(const QByteArray &file) {
        const ImportPlan plan = check(file);
        // One yes for each duplicate, so every match is overwritten.
        plan.write(company, QList<bool>(plan.duplicates.size(), true));
        return CustomerService::getAllCustomers(company).first();
    }

    // The two labels differ just in a blank and in case, so telling them apart can't rest on a
    // tidied label alone.
    const CustomerFieldSettings all{true, true, true, true, true, {{"a", " Ward", 0}, {"b", "ward", 1}}};
    // Every field is filled so that a lost column shows. Some values are awkward for a
    // spreadsheet: a comma in the address, a plus sign and a leading zero in the phones.
    const Customer meena{.id = "1",
                         .name = "Meena",
                         .email = "m@x.in",
                         .phone = "+91 0987",
                         .address = "A, 1",
                         .gstin = "G",
                         .businessName = "B",
                         .shippingSameAsBilling = false,
                         .shippingName = "S",
                         .shippingPhone = "012",
                         .shippingAddress = "Depot",
                         .dob = "1990-06-15",
                         .age = 36,
                         .gender = "female",
                         .customFields = {{"a", " Ward", "7"}, {"b", "ward", "8"}}};
    TestCompany company;
};

TEST_F(CustomerCsvTest, WhatIsExportedComesBackTheSame) {
    // Just the columns that are switched on are written. The custom fields are defined here but
    // not enabled, so they are missing. The apostrophe keeps a spreadsheet from taking "+91 0987"
    // for a formula, and the import takes it off again.
    EXPECT_EQ(CustomerCsv::file({meena}, {.ageEnabled = true, .customDefs = all.customDefs}),
              "\xEF\xBB\xBF"
              R"("name","email","phone","address","business_name","tax_number","age")"
              "\n"
              R"("Meena","m@x.in","'+91 0987","A, 1","B","G","36")");
    Customer imported = import(CustomerCsv::file({meena}, all));
    // The file carries no id, so the import into an empty company has made a new one.
    imported.id = meena.id;
    EXPECT_EQ(imported, meena);
}

TEST_F(CustomerCsvTest, WhatTheFileHasNoColumnForStays) {
    CustomerService::insertCustomer(company, meena);
    Customer expected = meena;
    expected.name = "Meena Joshi";
    // The column is there and its cell is empty, which empties the stored address. Without a
    // shipping address the billing one applies again.
    expected.shippingAddress = "";
    expected.shippingSameAsBilling = true;
    // "CUSTOM: ward" means the first of the two like-named fields. Its cell is empty, so "7" goes
    // and "8" stays.
    expected.customFields.removeFirst();
    EXPECT_EQ(import("name,phone,shipping_address,CUSTOM: ward\nMeena Joshi,+91 0987,,"), expected);
    // A first name that was corrected, beside the same e-mail.
    expected.name = "Mina Joshi";
    EXPECT_EQ(import("name,email\nMina Joshi,m@x.in"), expected);
}

TEST_F(CustomerCsvTest, NothingStaysOfSomebodyOfQuiteAnotherName) {
    Customer former = meena;
    // The file below has this number without its zero, as a spreadsheet leaves it. The two still
    // match, and the stored form with the zero is kept.
    former.phone = "0413111012";
    former.shippingSameAsBilling = true;
    former.customFields.append({"removed", "Ward before", "9"});
    CustomerService::insertCustomer(company, former);
    // Ravi shares the phone but not the name, so of Meena just the id and the phone remain; her
    // address, e-mail and fields would be wrong for him. "M" isn't a gender the import knows, and
    // it is left empty without skipping the row.
    EXPECT_EQ(import("name,phone,gender,shipping_address\nRavi,413111012,M,"),
              (Customer{.id = "1", .name = "Ravi", .phone = "0413111012"}));
}

TEST_F(CustomerCsvTest, OnlyStoredCustomersAreDuplicates) {
    CustomerService::insertBatch(company, {{.id = "0", .name = "Nobody"}, meena});
    const ImportPlan plan =
        check("name,email,phone\na,m@x.in,\nb,M@x.in,\nc,M@x.in,\n ,m@x.in,\na,,+91 0987\ne,,");
    // The six rows come to three new ones, two duplicates and one error.
    EXPECT_EQ(plan.newCount, 3);
    EXPECT_EQ(plan.duplicates.size(), 2);
    // The header is row 1, so the fourth customer of the file stands in row 5, as a spreadsheet
    // would number it.
    EXPECT_EQ(plan.errors, QStringList{"Row 5: missing name — skipped"});
    EXPECT_EQ(check(CustomerCsv::sampleFile()).newCount, 2);
    // An unknown column refuses the whole file, and the message ends with the columns that are
    // possible.
    EXPECT_TRUE(refusalOf([this] { check("name,city"); }).endsWith("gender, custom:<field>"));
    // 201 rows are too many for one file.
    EXPECT_THROW(check("name" + QByteArray("\na").repeated(201)), Refusal);
}

TEST_F(CustomerCsvTest, TwoWhoShareAPhoneEachFindThemselves) {
    // The phone alone would fit either of them, so the name has to decide.
    const QList<Customer> family{{.id = "1", .name = "Anita", .phone = "5"},
                                 {.id = "2", .name = "Asha", .phone = "5"}};
    CustomerService::insertBatch(company, family);
    import(CustomerCsv::file(family, {}));
    EXPECT_EQ(CustomerService::getCustomersByIds(company, {"1", "2"}), family);
}

TEST_F(CustomerCsvTest, TwoPeopleInTheFileNeverReplaceTheSameOne) {
    // Here several rows compete for one phone. ASHA and Ravi K go to their own records, and Mira,
    // who finds both taken by better matches, is added. Of the two Oms, "Old" goes to the record
    // that has this address already, which leaves the other to "Mall". "-" is no number, so Lata
    // doesn't replace Dev.
    CustomerService::insertBatch(company, {{.id = "1", .name = "Asha", .phone = "9123456780"},
                                           {.id = "2", .name = "Ravi", .phone = "9123456780"},
                                           {.id = "3", .name = "Om", .phone = "9876543210", .address = "Old"},
                                           {.id = "4", .name = "Om", .phone = "9876543210", .address = "New"},
                                           {.id = "5", .name = "Dev", .phone = "-"}});
    import("name,phone,address\nRavi K,9123456780,\nASHA,91234 56780,\nMira,9123456780,\n"
           "Om,9876543210,Mall\nOm,9876543210,Old\nLata,-,\n");
    QStringList now;
    // The stored ids are one letter long, those made by the import longer. A new customer is
    // listed by name alone, since the id can't be foretold.
    for (const Customer &customer : CustomerService::getAllCustomers(company))
        now.append(customer.id.size() == 1 ? customer.id + ' ' + customer.name + ' ' + customer.address
                                           : customer.name);
    EXPECT_EQ(now, QStringList({"1 ASHA ", "2 Ravi K ", "3 Om Old", "4 Om Mall", "5 Dev ", "Mira", "Lata"}));
}

TEST_F(CustomerCsvTest, AFamilyOfOnePhoneKeepsItsRecords) {
    CustomerService::insertBatch(company, {{.id = "1", .name = "Sunil Mehta", .phone = "9823011223"},
                                           {.id = "2", .name = "Geeta Mehta", .phone = "9823011223"},
                                           {.id = "3", .name = "Anil Mehta", .phone = "9823011223"}});
    // Names in the order of the records, which shows who was rewritten in place and who was added
    // at the end.
    const auto names = [this] {
        QStringList all;
        for (const Customer &customer : CustomerService::getAllCustomers(company))
            all.append(customer.name);
        return all;
    };
    import("name,phone\nSunil Mehta,9823011223\nSunil Mehta,9823011223\n");
    // The second Sunil row is the same person again. It must not move on to Geeta or Anil just
    // because Sunil is taken.
    EXPECT_EQ(names(), QStringList({"Sunil Mehta", "Geeta Mehta", "Anil Mehta"}));
    import("name,phone\nAnil R. Mehta,9823011223\nGeeta R. Mehta,9823011223\nSunil R. Mehta,9823011223\n");
    // The file has them in reverse, yet each corrected name lands in its own record.
    EXPECT_EQ(names(), QStringList({"Sunil R. Mehta", "Geeta R. Mehta", "Anil R. Mehta"}));
    // Twice the same one, and two who may be anybody of the family.
    import("name,phone\nAnil R. K. Mehta,9823011223\nAnil R. K. Mehta,9823011223\n"
           "Sunilbhai Mehta,9823011223\nGita Mehta,9823011223\n");
    // Anil's record takes both of his rows. Sunilbhai and Gita fit no single record well enough
    // and are added, which is better than overwriting a relative.
    EXPECT_EQ(names(), QStringList({"Sunil R. Mehta", "Geeta R. Mehta", "Anil R. K. Mehta", "Sunilbhai Mehta",
                                    "Gita Mehta"}));
    // A child with the father's name, and a new one before the corrected one.
    import("name,phone\nRahul Anil Mehta,9823011223\nManoj Pillai,9447033003\n");
    // "Rahul Anil Mehta" contains all of "Anil Mehta" and is still somebody else, so he is added.
    EXPECT_EQ(names().mid(2), QStringList({"Anil R. K. Mehta", "Sunilbhai Mehta", "Gita Mehta",
                                           "Rahul Anil Mehta", "Manoj Pillai"}));
    import("name,phone\nAsha Pillai,9447033003\nManoj P. Pillai,9447033003\n");
    // Asha comes first in the file but must not take Manoj's record. It waits for his corrected
    // name, and she goes to the end.
    EXPECT_EQ(names().mid(6), QStringList({"Manoj P. Pillai", "Asha Pillai"}));
}

TEST_F(CustomerCsvTest, TwoNewPeopleWithAStoredPhoneReplaceNobody) {
    CustomerService::insertBatch(company, {{.id = "1", .name = "Ram Naik", .phone = "9876543210"}});
    // Two different names claim the one stored number and neither resembles Ram Naik, so nobody
    // replaces him.
    EXPECT_EQ(check("name,phone\nSita,9876543210\nGita,9876543210").newCount, 2);
    // Ram K. and Ram S. resemble him equally well. With no way to choose, all three rows are new.
    EXPECT_EQ(check("name,phone\nRam K. Naik,9876543210\nRam S. Naik,9876543210\nGita,9876543210").newCount,
              3);
    // Now a single row resembles him. It takes the record, and just Sita is new.
    EXPECT_EQ(check("name,phone\nSita,9876543210\nRam K. Naik,9876543210").newCount, 1);
    // Case aside this is one name, so one person claims the number and both rows count as matches.
    EXPECT_EQ(check("name,phone\nSita,9876543210\nsita,9876543210").newCount, 0);
}

TEST_F(CustomerCsvTest, ATitleIsNoName) {
    CustomerService::insertBatch(company, {{.id = "1", .name = "Mr Anil Roy", .phone = "9823011223"},
                                           {.id = "2", .name = "Mrs Bela Roy", .phone = "9823011223"}});
    // "Mr" and "Roy" together would make Chetan look like Anil. Without the title he shares just
    // the family name, which Bela has too, so he is new.
    EXPECT_EQ(check("name,phone\nMr Chetan Roy,9823011223").newCount, 1);
}

TEST_F(CustomerCsvTest, APhoneThatIsWrittenOtherwiseIsStillTheSame) {
    CustomerService::insertBatch(
        company, {{.id = "1", .name = "Asha", .email = "a@x.in", .phone = "9876543210", .address = "Pune"},
                  {.id = "2", .name = "Ravi", .phone = "n/a"}});
    // Nobody else has this number, in the file or in the table, so the changed name and address
    // don't prevent the match.
    EXPECT_EQ(check("name,phone,address\nA. Joshi,+91 98765 43210,Anand").duplicates.size(), 1);
    // Three that must not match: a last digit that differs, two texts without any digit, and the
    // mere ending of a number.
    EXPECT_EQ(check("name,phone\nAsha,9876543211\nRavi,none\nMeena,6543210").newCount, 3);
    // The e-mail finds Asha, so the number with another country code is taken over as a change of
    // hers.
    EXPECT_EQ(import("name,email,phone,address\nAsha,a@x.in,+977 9876543210,Pune").phone, "+977 9876543210");

    // Two that were stored before it was known each find themselves.
    const Customer again{
        .id = "3", .name = "Asha", .email = "a@x.in", .phone = "98765-43210", .address = "Pune"};
    // Put in directly, because an import would have matched her with the first Asha.
    CustomerService::insertCustomer(company, again);
    const QList<Customer> all = CustomerService::getAllCustomers(company);
    import(CustomerCsv::file(all, {}));
    // Compared as whole lists: a swap of the two Ashas would show in their ids or in the way their
    // phones are written.
    EXPECT_EQ(CustomerService::getAllCustomers(company), all);
}

TEST_F(CustomerCsvTest, WhoHasNeitherPhoneNorEmailIsKnownByAllTheRest) {
    const Customer ravi{.id = "1", .name = "Ravi", .address = "Pune", .dob = "1985-03-02"};
    CustomerService::insertBatch(
        company,
        {ravi, {.id = "2", .name = "Ravi", .address = "Anand"}, {.id = "3", .name = "Asha", .phone = "5"}});
    // The two Ravis have neither phone nor e-mail and are told apart by their addresses.
    const ImportPlan again = check(CustomerCsv::file(CustomerService::getAllCustomers(company), {}));
    EXPECT_EQ(again.newCount, 0);
    EXPECT_EQ(again.duplicates.size(), 3);
    again.write(company, {true, true, true});
    // The file had no column for the date of birth, so writing the match must leave it as it was.
    EXPECT_EQ(CustomerService::getCustomerById(company, "1"), ravi);
    // As a spreadsheet writes it.
    EXPECT_EQ(check("name,address,dob\nRavi,Pune,02/03/1985").duplicates.size(), 1);
    // Another of that name, one who would lose an address, and one whose phone is stored.
    EXPECT_EQ(check("name,address\nRavi,Surat\nRavi,\nAsha,").newCount, 3);
    // Name and address fit, but the row has a phone that the stored Ravi lacks, so it may be
    // somebody else.
    EXPECT_EQ(check("name,phone,address\nRavi,7,Pune").newCount, 1);
    // A column that isn't there speaks neither for nor against anybody.
    CustomerService::insertCustomer(company, {.id = "4", .name = "Om", .address = "Pune", .gstin = "G"});
    // The tax number "G" has no column here and doesn't prevent the match with Pune. Anand differs
    // and is new.
    EXPECT_EQ(check("name,address\nOm,Pune\nOm,Anand").newCount, 1);
}

TEST_F(CustomerCsvTest, WhateverIsStoredComesBackTheSame) {
    // Values that the import itself would refuse or tidy, such as an age of 200, a rounded phone
    // or damaged custom fields. '''+91 5' is SQL for an apostrophe before +91 5: it is part of the
    // stored value and must outlast the one that the export puts in front. Three rows are all
    // named Ravi with the phone 5.
    for (const char *values : {"'a', 'Ravi', '5', NULL, '15 June', 200, 'F', 1, 'Hidden', 'damaged'",
                               "'b', 'Ravi', '5', 'Ravi & Co', '2999-01-01', -1, NULL, 0, '', NULL",
                               "'c', 'Ravi', '5', NULL, '15/06/1990', NULL, 'male', 0, ' Depot', NULL",
                               "'d', ' Asha\u00a0M\u202c', '9.19253E+11', '', '', 4.5, '', NULL, NULL, '[]'",
                               "'e', 'Anita', '''+91 5', '', '', NULL, '', 1, '', '[]'"})
        company->run(QString("INSERT INTO customers(id, name, phone, business_name, dob, age, gender, "
                             "shipping_same_as_billing, shipping_address, custom_fields) VALUES(%1)")
                         .arg(values));
    const QStringList before = storedRows(company, "customers");
    QList<Customer> customers = CustomerService::getAllCustomers(company);
    // Turned round, so that a match by mere position in the file would fail.
    std::ranges::reverse(customers);
    const ImportPlan plan = check(CustomerCsv::file(customers, all));
    EXPECT_EQ(plan.errors, QStringList());
    EXPECT_EQ(plan.newCount, 0);
    plan.write(company, QList<bool>(5, true));
    // The table rows are compared, not Customer objects, which may read alike where the stored
    // values differ.
    EXPECT_EQ(storedRows(company, "customers"), before);
}

TEST_F(CustomerCsvTest, ThePreviewNamesWhoWouldBeReplaced) {
    CustomerService::insertBatch(
        company, {{.id = "1", .name = "Asha", .phone = "5"}, {.id = "2", .name = "Ravi", .address = "Pune"}});
    const auto line = [this](const QByteArray &row) {
        // The text by which the preview shows the first duplicate of a file with this one row.
        return check("name,email,phone,business_name,address\n" + row).duplicates.first().line;
    };
    // The phone finds Asha and the row would rename her, so her present name is given.
    EXPECT_EQ(line("Ravi,r@x.in,5,"), "Replaces Asha · r@x.in · 5");
    // A new business name counts as a change of name too. Without one, as in the next line, the
    // contact is enough.
    EXPECT_EQ(line("Asha,,5,Asha & Co"), "Replaces Asha · 5");
    EXPECT_EQ(line("Asha,,5,"), "5");
    // Without phone and e-mail the address has to tell who is meant.
    EXPECT_EQ(line("Ravi,,,,Pune"), "Pune");
}

TEST_F(CustomerCsvTest, AFileThatHasLostLettersIsRefused) {
    const struct {
        const char *stored;
        const char *cell;
        bool isRefused;
    } cases[] = {{"नेहा रोड 5", "???? ??? 5", true}, {"12 Nguyễn", "12 Nguy?n", true},
                 {"𑄌 Road", "?? Road", true},       {"𑄌 Road", "? Road", true},
                 {"नेहा रोड 5", "???? ??? 7", true}, {"नेहा रोड 5", "नेहा रोड??", false},
                 {"नेहा रोड 5", "?", false},         {"12 Nguyễn", "What??", false},
                 {"Café", "Caf?", false},           {"5", "??", false}};
    // A program that can't write a letter puts "?" in its place. The stored text gives that away:
    // "12 Nguy?n" fits "12 Nguyễn" sign by sign. A sign outside the basic plane may have become
    // one mark or two. Marks behind letters that are still whole, or in a text that doesn't fit,
    // are taken as typed.
    for (const auto &[stored, cell, isRefused] : cases) {
        // Each case needs its own stored address, so the customer is replaced before the file is
        // checked.
        company->transaction([&, stored = stored] {
            CustomerService::deleteAllCustomers(company);
            CustomerService::insertCustomer(company,
                                            {.id = "1", .name = "Asha", .phone = "5", .address = stored});
        });
        const QByteArray file = QByteArray("name,phone,address\nAsha,5,") + cell;
        const QString refusal = refusalOf([&] { check(file); });
        EXPECT_EQ(refusal.startsWith("The file is not a text in UTF-8."), isRefused) << stored << ' ' << cell;
    }
}

TEST_F(CustomerCsvTest, APhoneOrEmailThatWasStoredSinceThePreviewStopsTheImport) {
    // All three plans are made while the company is empty, so at this moment their rows are new
    // and there are no duplicates to decide on.
    const ImportPlan byPhone = check("name,phone\na,1\nb,+91 0987");
    const ImportPlan byEmail = check("name,email\nb,m@x.in");
    const ImportPlan others = check("name,phone\nMeena,1\nb,1");
    CustomerService::insertCustomer(company, meena);
    // Meena now has the phone of one plan and the e-mail of the other. Writing them would store
    // her a second time, so both are refused and name the row "b".
    for (const ImportPlan &plan : {byPhone, byEmail})
        EXPECT_TRUE(refusalOf([&] { plan.write(company, {}); }).startsWith("\"b\" matches"));
    others.write(company, {});
    // Meena and the two rows of others. Had a refused plan written its "a" before it stopped,
    // there would be four. A like name alone is no hindrance.
    EXPECT_EQ(CustomerService::getAllCustomers(company).size(), 3);
}

TEST_F(CustomerCsvTest, InvisibleSignsAreLeftOutAndLineBreaksStay) {
    const Customer stored =
        import("name,address\n\u202a王\u3000小明\u202c,\"12\u00a0Hill\u200b Road\n\u200ePune\r\nIndia\"");
    // The direction marks vanish, while the wide blank between the names becomes a plain one.
    EXPECT_EQ(stored.name, "王 小明");
    // The line breaks inside the quoted cell stay, with \r\n brought down to \n.
    EXPECT_EQ(stored.address, "12 Hill Road\nPune\nIndia");
}

TEST_F(CustomerCsvTest, AFilledCellIsWhatItSaysOrItsRowIsSkipped) {
    // A null pointer, so that it differs from "", which means that the cell was accepted and has
    // emptied the field.
    constexpr const char *skipped = nullptr;
    const struct {
        const char *header;
        const char *cell;
        const char *stored;
    } cases[] = {{"dob", "1990-06-15T10:00", "1990-06-15"},
                 {"dob", "15/06/1990", "1990-06-15"},
                 {"dob", "1990.6.15", "1990-06-15"},
                 {"dob", "", ""},
                 {"dob", "06/15/1990", skipped},
                 {"dob", "2999-01-01", skipped},
                 {"age", "150", "150"},
                 {"age", "36.00", "36"},
                 {"age", "151", skipped},
                 {"age", "-1", skipped},
                 {"age", "old", skipped},
                 {"gender", "OTHER", "other"},
                 {"gender", "F", "other"},
                 {"gender", "", ""},
                 {"shipping_phone", "9.19253E+11", skipped},
                 {"shipping_phone", "9,19253E+11", skipped},
                 {"shipping_phone", "+91 98765 43210", "+91 98765 43210"},
                 {"shipping_phone", "0413111012", "0413111012"},
                 {"shipping_phone", "413111012", "0413111012"},
                 {"shipping_phone", "-", "-"},
                 {"shipping_phone", "", ""},
                 {"custom:ward", "9.19253E+11", skipped}};
    // Stored once, and the cases build on one another. "F" isn't a known gender and leaves the
    // "other" of the case before; "413111012" is the number of the case before without its zero,
    // so the stored form stays. Changing the order of the cases changes what they expect.
    CustomerService::insertCustomer(company, meena);
    for (const auto &[header, cell, stored] : cases) {
        const ImportPlan plan =
            check(QByteArray("name,phone,") + header + "\r\nMeena,+91 0987,\"" + cell + "\"\r\n");
        // Two pointers are compared here, not two texts.
        EXPECT_EQ(plan.errors.isEmpty(), stored != skipped) << header << ' ' << cell;
        if (stored == skipped) {
            // The row must not turn up as a match as well, or it could still be written without
            // the bad cell.
            EXPECT_TRUE(plan.duplicates.isEmpty());
            // The message quotes the cell, so the user can find it in the file.
            EXPECT_TRUE(plan.errors.join('|').contains(cell)) << cell;
            continue;
        }
        plan.write(company, {true});
        // Read back through an export with every column, which lets one comparison serve all
        // headers. Reading it as a CsvTable also takes off the apostrophe before "+91 98765
        // 43210".
        const CsvTable after(CustomerCsv::file(CustomerService::getAllCustomers(company), all),
                             CustomerCsv::format(all));
        EXPECT_EQ(after.cell(0, header), stored) << header << ' ' << cell;
    }
    // The customer's own phone is held to the same rule as the shipping phone: the lost digits
    // can't be restored, so the row is skipped.
    EXPECT_EQ(check("name,phone\na,9.19253E+11").errors,
              QStringList{"Row 2: a spreadsheet has rounded the phone number to \"9.19253E+11\" — skipped"});
}

} // namespace
