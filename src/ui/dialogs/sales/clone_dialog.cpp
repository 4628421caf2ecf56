#include "ui/dialogs/sales/clone_dialog.h"

#include "core/sales/stored_document.h"
#include "ui/widgets/overlays/choice_dialog.h"

namespace {

void askForType(QWidget *page, const Invoice &document,
                const std::function<void(const Invoice &, const QString &)> &onClone) {
    const AppLocalizations &texts = AppLocalizations::of();
    const auto as = [&](const char *type) { return [=] { onClone(document, type); }; };
    // Enter copies a quotation as a quotation.
    const bool isQuotation = document.type == DocumentType::quotation;
    const auto kind = [](bool isUsual) { return isUsual ? Button::Kind::Filled : Button::Kind::Outlined; };
    askToChoose(
        page, texts.dashboardDuplicateInvoiceTitle(),
        texts.dashboardDuplicateInvoiceBody(document.displayNumber(), document.customer.name),
        {{Button::Kind::Outlined, texts.commonCancelLabel()},
         {kind(isQuotation), texts.labelQuotation(), as(DocumentType::quotation), "request_quote"},
         {kind(!isQuotation), texts.labelInvoice(), as(DocumentType::invoice), "receipt_long"}});
}

} // namespace

void showCloneDialog(const PageWork &work, const Invoice &document,
                     const std::function<void(const Invoice &, const QString &)> &onClone) {
    work.read([document](Database &db) { return StoredDocument::require(db, document); },
              [page = work.page, onClone](const Invoice &stored) { askForType(page, stored, onClone); });
}
