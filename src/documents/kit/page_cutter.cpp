/*
 * Distributes the pieces of a section over pages. `cut` gathers the pieces and passes them in
 * order to `add`, which puts each one at `m_y` on the open sheet, opens a new page first when it
 * doesn't fit, or leaves it to `addByLines` when a fresh page couldn't hold it either. `openPage`
 * and `closePage` move the finished marks into `m_pages`. `m_head` names the head last shown on
 * the open sheet and is cleared with each new one, which is how heads get repeated.
 */
#include "documents/kit/page_cutter.h"

#include <cmath>
#include <limits>

namespace Kit {

namespace {

/// Viewers show no higher page.
constexpr qreal highestPage = 14400;

/// Between the end of a page and the lines of a frame that is cut there.
constexpr qreal cutPadding = 4;

/// What is cut leaves at least so much for its last page, where no closing line should stand alone.
constexpr qreal leastRest = 60;

constexpr qreal endless = std::numeric_limits<qreal>::max();

/// The height of what keeps with the piece at `index`, with the gaps between them.
qreal tailOf(const QList<Piece> &pieces, qsizetype index) {
    qreal height = 0;
    for (qsizetype i = index + 1; i < pieces.size(); ++i) {
        height += pieces[i].height;
        if (pieces[i].kind != Piece::Kind::Content)
            continue;
        // Only the next piece of content counts. A gap of 10 and a kept row of 30 give 40, and a
        // different head that the row brings is added, since it would be drawn too.
        if (!pieces[i].keepsWithPrevious && !pieces[index].keepsWithNext)
            return 0;
        const bool bringsHead = pieces[i].head && pieces[i].head != pieces[index].head;
        return height + (bringsHead ? pieces[i].head->height : 0);
    }
    return 0;
}

bool endsWithin(const QList<QRectF> &areas, qreal y) {
    return std::ranges::any_of(
        areas, [y](const QRectF &area) { return area.top() < y - 0.01 && y < area.bottom(); });
}

} // namespace

PageCutter::PageCutter(Fonts &fonts, const Section &section, qreal footerHeight)
    : m_fonts(fonts), m_section(section), m_footerHeight(footerHeight) {
    const qreal height = section.pageSize.height() > 0 ? section.pageSize.height() : highestPage;
    m_area = QRectF(0, 0, section.pageSize.width(), height).marginsRemoved(section.margins);
    m_area.setHeight(m_area.height() - footerHeight);
}

QList<Page> PageCutter::cut() {
    QList<Piece> pieces;
    const Block header = m_section.header ? m_section.header(1) : Block();
    // A header higher than `half()` is cut like content and so shown once; `sheet` leaves it out
    // of the pages.
    if (header && header->heightFor(m_fonts, m_area.width()) > half())
        header->cut(m_fonts, m_area.x(), m_area.width(), pieces);
    if (m_section.content)
        m_section.content->cut(m_fonts, m_area.x(), m_area.width(), pieces);

    m_sheet = sheet(1);
    m_y = m_sheet.top;
    std::shared_ptr<const Piece> tallHead;
    for (qsizetype i = 0; i < pieces.size(); ++i) {
        Piece &piece = pieces[i];
        // A head this high isn't repeated: it is added once as a piece, and its rows forget it.
        // `tallHead` remembers it so that the next row with the same head doesn't add it again.
        if (piece.head && piece.head->height > half()) {
            if (piece.head != tallHead)
                add(*piece.head);
            tallHead = std::exchange(piece.head, nullptr);
        }
        const qreal tail = tailOf(pieces, i);
        add(piece, tail > half() ? 0 : tail);
    }
    closePage();
    return m_pages;
}

PageCutter::Sheet PageCutter::sheet(qsizetype number) {
    Sheet sheet{{}, m_area.top()};
    const Block header = m_section.header ? m_section.header(int(number)) : Block();
    const qreal height = header ? header->heightFor(m_fonts, m_area.width()) : 0;
    if (header && height <= half()) {
        header->place(m_fonts, {m_area.x(), m_area.y(), m_area.width(), height}, sheet.marks);
        sheet.top += height;
    }
    return sheet;
}

const PageCutter::Sheet &PageCutter::nextSheet() {
    // The open page isn't in `m_pages` yet: while page 1 is filled the list is empty, so the next
    // number is 2. The sheet is kept because its top is asked for before the page is opened.
    if (!m_next)
        m_next = sheet(m_pages.size() + 2);
    return *m_next;
}

void PageCutter::openPage() {
    // Copied before the reset, which destroys what the reference points to.
    Sheet next = nextSheet();
    m_next.reset();
    m_pages.append(
        {{m_section.pageSize.width(), m_area.bottom() + m_footerHeight + m_section.margins.bottom()},
         std::move(m_sheet.marks),
         isRoll()});
    m_sheet = std::move(next);
    m_y = m_sheet.top;
    m_head.reset();
    // The marks after an expanding gap are known by index, so on a new sheet they begin behind
    // those of the header.
    if (m_afterGap)
        m_afterGap = m_sheet.marks.size();
}

void PageCutter::closePage() {
    if (m_afterGap && !isRoll())
        for (qsizetype i = *m_afterGap; i < m_sheet.marks.size(); ++i)
            m_sheet.marks[i].area.translate(0, std::max(0.0, m_area.bottom() - m_y));
    const qreal bottom = isRoll() ? std::ceil(m_y) : m_area.bottom();
    m_pages.append({{m_section.pageSize.width(), bottom + m_footerHeight + m_section.margins.bottom()},
                    std::move(m_sheet.marks),
                    isRoll()});
}

void PageCutter::add(const Piece &piece, qreal tail) {
    if (piece.kind == Piece::Kind::Gap) {
        // Only the first page keeps a gap at its top, and a gap that is too long ends at the
        // bottom of the area.
        if (m_y > m_sheet.top || m_pages.isEmpty())
            m_y = std::min(m_y + piece.height, m_area.bottom());
        return;
    }
    if (piece.kind == Piece::Kind::ExpandingGap) {
        m_afterGap = m_sheet.marks.size();
        return;
    }
    const qreal headHeight = piece.head ? piece.head->height : 0;
    // The head counts only where it isn't on this page yet, but in full below, since a new page
    // repeats it.
    if (piece.height + tail + (piece.head == m_head ? 0 : headHeight) > room()) {
        // What no page can hold begins where it stands.
        if (piece.height + tail + headHeight > m_area.bottom() - nextSheet().top)
            return addByLines(piece, tail);
        openPage();
    }
    showHead(piece);
    put(piece.marks, m_y);
    m_y += piece.height;
}

void PageCutter::addByLines(const Piece &piece, qreal tail) {
    QList<Mark> waiting = piece.marks;
    const qreal highest = m_area.bottom() - nextSheet().top - 2 * cutPadding;
    // A mark that keeps together but is too high for a page is taken out, or it would forbid the
    // cuts within it.
    waiting.removeIf([&](const Mark &mark) { return mark.keepsTogether && mark.area.height() > highest; });
    QList<QRectF> kept;
    for (const Mark &mark : std::as_const(waiting))
        if (mark.keepsTogether)
            kept.append(mark.area);
    for (qreal top = 0;;) {
        showHead(piece);
        // The last lines go on to the next page, with what keeps with them.
        const qreal rest = piece.height - top;
        // With 500 left, no tail and room for 480, at most 440 are used, so at least 60 remain for
        // the next page.
        const qreal free = rest + tail > room() ? std::min(room(), rest - leastRest) : room();
        qreal end = 0;
        qreal firstEnd = endless;
        for (const Mark &mark : waiting) {
            if (mark.divisible || endsWithin(kept, mark.area.bottom()))
                continue;
            firstEnd = std::min(firstEnd, mark.area.bottom());
            if (mark.area.bottom() + cutPadding - top <= free)
                end = std::max(end, mark.area.bottom());
        }
        // Not one line fits here. A fresh page is tried first, with `top` unchanged; if nothing
        // stands on this one but its header and head, the first possible end is taken, or the loop
        // wouldn't finish.
        if (end == 0 && firstEnd != endless) {
            if (m_y > m_sheet.top + (piece.head ? piece.head->height : 0)) {
                openPage();
                continue;
            }
            end = firstEnd; // Higher than a page: it has to stand somewhere.
        }

        qreal nextTop = endless;
        for (const Mark &mark : waiting)
            if (!mark.divisible && mark.area.bottom() > end)
                nextTop = std::min(nextTop, mark.area.top());
        const bool last = nextTop == endless;
        const qreal frameEnd = last ? std::max(end, std::min(piece.height, top + room())) : end + cutPadding;

        QList<Mark> here;
        QList<Mark> later;
        for (const Mark &mark : std::as_const(waiting)) {
            if (!mark.divisible) {
                (mark.area.bottom() <= end ? here : later).append(mark);
                continue;
            }
            Mark slice = mark;
            slice.area.setTop(std::max(mark.area.top(), top));
            slice.area.setBottom(std::min(mark.area.bottom(), frameEnd));
            if (slice.area.height() >= 0)
                here.append(slice);
            if (mark.area.bottom() > nextTop)
                later.append(mark);
        }
        // Positions count from the top of the piece: with `top` 300 and `m_y` 50, a line at 310
        // lands at 60.
        put(here, m_y - top);
        m_y += frameEnd - top;
        if (last)
            return;
        waiting = std::move(later);
        // Starts above the next line by the padding, so a frame that goes on there has room over
        // its content.
        top = nextTop - cutPadding;
        openPage();
    }
}

void PageCutter::showHead(const Piece &piece) {
    if (!piece.head || piece.head == m_head)
        return;
    m_head = piece.head;
    put(m_head->marks, m_y);
    m_y += m_head->height;
}

void PageCutter::put(const QList<Mark> &marks, qreal lower) {
    for (Mark mark : marks) {
        mark.area.translate(0, lower);
        if (mark.layer == Mark::Layer::Strip)
            putStrip(std::move(mark));
        else
            m_sheet.marks.append(std::move(mark));
    }
}

void PageCutter::putStrip(Mark mark) {
    StripMark &strip = std::get<StripMark>(mark.what);
    qreal &height = m_stripHeights[strip.paint.get()];
    // Counts on across pages: rows of 20 and 30 get the offsets 0 and 20. Rows merged below keep
    // the offset of the first.
    strip.offset = height;
    height += mark.area.height();
    // Neighbouring rows are painted in one go: viewers show a line where two slices of a picture touch.
    for (Mark &above : m_sheet.marks) {
        const StripMark *other = std::get_if<StripMark>(&above.what);
        if (other && other->paint == strip.paint && std::abs(above.area.bottom() - mark.area.top()) < 0.01) {
            above.area.setBottom(mark.area.bottom());
            return;
        }
    }
    m_sheet.marks.append(std::move(mark));
}

} // namespace Kit
