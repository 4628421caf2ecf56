#include "core/exchange/product_csv.h"

#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/products/product_quick_code.h"
#include "core/products/product_service.h"
#include "core/records/new_id.h"
#include "core/records/product_fields.h"
#include "core/storage/failure.h"
#include "core/storage/text_bytes.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"
#include "core/text/optional_text.h"

#include <QRegularExpression>

namespace ProductCsv {

namespace {

using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;

constexpr int mostRows = 500;
constexpr char purchasePriceHeader[] = "purchase_price";

struct Column {
    QString header;
    Message help;
    std::function<QString(const Row &)> write;
    std::function<void(Row &, const QString &cell)> read;
};

std::optional<int> count(const QString &cell) {
    const qint64 number = Numbers::parseWhole(cell).value_or(-1);
    return number >= 0 && number <= INT_MAX ? std::optional(int(number)) : std::nullopt;
}

/// None beyond what can be counted to the paisa.
std::optional<double> money(const QString &cell) {
    constexpr double largest = 1e13;
    const double number = Numbers::parse(cell).value_or(-1);
    return number >= 0 && number < largest ? std::optional(number) : std::nullopt;
}

/// Spreadsheets save dates as their user reads them. Any other text stays as it is.
void storeDatesAsKeys(ProductMetadata &details, DateFormatOption format) {
    for (const ProductField &field : ProductFields::details()) {
        std::optional<QString> &text = details.*field.detail;
        if (field.entry != ProductField::Entry::Date || !text)
            continue;
        QString pattern = toStoredText(format).replace("dd", "d");
        if (!pattern.contains("MMM"))
            pattern.replace("MM", "M");
        if (const QDate day = QDate::fromString(*text, pattern); day.isValid())
            text = AppDate::dateKey(day);
    }
}

/// `read` makes the member's value of a cell.
template <class T, class Read>
Column column(const char *header, Message help, T Product::*member, Read read) {
    const auto write = [member](const Row &row) {
        const T &value = row.product.*member;
        if constexpr (requires { value.has_value(); })
            return value ? CsvCell(*value).text : QString();
        else
            return CsvCell(value).text;
    };
    return {header, help, write, [=](Row &row, const QString &cell) { row.product.*member = read(cell); }};
}

void addDetails(QList<Column> &columns) {
    constexpr Message helps[] = {&Texts::productMgmtCsvDescStorageLocation<>,
                                 &Texts::productMgmtCsvDescContainerNumber<>,
                                 &Texts::productMgmtCsvDescBatchNumber<>,
                                 &Texts::productMgmtCsvDescExpiryDate<>,
                                 &Texts::productMgmtCsvDescManufactureDate<>,
                                 &Texts::productMgmtCsvDescManufactureName<>,
                                 &Texts::productMgmtCsvDescSupplierName<>,
                                 &Texts::productMgmtCsvDescSkuCode<>,
                                 &Texts::productMgmtCsvDescNotes<>};
    const Message *help = helps;
    for (const ProductField &field : ProductFields::details())
        columns.append(
            {QString(field.key).replace(QRegularExpression("([A-Z])"), "_\\1").toLower(), *help++,
             [&field](const Row &row) { return (row.details.*field.detail).value_or(QString()); },
             [&field](Row &row, const QString &cell) { row.details.*field.detail = unlessBlank(cell); }});
}

QList<Column> allColumns() {
    const auto text = [](const QString &cell) { return cell; };
    const auto amount = [](const QString &cell) { return money(cell).value_or(0); };
    const auto flag = [](const QString &cell) { return cell == "1" || cell.toLower() == "true"; };
    QList<Column> all{
        column("name", &Texts::productMgmtCsvDescName<>, &Product::name, text),
        column("hsn_code", &Texts::productMgmtCsvDescHsnCode<>, &Product::hsncode, text),
        column("description", &Texts::productMgmtCsvDescDescription<>, &Product::description, text),
        column("price", &Texts::productMgmtCsvDescPrice<>, &Product::price, amount),
        column("tax_rate", &Texts::productMgmtCsvDescTaxRate<>, &Product::taxRate,
               [](const QString &cell) { return std::min(100, count(cell).value_or(0)); }),
        column("stock", &Texts::productMgmtCsvDescStock<>, &Product::stock,
               [](const QString &cell) { return count(cell).value_or(0); }),
        column("type", &Texts::productMgmtCsvDescType<>, &Product::type,
               [](const QString &cell) { return cell == "service" ? "service" : "product"; }),
        column("default_discount", &Texts::productMgmtCsvDescDefaultDiscount<>, &Product::defaultDiscount,
               amount),
        column(purchasePriceHeader, &Texts::productMgmtCsvDescPurchasePrice<>, &Product::purchasePrice,
               amount),
        column("alias_name", &Texts::productMgmtCsvDescAliasName<>, &Product::aliasName, unlessBlank),
        column("quick_code", &Texts::productMgmtCsvDescQuickCode<>, &Product::quickCode,
               [](const QString &cell) {
                   return ProductQuickCode::formatIssue(cell) ? std::nullopt : unlessBlank(cell.toUpper());
               }),
        column("unit", &Texts::productMgmtCsvDescUnit<>, &Product::unit, text),
        column("unlimited_stock", &Texts::productMgmtCsvDescUnlimitedStock<>, &Product::unlimitedStock, flag),
        column("price_includes_tax", &Texts::productMgmtCsvDescPriceIncludesTax<>, &Product::priceIncludesTax,
               flag),
        column("low_stock_limit", &Texts::productMgmtCsvDescLowStockLimit<>, &Product::lowStockLimit, count)};
    addDetails(all);
    return all;
}

const QList<Column> &columns() {
    static const QList<Column> all = allColumns();
    return all;
}

struct Rights {
    bool hidesPurchasePrice;
    bool locksStock;
};

Rights rightsOf(Database &db, const QString &userId) {
    const bool admin = UserService::isAdmin(db, userId);
    const ProductColumnsConfig config = SettingsService::getSetting(db, SettingKey::productColumnsConfig);
    return {config.areCostsHidden(admin), config.isStockLocked(admin)};
}

Rights rightsToImport(Database &db, const QString &userId) {
    const Rights rights = rightsOf(db, userId);
    if (rights.locksStock)
        throw Refusal(AppLocalizations::of().refusalStockAdminsOnly());
    return rights;
}

/// As SQLite compares names: only A to Z have small letters.
QString nameKey(QString name) {
    name = std::move(name).trimmed();
    for (QChar &character : name)
        if (character >= 'A' && character <= 'Z')
            character = QChar(character.unicode() + ('a' - 'A'));
    return name;
}

/// Made of the visible ASCII characters alone, so names with one `nameKey` have one sketch. It sorts out most
/// of a catalogue before any name is decoded.
quint32 sketchOf(std::string_view name) {
    constexpr uchar smallLetter = 'a' - 'A';
    quint32 sketch = 0;
    for (const uchar byte : name)
        if (byte > ' ' && byte <= '~')
            sketch = 31 * sketch + (byte | smallLetter);
    return sketch;
}

/// The ids of the stored products that the rows name, by `nameKey`, in the order of the export.
QHash<QString, QStringList> namedProducts(Database &db, const QList<Row> &rows) {
    QSet<QString> sought;
    QSet<quint32> sketches;
    for (const Row &row : rows) {
        sought.insert(nameKey(row.product.name));
        sketches.insert(sketchOf(row.product.name.toStdString()));
    }
    QHash<QString, QStringList> found;
    for (Query names = db.query("SELECT name, id FROM products ORDER BY rowid"); names.next();) {
        const auto name = names.get<std::string_view>(0);
        if (!sketches.contains(sketchOf(name)))
            continue;
        if (const QString key = nameKey(textOf(name)); sought.contains(key))
            found[key].append(names.get<QString>(1));
    }
    return found;
}

/// The ids of the stored products that have one of the rows' codes, by the code in capitals.
QHash<QString, QString> codeOwners(Database &db, const QList<Row> &rows) {
    QStringList codes;
    for (const Row &row : rows)
        if (row.product.quickCode)
            codes.append(*row.product.quickCode);
    QHash<QString, QString> owners;
    if (codes.isEmpty())
        return owners;
    for (const Product &product : readPage<Product>(
             db, Condition("quick_code IS NOT NULL").addIn("quick_code COLLATE NOCASE", codes), "rowid"))
        owners.insert(product.quickCode->toUpper(), product.id);
    return owners;
}

struct ValidRows {
    QList<Row> rows;
    /// For each, how many rows above it have its name, skipped ones too.
    QList<int> namesakesAbove;
};

ValidRows validRows(const CsvTable &table, QStringList &errors) {
    const Texts &texts = Texts::of();
    QList<int> places;
    for (const Column &column : columns())
        places.append(table.columnOf(column.header));
    ValidRows valid;
    QHash<QString, int> met;
    for (int index = 0; index < table.rowCount(); ++index) {
        Row row;
        for (int column = 0; column < places.size(); ++column)
            columns()[column].read(row, table.cell(index, places[column]));
        const QString price = table.cell(index, "price");
        const int namesakes = met[nameKey(row.product.name)]++;
        if (row.product.name.isEmpty()) {
            errors.append(texts.customerMgmtRowMissingNameMessage(CsvTable::lineOf(index)));
        } else if (!money(price)) {
            errors.append(
                texts.productMgmtRowInvalidPriceMessage(CsvTable::lineOf(index), CsvTable::shortened(price)));
        } else {
            valid.rows.append(row);
            valid.namesakesAbove.append(namesakes);
        }
    }
    return valid;
}

void insert(Database &db, Row row, const Rights &rights) {
    if (rights.hidesPurchasePrice)
        row.product.purchasePrice = 0;
    ProductService::insertProduct(db, row.product);
    if (!row.details.isEmpty())
        ProductService::upsertProductMetadata(db, row.details);
}

void overwrite(Database &db, Row row, const Rights &rights) {
    const std::optional<Product> stored = ProductService::getProductById(db, row.product.id);
    if (!stored)
        throw Refusal(AppLocalizations::of().refusalDeleted('"' + row.product.name + '"'));
    if (rights.hidesPurchasePrice)
        row.product.purchasePrice = stored->purchasePrice;
    if (!row.product.quickCode)
        row.product.quickCode = stored->quickCode;
    if (!row.product.lowStockLimit)
        row.product.lowStockLimit = stored->lowStockLimit;
    ProductService::updateProduct(db, row.product);
    ProductService::upsertProductMetadata(db, row.details);
}

/// A row whose code belongs to another product, or to an earlier row, loses it.
void dropTakenCodes(Database &db, QList<Row> &rows) {
    QHash<QString, QString> owners = codeOwners(db, rows);
    for (Row &row : rows) {
        std::optional<QString> &code = row.product.quickCode;
        if (code && owners.value(*code, row.product.id) != row.product.id)
            code.reset();
        if (code)
            owners.insert(*code, row.product.id);
    }
}

} // namespace

Catalogue read(Database &db, const QString &userId) {
    Catalogue catalogue{.hidesPurchasePrice = rightsOf(db, userId).hidesPurchasePrice};
    const QHash<QString, ProductMetadata> details = ProductService::getAllProductMetadata(db);
    for (const Product &product : ProductService::getAllProducts(db))
        catalogue.rows.append({product, details.value(product.id)});
    return catalogue;
}

QByteArray file(const Catalogue &catalogue) {
    QList<QList<CsvCell>> lines(catalogue.rows.size() + 1);
    for (const Column &column : columns()) {
        const bool hidden = catalogue.hidesPurchasePrice && column.header == purchasePriceHeader;
        lines[0].append(column.header);
        for (qsizetype row = 0; row < catalogue.rows.size(); ++row)
            lines[row + 1].append(hidden ? QString() : column.write(catalogue.rows[row]));
    }
    return csvFile(buildQuotedCsv(lines));
}

QByteArray sampleFile() {
    const QHash<QString, QStringList> values{
        {"name", {"Wireless Mouse", "USB Hub", "Annual Support"}},
        {"hsn_code", {"84716010", "84734000", "998314"}},
        {"description", {"Ergonomic wireless mouse", "4-port USB 3.0 hub", "Annual technical support plan"}},
        {"price", {"599.00", "299.00", "4999.00"}},
        {"tax_rate", {"18", "18", "18"}},
        {"stock", {"50", "100", "0"}},
        {"type", {"product", "product", "service"}},
        {"default_discount", {"5.00", "0", "10.00"}},
        {purchasePriceHeader, {"400.00", "180.00", "0"}},
        {"unit", {"pcs", "pcs", "unit"}},
        {"unlimited_stock", {"0", "0", "1"}},
        {"price_includes_tax", {"0", "0", "1"}},
        {"low_stock_limit", {"10", "5"}},
        {"storage_location", {"Rack A1"}},
        {"container_number", {"", "CNT-1023"}}};
    QList<QList<CsvCell>> lines(4);
    for (const Column &column : columns()) {
        if (column.header == "quick_code")
            continue;
        lines[0].append(column.header);
        for (int row = 1; row < lines.size(); ++row)
            lines[row].append(values.value(column.header).value(row - 1));
    }
    return csvFile(buildQuotedCsv(lines)) + '\n';
}

CsvFormat format() {
    const Texts &texts = Texts::of();
    const QHash<QString, QString> missing{{"name", texts.customerMgmtCsvMissingNameColumnMessage()},
                                          {"price", texts.productMgmtCsvMissingPriceColumnMessage()}};
    CsvFormat all{.mostRows = mostRows};
    for (const Column &column : columns())
        all.columns.append({column.header, (texts.*column.help)(), missing.value(column.header)});
    return all;
}

ImportPlan check(Database &db, const CsvTable &table, const QString &userId) {
    rightsToImport(db, userId);
    ImportPlan plan;
    auto [rows, namesakesAbove] = validRows(table, plan.errors);
    const QHash<QString, QStringList> stored = namedProducts(db, rows);
    const DateFormatOption dateFormat = SettingsService::getSetting(db, SettingKey::dateFormat);
    const QString symbol = SettingsService::getCurrency(db).symbol;
    const AmountSeparator separator = SettingsService::getSetting(db, SettingKey::amountSeparator);

    QSet<QString> known;
    for (Row &row : rows) {
        Product &product = row.product;
        // The second row of a name means the second product of that name; without one, the first again.
        const QStringList ids = stored.value(nameKey(product.name));
        const int place = namesakesAbove.takeFirst();
        row.details.productId = product.id = ids.isEmpty() ? newId() : ids.value(place, ids.first());
        storeDatesAsKeys(row.details, dateFormat);
        if (ids.isEmpty())
            continue;
        known.insert(product.id);
        plan.duplicates.append(
            {product.name, AmountFormat::withSymbol(symbol, product.price, SymbolGap::None, separator) +
                               " · HSN/SAC: " + unlessBlank(product.hsncode).value_or("—")});
    }
    plan.newCount = int(rows.size() - plan.duplicates.size());
    plan.write = [rows = rows, known, userId](Database &file, QList<bool> chosen) {
        const Rights rights = rightsToImport(file, userId);
        QList<Row> wanted;
        for (const Row &row : rows)
            if (!known.contains(row.product.id) || chosen.takeFirst())
                wanted.append(row);
        const QHash<QString, QStringList> storedNow = namedProducts(file, wanted);
        for (const Row &row : wanted)
            if (!known.contains(row.product.id) && storedNow.contains(nameKey(row.product.name)))
                ImportPlan::refuseAsStoredMeanwhile(row.product.name);
        dropTakenCodes(file, wanted);
        for (const Row &row : wanted)
            (known.contains(row.product.id) ? overwrite : insert)(file, row, rights);
    };
    return plan;
}

} // namespace ProductCsv
