/*
 * Draws one or more months side by side and lets a day be picked by mouse or keys. Days are no
 * widgets: dayArea gives each its cell, for painting and for finding the day under the mouse. The
 * cursor m_cursor moves through moveTo, which keeps it within the limits and scrolls the months if
 * needed; showMonth scrolls without moving it. pick moves the cursor and emits `picked`, but the
 * marked range m_from to m_to changes only through setChosen.
 */
#include "ui/widgets/fields/dates/calendar.h"

#include "core/text/app_date.h"
#include "core/text/formatters.h"
#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/repeated_clicks.h"
#include "ui/widgets/overlays/menu.h"

#include <QKeyEvent>
#include <QLocale>

namespace {

constexpr int week = 7;
constexpr int titleHeight = Height::small;
constexpr int namesHeight = 16;
constexpr int between = Gap::inner;
constexpr char monthPattern[] = "MMMM yyyy";

/// Weeks begin as they do in the window's language.
int firstDay() {
    // Qt counts 1 for Monday to 7 for Sunday, as QDate::dayOfWeek does, so the two can be
    // subtracted.
    return QLocale(AppLocalizations::of().localeName).firstDayOfWeek();
}

// Adding a week keeps the difference from being negative. With weeks from Sunday (7), Monday gives
// (1 - 7 + 7) % 7 = 1.
int columnOf(QDate day) {
    return (day.dayOfWeek() - firstDay() + week) % week;
}

// Needs the first day of the month. Blank cells before it count, and a begun week is a full row:
// 31 days from column 5 give (5 + 31 + 6) / 7 = 6.
int rowsOf(QDate month) {
    return (columnOf(month) + month.daysInMonth() + week - 1) / week;
}

QDate today() {
    return AppDate::now().date();
}

// In UTC no midnight is skipped by a change to summer time, so the date can't shift.
QString formatted(QDate day, const QString &pattern) {
    return AppFormatters::formatShortDate(QDateTime(day, QTime(), Qt::UTC), pattern);
}

} // namespace

Calendar::Calendar(int months) : m_months(months) {
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    const auto step = [this](const char *icon, int change) {
        auto *button = new Button(Button::Kind::Icon, {}, icon, this);
        // The arrow keys must stay with the calendar after a click on a button.
        button->setFocusPolicy(Qt::NoFocus);
        RepeatedClicks::allow(button);
        connect(button, &QPushButton::clicked, this,
                [this, change] { showMonth(m_month.addMonths(change)); });
        return button;
    };
    m_back = step("chevron_left", -1);
    m_forward = step("chevron_right", 1);
    // Shows the first month, at today, and sets the buttons' texts; so both buttons must exist by
    // now.
    setChosen({}, {});
}

void Calendar::setLimits(QDate first, QDate last) {
    m_first = first;
    // std::clamp needs ordered bounds. A last day before the first leaves just the first.
    m_last = std::max(first, last);
    // The former limits may have kept the cursor from the chosen day.
    moveTo(m_to.isValid() ? m_to : m_cursor);
}

void Calendar::setChosen(QDate from, QDate to) {
    m_from = from;
    m_to = to;
    // The cursor goes to the end of the range, else to its beginning, else to today.
    moveTo(to.isValid() ? to : from.isValid() ? from : today());
}

void Calendar::moveTo(QDate day) {
    m_cursor = std::clamp(day, m_first, m_last);
    setAccessibleName(formatted(m_cursor, "d MMMM yyyy"));
    // Scrolls no further than needed: an earlier month becomes the first one shown, a later one
    // the last. If January and February are shown, a move to March shows February and March. The
    // very first call has no month yet and takes the second way.
    const QDate month(m_cursor.year(), m_cursor.month(), 1);
    if (m_month.isValid() && month < m_month)
        showMonth(month);
    else if (!m_month.isValid() || month > this->month(m_months - 1))
        showMonth(month.addMonths(1 - m_months));
    update();
}

void Calendar::showMonth(QDate day) {
    m_month = QDate(day.year(), day.month(), 1);
    m_back->setText(formatted(month(-1), monthPattern));
    m_forward->setText(formatted(month(m_months), monthPattern));
    // Compares first days of months: with a limit of 10 May, May can't go back, but June can.
    // Forward works if the next month begins within the limits.
    m_back->setEnabled(m_month > m_first);
    m_forward->setEnabled(month(m_months) <= m_last);
    // Months have four to six rows, so the wanted height may have changed.
    updateGeometry();
    update();
}

QSize Calendar::sizeHint() const {
    int rows = 0;
    for (int i = 0; i < m_months; ++i)
        rows = std::max(rows, rowsOf(month(i)));
    return {m_months * week * daySize.width() + (m_months - 1) * between,
            titleHeight + namesHeight + rows * daySize.height()};
}

QRect Calendar::monthArea(int index) const {
    const int width = week * daySize.width();
    return {index * (width + between), 0, width, height()};
}

// `day` must lie in the month at `index`. If the 1st is in column 2, the 6th has (2 + 6 - 1) / 7 =
// 1, the second row.
QRect Calendar::dayArea(int index, QDate day) const {
    const QRect area = monthArea(index);
    const int row = (columnOf(month(index)) + day.day() - 1) / week;
    return {QPoint(area.left() + columnOf(day) * daySize.width(),
                   titleHeight + namesHeight + row * daySize.height()),
            daySize};
}

QDate Calendar::dayAt(const QPoint &place) const {
    for (int i = 0; i < m_months; ++i)
        for (int day = 0; day < month(i).daysInMonth(); ++day)
            if (dayArea(i, month(i).addDays(day)).contains(place))
                return month(i).addDays(day);
    return {};
}

// Mouse and keys both end here, so one test covers both.
void Calendar::pick(QDate day) {
    if (!canPick(day))
        return;
    moveTo(day);
    Q_EMIT picked(day);
}

void Calendar::offerYears(const QRect &title) {
    QList<ListEntry> years;
    // One row for each year, so row and year differ by the first year: with limits from 2020, row
    // 3 is 2023.
    for (int year = m_first.year(); year <= m_last.year(); ++year)
        years.append({.text = QString::number(year), .value = year});
    auto *menu = new Menu(this, years, title);
    menu->setLeastWidth(0);
    menu->setCurrent(m_month.year() - m_first.year());
    connect(menu, &Menu::chosen, this,
            [this](int index) { moveTo(m_cursor.addYears(m_first.year() + index - m_month.year())); });
    menu->open();
}

bool Calendar::event(QEvent *event) {
    if (event->type() == QEvent::Leave) {
        // No move event follows once the mouse is outside, so the last day would stay highlighted.
        m_hovered = {};
        update();
    }
    return QWidget::event(event);
}

// moveTo keeps each step within the limits. Months and years go through QDate, which shortens the
// day where needed: a month after 31 January is the last of February.
void Calendar::keyPressEvent(QKeyEvent *event) {
    const bool years = event->modifiers() & Qt::ControlModifier;
    switch (event->key()) {
    case Qt::Key_Left:
        return moveTo(m_cursor.addDays(-1));
    case Qt::Key_Right:
        return moveTo(m_cursor.addDays(1));
    case Qt::Key_Up:
        return moveTo(m_cursor.addDays(-week));
    case Qt::Key_Down:
        return moveTo(m_cursor.addDays(week));
    case Qt::Key_PageUp:
        return moveTo(years ? m_cursor.addYears(-1) : m_cursor.addMonths(-1));
    case Qt::Key_PageDown:
        return moveTo(years ? m_cursor.addYears(1) : m_cursor.addMonths(1));
    case Qt::Key_Home:
        return moveTo(m_cursor.addDays(1 - m_cursor.day()));
    case Qt::Key_End:
        return moveTo(m_cursor.addDays(m_cursor.daysInMonth() - m_cursor.day()));
    case Qt::Key_Space:
    case Qt::Key_Return:
    case Qt::Key_Enter:
        // A key held down picks once, not again with each repeat.
        if (!event->isAutoRepeat())
            pick(m_cursor);
        return;
    default:
        QWidget::keyPressEvent(event);
    }
}

void Calendar::mouseMoveEvent(QMouseEvent *event) {
    m_hovered = dayAt(event->pos());
    update();
}

void Calendar::mousePressEvent(QMouseEvent *event) {
    // Only the title row reacts to the press; days wait for the release.
    if (event->button() != Qt::LeftButton || event->pos().y() >= titleHeight)
        return;
    for (int i = 0; i < m_months; ++i)
        if (monthArea(i).contains(event->pos()))
            offerYears({monthArea(i).topLeft(), QSize(monthArea(i).width() / 2, titleHeight)});
}

void Calendar::mouseReleaseEvent(QMouseEvent *event) {
    if (event->button() == Qt::LeftButton)
        pick(dayAt(event->pos()));
}

void Calendar::resizeEvent(QResizeEvent *) {
    // QRect::right() is the last pixel inside, hence the + 1. The buttons stand in the last
    // month's title, in the space that paintEvent keeps free of text.
    const QRect last = monthArea(m_months - 1);
    const int side = titleHeight;
    m_forward->setGeometry(last.right() + 1 - side, 0, side, side);
    m_back->setGeometry(last.right() + 1 - 2 * side, 0, side, side);
}

// Paints from back to front: the range's band, the box of an end or hovered day, the outline of
// today, the focus ring and last the number.
void Calendar::paintDay(QPainter &painter, const QRect &area, QDate day) const {
    const QvPalette &colors = BrenkTokens::of();
    const bool end = day == m_from || day == m_to;
    // At either end the band covers only the inner half of the cell, so it doesn't stick out
    // beyond the box. A range of one day has no band.
    if (m_from.isValid() && m_to.isValid() && day >= m_from && day <= m_to && m_from != m_to)
        painter.fillRect(
            area.adjusted(day == m_from ? area.width() / 2 : 0, 2, day == m_to ? -area.width() / 2 : 0, -2),
            colors.tint);
    if (end)
        Draw::box(painter, area, Corner::small, colors.primary);
    else if (day == m_hovered && canPick(day))
        Draw::box(painter, area, Corner::small, colors.hover);
    if (day == today() && !end)
        Draw::box(painter, area, Corner::small, Qt::transparent, colors.primary);
    if (hasFocus() && day == m_cursor && !end)
        Draw::focusRing(painter, area, Corner::small);
    const QColor color = end ? colors.onPrimary : canPick(day) ? colors.text : colors.outline;
    Draw::text(painter, area, QString::number(day.day()),
               Fonts::font(Text::Body, end ? Weight::Bold : Weight::Regular), color, Qt::AlignCenter);
}

void Calendar::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    const QLocale locale(AppLocalizations::of().localeName);
    QPainter painter(this);
    for (int i = 0; i < m_months; ++i) {
        const QRect area = monthArea(i);
        Draw::text(painter, QRect(area.left(), 0, area.width() - 2 * titleHeight, titleHeight),
                   formatted(month(i), monthPattern), Fonts::font(Text::Body, Weight::Bold), colors.text);
        // Day names count from 1 to 7, so the sum wraps at 7: with weeks from Sunday, column 0
        // gives 6 % 7 + 1 = 7 and column 1 gives 7 % 7 + 1 = 1, Monday.
        for (int column = 0; column < week; ++column)
            Draw::text(
                painter,
                QRect(area.left() + column * daySize.width(), titleHeight, daySize.width(), namesHeight),
                locale.standaloneDayName((firstDay() + column - 1) % week + 1, QLocale::NarrowFormat),
                Fonts::font(Text::Smallest), colors.mutedText, Qt::AlignCenter);
        for (int day = 0; day < month(i).daysInMonth(); ++day) {
            const QDate date = month(i).addDays(day);
            paintDay(painter, dayArea(i, date), date);
        }
    }
}
