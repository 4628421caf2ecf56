#pragma once

#include <QWidget>

class CustomerExtraFields;
class EditorModel;
class PhoneField;

/// Every detail of a document's customer.
class CustomerFields : public QWidget {
public:
    enum class Room { Card, Dialog };

    CustomerFields(EditorModel *model, Room room);

    /// Shows errors at the fields; true if there are none.
    bool validate();

private:
    PhoneField *m_phone;
    CustomerExtraFields *m_extraFields;
};
