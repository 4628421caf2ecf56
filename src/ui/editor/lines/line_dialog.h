#pragma once

#include "core/text/typed_numbers.h"
#include "ui/editor/lines/line_input.h"
#include "ui/widgets/overlays/dialog_frame.h"

class DiscountField;
class Field;
class NumberField;

/// Edits a line: a new one from the catalogue, a new custom one, or one that is in the document.
class LineDialog : public DialogFrame {
    Q_OBJECT

public:
    LineDialog(QWidget *asker, const EditorState &state, const LineInput &input,
               const InvoiceItem &before = {});

Q_SIGNALS:
    /// Emitted after the dialog has closed. The position counts from 1.
    void taken(const InvoiceItem &item, int position);

protected:
    QWidget *firstFocus() override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    void addNotes();
    void addFields();
    QWidget *makeField(LineField field);
    Field *makeText(const QString &label, QString LineInput::*text);
    NumberField *makeNumber(const QString &label, QString LineInput::*text,
                            const TypedNumbers::Limits &limits);
    Field *makePrice();
    Field *makeQuantity();
    QWidget *makeDiscount();
    QWidget *makeTax();
    QWidget *makePosition();
    void submit();

    EditorState m_state;
    LineInput m_input;
    InvoiceItem m_before;
    QHash<LineField, Field *> m_fields;
    QWidget *m_unit = nullptr;
    DiscountField *m_discount = nullptr;
    Button *m_take = nullptr;
};
