/*
 * Asks for a first and a last day in a dialog with two months. A day picked in the calendar goes
 * to take(), which updates m_from and m_to, and showRange() then brings the text, the marked days
 * and the confirm button in line with them. Confirming closes the dialog and emits both days.
 */
#include "ui/widgets/fields/dates/date_range_picker.h"

#include "core/text/formatters.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/dates/calendar.h"

#include <QKeyEvent>

DateRangePicker::DateRangePicker(QWidget *asker, const Question &question)
    : DialogFrame(asker, question.help, 2 * 7 * Calendar::daySize.width() + Gap::inner + 2 * Gap::sections),
      m_from(question.from),
      m_to(question.to),
      m_pattern(question.pattern),
      m_range(new Label({}, Text::Control)),
      m_calendar(new Calendar(2)) {
    content()->addWidget(m_range);
    content()->addWidget(m_calendar);
    addButton(Button::Kind::Outlined, AppLocalizations::of().actionCancel());
    m_confirm = addButton(Button::Kind::Filled, question.confirmLabel, [this] {
        close();
        Q_EMIT picked(m_from, m_to);
    });
    m_calendar->setLimits(question.first, question.last);
    connect(m_calendar, &Calendar::picked, this, &DateRangePicker::take);
    m_calendar->installEventFilter(this);
    // Needs m_confirm, so it has to come after the buttons are added.
    showRange();
}

void DateRangePicker::take(QDate day) {
    m_isNew = true;
    // After the 10th, a press on the 5th begins again at the 5th, and a second press on the 5th
    // makes a range of one day. Once both days are set, the next press begins a new range.
    if (m_to.isValid() || !m_from.isValid() || day < m_from) {
        m_from = day;
        m_to = {};
    } else {
        m_to = day;
    }
    showRange();
}

bool DateRangePicker::eventFilter(QObject *watched, QEvent *event) {
    if (watched == m_calendar && event->type() == QEvent::KeyPress) {
        const auto *press = static_cast<QKeyEvent *>(event);
        const bool enter = press->key() == Qt::Key_Return || press->key() == Qt::Key_Enter;
        // Where the arrow keys have left the last day, Enter begins another range.
        if (enter && !press->isAutoRepeat() && m_isNew && m_calendar->cursor() == m_to) {
            m_confirm->click();
            return true;
        }
    }
    return DialogFrame::eventFilter(watched, event);
}

void DateRangePicker::showRange() {
    const auto text = [this](QDate day) {
        return day.isValid() ? AppFormatters::formatShortDate(QDateTime(day, QTime(), Qt::UTC), m_pattern)
                             : QString("…");
    };
    m_range->setText(text(m_from) + " – " + text(m_to));
    m_calendar->setChosen(m_from, m_to);
    m_confirm->setEnabled(m_from.isValid() && m_to.isValid());
}
