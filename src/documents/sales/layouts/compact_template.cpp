/*
 * Lays a sales document out on an A6 page with small texts. Styles derives the shared colours and
 * text sizes once from the settings, and heading, customer and details draw on it, while the item
 * table is sized by its own settings. buildCompactTemplate appends the blocks in reading order,
 * from the heading through table and totals to notes, signature, payment and thank-you note, and
 * leaves out optional ones without content. The paper size is set last, on the finished section.
 */
#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"
#include "documents/sales/item_table.h"
#include "documents/sales/layouts/layout_parts.h"
#include "documents/sales/layouts/layouts.h"
#include "documents/sales/payment.h"
#include "documents/sales/totals.h"

using namespace Kit;

namespace {

/// How much smaller than on a sheet the texts are.
constexpr qreal shrink = 0.78;
// It is not multiplied by shrink, but by the table's own scale settings. With every scale at 1 the
// table's texts are 4, next to 3.9 for the body.
constexpr qreal tableSize = 4;
constexpr qreal margin = 12;
const Edge border{0.5, QColor("#BDBDBD")};

// Members are initialised in the order of their declaration, so unit must stay before body, and
// body before bold and grey, which copy its size. A fontScale of 1 gives a unit of 0.78 and a body
// of 3.9; 1.5 gives 1.17 and 5.85.
struct Styles {
    explicit Styles(const PdfGenerationSettings &settings)
        : accent(settings.themeColor.value_or(Qt::black)),
          unit(settings.fontScale * shrink),
          body{.size = 5 * unit},
          bold{.size = body.size, .bold = true},
          grey{.size = body.size, .color = PaperColor::detail} {}

    QColor accent;
    qreal unit;
    TextStyle body;
    TextStyle bold;
    TextStyle grey;
};

Block heading(const DocumentContext &document, const Styles &styles) {
    const PdfGenerationSettings &settings = document.settings;
    // Title and company name follow their own scale settings and ignore fontScale. At a scale of 1
    // they are 3.9 and 6.24.
    const QList<Block> names{
        text(document.title,
             {.size = 5 * shrink * settings.docTitleScale, .color = styles.accent, .bold = true}),
        text(document.companyName(), {.size = 8 * shrink * settings.companyNameScale, .bold = true})};
    const QStringList details = addressAndPhone(document, "Phone: ") + document.companyTaxIds;
    // The texts take the width the logo leaves. The list has two entries even if the logo is an
    // empty block, so the swap stays valid.
    QList<RowChild> sides{buildCompanyLogo(document, 0.5),
                          share(1, column(names + lines(details, styles.grey)))};
    if (settings.logoPosition == LogoPosition::right)
        sides.swapItemsAt(0, 1);
    return row({.gap = 3}, sides);
}

Block customer(const DocumentContext &document, const Styles &styles) {
    const PdfGenerationSettings &settings = document.settings;
    const Customer &customer = document.invoice.customer;
    // Each text is paired with the switch that shows it. The tax id has a plain true, as no
    // setting is consulted for it here.
    const QStringList details = shownTexts({{settings.showCustomerBusinessName, customer.businessName},
                                            {settings.showCustomerAddress, customer.address},
                                            {true, document.customerTaxId}});
    QList<Block> blocks{text("Bill To:", styles.bold), gap(1), text(customer.name, styles.body)};
    blocks += lines(details + document.customerExtras, styles.grey);
    if (!document.shipTo.isEmpty())
        blocks +=
            QList<Block>{gap(3), text("Ship To:", styles.bold), gap(1)} + lines(document.shipTo, styles.grey);
    return column(blocks);
}

// The date goes in first and the number is put before it, so the order is number, date, due date.
// Without a number or due date the list still holds the date.
Block details(const DocumentContext &document, const Styles &styles) {
    QStringList facts{"Date: " + document.date};
    if (document.number)
        facts.prepend("No: " + *document.number);
    if (!document.dueDate.isEmpty())
        facts.append("Due: " + document.dueDate);
    const Block numbers =
        column(QList<Block>{text("Invoice Details:", styles.bold), gap(1)} + lines(facts, styles.body));
    const BoxLook cell{.padding = padding(2, 2)};
    // Equal weights give customer and numbers half the width each, with one line style for the
    // frame and the divider.
    return grid({.weights = {1, 1}, .edges = Edges::all(border), .columnLines = border},
                {GridRow{.cells = {box(cell, customer(document, styles)), box(cell, numbers)}}});
}

Block items(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    // Titles and figures share the columns, so the larger of their two scales sets the column
    // width: items at 1 and headers at 1.3 give 1.3.
    return buildInvoiceTable(document,
                             {.headSize = tableSize * settings.tableHeaderScale,
                              .headFill = QColor("#EEEEEE"),
                              .size = tableSize * settings.tableItemsScale,
                              .cellPaddingH = 2,
                              .cellPaddingV = 1.2,
                              .columnScale = std::max(settings.tableItemsScale, settings.tableHeaderScale),
                              .metadata = false,
                              .ruleThickness = 0.5,
                              .totalQuantity = true});
}

} // namespace

Section buildCompactTemplate(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    const Styles styles(settings);

    QList<Block> blocks{heading(document, styles), gap(4), details(document, styles)};
    if (const Block fields = fieldGrid(document, 3, padding(3, 3), styles.bold, styles.body))
        blocks += {gap(4), box({.edges = Edges::all(border)}, fields)};
    blocks +=
        {gap(6), items(document), gap(2),
         row({.spread = Spread::End},
             {buildEnhancedTotals(document, styles.accent, TotalsLook::compact(settings.totalsScale))})};
    if (const QStringList returned = returnInfoLines(document.invoice, settings.amountSeparator);
        !returned.isEmpty())
        blocks += QList<Block>{gap(4)} + lines(returned, {.size = tableSize * settings.tableItemsScale,
                                                          .color = PaperColor::detail,
                                                          .bold = true});
    // A missing note and an empty one are treated alike, so no heading is left standing alone.
    if (const QString notes = document.invoice.notes.value_or(QString()); !notes.isEmpty())
        blocks += {gap(4), column({text("Notes:", styles.bold), gap(1), text(notes, styles.grey)})};

    const qreal footSize = 3.8 * settings.fontScale;
    // The size setting counts relative to 50: a value of 50 gives 22, and 100 gives 44.
    const Block signature = buildSignatureWidget(settings, settings.signatureSizePx / 50 * 22, footSize, 1.5);
    // The scale is held at 1 or more, so payment details and QR code do not shrink with the other
    // texts. At fontScale 1 the unit is 0.78 and 1 is used; the unit takes over once fontScale
    // exceeds about 1.28.
    const Block payment = buildBankUpiRow(document, {.accent = styles.accent,
                                                     .scale = std::max(styles.unit, 1.0),
                                                     .headingSize = 5.8,
                                                     .bankSize = 5.2,
                                                     .upiSize = 5,
                                                     .gap = 6,
                                                     .qrSize = 50,
                                                     .sectionPadding = 4});
    if (const Block both = signatureAndPayment(document, signature, payment, 6))
        blocks += {gap(5), both};
    if (!settings.thankYouNote.isEmpty())
        blocks +=
            {gap(8), keptWithPrevious(text(settings.thankYouNote,
                                           {.size = 8 * styles.unit, .color = styles.accent, .bold = true},
                                           Align::Center))};

    // The foot size is shared with the signature above. documentPage is not told the paper here,
    // so the A6 size has to be assigned to its result.
    Section page = documentPage(document, padding(margin, margin), blocks, {.size = footSize, .gapAbove = 4});
    page.pageSize = a6;
    return page;
}
