#pragma once

#include "ui/widgets/fields/picked_field.h"

class EditorModel;

/// The document that a note corrects, picked from its customer's invoices. A click or a key opens the list.
class CorrectedDocumentField : public PickedField {
    Q_OBJECT

public:
    explicit CorrectedDocumentField(EditorModel *model);

protected:
    QString shownValue() const override;
    void pick() override;

private:
    void follow();
    void take(const QString &id);
    void clear();

    EditorModel *m_model;
    Button *m_clear;
    QString m_shown;
};
