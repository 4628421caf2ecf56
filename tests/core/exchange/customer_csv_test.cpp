#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/exchange/customer_csv.h"
#include "support/shop.h"

namespace {

class CustomerCsvTest : public testing::Test {
protected:
    CustomerCsvTest() {
        SettingsService::setSetting(company, SettingKey::customerCustomFieldDefs, all.customDefs);
    }

    ImportPlan check(const QByteArray &file) {
        return CustomerCsv::check(company, {file, CustomerCsv::format({})});
    }

    /// Overwrites everything, and answers with the first customer.
    Customer import(const QByteArray &file) {
        const ImportPlan plan = check(file);
        plan.write(company, QList<bool>(plan.duplicates.size(), true));
        return CustomerService::getAllCustomers(company).first();
    }

    const CustomerFieldSettings all{true, true, true, true, true, {{"a", " Ward", 0}, {"b", "ward", 1}}};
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
    EXPECT_EQ(CustomerCsv::file({meena}, {.ageEnabled = true, .customDefs = all.customDefs}),
              "\xEF\xBB\xBF"
              R"("name","email","phone","address","business_name","tax_number","age")"
              "\n"
              R"("Meena","m@x.in","'+91 0987","A, 1","B","G","36")");
    Customer imported = import(CustomerCsv::file({meena}, all));
    imported.id = meena.id;
    EXPECT_EQ(imported, meena);
}

TEST_F(CustomerCsvTest, MissingColumnsEmptyTheMainFieldsAndKeepTheDetails) {
    CustomerService::insertCustomer(company, meena);
    Customer expected = meena;
    expected.name = "M. Joshi";
    expected.email = expected.address = expected.gstin = expected.businessName = expected.shippingAddress =
        "";
    expected.shippingSameAsBilling = true;
    expected.customFields.removeFirst();
    EXPECT_EQ(import("name,phone,shipping_address,CUSTOM: ward\nM. Joshi,+91 0987,,"), expected);
}

TEST_F(CustomerCsvTest, OnlyStoredCustomersAreDuplicates) {
    CustomerService::insertBatch(company, {{.id = "0", .name = "Nobody"}, meena});
    const ImportPlan plan =
        check("name,email,phone\na,m@x.in,\nb,M@x.in,\nc,M@x.in,\n ,m@x.in,\nd,,+91 0987\ne,,");
    EXPECT_EQ(plan.newCount, 3);
    EXPECT_EQ(plan.duplicates.size(), 2);
    EXPECT_EQ(plan.errors, QStringList{"Row 5: missing name — skipped"});
    EXPECT_EQ(check(CustomerCsv::sampleFile()).newCount, 2);
    EXPECT_TRUE(refusalOf([this] { check("name,city"); }).endsWith("gender, custom:<field>"));
    EXPECT_THROW(check("name" + QByteArray("\na").repeated(201)), Refusal);
}

TEST_F(CustomerCsvTest, TwoWhoShareAPhoneEachFindThemselves) {
    const QList<Customer> family{{.id = "1", .name = "Anita", .phone = "5"},
                                 {.id = "2", .name = "Asha", .phone = "5"}};
    CustomerService::insertBatch(company, family);
    import(CustomerCsv::file(family, {}));
    EXPECT_EQ(CustomerService::getCustomersByIds(company, {"1", "2"}), family);
}

TEST_F(CustomerCsvTest, APhoneOrEmailThatWasStoredSinceThePreviewStopsTheImport) {
    const ImportPlan byPhone = check("name,phone\na,1\nb,+91 0987");
    const ImportPlan byEmail = check("name,email\nb,m@x.in");
    const ImportPlan others = check("name,phone\nMeena,1\nb,1");
    CustomerService::insertCustomer(company, meena);
    for (const ImportPlan &plan : {byPhone, byEmail})
        EXPECT_TRUE(refusalOf([&] { plan.write(company, {}); }).startsWith("\"b\" matches"));
    others.write(company, {});
    EXPECT_EQ(CustomerService::getAllCustomers(company).size(), 3);
}

TEST_F(CustomerCsvTest, DetailsThatMakeNoSenseAreLeftEmpty) {
    const std::pair<const char *, const char *> cases[] = {
        {"2999-01-01,151,boy", "|-1|"},
        {"15/06/1990,-1,", "|-1|"},
        {"1990-06-15T10:00,150,OTHER", "1990-06-15|150|other"}};
    for (const auto &[cells, stored] : cases) {
        const Customer customer = import(QByteArray("name,phone,dob,age,gender\na,1,") + cells);
        EXPECT_EQ(QString("%1|%2|%3").arg(customer.dob).arg(customer.age.value_or(-1)).arg(customer.gender),
                  stored);
    }
}

} // namespace
