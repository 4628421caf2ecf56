#pragma once

#include <QWidget>

class CustomerExtraFields;
class EditorModel;

/// Every detail of a document's customer.
class CustomerFields : public QWidget {
public:
    enum class Room { Card, Dialog };

    CustomerFields(EditorModel *model, Room room);

    /// Shows what is wrong at its field, and answers whether all is well.
    bool validate();

private:
    CustomerExtraFields *m_extraFields;
};
