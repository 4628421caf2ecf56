#pragma once

#include "core/records/product.h"
#include "core/records/product_columns_config.h"
#include "core/text/app_localizations.h"

#include <QMap>

/// What the form of a product holds, as it was typed.
struct ProductDraft {
    enum class Field { Name, QuickCode, Price, PurchasePrice, DefaultDiscount, TaxRate, Stock };
    using Errors = QMap<Field, QString>;

    /// In what the form for a stored product differs from that for a new one.
    struct Rules {
        using Label = QString (AppLocalizations::*)() const;

        Label name;
        Label hsncode;
        Label price;
        Label taxRate;
        bool servicesHavePurchasePrice;
        bool checksDiscount;
    };

    QString name;
    QString aliasName;
    QString quickCode;
    QString description;
    QString hsncode;
    QString price;
    QString purchasePrice;
    QString defaultDiscount = "0";
    QString taxRate = "18";
    QString stock = "0";
    QString lowStockLimit;
    QString unit;
    /// "product" or "service"
    QString type = "product";
    bool unlimitedStock = false;
    bool priceIncludesTax = false;
    bool isStored = false;

    static ProductDraft of(const Product &stored);

    const Rules &rules() const;

    /// What must be put right first. `columns` are those that the user gets; a field that isn't offered can't
    /// be wrong, nor can a text that is still what the form has `shown` of a stored product.
    Errors errors(const AppLocalizations &texts, const ProductColumnsConfig &columns, bool stockLocked,
                  const ProductDraft *shown = nullptr) const;

    /// What is stored of a draft without errors.
    Product product(const QString &id, bool stockLocked) const;
};
