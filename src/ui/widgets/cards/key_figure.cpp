/*
 * Paints a card by hand: an icon tile at the left, then label, value and an optional line, with a
 * note at the right of the label. The size hints and the painting measure the same fonts, so they
 * have to change together. The minimum width leaves out the icon while the preferred width
 * includes it; a card between the two drops its icon, and so do its siblings.
 */
#include "ui/widgets/cards/key_figure.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

namespace {

constexpr int tile = 32;
constexpr int leastWidth = 170;
constexpr int noteIcon = 12;

/// When a long value needs the room of its icon, all cards of the row hide their icons rather than wrap.
bool hasRoomForIcons(const KeyFigure &figure) {
    const auto hasRoom = [](const KeyFigure *one) {
        // The preferred width includes the icon, so a narrower card lacks room for it. Hidden
        // cards have no say.
        return one->isHidden() || one->width() >= one->sizeHint().width();
    };
    const QWidget *row = figure.parentWidget();
    // Only direct children of the same parent count as one row; a card without a parent decides
    // alone.
    return row ? std::ranges::all_of(row->findChildren<KeyFigure *>(Qt::FindDirectChildrenOnly), hasRoom)
               : hasRoom(&figure);
}

} // namespace

KeyFigure::KeyFigure(const Content &content) {
    setFocusPolicy(Qt::NoFocus);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    setContent(content);
}

void KeyFigure::setContent(const Content &content) {
    m_content = content;
    QStringList texts{content.label, content.value, content.line, content.note};
    // An empty string equals QString(), so this drops the missing parts and leaves no stray commas
    // in the spoken name.
    texts.removeAll(QString());
    setAccessibleName(texts.join(", "));
    // The texts determine both size hints, so the layout has to ask again.
    updateGeometry();
    update();
}

void KeyFigure::setValue(const QString &value) {
    // Goes through setContent() so that the accessible name and the size follow the value.
    Content content = m_content;
    content.value = value;
    setContent(content);
}

int KeyFigure::textsWidth() const {
    const int note =
        m_content.note.isEmpty()
            ? 0
            : Gap::tight + Draw::textWidth(Fonts::font(Text::Smallest, Weight::Bold), m_content.note);
    // Label and note share a line, so their widths add up; the value stands alone, and the wider
    // of the two lines counts.
    return std::max(Draw::textWidth(Fonts::font(Text::Heading), m_content.value),
                    Draw::textWidth(Fonts::font(Text::Small), m_content.label) + note);
}

QSize KeyFigure::sizeHint() const {
    const int icon = m_content.icon.isEmpty() ? 0 : tile + Gap::controls;
    // Only the width can exceed the minimum here; the height 0 leaves that of minimumSizeHint() in
    // force.
    return minimumSizeHint().expandedTo({2 * Gap::controls + icon + textsWidth(), 0});
}

QSize KeyFigure::minimumSizeHint() const {
    const int texts = Fonts::lineHeight(Text::Small) + Fonts::lineHeight(Text::Heading) +
                      (m_content.line.isEmpty() ? 0 : Fonts::lineHeight(Text::Small));
    return {std::max(leastWidth, 2 * Gap::controls + textsWidth()),
            std::max(Height::figure, texts + 2 * Gap::controls)};
}

void KeyFigure::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    Draw::box(painter, rect(), Corner::card, colors.surface,
              m_content.alert ? colors[m_content.tone].line : colors.thinLine);

    const ToneColors &tone = colors[m_content.tone];
    qreal left = Gap::controls;
    if (!m_content.icon.isEmpty() && hasRoomForIcons(*this)) {
        // Centres the tile: in a card 80 high it starts at (80 - 32) / 2 = 24.
        const QRectF square(left, (height() - tile) / 2.0, tile, tile);
        Draw::box(painter, square, Corner::small, tone.tint);
        const qreal inset = (tile - IconSize::frame) / 2.0;
        Icons::paint(painter, m_content.icon, square.adjusted(inset, inset, -inset, -inset), tone.text);
        // For a QRectF, right() is the true edge, left + 32, without the pixel that QRect takes
        // off.
        left = square.right() + Gap::controls;
    }

    const int labelHeight = Fonts::lineHeight(Text::Small);
    const int valueHeight = Fonts::lineHeight(Text::Heading);
    const int lineHeight = m_content.line.isEmpty() ? 0 : labelHeight;
    const qreal right = width() - Gap::controls;
    // Centres the block of two or three lines as a whole, so the texts move up when there is a
    // third.
    qreal y = (height() - labelHeight - valueHeight - lineHeight) / 2.0;
    qreal labelEnd = right;
    if (!m_content.note.isEmpty()) {
        const QFont &font = Fonts::font(Text::Smallest, Weight::Bold);
        const QColor color = colors[m_content.noteTone].text;
        // The note is aligned to the right edge but never starts before the texts do; a longer one
        // gets just the width between.
        const qreal start = std::max(left, right - Draw::textWidth(font, m_content.note));
        Draw::text(painter, {start, y, right - start, qreal(labelHeight)}, m_content.note, font, color);
        // The label ends before the note, and earlier still if the warning icon fits between them.
        labelEnd = start - Gap::tight;
        // Hide the icon before the label is cut.
        if (left + Draw::textWidth(Fonts::font(Text::Small), m_content.label) <=
            labelEnd - noteIcon - Gap::tight) {
            labelEnd -= noteIcon;
            Icons::paint(painter, "warning",
                         {labelEnd, y + (labelHeight - noteIcon) / 2.0, noteIcon, noteIcon}, color);
        }
    }
    Draw::text(painter, {left, y, labelEnd - left, qreal(labelHeight)}, m_content.label,
               Fonts::font(Text::Small), colors.mutedText);
    y += labelHeight;
    // Blue is the default tone and leaves the value in the normal text colour.
    Draw::text(painter, {left, y, right - left, qreal(valueHeight)}, m_content.value,
               Fonts::font(Text::Heading), m_content.tone == Tone::Blue ? colors.text : tone.text);
    y += valueHeight;
    // This line isn't counted in textsWidth(), so a long one is elided instead of widening the
    // card.
    if (lineHeight)
        Draw::elided(painter, {left, y, right - left, qreal(lineHeight)}, m_content.line,
                     Fonts::font(Text::Small), colors.mutedText);
}
