/*
 * Lists purchase bills page by page, with search, sorting, a payment filter, row actions and a
 * trash. What to show is gathered in `m_query`, and `load()` copies it into a job that returns the
 * rows, their total count and the currency symbol. Viewing, editing and paying first read the bill
 * again through `withFresh()`, since the row may be out of date. On a narrow page some columns are
 * hidden and the bill cell takes over the supplier and date.
 */
#include "ui/purchases/bills/purchase_bill_list_view.h"

#include "core/company/settings_service.h"
#include "core/purchases/purchase_bill_service.h"
#include "core/text/formatters.h"
#include "ui/dialogs/sales/payment_pill.h"
#include "ui/purchases/bills/bill_dialogs.h"
#include "ui/purchases/purchase_texts.h"
#include "ui/purchases/purchase_trash.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/overlays/dialog_frame.h"

namespace {

using Texts = AppLocalizations;

constexpr int wideFrom = 900;
constexpr int searchPause = 400;
constexpr int filterWidth = 420;
constexpr int buttonsWidth = 180;
constexpr int menuWidth = 48;

struct SortOption {
    const char *orderBy;
    bool ascending;
    const char *icon;
    QString (Texts::*label)() const;
};

// The sort dialog gets its entries in this order, and `load()` uses the chosen index to find the
// option here, so the two must stay aligned. `orderBy` goes into the query as it stands.
const SortOption sortOptions[] = {
    {"bill_date", false, "calendar_today", &Texts::purchaseBillMgmtSortDateNewest<>},
    {"bill_date", true, "calendar_today", &Texts::purchaseBillMgmtSortDateOldest<>},
    {"supplier_name", true, "sort_by_alpha", &Texts::purchaseBillMgmtSortSupplierAZ<>},
    {"supplier_name", false, "sort_by_alpha", &Texts::purchaseBillMgmtSortSupplierZA<>},
    {"total_amount", false, "trending_down", &Texts::purchaseBillMgmtSortAmountHighest<>},
    {"total_amount", true, "trending_up", &Texts::purchaseBillMgmtSortAmountLowest<>}};

// What one loading job brings back. The symbol travels with the rows, so a changed currency shows
// after the next load.
struct FoundBills {
    QList<PurchaseBill> rows;
    int total;
    QString symbol;
};

ListPageOptions options() {
    return {.title = Texts::of().purchaseBillMgmtTitle(),
            .failedTitle = Texts::of().purchaseBillMgmtLoadErrorMessage(QString()),
            .range = [](int, int, int total) { return Texts::of().purchaseBillMgmtTotalBillsLabel(total); },
            .wideFrom = wideFrom};
}

bool isPaid(const PurchaseBill &bill) {
    return bill.paymentStatus() == PaymentStatus::paid;
}

// A draft is marked as such whatever its payment status is, as it can't be paid from this list.
TableCell statusCell(const PurchaseBill &bill) {
    return bill.isDraft ? Marks::pill(Texts::of().quotationStatusDraft(), Tone::Amber)
                        : paymentPill(bill.paymentStatus());
}

// Titles join number and supplier: bill 17 from Acme reads "#17 — Acme".
QList<TrashedRecord> readTrash(Database &db) {
    QList<TrashedRecord> records;
    for (const PurchaseBill &bill : PurchaseBillService::getDeletedPurchaseBills(db))
        records.append({bill.id, '#' + numberOrId(bill) + " — " + supplierOrUnknown(bill),
                        AppFormatters::formatShortDate(bill.billDate)});
    return records;
}

} // namespace

PurchaseBillListView::PurchaseBillListView(const User &user,
                                           std::function<void(const std::optional<PurchaseBill> &)> openForm)
    : ListPage(options()), m_user(user), m_openForm(std::move(openForm)) {
    const Texts &texts = Texts::of();
    addTrash([this] { showTrashDialog(); });
    addButton(Button::Kind::Filled, texts.purchaseBillMgmtNewBillButton(), "add",
              [this] { m_openForm(std::nullopt); });
    addSearch(texts.purchaseBillMgmtSearchHint(), searchPause);
    m_filter = addButton(Button::Kind::Outlined, texts.invoiceMgmtFilterLabel(), "filter_list",
                         [this] { showFilterDialog(); });
    QList<ListEntry> orders;
    for (const SortOption &option : sortOptions)
        orders.append({.text = (texts.*option.label)(), .icon = option.icon});
    addSortDialog(orders);
    table()->setColumns(columns());
    // Called here once, because the row actions are set nowhere else.
    wideChanged();
    load();
}

QList<TableColumn<PurchaseBill>> PurchaseBillListView::columns() {
    const Texts &texts = Texts::of();
    const auto wide = [this] { return isWide(); };
    const auto billCell = [this](const PurchaseBill &bill) {
        // A bill's own number appears as it is. Without one, the cell shows '#' and the text from
        // `numberOrId()`.
        TableCell cell(Marks::text(bill.billNumber.value_or('#' + numberOrId(bill)), {}, Weight::Bold));

        // The supplier and date columns are hidden on a narrow page, so a second line replaces
        // them. The date is marked as uncut, which leaves the supplier's name to be shortened.
        if (!isWide())
            cell.lines.append(
                {Marks::smallText(orDash(bill.supplierName)),
                 Marks::smallText(" ·  " + AppFormatters::formatShortDate(bill.billDate)).uncut()});
        return cell;
    };
    // Drafts and paid bills show a dash instead of an amount. Amber marks a partly paid bill, red
    // the remaining ones.
    const auto balanceCell = [this](const PurchaseBill &bill) -> TableCell {
        if (bill.isDraft || isPaid(bill))
            return Marks::textOrDash({});
        return Marks::amount(AmountFormat::withSymbol(m_symbol, bill.balance()),
                             bill.paymentStatus() == PaymentStatus::partial ? Tone::Amber : Tone::Red,
                             Weight::Regular);
    };
    return {{.title = "#",
             .width = 48,
             .cell = [this](const PurchaseBill &,
                            int row) { return TableCell(Marks::box(QString::number(rowNumber(row)))); },
             .alignment = Qt::AlignHCenter},
            {.title = texts.purchaseBillMgmtColBill(), .share = 2, .cell = billCell},
            {.title = texts.supplierMgmtColSupplier(),
             .share = 3,
             .cell = [](const PurchaseBill &bill) { return Marks::textOrDash(bill.supplierName); },
             .shown = wide},
            {.title = texts.invoiceMgmtColDate(),
             .width = 100,
             .cell =
                 [](const PurchaseBill &bill) {
                     return TableCell(Marks::text(AppFormatters::formatShortDate(bill.billDate)).uncut());
                 },
             .shown = wide},
            {.title = texts.fieldTotalLabel(),
             .share = 1,
             .cell =
                 [this](const PurchaseBill &bill) {
                     return TableCell(Marks::amount(AmountFormat::withSymbol(m_symbol, bill.total())));
                 },
             .alignment = Qt::AlignRight},
            {.title = texts.invoiceMgmtColStatus(),
             .width = 76,
             .cell = statusCell,
             .alignment = Qt::AlignHCenter},
            {.title = texts.purchaseBillMgmtColBalance(),
             .share = 1,
             .cell = balanceCell,
             .alignment = Qt::AlignRight,
             .shown = wide}};
}

// The same actions appear as buttons on a wide page and in a menu on a narrow one, where they take
// a column of 48 instead of 180.
void PurchaseBillListView::wideChanged() {
    const auto actions = [this](const PurchaseBill &bill) { return actionsOf(bill); };
    if (isWide())
        table()->setActions({.width = buttonsWidth, .buttons = actions});
    else
        table()->setActions({.width = menuWidth, .menu = actions});
}

// The payment entry must be the last one until its run and tone are set, because both are set
// through `last()`. Actions added to the end belong after that. A draft keeps the payment entry,
// but with nothing to run.
QList<RowAction> PurchaseBillListView::actionsOf(const PurchaseBill &bill) {
    const Texts &texts = Texts::of();
    const auto fresh = [this, bill](std::function<void(const PurchaseBill &)> goOn) {
        return [this, bill, goOn] { withFresh(bill, goOn); };
    };
    // The dialog may stay open for a while, so its callback reads the bill once more before the
    // form opens.
    const auto view = [this](const PurchaseBill &stored) {
        showBillDetailDialog(work(), stored, m_symbol, [this, stored] { withFresh(stored, m_openForm); });
    };
    QList<RowAction> actions{{texts.actionView(), "visibility", fresh(view)},
                             {texts.actionEdit(), "edit", fresh(m_openForm)},
                             {texts.actionApplyPayment(), "payments", {}}};
    if (!bill.isDraft)
        actions.last().run = fresh([this](const PurchaseBill &stored) { pay(stored); });
    if (isPaid(bill))
        actions.last().tone = Tone::Green;
    const auto trash = [this, bill, &texts] {
        moveToTrash(work(), m_user, texts.purchaseBillMgmtMoveToTrashBody(numberOrId(bill)),
                    PurchaseBillService::softDeletePurchaseBill, bill.id,
                    texts.purchaseBillMgmtMovedToTrashMessage());
    };
    // Just administrators are offered this. It needs no fresh copy of the bill, as the service
    // gets its id.
    if (m_user.isAdmin())
        actions.append({isWide() ? texts.actionDelete() : texts.invoiceMgmtMoveToTrashTitle(), "delete",
                        trash, Tone::Red});
    return actions;
}

// Goes on with the stored bill rather than the row's copy, which can be older. If no bill with
// that id is found, the copy is used after all, so `goOn` gets a bill in either case.
void PurchaseBillListView::withFresh(const PurchaseBill &bill,
                                     std::function<void(const PurchaseBill &)> goOn) {
    work().read(
        [bill](Database &db) { return PurchaseBillService::getPurchaseBillById(db, bill.id).value_or(bill); },
        std::move(goOn));
}

// Called with a freshly read bill. If the rest was paid after the list was loaded, the balance is
// 0, and the user gets a note instead of the dialog.
void PurchaseBillListView::pay(const PurchaseBill &bill) {
    if (bill.balance() > 0)
        showSupplierPaymentDialog(work(), bill, m_symbol);
    else
        AppError::show(this, Texts::of().purchaseBillMgmtAlreadyFullyPaidMessage(), {.isError = false});
}

// The filter isn't read here, since its dialog writes `m_query.tab` itself. The job gets a copy of
// the query, so later changes to `m_query` don't affect a load under way.
void PurchaseBillListView::load() {
    m_query.search = searchText();
    m_query.orderBy = sortOptions[chosenOrder()].orderBy;
    m_query.ascending = sortOptions[chosenOrder()].ascending;
    loadPage(
        [asked = m_query](Database &db, const Paging &paging) {
            ListQuery query = asked;
            query.limit = paging.pageSize;
            query.offset = paging.offset();
            // The count gets the same query as the rows, so that the total belongs to the same
            // search and filter.
            return FoundBills{PurchaseBillService::getPurchaseBillsPaginated(db, query),
                              PurchaseBillService::getPurchaseBillCount(db, query),
                              SettingsService::getCurrency(db).symbol};
        },
        [this](const FoundBills &found) { m_symbol = found.symbol; });
}

NoticeText PurchaseBillListView::emptyText() const {
    const Texts &texts = Texts::of();
    // With a search or filter, the advice is to adjust it, otherwise to create a first bill. This
    // goes by the query last loaded, not by text typed since.
    const bool narrowed = !m_query.search.isEmpty() || m_query.tab != "all";
    return {"receipt_long", texts.purchaseBillMgmtNoBillsFoundTitle(),
            narrowed ? texts.purchaseBillMgmtTryAdjustingMessage()
                     : texts.purchaseBillMgmtCreateFirstMessage()};
}

void PurchaseBillListView::showFilterDialog() {
    const Texts &texts = Texts::of();
    auto *chips = new ChipRow({{texts.invoiceMgmtStatusAllLabel(), "all"},
                               {texts.paymentStatusPaid(), "paid"},
                               {texts.paymentStatusPartial(), "partial"},
                               {texts.paymentStatusUnpaid(), "unpaid"},
                               {texts.quotationStatusDraft(), "draft"}});
    // Starts from the filter in use. Choosing or resetting changes just the chips until the user
    // applies them, and cancelling leaves `m_query` as it was.
    chips->setValue(m_query.tab);
    auto *dialog = new DialogFrame(this, texts.purchaseBillMgmtFilterTitle(), filterWidth);
    dialog->content()->addWidget(Label::groupHeading(texts.purchaseBillMgmtPaymentStatusLabel()));
    dialog->content()->addWidget(chips);
    dialog->addFirstButton(texts.actionReset(), [chips] { chips->setValue("all"); });
    dialog->addButton(Button::Kind::Outlined, texts.actionCancel());
    dialog->addButton(Button::Kind::Filled, texts.actionApply(), [this, dialog, chips] {
        m_query.tab = chips->valueAs<QString>();
        m_filter->setCount(m_query.tab == "all" ? 0 : 1);
        dialog->close();
        // Starts again at the first page, since the new result may have too few bills to reach the
        // current one.
        loadFirstPage();
    });
    dialog->open();
}

// The trash dialog gets its work as functions: `readTrash` lists the deleted bills, and the
// service restores one.
void PurchaseBillListView::showTrashDialog() {
    showPurchaseTrash(work(), {"receipt_long", readTrash, PurchaseBillService::restorePurchaseBill,
                               Texts::of().purchaseBillMgmtRestoredMessage()});
}
