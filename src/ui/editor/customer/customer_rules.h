#pragma once

#include "core/customers/customer_saving.h"
#include "ui/editor/model/editor_state.h"

/// What can be done with the customer of a document, and what comes of it.

/// The document belongs to one that can't pass to another customer.
bool isCustomerLocked(const EditorState &state);
/// A chosen customer's details stand as they are on the list, until the user wants to change them.
bool isCustomerFixed(const EditorState &state);
/// There is a customer whom the list doesn't have so.
bool canSaveCustomer(const EditorState &state);

/// From the customer list; none empties the form.
void chooseCustomer(EditorState &state, const std::optional<Customer> &customer);

CustomerToSave customerToSave(const EditorState &state, CustomerAnswer answer);
