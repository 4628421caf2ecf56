/*
 * Fills a form bound to the members of a plain struct and checks what it refuses and what it gives
 * back. The fixture lays the form out on the company page, and the tests type into fields found by
 * their labels. Values go in through setValues() and come out through values(), with validate() in
 * between where refusals matter.
 */
#include "support/company_page.h"
#include "ui/widgets/fields/form.h"

#include <QBoxLayout>

namespace {

struct Person {
    QString name;
    QString phone;
    QString address;
};

class FormTest : public CompanyPage {
protected:
    FormTest() {
        (new QVBoxLayout(&page))->addWidget(form);
        finish();
    }

    // Members are initialised before the constructor's body, so the form exists when the layout
    // there takes it and the page becomes its owner.
    Form<Person> *form = new Form<Person>(
        {{&Person::name, {.label = "Name", .rule = {5}, .required = true}},
         {&Person::phone,
          {.label = "Phone",
           .check = [](const QString &text) { return text.size() < 3 ? QString("Too short") : QString(); },
           .beside = true}},
         {&Person::address, {.label = "Address", .rule = {5}, .lines = 3}}});
};

TEST_F(FormTest, ARefusalPutsTheCursorIntoTheFirstWrongField) {
    // Blanks alone don't fill a required field. " 12 " has four characters, but the check sees the
    // trimmed two and refuses them.
    type("Name", "  ");
    type("Phone", " 12 ");
    EXPECT_FALSE(form->validate());
    EXPECT_EQ(page.focusWidget(), field("Name"));
    EXPECT_EQ(field("Name")->accessibleDescription(), "Please enter Name");
    EXPECT_EQ(field("Phone")->accessibleDescription(), "Too short");
    // The limit of 5 counts the leading blank: " Ravi" gets in, and values() trims it to "Ravi".
    type("Name", " Ravindra");
    type("Phone", "123");
    EXPECT_TRUE(form->validate());
    EXPECT_EQ(form->values().name, "Ravi");
}

TEST_F(FormTest, WhatNobodyTouchedComesBackAsItWas) {
    // Name and address are longer than their limit of 5 and hold line breaks and a no-break space
    // that editing could change. Untouched fields must return them character for character, even
    // after another field was edited.
    const Person stored{"Ravindra\nKumar", "1", QString("12") + QChar::Nbsp + "Hill Road\r\nPune"};
    form->setValues(stored);
    type("Phone", "123");
    EXPECT_EQ(form->values().name, stored.name);
    EXPECT_EQ(form->values().address, stored.address);
    EXPECT_EQ(form->values().phone, "123");
}

} // namespace
