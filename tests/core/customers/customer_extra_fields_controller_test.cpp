/*
 * Checks how the extra fields of a customer form are loaded, judged and written back. load fills
 * the controller from a customer, and applyTo puts its values into another one as the settings
 * allow, with an optional stored customer supplying what the form doesn't show. isAgeWrong and
 * isShippingAddressMissing judge the input and are silent while their field is switched off.
 */
#include "core/company/settings_service.h"
#include "core/customers/customer_extra_fields_controller.h"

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
    // The form was loaded from an empty customer, so what comes back here stems from the third
    // argument.
    EXPECT_EQ(fields.applyTo({}, {}, stored), stored);
    // A field that is shown and left empty does empty the stored value.
    EXPECT_EQ(fields.applyTo({}, {.genderEnabled = true}, stored).gender, "");
}

TEST(CustomerExtraFieldsController, OwnFieldsFollowTheirDefinitions) {
    Fields fields;
    fields.load(stored);
    // A value of blanks is dropped, and so is "old", which has no definition. "route" keeps its
    // value East but takes the label of today, Tour.
    fields.customTexts["size"] = "  ";
    const CustomerFieldSettings settings{.customFieldsEnabled = true,
                                         .customDefs = {{"size", "Size"}, {"route", "Tour"}}};
    EXPECT_EQ(fields.applyTo({}, settings, stored).customFields,
              (QList<CustomFieldValue>{{"route", "Tour", "East"}}));
}

TEST(CustomerExtraFieldsController, WhatIsWrong) {
    const CustomerFieldSettings all{.ageEnabled = true, .shippingEnabled = true};
    const struct {
        Fields fields;
        bool age;
        bool address;
    } cases[] = {{{}, false, false},
                 {{.age = "150"}, false, false},
                 {{.age = "151"}, true, false},
                 {{.age = "12 years"}, true, false},
                 {{.dob = "1990-02-28", .age = "151"}, false, false},
                 {{.dob = "soon", .age = "151"}, true, false},
                 {{.shippingSameAsBilling = false, .shippingAddress = " \n"}, false, true},
                 {{.shippingSameAsBilling = false, .shippingAddress = "Here"}, false, false}};
    // 150 is the highest age allowed. A readable date of birth makes the age irrelevant, so 151
    // passes beside 1990-02-28 but not beside "soon".
    for (const auto &[fields, age, address] : cases) {
        EXPECT_EQ(fields.isAgeWrong(all), age) << fields.age.toStdString();
        EXPECT_EQ(fields.isShippingAddressMissing(all), address);
        EXPECT_FALSE(fields.isAgeWrong({}) || fields.isShippingAddressMissing({}));
    }
}

} // namespace
