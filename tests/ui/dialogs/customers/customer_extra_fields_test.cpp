/*
 * Tests the extra fields of a customer form: age against date of birth, and a shipping address
 * against the billing one. A section with all three parts enabled is shown on its own, filled or
 * typed into through its labelled fields, and judged by what validate and values return. The
 * billing data comes from a callback that hands out the fixture's customer.
 */
#include "support/controls.h"
#include "ui/dialogs/customers/customer_extra_fields.h"
#include "ui/widgets/fields/dates/date_field.h"

#include <QLineEdit>
#include <QTest>

#include <gtest/gtest.h>

namespace {

// The customer is declared before the section, whose billing callback returns it through this, so
// it exists for as long as the section may ask.
class CustomerExtraFieldsTest : public testing::Test {
protected:
    CustomerExtraFieldsTest() {
        section.resize(700, 500);
        section.show();
    }

    QLineEdit *field(const QString &label) { return findField(section, label); }

    const Customer ravi{
        .name = " Ravi ", .phone = "+91 98", .address = "12 Hill Road", .dob = "1850-01-02", .age = 41};
    CustomerExtraFields section{{.ageEnabled = true, .dobEnabled = true, .shippingEnabled = true},
                                {.compact = true, .billing = [this] { return ravi; }}};
};

// With a date of birth the age is calculated and read-only; for someone born in 1850 it cannot be
// the stored 41. Clearing the date brings the 41 back for editing. Typing a 9 makes it 419, which
// is refused, and removing the 9 makes it valid again.
TEST_F(CustomerExtraFieldsTest, TheTypedAgeComesBackWithoutBirthday) {
    CustomerExtraFieldsController values;
    values.load(ravi);
    section.setValues(values);
    EXPECT_TRUE(field("Age")->isReadOnly());
    EXPECT_NE(field("Age")->text(), "41");

    findButton(section, "Clear date of birth")->click();
    EXPECT_EQ(field("Age")->text(), "41");
    QTest::keyClicks(field("Age"), "9");
    EXPECT_EQ(section.values().age, "419");
    EXPECT_EQ(section.values().dob, "");
    EXPECT_FALSE(section.validate());
    QTest::keyClick(field("Age"), Qt::Key_Backspace);
    EXPECT_TRUE(section.validate());
}

TEST_F(CustomerExtraFieldsTest, ShippingCanBeCopiedAndHidden) {
    QAbstractButton *same = findButton(section, "Shipping address same as billing");
    EXPECT_FALSE(findButton(section, "Copy from billing"));
    // Switching off "same as billing" reveals the shipping fields still empty, which is not valid
    // until they are filled.
    same->click();
    EXPECT_FALSE(section.validate());
    findButton(section, "Copy from billing")->click();
    EXPECT_TRUE(section.validate());
    // The copy keeps the blanks around the name as they are.
    EXPECT_EQ(field("Recipient Name")->text(), " Ravi ");
    EXPECT_EQ(field("Recipient Phone")->text(), "+91 98");
    field("Recipient Phone")->clear();
    // Only digits count towards the length: this text has 16 and is refused, and without the last
    // one it has 15 and passes. The value keeps its spaces and dashes.
    QTest::keyClicks(field("Recipient Phone"), "+12 345 678-901-234-56");
    EXPECT_FALSE(section.validate());
    QTest::keyClick(field("Recipient Phone"), Qt::Key_Backspace);
    EXPECT_TRUE(section.validate());
    EXPECT_EQ(section.values().shippingPhone, "+12 345 678-901-234-5");
    same->click();
    EXPECT_FALSE(field("Recipient Name"));
    EXPECT_EQ(section.values().shippingAddress, "12 Hill Road");
}

} // namespace
