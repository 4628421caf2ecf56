/*
 * Builds the classic sheet as one flat list of blocks from top to bottom: company row, tax ids,
 * accent rule, title, parties, optional fields, document body and thank-you line.
 * buildClassicTemplate collects them and hands the list to documentPage, which makes the section.
 * Two sets of sizes run side by side: texts with a scale setting of their own start from the
 * unscaled sizes, while others take the copy scaled by fontScale.
 */
#include "documents/paper_colors.h"
#include "documents/sales/layouts/layout_parts.h"
#include "documents/sales/layouts/layouts.h"

using namespace Kit;

namespace {

constexpr PdfTemplateStyle sizes;

Block companyRow(const DocumentContext &document, const PdfTemplateStyle &style, const QColor &accent) {
    const PdfGenerationSettings &settings = document.settings;
    // The name starts from sizes and not from style, as style would multiply fontScale into a size
    // that companyNameScale already governs.
    const QList<Block> company = companyLines(
        document, {.size = sizes.companyNameSize * settings.companyNameScale, .color = accent, .bold = true},
        4, companyContacts(document, "Web: "), {.size = style.companyDetailSize});
    const BoxLook look{.padding = padding(10, 8),
                       .fill = PaperColor::panel,
                       .edges = Edges::all({0.5, PaperColor::line}),
                       .radius = 4};
    // An empty Block stands in when there are no company lines. That spares a bare panel and keeps
    // two entries in the list for the swap below.
    QList<RowChild> sides{buildCompanyLogo(document),
                          company.isEmpty() ? Block() : box(look, column(company))};
    if (settings.logoPosition == LogoPosition::right)
        sides.swapItemsAt(0, 1);
    return row({.spread = Spread::Ends, .gap = 12}, sides);
}

Block party(const QString &title, const QList<Block> &content, const PdfTemplateStyle &style) {
    const QMarginsF around = padding(style.blockPadding, style.blockPadding);
    const TextStyle label{.size = style.sectionLabelSize, .color = PaperColor::label, .bold = true};
    // Both boxes have the same padding, so the title and the lines under it start at the same
    // distance from the edge.
    return column({box({.padding = around, .fill = PaperColor::panel}, text(title, label)),
                   box({.padding = around}, column(QList<Block>{gap(style.blockGap)} + content))});
}

Block parties(const DocumentContext &document, const PdfTemplateStyle &style) {
    const TextStyle body{.size = style.bodySize};
    const TextStyle taxId{.size = style.companyDetailSize, .color = PaperColor::detail, .italic = true};
    // In line with the titles beside it.
    const Block numbers =
        box({.padding = {0, style.blockPadding, 0, 0}},
            numberAndDates(document, {.size = style.companyDetailSize, .bold = true}, body));
    return row({.spread = Spread::Ends, .gap = 12},
               {party("BILL TO", customerLines(document, body, taxId), style),
                document.shipTo.isEmpty() ? Block() : party("SHIP TO", lines(document.shipTo, body), style),
                numbers});
}

} // namespace

Section buildClassicTemplate(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    const QColor accent = settings.themeColor.value_or(PaperColor::ink);
    const PdfTemplateStyle style = sizes.scaled(settings.fontScale);

    QList<Block> blocks{companyRow(document, style, accent), gap(6)};
    blocks += lines(document.companyTaxIds, {.size = style.companyDetailSize, .color = PaperColor::label},
                    Align::Center);
    blocks += {
        rule({.color = accent, .height = 9}),
        text(document.title, {.size = sizes.titleSize * settings.docTitleScale, .bold = true}, Align::Center),
        gap(5), parties(document, style)};
    // The grid is tested before it is framed, as an empty one would leave a gap and a bare border.
    if (const Block fields =
            fieldGrid(document, 3, padding(style.blockPadding, 3),
                      {.size = style.companyDetailSize, .color = PaperColor::label, .bold = true},
                      {.size = style.bodySize}))
        blocks += {gap(5), box({.edges = Edges::all({0.5, PaperColor::line}), .radius = 4}, fields)};
    blocks.append(gap(5));
    // The body is given the unscaled sizes. Passing style would hand it values already multiplied
    // by fontScale.
    blocks += documentBody(document, {.style = sizes,
                                      .accent = accent,
                                      .tableHeadFill = accent,
                                      .cellPaddingH = sizes.cellPaddingH,
                                      .cellPaddingV = sizes.cellPaddingV});
    blocks += {gap(5), keptWithPrevious(thankYouLine(document, accent, true))};
    return documentPage(document, {20, 20, 20, 20}, blocks, {.size = 8 * settings.fontScale, .gapAbove = 20});
}
