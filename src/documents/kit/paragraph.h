#pragma once

#include <QBuffer>
#include <QPdfWriter>
#include <QTextLayout>

namespace Kit {

struct TextStyle {
    qreal size = 10;
    QColor color = Qt::black;
    bool bold = false;
    bool italic = false;
    /// Added after each letter, in points.
    qreal spacing = 0;

    bool operator==(const TextStyle &) const = default;
};

/// A part of a paragraph with a look of its own.
struct Span {
    QString text;
    TextStyle style;
};

/// The fonts of one document. Text is measured at a fine resolution, so that it keeps its place on every
/// device; documents share no font, so that each can be drawn on a thread of its own.
class Fonts {
public:
    /// How many units of a text's layout make one point.
    static constexpr qreal unitsPerPoint = 1200 / 72.0;

    Fonts();
    QFont font(const TextStyle &style);

private:
    const QStringList &m_families;
    QBuffer m_nowhere;
    QPdfWriter m_device;
    QList<std::pair<TextStyle, QFont>> m_fonts;
};

/// A shaped text that is broken into lines. All measures are points.
class Paragraph {
public:
    struct Part {
        QRectF area;
        QString text;
        TextStyle style;
    };

    Paragraph(Fonts &fonts, const QList<Span> &spans);

    /// Breaks at words, else anywhere. Without a call each line of the text is one line.
    void breakAt(qreal width);

    qreal naturalWidth() const { return m_naturalWidth; }
    qreal widestWord() const { return m_widestWord; }
    qreal height() const { return m_height; }
    int lineCount() const { return m_layout.lineCount(); }
    /// The line's place, from the top left corner of the paragraph.
    QRectF line(int index) const;

    /// Paints one line with its top left corner at `corner`; the painter counts in units of the layout.
    void paintLine(QPainter &painter, int index, const QPointF &corner) const;
    /// The line's spans, from its top left corner.
    QList<Part> partsOfLine(int index) const;

private:
    void layOut(qreal units);
    /// A layout remembers the face that it used last. Faces belong to one thread and end with it, while a
    /// document may be drawn on one and printed on another.
    void forgetFaces() const;

    QList<Span> m_spans;
    mutable QTextLayout m_layout;
    qreal m_naturalWidth = 0;
    qreal m_widestWord = 0;
    qreal m_height = 0;
};

} // namespace Kit
