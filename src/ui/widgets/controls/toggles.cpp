/*
 * Paints a switch and a check box over QCheckBox, which keeps their state and handles their
 * clicks. Toggle adds a focus ring for as long as either has the focus, shaped by the mark() and
 * corner() of the derived class. The check box wraps its texts, and its size and its painting both
 * rely on textHeight(), so that they agree.
 */
#include "ui/widgets/controls/toggles.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/repeated_clicks.h"

#include <QFocusFrame>

namespace {

constexpr QSize switchSize(36, 20);
constexpr int knob = 16;
constexpr int boxSide = 18;

/// The focus ring. It lies outside the control, which can't paint there itself.
class Ring : public QFocusFrame {
public:
    // The size grows by one halo for each side, and the radius grows with it when painting, so the
    // ring runs parallel to the mark.
    Ring(const QRect &mark, int corner)
        : QFocusFrame(nullptr),
          m_area(mark.topLeft(), mark.size() + 2 * QSize(Gap::halo, Gap::halo)),
          m_corner(corner) {}

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        Draw::focusRing(painter, m_area, m_corner + Gap::halo);
    }

private:
    QRect m_area;
    int m_corner;
};

// Counts the wrapped lines and gives each the theme's height: text measured 51 high with single
// lines of 17 has 3 lines, which at a line height of 20 makes 60. Empty text takes no room.
int textHeight(const QString &text, const QFont &font, int lineHeight, int width) {
    if (text.isEmpty())
        return 0;
    const QFontMetrics metrics(font);
    // Measured, since Tibetan has taller lines than the font's own script.
    const int lines = metrics.boundingRect(0, 0, width, 10000, Qt::TextWordWrap, text).height() /
                      std::max(1, metrics.boundingRect(QRect(), 0, text).height());
    return std::max(1, lines) * lineHeight;
}

} // namespace

Toggle::Toggle(bool on) {
    setChecked(on);
    setFocusPolicy(Qt::TabFocus);
}

// The focus frame isn't a child of the control it surrounds, so it has to be deleted here. The
// QPointer is null if it has already gone.
Toggle::~Toggle() {
    delete m_ring;
}

void Toggle::focusInEvent(QFocusEvent *event) {
    QCheckBox::focusInEvent(event);
    // The ring copies the mark when it is made, so each focus gets a new one that fits the current
    // size.
    delete m_ring;
    m_ring = new Ring(mark(), corner());
    m_ring->setWidget(this);
}

void Toggle::focusOutEvent(QFocusEvent *event) {
    QCheckBox::focusOutEvent(event);
    delete m_ring;
}

Switch::Switch(const QString &accessibleName, bool on) : Toggle(on) {
    setAccessibleName(accessibleName);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
}

QSize Switch::sizeHint() const {
    return switchSize;
}

QRect Switch::mark() const {
    return {{(width() - switchSize.width()) / 2, (height() - switchSize.height()) / 2}, switchSize};
}

int Switch::corner() const {
    return switchSize.height() / 2;
}

void Switch::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    const QRect area = mark();
    const QColor fill = !isEnabled() ? colors.thinLine : isChecked() ? colors.primary : colors.outline;
    Draw::box(painter, area, area.height() / 2.0, fill);
    const int gap = (area.height() - knob) / 2;
    // The gap is (20 - 16) / 2 = 2. In a mark that starts at 0 the knob stands at 2 when off and
    // at 35 + 1 - 2 - 16 = 18 when on; the 1 is there because right() is the last pixel inside.
    const int x = isChecked() ? area.right() + 1 - gap - knob : area.left() + gap;
    Draw::box(painter, QRect(x, area.top() + gap, knob, knob), knob / 2.0, colors.surface);
}

CheckBox::CheckBox(const QString &text, const QString &line, bool ticked)
    : Toggle(ticked), m_text(text), m_line(line) {
    QCheckBox::setText(QString(text).replace('&', "&&"));
    setAccessibleDescription(line);
    RepeatedClicks::allow(this);
    // A line that wraps makes the height depend on the width.
    QSizePolicy policy(text.isEmpty() ? QSizePolicy::Fixed : QSizePolicy::Preferred,
                       line.isEmpty() ? QSizePolicy::Fixed : QSizePolicy::Minimum);
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
}

// A new line can change the size hint, so the layout is told as well as the painting.
void CheckBox::setLine(const QString &line) {
    m_line = line;
    setAccessibleDescription(line);
    updateGeometry();
    update();
}

QSize CheckBox::sizeHint() const {
    const int text = std::max(Draw::textWidth(Fonts::font(Text::Control), m_text),
                              Draw::textWidth(Fonts::font(Text::Small), m_line));
    // Word wrap needs slightly more than the width of the text.
    const int width = boxSide + (text ? Gap::inner + text + 2 : 0);
    return {width, heightForWidth(width)};
}

QSize CheckBox::minimumSizeHint() const {
    // With a text the box may become as narrow as 120, since the text can wrap.
    return m_text.isEmpty() ? sizeHint() : QSize(std::min(120, sizeHint().width()), sizeHint().height());
}

int CheckBox::heightForWidth(int width) const {
    // The same width that paintEvent() gives the texts; the two must change together. For a bare
    // box it isn't used, as empty texts return early.
    const int room = width - boxSide - Gap::inner;
    const int text = textHeight(m_text, Fonts::font(Text::Control), Fonts::lineHeight(Text::Control), room) +
                     textHeight(m_line, Fonts::font(Text::Small), Fonts::lineHeight(Text::Small), room);
    return std::max(boxSide, text);
}

// The box is centred on the first line of the text, not on the whole: a line height of 24 puts it
// at 3. Without a text it is centred in the widget.
QRect CheckBox::mark() const {
    const int line = m_text.isEmpty() ? height() : Fonts::lineHeight(Text::Control);
    return {0, (line - boxSide) / 2, boxSide, boxSide};
}

int CheckBox::corner() const {
    return Corner::pill;
}

// Unchecked is an outline only. The other states are filled, and a partly checked box gets the
// "remove" icon in place of the tick.
void CheckBox::paint(QPainter &painter, const QRectF &area, Qt::CheckState state, bool enabled) {
    const QvPalette &colors = BrenkTokens::of();
    const QColor fill = enabled ? colors.primary : colors.thinLine;
    if (state == Qt::Unchecked) {
        Draw::box(painter, area, Corner::pill, Qt::transparent, enabled ? colors.outline : colors.thinLine,
                  2);
        return;
    }
    Draw::box(painter, area, Corner::pill, fill);
    Icons::paint(painter, state == Qt::Checked ? "check" : "remove", area.adjusted(2, 2, -2, -2),
                 enabled ? colors.onPrimary : colors.surface);
}

void CheckBox::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    const QRect box = mark();
    paint(painter, box, checkState(), isEnabled());
    if (m_text.isEmpty())
        return;
    QRect text(box.right() + 1 + Gap::inner, 0, width() - boxSide - Gap::inner, 0);
    text.setHeight(
        textHeight(m_text, Fonts::font(Text::Control), Fonts::lineHeight(Text::Control), text.width()));
    painter.setFont(Fonts::font(Text::Control));
    painter.setPen(isEnabled() ? colors.text : colors.mutedText);
    painter.drawText(text, Qt::AlignVCenter | Qt::TextWordWrap, m_text);
    painter.setFont(Fonts::font(Text::Small));
    painter.setPen(isEnabled() ? colors.mutedText : colors.outline);
    // bottom() is the last row of the text, so the line starts one below it. The height given is
    // more than enough, as the widget clips what lies beyond it.
    painter.drawText(QRect(text.left(), text.bottom() + 1, text.width(), height()), Qt::TextWordWrap, m_line);
}
