#pragma once

#include "core/customers/customer_saving.h"
#include "ui/editor/model/editor_state.h"

/// Rules for choosing, editing and saving the customer of a document.

/// The customer can't be replaced: a credit note refers to the document, or it is a note itself.
bool isCustomerLocked(const EditorState &state);
/// The fields of a chosen customer are read-only until the user decides to edit them.
bool isCustomerFixed(const EditorState &state);
/// The typed customer isn't on the customer list yet, or differs from the entry there.
bool canSaveCustomer(const EditorState &state);

/// `customer` is from the customer list; std::nullopt empties the fields.
void chooseCustomer(EditorState &state, const std::optional<Customer> &customer);

CustomerToSave customerToSave(const EditorState &state, CustomerAnswer answer);
