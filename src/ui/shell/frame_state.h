#pragma once

#include "core/records/user.h"

/// What decides which pages of the main window exist for whom.
struct FrameState {
    User user;
    bool reportsAdminOnly = false;
    bool purchaseBillsAndSuppliersAdminOnly = false;
    bool enablePurchaseBillsAndSuppliers = false;
    bool returnsEnabled = false;
    bool cashUpiExchangeEnabled = false;

    bool operator==(const FrameState &) const = default;

    bool reportsLocked() const { return reportsAdminOnly && !user.isAdmin(); }

    bool purchasesShown() const {
        return enablePurchaseBillsAndSuppliers && (!purchaseBillsAndSuppliersAdminOnly || user.isAdmin());
    }
};
