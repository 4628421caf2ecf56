#pragma once

#include <QWidget>

class DropDown;
class NumberField;

/// A discount in percent or as an amount.
class DiscountField : public QWidget {
    Q_OBJECT

public:
    DiscountField(const QString &label, const QString &currencySymbol);

    QString text() const;
    bool isPercent() const;
    void setDiscount(const QString &text, bool isPercent);
    /// Shows the error and gets the focus.
    void refuse(const QString &error);
    void setCurrencySymbol(const QString &symbol);

Q_SIGNALS:
    /// Only after input by the user.
    void edited();

protected:
    void keyPressEvent(QKeyEvent *event) override;

private:
    void followKind();
    void showSign();

    QString m_symbol;
    NumberField *m_value;
    DropDown *m_kind;
};
