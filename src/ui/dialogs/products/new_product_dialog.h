#pragma once

#include "ui/dialogs/products/product_form.h"

class DialogFrame;
class Segments;

/// Lets the user create a product without leaving the page. `created` runs only after it was stored.
void showNewProductDialog(QWidget *context, const ProductFormOptions &options,
                          std::function<void(const Product &)> created);

/// Adds the form to a dialog or panel, together with the title, the choice between product and service, and
/// the buttons.
void addNewProductForm(DialogFrame *dialog, ProductForm *form, std::function<void(const Product &)> created);

/// The choice between product and service, bound to the form. It is hidden while the form offers only one.
Segments *kindChoiceFor(ProductForm *form);
