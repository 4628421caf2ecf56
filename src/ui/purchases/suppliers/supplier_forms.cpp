/*
 * Builds two supplier forms, a full side panel and a short dialog, and stores what is typed
 * through one shared save path. That path validates, then inserts or updates in a database job,
 * and afterwards closes the dialog and hands the stored supplier to a callback. An empty id leads
 * to an insert; otherwise the record first shown must still match a stored one.
 */
#include "ui/purchases/suppliers/supplier_forms.h"

#include "core/purchases/supplier_service.h"
#include "core/text/app_localizations.h"
#include "core/text/phone_numbers.h"
#include "ui/widgets/fields/form.h"
#include "ui/widgets/fields/typed_field.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/overlays/side_panel.h"

namespace {

constexpr int dialogWidth = 380;

/// Adds the form and its buttons. The dialog stays open until the supplier is stored. `saved` is called even
/// if the page is gone by then.
Button *fill(DialogFrame *dialog, const PageWork &work, Form<Supplier> *form, const Supplier &former,
             const QString &saveText, std::function<void(const Supplier &)> saved) {
    form->setValues(former);
    dialog->content()->addWidget(form);
    closeOnPressBesideUntilTyped(dialog);

    return dialog->addSaveButtons(*work.guard, saveText, [=] {
        if (!form->validate())
            return;
        // The id has no field, so `values` must start from `former` to carry it over. The job is
        // mutable because it gives a new supplier its id.
        work.outlasting().write(
            [former, supplier = form->values(former)](Database &db) mutable {
                if (supplier.id.isEmpty()) {
                    supplier.id = newId();
                    SupplierService::insertSupplier(db, supplier);
                } else {
                    // Compares the whole record as it was when the form opened. If, say, the phone
                    // was changed elsewhere meanwhile, nothing matches, and the throw keeps the
                    // update from overwriting that change.
                    if (!SupplierService::getAllSuppliers(db).contains(former))
                        throw Refusal(AppLocalizations::of().refusalSupplierChanged());
                    SupplierService::updateSupplier(db, supplier);
                }
                // Returned with its new id, which `former` lacks.
                return supplier;
            },
            [saved, open = QPointer(dialog)](const Supplier &stored) {
                // The dialog may have been closed and deleted during the write.
                if (open)
                    open->close();
                saved(stored);
            },
            [](const QString &reason) {
                return AppLocalizations::of().supplierMgmtSaveErrorMessage(reason);
            });
    });
}

} // namespace

void showSupplierPanel(const PageWork &work, const Supplier &supplier) {
    const AppLocalizations &texts = AppLocalizations::of();
    const bool adding = supplier.id.isEmpty();
    auto *form = new Form<Supplier>(
        {{&Supplier::name,
          {.label = texts.fieldNameLabel(), .icon = "person", .rule = {50}, .required = true}},
         {&Supplier::businessName,
          {.label = texts.fieldBusinessNameLabel(), .icon = "business_center", .rule = {100}}},
         {&Supplier::phone,
          {.label = texts.fieldPhoneLabel(), .icon = "phone", .check = PhoneNumbers::problemOf}},
         {&Supplier::email, {.label = texts.fieldEmailLabel(), .icon = "email", .rule = {100}}},
         {&Supplier::gstin,
          {.label = texts.supplierMgmtTaxVatNumberLabel(), .icon = "receipt", .rule = {50}}},
         {&Supplier::address,
          {.label = texts.fieldAddressLabel(), .icon = "location_on", .rule = {150}, .lines = 3}},
         {&Supplier::notes,
          {.label = texts.createInvoiceNotesOptionalLabel(), .icon = "notes", .rule = {200}, .lines = 3}}});
    auto *panel =
        new SidePanel(work.page, adding ? texts.supplierMgmtAddNewTitle() : texts.supplierMgmtEditTitle());
    const QString message = adding ? texts.supplierMgmtAddedMessage() : texts.supplierMgmtUpdatedMessage();
    // `fill` returns the save button, which gets its icon here. The message goes to the window
    // rather than the page, since the page may be gone once the supplier is stored.
    fill(panel, work, form, supplier,
         adding ? texts.supplierMgmtAddSupplierButton() : texts.supplierMgmtSaveChangesButton(),
         [top = work.page->window(), message](const Supplier &) { AppError::showSuccess(top, message); })
        ->setIcon(adding ? "add" : "check");
    panel->open();
}

void showAddSupplierDialog(const PageWork &work, std::function<void(const Supplier &)> added) {
    const AppLocalizations &texts = AppLocalizations::of();
    // An empty result means that there is no problem, so just an empty name is refused.
    const auto nameIssue = [&texts](const QString &name) {
        return name.isEmpty() ? texts.purchaseBillMgmtEnterNameMessage() : QString();
    };
    auto *form = new Form<Supplier>(
        {{&Supplier::name, {.label = texts.fieldNameLabel(), .check = nameIssue}},
         {&Supplier::businessName, {.label = texts.fieldBusinessNameLabel()}},
         {&Supplier::phone, {.label = texts.fieldPhoneLabel(), .check = PhoneNumbers::problemOf}}});
    auto *dialog = new DialogFrame(work.page, texts.supplierMgmtAddSupplierButton(), dialogWidth);
    // An empty supplier has no id, so `fill` inserts it.
    fill(dialog, work, form, {}, texts.actionAdd(),
         [page = QPointer(work.page), added](const Supplier &supplier) {
             // The supplier stays stored even if the page is gone, but `added` is skipped then.
             if (page)
                 added(supplier);
         });
    dialog->open();
}
