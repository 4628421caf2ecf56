#pragma once

#include "core/records/purchases.h"
#include "core/text/app_localizations.h"

/// Texts for values that may be missing.

inline QString orDash(const QString &text) {
    return text.isEmpty() ? QString("—") : text;
}

/// The first group of the UUID, which is enough to tell bills apart.
inline QString numberOrId(const PurchaseBill &bill) {
    return bill.billNumber.value_or(bill.id.left(8));
}

inline QString supplierOrUnknown(const PurchaseBill &bill) {
    return bill.supplierName.isEmpty() ? AppLocalizations::of().purchaseBillMgmtUnknownSupplierLabel()
                                       : bill.supplierName;
}
