/*
 * Turns texts into blocks that measure themselves, break into lines and leave marks on a page. The
 * functions at the end wrap the node classes as `Block`. Where `measureHeight` needs a paragraph
 * or an inner block that `measureWidths` builds, it asks for the widths first; `place` then puts
 * the result into an area. `TextBlock` does the line work, `FittedText` handles a paragraph of its
 * own, and the other nodes delegate to inner blocks. Measured results stay in the nodes, so one
 * node mustn't be measured on two threads at once.
 */
#include "documents/kit/text.h"

namespace Kit {

namespace {

/// Where something of the given width begins.
qreal startOf(qreal width, qreal place, Align align) {
    // Text wider than its place begins at the left edge however it is aligned. With 30 in a place
    // of 100, centred text starts at 35 and text at the end at 70; with 120 both start at 0.
    const qreal free = std::max(0.0, place - width);
    return align == Align::Start ? 0 : align == Align::Center ? free / 2 : free;
}

// Each mark shares ownership of the paragraph and names a line by its index, so the paragraph must
// keep its breaks as long as a mark refers to it.
void placeLines(const std::shared_ptr<const Paragraph> &paragraph, Align align, const QRectF &area,
                QList<Mark> &marks) {
    for (int i = 0; i < paragraph->lineCount(); ++i) {
        QRectF line = paragraph->line(i);
        line.translate(area.x() + startOf(line.width(), area.width(), align), area.y());
        marks.append({line, TextMark{paragraph, i}});
    }
}

class TextBlock : public BlockNode {
public:
    TextBlock(const QList<Span> &spans, Align align) : m_spans(spans), m_align(align) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        // Measuring breaks the paragraph at this width; only then do its lines match the area.
        heightFor(fonts, area.width());
        placeLines(m_paragraph, m_align, area, marks);
    }

    /// A page may end after each line.
    void cut(Fonts &fonts, qreal x, qreal width, QList<Piece> &pieces) override {
        // The lines are placed as in one area and then taken apart: each moves to the top of a
        // piece of its own and keeps its x.
        QList<Mark> lines;
        place(fonts, {x, 0, width, heightFor(fonts, width)}, lines);
        for (Mark &line : lines) {
            line.area.moveTop(0);
            pieces.append({.height = line.area.height(), .marks = {line}});
        }
    }

    bool fillsWidth() const override { return m_align != Align::Start; }

protected:
    Widths measureWidths(Fonts &fonts) override {
        m_paragraph = std::make_shared<Paragraph>(fonts, m_spans);
        return {m_paragraph->naturalWidth(), m_paragraph->widestWord()};
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        // A text that fits needs no breaking, unless an earlier, narrower measure has to be
        // undone. With a natural width of 120, a measure at 100 breaks the lines, one at 150
        // breaks them anew and clears `m_wrapped`, and one at 200 then leaves them alone.
        const bool wraps = width < widths(fonts).natural;
        if (wraps || m_wrapped) {
            // Lines that are on a page already stay as they are.
            if (m_paragraph.use_count() > 1)
                m_paragraph = std::make_shared<Paragraph>(fonts, m_spans);
            m_paragraph->breakAt(width);
            m_wrapped = wraps;
        }
        return m_paragraph->height();
    }

private:
    QList<Span> m_spans;
    Align m_align;
    std::shared_ptr<Paragraph> m_paragraph;
    bool m_wrapped = false;
};

class WholeWords : public BlockNode {
public:
    WholeWords(const Span &span, Align align)
        : m_span(span), m_align(align), m_usual(text(span.text, span.style, align)) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        heightFor(fonts, area.width());
        m_shown->place(fonts, area, marks);
    }

    bool fillsWidth() const override { return m_usual->fillsWidth(); }

protected:
    // The shrunk text has no say here, else the widths would depend on a size that itself depends
    // on the width.
    Widths measureWidths(Fonts &fonts) override { return m_usual->widths(fonts); }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        constexpr qreal leastFactor = 0.55;
        constexpr qreal rounding = 0.01;
        const qreal word = widths(fonts).least;
        // Each measure starts from the usual text, so it never shrinks twice. For a widest word of
        // 100, a width of 80 gives the factor 0.776 and a word about 78 wide; below 55 the usual
        // text stays and breaks the word.
        m_shown = m_usual;
        if (width + rounding < word && width >= leastFactor * word) {
            Span smaller = m_span;
            smaller.style.size *= 0.97 * width / word;
            m_shown = text(smaller.text, smaller.style, m_align);
        }
        return m_shown->heightFor(fonts, width);
    }

private:
    Span m_span;
    Align m_align;
    Block m_usual;
    Block m_shown;
};

class FittedText : public BlockNode {
public:
    FittedText(const Span &span, Align align) : m_span(span), m_align(align) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        // An earlier measure must have made the paragraph. It stays at full size; the smaller ones
        // are local, so each placing starts anew.
        std::shared_ptr<const Paragraph> paragraph = m_paragraph;
        // Widths don't follow the size exactly, so a second step may be due.
        for (Span span = m_span; paragraph->naturalWidth() > area.width() + 0.001 && span.style.size > 0.1;) {
            // Size 10 and 200 wide in an area of 100 gives 4.995, a little less than half, so that
            // rounding seldom calls for another step.
            span.style.size *= 0.999 * area.width() / paragraph->naturalWidth();
            paragraph = std::make_shared<Paragraph>(fonts, QList<Span>{span});
        }
        // The block keeps the height of its full size, so a smaller line moves down by half the
        // difference: 10 in 14 sits 2 lower.
        const qreal lower = (m_paragraph->height() - paragraph->height()) / 2;
        placeLines(paragraph, m_align, area.translated(0, lower), marks);
    }

    bool fillsWidth() const override { return m_align != Align::Start; }

protected:
    // Both widths are the same, since the line never wraps; a narrower area is met by shrinking in
    // `place`.
    Widths measureWidths(Fonts &fonts) override {
        m_paragraph = std::make_shared<Paragraph>(fonts, QList<Span>{m_span});
        return {m_paragraph->naturalWidth(), m_paragraph->naturalWidth()};
    }

    qreal measureHeight(Fonts &fonts, qreal) override {
        // Called for its effect: it makes the paragraph that is read next.
        widths(fonts);
        return m_paragraph->height();
    }

private:
    Span m_span;
    Align m_align;
    std::shared_ptr<const Paragraph> m_paragraph;
};

class PackedText : public BlockNode {
public:
    PackedText(const QStringList &parts, const QString &separator, const TextStyle &style)
        : m_parts(parts), m_separator(separator), m_style(style) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        heightFor(fonts, area.width());
        m_lines->place(fonts, area, marks);
    }

    bool fillsWidth() const override { return true; }

protected:
    Widths measureWidths(Fonts &fonts) override {
        return text(m_parts.join(m_separator), m_style)->widths(fonts);
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        // Fills each line as far as it goes. With parts of 40, 50 and 30, a separator of 10 and a
        // width of 100, the first two fill a line exactly and the third begins the next. A part
        // too wide by itself still gets its own line, which `text` then wraps.
        QStringList lines{m_parts.first()};
        for (const QString &part : m_parts.sliced(1)) {
            const QString longer = lines.last() + m_separator + part;
            if (Paragraph(fonts, {{longer, m_style}}).naturalWidth() <= width)
                lines.last() = longer;
            else
                lines.append(part);
        }
        m_lines = text(lines.join('\n'), m_style, Align::Center);
        return m_lines->heightFor(fonts, width);
    }

private:
    QStringList m_parts;
    QString m_separator;
    TextStyle m_style;
    Block m_lines;
};

class ByTextWidths : public BlockNode {
public:
    explicit ByTextWidths(std::function<Block(const WidthOf &)> arrange) : m_arrange(std::move(arrange)) {}

    void place(Fonts &fonts, const QRectF &area, QList<Mark> &marks) override {
        heightFor(fonts, area.width());
        m_arranged->place(fonts, area, marks);
    }

    bool fillsWidth() const override { return true; }

protected:
    Widths measureWidths(Fonts &fonts) override {
        // This function refers to the fonts, so `arrange` mustn't keep it for longer than they
        // live.
        m_arranged = m_arrange([&fonts](const QString &text, const TextStyle &style) {
            return Paragraph(fonts, {{text, style}}).naturalWidth();
        });
        return m_arranged->widths(fonts);
    }

    qreal measureHeight(Fonts &fonts, qreal width) override {
        // The arrangement is made along with the widths, so they must come first.
        widths(fonts);
        return m_arranged->heightFor(fonts, width);
    }

private:
    std::function<Block(const WidthOf &)> m_arrange;
    Block m_arranged;
};

} // namespace

Block text(const QString &text, const TextStyle &style, Align align) {
    return std::make_shared<TextBlock>(QList<Span>{{text, style}}, align);
}

Block text(const QList<Span> &spans, Align align) {
    return std::make_shared<TextBlock>(spans, align);
}

Block wholeWords(const QString &text, const TextStyle &style, Align align) {
    return std::make_shared<WholeWords>(Span{text, style}, align);
}

Block fittedText(const QString &text, const TextStyle &style, Align align) {
    // Line breaks become spaces, because the block is to be a single line.
    return std::make_shared<FittedText>(Span{QString(text).replace('\n', ' '), style}, align);
}

Block packedText(const QStringList &parts, const QString &separator, const TextStyle &style) {
    // `PackedText` takes the first part unasked, so an empty list must end here, as a null block.
    return parts.isEmpty() ? Block() : std::make_shared<PackedText>(parts, separator, style);
}

Block byTextWidths(std::function<Block(const WidthOf &)> arrange) {
    return std::make_shared<ByTextWidths>(std::move(arrange));
}

QString inOnePiece(QString text) {
    // Just plain spaces are replaced; line breaks in the text stay.
    return text.replace(' ', QChar::Nbsp);
}

} // namespace Kit
