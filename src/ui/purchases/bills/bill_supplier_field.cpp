/*
 * Holds the supplier of a bill either as a reference to a listed supplier or as a bare name.
 * Picking a suggestion sets the id and the texts of both fields. Typing something else drops the
 * id, but an exact name that fits a single supplier still counts as a choice. Callers check
 * `issue()` before they store the id and name.
 */
#include "ui/purchases/bills/bill_supplier_field.h"

#include "core/purchases/supplier_service.h"
#include "ui/purchases/suppliers/supplier_forms.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/controls/segments.h"
#include "ui/widgets/fields/choices/choice_field.h"

BillSupplierField::BillSupplierField(const PurchaseBill &bill, bool isNew)
    : m_chosenId(bill.supplierId),
      m_name(
          new TextField(AppLocalizations::of().purchaseBillMgmtSupplierRequiredLabel(), bill.supplierName)) {
    const AppLocalizations &texts = AppLocalizations::of();
    m_mode =
        new Segments(texts.supplierMgmtColSupplier(), {{texts.purchaseBillMgmtExistingSupplierLabel(), true},
                                                       {texts.purchaseBillMgmtWalkInSupplierLabel(), false}});
    // An edited bill without a supplier id has just a name, so it opens in that mode.
    m_mode->setValue(isNew || bill.supplierId);
    connect(m_mode, &Segments::chosen, this, [this] {
        showMode();
        setFocus();
    });
    m_name->setIcon("person");
    // `showMode()` uses the search field and its row, so both must exist before it first runs.
    m_searchRow = makeSearch();
    QVBoxLayout *rows = rowsIn(this);
    rows->addWidget(m_mode);
    rows->addWidget(m_searchRow);
    rows->addWidget(m_name);
    showMode();
    loadSuppliers();
}

QWidget *BillSupplierField::makeSearch() {
    const AppLocalizations &texts = AppLocalizations::of();
    m_search = new ChoiceField(texts.purchaseBillMgmtSupplierRequiredLabel());
    m_search->setHint(texts.purchaseBillMgmtSearchSupplierHint());
    m_search->setIcon("business");
    m_search->setTakesAnyText();
    m_search->setLookUp([this](const QString &typed) { m_search->offer(suggestions(typed)); });
    m_search->addButton("arrow_drop_down", texts.supplierMgmtTitle(), [this] {
        m_search->setFocus();
        // Every name contains the empty text, so this offers the whole list.
        m_search->offer(suggestions({}));
    });
    // Text that differs from the name field no longer stands for the chosen supplier. Typing the
    // old name again doesn't bring the id back, but `named()` can find it.
    connect(m_search, &TextField::edited, this, [this](const QString &text) {
        if (text != m_name->text())
            m_chosenId.reset();
    });
    connect(&m_loader, &Loader::stateChanged, this, [this, &texts](Loader::State state) {
        m_search->setError(state == Loader::State::Failed
                               ? texts.supplierMgmtLoadErrorMessage(m_loader.failureText())
                               : QString());
    });

    auto *add = new Button(Button::Kind::Icon, texts.supplierMgmtAddSupplierButton(), "add_circle");
    connect(add, &Button::clicked, this, [this] {
        showAddSupplierDialog({this, &m_guard, [this] { loadSuppliers(); }},
                              [this](const Supplier &added) { choose(added); });
    });
    auto *both = new QWidget;
    QHBoxLayout *row = columnsIn(both, Gap::tight);
    row->addWidget(m_search, 1);
    row->addWidget(add);
    return both;
}

bool BillSupplierField::isFromList() const {
    return m_mode->valueAs<bool>();
}

// Switching to a bare name forgets the id, while the name field's text carries over to the search.
// The focus proxy follows the visible field, because `setFocus()` on this widget goes there.
void BillSupplierField::showMode() {
    const bool fromList = isFromList();
    if (!fromList)
        m_chosenId.reset();
    m_search->setText(m_name->text());
    m_searchRow->setVisible(fromList);
    m_name->setVisible(!fromList);
    setFocusProxy(fromList ? m_search : m_name);
}

void BillSupplierField::loadSuppliers() {
    m_loader.load(&SupplierService::getAllSuppliers,
                  [this](const QList<Supplier> &all) { m_suppliers = all; });
}

// Each entry holds a copy of its supplier, since a reload can replace `m_suppliers` while the
// entries are on offer.
QList<ListEntry> BillSupplierField::suggestions(const QString &typed) {
    QList<ListEntry> entries;
    for (const Supplier &supplier : std::as_const(m_suppliers))
        if (supplier.name.contains(typed, Qt::CaseInsensitive))
            entries.append({.text = supplier.name, .after = supplier.phone, .run = [this, supplier] {
                                choose(supplier);
                            }});
    return entries;
}

// The name field is set before the search field, so if the new search text is reported as edited,
// the handler finds both equal and keeps the id.
void BillSupplierField::choose(const Supplier &supplier) {
    m_chosenId = supplier.id;
    m_name->setText(supplier.name);
    m_search->setText(supplier.name);
}

// Ignores case and outer spaces. With one "Acme" in the list, " acme" finds it. With both "Acme"
// and "ACME" it finds none, and the user has to pick one.
std::optional<Supplier> BillSupplierField::named() const {
    if (!isFromList() || m_chosenId)
        return {};
    QList<Supplier> found = m_suppliers;
    found.removeIf([typed = m_search->text().trimmed()](const Supplier &supplier) {
        return supplier.name.trimmed().compare(typed, Qt::CaseInsensitive) != 0;
    });
    return found.size() == 1 ? std::optional(found.first()) : std::nullopt;
}

std::optional<QString> BillSupplierField::supplierId() const {
    const std::optional<Supplier> typed = named();
    return typed ? typed->id : m_chosenId;
}

// A typed match gives the spelling of the list. Otherwise the name field counts, so a bill keeps
// its stored name even if its supplier has been renamed since.
QString BillSupplierField::supplierName() const {
    const std::optional<Supplier> typed = named();
    return typed ? typed->name : m_name->text().trimmed();
}

QString BillSupplierField::issue() const {
    const AppLocalizations &texts = AppLocalizations::of();
    if (isFromList())
        return supplierId() ? QString() : texts.purchaseBillMgmtSelectSupplierMessage();
    return supplierName().isEmpty() ? texts.purchaseBillMgmtEnterSupplierNameMessage() : QString();
}
