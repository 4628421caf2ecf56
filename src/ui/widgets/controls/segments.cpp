/*
 * Joins exclusive radio buttons into one framed row. The checked button is the only record of the
 * choice, and m_buttons and m_parts share their indexes, which is how value() gets from one to the
 * other. A click emits chosen(), while setCurrentIndex() and setValue() change the buttons
 * silently. The focus proxy is set along with the choice made by code.
 */
#include "ui/widgets/controls/segments.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

#include <QPainterPath>
#include <QRadioButton>

namespace {

/// Paints its piece of the frame around all parts.
class SegmentButton : public QRadioButton {
public:
    // Doubled ampersands keep the base class from reading them as shortcut marks; m_text stays as
    // given for painting.
    explicit SegmentButton(const Segments::Part &part)
        : QRadioButton(QString(part.text).replace('&', "&&")), m_text(part.text), m_icon(part.icon) {
        setFocusPolicy(Qt::TabFocus);
        setAttribute(Qt::WA_Hover);
        setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    }

    // Measured in bold, the font of the checked state, so that choosing a part doesn't change its
    // size.
    QSize sizeHint() const override {
        const int icon = m_icon.isEmpty() ? 0 : IconSize::control + Gap::inner;
        return {Draw::textWidth(Fonts::font(Text::Control, Weight::Bold), m_text) + icon + 2 * Gap::controls,
                std::max<int>(Height::control, Fonts::lineHeight(Text::Control) + 2 * Gap::inner)};
    }

    QSize minimumSizeHint() const override {
        return {2 * Gap::controls + Gap::sections, sizeHint().height()};
    }

protected:
    bool hitButton(const QPoint &) const override { return true; }

    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        // The frame of the whole row in this button's coordinates: at x = 100 in a row 300 wide it
        // runs from -100 to 200. Cut to the button's own rectangle, it rounds only the outer
        // corners of the row.
        const QRectF whole = parentWidget()->rect().translated(-pos());
        QPainterPath outside;
        outside.addRoundedRect(whole.adjusted(0.5, 0.5, -0.5, -0.5), Corner::control - 0.5,
                               Corner::control - 0.5);
        QPainterPath own;
        own.addRect(rect());

        const bool on = isChecked() && isEnabled();
        const bool hovered = isEnabled() && underMouse();
        const QColor line = isEnabled() ? colors.controlLine : colors.thinLine;
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillPath(outside.intersected(own), on            ? colors.tint
                                                   : isChecked() ? colors.quietFill
                                                   : hovered     ? colors.hover
                                                                 : colors.surface);
        painter.setPen(line);
        painter.drawPath(outside);
        // Each part but the first draws the divider at its left edge.
        if (x() > 0)
            painter.fillRect(QRect(0, 0, 1, height()), line);
        // The ring keeps clear of the divider on the left. On the right only the last part has a
        // frame line to avoid.
        if (hasFocus())
            Draw::focusRing(painter, rect().adjusted(1, 1, x() + width() < whole.width() ? 0 : -1, -1),
                            Corner::control - 1);

        const QColor color = !isEnabled() ? colors.mutedText : on ? colors.primary : colors.text;
        const QFont &font = Fonts::font(Text::Control, isChecked() ? Weight::Bold : Weight::Regular);
        const int icon = m_icon.isEmpty() ? 0 : IconSize::control + Gap::inner;
        const int room = width() - 2 * Gap::inner;
        // Icon and text are centred together: 40 used of a width of 100 start at 30. If room is
        // short, the text gets what the icon leaves.
        const int used = std::min(room, icon + Draw::textWidth(font, m_text));
        const int start = (width() - used) / 2;
        if (icon)
            Icons::paint(
                painter, m_icon,
                QRect(start, (height() - IconSize::control) / 2, IconSize::control, IconSize::control),
                color);
        Draw::text(painter, QRect(start + icon, 0, used - icon, height()), m_text, font, color);
    }

private:
    QString m_text;
    QString m_icon;
};

} // namespace

Segments::Segments(const QString &accessibleName, const QList<Part> &parts) : m_parts(parts) {
    setAccessibleName(accessibleName);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    for (const Part &part : parts) {
        auto *button = new SegmentButton(part);
        // clicked() isn't emitted by setChecked(), which keeps changes by code silent.
        connect(button, &QAbstractButton::clicked, this, [this, button] {
            // Only the chosen one is a tab stop.
            if (isAncestorOf(QApplication::focusWidget()))
                button->setFocus();
            Q_EMIT chosen(value());
        });
        layout->addWidget(button, 1);
        m_buttons.append(button);
    }
    // Without parts this is null, and there is no proxy.
    setFocusProxy(m_buttons.value(0));
}

int Segments::currentIndex() const {
    for (int i = 0; i < m_buttons.size(); ++i)
        if (m_buttons[i]->isChecked())
            return i;
    return -1;
}

// An index of -1 leaves nothing checked, and the first button then takes the focus.
void Segments::setCurrentIndex(int index) {
    for (int i = 0; i < m_buttons.size(); ++i) {
        // An exclusive button that is checked can't be unchecked.
        m_buttons[i]->setAutoExclusive(false);
        m_buttons[i]->setChecked(i == index);
        m_buttons[i]->setAutoExclusive(true);
    }
    setFocusProxy(m_buttons.value(std::max(index, 0)));
}

QVariant Segments::value() const {
    const int index = currentIndex();
    return index < 0 ? QVariant() : m_parts[index].value;
}

// The first part with an equal value wins; an unknown value clears the choice.
void Segments::setValue(const QVariant &value) {
    const auto found =
        std::find_if(m_parts.begin(), m_parts.end(), [&](const Part &part) { return part.value == value; });
    setCurrentIndex(found == m_parts.end() ? -1 : int(found - m_parts.begin()));
}
