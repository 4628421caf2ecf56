/*
 * Lays out a sales document with little colour: small labels in the accent, a thin rule and a pale
 * table head. Number, dates and logo come first, then one line of contacts, the title, the parties
 * and any custom fields; the shared documentBody and the thank-you line follow. The scaled style
 * and the two text looks made from it are set up once and passed to the helpers. Company name and
 * title start from the unscaled sizes instead, since they have scales of their own.
 */
#include "documents/paper_colors.h"
#include "documents/sales/layouts/layout_parts.h"
#include "documents/sales/layouts/layouts.h"

using namespace Kit;

namespace {

// Sizes that aren't named here keep the defaults of PdfTemplateStyle, such as 8 for the body and
// 10 for the title.
constexpr PdfTemplateStyle sizes{
    .companyNameSize = 12, .companyDetailSize = 9, .sectionLabelSize = 9, .blockGap = 5};

// The style in here is already scaled by the font scale, and both text looks take their sizes from
// it. It isn't the one to give to documentBody, which does its own scaling.
struct Looks {
    PdfTemplateStyle style;
    TextStyle label;
    TextStyle body;
};

Block topRow(const DocumentContext &document, const Looks &looks) {
    const Block distance = gap(looks.style.blockGap);
    QList<Block> number;
    // The distance belongs to the number, so the list can be put straight in front of the dates,
    // and without a number the column starts at DATE.
    if (document.number)
        number = {text(*document.number, looks.body), distance};
    QList<Block> dates{text("DATE", looks.label), text(document.date, looks.body)};
    if (!document.dueDate.isEmpty())
        dates += {distance, text("DUE DATE", looks.label), text(document.dueDate, looks.body)};

    const Block logo = buildCompanyLogo(document);
    // Without a logo, number and dates part and take one end each. With one, they share a single
    // column opposite the logo.
    if (!logo)
        return row({.spread = Spread::Ends, .gap = 12}, {column(number), column(dates, Across::End)});
    QList<RowChild> sides{logo, column(number + dates)};
    if (document.settings.logoPosition == LogoPosition::right)
        sides.swapItemsAt(0, 1);
    return row({.spread = Spread::Ends, .gap = 12}, sides);
}

// Phone, e-mail and website are separate children of the row, so that they can spread over the
// width; companyContacts would give lines to stack. The address isn't among them, because it
// stands under FROM.
Block contactLine(const DocumentContext &document, const TextStyle &style) {
    const PdfGenerationSettings &settings = document.settings;
    const CompanyInfo &company = document.company;
    QList<RowChild> contacts;
    if (settings.showPhone && !company.phone.isEmpty())
        contacts.append(text("Ph: " + company.phone, style));
    if (settings.showEmail && !company.email.isEmpty())
        contacts.append(text(company.email, style));
    if (settings.showWebsite && !company.website.isEmpty())
        contacts.append(text(company.website, style));
    return row({.spread = Spread::Evenly, .middle = true, .gap = 8}, contacts);
}

Block parties(const DocumentContext &document, const Looks &looks) {
    const PdfGenerationSettings &settings = document.settings;
    // Puts the title and the usual gap over the content. Only BILL TO asks for another alignment
    // than the start.
    const auto party = [&](const QString &title, const QList<Block> &content, Across across = Across::Start) {
        return column(QList<Block>{text(title, looks.label), gap(looks.style.blockGap)} + content, across);
    };
    TextStyle taxId = looks.body;
    taxId.italic = true;
    // The address needs its setting and company information in the settings. Otherwise the list of
    // details is empty, and companyLines returns nothing when the name is empty too.
    const bool hasAddress = settings.showAddress && settings.companyInfo;
    // The tax ids are joined on afterwards, so they alone are enough to bring up the FROM title.
    // The distance of 0 sets the address directly under the name.
    const QList<Block> company =
        companyLines(document, {.size = sizes.companyNameSize * settings.companyNameScale, .bold = true}, 0,
                     hasAddress ? QStringList(document.company.address) : QStringList(), looks.body) +
        lines(document.companyTaxIds, taxId);
    const Block shipTo =
        document.shipTo.isEmpty() ? Block() : party("SHIP TO", lines(document.shipTo, looks.body));
    // An empty box holds the first place when there is nothing to say about the company, so that
    // BILL TO stays at the other end. BILL TO aligns its texts as well as its column to the end.
    return row({.spread = Spread::Ends, .gap = 12},
               {company.isEmpty() ? box({}, {}) : party("FROM", company), shipTo,
                party("BILL TO", customerLines(document, looks.body, taxId, Align::End), Across::End)});
}

} // namespace

Section buildMinimalTemplate(const DocumentContext &document) {
    const PdfGenerationSettings &settings = document.settings;
    const QColor accent = settings.themeColor.value_or(PaperColor::detail);
    const PdfTemplateStyle style = sizes.scaled(settings.fontScale);
    const Looks looks{
        style, {.size = style.sectionLabelSize, .color = accent, .bold = true}, {.size = style.bodySize}};

    QList<Block> blocks{
        topRow(document, looks),
        gap(5),
        contactLine(document, looks.body),
        rule({.thickness = 0.5, .color = PaperColor::line, .height = 6}),
        gap(2),
        text(document.title,
             {.size = sizes.companyNameSize * settings.docTitleScale, .color = accent, .bold = true},
             Align::Center),
        gap(4),
        parties(document, looks)};
    // The padding leaves 8 to the right of each cell and 6 below it, which separates the fields
    // without lines. The gap above is added only when there are fields.
    if (const Block fields = fieldGrid(document, 3, {0, 0, 8, 6}, {.size = style.bodySize, .bold = true},
                                       {.size = style.bodySize}))
        blocks += {gap(8), fields};
    blocks.append(gap(5));
    // This passes the unscaled sizes, as documentBody needs them. The pale head sets black text in
    // place of the default white.
    blocks += documentBody(
        document,
        {.style = sizes, .accent = accent, .tableHeadFill = PaperColor::line, .tableHeadColor = Qt::black});
    blocks += {gap(20), keptWithPrevious(thankYouLine(document, accent))};
    return documentPage(document, {20, 20, 20, 20}, blocks, {.size = 8 * settings.fontScale, .gapAbove = 20});
}
