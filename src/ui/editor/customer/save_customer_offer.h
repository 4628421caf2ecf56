#pragma once

#include "core/storage/jobs/action_guard.h"
#include "ui/widgets/cards/hint_box.h"

class EditorModel;
class Label;

/// Offers to add a customer who was typed into a document to the customer list.
class SaveCustomerOffer : public HintBox {
public:
    SaveCustomerOffer(EditorModel *model, QWidget *parent);

private:
    void save();
    void dismiss();

    EditorModel *m_model;
    ActionGuard m_saving;
};
