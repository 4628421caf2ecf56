/*
 * Runs the customer section against a real model and a database with two customers, Asha with
 * phone 1 and Ravi with phone 2. The tests type and press buttons as a user would, then compare
 * three places that must agree: the fields, the document built from the model, and the stored
 * list. Phone numbers decide most outcomes, since a number that belongs to someone else stops a
 * save.
 */
#include "core/customers/customer_service.h"
#include "support/company_page.h"
#include "ui/editor/customer/customer_section.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/editor_model.h"
#include "ui/widgets/fields/search_field.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

class CustomerSectionTest : public CompanyPage {
protected:
    // The settings are opened in the model before the section is built on it. Gender and shipping
    // are switched on because a later test needs the shipping button.
    CustomerSectionTest() {
        EditorState state;
        state.settings.customerFields.genderEnabled = true;
        state.settings.customerFields.shippingEnabled = true;
        model.open(state);
        section = new CustomerSection(&model);
        (new QVBoxLayout(&page))->addWidget(section);
        inDatabase([](Database &db) {
            CustomerService::insertBatch(db, {{.id = "a", .name = "Asha", .phone = "1", .address = "Here"},
                                              {.id = "r", .name = "Ravi", .phone = "2"}});
        });
    }

    void choose(const QString &typed) {
        press("Select from existing");
        pick("Search customer", typed);
    }

    // The callback writes into a local by reference, so settle() has to deliver the answer before
    // the function returns.
    QStringList list() {
        QStringList names;
        ask(&page, CustomerService::getAllCustomers, [&](const QList<Customer> &all) {
            for (const Customer &customer : all)
                names.append(customer.name + ' ' + customer.phone);
        });
        settle();
        return names;
    }

    QString idOfDocument() { return documentOf(model.state()).customer.id; }

    EditorModel model;
    CustomerSection *section;
};

TEST_F(CustomerSectionTest, AChosenCustomerIsCorrectedAndStaysOne) {
    choose("ash");
    EXPECT_EQ(idOfDocument(), "a");
    EXPECT_TRUE(field("Phone")->isReadOnly());
    EXPECT_FALSE(findButton(page, "Save customer"));
    type("Address", "There");
    EXPECT_EQ(idOfDocument(), "a");

    press("Edit customer details");
    type("Phone", "2");
    // A changed phone cuts the link to the stored customer until the change is saved.
    EXPECT_NE(idOfDocument(), "a");
    press("Save customer");
    // Phone 2 is Ravi's, so this update is turned down and the message closed with OK. Phone 3 is
    // free and the same steps then succeed, changing Asha's row and adding none.
    press("Update Existing");
    press("OK");
    type("Phone", "3");
    press("Save customer");
    press("Update Existing");
    EXPECT_EQ(list(), QStringList({"Asha 3", "Ravi 2"}));
    EXPECT_EQ(idOfDocument(), "a");
    EXPECT_FALSE(findButton(page, "Save customer"));
}

TEST_F(CustomerSectionTest, ATypedCustomerGetsOnTheListOnce) {
    type("Customer Name *", " Mira ");
    type("Phone", "2");
    press("Save customer");
    // Phone 2 is taken again. Escape leaves the question, and the list must still hold two
    // customers.
    key(Qt::Key_Escape);
    EXPECT_EQ(list().size(), 2);
    type("Phone", "4");
    press("Save customer");
    EXPECT_EQ(list(), QStringList({"Asha 1", "Ravi 2", "Mira 4"}));
    EXPECT_EQ(idOfDocument(), model.form().selectedCustomer->id);

    press("Clear customer selection");
    EXPECT_EQ(field("Customer Name *")->text(), "");
    EXPECT_FALSE(field("Phone")->isReadOnly());
}

TEST_F(CustomerSectionTest, AnUpdatedCustomerIsShownAsStored) {
    type("Customer Name *", "Asha");
    type("Phone", "1");
    // Name and phone are those of the stored Asha, but the address was left blank. Updating must
    // not blank the stored "Here", and the form must show it afterwards.
    press("Save customer");
    press("Update");
    press("Edit customer details");
    for (const char *email : {"a@b.in", ""}) {
        EXPECT_EQ(field("Address")->text(), "Here");
        type("Email", email);
        press("Save customer");
        press("Update");
        const auto stored =
            inDatabase([](Database &db) { return CustomerService::getCustomerById(db, "a"); });
        EXPECT_EQ(stored->email, email);
        EXPECT_EQ(stored->address, "Here");
    }
}

TEST_F(CustomerSectionTest, AWrongFieldOpensTheFoldedCard) {
    type("Customer Name *", "Mira");
    press("Shipping address same as billing");
    section->setOpen(false);
    // The check itself has an effect: it unfolds the card and moves the focus into it, where the
    // shipping address is missing.
    EXPECT_FALSE(model.isCustomerRight());
    EXPECT_TRUE(section->isOpen());
    EXPECT_TRUE(QApplication::focusWidget() && section->isAncestorOf(QApplication::focusWidget()));

    model.edit([](EditorState &state) { state.lockedByCreditNote = true; });
    EXPECT_TRUE(model.isCustomerRight()) << "Nobody can correct it.";
}

TEST_F(CustomerSectionTest, TheLargerViewCanBeLeftWithoutAChange) {
    type("Customer Name *", "Mira");
    const EditorForm before = model.form();
    // The address has such a button, too.
    for (QAbstractButton *button :
         section->findChildren<QAbstractButton *>(QString(), Qt::FindDirectChildrenOnly))
        if (button->toolTip() == "Edit in larger view")
            UserInput::click(button);
    const QWidget *dialog = Overlay::top(&page);
    UserInput::click(findButton(*dialog, "Shipping address same as billing"));
    press("Apply");
    EXPECT_TRUE(Overlay::top(&page)) << "An address is missing.";
    press("Cancel");
    // The shipping choice made in the dialog is dropped as well, although Apply was tried first.
    EXPECT_EQ(model.form(), before);
}

} // namespace
