/*
 * Builds the executive sheet: a header beside an accent bar, a centred title, a row of cards for
 * the parties and extra fields, the document body, and a closing rule with the thank-you line.
 * buildExecutiveTemplate picks the accent and the scaled style once and passes them to header and
 * parties, which return one block each. As in a plain column, the order of the list is the order
 * on the page.
 */
#include "documents/paper_colors.h"
#include "documents/sales/layouts/layout_parts.h"
#include "documents/sales/layouts/layouts.h"

using namespace Kit;

namespace {

// Three measures are set here and the rest keep the defaults of PdfTemplateStyle.
constexpr PdfTemplateStyle sizes{.companyDetailSize = 9, .blockPadding = 8, .blockGap = 6};

const QColor companyName("#424242");

Block header(const DocumentContext &document, const PdfTemplateStyle &style, const QColor &accent) {
    const PdfGenerationSettings &settings = document.settings;
    // The accent is captured by value because the painting function goes into a block that
    // outlives this call; a reference would dangle.
    const Block bar =
        painted({8, 96}, [accent](QPainter &painter, const QRectF &area) { painter.fillRect(area, accent); });
    const Block logo = buildCompanyLogo(document);
    const bool logoLeft = settings.logoPosition == LogoPosition::left;

    const QList<Block> company = companyLines(
        document,
        {.size = sizes.companyNameSize * settings.companyNameScale, .color = companyName, .bold = true},
        style.blockGap, companyContacts(document) + document.companyTaxIds,
        {.size = style.companyDetailSize});
    const Block numbers = numberAndDates(document, {.size = style.bodySize, .bold = true},
                                         {.size = style.bodySize}, "# ", "Due: ");
    // A logo that is not on the left goes above the numbers in the last column. An empty Block
    // fills the place it does not take, so it is drawn once.
    const QList<Block> last{logoLeft ? Block() : logo, gap(style.blockGap), numbers};
    return row({.gap = 14}, {fixed(8, bar), logoLeft ? logo : Block(), share(1, column(company)),
                             box({.padding = {2, 0, 0, 0}}, column(last, Across::End))});
}

Block card(const PdfTemplateStyle &style, const Block &content) {
    return box({.padding = padding(style.blockPadding, style.blockPadding),
                .edges = Edges::all({0.7, PaperColor::line}),
                .radius = 6},
               content);
}

Block parties(const DocumentContext &document, const PdfTemplateStyle &style, const QColor &accent) {
    const auto party = [&](const QString &title, const QStringList &content) {
        QList<Block> blocks{text(title, {.size = style.bodySize, .color = accent, .bold = true}), gap(6)};
        // Trimming serves the test alone: a line of blanks is dropped, while other lines keep
        // their spaces.
        for (const QString &line : content)
            if (!line.trimmed().isEmpty())
                blocks.append(text(line, {.size = style.bodySize}));
        return share(1, card(style, column(blocks)));
    };
    QStringList customer = QStringList(document.invoice.customer.name) + document.customerContacts();
    if (!document.customerTaxId.isEmpty())
        customer.append(document.customerTaxId);
    QList<RowChild> columns{party("BILL TO", customer + document.customerExtras)};
    if (!document.shipTo.isEmpty())
        columns.append(party("SHIP TO", document.shipTo));
    const Block fields = fieldGrid(document, 2, {0, 4, 8, 0},
                                   {.size = style.bodySize - 1, .color = PaperColor::label, .bold = true},
                                   {.size = style.bodySize});
    // Without fields an empty box still takes its share, so the party cards do not widen. With one
    // party its card gets half of the shared width, with two a third each.
    columns.append(share(1, fields ? card(style, fields) : box({}, {})));
    return row({.gap = 14}, columns);
}

} // namespace

Section buildExecutiveTemplate(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    const QColor accent = settings.themeColor.value_or(PaperColor::ink);
    const PdfTemplateStyle style = sizes.scaled(settings.fontScale);
    // A title made of blanks hides the line here.
    const QString ownTitle = document.invoice.invoiceTitle.value_or(QString());
    // The test is for an empty title, not a blank one. Two spaces count as a title of their own
    // and print as blanks, whereas no title falls back to document.title.
    const QString title = ownTitle.isEmpty() ? document.title : ownTitle.toUpper();

    QList<Block> blocks{
        header(document, style, accent),
        gap(3),
        text(title, {.size = sizes.titleSize * settings.docTitleScale, .color = accent, .bold = true},
             Align::Center),
        gap(3),
        parties(document, style, accent),
        gap(5)};
    blocks += documentBody(document, {.style = sizes, .accent = accent, .tableHeadFill = accent});
    // Rule, gap and thank-you line form one column, so that they are tied to the preceding block
    // as a unit.
    blocks += {gap(5), keptWithPrevious(column({rule({.thickness = 2, .color = accent}), gap(5),
                                                thankYouLine(document, accent)}))};
    return documentPage(document, {20, 20, 20, 20}, blocks, {.size = 8 * settings.fontScale, .gapAbove = 16});
}
