/*
 * Paints a switch and a check box in the theme's colours and works out their sizes. Both keep a
 * halo free around the mark, where the focus ring goes. The check box measures its texts with
 * textHeight both for its layout and for painting, so wrapped lines find their room.
 */
#include "ui/widgets/toggles.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

namespace {

constexpr QSize switchSize(36, 20);
constexpr int knob = 16;
constexpr int boxSide = 18;

/// Both sizes have room for the focus ring around them.
constexpr QSize haloed(QSize size) {
    return {size.width() + 2 * Gap::halo, size.height() + 2 * Gap::halo};
}

int textHeight(const QString &text, const QFont &font, int lineHeight, int width) {
    // Without this, a missing text would still count as one line.
    if (text.isEmpty())
        return 0;
    const QFontMetrics metrics(font);
    // Counts the wrapped lines by the font's own height, then scales them to the theme's line
    // height. A box 45 high with a font height of 15 makes 3 lines; at a line height of 20 the
    // result is 60.
    const int lines = metrics.boundingRect(0, 0, width, 10000, Qt::TextWordWrap, text).height() /
                      std::max(1, metrics.height());
    return std::max(1, lines) * lineHeight;
}

} // namespace

Switch::Switch(const QString &accessibleName, bool on) {
    // The switch paints no text, so assistive tools depend on this name.
    setAccessibleName(accessibleName);
    setChecked(on);
    // Tab reaches the switch, but a click toggles it without giving it the focus.
    setFocusPolicy(Qt::TabFocus);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

QSize Switch::sizeHint() const {
    return haloed(switchSize);
}

void Switch::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    const QRect area(QPoint((width() - switchSize.width()) / 2, (height() - switchSize.height()) / 2),
                     switchSize);
    const QColor fill = !isEnabled() ? colors.thinLine : isChecked() ? colors.primary : colors.outline;
    Draw::box(painter, area, area.height() / 2.0, fill);
    const int gap = (area.height() - knob) / 2;
    // QRect::right() is the last pixel inside, hence the + 1. With the area at 0 and a gap of 2,
    // the knob starts at 36 - 2 - 16 = 18 when on and at 2 when off.
    const int x = isChecked() ? area.right() + 1 - gap - knob : area.left() + gap;
    Draw::box(painter, QRect(x, area.top() + gap, knob, knob), knob / 2.0, colors.surface);
    if (hasFocus())
        Draw::focusRing(painter, area.adjusted(-Gap::halo, -Gap::halo, Gap::halo, Gap::halo),
                        area.height() / 2.0 + Gap::halo);
}

CheckBox::CheckBox(const QString &text, const QString &line, bool ticked) : m_text(text), m_line(line) {
    QCheckBox::setText(QString(text).replace('&', "&&"));
    setAccessibleDescription(line);
    setChecked(ticked);
    setFocusPolicy(Qt::TabFocus);
    // Without a text the width is fixed, as there is nothing to wrap. Otherwise the height follows
    // from the width.
    QSizePolicy policy(text.isEmpty() ? QSizePolicy::Fixed : QSizePolicy::Preferred, QSizePolicy::Fixed);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
}

QSize CheckBox::sizeHint() const {
    // The wider of the two texts decides. If both are empty this is 0, and the gap beside the box
    // is left out.
    const int text = std::max(Draw::textWidth(Fonts::font(Text::Control), m_text),
                              Draw::textWidth(Fonts::font(Text::Small), m_line));
    // Broken into lines, a text needs a bit more than its width.
    const int width = haloed({boxSide + (text ? Gap::inner + text + 2 : 0), 0}).width();
    return {width, heightForWidth(width)};
}

QSize CheckBox::minimumSizeHint() const {
    // A box with a text may shrink to 120 and wrap; one that needs less keeps its own width.
    return m_text.isEmpty() ? sizeHint() : QSize(std::min(120, sizeHint().width()), sizeHint().height());
}

int CheckBox::heightForWidth(int width) const {
    const int room = width - haloed({boxSide + Gap::inner, 0}).width();
    const int text = textHeight(m_text, Fonts::font(Text::Control), Fonts::lineHeight(Text::Control), room) +
                     textHeight(m_line, Fonts::font(Text::Small), Fonts::lineHeight(Text::Small), room);
    // The box sets the least height, so a low line of text can't cut it off.
    return haloed({0, std::max(boxSide, text)}).height();
}

// Draws the box from its arguments alone, without the state of the widget.
void CheckBox::paint(QPainter &painter, const QRectF &area, Qt::CheckState state, bool enabled) {
    const QvPalette &colors = BrenkTokens::of();
    const QColor fill = enabled ? colors.primary : colors.thinLine;
    if (state == Qt::Unchecked) {
        Draw::box(painter, area, Corner::pill, Qt::transparent, enabled ? colors.outline : colors.thinLine,
                  2);
        return;
    }
    Draw::box(painter, area, Corner::pill, fill);
    // Only ticked and partly ticked boxes get here; the partly ticked one shows "remove".
    Icons::paint(painter, state == Qt::Checked ? "check" : "remove", area.adjusted(2, 2, -2, -2),
                 enabled ? colors.onPrimary : colors.surface);
}

void CheckBox::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    const int line = Fonts::lineHeight(Text::Control);
    // With a text, the box is centred on the first line and stays there when the text wraps: a
    // line height of 24 puts it 3 below the halo.
    const int top = m_text.isEmpty() ? (height() - boxSide) / 2 : Gap::halo + (line - boxSide) / 2;
    const QRect box(Gap::halo, top, boxSide, boxSide);
    paint(painter, box, checkState(), isEnabled());
    if (hasFocus())
        Draw::focusRing(painter, box.adjusted(-Gap::halo, -Gap::halo, Gap::halo, Gap::halo), Corner::small);
    if (m_text.isEmpty())
        return;
    QRect text(box.right() + 1 + Gap::inner, Gap::halo, 0, 0);
    // Moves only the right edge; the left one stays beside the box.
    text.setRight(width() - Gap::halo);
    text.setHeight(textHeight(m_text, Fonts::font(Text::Control), line, text.width()));
    painter.setFont(Fonts::font(Text::Control));
    painter.setPen(isEnabled() ? colors.text : colors.outline);
    painter.drawText(text, Qt::AlignVCenter | Qt::TextWordWrap, m_text);
    painter.setFont(Fonts::font(Text::Small));
    painter.setPen(isEnabled() ? colors.mutedText : colors.outline);
    // bottom() is the last row of the text above, so + 1 starts right below it. The full widget
    // height is a generous limit that leaves room for wrapped lines.
    painter.drawText(QRect(text.left(), text.bottom() + 1, text.width(), height()), Qt::TextWordWrap, m_line);
}
