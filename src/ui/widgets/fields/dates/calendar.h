#pragma once

#include <QDate>
#include <QWidget>

class Button;

/// One month, or two side by side, to pick days from. Arrows move by days and weeks, Page Up and Page Down by
/// months, with Ctrl by years; a press on the month offers the years.
class Calendar : public QWidget {
    Q_OBJECT

public:
    explicit Calendar(int months = 1);

    /// The first and the last day that can be picked.
    void setLimits(QDate first, QDate last);
    void setChosen(QDate from, QDate to);

    void setChosen(QDate day) { setChosen(day, day); }

    /// The day that the keyboard is on.
    QDate cursor() const { return m_cursor; }

    QSize sizeHint() const override;

    static constexpr QSize daySize{36, 32};

Q_SIGNALS:
    void picked(QDate day);

protected:
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    QDate month(int index) const { return m_month.addMonths(index); }
    QRect monthArea(int index) const;
    QRect dayArea(int index, QDate day) const;
    QDate dayAt(const QPoint &place) const;
    bool canPick(QDate day) const { return day.isValid() && day >= m_first && day <= m_last; }
    void showMonth(QDate day);
    void moveTo(QDate day);
    void pick(QDate day);
    void offerYears(const QRect &title);
    void paintDay(QPainter &painter, const QRect &area, QDate day) const;

    int m_months;
    QDate m_first{2000, 1, 1};
    QDate m_last{2100, 1, 1};
    QDate m_from;
    QDate m_to;
    /// The first day of the month that is shown first.
    QDate m_month;
    QDate m_cursor;
    QDate m_hovered;
    Button *m_back;
    Button *m_forward;
};
