#pragma once

#include "ui/widgets/overlays/dialog_frame.h"

#include <QDate>

class Calendar;
class Label;

/// The first press picks the first day, the second the last, and Enter then confirms both.
class DateRangePicker : public DialogFrame {
    Q_OBJECT

public:
    struct Question {
        QString help;
        QString confirmLabel;
        QDate from;
        QDate to;
        QDate first{2000, 1, 1};
        QDate last{2100, 1, 1};
        QString pattern = "dd/MM/yyyy";
    };

    DateRangePicker(QWidget *asker, const Question &question);

Q_SIGNALS:
    /// After it closed.
    void picked(QDate from, QDate to);

protected:
    bool eventFilter(QObject *watched, QEvent *event) override;

private:
    void take(QDate day);
    void showRange();

    QDate m_from;
    QDate m_to;
    QString m_pattern;
    Label *m_range;
    Calendar *m_calendar;
    Button *m_confirm;
    /// The range isn't the one that the dialog opened with.
    bool m_isNew = false;
};
