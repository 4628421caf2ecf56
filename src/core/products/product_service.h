#pragma once

#include "core/records/product.h"
#include "core/storage/condition.h"
#include "core/storage/paging.h"

struct ProductListStats {
    int all = 0;
    int products = 0;
    int services = 0;
    int lowStock = 0;
    int outOfStock = 0;
    int expired = 0;

    bool operator==(const ProductListStats &) const = default;
};

/// A product with its batch and storage details.
struct DetailedProduct {
    Product product;
    ProductMetadata details;
};

/// The catalogue with its batch and storage details. `moveStock` changes stock by buying and selling.
namespace ProductService {

std::optional<Product> getProductById(Database &db, const QString &id);
/// Refuses when it has been deleted.
DetailedProduct requireProduct(Database &db, const QString &id);
QList<Product> getAllProducts(Database &db);
int getTotalProductCount(Database &db);

/// Tabs "all", "product", "service", "low", "out" and "expired"; ordered by "name", "price" or "stock".
QList<Product> getProductListPage(Database &db, const ListQuery &query);
int getProductListCount(Database &db, const ListQuery &query);
/// Both at once, with the details; a search goes through the catalogue once.
PageOfRows<DetailedProduct> getDetailedPage(Database &db, ListQuery query, const Paging &paging);
ProductListStats getProductListStats(Database &db);

/// What the editor of documents offers while a name or code is typed. `type` is "product", "service" or
/// "both".
QList<Product> getProductsPaginated(Database &db, const QString &search, const QString &type);
QList<Product> getLowStockProducts(Database &db);
QList<Product> getOutOfStockProducts(Database &db);
/// Another spelling in small or capital letters is the same name.
std::optional<Product> findDuplicateByName(Database &db, const QString &name);

void insertProduct(Database &db, const Product &product);
void updateProduct(Database &db, const Product &product);
void updateProductStock(Database &db, const QString &id, int stock);
/// Without a price the product keeps its own.
void updatePurchaseInfo(Database &db, const QString &id, const std::optional<QDateTime> &date,
                        std::optional<double> price);
/// With its details and photo.
void deleteProduct(Database &db, const QString &id);
/// Details and photos stay.
void deleteAllProducts(Database &db);

std::optional<ProductMetadata> getProductMetadata(Database &db, const QString &productId);
QHash<QString, ProductMetadata> getAllProductMetadata(Database &db);
QHash<QString, ProductMetadata> getProductMetadataForIds(Database &db, const QStringList &productIds);
/// Nothing is kept of empty details.
void upsertProductMetadata(Database &db, const ProductMetadata &metadata);
void deleteProductMetadata(Database &db, const QString &productId);

} // namespace ProductService
