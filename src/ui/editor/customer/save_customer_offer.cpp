/*
 * Shows a hint box that offers to put the typed customer on the customer list, and carries out the
 * answer. The constructor builds the two buttons and hands FormBinding a callback that derives the
 * question and the visibility from the form. Neither answer hides the box itself: a successful
 * save and a dismissal both set the form's selected customer, and the callback shows the box only
 * while there is none.
 */
#include "ui/editor/customer/save_customer_offer.h"

#include "core/sales/customer_of_sale.h"
#include "ui/editor/customer/customer_rules.h"
#include "ui/editor/model/form_binding.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

constexpr int largestWidth = 480;

QString question(const EditorForm &form) {
    return "Save \"" + form.customer.name.trimmed() + "\" to your customer list for future use?";
}

} // namespace

SaveCustomerOffer::SaveCustomerOffer(EditorModel *model, QWidget *parent)
    : HintBox("person_add", question(model->form()), Tone::Amber), m_model(model) {
    // Set before the first setVisible(), which would open a widget without a parent as a window.
    setParent(parent);
    const AppLocalizations &texts = AppLocalizations::of();
    setMaximumWidth(largestWidth);
    auto *saveButton = new Button(Button::Kind::Text, texts.actionSave());
    auto *dismissButton = new Button(Button::Kind::Text, texts.actionDismiss());
    for (Button *button : {saveButton, dismissButton}) {
        button->setSmall();
        button->setTone(Tone::Amber);
        layout()->addWidget(button);
    }
    connect(saveButton, &QPushButton::clicked, this, &SaveCustomerOffer::save);
    connect(dismissButton, &QPushButton::clicked, this, &SaveCustomerOffer::dismiss);
    // The name is trimmed before the test, so a name of two spaces counts as empty and keeps the
    // box hidden.
    FormBinding::follow(this, model, [this] {
        const EditorForm &form = m_model->form();
        setText(question(form));
        setVisible(!form.selectedCustomer && !form.customer.name.trimmed().isEmpty());
    });
}

void SaveCustomerOffer::save() {
    // The customer is saved for a stored document, so without one no token is requested and
    // nothing happens.
    const std::optional<Invoice> &document = m_model->state().editingInvoice;
    const ActionGuard::Token token = document ? m_saving.start() : nullptr;
    if (!token)
        return;
    change(
        this,
        [document = *document, customer = customerToSave(m_model->state(), CustomerAnswer::UseFound)](
            Database &db) { return saveCustomerOf(db, document, customer); },
        [this, token](const CustomerSaveResult &result) {
            const AppLocalizations &texts = AppLocalizations::of();
            const QString &name = result.customer.name;
            // The result then carries the customer who has this phone number, and the message
            // names that one. The offer is withdrawn first.
            if (result.outcome == CustomerSaveResult::PhoneTaken) {
                dismiss();
                return AppError::showPlain(this, texts.createInvoicePhoneOfAnotherMessage(name));
            }
            // The form and the stored document get the same customer, so that the two agree on the
            // id.
            m_model->edit([&](EditorState &state) {
                state.form.selectedCustomer = result.customer;
                state.editingInvoice->customer.id = result.customer.id;
            });
            AppError::showSuccess(this, result.outcome == CustomerSaveResult::Found
                                            ? texts.createInvoiceUsingExistingCustomerMessage(name)
                                            : texts.createInvoiceCustomerSavedMessage(name));
        });
}

void SaveCustomerOffer::dismiss() {
    m_model->edit([](EditorState &state) {
        // This placeholder gets a name but no id. It is enough to hide the offer, and
        // EditorSaving::take() doesn't mistake it for a customer from the list, since it tests the
        // id.
        state.form.selectedCustomer = Customer{.name = state.form.customer.name.trimmed()};
    });
}
