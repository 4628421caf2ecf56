/*
 * Looks up what the chosen customer owes and has in credit, and puts both amounts into the editor
 * state. Changes of the model lead to follow(), which sums up the document as a Question and
 * starts a load if that differs from the last one. The answer goes back through show(), itself an
 * edit of the model.
 */
#include "ui/editor/customer/customer_balance.h"

#include "core/records/document_type.h"
#include "core/sales/invoice_service.h"
#include "core/sales/notes/return_service.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/form_binding.h"

CustomerBalance::CustomerBalance(EditorModel *model, QObject *parent) : QObject(parent), m_model(model) {
    // A failed load ends with both amounts at 0 and the loading flag off.
    connect(&m_loader, &Loader::stateChanged, this, [this](Loader::State state) {
        if (state == Loader::State::Failed)
            show({});
    });
    FormBinding::follow(this, model, [this] { follow(); });
}

void CustomerBalance::follow() {
    const EditorForm &form = m_model->form();
    std::optional<Question> question;
    if (isForChosenCustomer(m_model->state()) && !form.selectedCustomer->id.trimmed().isEmpty() &&
        form.invoiceType == DocumentType::invoice)
        question = {*form.selectedCustomer, form.currencyCode, form.invoiceDate,
                    m_model->state().editingInvoice};
    if (question == m_question)
        return;
    // Set before show(), whose edit can lead back here: the question is then equal and follow()
    // returns.
    m_question = question;
    if (!question)
        return show({});
    // The amounts of the previous question stay in the state while the new ones load.
    show({m_model->state().previousBalanceDue, m_model->state().availableCustomerCredit}, true);
    m_loader.load(
        [question = *question, withDue = m_model->settings().showPreviousBalance](Database &db) {
            const QString id = question.customer.id;
            Amounts amounts;
            // With showPreviousBalance off, due stays 0 and the credit alone is looked up.
            if (withDue)
                amounts.due = InvoiceService::getPreviousBalanceDueForCustomer(
                    db, id, question.currencyCode, question.date,
                    question.stored ? question.stored->id : InvoiceService::generateNextId(db));
            amounts.credit = ReturnService::getRemainingCustomerCredit(db, question.currencyCode, id,
                                                                       question.customer.name);
            return amounts;
        },
        [this, question](const Amounts &amounts) {
            // The document may have changed during the load; an answer to an older question is
            // dropped.
            if (question == m_question)
                show(amounts);
        });
}

void CustomerBalance::show(const Amounts &amounts, bool loading) {
    m_model->edit([&](EditorState &state) {
        state.previousBalanceDue = amounts.due;
        state.availableCustomerCredit = amounts.credit;
        state.loadingPreviousBalance = loading;
    });
}
