#pragma once

#include "core/records/product.h"
#include "core/records/purchases.h"

class QWidget;

/// A line of a purchase bill as it is typed.
struct BillLineInput {
    /// What the texts are written over. Without a product it is a line of its own, with name and description.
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

/// One more or less; as it is where that would be 0 or below, and where it isn't a number.
QString steppedQuantity(const QString &quantity, int step);

void showBillLineDialog(QWidget *page, const BillLineInput &input,
                        std::function<void(const PurchaseBillItem &)> confirmed);
