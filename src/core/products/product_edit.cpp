/*
 * Saves what a form holds, either onto a stored product or as a new one, inside one transaction.
 * For an edit, both states of the form are turned into products and compared member by member; the
 * differences go onto the record just read from the database, so what others changed in the
 * meantime survives. A difference in a member that isn't offered, or a code that is taken, throws
 * before anything is written.
 */
#include "core/products/product_edit.h"

#include "core/products/product_quick_code.h"
#include "core/records/product_fields.h"
#include "core/text/app_localizations.h"

namespace {

[[noreturn]] void refuseLockedField() {
    throw Refusal(AppLocalizations::of().refusalFieldLocked());
}

Product edited(Product stored, const ProductEdit &edit, const ProductColumnsConfig &columns,
               bool stockLocked) {
    // Both are made as if the stock weren't locked; otherwise product() would give 0 twice and a
    // typed stock would go unnoticed. take() applies the lock below.
    Product shown = edit.shown.draft.product(edit.id, false);
    const Product typed = edit.typed.draft.product(edit.id, false);
    // The form can't show a negative stock, nor that of an unlimited product, so a typed stock is compared
    // with the stored one.
    if (edit.typed.draft.stock != edit.shown.draft.stock || typed.unlimitedStock != shown.unlimitedStock)
        shown.stock = stored.stock;
    // Example: the form showed a stock of 10, three were sold, and the user changed only the
    // price. Typed and shown stock are both 10, so the stored 7 stays.
    const auto take = [&](auto Product::*member, bool isOffered = true) {
        if (typed.*member == shown.*member)
            return;
        if (!isOffered)
            refuseLockedField();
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
    // This has no column of its own and is offered together with the tax rate.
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
        // No value and an empty text count as the same, so a field left empty changes nothing.
        const QString typed = (edit.typed.details.*field.detail).value_or(QString());
        if (typed == (edit.shown.details.*field.detail).value_or(QString()))
            continue;
        if (!field.isOffered(columns))
            refuseLockedField();
        stored.*field.detail = typed;
    }
    return stored;
}

} // namespace

void saveProductEdit(Database &db, const ProductEdit &edit, const ProductColumnsConfig &columns,
                     bool stockLocked) {
    db.transaction([&] {
        const DetailedProduct stored = ProductService::requireProduct(db, edit.id);
        const Product product = edited(stored.product, edit, columns, stockLocked);
        // Only a changed code is looked up, so a product whose old code clashes with another can
        // still be edited otherwise.
        if (product.quickCode != stored.product.quickCode &&
            ProductQuickCode::isTaken(db, edit.typed.draft.quickCode, product.id))
            throw QuickCodeTaken();
        ProductService::updateProduct(db, product);
        ProductService::upsertProductMetadata(db, edited(stored.details, edit, columns));
    });
}

void saveNewProduct(Database &db, const DetailedProduct &made, bool stockLocked) {
    const Product &product = made.product;
    // A low stock limit counts as stock here, as it does in an edit.
    if (stockLocked && (product.stock != 0 || product.lowStockLimit))
        refuseLockedField();
    db.transaction([&] {
        if (ProductQuickCode::isTaken(db, product.quickCode.value_or(QString()), product.id))
            throw QuickCodeTaken();
        ProductService::insertProduct(db, product);
        ProductService::upsertProductMetadata(db, made.details);
    });
}
