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

    /// The card takes the height that it gets and its lines scroll; otherwise it is as high as they are.
    void setScrolls(bool scrolls);

    /// With what was found last.
    void focusSearch();
    /// The first line that has this product. Message bars keep off the lines until one is changed.
    void focusLineOf(const QString &productId);
    void addCustomItem();

private:
    /// What the list was drawn from.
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
    /// Asks first when there is less of it than the line wants.
    void addIfInStock(const InvoiceItem &item, int position);
    void addLine(const InvoiceItem &item, int position);
    void changeLine(const QString &id);
    void removeLine(const QString &id);
    void toggleRestocked(const QString &id);
    void saveToProducts(const InvoiceItem &item);

    EditorModel *m_model;
    Shown m_shown;
    /// Whether the lines have room for the button that saves a product; nothing before they have buttons.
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
