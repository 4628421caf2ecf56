/*
 * Checks what a shop sends out as text: the CSV file of its documents and the chat messages that
 * carry a document or a payment reminder. The tests of whole documents start from the quotation
 * built by sale() and change their own copy before handing it over. The CSV test needs no company,
 * while the message tests first fill a TestCompany, because the wording draws on its name, date
 * format, UPI ids and stored customers.
 */
#include "core/company/company_details.h"
#include "core/exchange/customer_messages.h"
#include "core/exchange/invoice_csv.h"
#include "core/text/app_localizations.h"
#include "support/shop.h"

namespace {

// The total is 2 x 10 + 1.5 x 1000 = 1520, and the expected amounts below rest on it. The blanks
// around the name matter too: the CSV keeps them, while a message trims them.
Invoice sale() {
    return {.id = "00000042",
            .invoiceNumber = "00000007",
            .customer = {.name = " Asha ", .phone = "98765 43210", .address = "\"A\"", .gstin = "G"},
            .items = {Shop::item("Pen", 2), Shop::item("Ink", 1.5, 1000)},
            .date = QDateTime({2026, 3, 5}, {10, 0}, Qt::UTC),
            .type = "Quotation"};
}

TEST(InvoiceCsvTest, HoldsTheDocumentsInTheOrderOfTheirIds) {
    Invoice earlier = sale();
    earlier.id = "00000009";
    // Without a number of its own the document shows its id in the last column.
    earlier.invoiceNumber.reset();
    // A spreadsheet would run a cell that begins with = as a formula, so the file puts an
    // apostrophe before it.
    earlier.customer = {.name = "=1+1"};
    earlier.items.clear();
    earlier.status = "sent";
    // Thirty days after 5 March is 4 April. The other document has no due date, which gives an
    // empty cell.
    earlier.dueDate = earlier.date.addDays(30);
    EXPECT_EQ(
        InvoiceCsv::file({sale(), earlier}, "Quotation", false),
        "\xEF\xBB\xBF"
        R"("Quotation ID","Date","Due Date","Customer","Phone","Address","Type","Status","Subtotal","Tax",)"
        R"("Total","Currency","UPI","Items","Quotation Number")"
        "\n"
        R"("00000009","05/03/2026","04/04/2026","'=1+1","","","Quotation","sent","0.00","0.00","0.00","INR","","",)"
        R"("00000009")"
        "\n"
        R"("00000042","05/03/2026",""," Asha ","98765 43210","""A""","Quotation","draft","1520.00","0.00",)"
        R"("1520.00","INR","","Pen x2 @INR 10.00; Ink x1.5 @INR 1000.00","00000007")");
    // The last argument adds the GSTIN column between Address and Type, in the header and in the
    // rows alike.
    const QByteArray withGstin = InvoiceCsv::file({sale()}, "Quotation", true);
    EXPECT_TRUE(withGstin.contains(R"("Address","Customer GSTIN","Type")"));
    EXPECT_TRUE(withGstin.contains(R"(,"G","Quotation")"));
}

// A leading + or 00 says that the country code is already there, so the currency is ignored: +91
// stays 91 under NPR. Otherwise ten digits get 91 under INR, and a mobile number gets 977 under
// NPR. Digits of other scripts count, and invisible marks are dropped. What can't be completed
// gives no value instead of a guess.
TEST(CustomerMessagesTest, APhoneBecomesTheNumberOfAChat) {
    const struct {
        const char *phone;
        const char *currency;
        const char *number;
    } cases[] = {{"98765 43210", "INR", "919876543210"},
                 {"098765-43210", "INR", "919876543210"},
                 {"919876543210", "INR", "919876543210"},
                 {"९८७६५४३२१०", "INR", "919876543210"},
                 {" +1 234 567 890", "INR", "1234567890"},
                 {"\u202a+65\u00a09123\u00a04567\u202c", "INR", "6591234567"},
                 {"00977 9812345", "INR", "9779812345"},
                 {"984-1234567", "NPR", "9779841234567"},
                 {"+91 98765 43210", "NPR", "919876543210"},
                 {"01-4412345", "NPR", "none"},
                 {"+44 (0)20 7946 0958", "GBP", "442079460958"},
                 {"(0)20 7946 0958", "GBP", "none"},
                 {"+1234567890123456", "INR", "1234567890123456"},
                 {"(212) 555-0100", "USD", "2125550100"},
                 {"07700 900123", "GBP", "none"},
                 {"0987654321", "INR", "none"},
                 {"+1234567", "INR", "none"},
                 {"001234567", "USD", "none"},
                 {"1234567890123456", "USD", "none"},
                 {"", "INR", "none"}};
    for (const auto &[phone, currency, number] : cases)
        EXPECT_EQ(WhatsAppShareService::normalizePhone(phone, currency).value_or("none"), number) << phone;
    // A bare & would end the text parameter and a bare + would be read as a blank, so both are
    // encoded.
    EXPECT_EQ((CustomerMessage{{}, "A&B (1)!\n₹+"}.whatsAppUri()),
              "https://wa.me/?text=A%26B%20(1)!%0A%E2%82%B9%2B");
}

TEST(CustomerMessagesTest, NameTheDocumentAndWhatIsOwed) {
    TestCompany company;
    company->run("UPDATE company_info SET name = 'Shah & Sons'");
    SettingsService::setSetting(company, SettingKey::amountSeparator, AmountSeparator::indian);
    SettingsService::setSetting(company, SettingKey::dateFormat, DateFormatOption::yyyymmdd);
    SettingsService::setSetting(company, SettingKey::upiIds,
                                {{.id = "new@b", .isDefault = true}, {.id = "a@b"}});
    Invoice document = sale();
    // The document's own id is trimmed and goes before the default one, as long as the company
    // still lists it.
    document.upiId = " a@b ";
    // A credit note asks for no money, so its message has no UPI line although an id is set.
    document.type = "Credit Note";
    EXPECT_EQ(
        WhatsAppShareService::buildMessage(company, document).text,
        "Hello Asha, here is your credit note CN-00000007 for ₹1,520.00 from Shah & Sons. Thank you for "
        "your business!");
    document.type = "Invoice";
    // 1520 less the 20 paid leaves the 1,500.00 that is asked for.
    document.payments = {{.amountPaid = 20}};
    document.dueDate = document.date;
    EXPECT_EQ(
        PaymentReminder::buildMessage(company, document).text,
        "Hello Asha, a friendly reminder from Shah & Sons: your invoice INV-00000007 has ₹1,500.00 still to "
        "pay.\n"
        "Due date: 2026-03-05.\nPay by UPI: a@b\nPlease ignore this if you've already paid. Thank you!");

    const auto message = [&] { return WhatsAppShareService::buildMessage(company, document).text; };
    EXPECT_TRUE(message().endsWith("\nPay by UPI: a@b"));
    // The company doesn't list this id, so the default one takes its place.
    document.upiId = "left@b";
    EXPECT_TRUE(message().endsWith("\nPay by UPI: new@b"));
    // Now the whole total is paid, and no way to pay is offered.
    document.payments[0].amountPaid = 1520;
    EXPECT_FALSE(message().contains("UPI"));
    // The name brings its own full stop, and the sentence must not end in two.
    company->run("UPDATE company_info SET name = 'Shah Pvt. Ltd.'");
    EXPECT_TRUE(message().endsWith(" from Shah Pvt. Ltd. Thank you for your business!"));

    // The number that the customer has on paper, or none.
    document.type = "Quotation";
    document.hideInvoiceNumber = true;
    EXPECT_TRUE(message().startsWith("Hello Asha, here is your quotation for ₹"));
    // A custom number is shown as it stands, without a prefix, even while the ordinary number is
    // hidden.
    document.customInvoiceNumber = "HF-US-014";
    EXPECT_TRUE(message().startsWith("Hello Asha, here is your quotation HF-US-014 for ₹"));
}

// The phone in the customer's record goes before the one in the document, which serves when there
// is no record or its phone is blank.
TEST(CustomerMessagesTest, GoToThePresentPhoneOfTheCustomer) {
    TestCompany company;
    Invoice document = sale();
    document.customer.id = "asha";
    const auto phone = [&] {
        const auto sent = WhatsAppShareService::buildMessage(company, document).phone;
        EXPECT_EQ(PaymentReminder::buildMessage(company, document).phone, sent);
        return sent;
    };
    EXPECT_EQ(phone(), "919876543210") << "not stored";
    insertRecord<Customer>(company, {.id = "asha", .name = "Asha", .phone = "91234 56789"});
    EXPECT_EQ(phone(), "919123456789");
    company->run("UPDATE customers SET phone = ' '");
    EXPECT_EQ(phone(), "919876543210") << "stored without a phone";
}

TEST(CustomerMessagesTest, AreInOneLanguage) {
    TestCompany company;
    Invoice note = sale();
    note.type = "Credit Note";
    const std::pair<const char *, const char *> names[] = {{"es", "su nota de crédito CN-"},
                                                           {"fr", "votre avoir CN-"},
                                                           {"hi", "क्रेडिट नोट CN-"},
                                                           {"ne", "क्रेडिट नोट CN-"},
                                                           {"zh", "您的贷项通知单 CN-"}};
    for (const auto &[language, name] : names) {
        AppLocalizations::use(lookupAppLocalizations(language));
        const QString text = WhatsAppShareService::buildMessage(company, note).text;
        EXPECT_TRUE(text.contains(name)) << text.toStdString();
    }
    // The language outlives this test, so the later ones would get Chinese texts if it were not
    // put back.
    AppLocalizations::use(lookupAppLocalizations("en"));
}

} // namespace
