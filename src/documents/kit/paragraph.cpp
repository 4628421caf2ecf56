/*
 * Shapes styled text with QTextLayout in fine layout units and hands out measures in points, so
 * most getters divide by `unitsPerPoint`. The constructor joins the spans into one text, lays it
 * out once without a width limit to learn its natural size, and leaves it ready for `breakAt`.
 * Line places, painting and parts read the latest layout, so a new `breakAt` makes earlier line
 * numbers and heights stale.
 */
#include "documents/kit/paragraph.h"

#include "documents/pdf_font_service.h"

#include <QFontMetricsF>

namespace Kit {

namespace {

/// Qt counts letter spacing in pixels of the screen; this is what a spacing of 1 adds, in layout units.
qreal unitsPerSpacing(const QFont &font) {
    // Measures two letters with and without spacing and halves the difference: if "nn" grows by 25
    // units, a spacing of 1 adds 12.5 units per letter.
    const QString letters = "nn";
    QFont spaced = font;
    spaced.setLetterSpacing(QFont::AbsoluteSpacing, 1);
    return (QFontMetricsF(spaced).horizontalAdvance(letters) -
            QFontMetricsF(font).horizontalAdvance(letters)) /
           letters.size();
}

} // namespace

Fonts::Fonts() : m_families(PdfFontService::loadTheme()), m_device(&m_nowhere) {
    // Makes 1200 dots per inch, so one device unit is one layout unit.
    m_device.setResolution(qRound(unitsPerPoint * 72));
}

QFont Fonts::font(const TextStyle &style) {
    // The colour is left out of the key, so styles that differ in colour alone share a font. The
    // colour reaches the text through the format or the pen.
    TextStyle look = style;
    look.color = Qt::black;
    for (const auto &[known, font] : m_fonts)
        if (known == look)
            return font;
    QFont plain;
    plain.setFamilies(m_families);
    plain.setPointSizeF(style.size);
    plain.setBold(style.bold);
    plain.setItalic(style.italic);
    QFont font(plain, &m_device);
    // Points become units first: a spacing of 3 is 50 units, and where a spacing of 1 adds 12.5
    // units, Qt is given 4.
    if (style.spacing != 0)
        font.setLetterSpacing(QFont::AbsoluteSpacing,
                              style.spacing * Fonts::unitsPerPoint / unitsPerSpacing(font));
    m_fonts.append({look, font});
    return font;
}

Paragraph::Paragraph(Fonts &fonts, const QList<Span> &spans) : m_spans(spans) {
    QString text;
    QList<QTextLayout::FormatRange> formats;
    for (const Span &span : spans) {
        QTextCharFormat format;
        format.setFont(fonts.font(span.style));
        format.setForeground(span.style.color);
        formats.append({int(text.size()), int(span.text.size()), format});
        text += span.text;
    }
    // QTextLayout starts a new line at a line separator, not at a newline character.
    text.replace("\r\n", "\n").replace('\n', QChar::LineSeparator).replace('\t', ' ');
    m_layout.setText(text);
    m_layout.setFont(fonts.font(spans.value(0).style));
    if (spans.size() > 1)
        m_layout.setFormats(formats);
    QTextOption option(Qt::AlignLeft | Qt::AlignAbsolute);
    option.setWrapMode(QTextOption::WordWrap);
    m_layout.setTextOption(option);
    m_layout.setCacheEnabled(true);

    // A million units are 60000 points, so in practice lines end just at the separators.
    constexpr qreal endless = 1e6;
    layOut(endless);
    for (int i = 0; i < m_layout.lineCount(); ++i)
        m_naturalWidth = std::max(m_naturalWidth, line(i).width());
    m_widestWord = std::min(m_naturalWidth, m_layout.minimumWidth() / Fonts::unitsPerPoint);
    // Only now, since letters would count as words.
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    m_layout.setTextOption(option);
}

void Paragraph::breakAt(qreal width) {
    constexpr qreal rounding = 0.5;
    // Half a unit of slack keeps text that is given exactly its natural width from breaking
    // through rounding. The lower bound covers widths of zero or less.
    layOut(std::max(1.0, width * Fonts::unitsPerPoint + rounding));
}

void Paragraph::layOut(qreal units) {
    qreal height = 0;
    m_layout.beginLayout();
    for (QTextLine line = m_layout.createLine(); line.isValid(); line = m_layout.createLine()) {
        line.setLineWidth(units);
        line.setPosition({0, height});
        height += line.height();
    }
    m_layout.endLayout();
    forgetFaces();
    m_height = height / Fonts::unitsPerPoint;
}

void Paragraph::forgetFaces() const {
    m_layout.setFont(m_layout.font());
}

QRectF Paragraph::line(int index) const {
    const QTextLine line = m_layout.lineAt(index);
    return {0, line.y() / Fonts::unitsPerPoint, line.naturalTextWidth() / Fonts::unitsPerPoint,
            line.height() / Fonts::unitsPerPoint};
}

void Paragraph::paintLine(QPainter &painter, int index, const QPointF &corner) const {
    const QTextLine line = m_layout.lineAt(index);
    painter.setPen(m_spans.value(0).style.color);
    // `draw` adds the line's own position, so it is subtracted to bring the line's corner to
    // `corner`.
    line.draw(&painter, corner * Fonts::unitsPerPoint - line.position());
    forgetFaces();
}

QList<Paragraph::Part> Paragraph::partsOfLine(int index) const {
    const QTextLine line = m_layout.lineAt(index);
    const int lineEnd = line.textStart() + line.textLength();
    QList<Part> parts;
    int start = 0;
    for (const Span &span : m_spans) {
        // Intersects the span with the line: for a line over characters 1 to 4, spans of 2 and 4
        // characters give 1 to 2 and 2 to 4.
        const int from = std::max(start, line.textStart());
        start += int(span.text.size());
        const int to = std::min(start, lineEnd);
        QString text = m_layout.text().mid(from, to - from);
        text.remove(QChar::LineSeparator).replace(QChar::Nbsp, ' ');
        if (to <= from || text.isEmpty())
            continue;
        // In text that runs from right to left the later cursor stands further left, hence the
        // sorting.
        const auto [left, right] = std::minmax({line.cursorToX(from), line.cursorToX(to)});
        // The blank at which a line was broken takes no room.
        const qreal width = std::min(right, line.naturalTextWidth()) - left;
        parts.append({QRectF(left, 0, width, line.height()), text, span.style});
        QRectF &area = parts.last().area;
        area = {area.topLeft() / Fonts::unitsPerPoint, area.size() / Fonts::unitsPerPoint};
    }
    return parts;
}

} // namespace Kit
