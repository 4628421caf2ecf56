#pragma once

#include "ui/widgets/controls/typed_key.h"
#include "ui/widgets/fields/field.h"

class Overlay;

/// A field whose value is picked from what it opens: with a press, Space, Down or F4, unless it is fixed.
class PickedField : public Field {
    Q_OBJECT

protected:
    explicit PickedField(const QString &label);

    virtual void pick() = 0;
    /// The field looks active until the picker closes.
    void openPicker(Overlay *picker);
    /// Delete and Backspace press it while it shows.
    Button *addClearButton(const QString &tooltip, std::function<void()> clear);

    /// And not reached by Tab since. What is typed after a choice by mouse is meant for something else.
    bool wasClicked() const { return m_wasClicked; }

    bool isActive() const override { return m_open || hasFocus(); }
    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;

private:
    bool m_open = false;
    bool m_wasClicked = false;
    StrayText m_strayText;
    Button *m_clearButton = nullptr;
};
