/*
 * Puts a product form into a dialog and keeps the dialog's title, Save button and kind choice in
 * step with it. The form announces each change through one signal, `changed`, and the listeners
 * here read its state anew. Saving goes the other way: the button calls submit, and `created`
 * comes back once the product is stored.
 */
#include "ui/dialogs/products/new_product_dialog.h"

#include "core/records/product_type.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/overlays/dialog_frame.h"

void showNewProductDialog(QWidget *context, const ProductFormOptions &options,
                          std::function<void(const Product &)> created) {
    auto *dialog = new DialogFrame(context, {}, 528);
    auto *form = new ProductForm(options);
    addNewProductForm(dialog, form, [=](const Product &product) {
        dialog->close();
        created(product);
    });
    dialog->open();
    // The form passes the focus on to its name field.
    form->setFocus();
}

void addNewProductForm(DialogFrame *dialog, ProductForm *form, std::function<void(const Product &)> created) {
    const AppLocalizations &texts = AppLocalizations::of();
    dialog->content()->addWidget(form);
    dialog->setSubmitFields(form->submitFields());
    dialog->addToTitle(kindChoiceFor(form));
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *save = dialog->addButton(Button::Kind::Filled, texts.productMgmtSaveProductButton(),
                                     [=] { form->submit(created); });
    save->setIcon("save");

    // Runs on every `changed`, so it must cope with being called when nothing relevant is
    // different.
    const auto follow = [=, &texts] {
        dialog->setTitle(texts.productMgmtAddNewItemTitle(
            form->itemType() == ProductType::service ? texts.labelService() : texts.labelProduct()));
        save->setBusy(form->isSaving());
        // While saving, the enabled state is left to setBusy. Afterwards Save is available unless
        // the form has failed.
        if (!form->isSaving())
            save->setEnabled(!form->hasFailed());
    };
    QObject::connect(form, &ProductForm::changed, dialog, follow);
    // The signals sent by the form's constructor came before this connection, so the first state
    // is fetched by hand.
    follow();
}

Segments *kindChoiceFor(ProductForm *form) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *kinds = new Segments(texts.productColumnsProductServiceTypeLabel(),
                               {{texts.labelProduct(), ProductType::product, "inventory_2"},
                                {texts.labelService(), ProductType::service, "design_services"}});
    // Stays hidden until the form next reports a change, which avoids showing a choice that the
    // settings may not offer.
    kinds->hide();
    QObject::connect(kinds, &Segments::chosen, form,
                     [form](const QVariant &value) { form->setItemType(value.toString()); });
    // A choice made here also returns this way: setItemType emits `changed`, so the form remains
    // the one place that holds the kind.
    QObject::connect(form, &ProductForm::changed, kinds, [=] {
        kinds->setVisible(form->showTypeToggle() && !form->isFixed());
        kinds->setValue(form->itemType());
    });
    return kinds;
}
