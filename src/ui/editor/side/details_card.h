#pragma once

#include "ui/editor/folding_card.h"

class EditorModel;

/// What concerns the document as a whole: type, dates, title and the number that is printed.
class DetailsCard : public FoldingCard {
public:
    explicit DetailsCard(EditorModel *model);

private:
    void addType();
    void addDates();
    void addTitle(QBoxLayout *row);
    void addPrintedNumber();
    void resetInvoiceType(const QString &type);

    EditorModel *m_model;
};
