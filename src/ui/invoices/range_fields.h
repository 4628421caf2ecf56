#pragma once

#include <QDate>
#include <QWidget>

class DateField;
class NumberField;

/// From and to, side by side: days, or numbers of documents. An empty field leaves its end open.
class RangeFields : public QWidget {
    Q_OBJECT

Q_SIGNALS:
    void changed();

protected:
    void setFields(QWidget *from, QWidget *to);
};

class DateRangeFields : public RangeFields {
public:
    explicit DateRangeFields(const QString &datePattern);

    std::optional<QDate> from() const;
    std::optional<QDate> to() const;
    void setRange(std::optional<QDate> from, std::optional<QDate> to);

private:
    DateField *m_from;
    DateField *m_to;
};

class NumberRangeFields : public RangeFields {
public:
    NumberRangeFields(const QString &fromLabel, const QString &toLabel);

    std::optional<int> from() const;
    std::optional<int> to() const;
    void setRange(std::optional<int> from, std::optional<int> to);

private:
    NumberField *m_from;
    NumberField *m_to;
};
