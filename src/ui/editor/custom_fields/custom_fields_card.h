#pragma once

#include "core/records/custom_field_value.h"
#include "ui/editor/folding_card.h"

class EditorModel;
class FlowLayout;
class MarkView;

/// Shows the company's own fields that are filled in; a dialog edits all of them.
class CustomFieldsCard : public FoldingCard {
public:
    explicit CustomFieldsCard(EditorModel *model);

private:
    void openDialog();
    void showFields();

    EditorModel *m_model;
    MarkView *m_count;
    Button *m_edit;
    Label *m_nothing;
    FlowLayout *m_values;
    QList<CustomFieldValue> m_shown;
};
