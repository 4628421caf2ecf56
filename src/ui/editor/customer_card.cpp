/*
 * Builds the card's two rows of text fields, each bound to one member of the form's customer. The
 * bindings carry the text between field and model, so the card keeps no data of its own. At the
 * end the card's content is handed to the lock for credit notes.
 */
#include "ui/editor/customer_card.h"

#include "ui/editor/credit_note_lock.h"
#include "ui/editor/form_binding.h"
#include "ui/widgets/flow_layout.h"
#include "ui/widgets/long_text_dialog.h"

namespace {

constexpr int leastFieldWidth = 160;

/// One row, or more where the card is narrow.
void addRow(QVBoxLayout *rows, const QList<QWidget *> &fields) {
    auto *row = new FlowLayout;
    // The number of fields is the number of columns asked for, so the second row asks for three
    // with the tax number and for two without it.
    row->setColumns(leastFieldWidth, int(fields.size()));
    for (QWidget *field : fields)
        row->addWidget(field);
    rows->addLayout(row);
}

} // namespace

CustomerCard::CustomerCard(EditorModel *model) : FoldingCard("Customer details") {
    const AppLocalizations &texts = AppLocalizations::of();
    // The pointer to member picks the customer's detail. The accessor is generic and returns a
    // reference, so one lambda serves for reading and for writing the form.
    const auto field = [model](const QString &label, QString Customer::*detail) {
        auto *made = new TextField(label);
        FormBinding::text(
            made, model, [detail](auto &form) -> auto & { return form.customer.*detail; });
        return made;
    };
    addRow(body(), {field(texts.fieldCustomerNameRequiredLabel(), &Customer::name),
                    field(texts.fieldBusinessNameLabel(), &Customer::businessName),
                    field(texts.fieldPhoneLabel(), &Customer::phone)});

    QList<QWidget *> second;
    if (model->settings().showGstFields)
        second.append(field(texts.fieldGstinVatLabel(), &Customer::gstin));
    second.append(field(texts.fieldEmailLabel(), &Customer::email));
    TextField *address = field(texts.fieldAddressLabel(), &Customer::address);
    // The dialog starts with the text of the moment it is opened. Its result goes through
    // setText() of the field, not directly into the model.
    address->addButton("open_in_full", texts.tooltipEditInLargerView(),
                       [address, label = texts.fieldAddressLabel()] {
                           auto *dialog = new LongTextDialog(address, label, address->text());
                           connect(dialog, &LongTextDialog::saved, address, &TextField::setText);
                           dialog->open();
                       });
    second.append(address);
    addRow(body(), second);
    lockByCreditNote(body()->parentWidget(), model);
}
