/*
 * Shows a time of day in a field and edits it in a dialog with an hour, a minute and, on a
 * twelve-hour clock, a choice of AM or PM. The field keeps a QTime on the 24-hour clock; the
 * picker converts it to twelve hours when it opens, and time() converts it back. A picked time is
 * stored before chosen is emitted.
 */
#include "ui/widgets/fields/dates/time_field.h"

#include "core/text/app_date.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/dates/time_part.h"

#include <QLocale>

// On a twelve-hour clock, (hour + 11) % 12 + 1 turns 0 into 12, leaves 12 as it is and turns 13
// into 1.
TimePicker::TimePicker(QWidget *asker, const QString &title, QTime start, bool twelveHours)
    : DialogFrame(asker, title, twelveHours ? 360 : 280),
      m_hour(new TimePart(title + " (h)", twelveHours ? 1 : 0, twelveHours ? 12 : 23,
                          twelveHours ? (start.hour() + 11) % 12 + 1 : start.hour())),
      m_minute(new TimePart(title + " (min)", 0, 59, start.minute())) {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *row = new QHBoxLayout;
    row->setSpacing(Gap::inner);
    row->addStretch(1);
    row->addWidget(m_hour);
    row->addWidget(new Label(":", Text::Title));
    row->addWidget(m_minute);
    if (twelveHours) {
        m_half = new Segments(title, {{"AM", 0}, {"PM", 12}});
        m_half->setValue(start.hour() < 12 ? 0 : 12);
        m_half->setFixedWidth(96);
        row->addWidget(m_half);
    }
    row->addStretch(1);
    content()->addLayout(row);
    connect(m_hour, &TimePart::filled, m_minute, [this] { m_minute->setFocus(Qt::OtherFocusReason); });
    addButton(Button::Kind::Outlined, texts.actionCancel());
    addButton(Button::Kind::Filled, texts.actionOk(), [this] {
        const QTime time = this->time();
        close();
        Q_EMIT picked(time);
    });
}

QTime TimePicker::time() const {
    // The half's value is the hours to add: 12 AM gives 0 + 0, 12 PM gives 0 + 12 and 2 PM gives 2
    // + 12 = 14.
    const int hour = m_half ? m_hour->value() % 12 + m_half->valueAs<int>() : m_hour->value();
    return {hour, m_minute->value()};
}

TimeField::TimeField(const QString &label, QTime value) : PickedField(label), m_title(label), m_value(value) {
    setEndIcon("schedule");
}

void TimeField::setValue(QTime value) {
    m_value = value;
    valueChanged();
}

void TimeField::setTwelveHours(bool twelveHours) {
    m_twelveHours = twelveHours;
    valueChanged();
}

// The C locale keeps AM and PM the same in every language. An invalid time gives an empty text,
// which the field treats as no value.
QString TimeField::shownValue() const {
    return QLocale::c().toString(m_value, m_twelveHours ? "hh:mm AP" : "HH:mm");
}

void TimeField::pick() {
    const QTime start = m_value.isValid() ? m_value : AppDate::now().time();
    auto *picker = new TimePicker(this, m_title, start, m_twelveHours);
    connect(picker, &TimePicker::picked, this, [this](QTime time) {
        setValue(time);
        Q_EMIT chosen(time);
    });
    openPicker(picker);
}
