#pragma once

#include "core/records/purchases.h"
#include "ui/widgets/overlays/page_work.h"

/// Records one payment against a bill, up to what its payments have left.
void showSupplierPaymentDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol);

/// One bill to read, with its payments. `onEdit` runs after the dialog has closed.
void showBillDetailDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol,
                          std::function<void()> onEdit);
