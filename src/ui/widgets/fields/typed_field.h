#pragma once

#include "ui/widgets/fields/field.h"
#include "ui/widgets/fields/typing_rule.h"

class Overlay;

/// A field whose text is typed, in one line or in several.
class TypedField : public Field {
    Q_OBJECT

public:
    virtual QString text() const = 0;
    virtual void setText(const QString &text) = 0;
    void clear() { setText({}); }

    void setLimit(int characters);
    void setRule(const TypingRule &rule);
    /// "54/1000" below the field, while it has a limit.
    void setCounted();

Q_SIGNALS:
    /// Emitted for every change, by the user or by code.
    void textChanged(const QString &text);

protected:
    using Field::Field;

    const TypingRule &rule() const { return m_rule; }
    /// To be called after each change of the text.
    void tellText();

    QString shownValue() const override { return text(); }

private:
    void showCount();

    TypingRule m_rule;
    bool m_counted = false;
};

/// A click outside closes the dialog until one of its present fields is changed, so that a stray click can't
/// lose what was typed, ticked or chosen.
void closeOnPressBesideUntilTyped(Overlay *dialog);
