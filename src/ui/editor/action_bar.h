#pragma once

#include "ui/widgets/cards/turning_row.h"

class Button;
class EditorModel;
class EditorSaving;

/// The foot of the form: what can be done with the stored document, and the buttons that save.
class ActionBar : public TurningRow {
public:
    ActionBar(EditorModel *model, EditorSaving *saving);

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    void showForm();
    void addActions();

    EditorModel *m_model;
    EditorSaving *m_saving;
    Button *m_draft;
    Button *m_finish;
};
