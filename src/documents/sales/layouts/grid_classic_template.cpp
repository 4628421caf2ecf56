/*
 * Draws a bill as a ruled grid for A4, A5 and A6 in either orientation. sheetOf turns the paper
 * into measures, and GridClassic multiplies its texts and distances by them. The upper part,
 * header and item table, is built once in the constructor; page then joins it with a footer frame
 * made for the wanted place of the branding line. drawGridClassic tries the branding inside the
 * frame first, and makes the pages again with it in the page footer if the bill runs over one
 * page.
 */
#include "core/text/maker.h"
#include "documents/paper_colors.h"
#include "documents/sales/document_texts.h"
#include "documents/sales/item_table.h"
#include "documents/sales/layouts/layout_parts.h"
#include "documents/sales/layouts/layouts.h"
#include "documents/sales/payment.h"
#include "documents/sales/totals.h"

using namespace Kit;

namespace {

const Edge gridLine{0.5, PaperColor::note};

/// The measures that follow from the paper.
struct Sheet {
    QSizeF size;
    /// Of all texts and distances.
    qreal factor;
    // Besides setting the page margin, it is taken off the paper's width twice when totalsWidth
    // works out the landscape column.
    qreal sideMargin;
    qreal endMargin;
    qreal logoFactor;
    qreal serialWeight;
};

// The values are given by position, so they must follow the order of Sheet's fields. A5 upright,
// for example, gets factor 0.88, margins 15 and 8, logo factor 0.68 and serial weight 0.7.
Sheet sheetOf(PageSize size, bool landscape) {
    if (size == PageSize::a6)
        return landscape ? Sheet{a6.transposed(), 0.72, 12, 6, 0.6, 0.7} : Sheet{a6, 0.6, 10, 5, 0.4, 0.8};
    if (size == PageSize::a5)
        return landscape ? Sheet{a5.transposed(), 1, 18, 8, 0.9, 0.6} : Sheet{a5, 0.88, 15, 8, 0.68, 0.7};
    // A page size that is neither A6 nor A5 ends up here and is laid out as A4.
    return landscape ? Sheet{a4.transposed(), 1, 20, 10, 1, 0.9} : Sheet{a4, 1, 20, 12, 1, 0.6};
}

// Holds the measures and styles of one bill and builds its blocks from them. It keeps references
// to the document and its settings, so both must outlive it.
class GridClassic {
public:
    // The initialisers lean on each other in declaration order: the sheet needs the settings,
    // m_base needs m_factor, and the text styles need m_base. m_top comes last because header and
    // items read these members.
    explicit GridClassic(const DocumentContext &document)
        : m_document(document),
          m_settings(document.settings),
          m_sheet(sheetOf(m_settings.pageSize, m_settings.pdfLandscape)),
          m_factor(m_sheet.factor),
          m_base(m_settings.fontScale * m_factor),
          m_accent(m_settings.themeColor.value_or(Qt::black)),
          m_body{.size = 7.5 * m_base},
          m_bold{.size = m_body.size, .bold = true},
          m_top(flow({header(), items()})) {}

    // May be called repeatedly with either value. The upper part is reused, while the footer is
    // built anew, since its content depends on the flag.
    Section page(bool brandingInFrame) const {
        Section page = documentPage(m_document, padding(m_sheet.sideMargin, m_sheet.endMargin),
                                    {m_top, footer(brandingInFrame)}, {});
        page.pageSize = m_sheet.size;
        // The function is stored in the section and runs after this method has returned, so it
        // captures plain values and neither this nor the parameter by reference.
        page.footer = [branding = m_settings.showInvoiceFooterBranding, inFrame = brandingInFrame,
                       size = 7 * m_base](int number, int count) {
            // A single page shows the branding here if the frame does not, and otherwise a blank.
            // This covers the second attempt too: a bill that needed two pages with the line in
            // its frame may fit on one without it, and then the line appears here.
            const QString alone = branding && !inFrame ? Maker::brandingLine : " ";
            return pageFooter(count == 1 ? alone : pageText(number, count, branding),
                              {.size = size, .gapAbove = 5});
        };
        return page;
    }

private:
    // The type is used when no title is set; a title that is set but empty stays empty. The text
    // also forms the label of the number in facts, there without capitals.
    QString title() const { return m_document.invoice.invoiceTitle.value_or(m_document.invoice.type); }

    // The 2 is taken off the heading size after scaling, so the size does not shrink in
    // proportion: with docTitleScale 1 it is 10 at factor 1, but 5.2 at factor 0.6.
    Block header() const {
        const TextStyle heading{
            .size = 12 * m_factor * m_settings.docTitleScale - 2, .color = m_accent, .bold = true};
        // Customer and ship-to share the width left by the facts in the ratio 4 to 3. The facts
        // have no share and keep their own width.
        QList<Block> blocks{company(),
                            gap(0.5 * m_factor),
                            line(8),
                            text(title().toUpper(), heading, Align::Center),
                            gap(2 * m_factor),
                            row({.gap = 4 * m_factor}, {share(4, customer()), share(3, shipTo()), facts()})};
        const TextStyle label{.size = m_body.size - 1, .bold = true};
        if (const Block fields =
                fieldGrid(m_document, 3, padding(3 * m_factor, 3 * m_factor), label, m_body, gridLine))
            blocks += {gap(4 * m_factor), fields};
        return box({.padding = padding(7 * m_factor, 7 * m_factor), .edges = Edges::all(gridLine)},
                   column(blocks));
    }

    // With a logo the texts stand at its side, aligned to the start. Without one they are centred
    // and returned without a row, so no gap is left for the missing logo.
    Block company() const {
        const Block logo = buildCompanyLogo(m_document, m_sheet.logoFactor);
        const Align align = logo ? Align::Start : Align::Center;
        const TextStyle detail{.size = 8 * m_base};
        const TextStyle name{
            .size = 12 * m_factor * m_settings.companyNameScale, .color = m_accent, .bold = true};
        const QStringList ids = m_document.companyIds("PAN");
        // Exactly three ids are joined into one centred line below the company. With fewer they
        // follow the address as separate lines, so ids are printed in one of the two places and
        // not in both.
        const bool idsBelow = ids.size() == 3;
        const QStringList details = addressAndPhone(m_document, "Ph: ") + (idsBelow ? QStringList() : ids);
        const Block texts =
            column(QList{text(m_document.companyName(), name, align)} + lines(details, detail, align));
        QList<RowChild> sides{logo, texts};
        if (m_settings.logoPosition == LogoPosition::right)
            sides.swapItemsAt(0, 1);
        return column(
            {logo ? row({.spread = Spread::Ends, .middle = true, .gap = 8 * m_factor}, sides) : texts,
             idsBelow ? text(inOneLine(ids), detail, Align::Center) : Block()});
    }

    Block line(qreal height) const {
        return rule({.thickness = gridLine.thickness, .color = gridLine.color, .height = height});
    }

    Block spaced(const Block &content) const { return box({.padding = padding(0, 1.5 * m_factor)}, content); }

    Block labelled(const QString &label, const QStringList &texts) const {
        return spaced(
            row({.gap = 4 * m_factor}, {text(label, m_bold), share(1, column(lines(texts, m_body)))}));
    }

    // The context's customerTaxId decides whether there is a tax line, but the printed text is the
    // customer's gstin behind the label for the company's country.
    Block customer() const {
        const Customer &customer = m_document.invoice.customer;
        const QStringList texts =
            QStringList{customer.name} + m_document.customerContacts("Ph: ") + m_document.customerExtras;
        const bool withTaxId = !m_document.customerTaxId.isEmpty();
        return column(
            {labelled("Customer:", texts),
             withTaxId ? labelled(taxLabel(m_document.company.country) + ':', {customer.gstin}) : Block()});
    }

    // The context's shipTo serves as the test for whether to print. The lines themselves are made
    // afresh, to carry the "Ph: " prefix.
    Block shipTo() const {
        return m_document.shipTo.isEmpty()
                   ? Block()
                   : labelled("Ship To:", shipToLines(m_document.invoice.customer, "Ph: "));
    }

    Block facts() const {
        const QDateTime &date = m_document.invoice.date;
        QList<GridRow> rows;
        // Each fact is a row of three cells. The colon has a cell of its own with a fixed width,
        // so colons line up whatever the length of the labels.
        const auto add = [&](const QString &label, const QString &value) {
            rows.append({.cells = {spaced(text(label, m_bold, Align::End)),
                                   spaced(box({.width = 9 * m_base}, text(":", m_body, Align::Center))),
                                   spaced(wholeWords(value, m_body))}});
        };
        if (m_document.number)
            add(title() + " No", *m_document.number);
        add("Date", inOnePiece(formatPdfDate(date, m_settings.datePattern)));
        if (m_settings.showTimeInPdf)
            add("Time", inOnePiece(formatPdfTime(date, m_settings.pdfTimeFormat)));
        if (!m_document.dueDate.isEmpty())
            add("Due Date", inOnePiece(m_document.dueDate));
        return grid({}, rows);
    }

    Block items() const {
        // Small paper would squeeze the cells too much, so the inset has a floor: factor 0.6 gives
        // 2.4, which is raised to 3. Factor 0.88 gives 3.52 and factor 1 gives 4, both used as
        // they are.
        const qreal inset = std::clamp(4 * m_factor, 3.0, 6.0);
        return buildInvoiceTable(
            m_document, {.headSize = 7.5 * m_factor * m_settings.tableHeaderScale,
                         .size = 7.5 * m_factor * m_settings.tableItemsScale,
                         .cellPaddingH = inset,
                         .cellPaddingV = inset,
                         .columnScale = std::max(m_settings.tableItemsScale, m_settings.tableHeaderScale),
                         .serialWeight = m_sheet.serialWeight,
                         .metadata = m_settings.pageSize == PageSize::a4,
                         .shortTitles = !m_settings.pdfLandscape,
                         .border = gridLine,
                         .totalQuantity = true});
    }

    // Turns the entries of totalsOf into rows in their given order. A rule goes above Total and
    // NetAmount, and a gap above AmountPaid.
    Block totals() const {
        using enum TotalsEntry::Kind;
        // Text size here follows totalsScale and the paper, not fontScale. With factor 0.88 and
        // totalsScale 1 an ordinary row is 7.04 and the net amount 8.8.
        const qreal scale = m_factor * m_settings.totalsScale;
        QList<Block> rows;
        for (const TotalsEntry &entry : totalsOf(m_document)) {
            if (entry.kind == Total || entry.kind == NetAmount)
                rows.append(line(5));
            else if (entry.kind == AmountPaid)
                rows.append(gap(4 * m_factor));
            // Due and fully paid bills both end in a row "Balance" with the amount from amountDue,
            // in place of the entry's own label and amount.
            const bool isBalance = entry.kind == AmountDue || entry.kind == PaidInFull;
            const TextStyle style{.size = (entry.kind == NetAmount ? 10 : 8) * scale,
                                  .bold = entry.kind == Total || entry.kind == TotalDue ||
                                          entry.kind == NetAmount};
            rows.append(box({.padding = padding(0, 0.5)},
                            labelAndAmount(isBalance ? "Balance" : entry.label,
                                           isBalance ? m_document.money(amountDue(m_document)) : entry.amount,
                                           style)));
        }
        return column(rows);
    }

    // Upright, the column grows with the texts: factor 0.6 and totalsScale 1 give 120. Landscape,
    // it follows from the paper alone: a sheet 800 wide with side margins of 20 gives 0.32 * 760 =
    // 243.2, within the limits of 180 and 340.
    qreal totalsWidth() const {
        if (!m_settings.pdfLandscape)
            return 200 * m_factor * m_settings.totalsScale;
        return std::clamp(0.32 * (m_sheet.size.width() - 2 * m_sheet.sideMargin), 180.0, 340.0);
    }

    Block footer(bool brandingInFrame) const {
        const Block notes = buildAdditionalNotes(m_document, m_accent, m_body.size);
        // An empty box takes the share of missing notes, which keeps the totals at the far side of
        // the row.
        QList<Block> blocks{gap(10),
                            row({.gap = 12 * m_factor}, {share(1, notes ? notes : box({}, {})),
                                                         fixed(totalsWidth(), unbroken(totals()))}),
                            gap(10 * m_factor)};
        if (m_settings.showRoundOff)
            blocks.append(text(netAmountInWords(m_document), {.size = m_body.size - 1, .italic = true}));
        // Multiplication comes before the division by 50, so fractions of the size are kept. At
        // factor 1 a setting of 50 gives 40, and 75 gives 60.
        const Block signature =
            buildSignatureWidget(m_settings, 40 * m_factor * m_settings.signatureSizePx / 50, m_body.size);
        // As the scale does not go below 1, payment details stay at full size on small paper: a
        // base of 0.6 is raised to 1. The gap has no such floor and shrinks with the factor.
        const Block payment = buildBankUpiRow(
            m_document, {.accent = m_accent, .scale = std::max(m_base, 1.0), .gap = 12 * m_factor});
        if (const Block both = signatureAndPayment(m_document, signature, payment, 12 * m_factor))
            blocks += {gap(16 * m_factor), unbroken(both)};
        if (!m_settings.thankYouNote.isEmpty())
            blocks +=
                {gap(12 * m_factor),
                 text(m_settings.thankYouNote,
                      {.size = 8 * m_base, .color = PaperColor::detail, .italic = true}, Align::Center)};
        if (m_settings.showInvoiceFooterBranding && brandingInFrame)
            blocks += {gap(8 * m_factor), text(Maker::brandingLine,
                                               {.size = 7 * m_base, .color = PaperColor::label}, Align::End)};
        // Its top lies on the table's last line, and shows only where it begins a page.
        const Edge side{gridLine.thickness, Qt::black};
        return box(
            {.padding = {7 * m_factor, 0, 7 * m_factor, 2 * m_factor}, .edges = {side, gridLine, side, side}},
            column(blocks));
    }

    const DocumentContext &m_document;
    const PdfGenerationSettings &m_settings;
    const Sheet m_sheet;
    // Texts with a scale setting of their own multiply this one, so that fontScale does not count
    // for them too.
    const qreal m_factor;
    /// The factor of texts that grow with the company's text size.
    const qreal m_base;
    const QColor m_accent;
    const TextStyle m_body;
    const TextStyle m_bold;
    /// Its texts are shaped once, also when the pages are made twice.
    const Block m_top;
};

} // namespace

// Whether the branding line belongs in the frame depends on the page count, which is known only
// once the bill has been laid out.
PdfDocument drawGridClassic(const DocumentContext &document) {
    const GridClassic bill(document);
    PdfDocument paper({bill.page(true)});
    // Without branding the flag changes nothing on the page, so a second attempt would give the
    // same result. That case returns before the pages are counted.
    if (!document.settings.showInvoiceFooterBranding || paper.pageCount() < 2)
        return paper;
    // Now the line is left out of the frame and the page footer is told to carry it. The upper
    // part comes from the same object, so header and table are not built again.
    return PdfDocument({bill.page(false)});
}
