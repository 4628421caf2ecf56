/*
 * Lays out a slip from top to bottom: letterhead, title, panel, party, amounts, remark, notes and
 * foot. drawSlip collects the blocks from the helpers in that order and hands them on as one flow.
 * No sums are worked out here, so amounts must arrive as finished texts. An absent party, remark
 * or note takes its own gaps and headings with it.
 */
#include "documents/slip.h"

#include "documents/kit/kit.h"
#include "documents/paper_colors.h"

using namespace Kit;

namespace {

const TextStyle detail{.size = 9, .color = PaperColor::detail};

Block heading(const QString &label, qreal spacing = 1) {
    return text(label, {.size = 9, .color = PaperColor::label, .bold = true, .spacing = spacing});
}

// Company and party lines both pass through here, so callers may hand over empty texts instead of
// filtering them.
QList<Block> details(const QStringList &lines) {
    QList<Block> blocks;
    for (const QString &line : lines)
        if (!line.isEmpty())
            blocks.append(text(line, detail));
    return blocks;
}

// Without a company the name is an empty text, and without a logo an empty block takes the
// picture's place, so the row is built the same way in each case.
Block head(const Letterhead &letterhead, const Slip &slip) {
    const QString name = letterhead.company ? letterhead.company->name : QString();
    const QList<Block> lines =
        QList<Block>{text(name, {.size = 16, .color = PaperColor::ink, .bold = true})} +
        details(slip.companyDetails);
    return row({.gap = 12}, {share(1, column(lines)),
                             letterhead.logo.isNull() ? Block() : picture(letterhead.logo, {70, 70})});
}

Block panel(const Slip &slip) {
    const auto columnOf = [](const QList<Slip::Entry> &entries, Across across) {
        QList<Block> lines;
        for (const Slip::Entry &entry : entries) {
            if (entry.value.isEmpty())
                continue;
            // The gap depends on what was already added, not on the position in the list: if the
            // first entry is skipped, the second still starts at the top.
            if (!lines.isEmpty())
                lines.append(gap(4));
            lines.append(text({{entry.label + ": ", {.size = 9, .color = PaperColor::label}},
                               {entry.value, {.size = 9, .bold = true}}}));
        }
        return column(lines, across);
    };
    return box({.padding = padding(10, 10), .fill = PaperColor::panel, .radius = 4},
               row({.spread = Spread::Ends, .middle = true, .gap = 12},
                   {columnOf(slip.left, Across::Start), columnOf(slip.right, Across::End)}));
}

Block amountRow(const QString &label, const QString &amount, const TextStyle &style, const BoxLook &look) {
    return box(look, row({.spread = Spread::Ends, .gap = 12},
                         {text(label, style), text(inOnePiece(amount), style)}));
}

Block summary(const Slip &slip) {
    QList<Block> rows;
    for (const Slip::Entry &entry : slip.amounts) {
        const BoxLook look{.padding = padding(10, 7),
                           .fill = entry.strong ? PaperColor::highlight : QColor(Qt::transparent)};
        rows.append(amountRow(entry.label, entry.value, {.size = 10, .bold = entry.strong}, look));
    }
    // The bar closes the box even when there are no amounts. Its lower corners repeat the radius 4
    // of the surrounding box, so change the two together.
    rows.append(amountRow(
        slip.bar.label, slip.bar.amount, {.size = 11, .color = Qt::white, .bold = true},
        {.padding = padding(10, 8), .fill = slip.bar.color, .radius = 4, .corners = Corners::Lower}));
    return box({.edges = Edges::all({1, PaperColor::line}), .radius = 4}, column(rows));
}

} // namespace

PdfDocument drawSlip(const Letterhead &letterhead, const Slip &slip) {
    const Block line = rule({.color = PaperColor::line});
    QList<Block> blocks{
        head(letterhead, slip),
        gap(16),
        rule({.thickness = 1.5, .color = PaperColor::ink}),
        gap(10),
        text(slip.title,
             {.size = slip.titleSize, .color = PaperColor::ink, .bold = true, .spacing = slip.titleSpacing},
             Align::Center),
        gap(14),
        panel(slip)};
    // The heading decides for the whole party: when it is empty, a name and details are not drawn
    // even if they are filled in.
    if (!slip.partyHeading.isEmpty()) {
        blocks += {gap(14), heading(slip.partyHeading), gap(4)};
        if (!slip.partyName.isEmpty())
            blocks.append(text(slip.partyName, {.size = 11, .bold = true}));
        blocks += details(slip.partyDetails);
    }
    blocks += {gap(16), line, gap(10), heading(slip.summaryHeading), gap(8), summary(slip)};
    if (!slip.remark.isEmpty())
        blocks += {gap(10), text(slip.remark, {.size = 9, .color = PaperColor::label})};
    if (!slip.notes.isEmpty()) {
        blocks.append(gap(10));
        if (slip.ruleAboveNotes)
            blocks += {line, gap(6)};
        blocks += {heading("Notes", 0), gap(3), text(slip.notes, {.size = 9, .color = PaperColor::note})};
    }
    // The expanding gap takes up the free height and so pushes the foot down. Line and text share
    // a column to enter the flow as one block.
    blocks +=
        {expandingGap(),
         column({line, gap(6),
                 text(slip.foot, {.size = 9, .color = PaperColor::ink, .italic = true}, Align::Center)})};
    return PdfDocument({Section{.margins = QMarginsF(40, 40, 40, 40), .content = flow(blocks)}});
}
