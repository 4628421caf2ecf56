#pragma once

#include "core/sales/invoice_service.h"

/// All documents that aren't in the trash, the newest first.
inline QList<Invoice> allInvoices(Database &db) {
    return InvoiceService::getInvoices(db, Condition("deleted_at IS NULL"), "id DESC");
}

inline void insertProducts(Database &db, const QList<Product> &products) {
    db.transaction([&] {
        for (const Product &product : products)
            insertRecord(db, product);
    });
}
