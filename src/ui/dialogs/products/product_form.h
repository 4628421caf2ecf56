#pragma once

#include "core/products/product_edit.h"
#include "core/storage/jobs/action_guard.h"
#include "core/storage/jobs/loader.h"
#include "ui/dialogs/products/product_settings.h"

#include <QWidget>

class CheckBox;
class Label;
class NumberField;
class ProductMetadataSection;
class ProductPhotoEditor;
class QuickCodeField;
class TextArea;
class TextField;
class UnitField;

struct ProductFormOptions {
    QString initialName = {};
    /// Only products: the form doesn't offer services.
    bool productOnly = false;
    /// The help text below the stock field.
    QString stockHelp = {};
    /// The product to show and change; none for a new one.
    std::optional<DetailedProduct> stored = {};
};

/// Creates, shows or changes a product or a service. The dialog around it provides the buttons and the choice
/// between the two.
class ProductForm : public QWidget {
    Q_OBJECT

public:
    explicit ProductForm(const ProductFormOptions &options);

    /// Checks the fields, asks for confirmation where needed, and stores the product. `saved` runs only after
    /// success.
    void submit(std::function<void(const Product &)> saved);
    /// Empties the form for the next product. Photo and kind stay.
    void reset();
    /// Reads which fields the company uses.
    void reloadConfig();

    /// Makes the form read-only.
    void setFixed(bool fixed);
    bool isFixed() const { return m_fixed; }

    /// "product" or "service"
    const QString &itemType() const { return m_type; }
    void setItemType(const QString &type);
    /// Whether the user may choose between the two.
    bool showTypeToggle() const;
    bool isSaving() const { return m_saving; }
    /// Loading has failed, and the error replaces the fields.
    bool hasFailed() const { return m_loader.state() == Loader::State::Failed; }

    /// The fields in which Enter saves. In the others it moves to the next field.
    QList<QWidget *> submitFields() const;

Q_SIGNALS:
    /// The kind, or a state that the surrounding dialog shows (loading, read-only, saving), has changed.
    void changed();

private:
    QWidget *buildFields(const ProductDraft::Rules &rules);
    void apply(const ProductSettings &settings);
    void arrange();
    ProductDraft draft() const;
    void fill(const ProductDraft &draft);
    void showErrors(const ProductDraft::Errors &errors);
    void askAndStore(const ProductDraft &draft, bool nameExists, std::function<void()> store);
    void store(const ProductDraft &draft, const ActionGuard::Token &token,
               std::function<void(const Product &)> saved);
    void setSaving(bool saving);

    ProductFormOptions m_options;
    Loader m_loader;
    ActionGuard m_submit;
    ProductSettings m_settings;
    /// The stored product as the form first showed it, to save only what the user has changed.
    std::optional<TypedProduct> m_shown;
    bool m_fixed = false;
    QString m_type = "product";
    bool m_saving = false;

    ProductPhotoEditor *m_photo;
    TextField *m_name;
    QuickCodeField *m_quickCode;
    TextField *m_alias;
    TextArea *m_description;
    TextField *m_hsncode;
    NumberField *m_price;
    NumberField *m_purchasePrice;
    NumberField *m_discount;
    QWidget *m_descriptionRow;
    QWidget *m_taxRow;
    NumberField *m_tax;
    CheckBox *m_includesTax;
    Label *m_inventory;
    QWidget *m_stockRow;
    NumberField *m_stock;
    UnitField *m_unit;
    CheckBox *m_unlimited;
    NumberField *m_lowStockLimit;
    ProductMetadataSection *m_details;
    QWidget *m_tip;
};

/// Asks for confirmation if the sale price is below the purchase price; otherwise calls `goOn` at once.
void confirmSellingAtLoss(QWidget *context, const QString &currencySymbol, double salePrice,
                          double purchasePrice, std::function<void()> goOn);
