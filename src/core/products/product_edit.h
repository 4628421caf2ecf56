#pragma once

#include "core/products/product_draft.h"
#include "core/products/product_service.h"
#include "core/storage/failure.h"

struct QuickCodeTaken : Refusal {
    QuickCodeTaken() : Refusal("The code is taken") {}
};

/// What a form holds.
struct TypedProduct {
    ProductDraft draft;
    ProductMetadata details;
};

/// What a user has made of a stored product.
struct ProductEdit {
    QString id;
    /// Before anything was typed.
    TypedProduct shown;
    TypedProduct typed;
};

/// Writes product and details, or neither. Only what the user has changed is written: goods that were sold
/// meanwhile stay sold. Refuses when the product is gone, its new code is taken, or `columns` or the lock
/// don't allow a change.
void saveProductEdit(Database &db, const ProductEdit &edit, const ProductColumnsConfig &columns,
                     bool stockLocked);

/// Refuses when its code is taken, or it has stock in spite of the lock.
void saveNewProduct(Database &db, const DetailedProduct &made, bool stockLocked);
