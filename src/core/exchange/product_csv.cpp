/*
 * Exports products with their details as CSV and imports them back, with a preview in between. One
 * list of columns drives both ways: each knows its header, how to write a cell and how to read one
 * into a Row. check() pairs the file's rows with stored products, tries to read them and returns a
 * plan. The plan's write function, run later with the choices made, pairs and reads again, because
 * the database may have changed, and refuses where the preview no longer holds. Rows are read over
 * the stored product, so columns that the file lacks keep their values.
 */
#include "core/exchange/product_csv.h"

#include "core/accounts/user_service.h"
#include "core/company/settings_service.h"
#include "core/products/product_quick_code.h"
#include "core/products/product_service.h"
#include "core/records/new_id.h"
#include "core/records/product_fields.h"
#include "core/records/product_type.h"
#include "core/storage/failure.h"
#include "core/storage/text_bytes.h"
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

// Both functions work on a whole Row, so that columns of the product and of its details can share
// one list.
struct Column {
    QString header;
    Message help;
    std::function<QString(const Row &)> write;
    std::function<CellFault(Row &, const QString &cell)> read;
    /// In the file that is read.
    int place = -1;
};

CellFault readAmount(const QString &cell, double &value) {
    return CellReader::number(cell, value, TypedNumbers::largest);
}

// Unlike readAmount it takes no empty cell, and it turns each fault into Price.
CellFault readPrice(const QString &cell, double &value) {
    return cell.isEmpty() || readAmount(cell, value) != CellFault::None ? CellFault::Price : CellFault::None;
}

CellFault readType(const QString &cell, QString &value) {
    // An empty cell keeps the type that the row already has, so a stored service stays one.
    if (cell.isEmpty())
        return CellFault::None;
    const QString type = cell.toLower();
    if (type != ProductType::product && type != ProductType::service)
        return CellFault::Value;
    value = type;
    return CellFault::None;
}

CellFault readAlias(const QString &cell, std::optional<QString> &value) {
    // Reads into a local text, so that a faulty cell leaves the alias as it was.
    QString text;
    const CellFault fault = CellReader::text(cell, text);
    if (fault == CellFault::None)
        value = unlessBlank(text);
    return fault;
}

/// Without a valid code a product keeps its own.
CellFault readQuickCode(const QString &cell, std::optional<QString> &value) {
    // A malformed code is skipped without a fault, so it doesn't keep the rest of the row from
    // being imported. Capitals make codes comparable, as codeOwners files them the same way.
    if (!cell.isEmpty() && !ProductQuickCode::formatIssue(cell))
        value = cell.toUpper();
    return CellFault::None;
}

CellFault readLimit(const QString &cell, std::optional<int> &value) {
    if (cell.isEmpty())
        return CellFault::None;
    // The reader needs a plain int, so it works on a copy. The limit is set only once the number
    // has been read; a faulty cell doesn't give 0 to a product without a limit.
    int limit = value.value_or(0);
    const CellFault fault = CellReader::number(cell, limit, INT_MAX);
    if (fault == CellFault::None)
        value = limit;
    return fault;
}

// Makes a column for a member of Product, with the cell's form chosen by the member's type. T is
// also deduced from the function pointer, so a lambda passed here needs the + in front that turns
// it into one; deduction wouldn't convert it.
template <class T>
Column column(const char *header, Message help, T Product::*member, CellFault (*read)(const QString &, T &)) {
    const auto write = [member](const Row &row) {
        const T &value = row.product.*member;
        // Optionals come first, since an empty one has no value to write and must give an empty
        // cell.
        if constexpr (requires { value.has_value(); })
            return value ? CsvCell(*value).text : QString();
        else if constexpr (std::same_as<T, double>)
            // The file may be opened where 3.333 means thousands.
            return TypedNumbers::write(value, TypedNumbers::DecimalSign::Comma);
        else
            return CsvCell(value).text;
    };
    return {header, help, write,
            [=](Row &row, const QString &cell) { return read(cell, row.product.*member); }};
}

void addDetails(QList<Column> &columns, DateFormatOption dateFormat) {
    constexpr Message helps[] = {&Texts::productMgmtCsvDescStorageLocation<>,
                                 &Texts::productMgmtCsvDescContainerNumber<>,
                                 &Texts::productMgmtCsvDescBatchNumber<>,
                                 &Texts::productMgmtCsvDescExpiryDate<>,
                                 &Texts::productMgmtCsvDescManufactureDate<>,
                                 &Texts::productMgmtCsvDescManufactureName<>,
                                 &Texts::productMgmtCsvDescSupplierName<>,
                                 &Texts::productMgmtCsvDescSkuCode<>,
                                 &Texts::productMgmtCsvDescNotes<>};
    // Pairs the texts with the fields by position: there have to be at least as many as details()
    // has fields, in the same order, or the pointer runs past the array.
    const Message *help = helps;
    // A key such as storageLocation becomes the header storage_location. The lambdas hold the
    // field by reference, so the fields must live as long as the columns.
    for (const ProductField &field : ProductFields::details())
        columns.append({QString(field.key).replace(QRegularExpression("([A-Z])"), "_\\1").toLower(), *help++,
                        [&field](const Row &row) { return (row.details.*field.detail).value_or(QString()); },
                        [&field, dateFormat](Row &row, const QString &cell) {
                            QString text;
                            const CellFault fault = field.entry == ProductField::Entry::Date
                                                        ? CellReader::date(cell, text, dateFormat)
                                                        : CellReader::text(cell, text);
                            if (fault == CellFault::None)
                                row.details.*field.detail = unlessBlank(text);
                            return fault;
                        }});
}

/// `dateFormat` is how the company writes dates, which only matters to who reads a file.
QList<Column> columns(DateFormatOption dateFormat = {}) {
    using Kind = TypedNumbers::Kind;
    QList<Column> all{
        column("name", &Texts::productMgmtCsvDescName<>, &Product::name, CellReader::text),
        column("hsn_code", &Texts::productMgmtCsvDescHsnCode<>, &Product::hsncode, CellReader::text),
        column("description", &Texts::productMgmtCsvDescDescription<>, &Product::description,
               CellReader::text),
        column("price", &Texts::productMgmtCsvDescPrice<>, &Product::price, readPrice),
        column(
            "tax_rate", &Texts::productMgmtCsvDescTaxRate<>, &Product::taxRate,
            +[](const QString &cell, int &rate) { return CellReader::number(cell, rate, 100, Kind::Rate); }),
        column(
            "stock", &Texts::productMgmtCsvDescStock<>, &Product::stock,
            +[](const QString &cell, int &stock) { return CellReader::number(cell, stock, INT_MAX); }),
        column("type", &Texts::productMgmtCsvDescType<>, &Product::type, readType),
        column("default_discount", &Texts::productMgmtCsvDescDefaultDiscount<>, &Product::defaultDiscount,
               readAmount),
        column(purchasePriceHeader, &Texts::productMgmtCsvDescPurchasePrice<>, &Product::purchasePrice,
               readAmount),
        column("alias_name", &Texts::productMgmtCsvDescAliasName<>, &Product::aliasName, readAlias),
        column("quick_code", &Texts::productMgmtCsvDescQuickCode<>, &Product::quickCode, readQuickCode),
        column("unit", &Texts::productMgmtCsvDescUnit<>, &Product::unit, CellReader::text),
        column("unlimited_stock", &Texts::productMgmtCsvDescUnlimitedStock<>, &Product::unlimitedStock,
               CellReader::flag),
        column("price_includes_tax", &Texts::productMgmtCsvDescPriceIncludesTax<>, &Product::priceIncludesTax,
               CellReader::flag),
        column("low_stock_limit", &Texts::productMgmtCsvDescLowStockLimit<>, &Product::lowStockLimit,
               readLimit)};
    addDetails(all, dateFormat);
    return all;
}

/// Those that a row of the file changes: without the purchase price for who doesn't see it.
QList<Column> columnsIn(const CsvTable &table, Database &db, bool hidesPurchasePrice) {
    QList<Column> all = columns(SettingsService::getSetting(db, SettingKey::dateFormat));
    // Taken out here, the price is neither read nor compared in likeness(), and a stored one stays
    // as it is.
    if (hidesPurchasePrice)
        all.removeIf([](const Column &column) { return column.header == purchasePriceHeader; });
    for (Column &column : all)
        column.place = table.columnOf(column.header);
    // A column that the file lacks goes as well, or its place of -1 would be used to look up
    // cells.
    all.removeIf([](const Column &column) { return column.place < 0; });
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
    // Refuses the whole import, even if the file has no stock column.
    if (rights.locksStock)
        throw Refusal(AppLocalizations::of().refusalStockAdminsOnly());
    return rights;
}

/// As SQLite compares names: only A to Z have small letters. But 0071 is 71, as in a spreadsheet.
QString nameKey(QString name) {
    name = CsvTable::cleaned(name);
    for (QChar &character : name)
        if (character >= 'A' && character <= 'Z')
            character = QChar(character.unicode() + ('a' - 'A'));
    // A double holds whole numbers exactly up to about 9e15. Longer strings of digits could become
    // equal when parsed, so they stay text.
    constexpr double mostExact = 1e15;
    // A name with a letter is never taken for a number, so 1e3 isn't 1000.
    const bool hasLetters = std::ranges::any_of(name, [](QChar sign) { return sign.isLetter(); });
    const std::optional<double> number = hasLetters ? std::nullopt : Numbers::parse(name);
    return number && *number < mostExact ? Numbers::toText(*number) : name;
}

/// A quick hash of a name. Names with the same `nameKey` have the same hash, since only visible ASCII
/// characters from 1 on count: no zeros, no points, and not the apostrophe that protects from formulas. With
/// it most names needn't be decoded.
quint32 sketchOf(std::string_view name) {
    constexpr uchar smallLetter = 'a' - 'A';
    quint32 sketch = 0;
    // Setting the bit 32 makes A (65) and a (97) both 97. It also merges a few signs, such as [
    // and {, which costs no more than a needless comparison, as namedProducts then checks the real
    // key.
    for (const uchar byte : name)
        if (byte > '0' && byte <= '~')
            sketch = 31 * sketch + (byte | smallLetter);
    return sketch;
}

/// The ids of the stored products that the rows name, by `nameKey`, in the order of the export.
QHash<QString, QStringList> namedProducts(Database &db, const CsvTable &table) {
    QSet<QString> sought;
    QSet<quint32> sketches;
    for (int row = 0; row < table.rowCount(); ++row) {
        const QString name = table.cell(row, "name");
        sought.insert(nameKey(name));
        sketches.insert(sketchOf(name.toStdString()));
    }
    QHash<QString, QStringList> found;
    for (Query names = db.query("SELECT name, id FROM products ORDER BY rowid"); names.next();) {
        const auto name = names.get<std::string_view>(0);
        // A sketch that isn't sought rules the name out. One that is sought may be a coincidence,
        // so the full key decides below.
        if (!sketches.contains(sketchOf(name)))
            continue;
        if (const QString key = nameKey(textOf(name)); sought.contains(key))
            found[key].append(names.get<QString>(1));
    }
    return found;
}

/// The ids of the stored products that have one of the rows' codes, by the code in capitals.
QHash<QString, QString> codeOwners(Database &db, const CsvTable &table) {
    QStringList codes;
    for (int row = 0; row < table.rowCount(); ++row)
        if (const QString code = table.cell(row, "quick_code"); !code.isEmpty())
            codes.append(code);
    QHash<QString, QString> owners;
    // Codes that no row mentions aren't needed: a product then merely keeps its own.
    if (codes.isEmpty())
        return owners;
    for (const Product &product : readPage<Product>(
             db, Condition("quick_code IS NOT NULL").addIn("quick_code COLLATE NOCASE", codes), "rowid"))
        owners.insert(product.quickCode->toUpper(), product.id);
    return owners;
}

/// Empty for a product that isn't stored.
Row storedRow(Database &db, const QString &id) {
    const std::optional<Product> product =
        id.isEmpty() ? std::nullopt : ProductService::getProductById(db, id);
    if (!product)
        return {};
    // A product without stored details gets empty ones that already carry its id.
    return {*product, ProductService::getProductMetadata(db, id).value_or(ProductMetadata{.productId = id})};
}

/// How much of a stored product the row repeats. Its quick code says more than all other cells, and the
/// price, which is what people change, a little less than any.
qsizetype likeness(const CsvTable &table, int row, const QList<Column> &columns, const Row &stored) {
    qsizetype sum = 0;
    for (const Column &column : columns) {
        // A repeated code outweighs the rest: with 10 columns it counts 20, while the other nine
        // reach at most 8 times 2 plus 1, which is 17. matchesOf relies on this to recognize it by
        // the sum.
        const bool isCode = column.header == "quick_code";
        const QString cell = table.cell(row, column.place);
        if (CsvTable::repeats(isCode ? cell.toUpper() : cell, column.write(stored)))
            sum += isCode ? 2 * columns.size() : column.header == "price" ? 1 : 2;
    }
    return sum;
}

/// For each row the id of the stored product that it overwrites, if there is one. Of several with its name
/// that is the one it is most like, or else the next one in their order.
QStringList matchesOf(Database &db, const CsvTable &table, const QList<Column> &columns) {
    struct Pair {
        int row;
        QString id;
        qsizetype likeness;
    };
    QHash<QString, QList<int>> rowsNamed;
    for (int row = 0; row < table.rowCount(); ++row)
        rowsNamed[nameKey(table.cell(row, "name"))].append(row);
    const QHash<QString, QStringList> stored = namedProducts(db, table);
    QList<Pair> pairs;
    for (const auto &[name, ids] : stored.asKeyValueRange())
        for (const QString &id : ids) {
            // A lone row and a lone product belong together whatever their cells say, so the
            // product needn't be loaded for a comparison.
            const bool isAlone = ids.size() == 1 && rowsNamed[name].size() == 1;
            const Row product = isAlone ? Row() : storedRow(db, id);
            for (const int row : rowsNamed[name])
                pairs.append({row, id, isAlone ? 0 : likeness(table, row, columns, product)});
        }
    // Best pairs first, and stable, so that equals keep the order of the products. If two rows
    // both score 9 with product B and 5 with A, the first row gets B and the second, finding B
    // taken, gets A.
    std::ranges::stable_sort(pairs, std::greater(), &Pair::likeness);
    // A row too many means one of them again, unless it brings a quick code of its own.
    const auto mayRepeat = [&](const Pair &pair) {
        // Two per column is a sum that takes a repeated code, so this code isn't a new one.
        return pair.likeness >= 2 * columns.size() || table.cell(pair.row, "quick_code").isEmpty();
    };
    QStringList matches(table.rowCount());
    QSet<QString> taken;
    // In the first turn each product goes to one row at most. The second gives rows that are still
    // without one a product that is already taken: of three rows with the name of a single
    // product, all three may overwrite it.
    for (const bool isSecondTurn : {false, true})
        for (const Pair &pair : std::as_const(pairs))
            if (matches[pair.row].isEmpty() && (isSecondTurn ? mayRepeat(pair) : !taken.contains(pair.id))) {
                matches[pair.row] = pair.id;
                taken.insert(pair.id);
            }
    return matches;
}

/// A row that can be imported, and the product that it overwrites; without an id it is a new one.
struct ValidRow {
    int row;
    QString id;
};

// Turns the rows into products in one pass and writes them afterwards, so the refusals in the loop
// come before anything is stored.
void write(Database &db, const CsvTable &table, const QList<ValidRow> &rows, const QList<Column> &columns) {
    const QStringList matchesNow = matchesOf(db, table, columns);
    // Grows in the loop, so that a code given to one row is taken for those after it.
    QHash<QString, QString> owners = codeOwners(db, table);
    const bool countsStock = SettingsService::getSetting(db, SettingKey::productColumnsConfig).stock;
    const bool sellsServices =
        SettingsService::getSetting(db, SettingKey::businessType) == BusinessType::service;
    const Texts &texts = Texts::of();
    QList<Row> added;
    QList<Row> changed;
    for (const auto &[place, storedId] : rows) {
        const QString name = table.cell(place, "name");
        // The row was new in the preview, but a product that it matches has appeared since; adding
        // it would make a double.
        if (storedId.isEmpty() && !matchesNow[place].isEmpty())
            ImportPlan::refuseAsStoredMeanwhile(name);
        const Row stored = storedRow(db, storedId);
        // A product deleted since the preview comes back empty, so its id differs. For a new row
        // both ids are empty.
        if (stored.product.id != storedId)
            throw Refusal(texts.refusalDeleted('"' + name + '"'));
        // Starts from what is stored, even if an earlier row overwrites the same product: the
        // later row doesn't build on the earlier one, but is written after it.
        Row row = stored;
        // Cells that can't be read pass when they repeat what is stored, which may have changed since the
        // preview.
        if (!table.read(place, columns, row).isEmpty())
            throw Refusal(texts.refusalChanged('"' + name + '"'));
        if (storedId.isEmpty() && sellsServices && table.cell(place, "type").isEmpty())
            row.product.type = ProductType::service;
        const bool isService = row.product.type == ProductType::service;
        // With an empty cell, unlimited stock is set afresh for a new product and for a stored one
        // that turns into a service. Other stored products keep their flag, also a service that
        // turns into a product.
        const bool isNewKind = storedId.isEmpty() || (isService && stored.product.type != row.product.type);
        if (isNewKind && table.cell(place, "unlimited_stock").isEmpty())
            row.product.unlimitedStock = isService || !countsStock;
        const QString id = storedId.isEmpty() ? newId() : storedId;
        row.product.id = row.details.productId = id;
        // A code belongs to who had it first.
        std::optional<QString> &code = row.product.quickCode;
        // A code without an owner yields the row's own id and passes. One that is somebody else's
        // gives way to the stored code, which a new product doesn't have.
        if (code && owners.value(code->toUpper(), id) != id)
            code = stored.product.quickCode;
        if (code)
            owners.insert(code->toUpper(), id);
        (storedId.isEmpty() ? added : changed).append(row);
    }
    for (const Row &row : added)
        ProductService::insertProduct(db, row.product);
    // An unchanged product isn't written, so that stored values that the program can't read survive.
    for (const Row &row : changed)
        if (ProductService::getProductById(db, row.product.id) != row.product)
            ProductService::updateProduct(db, row.product);
    // Written even where the product was left alone, as the comparison above covers the product
    // and not its details.
    for (const Row &row : added + changed)
        ProductService::upsertProductMetadata(db, row.details);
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
        // A hidden price keeps its column but leaves the cells empty.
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
        // Lists may be shorter than three or missing altogether; value() then gives an empty cell,
        // as for the third low_stock_limit.
        for (int row = 1; row < lines.size(); ++row)
            lines[row].append(values.value(column.header).value(row - 1));
    }
    return csvFile(buildQuotedCsv(lines)) + '\n';
}

CsvFormat format() {
    const Texts &texts = Texts::of();
    // These two columns alone have a message for when they are missing; the others get an empty
    // text.
    const QHash<QString, QString> missing{{"name", texts.customerMgmtCsvMissingNameColumnMessage()},
                                          {"price", texts.productMgmtCsvMissingPriceColumnMessage()}};
    CsvFormat all{.mostRows = mostRows};
    for (const Column &column : columns())
        all.columns.append({column.header, (texts.*column.help)(), missing.value(column.header)});
    return all;
}

ImportPlan check(Database &db, const CsvTable &table, const QString &userId) {
    const bool hidesPurchasePrice = rightsToImport(db, userId).hidesPurchasePrice;
    const QList<Column> columns = columnsIn(table, db, hidesPurchasePrice);
    const QStringList matches = matchesOf(db, table, columns);
    const QString symbol = SettingsService::getCurrency(db).symbol;
    const AmountSeparator separator = SettingsService::getSetting(db, SettingKey::amountSeparator);

    ImportPlan plan;
    QList<ValidRow> rows;
    for (int row = 0; row < table.rowCount(); ++row) {
        const QString id = matches[row];
        // Read over the stored product just as write() does, so that the preview and the import
        // judge a cell alike.
        Row read = storedRow(db, id);
        if (const QString error = table.read(row, columns, read); !error.isEmpty()) {
            plan.errors.append(error);
            continue;
        }
        // Rows with errors don't get here. Those with an id stand in the same order as
        // plan.duplicates, which the choices below rely on.
        rows.append({row, id});
        if (id.isEmpty()) {
            CsvTable::refuseLostName(db, "products", read.product.name);
            ++plan.newCount;
        } else {
            plan.duplicates.append(
                {read.product.name,
                 AmountFormat::withSymbol(symbol, read.product.price, SymbolGap::None, separator) +
                     " · HSN/SAC: " + unlessBlank(read.product.hsncode).value_or("—")});
        }
    }
    // Copies what it uses, so it can run after check() has returned; the database comes as an
    // argument instead.
    plan.write = [=](Database &file, QList<bool> chosen) {
        // Rights are asked again, since they may have changed, and a price hidden in the preview
        // stays hidden even if they have grown.
        const bool hidden = rightsToImport(file, userId).hidesPurchasePrice || hidesPurchasePrice;
        QList<ValidRow> wanted;
        // The choices hold one answer per duplicate, taken only for rows with an id. For a new
        // row, A, another new row and B, the answers no and yes leave both new rows and B.
        for (const ValidRow &row : rows)
            if (row.id.isEmpty() || chosen.takeFirst())
                wanted.append(row);
        write(file, table, wanted, columnsIn(table, file, hidden));
    };
    return plan;
}

} // namespace ProductCsv
