#pragma once

#include "core/records/user.h"
#include "ui/products/product_dialog.h"
#include "ui/widgets/overlays/page_work.h"

/// What can be done with the products of the list.

/// The page keeps `addsAnother` from one opening to the next.
void openAddProductPanel(const PageWork &work, bool &addsAnother);

/// As it is stored now.
void openProduct(const PageWork &work, const User &user, const QString &id, ProductDialog::Mode mode,
                 std::function<void()> closed);

/// For administrators, after a question.
void deleteProduct(const PageWork &work, const User &user, const Product &product);
void deleteAllProducts(const PageWork &work, const User &user);
