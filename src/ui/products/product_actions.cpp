/*
 * Opens the panel and dialog for products and deletes products, with database work going through
 * PageWork. Reads, saves and confirmations finish in callbacks, which may run after the function
 * that started them has returned, so the lambdas copy the work, ids and records they need. Both
 * ways of deleting ask for confirmation first and check the administrator right inside the
 * database job.
 */
#include "ui/products/product_actions.h"

#include "core/accounts/user_administration.h"
#include "core/products/product_edit.h"
#include "core/products/product_service.h"
#include "core/text/app_localizations.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"
#include "ui/widgets/fields/typed_field.h"
#include "ui/widgets/overlays/side_panel.h"

// The callbacks keep a reference to `addsAnother`, so the caller's variable must outlive the
// panel.
void openAddProductPanel(const PageWork &work, bool &addsAnother) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *panel = new SidePanel(work.page, {});
    auto *form = new ProductForm({});
    panel->content()->addWidget(Label::muted(texts.productMgmtEnterProductDetailsSubtitle()));
    // The choice is read when the save is done, not when it starts, so ticking the box in the
    // meantime still counts. The list is reloaded in either case.
    addNewProductForm(panel, form, [=, &addsAnother, &texts](const Product &) {
        AppError::showSuccess(work.page, texts.productMgmtAddedMessage());
        work.reload();
        if (addsAnother)
            form->reset();
        else
            panel->close();
    });
    auto *another = new CheckBox(texts.customerMgmtAddAnotherLabel(), {}, addsAnother);
    QObject::connect(another, &QCheckBox::toggled, work.page, [&addsAnother](bool on) { addsAnother = on; });
    panel->addAboveButtons(another);
    // If the panel is closed while it saves, the product is stored all the same.
    QObject::connect(panel, &Overlay::closed, form, [work, form] {
        // The form is the context object of this connection, so the connection ends with the form
        // and isSaving isn't called on a deleted one.
        if (form->isSaving())
            work.reload();
    });
    closeOnPressBesideUntilTyped(panel);
    panel->open();
    form->setFocus();
}

// The dialog is created only in the callback of the read, so it shows the stored product rather
// than the list's possibly older copy. `closed` is called without a test for emptiness, so pass a
// real function.
void openProduct(const PageWork &work, const User &user, const QString &id, ProductDialog::Mode mode,
                 std::function<void()> closed) {
    const auto read = [id](Database &db) { return ProductService::requireProduct(db, id); };
    work.read(read, [=](const DetailedProduct &stored) {
        // Stays empty for users who aren't administrators, and ProductDialog then leaves out its
        // delete button.
        std::function<void()> remove;
        if (user.isAdmin())
            remove = [=] { deleteProduct(work, user, stored.product); };
        auto *dialog = new ProductDialog(work.page, stored, mode, remove);
        QObject::connect(dialog, &ProductDialog::changed, work.page, work.reload);
        QObject::connect(dialog, &Overlay::closed, work.page, closed);
        dialog->open();
    });
}

void deleteProduct(const PageWork &work, const User &user, const Product &product) {
    const AppLocalizations &texts = AppLocalizations::of();
    const auto remove = [id = product.id, userId = user.id](Database &db) {
        // This check comes before the deletion in the same job. The isAdmin test in openProduct
        // only decides whether the button is offered.
        UserAdministration::requireAdmin(db, userId);
        ProductService::deleteProduct(db, id);
    };
    AppError::confirm(work.page,
                      {.title = texts.customerMgmtConfirmDeleteTitle(),
                       .message = texts.customerMgmtDeleteConfirmBody(product.name),
                       .confirmLabel = texts.actionDelete()},
                      [=, &texts] { work.writeAndSay(remove, texts.productMgmtDeletedMessage()); });
}

void deleteAllProducts(const PageWork &work, const User &user) {
    const AppLocalizations &texts = AppLocalizations::of();
    // Prepared first, but it runs only once the question below is confirmed. It captures the
    // user's id instead of the reference to the user, which may be gone by then.
    const auto remove = [work, userId = user.id, &texts] {
        work.writeAndSay(
            [userId](Database &db) {
                UserAdministration::requireAdmin(db, userId);
                ProductService::deleteAllProducts(db);
            },
            texts.productMgmtAllDeletedMessage(),
            [](const QString &reason) {
                return AppLocalizations::of().productMgmtDeleteAllErrorMessage(reason);
            });
    };
    // The count serves two purposes: with 0 there is nothing to confirm and a message is enough,
    // otherwise it tells the user how many products are at stake. It isn't passed on to the
    // deletion.
    work.read(&ProductService::getTotalProductCount, [work, remove, &texts](int count) {
        if (count == 0)
            return AppError::showSuccess(work.page, texts.productMgmtNoProductsToDeleteMessage());
        AppError::confirm(work.page,
                          {.title = texts.productMgmtDeleteAllTitle(),
                           .message = texts.productMgmtDeleteAllBody(count),
                           .confirmLabel = texts.customerMgmtDeleteAllButton()},
                          remove);
    });
}
