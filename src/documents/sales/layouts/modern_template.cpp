/*
 * Lays out a sales document between coloured bands that run to the edges of the paper. The first
 * band holds logo and company, with the company's tax ids in a second one directly below; cards
 * for the parties and the custom fields follow, then the shared documentBody and a closing band
 * with the thank-you note. The bands depend on the page margins: each band undoes the side margin
 * that buildModernTemplate gives to documentPage, so both use the same constant. The top margin is
 * zero for the first band's sake, and a page header makes up for it on later pages.
 */
#include "documents/paper_colors.h"
#include "documents/sales/layouts/layout_parts.h"
#include "documents/sales/layouts/layouts.h"

using namespace Kit;

namespace {

constexpr PdfTemplateStyle sizes{
    .companyNameSize = 15, .companyDetailSize = 10, .sectionLabelSize = 10, .blockGap = 8};

/// Bands run from edge to edge, everything else stands this far inside.
constexpr qreal side = 20;

// The outer box has a negative padding that takes back the page margin: 20 of margin and -20 of
// padding put the fill at the paper's edge. The inner box pads the content, so a caller that wants
// it in line with the rest of the page passes side again.
Block band(const QColor &fill, const QMarginsF &padding, const Block &content) {
    return box({.padding = {-side, 0, -side, 0}}, box({.padding = padding, .fill = fill}, content));
}

Block header(const DocumentContext &document, const PdfTemplateStyle &style) {
    const PdfGenerationSettings &settings = document.settings;
    // The texts are white because they stand on the accent. The name uses the unscaled size with
    // its own scale, the details the size already scaled in style.
    const QList<Block> company = companyLines(
        document,
        {.size = sizes.companyNameSize * settings.companyNameScale, .color = Qt::white, .bold = true},
        style.blockGap, companyContacts(document), {.size = style.companyDetailSize, .color = Qt::white});
    // The logo comes first by default and changes places with the company when it is set to the
    // right. The company's column takes the share of the width that is left beside it.
    QList<RowChild> sides{buildCompanyLogo(document), shareUpTo(1, column(company))};
    if (settings.logoPosition == LogoPosition::right)
        sides.swapItemsAt(0, 1);
    return row({.spread = Spread::Ends, .gap = 12}, sides);
}

// The padding of 10 at the top is repeated in parties, where it lowers the number and dates to the
// height of the card titles. Change both together.
Block card(const QList<Block> &content) {
    return box({.padding = padding(10, 10), .fill = PaperColor::panel, .radius = 6}, column(content));
}

Block parties(const DocumentContext &document, const PdfTemplateStyle &style, const QColor &accent) {
    const TextStyle body{.size = style.bodySize};
    const auto party = [&](const QString &title, const QList<Block> &content) {
        const TextStyle label{.size = style.sectionLabelSize, .color = accent, .bold = true};
        return card(QList<Block>{text(title, label), gap(4)} + content);
    };
    // A copy of the body style, so that italics stay with the tax id.
    TextStyle taxId = body;
    taxId.italic = true;
    // In line with the titles beside it.
    const Block numbers = box({.padding = {0, 10, 0, 0}},
                              numberAndDates(document, {.size = style.bodySize, .bold = true}, body));
    // Customer and ship-to address get cards, the number and dates stand bare beside them. Without
    // a ship-to address an empty Block takes the middle place and no card is made.
    return row({.spread = Spread::Ends, .gap = 12},
               {party("BILL TO", customerLines(document, body, taxId)),
                document.shipTo.isEmpty() ? Block() : party("SHIP TO", lines(document.shipTo, body)),
                numbers});
}

} // namespace

Section buildModernTemplate(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    const QColor accent = settings.themeColor.value_or(QColor("#C8231C"));
    const PdfTemplateStyle style = sizes.scaled(settings.fontScale);

    QList<Block> blocks{band(accent, {side, 12, side, 7}, header(document, style))};
    // This band has no padding above and follows the header without a gap, so the two look like
    // one coloured area.
    if (!document.companyTaxIds.isEmpty()) {
        const TextStyle taxIds{.size = style.companyDetailSize, .color = Qt::white, .italic = true};
        blocks.append(
            band(accent, {side, 0, side, 7}, column(lines(document.companyTaxIds, taxIds, Align::Center))));
    }
    // The title is the one text here that isn't on a band or in a card, and it keeps the default
    // text colour instead of the accent.
    blocks += {
        gap(6),
        text(document.title, {.size = sizes.titleSize * settings.docTitleScale, .bold = true}, Align::Center),
        gap(8), parties(document, style, accent), gap(8)};
    // The gap of 8 above is there already, so the card brings only the one below it. Labels are
    // one point smaller than the values.
    if (const Block fields =
            fieldGrid(document, 3, {0, 4, 8, 0}, {.size = style.bodySize - 1, .color = accent, .bold = true},
                      {.size = style.bodySize}))
        blocks += {card({fields}), gap(8)};
    blocks.append(gap(3));
    // The unscaled sizes go in here, because documentBody applies the section scales itself.
    blocks += documentBody(document, {.style = sizes,
                                      .accent = accent,
                                      .tableHeadFill = accent,
                                      .cellPaddingH = sizes.cellPaddingH,
                                      .cellPaddingV = sizes.cellPaddingV,
                                      .gapAbovePayment = 16});
    // The band is added whether or not there is a thank-you note.
    blocks += {expandingGap(),
               keptWithPrevious(band(accent, padding(8, 8), column({thankYouLine(document, Qt::white)})))};

    // Top and bottom margins are 0, which lets the first band start at the top of the paper. The
    // header set below then gives page 2 and later a gap of 20, while page 1 gets none. The footer
    // brings its own distances of 8 above and below.
    Section page = documentPage(document, {side, 0, side, 0}, blocks,
                                {.size = 8 * settings.fontScale, .gapAbove = 8, .gapBelow = 8, .indent = 10});
    // Printers can't print at the paper's edge.
    page.header = [](int number) { return number > 1 ? gap(side) : Block(); };
    return page;
}
