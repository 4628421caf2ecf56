/*
 * Draws and lays out a form field: a frame with label, value, icons, short texts and buttons, and
 * help or error text and a count below it. Setters store their part and call changed(), which
 * renews the accessible name, the layout and the size hint. arrange() computes the value's
 * rectangle m_value and the edge m_end, and paintEvent() draws from both, so the two must agree on
 * widths and gaps. The value is either drawn here or shown by an editor widget, whose events pass
 * through eventFilter().
 */
#include "ui/widgets/fields/field.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/widgets/cards/scroll_area.h"

#include <QHelpEvent>
#include <QKeyEvent>
#include <QToolTip>

namespace {

constexpr int buttonSide = 28;
/// In pixels: from the edge to the label, and by how much the line heights of label and value may overlap.
constexpr int edge = 3;
constexpr int overlap = 2;

int labelHeight() {
    return Fonts::lineHeight(Text::Smallest);
}

int valueHeight() {
    return Fonts::lineHeight(Text::Control);
}

} // namespace

Field::Field(const QString &label) : m_label(label) {
    setAttribute(Qt::WA_Hover);
    QSizePolicy policy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    // The text below wraps, so the height that is needed depends on the width.
    policy.setHeightForWidth(true);
    setSizePolicy(policy);
    tellName();
}

void Field::setLabel(const QString &label) {
    m_label = label;
    changed();
}

void Field::setHint(const QString &hint) {
    m_hint = hint;
    changed();
}

void Field::setHelp(const QString &help) {
    m_help = help;
    changed();
}

// The reveal is queued, so it runs after the caller has finished, when other fields may have their
// errors too. It comes before the check for an unchanged error, so that a repeated attempt with
// the same error brings the field into view again.
void Field::setError(const QString &error) {
    if (!error.isEmpty())
        QMetaObject::invokeMethod(this, &Field::revealError, Qt::QueuedConnection);
    if (error == m_error)
        return;
    m_error = error;
    changed();
}

// Of several fields with errors, the one with the cursor is shown. If the pressed button has the focus, this
// field takes it.
void Field::revealError() {
    // Walking up from the focused widget finds the field around it, even when the focus is in that
    // field's editor.
    for (const QWidget *widget = window()->focusWidget(); widget; widget = widget->parentWidget())
        if (const auto *other = qobject_cast<const Field *>(widget);
            other && other != this && !other->m_error.isEmpty())
            return;
    // The error may have been removed between the queued call and now.
    if (!m_error.isEmpty() && qobject_cast<QPushButton *>(window()->focusWidget()))
        setFocus(Qt::OtherFocusReason);
    ScrollArea::revealBelow(this, this);
}

void Field::setIcon(const QString &name) {
    m_icon = name;
    changed();
}

void Field::setBefore(const QString &text) {
    m_before = text;
    changed();
}

void Field::setAfter(const QString &text) {
    m_after = text;
    changed();
}

void Field::setEndIcon(const QString &name) {
    m_endIcon = name;
    changed();
}

void Field::setCount(const QString &count) {
    m_count = count;
    changed();
}

void Field::setFixed(bool fixed) {
    m_fixed = fixed;
    changed();
}

// The button can't take the focus, so typing in the editor goes on after a press; F4 is the way to
// reach it from the keyboard. The event filter tells the field when the button is shown or hidden.
// Without an action, nothing is connected here, and the caller can use the returned button.
Button *Field::addButton(const QString &icon, const QString &tooltip, std::function<void()> action) {
    auto *button = new Button(Button::Kind::Icon, tooltip, icon, this);
    button->setFocusPolicy(Qt::NoFocus);
    button->installEventFilter(this);
    if (action)
        connect(button, &QPushButton::clicked, this, std::move(action));
    m_buttons.append(button);
    button->show();
    changed();
    return button;
}

void Field::setEditor(QWidget *editor) {
    m_editor = editor;
    editor->setParent(this);
    editor->setFont(Fonts::font(Text::Control));
    // `Field` paints the background.
    QPalette palette;
    palette.setColor(QPalette::Base, Qt::transparent);
    editor->setPalette(palette);
    editor->installEventFilter(this);
    // Focus given to the field goes on to the editor, which is why isActive() asks the editor.
    setFocusProxy(editor);
    tellName();
}

// The name belongs on the widget that takes the focus. It is the label, else the hint, else the
// accessible name that the field already has.
void Field::tellName() {
    QWidget *named = m_editor ? m_editor.data() : this;
    const QString name = m_label.isEmpty() ? m_hint : m_label;
    named->setAccessibleName(name.isEmpty() ? accessibleName() : name);
    named->setAccessibleDescription(below());
}

void Field::changed() {
    tellName();
    arrange();
    updateGeometry();
}

// A new value can raise or lower the label but doesn't alter the field's height, so the layout is
// enough and the size hint stays.
void Field::valueChanged() {
    arrange();
}

bool Field::isActive() const {
    return m_editor ? m_editor->hasFocus() : hasFocus();
}

// A focused field without an editor or a hint keeps its label in the value's place, as nothing
// else would fill it.
bool Field::isLabelUp() const {
    if (m_label.isEmpty())
        return false;
    return !shownValue().isEmpty() || lines() > 1 ||
           (isActive() && !m_fixed && (m_editor || !m_hint.isEmpty()));
}

int Field::frameHeight() const {
    // The base height already holds one line, so three lines add two value heights.
    const int more = (lines() - 1) * valueHeight();
    if (m_label.isEmpty())
        return std::max<int>(Height::control, valueHeight() + 2 * Gap::inner) + more;
    return std::max<int>(Height::field, 2 * edge + labelHeight() + valueHeight() - overlap) + more;
}

int Field::countWidth() const {
    return m_count.isEmpty() ? 0 : Draw::textWidth(Fonts::font(Text::Small), m_count) + Gap::controls;
}

// The wrapped height is turned into whole lines: 38 pixels at a line spacing of 16 are 2.4, so 2
// lines. At least one and at most three are reserved. The count has its own width kept free, and
// without other text it still takes a line.
int Field::belowHeight(int width) const {
    const int line = Fonts::lineHeight(Text::Small);
    if (below().isEmpty())
        return m_count.isEmpty() ? 0 : Gap::tight + line;
    const QFontMetrics metrics(Fonts::font(Text::Small));
    const int room = width - 2 * Gap::controls - countWidth();
    const int needed = metrics.boundingRect(0, 0, room, 1000, Qt::TextWordWrap, below()).height();
    return Gap::tight + line * std::clamp(qRound(double(needed) / metrics.lineSpacing()), 1, 3);
}

// A field of several lines fills the room above the text below. With one line, the frame stays at
// its own height, or at a greater minimum height, even if the layout gives the field more.
QRect Field::frame() const {
    const int room = height() - belowHeight(width());
    return {0, 0, width(), lines() > 1 ? room : std::min(room, std::max(frameHeight(), minimumHeight()))};
}

QSize Field::sizeHint() const {
    return {200, heightForWidth(200)};
}

QSize Field::minimumSizeHint() const {
    return {72, frameHeight()};
}

int Field::heightForWidth(int width) const {
    return frameHeight() + belowHeight(width);
}

// Works inwards from both sides: icon and leading text at the left; buttons, end icon and trailing
// text at the right. What remains is for the value. It must run again whenever one of these, the
// focus or the size changes.
void Field::arrange() {
    const QRect box = frame();
    int start = Gap::controls;
    if (!m_icon.isEmpty())
        start += IconSize::control + Gap::inner;
    if (!m_before.isEmpty())
        start += Draw::textWidth(Fonts::font(Text::Control), m_before) + Gap::inner;

    int end = box.width();
    const int buttonTop = lines() > 1 ? Gap::tight : (box.height() - buttonSide) / 2;
    // Going backwards puts the button that was added last at the right edge. Hidden ones are
    // skipped and leave no hole.
    for (auto button = m_buttons.rbegin(); button != m_buttons.rend(); ++button) {
        if ((*button)->isHidden())
            continue;
        end -= buttonSide + Gap::tight;
        (*button)->setGeometry(end, buttonTop, buttonSide, buttonSide);
    }
    // Kept for paintEvent(), which places the end icon and the trailing text from here.
    m_end = end == box.width() ? end - Gap::controls : end - Gap::tight;
    end = m_end;
    if (!m_endIcon.isEmpty())
        end -= IconSize::control + Gap::inner;
    if (!m_after.isEmpty())
        end -= Draw::textWidth(Fonts::font(Text::Control), m_after) + Gap::inner;

    // In a very narrow field the sides may meet, and the width then stays at 0.
    m_value = QRect(start, 0, std::max(0, end - start), box.height());
    // With one line, label and value sit in the middle of a frame that is higher than needed: at
    // 60 instead of 52 pixels, both move down by 4. setTop() leaves the bottom where it was, so
    // the height is set afterwards.
    if (isLabelUp())
        m_value.setTop(edge + labelHeight() - overlap +
                       (lines() > 1 ? 0 : (box.height() - frameHeight()) / 2));
    else if (lines() > 1)
        m_value.setTop(Gap::inner);
    if (isLabelUp() && lines() == 1)
        m_value.setHeight(valueHeight());
    // An editor that isn't higher than its lines scrolls the first one away.
    if (lines() > 1)
        m_value.setBottom(box.bottom() - Gap::tight / 2);
    if (m_editor)
        m_editor->setGeometry(m_value);
    update();
}

bool Field::event(QEvent *event) {
    switch (event->type()) {
    case QEvent::Show:
        // A field without label and hint uses its accessible name, which may have been set meanwhile.
        tellName();
        break;
    case QEvent::FocusIn:
    case QEvent::FocusOut:
    case QEvent::EnabledChange:
        // The focus decides whether the label is up, and arrange() also repaints the line in its
        // new colour.
        arrange();
        break;
    case QEvent::ToolTip: {
        // The tooltip shows the value only if it is cut off.
        const QString value = shownValue();
        const bool cut = Draw::textWidth(Fonts::font(Text::Control), value) > m_value.width();
        if (lines() == 1 && cut && toolTip().isEmpty()) {
            QToolTip::showText(static_cast<QHelpEvent *>(event)->globalPos(), value, this);
            return true;
        }
        break;
    }
    default:
        break;
    }
    return QWidget::event(event);
}

bool Field::eventFilter(QObject *watched, QEvent *event) {
    const QEvent::Type type = event->type();
    // The filter sees the event before the editor does, so the layout waits until the event has
    // been handled.
    if (watched == m_editor && (type == QEvent::FocusIn || type == QEvent::FocusOut))
        QMetaObject::invokeMethod(this, &Field::arrange, Qt::QueuedConnection);
    if (watched == m_editor && type == QEvent::InputMethod) {
        // Text that is still being composed isn't part of the value yet. Without this flag, the
        // hint or the label would be painted beneath it.
        m_composing = !static_cast<QInputMethodEvent *>(event)->preeditString().isEmpty();
        update();
    }
    // These events also come when a button is switched while the field itself isn't on screen, so
    // the layout is right once it appears.
    if (watched != m_editor && (type == QEvent::ShowToParent || type == QEvent::HideToParent))
        arrange();
    if (type == QEvent::ToolTip && m_editor && watched == keyButton()) {
        QToolTip::showText(static_cast<QHelpEvent *>(event)->globalPos(), keyButton()->toolTip() + " (F4)",
                           this);
        return true;
    }
    return QWidget::eventFilter(watched, event);
}

// The rightmost visible button, which F4 clicks. In a field whose last button is hidden, the one
// before it takes over.
Button *Field::keyButton() const {
    const auto last = std::find_if(m_buttons.rbegin(), m_buttons.rend(),
                                   [](const Button *button) { return !button->isHidden(); });
    return last == m_buttons.rend() ? nullptr : *last;
}

void Field::keyPressEvent(QKeyEvent *event) {
    // Modifiers are left out, so Alt+F4 keeps its usual meaning. Keys that the editor ignores
    // arrive here too, as the field is its parent.
    if (event->key() == Qt::Key_F4 && !event->modifiers() && keyButton())
        keyButton()->click();
    else
        QWidget::keyPressEvent(event);
}

void Field::mousePressEvent(QMouseEvent *event) {
    // A press on the label, an icon or the space around the editor also puts the cursor into it.
    if (m_editor && frame().contains(event->pos()))
        m_editor->setFocus(Qt::MouseFocusReason);
    else
        QWidget::mousePressEvent(event);
}

void Field::resizeEvent(QResizeEvent *) {
    arrange();
}

void Field::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    const QColor red = colors[Tone::Red].text;
    const bool enabled = isEnabled();
    const bool active = enabled && isActive();
    const bool wrong = !m_error.isEmpty() && enabled;
    const QColor muted = colors.mutedText;
    const QRect box = frame();
    QPainter painter(this);

    QColor line = underMouse() ? colors.mutedText : colors.controlLine;
    // The order sets the rank: disabled comes before an error, an error before the focus, and the
    // focus before fixed. A fixed field with an error therefore still gets a red line.
    if (!enabled)
        line = colors.thinLine;
    else if (wrong)
        line = red;
    else if (active)
        line = colors.primary;
    else if (m_fixed)
        line = Qt::transparent;
    Draw::box(painter, box, Corner::control, m_fixed || !enabled ? colors.quietFill : colors.field, line,
              active ? 2 : 1);

    // With several lines, icons are centred in the height of a one-line field at the top, not in
    // the whole frame.
    const auto centred = [&](int left, int side) {
        const int top = lines() > 1 ? (Height::field - side) / 2 : (box.height() - side) / 2;
        return QRect(left, top, side, side);
    };
    const QFont &font = Fonts::font(Text::Control);
    const int firstLine = lines() > 1 ? Height::field : box.height();
    // Repeats the steps of arrange() from the left; a gap changed in one place must change in the
    // other.
    int start = Gap::controls;
    if (!m_icon.isEmpty()) {
        Icons::paint(painter, m_icon, centred(start, IconSize::control), muted);
        start += IconSize::control + Gap::inner;
    }
    if (!m_before.isEmpty())
        Draw::text(painter, QRect(start, 0, m_value.left() - start, firstLine), m_before, font, muted);

    int end = m_end;
    if (!m_endIcon.isEmpty()) {
        end -= IconSize::control;
        Icons::paint(painter, m_endIcon, centred(end, IconSize::control), muted);
        end -= Gap::inner;
    }
    if (!m_after.isEmpty())
        Draw::text(painter, QRect(m_value.right(), 0, end - m_value.right(), firstLine), m_after, font, muted,
                   Qt::AlignRight | Qt::AlignVCenter);

    const QColor labelColor = wrong ? red : active ? colors.primary : muted;
    // arrange() put the value at the label's height less the overlap, so the same sum backwards
    // gives the label's top, including any shift towards the middle.
    if (isLabelUp())
        Draw::elided(
            painter,
            QRect(m_value.left(), m_value.top() + overlap - labelHeight(), m_value.width(), labelHeight()),
            m_label, Fonts::font(Text::Smallest), labelColor);
    const QString value = shownValue();
    const QRect first(m_value.topLeft(),
                      QSize(m_value.width(), lines() > 1 ? valueHeight() : m_value.height()));
    // With the label up or missing, the hint stands in for the value; otherwise the label does. An
    // editor draws its own text, so a value is painted here only without one.
    if (value.isEmpty() && !m_composing)
        Draw::elided(painter, first, isLabelUp() || m_label.isEmpty() ? m_hint : m_label, font, muted);
    else if (!m_editor)
        Draw::elided(painter, first, value, font, enabled ? colors.text : muted);

    // QRect::bottom() is the last row inside the frame, hence the 1.
    const QRect under(Gap::controls, box.bottom() + 1 + Gap::tight, width() - 2 * Gap::controls,
                      height() - box.height() - Gap::tight);
    painter.setFont(Fonts::font(Text::Small));
    painter.setPen(wrong ? red : muted);
    // The text ends before the count, which is drawn at the right of the same line.
    painter.drawText(under.adjusted(0, 0, -countWidth(), 0), Qt::TextWordWrap, below());
    painter.setPen(muted);
    painter.drawText(under, Qt::AlignRight, m_count);
}
