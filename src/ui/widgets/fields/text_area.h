/*
 * Puts a multi-line editor behind the interface of a typed field; the text lives in the editor
 * alone, and the line count sizes the frame.
 */
#pragma once

#include "ui/widgets/fields/typed_field.h"

class QPlainTextEdit;

/// A text of several lines.
class TextArea : public TypedField {
    Q_OBJECT

public:
    explicit TextArea(const QString &label = {}, int lines = 3, const QString &text = {});

    QString text() const override;
    void setText(const QString &text) override;

    void setFixed(bool fixed) override;

protected:
    int lines() const override { return m_lines; }

private:
    int m_lines;
    QPlainTextEdit *m_editor;
};
