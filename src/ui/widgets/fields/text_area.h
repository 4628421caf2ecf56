#pragma once

#include "ui/widgets/fields/field.h"
#include "ui/widgets/fields/typing_rule.h"

class QPlainTextEdit;

/// A text of several lines.
class TextArea : public Field {
    Q_OBJECT

public:
    explicit TextArea(const QString &label = {}, int lines = 3, const QString &text = {});

    QString text() const;
    void setText(const QString &text);
    void clear() { setText({}); }

    void setLimit(int characters);
    /// "54/1000" below the field.
    void setCounted();
    void setFixed(bool fixed) override;

Q_SIGNALS:
    void textChanged(const QString &text);

protected:
    QString shownValue() const override { return text(); }
    int lines() const override { return m_lines; }

private:
    void showCount();

    int m_lines;
    bool m_counted = false;
    TypingRule m_rule;
    QPlainTextEdit *m_editor;
};
