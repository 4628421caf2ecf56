#pragma once

#include "ui/dialogs/products/product_form.h"

/// Creates a product from wherever one is missing. `created` runs only when there is one.
void showNewProductDialog(QWidget *context, const ProductFormOptions &options,
                          std::function<void(const Product &)> created);
