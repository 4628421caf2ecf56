#pragma once

#include "core/storage/jobs/action_guard.h"
#include "ui/editor/lines/line_input.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/lists/table.h"

class Button;
class EditorModel;
class HintBox;
class MarkView;
class ProductSearch;

/// The lines of the document, and below them the bar that adds more.
class ItemsSection : public SectionCard {
    Q_OBJECT

public:
    explicit ItemsSection(EditorModel *model);

    /// Whether the lines scroll inside the card. Otherwise the card is as high as its lines.
    void setScrolls(bool scrolls);

    /// Shows the last search results again.
    void focusSearch();
    /// Shows no results, since another Enter would add one of them.
    void awaitProduct();
    void beginSearch(QKeyEvent *key);
    /// Focuses the first line with this product. Message bars don't cover the lines until one is changed.
    void focusLineOf(const QString &productId);
    void addCustomItem();

private:
    /// What the table shows now, to update it only after a change.
    struct Shown {
        QList<InvoiceItem> items;
        QString invoiceType;
        QString currencySymbol;
        QString quantityLabel;
        bool taxEnabled = false;
        bool perItemTax = false;
        bool locked = false;
        QSet<QString> saved;
        std::optional<Invoice> against;
        QHash<QString, double> returned;

        bool operator==(const Shown &) const = default;
    };

    void follow();
    QWidget *buildBar();
    QList<RowAction> actionsOf(const InvoiceItem &item);
    void addProduct(const Product &product, bool isNew);
    void addNewProduct();
    /// Asks for confirmation if the stock is smaller than the line's quantity.
    void addIfInStock(const InvoiceItem &item, int position);
    void addLine(const InvoiceItem &item, int position);
    void changeLine(const QString &id);
    void removeLine(const QString &id);
    void toggleRestocked(const QString &id);
    void saveToProducts(const InvoiceItem &item);

    EditorModel *m_model;
    Shown m_shown;
    /// Whether rows have the button "save as product"; unset until their buttons are made.
    std::optional<bool> m_offersSaving;
    MarkView *m_count;
    HintBox *m_lock;
    Table<InvoiceItem> *m_table;
    QWidget *m_empty;
    QWidget *m_bar;
    ProductSearch *m_search;
    Button *m_newProduct;
    ActionGuard m_saving;
};
