#pragma once

#include "ui/widgets/fields/field.h"

class EditorModel;

/// The document that a note corrects, picked from its customer's invoices. A press or a key opens the list.
class CorrectedDocumentField : public Field {
    Q_OBJECT

public:
    explicit CorrectedDocumentField(EditorModel *model);

protected:
    QString shownValue() const override;
    void keyPressEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;

private:
    void follow();
    void pick();
    void take(const QString &id);
    void clear();

    EditorModel *m_model;
    Button *m_clear;
    QString m_shown;
};
