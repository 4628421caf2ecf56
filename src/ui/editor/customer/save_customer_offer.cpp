#include "ui/editor/customer/save_customer_offer.h"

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
    // It decides by itself whether it is seen, and must not open as a window.
    setParent(parent);
    const AppLocalizations &texts = AppLocalizations::of();
    setMaximumWidth(largestWidth);
    auto *saveButton = new Button(Button::Kind::Text, texts.actionSave());
    auto *dismiss = new Button(Button::Kind::Text, texts.actionDismiss());
    for (Button *button : {saveButton, dismiss}) {
        button->setSmall();
        button->setTone(Tone::Amber);
        layout()->addWidget(button);
    }
    connect(saveButton, &QPushButton::clicked, this, &SaveCustomerOffer::save);
    connect(dismiss, &QPushButton::clicked, this, [this] {
        m_model->edit([](EditorState &state) {
            state.form.selectedCustomer = Customer{.name = state.form.customer.name.trimmed()};
        });
    });
    FormBinding::follow(this, model, [this] {
        const EditorForm &form = m_model->form();
        setText(question(form));
        setVisible(!form.selectedCustomer && !form.customer.name.trimmed().isEmpty());
    });
}

void SaveCustomerOffer::save() {
    const ActionGuard::Token token = m_saving.start();
    if (!token)
        return;
    CustomerToSave customer = customerToSave(m_model->state(), CustomerAnswer::UseFound);
    if (const std::optional<Invoice> &document = m_model->state().editingInvoice)
        customer.details.id = document->customer.id;
    change(
        this, [customer](Database &db) { return saveCustomer(db, customer); },
        [this, token](const CustomerSaveResult &result) {
            const AppLocalizations &texts = AppLocalizations::of();
            const QString &name = result.customer.name;
            m_model->edit([&](EditorState &state) { state.form.selectedCustomer = result.customer; });
            AppError::showSuccess(this, result.outcome == CustomerSaveResult::Found
                                            ? texts.createInvoiceUsingExistingCustomerMessage(name)
                                            : texts.createInvoiceCustomerSavedMessage(name));
        });
}
