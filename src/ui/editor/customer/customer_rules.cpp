/*
 * Decides from the editor state what may be done with the document's customer, and changes the
 * choice. The functions keep nothing between calls; chooseCustomer() alone writes to the state it
 * is given.
 */
#include "ui/editor/customer/customer_rules.h"

#include "ui/editor/model/editor_document.h"

bool isCustomerLocked(const EditorState &state) {
    return state.lockedByCreditNote || (state.form.againstInvoice && state.form.isNote());
}

bool isCustomerFixed(const EditorState &state) {
    return state.form.selectedCustomer && !state.editingCustomerDetails;
}

bool canSaveCustomer(const EditorState &state) {
    const EditorForm &form = state.form;
    // A name made of spaces counts as missing.
    return !form.customer.name.trimmed().isEmpty() &&
           !(form.selectedCustomer && sameCustomer(form.customer, *form.selectedCustomer));
}

void chooseCustomer(EditorState &state, const std::optional<Customer> &customer) {
    std::optional<Customer> &chosen = state.form.selectedCustomer;
    // The choice to use credit was made for another customer.
    if (!customer || !chosen || chosen->id != customer->id)
        state.form.applyCustomerCredit = false;
    // Assigned after the check above: chosen is a reference into the state and holds the former
    // customer until here.
    chosen = customer;
    state.form.customer = customer.value_or(Customer());
    state.form.extraFields.load(customer);
    state.editingCustomerDetails = false;
}

CustomerToSave customerToSave(const EditorState &state, CustomerAnswer answer) {
    CustomerToSave save{.details = state.form.customer,
                        .extraFields = state.form.extraFields,
                        .settings = state.settings.customerFields,
                        .chosen = state.form.selectedCustomer,
                        .answer = answer};
    // The typed details go without an id; chosen still has that of the list entry.
    save.details.id.clear();
    return save;
}
