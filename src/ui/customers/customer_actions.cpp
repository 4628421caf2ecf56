/*
 * Opens a stored customer for viewing or editing, and deletes one after a confirmation. Viewing
 * shows the record as handed in, whereas editing first reads it from the database and opens its
 * dialog when the answer arrives. Both put a CustomerForm into the same kind of dialog; editing
 * adds a button that checks the form and starts the write. Callbacks keep copies of the records or
 * ids, because they run after the function that made them has returned.
 */
#include "ui/customers/customer_actions.h"

#include "core/accounts/user_administration.h"
#include "ui/customers/customer_form.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

constexpr int dialogWidth = 548;

/// Shows a customer in a form, with a button to close.
class CustomerDialog : public DialogFrame {
public:
    CustomerDialog(QWidget *page, const QString &title, const QString &icon, CustomerForm *form,
                   const Customer &customer)
        : DialogFrame(page, title, dialogWidth) {
        setIcon(icon, Tone::Blue);
        CustomerForm::Typed typed{customer};
        // The main fields come from the customer itself and the extra ones from load(), so both
        // parts must be filled before setTyped() passes them to the form.
        typed.details.load(customer);
        form->setTyped(typed);
        content()->addWidget(form);
        addButton(Button::Kind::Outlined, AppLocalizations::of().actionClose());
    }
};

// Checks the role inside the write job and before the deletion, by the user's id rather than by
// the User that the page holds.
void remove(Database &db, const QString &userId, const QString &customerId) {
    UserAdministration::requireAdmin(db, userId);
    CustomerService::deleteCustomer(db, customerId);
}

void openEditDialog(const PageWork &work, const CustomerOverview &company, const Customer &customer) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *form = new CustomerForm(CustomerForm::Use::Edit, company);
    auto *dialog =
        new CustomerDialog(work.page, texts.customerMgmtEditCustomerTitle(), "edit", form, customer);
    Button *store = dialog->addButton(Button::Kind::Filled, texts.actionUpdate(), [=, &texts] {
        // If a field is wrong, nothing is written and the dialog stays open with what was typed.
        std::optional<CustomerToSave> changed = form->checked(customer.id);
        if (!changed)
            return;
        // The record as it was when the dialog opened travels along with the new values.
        changed->chosen = customer;
        work.write([changed](Database &db) { changeCustomer(db, *changed); },
                   [open = QPointer(dialog), page = work.page, &texts] {
                       // The dialog can be gone before the write ends, in which case the QPointer
                       // is null. The message belongs to the page and appears either way.
                       if (open)
                           open->close();
                       AppError::showSuccess(page, texts.customerMgmtUpdatedMessage());
                   },
                   [](const QString &reason) {
                       return AppLocalizations::of().customerMgmtSaveErrorMessage(reason);
                   });
    });
    store->setIcon("save");
    // With the button as context, the connection ends with the button, even if the guard lives on.
    QObject::connect(work.guard, &ActionGuard::activeChanged, store, [store, &texts](bool saving) {
        store->setBusy(saving);
        store->setText(saving ? texts.createInvoiceSavingEllipsisLabel() : texts.actionUpdate());
    });
    dialog->open();
}

} // namespace

void viewCustomer(QWidget *page, const CustomerOverview &company, const Customer &customer) {
    auto *dialog =
        new CustomerDialog(page, AppLocalizations::of().customerMgmtViewCustomerTitle(), "visibility",
                           new CustomerForm(CustomerForm::Use::View, company), customer);
    // Nothing can be typed here, so closing by a press beside the dialog loses no input. The edit
    // dialog doesn't set this.
    dialog->setClosesOnPressBeside(true);
    dialog->open();
    dialog->focusCancel();
}

void editCustomer(const PageWork &work, const CustomerOverview &company, const Customer &customer) {
    // Read again, since the row may be out of date and saving writes every field of the form.
    work.read(
        [customer](Database &db) {
            // If the id is no longer found, the form opens with the row's own copy.
            return CustomerService::getCustomerById(db, customer.id).value_or(customer);
        },
        [=](const Customer &stored) { openEditDialog(work, company, stored); });
}

void deleteCustomer(const PageWork &work, const User &user, const Customer &customer) {
    const AppLocalizations &texts = AppLocalizations::of();
    AppError::confirm(work.page,
                      {.title = texts.customerMgmtConfirmDeleteTitle(),
                       .message = texts.customerMgmtDeleteConfirmBody(customer.name),
                       .confirmLabel = texts.actionDelete()},
                      [work, userId = user.id, id = customer.id, &texts] {
                          work.writeAndSay([=](Database &db) { remove(db, userId, id); },
                                           texts.customerMgmtDeletedMessage());
                      });
}
