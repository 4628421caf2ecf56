/*
 * Turns a ReportPaper into one Report and hands it to reportDocument. The last part supplies the
 * table of the report itself; tiles, headings and the tables of earlier parts are stacked into a
 * flow that becomes its figures, above that table. Each part passes through reportOf, whichever of
 * the two places it ends up in.
 */
#include "documents/report_paper_pdf.h"

#include "documents/paper_colors.h"
#include "documents/report_document.h"

using namespace Kit;

namespace {

Block tileRow(const QList<ReportPaper::Tile> &tiles) {
    QList<RowChild> boxes;
    for (const auto &[label, value] : tiles)
        boxes.append(share(1, box({.padding = padding(8, 8), .fill = PaperColor::panel, .radius = 4},
                                  column({text(label, {.size = 8, .color = PaperColor::detail}), gap(2),
                                          fittedText(value, {.size = 10, .bold = true})}))));
    return row({.gap = 6}, boxes);
}

Report reportOf(const ReportPaper::Part &part) {
    // Row texts and columns are both asked for with InPdf, so that cells and heads stay in step.
    Report report{.rows = part.table.texts(InPdf)};
    for (const int index : part.table.columnsIn(InPdf)) {
        const ReportColumn &column = part.table.column(index);
        const bool atEnd = column.isFigure() || column.kind == ReportColumn::Position;
        report.columns.append({column.head, atEnd ? Align::End : Align::Start});
    }
    if (part.dense) {
        report.headSize = report.cellSize = 8;
        report.leastRowHeight = 20;
    }
    return report;
}

} // namespace

PdfDocument drawReportPaper(const Letterhead &letterhead, const ReportPaper &paper, bool showBranding) {
    QList<Block> above;
    // The last row of tiles is told by its address, so rows with equal content aren't confused; it
    // gets the wider gap.
    for (const QList<ReportPaper::Tile> &tiles : paper.tiles)
        above << tileRow(tiles) << gap(&tiles == &paper.tiles.last() ? 16 : 6);
    for (const ReportPaper::Part &part : paper.parts) {
        if (!part.heading.isEmpty())
            above << keptWithNext(text(part.heading, {.size = 11, .bold = true})) << gap(6);
        if (&part != &paper.parts.last())
            above << reportTable(reportOf(part)) << gap(18);
    }
    // The paper needs at least one part, since last() must not be called on an empty list.
    Report report = reportOf(paper.parts.last());
    report.title = paper.title;
    report.subtitle =
        column({text(paper.subtitle, {.size = 10, .color = PaperColor::detail}),
                paper.note.isEmpty() ? Block() : text(paper.note, {.size = 8, .color = PaperColor::label})});
    report.figures = flow(above);
    report.summary = paper.summary;
    return reportDocument(letterhead, {report}, showBranding);
}
