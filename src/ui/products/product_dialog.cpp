/*
 * Shows one product in a form that is either fixed for reading or open for editing. The form holds
 * this state, and `follow` derives the title, texts and buttons from it whenever the form reports
 * a change. The filled button goes through `proceed`, which first unlocks a fixed form and
 * otherwise saves it.
 */
#include "ui/products/product_dialog.h"

#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/dialogs/products/product_marks.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/typed_field.h"
#include "ui/widgets/overlays/app_error.h"

namespace {

constexpr int dialogWidth = 680;

} // namespace

ProductDialog::ProductDialog(QWidget *page, const DetailedProduct &product, Mode mode,
                             std::function<void()> remove)
    : DialogFrame(page, {}, dialogWidth),
      m_form(new ProductForm({.stored = product})),
      m_line(Label::muted({})),
      m_kind(new MarkView(Marks::productKind(product.product.type))) {
    const AppLocalizations &texts = AppLocalizations::of();
    addToTitle(m_kind);
    addToTitle(kindChoiceFor(m_form));
    content()->addWidget(m_line);
    content()->addWidget(m_form);
    closeOnPressBesideUntilTyped(this);
    // An empty function means that deleting isn't offered. When it is, the dialog closes before
    // `remove` runs, so a question asked there doesn't appear over it.
    if (remove) {
        Button *button = addFirstButton(texts.productMgmtDeleteProductButton(), [this, remove] {
            close();
            remove();
        });
        button->setIcon("delete");
        button->setTone(Tone::Red);
    }
    m_leave = addButton(Button::Kind::Outlined, texts.actionClose());
    m_proceed = addButton(Button::Kind::Filled, texts.actionEdit(), [this] { proceed(); });
    setSubmitFields({m_proceed});
    connect(m_form, &ProductForm::changed, this, &ProductDialog::follow);
    // Closing doesn't stop a save in progress, so listeners are told here to read the product
    // again.
    connect(this, &Overlay::closed, this, [this] {
        if (m_form->isSaving())
            Q_EMIT changed();
    });
    // Comes after `follow` is connected, because the title is set only there and the change
    // reported by the form has to reach it.
    m_form->setFixed(mode == Mode::View);
}

void ProductDialog::follow() {
    const AppLocalizations &texts = AppLocalizations::of();
    const bool reads = m_form->isFixed();
    setTitle(reads ? texts.productMgmtViewProductTitle() : texts.productMgmtEditProductTitle());
    m_line->setText(reads ? texts.productMgmtProductDetailsSubtitle()
                          : texts.productMgmtUpdateProductDetailsSubtitle());
    // The mark shows the kind that was passed to the constructor, so it is visible only while
    // reading, when the kind can't be changed.
    m_kind->setVisible(reads && m_form->showTypeToggle());
    m_leave->setText(reads ? texts.actionClose() : texts.actionCancel());
    m_proceed->setText(reads ? texts.actionEdit() : texts.productMgmtSaveChangesButton());
    m_proceed->setIcon(reads ? "edit" : "save");
    m_proceed->setBusy(m_form->isSaving());
    // During a save the enabled state is left alone and only the busy state applies. Afterwards, a
    // failed form disables the button.
    if (!m_form->isSaving())
        m_proceed->setEnabled(!m_form->hasFailed());
}

// In a dialog opened for viewing, the first press only unlocks the form and moves the focus there;
// the next one saves. The dialog closes only in the callback of the save, after `changed` has been
// emitted.
void ProductDialog::proceed() {
    if (m_form->isFixed()) {
        m_form->setFixed(false);
        return m_form->setFocus();
    }
    m_form->submit([this](const Product &) {
        AppError::showSuccess(asker(), AppLocalizations::of().productMgmtUpdatedMessage());
        Q_EMIT changed();
        close();
    });
}
