#pragma once

#include "ui/widgets/fields/typed_field.h"

class QLineEdit;

/// One line of text.
class TextField : public TypedField {
    Q_OBJECT

public:
    explicit TextField(const QString &label = {}, const QString &text = {});

    QString text() const override;
    void setText(const QString &text) override;
    void selectAll();

    void setFixed(bool fixed) override;

Q_SIGNALS:
    /// Not emitted when set by code.
    void edited(const QString &text);
    /// Enter was pressed.
    void submitted();

protected:
    QLineEdit *editor() const { return m_editor; }

private:
    QLineEdit *m_editor;
};
