/*
 * Builds the compact cards that the classic, bento and simple layouts are made of. Most are a call
 * to listCard() with a list and two functions for the cells; recent documents and quick actions
 * set up tables of their own. The cards are filled through Dashboard::follow() and keep references
 * into the Dashboard, so it must outlive them, and new data must be assigned into the same object,
 * as DashboardHome does.
 */
#include "core/records/labels.h"
#include "core/text/numbers.h"
#include "ui/dashboard/dashboard_actions.h"
#include "ui/dashboard/dashboard_cards.h"
#include "ui/dialogs/sales/payment_pill.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/user_avatar.h"
#include "ui/widgets/lists/table.h"

namespace {

using Texts = AppLocalizations;
using enum RowCommand;

// Limits the rows only; the count in the heading still covers the entries left out.
constexpr int entriesShown = 5;
constexpr int menuWidth = 40;

struct Heading {
    Tone tone;
    QString icon;
    QString title;
};

/// `end` is placed at the right end of the heading.
SectionCard *cardWith(const Heading &heading, TableView *table, QWidget *end = nullptr) {
    // The card has no padding, so that the table can use its full width. The heading therefore
    // brings its own margins.
    auto *row = new QHBoxLayout;
    row->setContentsMargins(Gap::controls, Gap::controls, Gap::controls, Gap::tight);
    row->setSpacing(Gap::controls);
    row->addWidget(new MarkView(Marks::iconSquare(heading.icon, heading.tone)));
    // The title takes the free width and is cut if it is too long, which keeps `end` in view.
    row->addWidget((new Label(heading.title, Text::Control, Weight::Bold))->elided(), 1);
    if (end)
        row->addWidget(end);
    auto *card = SectionCard::withoutPadding();
    card->content()->addLayout(row);
    card->content()->addWidget(table);
    // The title is a separate label, so without this a screen reader couldn't tell which list the
    // table holds.
    table->setAccessibleName(heading.title);
    return card;
}

/// The first entries of a list, each with its name and a detail. Red and amber lists show a count: `all`, if
/// `list` doesn't hold every entry.
template <class Row>
QWidget *listCard(Dashboard &dashboard, const Heading &heading, const QList<Row> &list,
                  std::type_identity_t<CellMaker<Row>> name, std::type_identity_t<CellMaker<Row>> about,
                  const TableActions<Row> &actions = {}, const int *all = nullptr) {
    // The type_identity_t in the parameters keeps the cell functions out of deducing Row, so plain
    // lambdas can be passed for them.
    auto *table = new Table<Row>(TableView::Header::None);
    table->setColumns(
        {{.share = 1, .cell = name}, {.width = 64, .cell = about, .alignment = Qt::AlignRight}});
    table->setActions(actions);
    // Null for the other tones, for which the heading ends with the title.
    auto *count = heading.tone == Tone::Red || heading.tone == Tone::Amber ? new MarkView : nullptr;
    QWidget *card = cardWith(heading, table, count);
    // `list` is captured by reference and `all` as a pointer, so each refill reads the present
    // values; both must point to members that outlive the card, not to temporaries. With 12
    // entries, 5 rows are shown and the pill says 12; if `all` points to 30, it says 30.
    dashboard.follow(card, [=, &list] {
        table->updateRows(list.mid(0, entriesShown));
        if (count)
            count->setMark(Marks::pill(QString::number(all ? *all : list.size()), heading.tone));
        // An empty list hides the whole card, heading included.
        showWhen(card, !list.isEmpty());
    });
    return card;
}

// The pill shows a short text, while the full name of the action becomes its tip.
Mark pillButton(const QString &text, const RowAction &action) {
    return Marks::pill(text, Tone::Blue).withTip(action.text).onPress(action.run);
}

TableCell customerOf(const Invoice &invoice) {
    return invoice.customer.name;
}

TableActions<Invoice> menuOf(const Dashboard &dashboard, const QString &tip,
                             const QList<RowCommand> &actions) {
    // The menu is made per invoice, from the commands given. These are copied, since callers pass
    // a temporary list; the dashboard is only referenced.
    return {.width = menuWidth,
            .menu = [&dashboard, actions](
                        const Invoice &invoice) { return documentActions(dashboard, invoice, actions); },
            .menuTip = tip};
}

QWidget *stock(Dashboard &dashboard, Tone tone, const QString &title, const QList<Product> &list) {
    return listCard(
        dashboard, {tone, "inventory_2", title}, list,
        [](const Product &product) { return TableCell(product.name); },
        [&dashboard, tone](const Product &product) {
            // Zero and negative stock share one text, so no negative number is shown.
            const Texts &texts = Texts::of();
            TableCell cell(Marks::amount(product.stock > 0 ? texts.dashboardStockLabel(product.stock)
                                                           : texts.dashboardZeroLeftLabel(),
                                         tone));
            // An action without a function to run can't be carried out, so it gets no button.
            // Otherwise the button joins the amount on the same line.
            if (const RowAction restock = restockAction(dashboard, product); restock.run)
                cell.lines.first().append(pillButton(texts.labelStock(), restock));
            return cell;
        });
}

// The order decides: a declined document shows that whatever its type, and others that aren't
// invoices stay blank. Only an entirely unpaid invoice is marked as overdue; with any other
// payment status, that status is shown even if the invoice is late.
TableCell statusOf(const Invoice &document) {
    const Texts &texts = Texts::of();
    if (document.status == DocumentStatus::declined)
        return Marks::pill(texts.invoiceStatusDeclinedBadge(), Tone::Red);
    if (document.type != DocumentType::invoice)
        return {};
    const PaymentStatus status = document.paymentStatus();
    return status == PaymentStatus::unpaid && isLate(document)
               ? Marks::pill(texts.dashboardOverdueSectionTitle(), Tone::Red)
               : paymentPill(status);
}

} // namespace

namespace DashboardCards {

// Unlike the cards from listCard(), this one stays visible without entries and shows a notice in
// place of the rows.
QWidget *recentDocuments(Dashboard &dashboard, int limit) {
    const Texts &texts = Texts::of();
    const auto muted = [](const QString &text) {
        return TableCell(Marks::text(text, &QvPalette::mutedText));
    };
    auto *table = new Table<Invoice>(TableView::Header::Plain);
    table->setColumns(
        {{.title = texts.dashboardColDocumentNo(),
          .share = 3,
          .cell =
              [&texts](const Invoice &document) {
                  // A draft shows its badge where other documents show their number.
                  return TableCell(Marks::amount(document.isDraft ? texts.invoiceDraftBadge()
                                                                  : '#' + document.displayNumber()));
              }},
         {.title = texts.dashboardColType(),
          .share = 2,
          .cell = [&texts,
                   muted](const Invoice &document) { return muted(invoiceTypeLabel(texts, document.type)); }},
         {.title = texts.labelCustomer(),
          .share = 4,
          .cell = [muted](const Invoice &document) { return muted(document.customer.name); }},
         {.title = texts.labelAmount(),
          .share = 2,
          .cell =
              [](const Invoice &document) {
                  return TableCell(Marks::amount(shortMoney(document.currencySymbol, document.total())));
              },
          .alignment = Qt::AlignRight},
         {.width = 64, .cell = statusOf, .alignment = Qt::AlignHCenter}});
    table->setActions({.width = 72, .buttons = [&dashboard](const Invoice &document) {
                           QList<RowAction> actions = documentActions(dashboard, document, {Edit, Download});
                           // The first action is the one for Edit, as the commands above are in
                           // that order. It stays available here even where documentActions() has
                           // disabled it, so Edit must remain first.
                           actions.first().disabled = false;
                           return actions;
                       }});
    auto *none = new Notice({"receipt_long", texts.dashboardNoInvoicesYetTitle()});
    SectionCard *card = cardWith({Tone::Blue, "receipt_long", texts.dashboardRecentInvoicesTitle()}, table,
                                 Label::muted(texts.dashboardLastNLabel(limit), Text::Small));
    card->content()->addWidget(none);
    // The notice depends on the whole list, the rows on its first `limit` entries.
    dashboard.follow(card, [table, none, limit, &recent = dashboard.data.recentInvoices] {
        table->updateRows(recent.mid(0, limit));
        none->setVisible(recent.isEmpty());
    });
    return card;
}

QWidget *dueSoon(Dashboard &dashboard) {
    return listCard(
        dashboard, {Tone::Amber, "event", Texts::of().dashboardDueSoonTitle()},
        dashboard.data.dueSoonInvoices, customerOf,
        [](const Invoice &invoice) {
            // What is still owed, not the total of the invoice, in the invoice's own currency.
            return TableCell(Marks::amount(shortMoney(invoice.currencySymbol, invoice.outstandingBalance())));
        },
        menuOf(dashboard, Texts::of().dashboardActionsTooltip(), {RecordPayment, Preview, Download}));
}

QWidget *overdue(Dashboard &dashboard) {
    return listCard(
        dashboard, {Tone::Red, "warning", Texts::of().dashboardOverdueSectionTitle()},
        dashboard.data.figures.overdueInvoices, customerOf,
        [&dashboard](const Invoice &invoice) {
            // The braces make one line of two marks, the amount and the button to pay. Exactly one
            // command is requested, so first() is that payment action. Since it has its own
            // button, the menu below leaves it out.
            return TableCell(
                {{Marks::amount(shortMoney(invoice.currencySymbol, invoice.outstandingBalance()), Tone::Red),
                  pillButton(Texts::of().actionPay(),
                             documentActions(dashboard, invoice, {RecordPayment}).first())}});
        },
        menuOf(dashboard, Texts::of().dashboardPdfActionsTooltip(), {Preview, Download}),
        &dashboard.data.figures.overdueCount);
}

// Red and amber are also the tones for which listCard() adds a count.
QWidget *outOfStock(Dashboard &dashboard) {
    return stock(dashboard, Tone::Red, Texts::of().dashboardOutOfStockSectionTitle(),
                 dashboard.data.outOfStockProducts);
}

QWidget *lowStock(Dashboard &dashboard) {
    return stock(dashboard, Tone::Amber, Texts::of().productMgmtLowStockTabLabel(),
                 dashboard.data.lowStockProducts);
}

QWidget *topProducts(Dashboard &dashboard) {
    return listCard(
        dashboard, {Tone::Green, "trending_up", Texts::of().dashboardTopProductsTitle()},
        dashboard.data.figures.topProducts,
        [](const BestProduct &product) { return TableCell(product.name).after(Marks::icon("inventory_2")); },
        [](const BestProduct &product) {
            // Whole quantities are shown without decimals, others with one: 3 gives "3" and 2.5
            // gives "2.5".
            const double sold = product.totalQuantity;
            const QString units = Numbers::toFixed(sold, sold == std::trunc(sold) ? 0 : 1);
            return TableCell(Marks::amount(Texts::of().dashboardUnitsLabel(units)));
        });
}

QWidget *topCustomers(Dashboard &dashboard) {
    return listCard(
        dashboard, {Tone::Grey, "emoji_events", Texts::of().dashboardTopCustomersTitle()},
        dashboard.data.figures.topCustomers,
        [](const BestCustomer &customer) {
            return TableCell(customer.name)
                .after(Marks::circle(Marks::firstLetter(customer.name), Tone::Grey, Height::small));
        },
        [&dashboard](const BestCustomer &customer) {
            // The sum is formatted by the dashboard's data, as there is no single invoice here to
            // take a currency from.
            return TableCell(Marks::amount(dashboard.data.shortMoney(customer.totalPaid)));
        });
}

QWidget *quickActions(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    // The returned action outlives this function, so it captures the dashboard and the action, not
    // the other locals. The callback is looked up when the action is run.
    const auto way = [&](const QString &text, const char *icon, DashboardAction action) {
        return RowAction{text, icon, [&dashboard, action] { dashboard.callbacks.onAction(action); }};
    };
    // Reports must stay last, because the refill below drops the last entry while they are locked.
    const QList<RowAction> ways{way(texts.navNewInvoice(), "add_circle", DashboardAction::newInvoice),
                                way(texts.navCustomers(), "person_add", DashboardAction::customers),
                                way(texts.navReports(), "bar_chart", DashboardAction::reports)};
    auto *table = new Table<RowAction>(TableView::Header::None);
    // A press on the name and a press on the arrow run the same function.
    table->setColumns({{.share = 1, .cell = [](const RowAction &row) {
                            return TableCell(row.text)
                                .after(Marks::icon(row.icon, &QvPalette::primary, IconSize::frame))
                                .onPress(row.run);
                        }}});
    table->setActions({.width = menuWidth, .buttons = [](const RowAction &row) {
                           return QList{RowAction{row.text, "chevron_right", row.run}};
                       }});
    // Whether reports are locked is asked at each refill, not once when the card is built: three
    // entries become two while they are, and return later.
    dashboard.follow(table, [table, ways, &dashboard] {
        table->updateRows(dashboard.callbacks.reportsLocked() ? ways.first(ways.size() - 1) : ways);
    });
    return cardWith({Tone::Blue, "bolt", texts.dashboardQuickActionsTitle()}, table);
}

} // namespace DashboardCards
