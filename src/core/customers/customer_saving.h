#pragma once

#include "core/company/settings_service.h"
#include "core/customers/customer_extra_fields_controller.h"

/// Puts the customer of a document on the customer list. There, a phone number names one customer.

/// What the user said when they were asked.
enum class CustomerAnswer {
    NotAsked,
    UpdateChosen, ///< the chosen customer has a new phone number
    SaveAsNew,    ///< the new phone number is another customer's
    UseFound,     ///< the list is right, what was typed isn't
    UpdateFound   ///< what was typed is right
};

struct CustomerToSave {
    /// A new customer gets the id that stands here, so that a stored document stays theirs.
    Customer details;
    CustomerExtraFieldsController extraFields;
    CustomerFieldSettings settings;
    /// From the list, where the details came from.
    std::optional<Customer> chosen;
    CustomerAnswer answer = CustomerAnswer::NotAsked;
};

struct CustomerSaveResult {
    enum Outcome {
        AskAboutPhone, ///< the chosen customer's phone number was changed: update them, or save a new one?
        AskAboutFound, ///< somebody has that phone number: use or update them?
        PhoneTaken,    ///< by another customer; nothing was stored
        Added,
        Updated,
        Found ///< nothing was stored
    };

    Outcome outcome;
    /// As stored; the one that a question or refusal is about.
    Customer customer;

    bool operator==(const CustomerSaveResult &) const = default;
};

/// Stores the customer, or answers what must be asked first.
CustomerSaveResult saveCustomer(Database &db, const CustomerToSave &save);

/// For the list's own forms, which don't mind a phone number twice. A customer who is gone is refused.
void addCustomer(Database &db, const CustomerToSave &save);
/// Writes only what differs from `chosen`: what another window has changed meanwhile stays.
void changeCustomer(Database &db, const CustomerToSave &save);
