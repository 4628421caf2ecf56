/*
 * Builds the full-width sections of the default layout, from the key figures down to the recent
 * documents. Those for open invoices and for stock only define their columns and actions;
 * listSection() then adds the heading, the count and the pager and refills them. Everything is
 * kept up to date through Dashboard::follow() and reads from references into its data, so the
 * Dashboard has to outlive the widgets and new data has to be assigned in place.
 */
#include "ui/dashboard/dashboard_sections.h"

#include "core/records/labels.h"
#include "core/records/product_type.h"
#include "core/text/amount_format.h"
#include "core/text/formatters.h"
#include "ui/dashboard/dashboard_actions.h"
#include "ui/dialogs/customers/customer_info_button.h"
#include "ui/dialogs/sales/payment_pill.h"
#include "ui/theme/draw.h"
#include "ui/widgets/cards/key_figure_row.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/lists/table.h"

#include <QScrollArea>
#include <QScrollBar>

namespace {

using Texts = AppLocalizations;
using enum RowCommand;

// The note beside the heading takes no number, so its text has to be changed along with this
// value.
constexpr int recentShown = 5;
/// Longer lists get a pager, since thousands of products without stock would push everything else off the
/// page.
constexpr int rowsAtOnce = 25;
// Space for one row action. The action columns below are multiples of it, so their factor must
// match the number of commands they request.
constexpr int buttonWidth = 36;

// An empty icon is allowed and leaves just the coloured bar before the title.
struct Heading {
    Tone tone;
    QString icon;
    QString title;
    QString note;
};

/// Only the heading; `count` is placed after the title.
QWidget *section(const Heading &heading, QWidget *count = nullptr) {
    // A radius of half the width rounds the ends fully. The tone is copied, because painting
    // happens long after `heading` is gone, and the colour is looked up anew each time the bar is
    // painted.
    const Mark bar{.size = QSizeF(Gap::tight, IconSize::text),
                   .paint = [tone = heading.tone](QPainter &painter, const QRectF &area, bool) {
                       Draw::box(painter, area, area.width() / 2, BrenkTokens::of()[tone].text);
                   }};
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::inner);
    row->addWidget(new MarkView(bar));
    if (!heading.icon.isEmpty())
        row->addWidget(new MarkView(Marks::icon(heading.icon, heading.tone, IconSize::frame)));
    row->addWidget(new Label(heading.title, Text::Heading));
    if (count)
        row->addWidget(count);
    // The note takes the width left over and is cut first when space runs out, so the title and
    // the count stay readable.
    Label *note = Label::muted(heading.note, Text::Small)->elided();
    note->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    row->addWidget(note, 1);
    auto *part = new QWidget;
    // This becomes the layout of the part, which is how callers add their tables below the
    // heading.
    auto *rows = new QVBoxLayout(part);
    rows->setContentsMargins(0, Gap::controls, 0, 0);
    rows->setSpacing(Gap::tight);
    rows->addLayout(row);
    return part;
}

/// `all` is the full count if the list holds only the first entries.
template <class Row>
QWidget *listSection(Dashboard &dashboard, const Heading &heading, const QList<Row> &list,
                     QString (Texts::*countText)(const int &) const, Table<Row> *table,
                     const int *all = nullptr) {
    auto *count = new MarkView;
    auto *pager = new Pager(Pager::Form::Arrows);
    pager->hideSizes();
    QWidget *part = section(heading, count);
    part->layout()->addWidget(table);
    part->layout()->addWidget(pager);
    table->setAccessibleName(heading.title);
    // Fills the table with one page of the list, counted from 0. It serves both the pager and new
    // data, and reads `list` by reference, so it sees what the last load brought.
    const auto showPage = [=, &list](int page) {
        Pager::Position position{page, rowsAtOnce, int(list.size())};
        // The list may have become shorter since the page was chosen. With 60 products the last
        // page is 2; if 40 remain, there are two pages, so page 1 is shown, with the rows from
        // index 25 on.
        position.page = std::min(page, position.pages() - 1);
        pager->setPosition(position);
        pager->setVisible(position.pages() > 1);
        table->updateRows(list.mid(position.page * rowsAtOnce, rowsAtOnce));
        // The pill counts the whole list, not the page, or shows `all` where the list itself is
        // incomplete.
        count->setMark(Marks::pill((Texts::of().*countText)(all ? *all : position.total), heading.tone));
        showWhen(part, !list.isEmpty());
    };
    // Pages differ in height, so turning one could move the section out of sight. After the rows
    // are replaced, the page scrolls until the heading is at the top, as far as the content
    // allows. This needs the section to lie inside the widget of the first scroll area found.
    QObject::connect(pager, &Pager::chosen, part, [=, page = dashboard.work.page](int chosen) {
        showPage(chosen);
        QScrollArea *scroll = page->findChild<QScrollArea *>();
        scroll->verticalScrollBar()->setValue(part->mapTo(scroll->widget(), QPoint()).y());
    });
    // New data keeps the page the user is on, within the limit above, and doesn't scroll.
    dashboard.follow(part, [=] { showPage(pager->position().page); });
    return part;
}

// How pressing an invoice is: the text goes into the pill, and the tone colours the pill, the
// amount and the card around the row.
struct Urgency {
    QString text;
    Tone tone;
};

// Shared by the invoices due soon and those overdue, which differ only in heading, list, count and
// urgency. `urgencyOf` is a plain function pointer, so the functions passed for it can't capture
// anything; they get all they need from the invoice and today's date.
QWidget *openInvoices(Dashboard &dashboard, const Heading &heading, const QList<Invoice> &list,
                      Urgency (*urgencyOf)(const Invoice &), const int *all = nullptr) {
    auto *table = new Table<Invoice>(TableView::Header::None);
    table->setCards([urgencyOf](const Invoice &invoice) { return urgencyOf(invoice).tone; });
    table->setColumns(
        {{.width = 124,
          .cell =
              [urgencyOf](const Invoice &invoice) {
                  // Worked out whenever the cell is made, so the text fits the current day.
                  const Urgency urgency = urgencyOf(invoice);
                  return TableCell(Marks::pill(urgency.text, urgency.tone));
              }},
         {.width = 64,
          .cell =
              [](const Invoice &invoice) { return TableCell(Marks::amount('#' + invoice.displayNumber())); }},
         {.share = 1,
          .cell =
              [page = dashboard.work.page](const Invoice &invoice) {
                  return TableCell({{Marks::icon("person"), Marks::text(invoice.customer.name),
                                     customerInfoButton(page, invoice.customer)}});
              }},
         {.width = 64,
          .cell =
              [urgencyOf](const Invoice &invoice) {
                  // The remaining balance in the invoice's own currency, in the same tone as the
                  // pill.
                  return TableCell(Marks::amount(
                      AmountFormat::withSymbol(invoice.currencySymbol, invoice.outstandingBalance()),
                      urgencyOf(invoice).tone));
              },
          .alignment = Qt::AlignRight}});
    // Room for the three commands requested below; a fourth would need a larger factor.
    table->setActions(
        {.width = 3 * buttonWidth + Gap::inner, .buttons = [&dashboard](const Invoice &invoice) {
             return documentActions(dashboard, invoice, {View, Preview, RecordPayment});
         }});
    return listSection(dashboard, heading, list, &Texts::dashboardInvoiceCountLabel<int>, table, all);
}

// Shared by the two stock sections. The tone is the same for every row here, since the list a
// product is in already tells how urgent it is.
QWidget *stock(Dashboard &dashboard, Tone tone, const QString &title, const QList<Product> &list) {
    auto *table = new Table<Product>(TableView::Header::None);
    table->setCards([tone](const Product &) { return tone; });
    table->setColumns(
        {{.share = 1,
          .cell =
              [tone](const Product &product) {
                  const Texts &texts = Texts::of();
                  return TableCell::named(product.name, product.type == ProductType::service
                                                            ? texts.labelService()
                                                            : texts.labelProduct())
                      .after(Marks::iconSquare("inventory_2", tone));
              }},
         {.width = 64,
          .cell =
              [&dashboard](const Product &product) {
                  // The currency comes from the dashboard's data, unlike for invoices, which bring
                  // their own symbol.
                  return TableCell(Marks::amount(AmountFormat::withSymbol(dashboard.data.currencySymbol,
                                                                          product.price, SymbolGap::None)));
              },
          .alignment = Qt::AlignRight},
         {.width = 64,
          .cell =
              [tone](const Product &product) {
                  return TableCell(Marks::pill(Texts::of().dashboardStockLabel(product.stock), tone));
              },
          .alignment = Qt::AlignRight}});
    table->setActions({.width = buttonWidth + Gap::inner, .buttons = [&dashboard](const Product &product) {
                           return QList{restockAction(dashboard, product)};
                       }});
    return listSection(dashboard, {tone, "inventory_2", title, Texts::of().dashboardTapToRestockLabel()},
                       list, &Texts::dashboardItemCountLabel<int>, table);
}

// Two lines for one document: title and states above, customer and dates below. `index` counts
// from 0, so the circle in front shows 1 for the first row.
TableCell recentCell(const Invoice &document, int index) {
    const Texts &texts = Texts::of();
    const bool isInvoice = document.type == DocumentType::invoice;
    const bool declined = document.status == DocumentStatus::declined;
    const bool late = isLate(document);
    // A draft has its badge after the type, where other documents have "#" and their number.
    const QString title = document.type + (document.isDraft ? " · " + texts.invoiceDraftBadge()
                                                            : " #" + document.displayNumber());
    QList<Mark> first{
        Marks::text(title, {}, Weight::Bold, Text::Control),
        Marks::pill(invoiceTypeLabel(texts, document.type), isInvoice ? Tone::Grey : Tone::Amber)};
    // Declined takes the place of the payment status. A document that is neither declined nor an
    // invoice gets no second pill, since payment is shown for invoices only.
    if (declined)
        first.append(Marks::pill(texts.invoiceStatusDeclinedBadge(), Tone::Red));
    else if (isInvoice)
        first.append(paymentPill(document.paymentStatus()));
    QList<Mark> second{
        Marks::withIcon("person", Marks::smallText(StringLimit::limit(document.customer.name))),
        Marks::withIcon("calendar_today", Marks::smallText(AppFormatters::formatShortDate(document.date)))};
    // The due date is optional, and without one the line ends after the document's date. A late
    // document has it in bold red, matching the red circle.
    if (document.dueDate) {
        const QString due = texts.dashboardDueDateLabel(AppFormatters::formatShortDate(document.dueDate));
        second.append(Marks::withIcon("event", late ? Marks::smallText(due, Tone::Red, Weight::Bold)
                                                    : Marks::smallText(due)));
    }
    TableCell cell({first, second});
    cell.wraps = true;
    return cell.after(
        Marks::circle(QString::number(index + 1), late ? Tone::Red : Tone::Blue, Height::small));
}

/// In narrow rows, eight buttons would leave no room for the documents, so they are in a menu.
class RecentTable : public Table<Invoice> {
public:
    // Sets up all but the actions. They depend on the width, and Qt sends a resize event before a
    // widget is first shown, so resizeEvent() supplies them in time.
    explicit RecentTable(const Dashboard &dashboard) : Table(Header::None), m_dashboard(dashboard) {
        setCards([](const Invoice &) { return Tone::Grey; });
        setRowHeight(Height::figure + Gap::inner);
        setColumns({{.share = 1, .cell = recentCell},
                    {.width = 64,
                     .cell =
                         [](const Invoice &document) {
                             const QString total =
                                 AmountFormat::withSymbol(document.currencySymbol, document.total());
                             return TableCell(Marks::text(total, {}, Weight::Bold, Text::Heading).uncut());
                         },
                     .alignment = Qt::AlignRight}});
    }

protected:
    // Chooses between buttons and menu anew at each change of size. From 800 on, the eight buttons
    // get 8 * 36 = 288 plus a gap; at 799 there is one menu, as wide as a single button.
    void resizeEvent(QResizeEvent *event) override {
        constexpr int wideFrom = 800;
        // Both forms offer the same commands, so nothing is lost in a narrow window. The number of
        // commands and the factor 8 belong together.
        const auto actions = [this](const Invoice &document) {
            return documentActions(m_dashboard, document,
                                   {View, Edit, Duplicate, Preview, Download, Print, Payment, Delete});
        };
        if (width() >= wideFrom)
            setActions({.width = 8 * buttonWidth + Gap::inner, .buttons = actions});
        else
            setActions({.width = buttonWidth + Gap::inner, .menu = actions});
        // Comes last, so that the table handles its new size with the new action column already
        // set.
        Table::resizeEvent(event);
    }

private:
    const Dashboard &m_dashboard;
};

} // namespace

namespace DashboardSections {

QWidget *keyFigures(Dashboard &dashboard) {
    auto *row = new KeyFigureRow;
    // All figures are set together at each refill, with the texts looked up again.
    dashboard.follow(row, [row, &data = dashboard.data] {
        const Texts &texts = Texts::of();
        const DashboardFinancials &sums = data.figures.financials;
        // Products without stock are counted from the list, overdue invoices from their separate
        // count, as that list may be incomplete. At zero, the remark under the figure is left
        // empty.
        const qsizetype soldOut = data.outOfStockProducts.size();
        const int overdue = data.figures.overdueCount;
        row->setContents(
            {{"people", texts.navCustomers(), QString::number(data.totalCustomers)},
             {"inventory_2",
              texts.navProducts(),
              QString::number(data.totalProducts),
              {},
              soldOut ? texts.dashboardOutOfStockCountLabel(soldOut) : QString()},
             {"receipt_long", texts.navInvoices(), QString::number(sums.count)},
             {"account_balance_wallet", texts.dashboardRevenueCollectedLabel(), data.money(sums.revenue)},
             {"hourglass_top",
              texts.dashboardOutstandingLabel(),
              data.money(sums.outstanding),
              {},
              overdue ? texts.dashboardOverdueCountLabel(overdue) : QString()}});
    });
    return row;
}

QWidget *dueSoon(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    return openInvoices(
        dashboard,
        {Tone::Amber, "notifications", texts.dashboardDueSoonTitle(), texts.dashboardTodayTomorrowLabel()},
        dashboard.data.dueSoonInvoices, [](const Invoice &invoice) {
            // Tells only two cases apart, so the list must hold just invoices due by tomorrow. If
            // today is the 10th, one due on the 10th is red and one due on the 11th is amber;
            // anything later, or without a due date, would also read as tomorrow.
            return invoice.dueDate && invoice.dueDate->date() <= AppDate::now().date()
                       ? Urgency{Texts::of().dashboardDueTodayBadge(), Tone::Red}
                       : Urgency{Texts::of().dashboardDueTomorrowBadge(), Tone::Amber};
        });
}

QWidget *outOfStock(Dashboard &dashboard) {
    return stock(dashboard, Tone::Red, Texts::of().dashboardOutOfStockSectionTitle(),
                 dashboard.data.outOfStockProducts);
}

QWidget *lowStock(Dashboard &dashboard) {
    return stock(dashboard, Tone::Amber, Texts::of().productMgmtLowStockTabLabel(),
                 dashboard.data.lowStockProducts);
}

QWidget *overdue(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    return openInvoices(
        dashboard,
        {Tone::Red, "warning", texts.dashboardOverdueSectionTitle(), texts.dashboardOldestFirstLabel()},
        dashboard.data.figures.overdueInvoices,
        [](const Invoice &invoice) {
            // Only the text varies with the days; the tone is red from the first one on.
            const int days = InvoiceCalculator::daysOverdue(invoice.dueDate, AppDate::now().date());
            return Urgency{Texts::of().dashboardDaysOverdueLabel(days), Tone::Red};
        },
        &dashboard.data.figures.overdueCount);
}

QWidget *recentDocuments(Dashboard &dashboard) {
    const Texts &texts = Texts::of();
    auto *table = new RecentTable(dashboard);
    table->setAccessibleName(texts.dashboardRecentInvoicesTitle());
    auto *none = new SectionCard;
    none->content()->addWidget(new Notice(
        {"receipt_long", texts.dashboardNoInvoicesYetTitle(), texts.dashboardNoInvoicesYetSubtitle()}));
    // The heading has no icon and no count. This section doesn't use listSection(), as it needs no
    // pager and must not vanish when it is empty.
    QWidget *part = section(
        {Tone::Blue, {}, texts.dashboardRecentInvoicesTitle(), texts.dashboardLastFiveInvoicesLabel()});
    part->layout()->addWidget(table);
    part->layout()->addWidget(none);
    // Exactly one of the two is visible: the table with up to five rows, or the notice in its own
    // card.
    dashboard.follow(part, [table, none, &recent = dashboard.data.recentInvoices] {
        table->updateRows(recent.mid(0, recentShown));
        table->setVisible(!recent.isEmpty());
        none->setVisible(recent.isEmpty());
    });
    return part;
}

} // namespace DashboardSections
