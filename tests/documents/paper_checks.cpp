/*
 * Reads a drawn PDF back for tests, as one string of its texts or as a list of layout faults with
 * one fault per line. Both functions go through the texts in the order the document gives them and
 * keep nothing between calls, so a test can ask about the same paper repeatedly.
 */
#include "documents/paper_checks.h"

namespace {

QString describe(const PdfDocument::Text &text) {
    const QRectF &area = text.area;
    return QString("'%1' (%2 to %3, %4 to %5)")
        .arg(text.text)
        .arg(area.left())
        .arg(area.right())
        .arg(area.top())
        .arg(area.bottom());
}

} // namespace

QString saidBy(const PdfDocument &paper, std::optional<int> page) {
    QStringList texts;
    for (const PdfDocument::Text &text : paper.texts())
        if (!page || text.page == *page)
            texts.append(text.text.trimmed());
    return texts.join(' ');
}

std::string faultsOf(const PdfDocument &paper, const QMarginsF &margins) {
    constexpr qreal tolerance = 0.5; // Page sizes are whole points.
    const QMarginsF touching(tolerance, tolerance, tolerance, tolerance);
    QStringList faults;
    const QList<PdfDocument::Text> texts = paper.texts();
    for (qsizetype i = 0; i < texts.size(); ++i) {
        const PdfDocument::Text &text = texts[i];
        const QRectF page(QPointF(), paper.pageLayout(text.page).fullRect(QPageLayout::Point).size());
        // The allowed box grows by half a point on each side, so a text may pass its margin by
        // that much.
        if (!page.marginsRemoved(margins).marginsAdded(touching).contains(text.area))
            faults.append(describe(text) + " stands outside");
        // Looking back at earlier texts alone reports a pair once. The half point taken off lets
        // neighbours share an edge.
        for (qsizetype j = 0; j < i; ++j)
            if (texts[j].page == text.page && texts[j].area.intersects(text.area.marginsRemoved(touching)))
                faults.append(describe(texts[j]) + " covers " + describe(text));
    }
    return faults.join('\n').toStdString();
}
