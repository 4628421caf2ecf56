/*
 * Builds small painted pieces as values: each function in `Marks` measures its content once and
 * stores a `paint` function that draws it into whatever area it is given. The palette is asked for
 * at painting time, not when the mark is built. `uncut`, `withTip` and `onPress` return changed
 * copies, so they can be chained and leave the original alone. `MarkView` puts one mark on a
 * widget, takes its size from it, and runs its action when the mouse button is released.
 */
#include "ui/widgets/controls/mark.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/controls/toggles.h"

#include <QHelpEvent>
#include <QRegularExpression>
#include <QToolTip>

namespace {

constexpr int boxSide = 24;
constexpr int tickSide = 18;
constexpr int pillPadding = 6;
constexpr int badgePadding = 3;

/// Tibetan stacks its letters, so it needs taller lines.
qreal heightOf(const QString &text, Text size) {
    // The range is 0x0F00 to 0x0FFF, and a single such letter is enough: a line of 20 becomes 30.
    const bool tall = std::any_of(text.begin(), text.end(),
                                  [](QChar c) { return c.unicode() >= 0x0F00 && c.unicode() < 0x1000; });
    return Fonts::lineHeight(size) * (tall ? 1.5 : 1);
}

QFont tinyFont() {
    QFont font = Fonts::font(Text::Smallest, Weight::Bold);
    font.setPixelSize(10);
    return font;
}

// The padding counts on both sides: a text 30 wide makes a pill of 42 or a badge of 36. The font
// is captured by value because `tinyFont` returns a temporary one.
Mark framed(const QString &text, Tone tone, const QFont &font, int padding, int height) {
    const qreal width = Draw::textWidth(font, text) + 2 * padding;
    return {.text = text,
            .size = {width, qreal(height)},
            .paint = [text, tone, font](QPainter &painter, const QRectF &area, bool) {
                const ToneColors &colors = BrenkTokens::of()[tone];
                Draw::box(painter, area, Corner::pill, colors.tint, colors.line);
                Draw::text(painter, area, text, font, colors.text, Qt::AlignCenter);
            }};
}

Mark tintedIcon(const QString &iconName, Tone tone, int side, int corner) {
    return {.size = QSizeF(side, side), .paint = [=](QPainter &painter, const QRectF &area, bool) {
                const ToneColors &colors = BrenkTokens::of()[tone];
                Draw::box(painter, area, corner, colors.tint);
                // One inset serves both directions, which centres the icon only in a square area.
                const double inset = (area.height() - IconSize::frame) / 2;
                Icons::paint(painter, iconName, area.adjusted(inset, inset, -inset, -inset), colors.text);
            }};
}

} // namespace

Mark Mark::uncut() const {
    Mark copy = *this;
    copy.shrinks = false;
    return copy;
}

Mark Mark::withTip(const QString &tipText) const {
    Mark copy = *this;
    copy.tip = tipText;
    return copy;
}

Mark Mark::onPress(std::function<void()> action) const {
    Mark copy = *this;
    copy.pressed = std::move(action);
    return copy;
}

namespace Marks {

Mark text(const QString &text, Shade shade, Weight weight, Text size) {
    // The lambda captures this reference and not a copy, so it relies on `Fonts::font` handing out
    // a font that outlives the mark.
    const QFont &font = Fonts::font(size, weight);
    return {.text = text,
            .size = QSizeF(Draw::textWidth(font, text), heightOf(text, size)),
            .paint = [text, shade, &font](QPainter &painter, const QRectF &area,
                                          bool) { Draw::elided(painter, area, text, font, shade.color()); },
            .shrinks = true};
}

Mark smallText(const QString &line, Shade shade, Weight weight) {
    return text(line, shade, weight, Text::Small);
}

Mark textOrDash(const QString &line, Shade shade) {
    return line.isEmpty() ? text("—", &QvPalette::mutedText) : text(line, shade);
}

Mark amount(const QString &text, Shade shade, Weight weight) {
    // The parameter hides the function of the same name, hence the `Marks::` in front.
    return Marks::text(text, shade, weight).uncut();
}

Mark pill(const QString &text, Tone tone) {
    return framed(text, tone, Fonts::font(Text::Smallest, Weight::Bold), pillPadding,
                  std::max(Height::pill, Fonts::lineHeight(Text::Smallest)));
}

Mark badge(const QString &text, Tone tone) {
    return framed(text, tone, tinyFont(), badgePadding, Fonts::lineHeight(Text::Smallest) - 2);
}

Mark dot(Tone tone) {
    return {.size = QSizeF(Gap::inner, Gap::inner),
            .paint = [tone](QPainter &painter, const QRectF &area, bool) {
                // Half the width as the corner radius turns the square into a circle.
                Draw::box(painter, area, area.width() / 2, BrenkTokens::of()[tone].fill);
            }};
}

Mark box(const QString &text) {
    const QFont &font = Fonts::font(Text::Small);
    // Short numbers share one width: a text of 7 needs 19 and gets 24, while one of 20 gets 32.
    return {.text = text,
            .size = QSizeF(std::max(boxSide, Draw::textWidth(font, text) + 2 * pillPadding), Height::pill),
            .paint = [text, &font](QPainter &painter, const QRectF &area, bool) {
                const QvPalette &colors = BrenkTokens::of();
                Draw::box(painter, area, Corner::pill, colors.quietFill);
                Draw::text(painter, area, text, font, colors.mutedText, Qt::AlignCenter);
            }};
}

Mark icon(const QString &name, Shade shade, int size) {
    // The drawing fills two thirds of an icon: moved left, it starts at the edge of the texts above it.
    const qreal inset = size / 8.0;
    // At a size of 16 the inset is 2: the mark is 14 wide, and the icon is drawn from 2 left of
    // its area.
    return {.size = QSizeF(size - inset, size), .paint = [=](QPainter &painter, const QRectF &area, bool) {
                Icons::paint(painter, name, QRectF(area.x() - inset, area.y(), size, size), shade.color());
            }};
}

Mark button(const QString &iconName, const QString &tip, std::function<void()> pressed) {
    // The text stays empty because nothing is written; `MarkView` then takes the tip as the
    // accessible name.
    return {.text = {},
            .size = QSizeF(IconSize::text, IconSize::text),
            .paint =
                [iconName](QPainter &painter, const QRectF &area, bool underPointer) {
                    const QvPalette &colors = BrenkTokens::of();
                    Icons::paint(painter, iconName, area, underPointer ? colors.text : colors.outline);
                },
            .tip = tip,
            .pressed = std::move(pressed),
            .icon = iconName};
}

Mark textButton(const QString &iconName, const QString &text, Tone tone, std::function<void()> pressed) {
    const QFont &font = Fonts::font(Text::Body);
    // The text starts here, behind the icon and its gaps. The size and the painting share this
    // value and must agree.
    const int before = Gap::inner + IconSize::text + Gap::tight;
    return {.text = text,
            .size = QSizeF(before + Draw::textWidth(font, text) + Gap::inner, Height::small),
            .paint =
                [=, &font](QPainter &painter, const QRectF &area, bool underPointer) {
                    const ToneColors &colors = BrenkTokens::of()[tone];
                    if (underPointer)
                        Draw::box(painter, area, Corner::small, colors.tint, colors.line);
                    Icons::paint(painter, iconName,
                                 QRectF(area.x() + Gap::inner, area.center().y() - IconSize::text / 2.0,
                                        IconSize::text, IconSize::text),
                                 colors.text);
                    Draw::text(painter, area.adjusted(before, 0, 0, 0), text, font, colors.text);
                },
            .pressed = std::move(pressed),
            .writesAtOnce = true};
}

Mark circle(const QString &text, Tone tone, int side) {
    // The letters grow with the circle: below 32 they have the body size, above `Height::control`
    // the title size, and in between the control size.
    const Text size = side > Height::control ? Text::Title : side < 32 ? Text::Body : Text::Control;
    return {
        .text = text, .size = QSizeF(side, side), .paint = [=](QPainter &painter, const QRectF &area, bool) {
            const QvPalette &colors = BrenkTokens::of();
            Draw::box(painter, area, side / 2.0, colors[tone].tint);
            Draw::text(painter, area, text, Fonts::font(size, Weight::Bold),
                       tone == Tone::Grey ? colors.text : colors[tone].text, Qt::AlignCenter);
        }};
}

Mark iconCircle(const QString &iconName, Tone tone) {
    return tintedIcon(iconName, tone, Height::field, Height::field / 2);
}

Mark iconSquare(const QString &iconName, Tone tone) {
    return tintedIcon(iconName, tone, Height::small, Corner::small);
}

// The result keeps the other properties of `mark`, such as its action, tip and whether it shrinks.
// Both marks are captured as copies, since the lambda outlives this call.
Mark withIcon(const QString &iconName, const Mark &mark) {
    const Mark front = icon(iconName);
    const qreal indent = front.size.width() + Gap::tight;
    Mark both = mark;
    both.size.rwidth() += indent + Gap::inner;
    both.paint = [=](QPainter &painter, const QRectF &area, bool underPointer) {
        // The height is that of `mark`, so the icon is centred in it: 16 in an area of 24 moves
        // down by 4.
        front.paint(painter, area.translated(0, (area.height() - front.size.height()) / 2), underPointer);
        mark.paint(painter, area.adjusted(indent, 0, 0, 0), underPointer);
    };
    return both;
}

Mark checkBox(bool checked, const QString &text, std::function<void()> pressed) {
    const QFont &font = Fonts::font(Text::Body);
    // Without a text there is no gap, and the mark is just the box.
    const int gap = text.isEmpty() ? 0 : Gap::inner;
    return {.text = text,
            .size = QSizeF(tickSide + gap + Draw::textWidth(font, text),
                           std::max(tickSide, text.isEmpty() ? 0 : Fonts::lineHeight(Text::Body))),
            .paint =
                [=, &font](QPainter &painter, const QRectF &area, bool) {
                    const QRectF box(area.x(), area.center().y() - tickSide / 2.0, tickSide, tickSide);
                    CheckBox::paint(painter, box, checked ? Qt::Checked : Qt::Unchecked);
                    if (gap)
                        Draw::text(painter, area.adjusted(tickSide + gap, 0, 0, 0), text, font,
                                   BrenkTokens::of().text);
                },
            .pressed = std::move(pressed),
            .repeats = true,
            .writesAtOnce = true};
}

// Words without a letter or digit are dropped before the first two are taken, and signs before a
// letter are skipped: "(anna) - berg" gives "AB".
QString initials(const QString &name) {
    static const QRegularExpression blanks("\\s+");
    static const QRegularExpression letter("[\\p{L}\\p{N}]");
    QString letters;
    for (const QString &word : name.split(blanks).filter(letter).mid(0, 2))
        letters += letter.match(word).captured();
    return letters.isEmpty() ? "?" : letters.toUpper();
}

} // namespace Marks

MarkView::MarkView(const Mark &mark, QWidget *parent) : QWidget(parent) {
    // Hovering repaints the widget when the pointer enters or leaves, which `paintEvent` needs to
    // show the right state.
    setAttribute(Qt::WA_Hover);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    setMark(mark);
}

void MarkView::setMark(const Mark &mark) {
    m_mark = mark;
    setAccessibleName(mark.text.isEmpty() ? mark.tip : mark.text);
    // The new mark may have another size, so the layout has to ask for the hints again.
    updateGeometry();
    update();
}

QSize MarkView::sizeHint() const {
    return m_mark.size.toSize();
}

QSize MarkView::minimumSizeHint() const {
    // A mark that shrinks may be squeezed to nothing in width, but its height is kept.
    return {m_mark.shrinks ? 0 : sizeHint().width(), sizeHint().height()};
}

bool MarkView::event(QEvent *event) {
    switch (event->type()) {
    case QEvent::ToolTip: {
        // A cut text takes precedence over the tip. If the chosen string is empty, no tooltip
        // appears.
        const bool cut = m_mark.shrinks && m_mark.size.width() > width();
        QToolTip::showText(static_cast<QHelpEvent *>(event)->globalPos(), cut ? m_mark.text : m_mark.tip,
                           this);
        return true;
    }
    case QEvent::MouseButtonPress:
        // Without an action the press is refused and goes on to the parent widget.
        return bool(m_mark.pressed);
    case QEvent::MouseButtonRelease:
        // The action is copied first, as it may call `setMark` and so replace the stored function
        // while it runs.
        if (const auto pressed = m_mark.pressed)
            pressed();
        return true;
    default:
        return QWidget::event(event);
    }
}

void MarkView::paintEvent(QPaintEvent *) {
    // A default mark has no `paint`, and calling an empty `std::function` throws.
    if (!m_mark.paint)
        return;
    QPainter painter(this);
    m_mark.paint(painter, rect(), underMouse());
}
