/*
 * Holds one optional day in a form field and lets the user choose it from a pop-up calendar.
 * pick() builds a new picker with the field's limits, and the picked day returns through choose(),
 * which stores it with setValue() and then emits chosen. Calling setValue() from code skips that
 * signal. The clear button and the end icon depend on the value and the fixed state, so a change
 * to either runs showEnd().
 */
#include "ui/widgets/fields/dates/date_field.h"

#include "core/text/app_date.h"
#include "core/text/formatters.h"
#include "ui/widgets/controls/entry_list.h"
#include "ui/widgets/fields/dates/calendar.h"
#include "ui/widgets/overlays/kept_free.h"

DatePicker::DatePicker(QWidget *asker, QDate start, const QRect &part)
    : Overlay(asker, Backdrop::Clear),
      m_part(part.isNull() ? asker->rect() : part),
      m_calendar(new Calendar) {
    setClosesOnPressBeside(true);
    auto *layout = new QVBoxLayout(m_card);
    layout->setContentsMargins(Gap::cards, Gap::inner, Gap::cards, Gap::controls);
    layout->addWidget(m_calendar);
    KeptFree::mark(m_calendar);
    m_calendar->setChosen(start);
    connect(m_calendar, &Calendar::picked, this, [this](QDate day) {
        close();
        Q_EMIT picked(day);
    });
}

void DatePicker::setLimits(QDate first, QDate last) {
    m_calendar->setLimits(first, last);
}

QRect DatePicker::place(const QSize &page) {
    const QRect control(asker()->mapTo(parentWidget(), m_part.topLeft()), m_part.size());
    const QSize size = m_card->layout()->sizeHint();
    QRect card = placeAt(control, size, page);
    // The calendar can't scroll, so in a small window it may cover its control.
    card.setHeight(size.height());
    // A card 320 high with its top at 400 moves up to 280 on a page of 600. On a page of 300 the
    // inner max gives 0, since std::clamp needs an upper bound that isn't below the lower one.
    card.moveTop(std::clamp(card.top(), 0, std::max(0, page.height() - size.height())));
    return card;
}

DateField::DateField(const QString &label, std::optional<QDate> value)
    : PickedField(label), m_value(value), m_pattern(AppFormatters::datePattern()) {
    showEnd();
}

void DateField::setValue(std::optional<QDate> value) {
    m_value = value;
    showEnd();
    valueChanged();
}

void DateField::setLimits(QDate first, QDate last) {
    m_first = first;
    m_last = last;
}

void DateField::setPattern(const QString &pattern) {
    m_pattern = pattern;
    valueChanged();
}

void DateField::setClearable(const QString &tooltip) {
    m_clear = addClearButton(tooltip, [this] { choose({}); });
    showEnd();
}

void DateField::setFixed(bool fixed) {
    Field::setFixed(fixed);
    showEnd();
}

void DateField::showEnd() {
    // The clear button takes the place of the calendar icon, and a fixed field shows neither.
    const bool clears = m_clear && m_value && !isFixed();
    if (m_clear)
        m_clear->setVisible(clears);
    setEndIcon(clears || isFixed() ? "" : "calendar_today");
}

// Midnight in UTC exists on every date, while a local time zone may skip it when the clocks
// change.
QString DateField::shownValue() const {
    return m_value ? AppFormatters::formatShortDate(QDateTime(*m_value, QTime(), Qt::UTC), m_pattern)
                   : QString();
}

void DateField::choose(std::optional<QDate> value) {
    if (value == m_value)
        return;
    setValue(value);
    Q_EMIT chosen(value);
}

void DateField::pick() {
    auto *picker = new DatePicker(this, m_value.value_or(m_start.value_or(AppDate::now().date())), frame());
    picker->setLimits(m_first, m_last);
    connect(picker, &DatePicker::picked, this, &DateField::choose);
    openPicker(picker);
}
