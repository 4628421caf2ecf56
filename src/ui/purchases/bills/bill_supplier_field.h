#pragma once

#include "core/records/purchases.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"

#include <QWidget>

class ChoiceField;
struct ListEntry;
class Segments;
class TextField;

/// Whose bill it is: one of the list, who can be added here, or somebody known only by name.
class BillSupplierField : public QWidget {
public:
    BillSupplierField(const PurchaseBill &bill, bool isNew);

    /// None for somebody who isn't in the list, and while nobody is chosen.
    std::optional<QString> supplierId() const;
    QString supplierName() const;
    /// What is missing, or nothing.
    QString issue() const;

private:
    QWidget *makeSearch();
    bool isFromList() const;
    void showMode();
    void loadSuppliers();
    void choose(const Supplier &supplier);
    /// The only one with the name that was typed, while nobody is chosen.
    std::optional<Supplier> named() const;
    QList<ListEntry> suggestions(const QString &typed);

    Loader m_loader;
    ActionGuard m_guard;
    QList<Supplier> m_suppliers;
    std::optional<QString> m_chosenId;
    Segments *m_mode;
    ChoiceField *m_search = nullptr;
    QWidget *m_searchRow;
    /// Holds the name that is stored, also while it is hidden.
    TextField *m_name;
};
