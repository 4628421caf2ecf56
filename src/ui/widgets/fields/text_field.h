#pragma once

#include "ui/widgets/fields/field.h"
#include "ui/widgets/fields/typing_rule.h"

class QLineEdit;

/// One line of text.
class TextField : public Field {
    Q_OBJECT

public:
    explicit TextField(const QString &label = {}, const QString &text = {});

    QString text() const;
    void setText(const QString &text);
    void clear() { setText({}); }
    void selectAll();

    void setLimit(int characters) { m_rule.limit = characters; }
    void setRule(const TypingRule &rule) { m_rule = rule; }

    void setFixed(bool fixed) override;

Q_SIGNALS:
    /// Whoever changed it.
    void textChanged(const QString &text);
    /// Only by the user.
    void edited(const QString &text);
    /// Enter was pressed.
    void submitted();

protected:
    QString shownValue() const override { return text(); }

    QLineEdit *editor() const { return m_editor; }

private:
    TypingRule m_rule;
    QLineEdit *m_editor;
};
