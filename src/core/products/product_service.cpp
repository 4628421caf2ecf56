/*
 * Reads, counts and writes products and their details. The tabs and orders are fixed pieces of SQL
 * picked by key; inTab() makes a condition of a tab, and the list pages, their counts and the
 * stock queries build on it, so they agree on what is low or out of stock. A page without a search
 * is picked by the database, one with a search by searchedPage(). Details have a table of their
 * own, and a product may have no row there, so readers must cope with that.
 */
#include "core/products/product_service.h"

#include "core/products/product_photo_service.h"
#include "core/products/product_quick_code.h"
#include "core/records/product_type.h"
#include "core/storage/failure.h"
#include "core/text/app_localizations.h"

#include <set>

namespace {

// searchedPage() recognises the order by name by comparing with this text.
constexpr const char *byName = "name COLLATE NOCASE";

// A product without a limit of its own is low at 1 to 10 in stock. That 10 is written out in the
// SQL below, so a change of the constant has to stop the build until the text follows.
static_assert(Product::usualLowStockLimit == 10, "The tab of low stock says it too.");

/// The placeholder is the current time: what expires today is expired.
constexpr KeyedSql tabs[] = {{ProductType::product, "COALESCE(type, 'product') = 'product'"},
                             {ProductType::service, "COALESCE(type, 'product') = 'service'"},
                             {"low", "(unlimited_stock IS NOT 1 AND COALESCE(stock, 0) > 0 "
                                     "AND COALESCE(stock, 0) <= COALESCE(low_stock_limit, 10))"},
                             {"out", "(unlimited_stock IS NOT 1 AND COALESCE(stock, 0) <= 0)"},
                             {"expired",
                              "id IN (SELECT product_id FROM product_metadata WHERE expiry_date < ? "
                              "AND expiry_date GLOB '[0-9][0-9][0-9][0-9]-[0-9][0-9]-[0-9][0-9]*')"},
                             {"all", "TRUE"}};

// A product without a price or stock sorts as if it had 0.
constexpr KeyedSql orders[] = {
    {"price", "COALESCE(price, 0)"}, {"stock", "COALESCE(stock, 0)"}, {"name", byName}};

// The current time is bound only where the text has a placeholder, as in the expired tab. The GLOB
// there keeps out dates that don't begin like 2025-01-31, since comparing those as text would mean
// nothing.
Condition inTab(const QString &tab) {
    const QString sql = sqlFor(tabs, tab);
    return sql.contains('?') ? Condition(sql, AppDate::toText(AppDate::now())) : Condition(sql);
}

Condition listCondition(const ListQuery &query) {
    Condition condition = inTab(query.tab);
    if (const QString search = query.search.trimmed(); !search.isEmpty())
        condition.addSearch({"name", "alias_name", "hsncode", "quick_code"}, search);
    return condition;
}

QList<Product> readListPage(Database &db, const Condition &condition, const ListQuery &query) {
    const QString order = sqlFor(orders, query.orderBy) + (query.ascending ? " ASC" : " DESC");
    // The id settles ties, so products with the same key keep their order from one page to the
    // next.
    return readPage<Product>(db, condition, order + ", id", query.limit, query.offset);
}

/// Counts and sorts in one pass. With ORDER BY, SQLite would read the products in the order of an index,
/// which is slower, and counting them would need a second pass.
PageOfRows<Product> searchedPage(Database &db, ListQuery query) {
    // The sort key, as a number and a text, and the product's id.
    using Place = std::pair<std::pair<double, QString>, QString>;
    // Only the key follows the direction; ties go by ascending id, as in readListPage().
    const auto isBefore = [ascending = query.ascending](const Place &one, const Place &other) {
        return one.first == other.first ? one.second < other.second : (one.first < other.first) == ascending;
    };
    const QString order = sqlFor(orders, query.orderBy);
    // Each order gives two columns, so that the id is the third. For the name the first is 0 or 1,
    // which puts missing names first when ascending, as SQLite does; for the others the second is
    // the same in all rows.
    const QString key = order == byName ? "name IS NOT NULL, LOWER(name)" : order + ", NULL";
    const Condition condition = listCondition(query);
    Query rows =
        db.query("SELECT " + key + ", id FROM products WHERE " + condition.text(), condition.values());
    std::set<Place, decltype(isBefore)> first(isBefore);
    // With an offset of 20 and a limit of 10, the best 30 places are kept. It has to be at least
    // 1, since the loop looks at the last place kept.
    const int wanted = query.offset + query.limit;
    int total = 0;
    while (rows.next()) {
        // The id is read only when it is needed. Without it the product sorts before others with the same
        // key.
        Place place{{rows.get<double>(0), rows.get<QString>(1)}, {}};
        // The count comes first, so a skipped match is counted too. A row is skipped only if its
        // key sorts after the last one kept; at a tie the id has to decide.
        if (++total > wanted && !isBefore(place, *first.rbegin()))
            continue;
        place.second = rows.get<QString>(2);
        first.insert(std::move(place));
        // Drops the last place, which may be the one just added.
        if (std::ssize(first) > wanted)
            first.erase(std::prev(first.end()));
    }
    QStringList ids;
    for (const Place &place : first)
        ids.append(place.second);
    // Of those 30, mid(20) leaves the last ten. The offset becomes 0 because readListPage() then
    // looks among the rows of this page only.
    const Condition onPage = Condition("TRUE").addIn("id", ids.mid(std::exchange(query.offset, 0)));
    return {readListPage(db, onPage, query), total};
}

// Rows come in the order of rowid, so of two for one product the later would win.
QHash<QString, ProductMetadata> readMetadata(Database &db, const Condition &condition) {
    QHash<QString, ProductMetadata> metadata;
    for (const ProductMetadata &one : readPage<ProductMetadata>(db, condition, "rowid"))
        metadata.insert(one.productId, one);
    return metadata;
}

} // namespace

namespace ProductService {

std::optional<Product> getProductById(Database &db, const QString &id) {
    return readRecord<Product>(db.query("SELECT * FROM products WHERE id = ?", id));
}

DetailedProduct requireProduct(Database &db, const QString &id) {
    const std::optional<Product> product = getProductById(db, id);
    if (!product)
        throw Refusal(AppLocalizations::of().refusalProductDeleted());
    // Without a row of details the result still carries the id, so it can be changed and handed to
    // upsertProductMetadata().
    return {*product, getProductMetadata(db, id).value_or(ProductMetadata{.productId = id})};
}

QList<Product> getAllProducts(Database &db) {
    return readPage<Product>(db, Condition("TRUE"), "rowid");
}

int getTotalProductCount(Database &db) {
    return countRows<Product>(db, Condition("TRUE"));
}

QList<Product> getProductListPage(Database &db, const ListQuery &query) {
    return readListPage(db, listCondition(query), query);
}

int getProductListCount(Database &db, const ListQuery &query) {
    return countRows<Product>(db, listCondition(query));
}

PageOfRows<DetailedProduct> getDetailedPage(Database &db, ListQuery query, const Paging &paging) {
    query.limit = paging.pageSize;
    query.offset = paging.offset();
    // A blank search counts as none and takes two queries, one for the rows and one for the total.
    const auto [products, total] =
        query.search.trimmed().isEmpty()
            ? PageOfRows<Product>{getProductListPage(db, query), getProductListCount(db, query)}
            : searchedPage(db, query);
    QStringList ids;
    for (const Product &product : products)
        ids.append(product.id);
    const QHash<QString, ProductMetadata> details = getProductMetadataForIds(db, ids);
    PageOfRows<DetailedProduct> page{.total = total};
    // value() gives default details for a product that has no row of them.
    for (const Product &product : products)
        page.rows.append({product, details.value(product.id)});
    return page;
}

// Counts all tabs in a single query on products. The values are gathered tab by tab, in the order
// in which their placeholders stand in the text.
ProductListStats getProductListStats(Database &db) {
    QStringList counts;
    SqlValues values;
    // This order must match the members of ProductListStats, which are filled by position below.
    for (const char *tab : {"all", ProductType::product, ProductType::service, "low", "out", "expired"}) {
        const Condition condition = inTab(tab);
        counts.append("COUNT(*) FILTER (WHERE " + condition.text() + ")");
        values += condition.values();
    }
    const Query row = [&] {
        Query rows = db.query("SELECT " + counts.join(", ") + " FROM products", values);
        // A query of counts alone gives exactly one row, even without products, so the result of
        // next() isn't looked at.
        rows.next();
        return rows;
    }();
    return {row.get<int>(0), row.get<int>(1), row.get<int>(2),
            row.get<int>(3), row.get<int>(4), row.get<int>(5)};
}

// Gives at most 30 products, the best match first and equal matches by name.
QList<Product> getProductsPaginated(Database &db, const QString &search, const QString &type) {
    // A blank is a search too, which finds everything.
    ProductQuickCode::Match match{Condition("TRUE"), "NULL", {}};
    // Without a search, the rank NULL is the same for all products and the name alone sorts them.
    if (!search.isEmpty())
        match = ProductQuickCode::match(search);
    if (type != "both")
        match.filter.add("type = ?", type);
    return readRecords<Product>(db.query(QString("SELECT * FROM products WHERE %1 ORDER BY %2, %3 LIMIT 30")
                                             .arg(match.filter.text(), match.rank, byName),
                                         match.filter.values(), match.rankValues));
}

QList<Product> getLowStockProducts(Database &db) {
    return readPage<Product>(db, inTab("low"), byName);
}

QList<Product> getOutOfStockProducts(Database &db) {
    return readPage<Product>(db, inTab("out"), byName);
}

// Upper and lower case count as the same, by SQLite's lower(), which by default knows ASCII
// letters only. Blanks around the given name are dropped, those around a stored name aren't. A
// blank name has no duplicate.
std::optional<Product> findDuplicateByName(Database &db, const QString &name) {
    const QString trimmed = name.trimmed();
    if (trimmed.isEmpty())
        return std::nullopt;
    return readRecord<Product>(
        db.query("SELECT * FROM products WHERE lower(name) = lower(?) LIMIT 1", trimmed));
}

void insertProduct(Database &db, const Product &product) {
    insertRecord(db, product);
}

void updateProduct(Database &db, const Product &product) {
    updateRecord(db, product);
}

// Sets the stock itself, not a difference, and leaves the other columns alone.
void updateProductStock(Database &db, const QString &id, int stock) {
    db.run("UPDATE products SET stock = ? WHERE id = ?", stock, id);
}

// A missing price keeps the stored one, but a missing date clears the stored one.
void updatePurchaseInfo(Database &db, const QString &id, const std::optional<QDateTime> &date,
                        std::optional<double> price) {
    db.run("UPDATE products SET purchase_price = COALESCE(?, purchase_price), last_purchase_date = ? WHERE "
           "id = ?",
           price, date, id);
}

void deleteProduct(Database &db, const QString &id) {
    db.transaction([&] {
        db.run("DELETE FROM products WHERE id = ?", id);
        deleteProductMetadata(db, id);
        // Going through the photo service also forgets the remembered photo and raises the
        // revision, which a bare DELETE wouldn't do.
        ProductPhotoService::remove(db, id);
    });
}

void deleteAllProducts(Database &db) {
    db.run("DELETE FROM products");
}

std::optional<ProductMetadata> getProductMetadata(Database &db, const QString &productId) {
    return readRecord<ProductMetadata>(
        db.query("SELECT * FROM product_metadata WHERE product_id = ?", productId));
}

QHash<QString, ProductMetadata> getAllProductMetadata(Database &db) {
    return readMetadata(db, Condition("TRUE"));
}

QHash<QString, ProductMetadata> getProductMetadataForIds(Database &db, const QStringList &productIds) {
    return readMetadata(db, Condition("TRUE").addIn("product_id", productIds));
}

// Replaces the whole row: the old one goes first, and a new one comes only if there is something
// in it. saveProductEdit() calls this within its own transaction, so Database::transaction() must
// be able to nest.
void upsertProductMetadata(Database &db, const ProductMetadata &metadata) {
    db.transaction([&] {
        deleteProductMetadata(db, metadata.productId);
        if (!metadata.isEmpty())
            insertRecord(db, metadata);
    });
}

void deleteProductMetadata(Database &db, const QString &productId) {
    db.run("DELETE FROM product_metadata WHERE product_id = ?", productId);
}

} // namespace ProductService
