#pragma once

#include <QWidget>

class Button;
class QBoxLayout;
class EditorModel;
class EditorSaving;

/// The foot of the form: what can be done with the stored document, and the buttons that save.
class ActionBar : public QWidget {
public:
    ActionBar(EditorModel *model, EditorSaving *saving);

    /// Its buttons find their places in every width.
    QSize minimumSizeHint() const override { return {0, QWidget::minimumSizeHint().height()}; }

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    void showForm();
    void addActions();

    EditorModel *m_model;
    EditorSaving *m_saving;
    QBoxLayout *m_rows;
    Button *m_draft;
    Button *m_finish;
};
