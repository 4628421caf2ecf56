#include "core/products/product_service.h"
#include "support/shop.h"
#include "ui/editor/model/editor_opening.h"

#include <gtest/gtest.h>

namespace {

TEST(EditorOpeningTest, ACopySellsThePresentBatchAtTheOldPrice) {
    Shop shop;
    const auto soldFrom = [](const QString &product, const QString &batch) {
        InvoiceItem item = Shop::item(product, 2, 7.5);
        item.id = newId();
        item.metadata =
            ProductMetadata{.productId = product, .batchNumber = batch, .expiryDate = "2026-01-31"};
        return item;
    };
    const auto lines = [&] {
        return QList{soldFrom("tea", "old"), soldFrom("rice", "old"), soldFrom("gone", "old")};
    };
    const Invoice sale = shop.stored(shop.document("Invoice", lines()));
    Invoice quotation = shop.document("Quotation", lines());
    quotation.customFields = {{.defId = "cf-order", .label = "Order", .value = "PO 7"}};
    quotation = shop.stored(quotation);
    ProductService::upsertProductMetadata(shop, {.productId = "tea", .batchNumber = "new"});

    // Rice has no batch any more, and of a product that is gone nothing newer is known.
    const QStringList present{"new", "", "old"};
    const QStringList asSold{"old", "old", "old"};
    const struct {
        EditorArguments arguments;
        QStringList batches;
        QString order;
    } cases[] = {
        {{.cloneFrom = sale}, present, ""},
        {{.cloneFrom = quotation}, present, ""},
        {{.cloneFrom = quotation, .cloneAsType = "Invoice", .convertingQuotationId = quotation.id},
         present,
         "PO 7"},
        {{.cloneFrom = sale, .cloneAsType = "Credit Note"}, asSold, ""},
        {{.cloneFrom = quotation, .cloneAsType = "Credit Note"}, asSold, ""},
        {{.invoice = sale}, asSold, ""},
    };
    for (const auto &one : cases) {
        SCOPED_TRACE(&one - cases);
        const EditorState state = openEditor(shop, one.arguments);
        QStringList batches;
        for (const InvoiceItem &item : state.form.items) {
            batches.append(item.metadata.value_or(ProductMetadata()).batchNumber.value_or(QString()));
            EXPECT_EQ(item.effectivePrice(), 7.5);
        }
        EXPECT_EQ(batches, one.batches);
        EXPECT_EQ(state.form.customFieldValues.value("cf-order"), one.order);
    }
}

} // namespace
