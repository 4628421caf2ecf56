#pragma once

#include "core/records/product.h"
#include "core/records/product_columns_config.h"
#include "core/text/app_localizations.h"

#include <QMap>

/// What the form for a new product holds, as it was typed.
struct ProductDraft {
    enum class Field { Name, QuickCode, Price, PurchasePrice, TaxRate, Stock };
    using Errors = QMap<Field, QString>;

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

    /// What must be put right first. `columns` are those that the user gets; a field that isn't offered can't
    /// be wrong.
    Errors errors(const AppLocalizations &texts, const ProductColumnsConfig &columns, bool stockLocked) const;

    /// What is stored of a draft without errors.
    Product product(const QString &id, bool stockLocked) const;
};
