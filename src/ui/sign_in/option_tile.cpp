/*
 * Paints one large option button by hand and works out its height from the wrapped text. Title and
 * line share one text area between the circle on the left and the arrow on the right.
 * heightForWidth() and paintEvent() measure that area through the same helpers, so the room the
 * layout gives matches what is drawn.
 */
#include "ui/sign_in/option_tile.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/controls/mark.h"

#include <QFontMetrics>

namespace {

constexpr int circleSide = Height::field;

const QFont &titleFont() {
    return Fonts::font(Text::Control, Weight::Bold);
}

const QFont &lineFont() {
    return Fonts::font(Text::Small);
}

// The rectangle has no height, so wrapping is bounded by the width alone and the result is as tall
// as the text needs. Empty text counts as 0, so a missing line takes no room.
int textHeight(const QFont &font, const QString &text, int width) {
    const QRect room(0, 0, width, 0);
    return text.isEmpty() ? 0 : QFontMetrics(font).boundingRect(room, Qt::TextWordWrap, text).height();
}

} // namespace

OptionTile::OptionTile(const QString &icon, const QString &title, const QString &line)
    : m_icon(icon), m_title(title), m_line(line) {
    // A button reads a single & as the mark of a shortcut key, so each is doubled: "A & B" becomes
    // "A && B". Painting uses m_title, which stays as given.
    setText(QString(title).replace('&', "&&"));
    setAccessibleDescription(line);
    QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
}

QRect OptionTile::textArea(int width) const {
    return QRect(0, 0, width, 0)
        .adjusted(Gap::controls + circleSide + Gap::controls, 0, -2 * Gap::controls - IconSize::frame, 0);
}

QSize OptionTile::sizeHint() const {
    return {320, heightForWidth(320)};
}

QSize OptionTile::minimumSizeHint() const {
    return {circleSide, circleSide + 2 * Gap::controls};
}

int OptionTile::heightForWidth(int width) const {
    const int text = textArea(width).width();
    return std::max(circleSide,
                    textHeight(titleFont(), m_title, text) + textHeight(lineFont(), m_line, text)) +
           2 * Gap::controls;
}

void OptionTile::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    Draw::box(painter, rect(), Corner::control, underMouse() ? colors.hover : QColor(Qt::transparent),
              colors.controlLine);

    const QRectF circle(Gap::controls, (height() - circleSide) / 2.0, circleSide, circleSide);
    Marks::iconCircle(m_icon).paint(painter, circle, false);

    QRect text = textArea(width());
    const int title = textHeight(titleFont(), m_title, text.width());
    const int line = textHeight(lineFont(), m_line, text.width());
    text.setTop((height() - title - line) / 2);
    // Each call ends by moving the area down by the height just used, so the title must be written
    // before the line.
    const auto write = [&](const QFont &font, const QString &words, const QColor &color, int high) {
        text.setHeight(high);
        painter.setFont(font);
        painter.setPen(color);
        painter.drawText(text, Qt::TextWordWrap, words);
        text.moveTop(text.top() + high);
    };
    write(titleFont(), m_title, colors.text, title);
    write(lineFont(), m_line, colors.mutedText, line);

    const int arrow = IconSize::frame;
    Icons::paint(painter, "chevron_right",
                 QRectF(width() - Gap::controls - arrow, (height() - arrow) / 2.0, arrow, arrow),
                 colors.outline);
    if (hasFocus())
        Draw::focusRing(painter, rect(), Corner::control);
}
