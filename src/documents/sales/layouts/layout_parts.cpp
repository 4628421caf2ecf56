/*
 * Builds the pieces that the sheet layouts have in common, from the page itself down to single
 * lines of text. The functions read the document context and its settings and return Kit blocks;
 * they keep nothing between calls. A layout puts its upper part together from the smaller helpers,
 * appends documentBody and hands the finished list to documentPage. A part with nothing to show
 * comes back as an empty Block or an empty list, so a caller can also leave out the gap that
 * belongs to it.
 */
#include "documents/sales/layouts/layout_parts.h"

#include "core/records/document_type.h"
#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"
#include "documents/sales/item_table.h"
#include "documents/sales/payment.h"
#include "documents/sales/totals.h"

using namespace Kit;

Section documentPage(const DocumentContext &document, const QMarginsF &margins, const QList<Block> &content,
                     const PageFooterLook &footer) {
    const PdfGenerationSettings &settings = document.settings;
    // The footer runs later, once the page number and the count are known. It therefore holds
    // copies of the look and the branding flag, not references to this function's parameters.
    Section page{.margins = margins,
                 .footer = [footer, branding = settings.showInvoiceFooterBranding](
                               int page, int count) { return pageFooter(page, count, branding, footer); },
                 .content = flow(content)};
    // A picture alone isn't enough: the full-page setting must be on as well, otherwise the layer
    // stays empty.
    if (settings.watermarkFullPage && !settings.watermark.isNull())
        page.behind = buildFullPageWatermark(settings.watermark, settings.watermarkOpacity);
    if (document.invoice.status == DocumentStatus::declined)
        page.front = buildDeclinedStamp();
    return page;
}

QStringList companyContacts(const DocumentContext &document, const QString &websiteLabel) {
    const PdfGenerationSettings &settings = document.settings;
    const CompanyInfo &company = document.company;
    // Each entry pairs a setting with its text and, where there is one, the label put before it.
    // The address has no label.
    return shownTexts({{settings.showAddress, company.address},
                       {settings.showPhone, company.phone, "Phone: "},
                       {settings.showEmail, company.email, "Email: "},
                       {settings.showWebsite, company.website, websiteLabel}});
}

QStringList addressAndPhone(const DocumentContext &document, const QString &phoneLabel) {
    return shownTexts({{document.settings.showAddress, document.company.address},
                       {document.settings.showPhone, document.company.phone, phoneLabel}});
}

QList<Block> companyLines(const DocumentContext &document, const TextStyle &nameStyle, qreal distance,
                          const QStringList &details, const TextStyle &style) {
    const QString name = document.companyName();
    // The empty list stands for a company with neither name nor details, and minimal's parties
    // relies on it to leave out the FROM title. With a name or a detail, the name's paragraph and
    // the gap are both there.
    if (name.isEmpty() && details.isEmpty())
        return {};
    return QList<Block>{text(name, nameStyle), gap(distance)} + lines(details, style);
}

// An empty input gives an empty list, so callers can join the result to other blocks without a
// test.
QList<Block> lines(const QStringList &texts, const TextStyle &style, Align align) {
    QList<Block> blocks;
    for (const QString &line : texts)
        blocks.append(text(line, style, align));
    return blocks;
}

QList<Block> customerLines(const DocumentContext &document, const TextStyle &style,
                           const TextStyle &taxIdStyle, Align align) {
    // A copy, so that bold stays with the name and the contacts and extras keep the caller's
    // style.
    TextStyle nameStyle = style;
    nameStyle.bold = true;
    QList<Block> blocks{text(document.invoice.customer.name, nameStyle, align)};
    blocks += lines(document.customerContacts(), style, align);
    // The tax id has a style of its own and so can't go through lines() with the contacts. It
    // stands between them and the extras.
    if (!document.customerTaxId.isEmpty())
        blocks.append(text(document.customerTaxId, taxIdStyle, align));
    return blocks + lines(document.customerExtras, style, align);
}

Block numberAndDates(const DocumentContext &document, const TextStyle &number, const TextStyle &date,
                     const QString &numberLabel, const QString &dueLabel) {
    QList<Block> blocks;
    // The number is optional and is left out with its label. The date is printed in any case, the
    // due date only when it has a text.
    if (document.number)
        blocks.append(text(numberLabel + *document.number, number, Align::End));
    blocks.append(text("Date: " + document.date, date, Align::End));
    if (!document.dueDate.isEmpty())
        blocks.append(text(dueLabel + document.dueDate, date, Align::End));
    return column(blocks);
}

Block fieldGrid(const DocumentContext &document, int columns, const QMarginsF &padding,
                const TextStyle &label, const TextStyle &value, const Edge &lines) {
    QList<GridRow> rows;
    for (const CustomFieldValue &field : document.customFields) {
        // A new row begins at the first field and whenever the last row is full. Seven fields in
        // three columns give rows of 3, 3 and 1 cells; the last row isn't filled up.
        if (rows.isEmpty() || rows.last().cells.size() == columns)
            rows.append(GridRow());
        rows.last().cells.append(
            box({.padding = padding}, column({text(field.label, label), text(field.value, value)})));
    }
    // Without fields the result is an empty Block, which the layouts test before they add distance
    // around the grid. The weights are one 1 for each column, which makes the widths equal.
    return rows.isEmpty() ? Block()
                          : grid({.weights = QList<qreal>(columns, 1),
                                  .edges = Edges::all(lines),
                                  .columnLines = lines,
                                  .rowLines = lines},
                                 rows);
}

Block signatureAndPayment(const DocumentContext &document, const Block &signature, const Block &payment,
                          qreal gap) {
    if (!signature && !payment)
        return {};
    // An empty box takes the place of the missing side, so that the other one stays at its own
    // end. With a payment block alone and the signature set to the left, the row is {nothing,
    // payment} and the payment stands at the far end.
    const Block nothing = box({}, {});
    QList<RowChild> sides{signature ? signature : nothing, payment ? payment : nothing};
    // The list starts with the signature first, so only the right-hand setting needs a swap.
    if (document.settings.signaturePosition == LogoPosition::right)
        sides.swapItemsAt(0, 1);
    return row({.spread = Spread::Ends, .gap = gap}, sides);
}

// The sizes in look.style must be unscaled, because each is multiplied here by the scale of its
// own section. Pass the layout's plain sizes, not the result of scaled(): a body size of 8 at a
// font scale of 1.25 gives notes of 10, but a style already scaled would give 12.5.
QList<Block> documentBody(const DocumentContext &document, const BodyLook &look) {
    const PdfGenerationSettings &settings = document.settings;
    // Head and items have separate scales, and the columns follow the larger one. With items at 1
    // and the head at 1.2, columnScale is 1.2.
    const Block items = buildInvoiceTable(
        document, {.headSize = look.style.tableFontSize * settings.tableHeaderScale,
                   .headFill = look.tableHeadFill,
                   .headColor = look.tableHeadColor,
                   .size = look.style.tableFontSize * settings.tableItemsScale,
                   .cellPaddingH = look.cellPaddingH,
                   .cellPaddingV = look.cellPaddingV,
                   .columnScale = std::max(settings.tableItemsScale, settings.tableHeaderScale)});

    const Block notes = buildAdditionalNotes(document, look.accent, look.style.bodySize * settings.fontScale);
    const Block totals = buildEnhancedTotals(
        document, look.accent, TotalsLook::usual(look.style.totalsFontSize * settings.totalsScale));
    // The notes take the share of the width beside the totals. Without notes an empty box takes
    // that share, so that the totals keep their place.
    QList<Block> blocks{items, gap(5), row({.gap = 20}, {share(1, notes ? notes : box({}, {})), totals})};

    // The font scale reaches the caption but not the picture, whose height is a setting of its
    // own.
    const Block signature = buildSignatureWidget(settings, settings.signatureSizePx, 9 * settings.fontScale);
    const Block payment = buildBankUpiRow(document, {.accent = look.accent, .scale = settings.fontScale});
    // The gap is added together with the row, so a document with neither signature nor payment
    // ends at the totals.
    if (const Block both = signatureAndPayment(document, signature, payment, 20))
        blocks += {gap(look.gapAbovePayment), both};
    return blocks;
}

Block thankYouLine(const DocumentContext &document, const QColor &color, bool italic) {
    const PdfGenerationSettings &settings = document.settings;
    // An empty note gives an empty Block, not an empty paragraph.
    if (settings.thankYouNote.isEmpty())
        return {};
    return text(settings.thankYouNote,
                {.size = 10 * settings.fontScale, .color = color, .bold = true, .italic = italic},
                Align::Center);
}
