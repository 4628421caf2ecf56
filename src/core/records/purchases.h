/*
 * Holds suppliers, their bills with lines and payments, and the stock movements that result, each
 * struct followed by the table that binds it to database columns. Amounts start at the line: a
 * bill adds up its lines for subtotal and tax, and compares their sum with its payments for
 * balance and status. These amounts are worked out anew on each call, so the lists of a bill must
 * be filled before its amounts are asked for.
 */
#pragma once

#include "core/records/invoice_totals.h"
#include "core/records/new_id.h"
#include "core/storage/record.h"
#include "core/text/app_date.h"

// Deleting one to the trash is a mark on the row, so code that lists suppliers has to look at
// `deletedAt`.
struct Supplier {
    QString id;
    QString name;
    QString businessName;
    QString phone;
    QString email;
    QString address;
    QString gstin;
    QString notes;
    /// Set while the supplier is in the trash.
    std::optional<QDateTime> deletedAt;

    bool operator==(const Supplier &) const = default;
};

template <>
inline constexpr auto
    recordTable<Supplier> = table("suppliers", column("id", &Supplier::id), column("name", &Supplier::name),
                                  column("business_name", &Supplier::businessName),
                                  column("phone", &Supplier::phone), column("email", &Supplier::email),
                                  column("address", &Supplier::address), column("gstin", &Supplier::gstin),
                                  column("notes", &Supplier::notes),
                                  column("deleted_at", &Supplier::deletedAt));

/// A line of a purchase bill.
struct PurchaseBillItem {
    // A line gets its id as soon as it is made, unlike the other records here. A copy keeps that
    // id, so a duplicated line needs a new one before both are stored.
    QString id = newId();
    /// Set when the line is stored.
    QString billId;
    /// None for a line that names no stored product.
    std::optional<QString> productId;
    // Name and description belong to the line itself, so it can be read even when it names no
    // stored product.
    QString productName;
    QString productDescription;
    double quantity = 0;
    double costPerUnit = 0;
    /// In percent.
    double taxRate = 0;
    // Says how to read `costPerUnit`: at 18%, a cost of 118 with this set means the same as 100
    // without it.
    bool costIncludesTax = false;

    // Includes the id, so two lines made separately with the same contents are unequal.
    bool operator==(const PurchaseBillItem &) const = default;

    /// Without tax, with tax, and without tax for one unit.
    double lineTotal() const;
    // Adds the tax back to the net amount: 200 at 18% gives 236, whether or not the cost was
    // entered with tax.
    double total() const;
    double netCostPerUnit() const;
};

// The last column has no member behind it: `line_total` is worked out from cost, quantity and tax
// when it is asked for, so a change to `lineTotal` also changes what is written.
template <>
inline constexpr auto recordTable<PurchaseBillItem> = table(
    "purchase_bill_items", column("id", &PurchaseBillItem::id), column("bill_id", &PurchaseBillItem::billId),
    column("product_id", &PurchaseBillItem::productId),
    column("product_name", &PurchaseBillItem::productName),
    column("product_description", &PurchaseBillItem::productDescription),
    column("quantity", &PurchaseBillItem::quantity), column("cost_per_unit", &PurchaseBillItem::costPerUnit),
    column("tax_rate", &PurchaseBillItem::taxRate),
    column("cost_includes_tax", &PurchaseBillItem::costIncludesTax),
    column("line_total", [](const auto &item) { return item.lineTotal(); }));

/// Money paid to a supplier for a bill.
struct SupplierPayment {
    QString id;
    QString billId;
    std::optional<QString> supplierId;
    double amountPaid = 0;
    // As with customer payments, this and the balance after are values of the moment, kept in the
    // row and not recomputed from the other payments.
    double previouslyPaid = 0;
    double balanceAfter = 0;
    QDate datePaid;
    std::optional<QString> paymentMethod;
    std::optional<QString> notes;

    bool operator==(const SupplierPayment &) const = default;
};

template <>
inline constexpr auto recordTable<SupplierPayment> = table(
    "supplier_payments", column("id", &SupplierPayment::id), column("bill_id", &SupplierPayment::billId),
    column("supplier_id", &SupplierPayment::supplierId), column("amount_paid", &SupplierPayment::amountPaid),
    column("previously_paid", &SupplierPayment::previouslyPaid),
    column("balance_after", &SupplierPayment::balanceAfter), column("date_paid", &SupplierPayment::datePaid),
    column("payment_method", &SupplierPayment::paymentMethod), column("notes", &SupplierPayment::notes));

/// A bill of a supplier with its lines and payments. Only a final one moves stock and purchase prices.
struct PurchaseBill {
    QString id;
    /// None for a supplier who isn't in the list.
    std::optional<QString> supplierId;
    QString supplierName;
    std::optional<QString> billNumber;
    // Taken when the object is made, so a bill read from elsewhere needs its own date set over it.
    QDateTime billDate = AppDate::now();
    std::optional<QString> notes;
    std::optional<QString> attachmentPath;
    // Lines and payments have no column in the bill's table; they are rows of their own tables
    // that carry the bill's id.
    QList<PurchaseBillItem> items;
    QList<SupplierPayment> payments;
    std::optional<QDateTime> createdAt;
    // False by default, so a bill counts as final unless it is marked as a draft.
    bool isDraft = false;

    // Compares lines and payments too, including their order, so moving a line makes the bill
    // unequal.
    bool operator==(const PurchaseBill &) const = default;

    // One line of 2 units at 118 with 18% tax included gives a subtotal of 200, a tax of 36 and a
    // total of 236.
    double subtotal() const;
    double tax() const;

    double total() const { return subtotal() + tax(); }

    // Adds up the payments in the list, not the `previouslyPaid` that they carry.
    double amountPaid() const;
    /// What is left to pay; never negative.
    double balance() const;
    // Derived from the same two sums as the balance, and like it has no column, so it can't fall
    // out of step with the payments.
    PaymentStatus paymentStatus() const;
};

// Subtotal, tax and total are computed from `items` as the columns are read. Writing a bill whose
// lines weren't loaded would store zeros for all three.
template <>
inline constexpr auto recordTable<PurchaseBill> =
    table("purchase_bills", column("id", &PurchaseBill::id), column("supplier_id", &PurchaseBill::supplierId),
          column("supplier_name", &PurchaseBill::supplierName),
          column("bill_number", &PurchaseBill::billNumber), column("bill_date", &PurchaseBill::billDate),
          column("notes", &PurchaseBill::notes), column("attachment_path", &PurchaseBill::attachmentPath),
          column("subtotal", [](const auto &bill) { return bill.subtotal(); }),
          column("tax_amount", [](const auto &bill) { return bill.tax(); }),
          column("total_amount", [](const auto &bill) { return bill.total(); }),
          column("created_at", &PurchaseBill::createdAt, Written::Once),
          column("is_draft", &PurchaseBill::isDraft));

/// One movement of a product's stock that a purchase or a correction caused; only written.
struct StockTransaction {
    QString id;
    QString productId;
    /// "purchase" or "adjustment"
    QString transactionType;
    /// The purchase bill behind it.
    std::optional<QString> referenceId;
    // A double like the stock before and after, because bill quantities may be fractions, whereas
    // `Product::stock` is a whole number.
    double quantityChange = 0;
    double stockBefore = 0;
    double stockAfter = 0;
    // None when the movement has no cost to record, which is different from a cost of zero.
    std::optional<double> unitCost;
    QDateTime transactionDate;
    std::optional<QString> notes;
};

// Here each column is a plain member: nothing is derived, so the change and the stock before and
// after must agree when the row is filled in.
template <>
inline constexpr auto
    recordTable<StockTransaction> = table("stock_transactions", column("id", &StockTransaction::id),
                                          column("product_id", &StockTransaction::productId),
                                          column("transaction_type", &StockTransaction::transactionType),
                                          column("reference_id", &StockTransaction::referenceId),
                                          column("quantity_change", &StockTransaction::quantityChange),
                                          column("stock_before", &StockTransaction::stockBefore),
                                          column("stock_after", &StockTransaction::stockAfter),
                                          column("unit_cost", &StockTransaction::unitCost),
                                          column("transaction_date", &StockTransaction::transactionDate),
                                          column("notes", &StockTransaction::notes));
