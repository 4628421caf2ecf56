/*
 * Builds one page that shows the widgets for lists together: a header, a row of key figures, two
 * tables with pagers, and two notices beside a side panel. Both tables draw from the same constant
 * list of sales, so a change to a row there shows in both. galleryOfLists() puts the parts
 * together in order and returns a page that nobody has laid out yet. What needs real sizes or a
 * shown window, which is opening the panel and placing focus and pointer, is therefore posted to
 * the event loop and runs after the function has returned.
 */
#include "core/text/amount_format.h"
#include "core/text/app_localizations.h"
#include "gallery.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/cards/key_figure.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/lists/pager.h"
#include "ui/widgets/lists/table.h"
#include "ui/widgets/overlays/side_panel.h"
#include "ui/widgets/pages/page_header.h"

#include <QCoreApplication>
#include <QMouseEvent>
#include <QStackedWidget>

namespace {

// One row of either table. The state is not stored but worked out from `total`, `paid` and
// `isVoid` by status() and by the cells, so these three have to agree with what a row is meant to
// show.
struct Sale {
    QString number;
    QString customer;
    QString business;
    QString phone;
    double total;
    double paid;
    bool isVoid = false;
};

// The rows cover each branch of status(): 412 and 404 are paid, 411 and 405 partly, 408 not at
// all, and 407 is void. The names bring in other scripts, a very long text and the characters <
// and &, which must appear as typed. The order counts too: customers() takes the first three,
// use() points at indexes 2 and 3, and documents() ticks 404 by its number.
const QList<Sale> sales{
    {"412", "Meena Joshi", "Joshi Tailors", "98000 00412", 6254, 6254},
    {"411", "सुनीता वर्मा", "Varma Book Shop", "98000 00411", 12480, 5000},
    {"408", "Green Park Cooperative Housing Society Maintenance Committee <North & South>", "", "", 124560,
     0},
    {"405", "Lakshmi Nair", "", "98000 00405", 15340, 10000},
    {"404", "હેતલ શાહ", "Shah & Sons", "98000 00404", 2124, 2124},
    {"407", "Joseph D’Souza", "", "98000 00407", 3776, 0, true},
};

QString money(double amount) {
    return "₹ " + AmountFormat::money(amount);
}

// The void test has to come first: 407 has paid 0 of 3776 and would otherwise read "Unpaid". Next,
// 6254 of 6254 is "Paid", 5000 of 12480 is "Partial" and 0 of 124560 is "Unpaid". A sale with a
// total of 0 counts as paid.
Mark status(const Sale &sale) {
    if (sale.isVoid)
        return Marks::pill("Declined", Tone::Red);
    if (sale.paid >= sale.total)
        return Marks::pill("Paid", Tone::Green);
    return sale.paid > 0 ? Marks::pill("Partial", Tone::Amber) : Marks::pill("Unpaid", Tone::Red);
}

QWidget *documents() {
    auto *table = new Table<Sale>;
    // Does nothing when called, yet is not an empty std::function. The difference matters below,
    // where an empty one stands for an action that a void sale doesn't have.
    const std::function<void()> nothing = [] {};
    // The number identifies a row for its tick box, so it has to be unique within `sales`.
    // setTicked() below names its row by the same string.
    table->setTickBoxes([](const Sale &sale) { return sale.number; });
    table->setColumns({
        {.title = "Sl No",
         .width = 60,
         .cell = [](const Sale &, int row) { return TableCell(Marks::box(QString::number(row + 1))); },
         .alignment = Qt::AlignHCenter},
        {.title = "Invoice / Customer",
         .share = 3,
         .cell =
             [nothing](const Sale &sale) {
                 // Shade is given a pointer to a member of the palette and not a colour, so the
                 // choice made here is which entry to use, not its present value. A void sale gets
                 // the muted entry and loses the bold weight.
                 const Shade shade = sale.isVoid ? &QvPalette::mutedText : &QvPalette::text;
                 return TableCell(
                     {{Marks::text('#' + sale.number, shade, sale.isVoid ? Weight::Regular : Weight::Bold)},
                      {Marks::icon("person"),
                       Marks::text(sale.customer, &QvPalette::mutedText, Weight::Regular, Text::Small),
                       Marks::button("info_outline", "Customer", nothing)}});
             }},
        {.title = "Date",
         .width = 110,
         .cell =
             [](const Sale &sale) {
                 // A void sale has a single line here. The others get a second line with another
                 // date and a badge, which makes their cells two lines high.
                 if (sale.isVoid)
                     return TableCell("24/11/2026");
                 return TableCell(
                     {{Marks::text("24/11/2026", {}, Weight::Regular, Text::Small)},
                      {Marks::text("26/11/2026", Tone::Amber, Weight::Bold, Text::Smallest).uncut(),
                       Marks::badge("Today", Tone::Amber)}});
             }},
        {.title = "Total",
         .share = 1,
         .cell = [](const Sale &sale) { return TableCell(Marks::amount(money(sale.total))); },
         .alignment = Qt::AlignRight},
        {.title = "Status",
         .width = 76,
         .cell = [](const Sale &sale) { return TableCell(status(sale)); },
         .alignment = Qt::AlignHCenter},
        {.title = "Outstanding",
         .share = 1,
         .cell =
             [](const Sale &sale) {
                 // Void and paid sales show a dash; without the first test 407 would show 3776 as
                 // still owed. For the rest, 411 gives 12480 - 5000 = 7480 in amber, and 408, with
                 // nothing paid, gives the full 124560 in red.
                 if (sale.isVoid || sale.paid >= sale.total)
                     return TableCell("—");
                 return TableCell(Marks::amount(money(sale.total - sale.paid),
                                                sale.paid > 0 ? Tone::Amber : Tone::Red, Weight::Regular));
             },
         .alignment = Qt::AlignRight},
    });
    table->setActions({.title = "Actions",
                       .width = 300,
                       .buttons =
                           [nothing](const Sale &sale) {
                               // Both branches of the conditional must have one type, hence the
                               // spelled-out empty std::function. For 407 "Edit" and "Apply
                               // Payment" get this empty function, while viewing, previewing,
                               // downloading and printing keep theirs.
                               const std::function<void()> change =
                                   sale.isVoid ? std::function<void()>() : nothing;
                               // Only "Apply Payment" takes this tone: green for 412 and 404, none
                               // for the others. The void 407 gets none either, as its 0 is below
                               // 3776.
                               const auto tone =
                                   sale.paid >= sale.total ? std::optional(Tone::Green) : std::nullopt;
                               return QList<RowAction>{{"View", "visibility", nothing},
                                                       {"Edit", "edit", change},
                                                       {"Apply Payment", "payments", change, tone},
                                                       {"PDF Preview", "picture_as_pdf", nothing},
                                                       {"Download PDF", "download", nothing},
                                                       {"Print", "print", nothing}};
                           },
                       .menu =
                           [](const Sale &) {
                               return QList<RowAction>{{"Duplicate", "content_copy", {}}};
                           }});
    table->setRows(sales);
    // This is the fifth row, found by the key that setTickBoxes() returns and not by its position.
    table->setTicked({"404"});
    auto *pager = new Pager(Pager::Form::Buttons);
    // Sample numbers, set apart from the table: it holds six rows whatever the pager says.
    pager->setPosition({0, 25, 248});
    auto *card = SectionCard::withoutPadding();
    card->content()->addWidget(table);
    card->content()->addWidget(pager);
    return card;
}

QWidget *customers() {
    auto *table = new Table<Sale>(TableView::Header::Plain);
    table->setRowHeight(52);
    table->setColumns({
        {.title = "Sl. No.",
         .width = 56,
         .cell = [](const Sale &, int row) { return TableCell(QString::number(row + 1)); }},
        {.title = "Name / Business",
         .share = 3,
         .cell =
             [](const Sale &sale) {
                 QList<QList<Mark>> lines{{Marks::text(sale.customer, {}, Weight::Bold)}};
                 // A sale without a business gets one line instead of an empty second one. Of the
                 // rows shown here that is 408.
                 if (!sale.business.isEmpty())
                     lines.append(
                         {Marks::text(sale.business, &QvPalette::mutedText, Weight::Regular, Text::Small)});
                 return TableCell(lines).after(Marks::circle(Marks::initials(sale.customer)));
             }},
        {.title = "Phone", .share = 2, .cell = [](const Sale &sale) { return TableCell(sale.phone); }},
        {.title = "Outstanding",
         .share = 2,
         .cell = [](const Sale &sale) { return TableCell(Marks::amount(money(sale.total), Tone::Amber)); },
         .alignment = Qt::AlignRight},
    });
    // Takes 412, 411 and 408: a plain row, one in another script, and the long name that has
    // neither business nor phone.
    table->setRows(sales.mid(0, 3));
    // This pager gets a function that words its range, so the text comes from the translations and
    // follows the current language.
    auto *pager = new Pager(Pager::Form::Arrows, [](int first, int last, int total) {
        return AppLocalizations::of().customerMgmtShowingRangeLabel(first, last, total);
    });
    pager->setPosition({0, 10, 186});
    auto *card = SectionCard::withoutPadding();
    card->content()->addWidget(table);
    card->content()->addWidget(pager);
    return card;
}

QWidget *figures() {
    auto *row = new QWidget;
    auto *flow = new FlowLayout;
    row->setLayout(flow);
    flow->setColumns(200, 5);
    flow->addWidget(new KeyFigure({.icon = "people", .label = "Customers", .value = "186"}));
    flow->addWidget(new KeyFigure(
        {.icon = "inventory_2", .label = "Products", .value = "1,042", .note = "1 out of stock"}));
    flow->addWidget(new KeyFigure(
        {.icon = "person", .label = "Individuals", .value = "120", .line = "Individual customers"}));
    flow->addWidget(new KeyFigure(
        {.icon = "hourglass_bottom", .label = "Outstanding", .value = "₹ 2,12,315.50", .tone = Tone::Amber}));
    flow->addWidget(new MarkView(Marks::circle("A", Tone::Green, 52)));
    return row;
}

QWidget *notices() {
    auto *row = new QWidget;
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(16);
    const NoticeText texts[] = {{.icon = "search_off",
                                 .title = "No invoices found",
                                 .line = "Create your first invoice to see it here",
                                 .button = "New Invoice",
                                 .buttonIcon = "add",
                                 .pressed = [] {}},
                                {.icon = "error_outline",
                                 .title = "Failed to load invoices",
                                 .line = "The file is in use by another program.",
                                 .button = "Retry",
                                 .buttonIcon = "refresh",
                                 .buttonKind = Button::Kind::Outlined,
                                 .pressed = [] {}}};
    // The title serves twice, as the heading of the card and inside the notice.
    for (const NoticeText &text : texts) {
        auto *card = new SectionCard(text.title);
        card->addToHeading(new Button(Button::Kind::Icon, "More", "expand_less"));
        card->content()->addWidget(new Notice(text));
        layout->addWidget(card);
    }
    auto *page = new QStackedWidget;
    page->setFixedSize(760, 270);
    // The panel belongs to this empty widget, which is a page of the fixed-size stack, so the
    // picture keeps a place of 760 by 270 for it.
    auto *asker = new QWidget;
    page->addWidget(asker);
    auto *panel = new SidePanel(asker, "New Customer");
    panel->content()->addWidget(new Label("Customer details"));
    panel->addButton(Button::Kind::Outlined, "Cancel");
    panel->addButton(Button::Kind::Filled, "Save");
    // Opening waits for the event loop, by which time the caller has been able to place and show
    // the page. The panel is also the context object, so the call is dropped if the panel is
    // destroyed first.
    QMetaObject::invokeMethod(
        panel, [panel] { panel->open(); }, Qt::QueuedConnection);
    layout->addWidget(page);
    return row;
}

/// The keyboard is on one row, the pointer over a button of another.
void use(TableView *table) {
    // Counted from 0, the keyboard is on 405 and the pointer over 408, so both highlights can be
    // seen apart.
    table->setCurrentRow(3);
    // The reason matters: styles and widgets may draw a focus frame only when focus came by the
    // keyboard.
    table->setFocus(Qt::TabFocusReason);
    // Measured from the right edge: 280 lies 20 pixels inside a column of 300, the width that
    // documents() gives to its actions. Change both together. The width and the row area are right
    // only once the table has been laid out.
    const QPointF pointer(table->width() - 280, table->rowArea(2).center().y());
    QMouseEvent move(QEvent::MouseMove, pointer, table->mapToGlobal(pointer), Qt::NoButton, {}, {});
    // Sent straight to the table and handled before the call returns, so no real pointer is needed
    // and the event can live on the stack.
    QCoreApplication::sendEvent(table, &move);
}

} // namespace

QWidget *galleryOfLists() {
    auto *page = new QWidget;
    auto *rows = new QVBoxLayout(page);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(16);
    auto *header = new PageHeader("Invoice Management", "What has been sold");
    header->add(new Button(Button::Kind::Icon, "Download", "download"));
    header->add(new Button(Button::Kind::Icon, "Refresh", "refresh"));
    // The cast gives all entries the type QWidget *; with a PageHeader * among them the type of
    // the braced list could not be deduced. The order here is the order on the page, and
    // documents() must stay ahead of customers() for the search below.
    for (QWidget *part : {static_cast<QWidget *>(header), figures(), documents(), customers(), notices()})
        rows->addWidget(part);
    // findChild() returns the first table, that of documents(). The one of customers() has three
    // rows and so no index 3. This call is posted after the one in notices(), so the table takes
    // the focus when the panel has already been told to open.
    QMetaObject::invokeMethod(
        page, [page] { use(page->findChild<TableView *>()); }, Qt::QueuedConnection);
    return page;
}
