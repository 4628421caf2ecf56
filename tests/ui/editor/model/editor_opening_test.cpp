/*
 * Checks what openEditor takes from an old document and what it takes from the shop as it is
 * today. A sale and a quotation are stored first, and only then do the batches, taxes, costs and
 * the customer change, so every value in the form shows where it came from. The table then opens
 * the two as plain copies, as a conversion to an invoice, as credit notes and for editing.
 */
#include "core/products/product_service.h"
#include "support/shop.h"
#include "ui/editor/model/editor_opening.h"

#include <gtest/gtest.h>

namespace {

TEST(EditorOpeningTest, ACopySellsThePresentProductAtTheOldPriceToThePresentCustomer) {
    Shop shop;
    const Customer then{.id = "asha", .name = "Asha", .address = "Old Street", .gstin = "24A"};
    const auto soldFrom = [](const QString &product, const QString &batch) {
        InvoiceItem item = Shop::item(product, 2, 7.5);
        // Both documents are built from these lines, so each line needs an id of its own.
        item.id = newId();
        item.metadata =
            ProductMetadata{.productId = product, .batchNumber = batch, .expiryDate = "2026-01-31"};
        item.product.taxRate = 5;
        item.product.purchasePrice = 3;
        return item;
    };
    const auto lines = [&] {
        return QList{soldFrom("tea", "old"), soldFrom("rice", "old"), soldFrom("gone", "old")};
    };
    Invoice sale = shop.document("Invoice", lines());
    sale.customer = then;
    sale = shop.stored(sale);
    Invoice quotation = shop.document("Quotation", lines());
    quotation.customer = then;
    quotation.customFields = {{.defId = "cf-order", .label = "Order", .value = "PO 7"}};
    quotation = shop.stored(quotation);
    ProductService::upsertProductMetadata(shop, {.productId = "tea", .batchNumber = "new"});
    // This has to follow the storing of both documents, which thereby keep tax 5 and cost 3 while
    // the products move on to 12 and 4.
    shop->execute("UPDATE products SET tax_rate = 12, purchase_price = 4");
    // The listed customer has a new address but no gstin, so a plain copy shows "Hill Road"
    // together with the old "24A".
    insertRecord<Customer>(shop, {.id = "asha", .name = "Asha", .address = "Hill Road"});

    // Rice has no batch any more, and of a product that is gone nothing newer is known.
    const QStringList present{"new", "", "old"};
    const QStringList asSold{"old", "old", "old"};
    // What is empty in the list stays as the document has it.
    const QStringList listed{"Hill Road", "24A"};
    const QStringList asTyped{"Old Street", "24A"};
    // A plain copy takes everything present. A converted quotation keeps the agreed tax, customer
    // and custom field, but takes the present batch and cost. Credit notes and reopened documents
    // keep all lines as sold.
    const struct {
        EditorArguments arguments;
        QStringList batches;
        QList<int> taxRates;
        QList<int> costs;
        QStringList customer;
        QString order;
    } cases[] = {
        {{.cloneFrom = sale}, present, {12, 12, 5}, {4, 4, 3}, listed, ""},
        {{.cloneFrom = quotation}, present, {12, 12, 5}, {4, 4, 3}, listed, ""},
        {{.cloneFrom = quotation, .cloneAsType = "Invoice", .convertingQuotationId = quotation.id},
         present,
         {5, 5, 5},
         {4, 4, 3},
         asTyped,
         "PO 7"},
        {{.cloneFrom = sale, .cloneAsType = "Credit Note"}, asSold, {5, 5, 5}, {3, 3, 3}, asTyped, ""},
        {{.cloneFrom = quotation, .cloneAsType = "Credit Note"}, asSold, {5, 5, 5}, {3, 3, 3}, asTyped, ""},
        {{.invoice = sale}, asSold, {5, 5, 5}, {3, 3, 3}, asTyped, ""},
    };
    for (const auto &one : cases) {
        SCOPED_TRACE(&one - cases);
        const EditorState state = openEditor(shop, one.arguments);
        QStringList batches;
        QList<int> taxRates;
        QList<int> costs;
        for (const InvoiceItem &item : state.form.items) {
            // A line without metadata or without a batch number counts as "", which is what the
            // rice is expected to have.
            batches.append(item.metadata.value_or(ProductMetadata()).batchNumber.value_or(QString()));
            taxRates.append(item.product.taxRate);
            costs.append(int(item.product.purchasePrice));
            // The price agreed with the customer stays 7.5 in every case, whatever else is
            // renewed.
            EXPECT_EQ(item.effectivePrice(), 7.5);
        }
        EXPECT_EQ(batches, one.batches);
        EXPECT_EQ(taxRates, one.taxRates);
        EXPECT_EQ(costs, one.costs);
        EXPECT_EQ(QStringList({state.form.customer.address, state.form.customer.gstin}), one.customer);
        EXPECT_EQ(state.form.customFieldValues.value("cf-order"), one.order);
    }

    // Who has taken a stored customer's place gets nothing of theirs.
    shop->execute("UPDATE customers SET name = 'Nita', address = ''");
    // The id is still the same but the name is not. An old address or gstin that was carried over
    // would make the joined text longer than "Nita".
    const Customer next = openEditor(shop, {.cloneFrom = sale}).form.customer;
    EXPECT_EQ(next.name + next.address + next.gstin, "Nita");
}

} // namespace
