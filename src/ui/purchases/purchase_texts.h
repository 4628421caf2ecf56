#pragma once

#include "core/records/purchases.h"
#include "core/text/app_localizations.h"

/// How the pages of purchases write what may be missing.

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
