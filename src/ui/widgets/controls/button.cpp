/*
 * Measures and paints a push button entirely by itself; QPushButton supplies the clicking, the
 * focus and the accessible text. The setters store state and ask for a new layout or painting
 * where needed. sizeHint() and paintEvent() share textFont(), padding(), iconSize() and
 * endWidth(), so a change to what is painted has to go through these or be made in both. While
 * busy, the button is disabled and its spinner stands in for the icon.
 */
#include "ui/widgets/controls/button.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"

#include <QKeyEvent>

namespace {

struct Look {
    QColor fill;
    QColor line;
    QColor text;
    QColor icon;
};

} // namespace

Button::Button(Kind kind, const QString &text, const QString &icon, QWidget *parent)
    : QPushButton(parent), m_kind(kind), m_icon(icon), m_spinner(this) {
    setFocusPolicy(Qt::TabFocus);
    // Makes Qt repaint when the pointer enters or leaves, which the hover colours depend on.
    setAttribute(Qt::WA_Hover);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    setText(text);
}

void Button::setText(const QString &text) {
    // The text as given, for measuring and painting. The base class gets a copy with "&" doubled,
    // "Save && close" for "Save & close", so that it finds no mnemonic.
    m_text = text;
    if (m_kind == Kind::Icon) {
        // An icon button paints no text, so the tooltip and the accessible name carry it.
        setToolTip(text);
        setAccessibleName(text);
    } else {
        QPushButton::setText(QString(text).replace('&', "&&"));
    }
    updateGeometry();
    update();
}

void Button::setIcon(const QString &name) {
    m_icon = name;
    updateGeometry();
    update();
}

void Button::setTone(Tone tone) {
    m_tone = tone;
    update();
}

void Button::setSmall() {
    m_small = true;
    updateGeometry();
}

void Button::setLarge() {
    m_large = true;
    updateGeometry();
}

void Button::setOnInk() {
    m_onInk = true;
    updateGeometry();
}

void Button::setWidest(int width) {
    // The size hint still asks for the full text; the maximum width cuts it, and paintEvent() then
    // elides.
    m_elides = true;
    setMaximumWidth(width);
}

void Button::setArrow(const QString &icon) {
    m_arrow = icon;
    updateGeometry();
}

void Button::setCount(int count) {
    m_count = count;
    setAccessibleDescription(count ? QString::number(count) : QString());
    updateGeometry();
    update();
}

void Button::setChosen(bool chosen) {
    m_chosen = chosen;
    updateGeometry();
    update();
}

void Button::setBusy(bool busy) {
    // A second call with true would find the button already disabled and store that as its former
    // state.
    if (busy == m_spinner.isTurning())
        return;
    m_spinner.setTurning(busy);
    if (busy)
        m_enabledBefore = isEnabledTo(parentWidget());
    // Must be read before setEnabled(), which takes the focus away.
    const bool hadFocus = hasFocus();
    setEnabled(!busy && m_enabledBefore);
    // Qt hands the focus of a disabled button to the next control, which Enter would press.
    if (hadFocus)
        m_focusMeanwhile = window()->focusWidget();
    else if (!busy && m_focusMeanwhile && std::exchange(m_focusMeanwhile, nullptr) == window()->focusWidget())
        setFocus(Qt::OtherFocusReason);
    // The spinner needs room even in a button without an icon, so the width can change.
    updateGeometry();
}

const QFont &Button::textFont() const {
    if (m_large)
        return Fonts::font(Text::Title);
    return Fonts::font(m_small ? Text::Body : Text::Control,
                       m_kind == Kind::Filled || m_chosen ? Weight::Bold : Weight::Regular);
}

int Button::padding() const {
    return m_kind == Kind::Filled ? Gap::cards : Gap::controls;
}

int Button::iconSize() const {
    return m_onInk ? IconSize::frame : IconSize::control;
}

int Button::endWidth() const {
    // Arrow and count share one place, so having both takes no more room.
    return m_arrow.isEmpty() && !m_count ? 0 : iconSize() + Gap::inner;
}

QSize Button::sizeHint() const {
    if (m_kind == Kind::Icon) {
        const int side = m_onInk ? Height::control : Height::small;
        return {side, side};
    }
    int width = 2 * padding() + Draw::textWidth(textFont(), m_text);
    if (!m_icon.isEmpty() || m_spinner.isTurning())
        width += iconSize() + Gap::inner;
    width += endWidth();
    const int least = m_small ? Height::small : Height::control;
    // The minimum height gives way when the font needs more.
    return {width, std::max(least, Fonts::lineHeight(Text::Control) + 2 * Gap::tight)};
}

void Button::keyPressEvent(QKeyEvent *event) {
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        // A held key clicks once; its repeats are swallowed here and don't reach the base class.
        if (!event->isAutoRepeat())
            click();
        return;
    }
    QPushButton::keyPressEvent(event);
}

void Button::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    const bool active = isEnabled() && (underMouse() || isDown());
    Look look;
    if (m_kind == Kind::Filled) {
        const QColor fill = m_tone ? colors[*m_tone].fill : active ? colors.primaryHover : colors.primary;
        const QColor text = m_tone ? QColor(Qt::white) : colors.onPrimary;
        // A tone has no hover colour of its own, so its fill is darkened instead.
        look = {m_tone && active ? fill.darker(115) : fill, Qt::transparent, text, text};
        if (!isEnabled())
            look = {m_onInk ? colors.inkHover : colors.quietFill, m_onInk ? colors.inkLine : colors.thinLine,
                    colors.outline, colors.outline};
    } else {
        const bool plain = m_kind == Kind::Icon;
        look = {active ? colors.hover : QColor(Qt::transparent), Qt::transparent, colors.text,
                plain && active ? colors.text : colors.mutedText};
        if (m_kind == Kind::Outlined) {
            look.fill = active ? colors.hover : colors.surface;
            look.line = isEnabled() ? colors.controlLine : colors.thinLine;
        } else if (m_kind == Kind::Text) {
            look = {active ? colors.tint : QColor(Qt::transparent), Qt::transparent, colors.primary,
                    colors.primary};
        }
        // From here on the later case wins: a chosen button looks the same on ink as elsewhere, a
        // tone changes only text and icon, and the disabled state replaces those last.
        if (m_onInk)
            look = {active ? colors.inkHover : QColor(Qt::transparent), Qt::transparent, colors.inkText,
                    colors.inkText};
        if (m_chosen)
            look = {colors.tint, colors.controlLine, colors.primary, colors.primary};
        if (m_tone)
            look.text = look.icon = colors[*m_tone].text;
        if (!isEnabled())
            look.text = look.icon = plain ? colors[Tone::Grey].line : colors.outline;
    }

    QPainter painter(this);
    const int corner = m_kind == Kind::Icon ? Corner::small : Corner::control;
    Draw::box(painter, rect(), corner, look.fill, look.line);
    if (hasFocus()) {
        const QColor ring = m_onInk ? colors.inkPrimary : m_tone ? colors[*m_tone].fill : colors.primary;
        Draw::box(painter, rect(), corner, Qt::transparent, ring, 2);
        // The outer ring of a filled button usually has the colour of its fill, so a second one
        // inside, in the text's colour, makes the focus visible.
        if (m_kind == Kind::Filled)
            Draw::box(painter, QRectF(rect()).adjusted(2, 2, -2, -2), corner - 2, Qt::transparent, look.text,
                      2);
    }

    const int side = iconSize();
    const bool hasIcon = !m_icon.isEmpty() || m_spinner.isTurning();
    const int textWidth = m_kind == Kind::Icon ? 0 : Draw::textWidth(textFont(), m_text);
    const int arrowWidth = endWidth();
    // The gap behind the icon is dropped when there is no text, which keeps a lone icon centred.
    const int iconWidth = hasIcon ? side + (textWidth ? Gap::inner : 0) : 0;
    const int room = m_kind == Kind::Icon ? width() : width() - 2 * padding();
    // Icon, text and end are centred as one block, limited to the room. With a room of 100, an
    // icon part of 24 and a text of 120, the block is 100 wide and the text gets 76.
    const int used = std::min(room, iconWidth + textWidth + arrowWidth);
    qreal x = (width() - used) / 2.0;
    const qreal iconTop = (height() - side) / 2.0;
    if (m_spinner.isTurning())
        Draw::ring(painter, QRectF(x + 1, iconTop + 1, side - 2, side - 2), look.icon, m_spinner.angle());
    else if (hasIcon)
        Icons::paint(painter, m_icon, QRectF(x, iconTop, side, side), look.icon);
    x += iconWidth;
    if (textWidth)
        (m_elides ? Draw::elided : Draw::text)(painter, QRectF(x, 0, used - iconWidth - arrowWidth, height()),
                                               m_text, textFont(), look.text,
                                               Qt::AlignLeft | Qt::AlignVCenter);
    const QRectF end((width() + used) / 2.0 - side, iconTop, side, side);
    // The count takes precedence over the arrow.
    if (m_count) {
        Draw::box(painter, end, side / 2.0, colors.primary);
        Draw::text(painter, end, QString::number(m_count), Fonts::font(Text::Smallest, Weight::Bold),
                   colors.onPrimary, Qt::AlignCenter);
    } else if (arrowWidth) {
        Icons::paint(painter, m_arrow, end, look.icon);
    }
}
