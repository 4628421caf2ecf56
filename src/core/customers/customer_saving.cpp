/*
 * Decides whether the customer typed into a document becomes a new record, changes a stored one or
 * needs a question first. `saveCustomer` may return a question without having stored anything; the
 * caller then calls it again with the answer filled in. Changes to a stored customer are merged by
 * `typedOver`, which compares what was typed with what the form had shown, and then written by
 * `update`.
 */
#include "core/customers/customer_saving.h"

#include "core/customers/customer_service.h"
#include "core/records/new_id.h"
#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

namespace {

using Result = CustomerSaveResult;

// The texts that are trimmed before storing and compared one by one when merging. A text of
// `Customer` that is missing here would keep its stored value in `typedOver`.
constexpr QString Customer::*mainTexts[] = {&Customer::name,    &Customer::email, &Customer::phone,
                                            &Customer::address, &Customer::gstin, &Customer::businessName};

Customer trimmed(Customer customer) {
    for (const auto text : mainTexts)
        customer.*text = (customer.*text).trimmed();
    return customer;
}

/// What the form shows takes the place of what is stored.
Result update(Database &db, const CustomerToSave &save, const Customer &stored) {
    Customer customer = save.extraFields.applyTo(trimmed(save.details), save.settings, stored);
    customer.id = stored.id;
    CustomerService::updateCustomer(db, customer);
    return {Result::Updated, customer};
}

/// As if the same changes had been typed into a form that showed `stored`.
CustomerToSave typedOver(const Customer &stored, const Customer &shown, const CustomerToSave &typed) {
    using Extra = CustomerExtraFieldsController;
    // Starts from the stored customer and lays only real edits over it. If the form showed the
    // address "A", another window stored "B" and the user left "A" alone, "B" stays; had they
    // typed "C", "C" would win.
    CustomerToSave save{.details = stored, .settings = typed.settings};
    for (const auto text : mainTexts)
        if ((typed.details.*text).trimmed() != (shown.*text).trimmed())
            save.details.*text = typed.details.*text;

    Extra shownExtra;
    shownExtra.load(shown);
    save.extraFields.load(stored);
    // Both sides are in the form's own shape, so an age is compared as text, just as it was typed.
    const auto take = [&](auto Extra::*member) {
        if (typed.extraFields.*member != shownExtra.*member)
            save.extraFields.*member = typed.extraFields.*member;
    };
    take(&Extra::shippingSameAsBilling);
    for (const auto text : {&Extra::shippingName, &Extra::shippingPhone, &Extra::shippingAddress, &Extra::dob,
                            &Extra::age, &Extra::gender})
        take(text);
    // An emptied field differs from the shown one too, and `setCustomText` then removes it from
    // the stored values.
    for (const CustomFieldDef &field : typed.settings.customDefs)
        if (const QString text = typed.extraFields.customTexts.value(field.id);
            text != shownExtra.customTexts.value(field.id))
            save.extraFields.setCustomText(field.id, text);
    return save;
}

// Without a customer to keep from, `applyTo` stores also what the form holds for hidden groups.
Result add(Database &db, const CustomerToSave &save) {
    Customer customer = save.extraFields.applyTo(trimmed(save.details), save.settings);
    if (customer.id.isEmpty())
        customer.id = newId();
    CustomerService::insertCustomer(db, customer);
    return {Result::Added, customer};
}

} // namespace

CustomerSaveResult saveCustomer(Database &db, const CustomerToSave &save) {
    const QString &phone = save.details.phone;
    // Read afresh, since the list may have changed since the choice. A chosen customer who was
    // deleted counts as not chosen, and the phone number decides.
    const std::optional<Customer> chosen =
        save.chosen ? CustomerService::getCustomerById(db, save.chosen->id) : std::nullopt;
    const std::optional<Customer> owner = CustomerService::findByPhone(db, phone, save.details.name);
    // Without a chosen customer, `shown` is blank but for the name. So each filled field counts as
    // typed, while a field left empty keeps its stored value.
    const auto take = [&](const Customer &stored) {
        // Nobody has typed the name with which a quick bill begins.
        const Customer shown =
            chosen ? *save.chosen : Customer{.name = AppLocalizations::of().quickBillCustomerName()};
        const QString &name = save.details.name;
        if (chosen || CustomerService::isSameName(shown.name, name) ||
            CustomerService::isLikeName(stored.name, name))
            return update(db, typedOver(stored, shown, save), stored);
        // Another person with the same number inherits nothing, not even what the form doesn't show.
        return update(db, save, Customer{.id = stored.id});
    };

    // A number that is only written in another way is no change and raises no question.
    if (chosen && !CustomerService::isSamePhone(chosen->phone, phone)) {
        if (save.answer == CustomerAnswer::NotAsked)
            return {Result::AskAboutPhone, *chosen};
        // Checked after the question, for both answers: neither changing the chosen customer nor
        // adding a new one may take a number that somebody else has.
        if (owner && owner->id != chosen->id)
            return {Result::PhoneTaken, *owner};
        return save.answer == CustomerAnswer::UpdateChosen ? take(*chosen) : add(db, save);
    }

    // Two customers may have shared the number for years.
    const std::optional<Customer> &found = chosen ? chosen : owner;
    if (!found)
        return add(db, save);
    // Answers that belong to the question about a changed phone number end in `default`, so the
    // user is asked about the found customer instead of something being stored.
    switch (save.answer) {
    case CustomerAnswer::UseFound:
        return {Result::Found, *found};
    case CustomerAnswer::UpdateFound:
        return take(*found);
    default:
        return {Result::AskAboutFound, *found};
    }
}

void addCustomer(Database &db, const CustomerToSave &save) {
    add(db, save);
}

void changeCustomer(Database &db, const CustomerToSave &save) {
    // Without `chosen`, the stored customer counts as shown, and whatever differs from it is
    // written.
    const std::optional<Customer> stored = CustomerService::getCustomerById(db, save.details.id);
    if (!stored)
        throw Refusal(AppLocalizations::of().refusalCustomerDeleted());
    update(db, typedOver(*stored, save.chosen.value_or(*stored), save), *stored);
}
