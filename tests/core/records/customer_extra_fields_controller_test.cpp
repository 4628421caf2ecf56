/*
 * Drives the state behind the form for a customer's optional fields: load fills it from a record,
 * applyTo turns it back into a customer, and problem names what blocks saving. The settings decide
 * which fields the form may change. A field that is switched off keeps the loaded value, or the
 * value of the third argument when one is passed.
 */
#include "core/records/customer_extra_fields_controller.h"
#include "core/storage/settings_service.h"

#include <gtest/gtest.h>

namespace {

using Fields = CustomerExtraFieldsController;

const Customer stored{.shippingSameAsBilling = false,
                      .shippingName = "Ravi",
                      .shippingAddress = "12 Hill Road",
                      .dob = "1990-02-28",
                      .age = 41,
                      .gender = "male",
                      .customFields = {{"route", "Route", "East"}, {"old", "Old", "x"}}};

TEST(CustomerExtraFieldsController, NothingIsLostThatTheFormDoesNotShow) {
    Fields fields;
    fields.load(stored);
    EXPECT_EQ(fields.applyTo({}, {}), stored);

    fields.load({});
    EXPECT_EQ(fields.applyTo({}, {}), Customer());
    EXPECT_EQ(fields.applyTo({}, {}, stored), stored);
    // Once gender is switched on, the form's blank value counts as an answer and replaces the
    // stored "male".
    EXPECT_EQ(fields.applyTo({}, {.genderEnabled = true}, stored).gender, "");
}

TEST(CustomerExtraFieldsController, OwnFieldsFollowTheirDefinitions) {
    Fields fields;
    fields.load(stored);
    // Blank text counts as no value, so "size" gets no entry. "route" keeps "East" but takes its
    // new label "Tour", and "old" goes because no definition has its key.
    fields.customTexts["size"] = "  ";
    const CustomerFieldSettings settings{.customFieldsEnabled = true,
                                         .customDefs = {{"size", "Size"}, {"route", "Tour"}}};
    EXPECT_EQ(fields.applyTo({}, settings, stored).customFields,
              (QList<CustomFieldValue>{{"route", "Tour", "East"}}));
}

TEST(CustomerExtraFieldsController, WhatIsWrong) {
    using enum Fields::Problem;
    const CustomerFieldSettings all{.ageEnabled = true, .shippingEnabled = true};
    // 150 is the highest age accepted. A readable birth date makes the age irrelevant, so 151
    // passes beside "1990-02-28" but not beside "soon".
    const struct {
        Fields fields;
        Fields::Problem problem;
    } cases[] = {{{}, None},
                 {{.age = "150"}, None},
                 {{.age = "151"}, Age},
                 {{.age = "12 years"}, Age},
                 {{.dob = "1990-02-28", .age = "151"}, None},
                 {{.dob = "soon", .age = "151"}, Age},
                 {{.shippingSameAsBilling = false, .shippingAddress = " \n"}, ShippingAddress},
                 {{.shippingSameAsBilling = false, .shippingAddress = "Here"}, None}};
    for (const auto &[fields, problem] : cases) {
        EXPECT_EQ(fields.problem(all), problem) << fields.age.toStdString();
        // The same bad inputs raise no problem while their fields are switched off.
        EXPECT_EQ(fields.problem({}), None);
    }
}

} // namespace
