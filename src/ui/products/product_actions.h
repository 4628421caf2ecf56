#pragma once

#include "core/records/user.h"
#include "ui/products/product_dialog.h"
#include "ui/widgets/overlays/page_work.h"

/// What can be done with the products of the list.

/// `addsAnother` belongs to the page, which remembers the choice for the next time.
void openAddProductPanel(const PageWork &work, bool &addsAnother);

/// Reads the product again before it opens.
void openProduct(const PageWork &work, const User &user, const QString &id, ProductDialog::Mode mode,
                 std::function<void()> closed);

/// Only for administrators, after a confirmation.
void deleteProduct(const PageWork &work, const User &user, const Product &product);
void deleteAllProducts(const PageWork &work, const User &user);
