#include "core/products/product_edit.h"

#include "core/products/product_quick_code.h"
#include "core/records/product_fields.h"
#include "core/storage/failure.h"

namespace {

Product edited(Product stored, const ProductEdit &edit, const ProductColumnsConfig &columns,
               bool stockLocked) {
    const Product &opened = edit.opened.product;
    const Product typed = edit.draft.product(opened.id, false);
    const auto take = [&](auto Product::*member, bool isOffered = true) {
        if (isOffered && typed.*member != opened.*member)
            stored.*member = typed.*member;
    };
    take(&Product::name);
    take(&Product::quickCode);
    take(&Product::price);
    take(&Product::type, columns.type);
    take(&Product::aliasName, columns.aliasName);
    take(&Product::description, columns.description);
    take(&Product::hsncode, columns.hsncode);
    take(&Product::purchasePrice, columns.purchasePrice);
    take(&Product::defaultDiscount, columns.defaultDiscount);
    take(&Product::taxRate, columns.taxRate);
    take(&Product::priceIncludesTax, columns.taxRate);
    take(&Product::unit, columns.unit);
    const bool hasStock = columns.stock && !stockLocked;
    take(&Product::stock, hasStock);
    take(&Product::unlimitedStock, hasStock);
    take(&Product::lowStockLimit, hasStock);
    return stored;
}

ProductMetadata edited(ProductMetadata stored, const ProductEdit &edit, const ProductColumnsConfig &columns) {
    for (const ProductField &field : ProductFields::details()) {
        const QString typed = (edit.details.*field.detail).value_or(QString());
        if (field.isOffered(columns) && typed != (edit.opened.details.*field.detail).value_or(QString()))
            stored.*field.detail = typed;
    }
    return stored;
}

} // namespace

void saveProductEdit(Database &db, const ProductEdit &edit, const ProductColumnsConfig &columns,
                     bool stockLocked) {
    db.transaction([&] {
        const std::optional<DetailedProduct> stored =
            ProductService::getDetailedProduct(db, edit.opened.product.id);
        if (!stored)
            throw Refusal(productGoneText);
        const Product product = edited(stored->product, edit, columns, stockLocked);
        if (product.quickCode != stored->product.quickCode &&
            ProductQuickCode::isTaken(db, edit.draft.quickCode, product.id))
            throw Refusal("This code has been given to another item in the meantime.");
        ProductService::updateProduct(db, product);
        ProductService::upsertProductMetadata(db, edited(stored->details, edit, columns));
    });
}
