#pragma once

#include "core/records/product.h"
#include "core/records/purchases.h"
#include "core/storage/jobs/loader.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/lists/table.h"

class ChoiceField;
struct ListEntry;

/// The lines of a purchase bill while it is entered, and the search that adds products to them.
class BillItemsCard : public SectionCard {
    Q_OBJECT

public:
    BillItemsCard(const QList<PurchaseBillItem> &items, const QString &userId);

    const QList<PurchaseBillItem> &items() const { return m_table->rows(); }

    void setCurrencySymbol(const QString &symbol);
    /// Whether the lines scroll inside the card. Otherwise the card is as high as its lines.
    void setScrolling(bool scrolling) { m_table->setScrolling(scrolling); }

Q_SIGNALS:
    void itemsChanged();

private:
    QWidget *makeButtons();
    void makeSearch();
    TableCell nameCell(const PurchaseBillItem &item, int index) const;
    QList<RowAction> actionsOf(const PurchaseBillItem &item);
    QString money(double amount) const;

    void loadProducts();
    QList<ListEntry> matches(const QString &typed);
    void addNewProduct();
    void addProduct(const Product &product);
    /// Replaces the line with the same id, or appends the line.
    void put(const PurchaseBillItem &item);
    void showItems(const QList<PurchaseBillItem> &items);

    const QString m_userId;
    Loader m_loader;
    QList<Product> m_products;
    /// Whether purchase prices are hidden, as a company can do for all but administrators.
    bool m_costsHidden = true;
    QString m_symbol = "₹";
    Table<PurchaseBillItem> *m_table;
    MarkView *m_count;
    QWidget *m_empty;
    ChoiceField *m_search = nullptr;
};
