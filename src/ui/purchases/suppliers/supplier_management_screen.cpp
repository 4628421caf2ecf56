/*
 * Shows suppliers page by page with the balance owed to each, and lets the user search, view,
 * edit, add, delete and restore them. The constructor sets up columns and row actions and then
 * loads. A load counts the matches, reads one page and looks up the balances in a database job,
 * after which the count pill is updated. Row actions work on copies of the row, and writing is
 * left to the shared supplier forms and trash functions.
 */
#include "ui/purchases/suppliers/supplier_management_screen.h"

#include "core/purchases/supplier_service.h"
#include "core/text/amount_format.h"
#include "ui/purchases/purchase_texts.h"
#include "ui/purchases/purchase_trash.h"
#include "ui/purchases/suppliers/supplier_forms.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/user_avatar.h"
#include "ui/widgets/overlays/dialog_frame.h"
#include "ui/widgets/pages/page_header.h"

namespace {

constexpr int searchPause = 400;
constexpr int actionsWidth = 136;
constexpr int viewWidth = 360;
constexpr int wideFrom = 600;

ListPageOptions options() {
    const AppLocalizations &texts = AppLocalizations::of();
    return {.title = texts.supplierMgmtTitle(),
            .line = texts.supplierMgmtSubtitle(),
            .failedTitle = texts.supplierMgmtLoadErrorMessage(QString()),
            .range = [](int, int,
                        int total) { return AppLocalizations::of().purchaseBillMgmtTotalCountLabel(total); },
            .wideFrom = wideFrom};
}

Mark avatarOf(const Supplier &supplier) {
    return Marks::circle(Marks::firstLetter(supplier.name), Tone::Grey, Height::small);
}

// Red means that money is still owed. A settled balance of 0 and an overpaid one, such as -50, are
// both green.
Tone toneOf(double balance) {
    return balance > 0 ? Tone::Red : Tone::Green;
}

TableCell nameCell(const SupplierRow &row) {
    return TableCell::named(row.supplier.name, row.supplier.businessName).after(avatarOf(row.supplier));
}

// Shows the copy held by the row without reading the database again, so it is as old as the last
// load.
void showSupplier(QWidget *page, const SupplierRow &row) {
    const AppLocalizations &texts = AppLocalizations::of();
    const Supplier &supplier = row.supplier;
    auto *dialog = new DialogFrame(page, supplier.name, viewWidth);
    dialog->setPicture(new MarkView(avatarOf(supplier)));
    dialog->setClosesOnPressBeside(true);
    // Leaves out details that are empty, so a supplier with just a name and a phone gets two
    // lines: phone and balance.
    const auto addLine = [dialog](const char *icon, const QString &text, Shade shade = {}) {
        if (text.isEmpty())
            return;
        Label *label = (new Label(text, Text::Body, Weight::Regular, shade))->wrapped();
        label->setTextInteractionFlags(Qt::TextSelectableByMouse);
        auto *line = new QHBoxLayout;
        line->setSpacing(Gap::controls);
        line->addWidget(new MarkView(Marks::icon(icon, &QvPalette::outline, IconSize::frame)), 0,
                        Qt::AlignTop);
        line->addWidget(label, 1);
        dialog->content()->addLayout(line);
    };
    addLine("business_center", supplier.businessName);
    addLine("phone", supplier.phone);
    addLine("email", supplier.email);
    addLine("receipt", supplier.gstin);
    addLine("location_on", supplier.address);
    addLine("notes", supplier.notes);
    addLine("account_balance_wallet", texts.supplierMgmtOutstandingLabel(AmountFormat::money(row.balance)),
            toneOf(row.balance));
    dialog->addButton(Button::Kind::Outlined, texts.actionClose());
    dialog->open();
}

} // namespace

SupplierManagementScreen::SupplierManagementScreen(const User &user)
    : ListPage(options()), m_user(user), m_total(new MarkView) {
    const AppLocalizations &texts = AppLocalizations::of();
    header()->addBesideTitle(m_total);
    addTrash([this] { showTrashDialog(); });
    addButton(Button::Kind::Filled, texts.supplierMgmtAddSupplierButton(), "add",
              [this] { showSupplierPanel(work(), {}); });
    addSearch(texts.supplierMgmtSearchHint(), searchPause);

    // Takes a pointer to a member, so one function serves both `phone` and `gstin`. A missing text
    // becomes a dash.
    const auto textOf = [](QString Supplier::*text) {
        return [text](const SupplierRow &row) { return Marks::textOrDash(row.supplier.*text); };
    };
    table()->setColumns(
        {{.title = texts.supplierMgmtColSupplier(), .share = 3, .cell = nameCell},
         {.title = texts.fieldPhoneLabel(), .share = 2, .cell = textOf(&Supplier::phone)},
         {.title = texts.supplierMgmtColGstin(), .share = 2, .cell = textOf(&Supplier::gstin)},
         {.title = texts.invoiceMgmtColOutstanding(),
          .share = 2,
          .cell =
              [](const SupplierRow &row) {
                  return TableCell(Marks::amount(AmountFormat::money(row.balance), toneOf(row.balance)));
              },
          .alignment = Qt::AlignRight}});
    table()->setActions(
        {.width = actionsWidth, .buttons = [this](const SupplierRow &row) { return actionsOf(row); }});
    // Called last, when the table has its columns and actions. The base constructor couldn't do
    // it, since a virtual call there doesn't reach this override.
    load();
}

// The lambdas copy `row`, since they run on a later click, when the page may have been loaded
// anew.
QList<RowAction> SupplierManagementScreen::actionsOf(const SupplierRow &row) {
    const AppLocalizations &texts = AppLocalizations::of();
    QList<RowAction> actions{
        {texts.actionView(), "visibility", [this, row] { showSupplier(this, row); }},
        {texts.actionEdit(), "edit", [this, row] { showSupplierPanel(work(), row.supplier); }}};
    // This just hides the button; `moveToTrash` checks the rights again in its database job.
    if (m_user.isAdmin())
        actions.append(
            {texts.actionDelete(), "delete", [this, row] { confirmSoftDelete(row.supplier); }, Tone::Red});
    return actions;
}

void SupplierManagementScreen::load() {
    // The search text is copied now, so the count and the rows use the same text even if the user
    // types on.
    loadPage(
        [search = searchText()](Database &db, const Paging &paging) {
            PageOfRows<SupplierRow> page{.total = SupplierService::getSupplierCount(db, search)};
            // Each supplier needs a balance lookup of its own: a page of 20 suppliers makes 22
            // service calls, for the count, the page and 20 balances.
            for (const Supplier &supplier :
                 SupplierService::getSuppliersPaginated(db, search, paging.pageSize, paging.offset()))
                page.rows.append({supplier, SupplierService::getOutstandingBalance(db, supplier.id)});
            return page;
        },
        [this](const PageOfRows<SupplierRow> &page) {
            // Counts the matches on all pages, so the number can shrink while a search is active.
            m_total->setMark(Marks::pill(QString::number(page.total), Tone::Grey));
        });
}

NoticeText SupplierManagementScreen::emptyText() const {
    const AppLocalizations &texts = AppLocalizations::of();
    return {"local_shipping", searchText().isEmpty() ? texts.supplierMgmtNoSuppliersYetMessage()
                                                     : texts.supplierMgmtNoSuppliersMatchMessage()};
}

void SupplierManagementScreen::confirmSoftDelete(const Supplier &supplier) {
    const AppLocalizations &texts = AppLocalizations::of();
    moveToTrash(work(), m_user, texts.supplierMgmtMoveToTrashBody(supplier.name),
                SupplierService::softDeleteSupplier, supplier.id, texts.supplierMgmtMovedToTrashMessage());
}

void SupplierManagementScreen::showTrashDialog() {
    // `read` is a plain function pointer, so its lambda can't capture anything.
    showPurchaseTrash(work(),
                      {.icon = "local_shipping",
                       .read =
                           [](Database &db) {
                               QList<TrashedRecord> records;
                               // The second line is the business name, or else the phone, or else
                               // a dash, which helps to tell suppliers with the same name apart.
                               for (const Supplier &supplier : SupplierService::getDeletedSuppliers(db))
                                   records.append({supplier.id, supplier.name,
                                                   supplier.businessName.isEmpty() ? orDash(supplier.phone)
                                                                                   : supplier.businessName});
                               return records;
                           },
                       .restore = SupplierService::restoreSupplier,
                       .restored = AppLocalizations::of().supplierMgmtRestoredMessage()});
}
