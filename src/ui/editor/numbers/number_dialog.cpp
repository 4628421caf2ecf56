/*
 * Lets the user type a document's number or return to the automatic one. While typing, only the
 * format is checked; the filled button validates the number in a database job, and only one
 * without an issue reaches the form. Both buttons end in `take`, where an empty optional stands
 * for the automatic number.
 */
#include "ui/editor/numbers/number_dialog.h"

#include "ui/dialogs/sales/invoice_number_field.h"
#include "ui/editor/model/editor_model.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/app_error.h"

// `m_number` is built with `m_prefix`, so the class must declare `m_prefix` first.
NumberDialog::NumberDialog(QWidget *page, EditorModel *model)
    : DialogFrame(page, AppLocalizations::of().invoiceNumberDialogTitle()),
      m_model(model),
      m_prefix(model->state().numberPrefix),
      m_number(new InvoiceNumberField(AppLocalizations::of().invoiceNumberCustomFieldLabel(), m_prefix)) {
    const AppLocalizations &texts = AppLocalizations::of();
    content()->addWidget(
        Label::muted(texts.invoiceNumberAutoLabel(m_prefix + model->state().currentNumber))->wrapped());
    content()->addWidget(m_number);
    m_number->setText(model->form().manualNumber.value_or(QString()));
    closeOnPressBesideUntilTyped(this);
    connect(m_number, &TextField::edited, this, [this](const QString &typed) {
        // An emptied field shows no issue while typing; it is validated only when the user
        // confirms it.
        m_number->showIssue(typed.isEmpty() ? std::nullopt
                                            : InvoiceNumberService::checkFormat(typed, m_prefix));
    });
    addButton(Button::Kind::Outlined, texts.invoiceNumberUseAutoAction(), [this] { take({}); });
    m_use = addButton(Button::Kind::Filled, texts.invoiceNumberUseThisAction(), [this] { check(); });
}

void NumberDialog::openRefused(InvoiceNumberIssue issue) {
    open();
    m_number->showIssue(issue);
}

void NumberDialog::check() {
    // Both the result and the failure handler must end the busy state, or the button would stay
    // busy.
    m_use->setBusy(true);
    // Job and result handler hold copies of the text from this moment, so later typing can't
    // replace the number that was validated.
    ask(
        this,
        [type = m_model->form().invoiceType, typed = m_number->text(), prefix = m_prefix](Database &db) {
            return InvoiceNumberService::validate(db, type, typed, prefix);
        },
        [this, typed = m_number->text().trimmed()](const std::optional<InvoiceNumberIssue> &issue) {
            m_use->setBusy(false);
            m_number->showIssue(issue);
            if (!issue)
                take(typed);
        },
        [this](const Failure &failure) {
            m_use->setBusy(false);
            m_number->setError(failure.text);
        });
}

void NumberDialog::take(const std::optional<QString> &number) {
    close();
    m_model->edit([&](EditorState &state) { state.form.manualNumber = number; });
}
