#pragma once

#include "core/records/purchases.h"
#include "ui/widgets/overlays/page_work.h"

/// Edits all details of a supplier in a side panel. A supplier without an id is new.
void showSupplierPanel(const PageWork &work, const Supplier &supplier);

/// A short form with name, business and phone, for adding a supplier while entering a bill.
void showAddSupplierDialog(const PageWork &work, std::function<void(const Supplier &)> added);
