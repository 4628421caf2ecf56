/*
 * Works through the customer list, its edit panel, the export and the payment dialog as an
 * administrator, and compares the screen with the stored rows. The fixture stores that user and
 * one customer; tests add invoices with sell() before they open the screen. Many then change the
 * database while a panel is open, since the screen has to cope with data that is older than what
 * is stored. Payments are checked by amount, in the order of their invoices.
 */
#include "core/sales/invoice_service.h"
#include "core/sales/payments/payment_service.h"
#include "support/company_page.h"
#include "support/files.h"
#include "support/platform_stand_in.h"
#include "ui/customers/customer_management_screen.h"

#include <QBoxLayout>
#include <QTemporaryDir>

namespace {

// The markup in the name and the address of 299 characters (30 times ten, less the last blank)
// have to come through an edit unchanged.
const Customer asha{.id = "asha",
                    .name = "Asha <b>& Sons",
                    .phone = "+91 98000 00417 (shop)",
                    .address = QString("Hill Road ").repeated(30).trimmed(),
                    .dob = "1990-06-15",
                    .gender = "female"};

class CustomersPageTest : public CompanyPage {
protected:
    CustomersPageTest() {
        // The user is stored too, not just handed to the screen, because deleting depends on the
        // stored type.
        inDatabase([user = user](Database &db) {
            insertRecord(db, user);
            CustomerService::insertCustomer(db, asha);
        });
    }

    void open() { show(new CustomerManagementScreen(user)); }

    // One item without further charges, so the price is what the customer owes. The number is
    // generated in the same job that stores the invoice.
    Invoice sell(double price, const QString &currency = "INR") {
        return inDatabase([=](Database &db) {
            Invoice invoice{
                .id = InvoiceService::generateNextId(db),
                .invoiceNumber = InvoiceService::generateNextInvoiceNumber(db, "Invoice"),
                .customer = asha,
                .items = {{.product = {.id = "tea", .name = "tea", .price = price}, .quantity = 1}},
                .date = AppDate::now(),
                .type = "Invoice"};
            invoice.currencyCode = currency;
            InvoiceService::insertInvoice(db, invoice);
            return invoice;
        });
    }

    TableView *table() { return page.findChild<TableView *>(); }

    QList<Customer> stored() { return inDatabase(&CustomerService::getAllCustomers); }

    QList<double> payments() {
        return inDatabase([](Database &db) {
            return db.values<double>("SELECT amount_paid FROM invoice_payments ORDER BY invoice_id");
        });
    }

    const User user{.id = "boss", .username = "boss", .userType = "admin"};
};

TEST_F(CustomersPageTest, ThePanelKeepsWhatWasTypedUntilItIsSavedOrCancelled) {
    open();
    press("New Customer");
    type("Name", " Ravi ");
    press("Save Customer");
    EXPECT_EQ(field("Phone")->accessibleDescription(), "Please enter Phone");
    press("Close");
    // Close kept the name, so only the phone is missing now. Cancel, further down, drops what was
    // typed.
    press("New Customer");
    type("Phone", "0+98-76");
    press("Add another after saving");
    // Clicked directly, the second time before the first answer has come; one customer may result,
    // which makes two with the one from the fixture.
    for (int twice = 0; twice < 2; ++twice)
        findButton(page, "Save Customer")->click();
    finish();
    ASSERT_EQ(stored().size(), 2);
    EXPECT_EQ(stored().last(), (Customer{.id = stored().last().id, .name = "Ravi", .phone = "0+98-76"}));
    EXPECT_TRUE(findButton(page, "All (2)"));
    EXPECT_TRUE(field("Name")->hasFocus());
    EXPECT_EQ(field("Name")->text(), "");

    type("Name", "Meena");
    press("Cancel");
    press("New Customer");
    EXPECT_EQ(field("Name")->text(), "");
}

TEST_F(CustomersPageTest, AnEditChangesOnlyWhatWasTyped) {
    open();
    inDatabase([](Database &db) { db.run("UPDATE customers SET gstin = '24AB'"); });
    act("Edit");
    type("Email", "asha@example.in");
    // Changed while the panel is open. Writing back the whole form would restore the old phone and
    // gender; only the email may be written.
    inDatabase([](Database &db) { db.run("UPDATE customers SET gender = 'other', phone = '7'"); });
    press("Update");
    Customer expected = asha;
    expected.phone = "7";
    expected.gstin = "24AB";
    expected.email = "asha@example.in";
    expected.gender = "other";
    EXPECT_EQ(stored(), QList{expected});
    EXPECT_EQ(messages(), QStringList("Customer updated successfully!"));

    act("Edit");
    // With the row gone, the update has to fail visibly and the panel has to stay open.
    inDatabase(&CustomerService::deleteAllCustomers);
    press("Update");
    EXPECT_TRUE(messages().value(0).startsWith("Error saving customer"));
    EXPECT_TRUE(Overlay::top(&page));
}

TEST_F(CustomersPageTest, APhoneNumberIsNeverCut) {
    open();
    const auto storedPhone = [this] { return stored().last().phone; };
    // Replaces the last character by hand, because type() would select the whole number and hide
    // whether the field had cut it.
    const auto correct = [this](const QString &phone) {
        inDatabase([phone](Database &db) { db.run("UPDATE customers SET phone = ?", phone); });
        act("Edit");
        UserInput::click(field("Phone"));
        key(Qt::Key_End);
        key(Qt::Key_Backspace);
        UserInput::type(page, "1");
        press("Update");
    };
    correct("+91 98765 43210");
    EXPECT_EQ(storedPhone(), "+91 98765 43211");
    const QString two = "98765 43210 / 91234 56780";
    // These 20 digits are too many, so the change is refused and the stored text stays whole.
    // Below, the same number passes when just the email is edited.
    correct(two);
    EXPECT_EQ(storedPhone(), two);
    EXPECT_EQ(field("Phone")->accessibleDescription(), AppLocalizations::of().fieldPhoneTooLongMessage());
    press("Close");
    act("Edit");
    type("Email", "asha@example.in");
    press("Update");
    EXPECT_EQ(storedPhone() + stored().last().email, two + "asha@example.in");

    press("New Customer");
    type("Name", "Ravi");
    // 16 digits are refused; Backspace, which needs the cursor still in this field, leaves 15, and
    // those are accepted.
    type("Phone", "1234567890123456");
    press("Save Customer");
    EXPECT_EQ(stored().size(), 1);
    key(Qt::Key_Backspace);
    press("Save Customer");
    EXPECT_EQ(storedPhone(), "123456789012345");
}

TEST_F(CustomersPageTest, OnlyWhoIsStillAnAdministratorDeletes) {
    open();
    const auto deleteAs = [this](const char *type) {
        // The screen keeps the administrator it was opened with, so the refusal has to come from
        // the type stored at the moment of deletion.
        inDatabase([type](Database &db) { db.run("UPDATE users SET user_type = ?", QString(type)); });
        act("Delete");
        press("Delete");
        return stored().size();
    };
    EXPECT_EQ(deleteAs("user"), 1);
    EXPECT_EQ(deleteAs("admin"), 0);
}

TEST_F(CustomersPageTest, AnExportBeforeTheAmountsHaveComeFindsWhoOwes) {
    sell(80);
    const QTemporaryDir folder;
    const QString path = folder.filePath("customers.csv");
    PlatformStandIn platform;
    platform.choices = {{FileChoice::Result::Chosen, path}};
    // Set up without open(): no events are handled until finish(), so both clicks come before the
    // amounts have been read. The export has to wait for them to know that Asha owes 80.
    auto *screen = new CustomerManagementScreen(user);
    screen->setParent(&page);
    screen->resize(page.size());
    screen->show();
    findButton(page, "With Outstanding")->click();
    findButton(page, "Export")->click();
    finish();
    EXPECT_TRUE(readFile(path).contains("Asha"));
}

TEST_F(CustomersPageTest, ACurrencyThatCantBeReadIsNotChosen) {
    sell(80);
    sell(5, "USD");
    open();
    EXPECT_TRUE(table()->rowText(0).endsWith("Rs. 80.00"));
    // Without this table the amounts can't be read. The menu must still be called INR afterwards,
    // or the second choice wouldn't find it.
    inDatabase([](Database &db) { db.run("ALTER TABLE invoice_items RENAME TO moved"); });
    fromMenu("Currency: INR", "USD");
    EXPECT_TRUE(messages().value(0).startsWith("Error loading customers"));
    inDatabase([](Database &db) { db.run("ALTER TABLE moved RENAME TO invoice_items"); });
    fromMenu("Currency: INR", "USD");
    EXPECT_TRUE(table()->rowText(0).endsWith("$ 5.00"));
}

TEST_F(CustomersPageTest, OneSumPaysSeveralInvoicesOfOneCurrency) {
    for (const double price : {80, 30, 50})
        sell(price);
    sell(5, "USD");
    // The blanks around the id must not hide this invoice: 80 + 30 + 50 = 160 is expected below,
    // without the 5 in USD.
    inDatabase([](Database &db) { db.run("UPDATE invoices SET customer_id = ' asha ' WHERE rowid = 2"); });
    open();
    press("With Outstanding (1)");
    act("Receive Payment");
    type("Amount Received (₹)", "1,000");
    key(Qt::Key_Return);
    EXPECT_FALSE(field("Amount Received (₹)")->hasFocus());
    type("Amount Received (₹)", "100");
    press("Apply Payment");
    EXPECT_EQ(payments(), QList<double>());
    EXPECT_EQ(field("Amount Received (₹)")->accessibleDescription(),
              "These payments add up to ₹ 160.00, but only ₹ 100.00 was received.");
    // Smallest first, 100 becomes 30 + 50 + 20. Raising the sum to 130 without allocating again
    // leaves 30 over, which is refused.
    press("Auto-allocate");
    type("Amount Received (₹)", "130");
    press("Apply Payment");
    EXPECT_EQ(payments(), QList<double>());
    EXPECT_EQ(field("Amount Received (₹)")->accessibleDescription(),
              "₹ 30.00 of this isn't allocated to an invoice yet.");
    press("Auto-allocate");
    EXPECT_EQ(field("Amount Received (₹)")->accessibleDescription(), "Auto-allocates smallest invoice first");
    type("Amount Received (₹)", "100");
    press("Auto-allocate");
    // Whoever changes a share has seen the rest.
    type("00000001", "15");
    // The shares are now 15 + 30 + 50 = 95 of the 100 received. The missing 5 are accepted because
    // a share was set by hand, and 160 - 95 = 65 stays open.
    press("Apply Payment");
    EXPECT_EQ(payments(), QList<double>({15, 30, 50}));
    EXPECT_EQ(messages(), QStringList("Applied ₹ 95.00 across 3 invoices."));
    EXPECT_TRUE(table()->rowText(0).endsWith("Rs. 65.00"));
}

TEST_F(CustomersPageTest, APaymentIsInTheCurrencyOfTheList) {
    sell(80, "GBP");
    sell(5, "USD");
    sell(60);
    open();
    for (const auto &[from, to, open] : {std::tuple("INR", "USD", "5.00"), {"USD", "INR", "60.00"}}) {
        fromMenu(QString("Currency: ") + from, to);
        act("Receive Payment");
        EXPECT_TRUE(findButton(page, QString("Total Outstanding, ₹ ") + open)) << to;
        press("Close");
    }
    // With no INR invoice left, the list has to move to another currency; the 80.00 shows that it
    // is GBP.
    run("DELETE FROM invoices WHERE currency_code = 'INR'");
    act("Receive Payment");
    EXPECT_TRUE(findButton(page, "Total Outstanding, ₹ 80.00"));
}

TEST_F(CustomersPageTest, TheOutstandingSumThatIsShownSettlesEveryInvoice) {
    // Each invoice is rounded before adding: 16310.00 + 8207.77 = 24517.77. The exact sum,
    // 24517.762, would round to 24517.76 and leave a paisa owed.
    for (const double price : {16309.996, 8207.766})
        sell(price);
    open();
    act("Receive Payment");
    EXPECT_TRUE(findButton(page, "Total Outstanding, ₹ 24517.77"));
    type("Amount Received (₹)", "24517.77");
    press("Auto-allocate");
    press("Apply Payment");
    EXPECT_TRUE(findButton(page, "With Outstanding (0)"));
}

TEST_F(CustomersPageTest, NothingIsPaidWhenOneInvoiceWasPaidMeanwhile) {
    const Invoice first = sell(80);
    const Invoice second = sell(30);
    open();
    act("Receive Payment");
    type(first.displayNumber(), "80");
    type(second.displayNumber(), "30");
    // Leaves 29 of the second invoice, so its share of 30 no longer fits. The first share of 80
    // mustn't be stored either: the payment goes through whole or not at all.
    inDatabase([second](Database &db) { return PaymentService::addPayment(db, second, {.amount = 1}); });
    press("Apply Payment");
    EXPECT_EQ(payments(), QList<double>{1});
    EXPECT_TRUE(messages().value(0).startsWith("Failed to apply payment: "));
    EXPECT_EQ(field(first.displayNumber())->text(), "80");
}

} // namespace
