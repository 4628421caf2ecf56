#pragma once

#include "core/products/product_draft.h"
#include "core/products/product_service.h"

inline constexpr const char *productGoneText = "This product has been deleted in the meantime.";

/// What a user has made of a stored product.
struct ProductEdit {
    DetailedProduct opened;
    ProductDraft draft;
    ProductMetadata details;
};

/// Writes product and details, or neither. Only what the user has changed is written, and only where
/// `columns` and the lock allow it: goods that were sold meanwhile stay sold. Refuses when the product is
/// gone or its new code is taken.
void saveProductEdit(Database &db, const ProductEdit &edit, const ProductColumnsConfig &columns,
                     bool stockLocked);
