#include "ui/dialogs/products/new_product_dialog.h"

#include "ui/widgets/controls/segments.h"
#include "ui/widgets/overlays/dialog_frame.h"

void showNewProductDialog(QWidget *context, const ProductFormOptions &options,
                          std::function<void(const Product &)> created) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *dialog = new DialogFrame(context, texts.productMgmtAddNewItemTitle(texts.labelProduct()), 528);
    auto *form = new ProductForm(options);
    dialog->content()->addWidget(form);
    dialog->setSubmitFields(form->submitFields());
    auto *type = new Segments(texts.productColumnsProductServiceTypeLabel(),
                              {{texts.labelProduct(), "product", "inventory_2"},
                               {texts.labelService(), "service", "design_services"}});
    dialog->addToTitle(type);
    QObject::connect(type, &Segments::chosen, form,
                     [form](const QVariant &value) { form->setItemType(value.toString()); });

    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    Button *save = dialog->addButton(Button::Kind::Filled, texts.productMgmtSaveProductButton(), [=] {
        form->submit([=](const Product &product) {
            dialog->close();
            created(product);
        });
    });
    save->setIcon("save");

    const auto follow = [=] {
        const AppLocalizations &texts = AppLocalizations::of();
        dialog->setTitle(texts.productMgmtAddNewItemTitle(
            form->itemType() == "service" ? texts.labelService() : texts.labelProduct()));
        type->setVisible(form->showTypeToggle());
        type->setValue(form->itemType());
        save->setBusy(form->isSaving());
        if (!form->isSaving())
            save->setEnabled(!form->hasFailed());
    };
    QObject::connect(form, &ProductForm::changed, dialog, follow);
    follow();
    dialog->open();
    form->setFocus();
}
