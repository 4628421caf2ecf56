#pragma once

#include "ui/widgets/fields/picked_field.h"
#include "ui/widgets/overlays/dialog_frame.h"

#include <QTime>

class Segments;
class TimePart;

/// Hour and minute, typed, stepped with the arrow keys or pressed.
class TimePicker : public DialogFrame {
    Q_OBJECT

public:
    TimePicker(QWidget *asker, const QString &title, QTime start, bool twelveHours);

Q_SIGNALS:
    /// After it closed.
    void picked(QTime time);

private:
    QTime time() const;

    TimePart *m_hour;
    TimePart *m_minute;
    Segments *m_half = nullptr;
};

/// A time of day. A press or a key opens the picker.
class TimeField : public PickedField {
    Q_OBJECT

public:
    explicit TimeField(const QString &label, QTime value = {});

    QTime value() const { return m_value; }
    void setValue(QTime value);
    /// "02:30 PM" in place of "14:30".
    void setTwelveHours(bool twelveHours);

Q_SIGNALS:
    /// Not emitted when set by code.
    void chosen(QTime value);

protected:
    QString shownValue() const override;
    void pick() override;

private:
    QString m_title;
    QTime m_value;
    bool m_twelveHours = false;
};
