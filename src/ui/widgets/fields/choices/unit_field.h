#pragma once

#include <QWidget>

class DropDown;
class NumberField;
class TextField;

/// One of the usual units, none, or one of the shop's own.
class UnitField : public QWidget {
    Q_OBJECT

public:
    explicit UnitField(const QString &label, const QString &unit = {});

    /// As typed: whoever stores it trims it.
    QString unit() const;
    void setUnit(const QString &unit);
    void setFixed(bool fixed);
    /// Figures that are typed after a choice by mouse go there.
    void setNumber(NumberField *number);

    /// The text field for an own unit starts with the unit that was chosen before.
    void setOwnStartsFromChosen() { m_ownStartsFromChosen = true; }

Q_SIGNALS:
    /// Not emitted when set by code.
    void edited(const QString &unit);

private:
    bool isOwn() const;

    DropDown *m_choice;
    TextField *m_own;
    QString m_last;
    bool m_ownStartsFromChosen = false;
};
