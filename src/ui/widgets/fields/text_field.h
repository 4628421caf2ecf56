#pragma once

#include "ui/widgets/fields/typed_field.h"

class QKeyEvent;
class QLineEdit;

/// One line of text.
class TextField : public TypedField {
    Q_OBJECT

public:
    explicit TextField(const QString &label = {}, const QString &text = {});

    QString text() const override;
    void setText(const QString &text) override;
    void selectAll();
    /// The first click selects the whole text, so that typing replaces it. So does each double click.
    void setSelectedByClick(bool selected = true) { m_selectedByClick = selected; }
    /// Takes the focus and begins a new text with a key that was pressed elsewhere.
    void begin(QKeyEvent *key);

    void setFixed(bool fixed) override;

Q_SIGNALS:
    /// Not emitted when set by code.
    void edited(const QString &text);
    /// Enter was pressed.
    void submitted();

protected:
    QLineEdit *editor() const { return m_editor; }

    bool eventFilter(QObject *watched, QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;

private:
    void followClick(const QEvent &event);

    QLineEdit *m_editor;
    bool m_selectedByClick = false;
    /// Nothing has been typed or clicked since the field got the focus.
    bool m_isUntouched = false;
    bool m_isDoubleClick = false;
    /// When the field lost the focus.
    bool m_wasSelected = false;
};
