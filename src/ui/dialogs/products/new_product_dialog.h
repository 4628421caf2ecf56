#pragma once

#include "ui/dialogs/products/product_form.h"

class DialogFrame;
class Segments;

/// Creates a product from wherever one is missing. `created` runs only when there is one.
void showNewProductDialog(QWidget *context, const ProductFormOptions &options,
                          std::function<void(const Product &)> created);

/// Puts the form into a dialog or panel, with the title, the choice of the kind and the buttons that follow
/// it.
void addNewProductForm(DialogFrame *dialog, ProductForm *form, std::function<void(const Product &)> created);

/// Product or service, as the form has it; hidden while it offers no choice.
Segments *kindChoiceFor(ProductForm *form);
