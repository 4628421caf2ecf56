#pragma once

#include "ui/reports/reports_state.h"

#include <QWidget>

class Chip;
class DropDown;
class Label;

struct PeriodQuestion {
    Period start;
    PeriodLimit limit;
    QString help;
    /// Said when the period was too long.
    QString whenCut;
    QString datePattern;
};

/// Asks for days up to today; `chosen` doesn't run when the dialog is cancelled.
void pickPeriod(QWidget *asker, const PeriodQuestion &question, std::function<void(const Period &)> chosen);

/// Chips for the days of a tab that doesn't follow the page's period, with month and year where they matter.
class RangeSelector : public QWidget {
    Q_OBJECT

public:
    /// It begins with the first mode.
    RangeSelector(const QList<DailyMode> &modes, const ReportSettings &settings);

    Period period() const;

Q_SIGNALS:
    void changed();

private:
    void choose(DailyMode mode);
    void take();
    void showChoice();

    const ReportSettings &m_settings;
    RangeChoice m_choice;
    QList<std::pair<DailyMode, Chip *>> m_chips;
    Label *m_days;
    DropDown *m_month;
    DropDown *m_year;
};
