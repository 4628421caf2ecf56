#pragma once

#include "core/records/user.h"

/// The rights and settings that decide which pages of the main window the user has.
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
