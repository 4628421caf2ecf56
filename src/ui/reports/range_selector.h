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
    /// The message for a period that is too long.
    QString whenCut;
    QString datePattern;
};

/// Lets the user pick days up to today. `chosen` isn't called after Cancel.
void pickPeriod(QWidget *asker, const PeriodQuestion &question, std::function<void(const Period &)> chosen);

/// Chips for the period of a tab that doesn't use the page's period, with month and year where needed.
class RangeSelector : public QWidget {
    Q_OBJECT

public:
    /// The first mode is selected.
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
