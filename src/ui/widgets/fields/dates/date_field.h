#pragma once

#include "core/text/app_localizations.h"
#include "ui/widgets/fields/picked_field.h"
#include "ui/widgets/overlays/overlay.h"

#include <QDate>

class Calendar;

/// A pop-up calendar for one day, at the control that opened it.
class DatePicker : public Overlay {
    Q_OBJECT

public:
    DatePicker(QWidget *asker, QDate start, const QRect &part = {});

    void setLimits(QDate first, QDate last);

Q_SIGNALS:
    /// After it closed.
    void picked(QDate day);

protected:
    QRect place(const QSize &page) override;

private:
    QRect m_part;
    Calendar *m_calendar;
};

/// A day, or none. A press or a key opens the calendar.
class DateField : public PickedField {
    Q_OBJECT

public:
    explicit DateField(const QString &label, std::optional<QDate> value = {});

    std::optional<QDate> value() const { return m_value; }
    void setValue(std::optional<QDate> value);

    void setLimits(QDate first, QDate last);
    /// Where the calendar opens while there is no day; today by default.
    void setStart(QDate day) { m_start = day; }
    /// A date format as QLocale takes it; by default the company's.
    void setPattern(const QString &pattern);
    /// A button that removes the day while there is one.
    void setClearable(const QString &tooltip = AppLocalizations::of().actionClear());
    void setFixed(bool fixed) override;

Q_SIGNALS:
    /// Not emitted when set by code.
    void chosen(std::optional<QDate> value);

protected:
    QString shownValue() const override;

    void pick() override;

private:
    void choose(std::optional<QDate> value);
    void showEnd();

    std::optional<QDate> m_value;
    QString m_pattern;
    QDate m_first{2000, 1, 1};
    QDate m_last{2100, 1, 1};
    std::optional<QDate> m_start;
    Button *m_clear = nullptr;
};
