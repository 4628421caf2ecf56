#pragma once

#include "ui/editor/folding_card.h"

class EditorModel;

/// Who the document is for, as typed.
class CustomerCard : public FoldingCard {
public:
    explicit CustomerCard(EditorModel *model);
};
