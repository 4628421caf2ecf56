#pragma once

#include "core/records/purchases.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"

#include <QWidget>

class ChoiceField;
struct ListEntry;
class Segments;
class TextField;

/// The supplier of a bill: one from the list, which can be extended here, or just a name.
class BillSupplierField : public QWidget {
public:
    BillSupplierField(const PurchaseBill &bill, bool isNew);

    /// std::nullopt for a supplier who isn't in the list, and while none is chosen.
    std::optional<QString> supplierId() const;
    QString supplierName() const;
    /// The error text if something is missing, else empty.
    QString issue() const;

private:
    QWidget *makeSearch();
    bool isFromList() const;
    void showMode();
    void loadSuppliers();
    void choose(const Supplier &supplier);
    /// While none is chosen: the supplier with the typed name, if there is exactly one.
    std::optional<Supplier> named() const;
    QList<ListEntry> suggestions(const QString &typed);

    Loader m_loader;
    ActionGuard m_guard;
    QList<Supplier> m_suppliers;
    std::optional<QString> m_chosenId;
    Segments *m_mode;
    ChoiceField *m_search = nullptr;
    QWidget *m_searchRow;
    /// Always holds the name that will be stored, even while it is hidden.
    TextField *m_name;
};
