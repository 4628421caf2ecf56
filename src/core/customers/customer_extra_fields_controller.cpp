/*
 * Moves the extra details of a customer between a stored record and a form that keeps them as
 * typed text. `load` fills the form from a record, the two checks judge only groups that the
 * settings enable, and `applyTo` writes the texts back into a record. Nothing is refused here: an
 * age that can't be read simply becomes none, so a caller who cares asks `isAgeWrong` before
 * `applyTo`.
 */
#include "core/customers/customer_extra_fields_controller.h"

#include "core/company/settings_service.h"
#include "core/text/app_date.h"
#include "core/text/typed_numbers.h"

namespace {

// None also for a number that is whole but doesn't fit an `int`, so that the cast can't wrap it
// into a believable age.
std::optional<int> wholeNumber(const QString &text) {
    const std::optional<qint64> number = TypedNumbers::readWhole(text);
    return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}

} // namespace

std::optional<QDate> CustomerExtraFieldsController::birthday() const {
    return TextForm<QDate>::read(dob);
}

void CustomerExtraFieldsController::setCustomText(const QString &fieldId, const QString &text) {
    // An emptied field counts as one that was never filled.
    if (text.isEmpty())
        customTexts.remove(fieldId);
    else
        customTexts.insert(fieldId, text);
}

// Replaces the whole form, so nothing typed for an earlier customer remains. Without a customer,
// the defaults of a new `Customer` stand.
void CustomerExtraFieldsController::load(const std::optional<Customer> &customer) {
    const Customer from = customer.value_or(Customer());
    *this = {.shippingSameAsBilling = from.shippingSameAsBilling,
             .shippingName = from.shippingName,
             .shippingPhone = from.shippingPhone,
             .shippingAddress = from.shippingAddress,
             .dob = from.dob,
             .age = from.age ? QString::number(*from.age) : QString(),
             .gender = from.gender,
             .customValues = from.customFields,
             .customTexts = {}};
    // Of two values for one field the first that isn't empty wins: "" and then "A" gives "A",
    // since an empty text leaves no entry behind.
    for (const CustomFieldValue &field : from.customFields)
        if (!customTexts.contains(field.defId))
            setCustomText(field.defId, field.value);
}

bool CustomerExtraFieldsController::isAgeWrong(const CustomerFieldSettings &settings) const {
    // A birthday that can be read outweighs the age, and an empty age is allowed.
    if (!settings.ageEnabled || birthday() || age.trimmed().isEmpty())
        return false;
    const std::optional<int> years = wholeNumber(age);
    return !years || *years < 0 || *years > Customer::highestAge;
}

bool CustomerExtraFieldsController::isShippingAddressMissing(const CustomerFieldSettings &settings) const {
    return settings.shippingEnabled && !shippingSameAsBilling && shippingAddress.trimmed().isEmpty();
}

Customer CustomerExtraFieldsController::applyTo(Customer customer, const CustomerFieldSettings &settings,
                                                const std::optional<Customer> &keepFrom) const {
    Customer typed;
    typed.shippingSameAsBilling = shippingSameAsBilling;
    typed.shippingName = shippingName.trimmed();
    typed.shippingPhone = shippingPhone.trimmed();
    typed.shippingAddress = shippingAddress.trimmed();
    typed.dob = dob;
    typed.age = wholeNumber(age);
    typed.gender = gender;
    typed.customFields = customValues;
    // Picks where a group comes from. Without `keepFrom` even a hidden group is taken from the
    // form, as there is nothing else to keep.
    const auto source = [&](bool enabled) -> const Customer & {
        return enabled || !keepFrom ? typed : *keepFrom;
    };

    const Customer &shipping = source(settings.shippingEnabled);
    customer.shippingSameAsBilling = shipping.shippingSameAsBilling;
    customer.shippingName = shipping.shippingName;
    customer.shippingPhone = shipping.shippingPhone;
    customer.shippingAddress = shipping.shippingAddress;
    customer.dob = source(settings.dobEnabled).dob;
    customer.age = source(settings.ageEnabled).age;
    customer.gender = source(settings.genderEnabled).gender;
    // Stands only while custom fields are off. Otherwise the list is rebuilt below from the
    // current definitions, with their labels and order, and values of fields that are no longer
    // defined drop out.
    customer.customFields = source(false).customFields;
    if (settings.customFieldsEnabled) {
        customer.customFields.clear();
        for (const CustomFieldDef &field : settings.customDefs)
            if (const QString value = customTexts.value(field.id).trimmed(); !value.isEmpty())
                customer.customFields.append({field.id, field.label, value});
    }
    return customer;
}
