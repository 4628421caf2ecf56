/*
 * Builds report documents and the headers and footers that go with them. Each report becomes a
 * section of its own, with the company's letterhead at the top, then its figures, its table and a
 * panel with the summary. The page text, the footer and the table are also offered separately, so
 * that other documents can use the same look.
 */
#include "documents/report_document.h"

#include "core/text/app_date.h"
#include "core/text/maker.h"
#include "documents/paper_colors.h"

using namespace Kit;

namespace {

// Three spaces part the figures in a summary line, so the single spaces within a figure don't
// split it.
constexpr const char *betweenFigures = "   ";

Section sectionOf(const Letterhead &letterhead, const Report &report, bool showBranding) {
    // Built once for the section, so its pages repeat the same header with the same date.
    const Block head =
        column({PdfReportHeader::build(letterhead.company, letterhead.date(AppDate::now()), report.title),
                report.subtitle, gap(12)});
    QList<Block> lines;
    for (const QString &line : report.summary) {
        QStringList figures = line.split(betweenFigures);
        // "Total: 5   Tax: 2" is split into "Total: 5" and "Tax: 2". They go through inOnePiece
        // one by one and are joined again by the same three spaces, which it therefore doesn't
        // touch.
        std::ranges::transform(figures, figures.begin(), inOnePiece);
        lines.append(text(figures.join(betweenFigures), {.size = 10, .bold = true}, Align::End));
    }
    const BoxLook panel{.padding = padding(10, 10), .fill = PaperColor::panel, .radius = 4};
    // A report without a summary gets empty blocks in place of the gap and the panel, so no empty
    // box is drawn.
    return {.margins = QMarginsF(report.margin, report.margin, report.margin, report.margin),
            .header = [head](int) { return head; },
            .footer = [showBranding](int page, int count) { return pageFooter(page, count, showBranding); },
            .content = flow({report.figures, reportTable(report), lines.isEmpty() ? Block() : gap(12),
                             lines.isEmpty() ? Block() : box(panel, column(lines))})};
}

} // namespace

Block reportTable(const Report &report) {
    const TableLook look{.head{.size = report.headSize, .color = Qt::white, .bold = true},
                         .headFill = PaperColor::ink,
                         .cell{.size = report.cellSize},
                         .oddFill = PaperColor::oddRow,
                         .leastRowHeight = report.leastRowHeight};
    return textTable(look, report.columns, report.rows);
}

PdfDocument reportDocument(const Letterhead &letterhead, const QList<Report> &reports, bool showBranding) {
    QList<Section> sections;
    for (const Report &report : reports)
        sections.append(sectionOf(letterhead, report, showBranding));
    return PdfDocument(sections);
}

// Page 2 of 5 gives "Page 2 of 5", followed by the branding line if it is wanted.
QString pageText(int page, int count, bool showBranding) {
    const QString counter = QString("Page %1 of %2").arg(page).arg(count);
    return showBranding ? counter + "  -  " + Maker::brandingLine : counter;
}

// Makes the usual page text and leaves the drawing to the overload below, which takes any line.
Block pageFooter(int page, int count, bool showBranding, const PageFooterLook &look) {
    return pageFooter(pageText(page, count, showBranding), look);
}

Block pageFooter(const QString &line, const PageFooterLook &look) {
    // The margins run left, top, right, bottom, so the indent applies to both sides.
    return box({.padding = QMarginsF(look.indent, look.gapAbove, look.indent, look.gapBelow)},
               text(line, {.size = look.size, .color = PaperColor::label}, Align::End));
}

Block PdfReportHeader::build(const std::optional<CompanyInfo> &company, const QString &dateText,
                             const QString &title) {
    const TextStyle detail{.size = 9, .color = PaperColor::detail};
    // Without a company the header is built from a default CompanyInfo, so the title and the date
    // still appear.
    const CompanyInfo info = company.value_or(CompanyInfo());
    QList<Block> lines{text(info.name, {.size = 14, .color = PaperColor::ink, .bold = true})};
    // In the order of printing. An entry with an empty value is left out together with its label,
    // so "Phone: " can't stand alone; the name above is added without that check.
    const std::pair<QString, QString> details[] = {{"", info.address},
                                                   {"Phone: ", info.phone},
                                                   {"Email: ", info.email},
                                                   {"", info.website},
                                                   {taxLabel(info.country) + ": ", info.gstin}};
    for (const auto &[label, value] : details)
        if (!value.isEmpty())
            lines.append(text(label + value, detail));
    return column(
        {row({.gap = 12}, {share(1, column(lines)),
                           column({text(title, {.size = 12, .color = PaperColor::ink, .bold = true}), gap(4),
                                   text("Date: " + dateText, detail)},
                                  Across::End)}),
         rule({.thickness = 1.2, .color = PaperColor::ink, .height = 11.2})});
}
