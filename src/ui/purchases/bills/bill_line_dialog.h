#pragma once

#include "core/records/product.h"
#include "core/records/purchases.h"

class QWidget;

/// A line of a purchase bill as it is typed.
struct BillLineInput {
    /// The line that `written()` applies the texts to. Without a product, it has its own name and
    /// description.
    PurchaseBillItem line = {};
    bool existing = false;
    QString name = {};
    QString description = {};
    QString quantity = "1";
    QString cost = {};
    QString taxRate = "0";

    static BillLineInput of(const Product &product);
    static BillLineInput of(const PurchaseBillItem &line);

    PurchaseBillItem written() const;
};

/// The quantity plus `step`. It stays unchanged if the result isn't above 0 or the text isn't a number.
QString steppedQuantity(const QString &quantity, int step);

void showBillLineDialog(QWidget *page, const BillLineInput &input,
                        std::function<void(const PurchaseBillItem &)> confirmed);
