/*
 * Builds the sections for discount, payment, notes and tax as free functions that return a widget.
 * None of them keeps state of its own: the lambdas hold the model and the widgets, read the form
 * when it changes and write to it through edit() or a FormBinding helper. Visibility is worked out
 * from the form as well, so a hidden field keeps its value there. The payment section also
 * calculates what is paid and what is left, from the same totals that the footer shows.
 */
#include "ui/editor/side/panel_sections.h"

#include "core/records/document_type.h"
#include "core/text/amount_format.h"
#include "ui/dialogs/sales/payment_methods.h"
#include "ui/editor/discount_field.h"
#include "ui/editor/model/editor_document.h"
#include "ui/editor/model/form_binding.h"
#include "ui/editor/side/totals_footer.h"
#include "ui/widgets/cards/figure_row.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/fields/long_text_dialog.h"
#include "ui/widgets/fields/number_field.h"
#include "ui/widgets/fields/text_area.h"

namespace {

// Shared by the notes field and its larger view, so that both accept the same length.
constexpr int notesLimit = 1000;

/// A choice of the company's accounts. Its first entry stands for the default account at the time of
/// printing.
template <class Account, class Value>
void addAccounts(QVBoxLayout *rows, const QString &label, EditorModel *model, const QList<Account> &accounts,
                 Value value) {
    // A company without such accounts gets no field, not one with just the default entry.
    if (accounts.isEmpty())
        return;
    QList<ListEntry> entries{
        {.text = AppLocalizations::of().createInvoiceStandardAccountLabel(), .value = -1}};
    // The value of an entry is the account's index. It fits in the handlers below because [=]
    // gives each of them its own copy of the list, which later changes of the settings don't
    // touch.
    for (int i = 0; i < accounts.size(); ++i)
        entries.append({.text = accounts[i].displayLabel(), .value = i});
    auto *field = new DropDown(label, entries);
    rows->addWidget(field);
    FormBinding::follow(field, model, [=] {
        const auto &chosen = value(model->form());
        // indexOf() gives -1 for an account that is no longer in the list, which is also the value
        // of the default entry. The field then shows the default, while the form keeps the old
        // account until the user chooses again.
        field->setValue(chosen ? int(accounts.indexOf(*chosen)) : -1);
    });
    QObject::connect(field, &DropDown::chosen, model, [=](const QVariant &chosen) {
        const int place = chosen.toInt();
        model->edit([&](EditorState &state) {
            // Index 1 stores a copy of the second account, not the index. -1 stores nullopt, which
            // leaves the choice open.
            value(state.form) = place < 0 ? std::nullopt : std::optional(accounts[place]);
        });
    });
}

/// The tax mode and rate; hidden while the document isn't taxed.
QWidget *makeTaxRateSection(EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *section = new QWidget;
    QVBoxLayout *rows = rowsIn(section);

    auto *mode = new Segments(texts.createInvoiceDefaultTaxRateLabel(),
                              {{texts.createInvoiceGlobalRateTooltip(), false, "percent"},
                               {texts.createInvoicePerItemRateTooltip(), true, "list"}});
    // The accessor is generic and returns a reference, so one lambda serves both for reading a
    // const form and for writing to a mutable one. Without "-> auto &" it would return a copy, and
    // writing would have no effect on the form.
    FormBinding::choice(
        mode, model, [](auto &form) -> auto & { return form.perItemTax; });
    rows->addWidget(mode);

    auto *fromProducts = Label::muted(texts.createInvoiceTaxRateFromProductMessage(), Text::Small);
    rows->addWidget(fromProducts);

    auto *rate =
        new NumberField(texts.createInvoiceDefaultTaxRateLabel(), {.kind = TypedNumbers::Kind::Rate,
                                                                   .decimals = TypedNumbers::mostDecimals,
                                                                   .most = 100,
                                                                   .isRequired = true});
    rate->setAfter("%");
    rows->addWidget(rate);
    // The form holds the rate twice: the text as typed, through this binding, and the number as a
    // fraction, through the handler below. Typing 18 gives the text "18" and a taxRate of 0.18.
    FormBinding::text(
        rate, model, [](auto &form) -> auto & { return form.taxRateText; });
    QObject::connect(rate, &TextField::edited, model, [=](const QString &typed) {
        // While the text isn't a valid number, the totals use the last valid rate and the document can't be
        // saved.
        if (const std::optional<double> percent = TypedNumbers::read(typed, TypedNumbers::Kind::Rate))
            model->edit([&](EditorState &state) { state.form.taxRate = *percent / 100; });
    });

    if (model->settings().showGstFields)
        rows->addWidget(FormBinding::switchRow(
            texts.createInvoiceInterStateLabel(), model,
            [](auto &form) -> auto & { return form.interState; }));
    // One of the two is shown: the message if the rates come from the products, or the field for
    // the common rate.
    FormBinding::follow(section, model, [=] {
        fromProducts->setVisible(model->form().perItemTax);
        rate->setVisible(!model->form().perItemTax);
    });
    return section;
}

// The money that the user pays now, without the customer's credit. "Paid" means whatever the
// credit leaves open, "partial" the typed amount, with 0 for a text that can't be read.
double typedPayment(const EditorForm &form, double total, double credit) {
    switch (form.paymentStatus) {
    case PaymentStatus::paid:
        return InvoiceCalculator::balance(credit, total);
    case PaymentStatus::partial:
        return TypedNumbers::read(form.paymentAmount).value_or(0);
    case PaymentStatus::unpaid:
        break;
    }
    return 0;
}

} // namespace

QWidget *makeInvoiceDiscountSection(EditorModel *model) {
    auto *field = new DiscountField(AppLocalizations::of().createInvoiceDiscountFieldLabel(),
                                    model->form().currencySymbol);
    FormBinding::follow(field, model, [=] {
        const EditorForm &form = model->form();
        const bool percent = form.invoiceDiscountType == InvoiceDiscountType::percent;
        field->setCurrencySymbol(form.currencySymbol);
        // Both parts are compared, since 10 percent and an amount of 10 have the same text.
        // Skipping equal values also keeps the field from being rewritten while the user types in
        // it.
        if (field->text() != form.invoiceDiscount || field->isPercent() != percent)
            field->setDiscount(form.invoiceDiscount, percent);
    });
    QObject::connect(field, &DiscountField::edited, model, [=] {
        model->edit([&](EditorState &state) {
            // Cleared in the same edit that stores the typed discount, so the model gets both
            // changes at once. Only editing by hand clears the flag here; a value set from the
            // form is already equal and is passed by.
            state.discountFollowsLines = false;
            state.form.invoiceDiscount = field->text();
            state.form.invoiceDiscountType =
                field->isPercent() ? InvoiceDiscountType::percent : InvoiceDiscountType::amount;
        });
    });
    return field;
}

QWidget *makePaymentSection(EditorModel *model, QWidget *parent) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *section = new QWidget(parent);
    QVBoxLayout *rows = rowsIn(section, Gap::inner);
    rows->addWidget(Label::groupHeading(texts.createInvoicePaymentSectionLabel()));

    const auto part = [](const QString &text, PaymentStatus status) {
        return Segments::Part{text, QVariant::fromValue(status)};
    };
    auto *status = new Segments(texts.createInvoicePaymentSectionLabel(),
                                {part(texts.paymentStatusUnpaid(), PaymentStatus::unpaid),
                                 part(texts.paymentStatusPartial(), PaymentStatus::partial),
                                 part(texts.paymentStatusPaid(), PaymentStatus::paid)});
    FormBinding::choice(
        status, model, [](auto &form) -> auto & { return form.paymentStatus; });
    rows->addWidget(status);

    auto *details = new QWidget;
    rows->addWidget(details);
    QVBoxLayout *detailRows = rowsIn(details, Gap::inner);
    auto *entry = new QHBoxLayout;
    entry->setSpacing(Gap::inner);
    detailRows->addLayout(entry);

    auto *method = new DropDown(texts.paymentDialogMethodFieldLabel(), paymentMethodEntries());
    entry->addWidget(method, 1);
    FormBinding::choice(
        method, model, [](auto &form) -> auto & { return form.paymentMethod; });

    auto *amount =
        new NumberField(texts.paymentDialogAmountPaidLabel(), {.decimals = TypedNumbers::mostDecimals});
    amount->setObjectName(paymentAmountName);
    method->setNumber(amount);
    entry->addWidget(amount, 1);
    FormBinding::text(
        amount, model, [](auto &form) -> auto & { return form.paymentAmount; });

    // Arrow keys pass "Partial" on the way to "Paid", so only a click moves the focus to the amount.
    QObject::connect(status, &Segments::chosen, amount, [=](const QVariant &chosen) {
        // A change counts as made by arrow key if the focus is inside the segments and the mouse
        // is elsewhere. With no focus widget at all, isAncestorOf() is false, and the change
        // counts as a click.
        const bool byArrow = status->isAncestorOf(QApplication::focusWidget()) && !status->underMouse();
        if (chosen.value<PaymentStatus>() == PaymentStatus::partial && !byArrow) {
            amount->setFocus(Qt::OtherFocusReason);
            amount->selectAll();
        }
    });

    auto *paid = new FigureRow;
    auto *left = new FigureRow;
    detailRows->addWidget(paid);
    detailRows->addWidget(left);

    // Added to the section itself and not to the details, so the credit can be used while the
    // status is unpaid and the details are hidden.
    auto *credit = new CheckBox(texts.returnApplyCreditToInvoiceLabel());
    rows->addWidget(credit);
    FormBinding::toggle(
        credit, model, [](auto &form) -> auto & { return form.applyCustomerCredit; });

    FormBinding::follow(section, model, [=] {
        const EditorForm &form = model->form();
        section->setVisible(form.invoiceType == DocumentType::invoice && model->state().isUnfinished());
        // "Paid" shows the method and the two figures but no amount field, as the amount follows
        // from the total. "Partial" shows them all.
        details->setVisible(form.paymentStatus != PaymentStatus::unpaid);
        amount->setVisible(form.paymentStatus == PaymentStatus::partial);
        amount->setBefore(form.currencySymbol);
        // Fetched again on purpose: using the outer reference under [=] would copy the whole
        // object into the lambda.
        const AppLocalizations &texts = AppLocalizations::of();
        // The order matters: the credit depends on the state, and the payment on total and credit.
        // With a total of 1000, a credit of 200 and a part payment of 300, 500 is left. A typed
        // 900 would give -100, which is shown as 0.
        const double total = totalsOf(form).total();
        const double fromCredit = creditToUse(model->state());
        const double now = typedPayment(form, total, fromCredit);
        paid->setFigure({texts.paymentDialogAmountPaidLabel() + colon(),
                         AmountFormat::withSymbol(form.currencySymbol, now)});
        left->setFigure(
            {texts.createInvoiceBalanceDueLabel() + colon(),
             AmountFormat::withSymbol(form.currencySymbol, std::max(0.0, total - now - fromCredit))});
        const double available = model->state().availableCustomerCredit;
        // Depends on the credit that the customer has, not on the part in use, so the box stays
        // when it is unchecked.
        credit->setVisible(available > zeroAmount);
        credit->setLine(texts.returnCreditAvailableLabel(
            AmountFormat::withSymbol(form.currencySymbol, available, SymbolGap::None)));
    });
    return section;
}

QWidget *makeNotesSection(EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *section = new QWidget;
    QVBoxLayout *rows = rowsIn(section);
    rows->addWidget(Label::groupHeading("Notes"));
    auto *notes = new TextArea(texts.createInvoiceNotesOptionalLabel());
    notes->setHint(texts.createInvoiceNotesHint());
    notes->setLimit(notesLimit);
    notes->setCounted();
    rows->addWidget(notes);
    FormBinding::text(
        notes, model, [](auto &form) -> auto & { return form.notes; });
    addLargerView(notes, texts.createInvoiceNotesTitle(), notesLimit, texts.createInvoiceNotesHint());
    return section;
}

QWidget *makeTaxSection(EditorModel *model) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *section = new QWidget;
    QVBoxLayout *rows = rowsIn(section);
    rows->addWidget(Label::groupHeading("Tax settings"));
    rows->addWidget(FormBinding::switchRow(
        texts.createInvoiceEnableTaxLabel(), model, [](auto &form) -> auto & { return form.taxEnabled; }));
    QWidget *rate = makeTaxRateSection(model);
    rows->addWidget(rate);
    // Hides the rate section as a whole; which of its parts are shown is settled inside
    // makeTaxRateSection(). The accounts below are outside of it and stay when tax is off.
    FormBinding::follow(rate, model, [=] { rate->setVisible(model->form().taxEnabled); });
    addAccounts(
        rows, texts.createInvoicePaymentUpiAccountLabel(), model, model->settings().upiEntries,
        [](auto &form) -> auto & { return form.selectedUpi; });
    addAccounts(
        rows, texts.createInvoiceBankAccountLabel(), model, model->settings().bankAccounts,
        [](auto &form) -> auto & { return form.selectedBankAccount; });
    return section;
}
