/*
 * Turns sections into finished pages and paints them. `layOut` has each section cut into pages,
 * then adds footers and page layers, and is repeated until the height kept free suffices for the
 * footers. Screen, printer and PDF all go through `paintPage`, which draws the marks in their
 * stored order, while `texts` reads the same marks without painting.
 */
#include "documents/kit/pdf_document.h"

#include "core/storage/disk/files.h"
#include "core/storage/failure.h"
#include "core/text/app_localizations.h"
#include "documents/kit/page_cutter.h"
#include "documents/kit/shapes.h"

#include <QBuffer>
#include <QPageSize>
#include <QtMath>

#include <stdexcept>

using namespace Kit;

namespace {

// Has one `paint` for each kind of mark, so that `std::visit` can choose by type. Text is drawn in
// layout units, everything else in points.
struct MarkPainter {
    QPainter &painter;
    QTransform points;
    QTransform units;

    void paint(const QRectF &area, const TextMark &text) const {
        // Replaces the transform instead of adding to it, so the turn of one text doesn't carry
        // over to the next mark.
        painter.setTransform(units);
        painter.setOpacity(text.opacity);
        if (text.turn == 0) {
            text.paragraph->paintLine(painter, text.line, area.topLeft());
            return;
        }
        const QPointF center = area.center() * Fonts::unitsPerPoint;
        // Turns about the centre of the area. The painter's y axis points down and positive angles
        // turn clockwise, so a `turn` of a quarter pi becomes -45 degrees and the text rises to
        // the right.
        painter.translate(center);
        painter.rotate(-qRadiansToDegrees(text.turn));
        painter.translate(-center);
        text.paragraph->paintLine(painter, text.line, area.topLeft());
    }

    void paint(const QRectF &area, const Paint &paint) const {
        // Here `paint` is the parameter, a function, which hides the methods of that name.
        restored([&] { paint(painter, area); });
    }

    void paint(const QRectF &area, const StripMark &strip) const {
        restored([&] { (*strip.paint)(painter, area, strip.offset); });
    }

    template <class Call>
    void restored(const Call &call) const {
        // Transform and opacity are set before `save`, so the function starts from known values.
        // `restore` then drops the pen, opacity or clip that it leaves behind.
        painter.setTransform(points);
        painter.setOpacity(1);
        painter.save();
        call();
        painter.restore();
    }
};

/// The footer of one page, counted from its own top.
Piece footerOf(Fonts &fonts, const Section &section, int number, int count) {
    // Without a footer function, or when it returns no block, the piece keeps no marks. Otherwise
    // they are placed from y = 0, and `layOut` moves them down once the page's height is known.
    Piece piece;
    if (const Block footer = section.footer ? section.footer(number, count) : Block()) {
        const QMarginsF &margins = section.margins;
        const qreal width = section.pageSize.width() - margins.left() - margins.right();
        piece.height = footer->heightFor(fonts, width);
        footer->place(fonts, {margins.left(), 0, width, piece.height}, piece.marks);
    }
    return piece;
}

void addLayer(Fonts &fonts, const PageLayer &layer, Mark::Layer place, Page &page) {
    QList<Mark> marks;
    if (layer)
        layer(fonts, QRectF(QPointF(), page.size), marks);
    for (Mark &mark : marks) {
        mark.layer = place;
        page.marks.append(std::move(mark));
    }
}

} // namespace

PageLayer Kit::stamp(const QString &text, const TextStyle &style, qreal opacity, qreal turn) {
    return [=](Fonts &fonts, const QRectF &page, QList<Mark> &marks) {
        // Measures the text at its full size first, to find the upright box that the turned text
        // fills. The sums hold for turns from 0 to a quarter circle. At 45 degrees, a text of 600
        // by 60 needs about 467 both ways, so on a page 298 wide its size is multiplied by about
        // 0.64.
        const QSizeF whole = Paragraph(fonts, {{text, style}}).line(0).size();
        const qreal across = whole.width() * std::cos(turn) + whole.height() * std::sin(turn);
        const qreal down = whole.width() * std::sin(turn) + whole.height() * std::cos(turn);
        TextStyle fitting = style;
        fitting.size *= std::min({1.0, page.width() / across, page.height() / down});
        const auto paragraph = std::make_shared<Paragraph>(fonts, QList<Span>{{text, fitting}});
        QRectF area = paragraph->line(0);
        // The area stays that of the unturned line. MarkPainter turns it about its centre, so this
        // must be the centre of the page.
        area.moveCenter(page.center());
        marks.append({area, TextMark{paragraph, 0, turn, opacity}});
    };
}

PageLayer Kit::pagePicture(const QImage &image, qreal distance, qreal opacity) {
    return [=](Fonts &, const QRectF &page, QList<Mark> &marks) {
        const Paint paint = [=](QPainter &painter, const QRectF &area) {
            // Needs no reset, since `restored` puts the painter's state back after the call.
            painter.setOpacity(opacity);
            paintPicture(painter, image, area);
        };
        marks.append({page.marginsRemoved({distance, distance, distance, distance}), paint});
    };
}

PdfDocument::PdfDocument(const QList<Section> &sections) {
    Fonts fonts;
    QList<qreal> footerHeights;
    // A first guess, made as if the document had one page, because the real count isn't known
    // before cutting.
    for (const Section &section : sections)
        footerHeights.append(footerOf(fonts, section, 1, 1).height);
    while (!layOut(fonts, sections, footerHeights)) {
    }
}

bool PdfDocument::layOut(Fonts &fonts, const QList<Section> &sections, QList<qreal> &footerHeights) {
    // A failed attempt leaves pages behind, so each attempt starts empty.
    m_pages.clear();
    QList<qsizetype> sectionOf;
    for (qsizetype i = 0; i < sections.size(); ++i) {
        m_pages += PageCutter(fonts, sections[i], footerHeights[i]).cut();
        // Fills the entries of the new pages with this section's index: sections of 2 and 3 pages
        // give 0, 0, 1, 1, 1.
        sectionOf.resize(m_pages.size(), i);
    }
    for (int i = 0; i < m_pages.size(); ++i) {
        const Section &section = sections[sectionOf[i]];
        Page &page = m_pages[i];
        // Footers may print the page count, so they can be made only after all sections are cut.
        Piece footer = footerOf(fonts, section, i + 1, pageCount());
        qreal &kept = footerHeights[sectionOf[i]];
        // If "1 of 1" took 12 points but "10 of 12" wraps to 24, the 24 is noted through the
        // reference and everything is cut again. The 0.01 absorbs rounding. A lower footer is
        // accepted and still stands on the bottom margin.
        if (footer.height > kept + 0.01) {
            kept = footer.height;
            return false;
        }
        // Uses the page's own size, as the section's height is 0 for a roll.
        const QRectF whole(QPointF(), page.size);
        for (Mark &mark : footer.marks)
            mark.area.translate(0, whole.bottom() - section.margins.bottom() - footer.height);
        page.marks += footer.marks;
        addLayer(fonts, section.behind, Mark::Layer::Behind, page);
        addLayer(fonts, section.front, Mark::Layer::Front, page);
        // The sort must be stable: marks of the same layer may overlap, and their order decides
        // which one is painted on top.
        std::stable_sort(page.marks.begin(), page.marks.end(),
                         [](const Mark &one, const Mark &other) { return one.layer < other.layer; });
    }
    return true;
}

QPageLayout PdfDocument::pageLayout(int page) const {
    const QSizeF size = m_pages[page].size;
    // A roll is never turned, however short it is, nor taken for a sheet of nearly its size.
    const bool isRoll = m_pages[page].isRoll;
    // The size is given upright together with an orientation: a page of 842 by 595 becomes 595 by
    // 842 in landscape.
    const bool landscape = !isRoll && size.width() > size.height();
    QPageLayout layout(QPageSize(landscape ? size.transposed() : size, QPageSize::Point, {},
                                 isRoll ? QPageSize::ExactMatch : QPageSize::FuzzyMatch),
                       landscape ? QPageLayout::Landscape : QPageLayout::Portrait, QMarginsF());
    // Puts the painter's origin at the corner of the sheet, from which the marks are counted.
    layout.setMode(QPageLayout::FullPageMode);
    return layout;
}

void PdfDocument::paintPage(int page, QPainter &painter, qreal pixelsPerPoint) const {
    // Painting changes the layouts inside the paragraphs, even from this const method. Copies of a
    // document share the mutex along with the paragraphs.
    const std::scoped_lock painting(*m_painting);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const qreal unit = pixelsPerPoint / Fonts::unitsPerPoint;
    const MarkPainter marks{painter, QTransform::fromScale(pixelsPerPoint, pixelsPerPoint),
                            QTransform::fromScale(unit, unit)};
    for (const Mark &mark : m_pages[page].marks)
        std::visit([&](const auto &what) { marks.paint(mark.area, what); }, mark.what);
}

void PdfDocument::paintTo(QPagedPaintDevice &device) const {
    // Page ranges count from 1 and `i` from 0, hence the `i + 1` below.
    const QPageRanges chosen = device.pageRanges();
    QPainter painter;
    QPageLayout last;
    for (int i = 0; i < m_pages.size(); ++i) {
        if (!chosen.isEmpty() && !chosen.contains(i + 1))
            continue;
        // One by one: Windows refuses a whole layout whose margins are less than the printer's own.
        if (const QPageLayout layout = pageLayout(i); layout != last) {
            device.setPageSize(layout.pageSize());
            device.setPageOrientation(layout.orientation());
            device.setPageMargins({}, QPageLayout::Point);
            last = layout;
        }
        // The layout must be set before this step, because `begin` opens the first page and
        // `newPage` each later one with the layout then in force.
        if (!(painter.isActive() ? device.newPage() : painter.begin(&device)))
            throw Refusal(AppLocalizations::of().printerRefusesDocument());
        paintPage(i, painter, device.logicalDpiX() / 72.0);
    }
}

QByteArray PdfDocument::toPdf() const {
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    // The painter inside `paintTo` ends when that call returns, which completes the PDF, so
    // `bytes` can be returned right after it.
    paintTo(writer);
    return bytes;
}

void PdfDocument::save(const QString &path) const {
    // The PDF writer reports no failure of the disk, so the file is written from memory.
    Files::write(path, toPdf());
}

// Parts are counted from their line's corner, so the mark's corner is added. For a turned stamp
// this gives the place before turning.
QList<PdfDocument::Text> PdfDocument::texts() const {
    QList<Text> texts;
    for (int page = 0; page < m_pages.size(); ++page)
        for (const Mark &mark : m_pages[page].marks)
            if (const TextMark *text = std::get_if<TextMark>(&mark.what))
                for (const Paragraph::Part &part : text->paragraph->partsOfLine(text->line))
                    texts.append({page, part.area.translated(mark.area.topLeft()), part.text, part.style.size,
                                  part.style.bold, part.style.italic, part.style.color});
    return texts;
}
