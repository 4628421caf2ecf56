#pragma once

#include "core/text/app_localizations.h"
#include "ui/widgets/fields/picked_field.h"
#include "ui/widgets/overlays/overlay.h"

#include <QDate>

class Calendar;

/// A month to pick one day from, at the control that asked.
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
    /// One of QLocale's, the company's by default.
    void setPattern(const QString &pattern);
    /// A button that removes the day while there is one.
    void setClearable(const QString &tooltip = AppLocalizations::of().actionClear());
    void setFixed(bool fixed) override;

Q_SIGNALS:
    /// Only by the user.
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
