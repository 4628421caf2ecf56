#pragma once

#include "core/records/purchases.h"
#include "ui/widgets/overlays/page_work.h"

/// Records a payment of a bill, at most its open balance.
void showSupplierPaymentDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol);

/// Shows a bill and its payments. `onEdit` is called after the dialog has closed.
void showBillDetailDialog(const PageWork &work, const PurchaseBill &bill, const QString &symbol,
                          std::function<void()> onEdit);
