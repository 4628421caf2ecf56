/*
 * Builds the part of the editor that is shown only for notes. The controls read the form through
 * `FormBinding` and write choices back with `edit`, so they affect each other only through the
 * model: a picked document changes which settlements are on offer, and the settlement decides
 * whether a refund method is asked for.
 */
#include "ui/editor/notes/note_section.h"

#include "core/records/document_type.h"
#include "core/records/labels.h"
#include "core/text/amount_format.h"
#include "ui/dialogs/sales/payment_methods.h"
#include "ui/editor/model/form_binding.h"
#include "ui/editor/notes/corrected_document_field.h"
#include "ui/editor/notes/note_rules.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/overlays/app_error.h"

#include <QBoxLayout>

namespace {

// These texts go into the form as they are; only the labels are translated. `takeBack` sets "Goods
// returned" and an empty reason is shown as "Other", so both must stay in this list.
constexpr const char *reasons[] = {"Price revision", "Goods returned", "Billing correction",
                                   "Goodwill / discount", "Other"};

void addTaxAdvice(QVBoxLayout *rows, EditorModel *model) {
    auto *advice = (new Label(AppLocalizations::of().returnGstAgainstInvoiceWarning(), Text::Small,
                              Weight::Regular, Tone::Amber))
                       ->wrapped();
    // Added to the layout before `follow`, which calls `setVisible` at once: in Qt, a widget
    // without a parent would open as a window of its own. The same order matters for the
    // drop-downs below.
    rows->addWidget(advice);
    FormBinding::follow(advice, model, [=] {
        const EditorForm &form = model->form();
        // Goes by the GSTIN as typed, so the advice can appear before the customer is saved.
        // Spaces alone don't count, and linking a document hides it.
        advice->setVisible(!form.againstInvoice && model->settings().showGstFields &&
                           !form.customer.gstin.trimmed().isEmpty());
    });
}

void addReason(QVBoxLayout *rows, EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<ListEntry> entries;
    for (const QString reason : reasons)
        entries.append({.text = returnReasonLabel(texts, reason), .value = reason});
    auto *field = new DropDown(texts.returnReasonLabel(), entries);
    rows->addWidget(field);
    FormBinding::follow(field, model, [=] {
        const QString &reason = model->form().returnReason;
        // Only the display falls back to "Other"; the form's reason stays empty until the user
        // chooses or confirms one.
        field->setValue(reason.isEmpty() ? "Other" : reason);
    });
    // "Other" is shown before anything is chosen. Confirming it emits only `confirmed`, so both signals are
    // needed.
    for (const auto taken : {&DropDown::chosen, &DropDown::confirmed})
        QObject::connect(field, taken, model, [=](const QVariant &reason) {
            model->edit([&](EditorState &state) { state.form.returnReason = reason.toString(); });
        });
}

void addSettlement(QVBoxLayout *rows, EditorModel *model) {
    auto *field = new DropDown(AppLocalizations::of().returnSettlementLabel());
    rows->addWidget(field);
    // `FormBinding::choice` wouldn't do here, since the entries depend on the form and the shown
    // value can differ from the stored one.
    FormBinding::follow(field, model, [=] {
        using enum CreditSettlement;
        const AppLocalizations &texts = AppLocalizations::of();
        const EditorForm &form = model->form();
        field->setVisible(form.invoiceType == DocumentType::creditNote);
        QList<ListEntry> entries{
            {.text = texts.returnSettlementKeepCredit(), .value = QVariant::fromValue(customerCredit)},
            {.text = texts.returnSettlementRefundNow(), .value = QVariant::fromValue(refund)}};
        const bool canReduce = canReduceInvoice(form);
        // The entry's text contains the open balance, so the list is rebuilt after each change.
        // With a balance of 500 there are three entries and this one is first; with 0 only the two
        // above remain.
        if (canReduce)
            entries.prepend(
                {.text = texts.returnSettlementReduceInvoice(AmountFormat::withSymbol(
                     form.currencySymbol, form.againstInvoice->outstandingBalance(), SymbolGap::None)),
                 .value = QVariant::fromValue(reduceInvoice)});
        field->setEntries(entries);
        // A reduction that is no longer on offer is shown as customer credit, the same fallback
        // that `clearCorrected` writes to the form.
        const bool isGone = form.settlement == reduceInvoice && !canReduce;
        field->setValue(QVariant::fromValue(isGone ? customerCredit : form.settlement));
    });
    QObject::connect(field, &DropDown::chosen, model, [=](const QVariant &settlement) {
        model->edit(
            [&](EditorState &state) { state.form.settlement = settlement.value<CreditSettlement>(); });
    });
}

void addRefundMethod(QVBoxLayout *rows, EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *field = new DropDown(texts.returnRefundMethodLabel(), refundMethodEntries());
    rows->addWidget(field);
    FormBinding::choice(
        field, model, [](auto &form) -> auto & { return form.refundMethod; });
    // `choice` above handles the value, this handles the visibility. Hiding doesn't touch the
    // form, so the chosen method is back when the user returns to a refund.
    FormBinding::follow(field, model, [=] {
        const EditorForm &form = model->form();
        field->setVisible(form.invoiceType == DocumentType::creditNote &&
                          form.settlement == CreditSettlement::refund);
    });
}

} // namespace

QWidget *makeNoteSection(EditorModel *model, QWidget *parent) {
    auto *section = new QWidget(parent);
    QVBoxLayout *rows = rowsIn(section);
    rows->addWidget(new CorrectedDocumentField(model));
    addTaxAdvice(rows, model);
    addReason(rows, model);
    addSettlement(rows, model);
    addRefundMethod(rows, model);
    // Hides all rows at once. They go on following the model while hidden, so they are up to date
    // when the type changes to a note.
    FormBinding::follow(section, model, [=] { section->setVisible(model->form().isNote()); });
    return section;
}

void tellNothingLeft(QWidget *context, const Invoice &sale) {
    AppError::showPlain(context, AppLocalizations::of().returnNothingLeft(sale.displayNumber()));
}
