#pragma once

#include <QWidget>

class Button;
class EditorModel;
class Label;
class NumberField;
class QVBoxLayout;
class TextField;

/// Charges and deductions besides the lines: freight, packing, rounding.
class ChargesSection : public QWidget {
public:
    explicit ChargesSection(EditorModel *model);

    /// Shows errors at the fields, unfolding the section if needed; true if there are none.
    bool validate();

protected:
    void paintEvent(QPaintEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;

private:
    struct Row {
        QWidget *widget;
        TextField *label;
        NumberField *amount;
    };

    QWidget *makeHeading();
    void addRow();
    void showForm();
    void toggleOpen();

    EditorModel *m_model;
    QWidget *m_heading;
    Label *m_count;
    Button *m_arrow;
    QWidget *m_body;
    QVBoxLayout *m_rowsLayout;
    QList<Row> m_rows;
};
