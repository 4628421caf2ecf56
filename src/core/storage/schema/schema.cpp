/*
 * Holds the whole database schema as two constant lists, one of columns and one of indexes, and
 * builds SQL text from them. A new file gets its tables, indexes and first rows through `create`,
 * while the other functions make single tables, columns and indexes, or fill in whatever a file
 * lacks. Both ways take names and declarations from the same lists, so an entry is written once
 * and serves CREATE TABLE as well as ALTER TABLE. Tables have to exist before their indexes and
 * rows, and columns before the indexes that name them. Nothing here opens a transaction or writes
 * the schema version; `openCompanyFile` does both around `create`.
 */
#include "core/storage/schema/schema.h"

namespace {

// One column of one table. The texts go into SQL as they stand, unquoted, because SQLite can't
// bind names or declarations as parameters.
struct ColumnDefinition {
    // Repeated in each entry, since the list is flat. It is compared as text with a QString, so
    // equal spelling is what ties entries together.
    const char *table;
    // Must be a word that SQLite takes as a name without quotes.
    const char *name;
    // Type, constraints and default, put right behind the name. For a column added to an existing
    // table the default is also what the old rows show: with `INTEGER DEFAULT 1`, items stored
    // before `restocked` existed read as 1.
    const char *declaration;
};

// One index. There is no field for uniqueness, and the statements built from this are plain CREATE
// INDEX, so no index here keeps duplicates out.
struct IndexDefinition {
    // Has to differ from the other index names, also those of other tables, because SQLite keeps
    // one set of names for the whole file. `createIndex` finds its entry by it.
    const char *name;
    const char *table;
    // What stands between the parentheses: one or more columns, each with a collation if needed.
    // Order counts: `type, deleted_at, id` helps a search by type, but not one by id alone.
    const char *columns;
};

// The entries of one table must stand together, since `tables` notices a new table only where the
// name changes. Their order is the column order in a new file; in an upgraded one, added columns
// come last, so statements should go by name and not by place. Changing a declaration doesn't
// alter tables that already exist. `openCompanyFile` leaves a file alone whose version equals
// `Schema::version`, so a new entry doesn't reach existing files that way unless the number is
// raised. No foreign keys are declared: that an `invoice_id` leads to an invoice is not checked by
// the schema.
constexpr ColumnDefinition columns[] = {
    {"customers", "id", "TEXT PRIMARY KEY"},
    {"customers", "name", "TEXT"},
    {"customers", "email", "TEXT"},
    {"customers", "phone", "TEXT"},
    {"customers", "address", "TEXT"},
    {"customers", "gstin", "TEXT"},
    {"customers", "business_name", "TEXT DEFAULT ''"},
    {"customers", "shipping_same_as_billing", "INTEGER DEFAULT 1"},
    {"customers", "shipping_name", "TEXT DEFAULT ''"},
    {"customers", "shipping_phone", "TEXT DEFAULT ''"},
    {"customers", "shipping_address", "TEXT DEFAULT ''"},
    {"customers", "dob", "TEXT DEFAULT ''"},
    {"customers", "age", "INTEGER"},
    {"customers", "gender", "TEXT DEFAULT ''"},
    {"customers", "custom_fields", "TEXT"},
    {"products", "id", "TEXT PRIMARY KEY"},
    {"products", "name", "TEXT"},
    {"products", "description", "TEXT"},
    {"products", "price", "REAL"},
    {"products", "stock", "INTEGER"},
    {"products", "hsncode", "TEXT"},
    {"products", "tax_rate", "INTEGER"},
    {"products", "type", "TEXT DEFAULT 'product'"},
    {"products", "default_discount", "REAL DEFAULT 0"},
    {"products", "purchase_price", "REAL DEFAULT 0.0"},
    {"products", "alias_name", "TEXT"},
    {"products", "unit", "TEXT DEFAULT ''"},
    {"products", "unlimited_stock", "INTEGER DEFAULT 0"},
    {"products", "price_includes_tax", "INTEGER DEFAULT 0"},
    {"products", "last_purchase_date", "TEXT"},
    {"products", "low_stock_limit", "INTEGER"},
    {"products", "quick_code", "TEXT"},
    {"product_metadata", "product_id", "TEXT PRIMARY KEY"},
    {"product_metadata", "storage_location", "TEXT"},
    {"product_metadata", "container_number", "TEXT"},
    {"product_metadata", "batch_number", "TEXT"},
    {"product_metadata", "expiry_date", "TEXT"},
    {"product_metadata", "manufacture_date", "TEXT"},
    {"product_metadata", "manufacture_name", "TEXT"},
    {"product_metadata", "supplier_name", "TEXT"},
    {"product_metadata", "sku_code", "TEXT"},
    {"product_metadata", "notes", "TEXT"},
    {"invoices", "id", "TEXT PRIMARY KEY"},
    {"invoices", "customer_id", "TEXT"},
    {"invoices", "customer_name", "TEXT"},
    {"invoices", "customer_email", "TEXT"},
    {"invoices", "customer_phone", "TEXT"},
    {"invoices", "customer_address", "TEXT"},
    {"invoices", "customer_gstin", "TEXT"},
    {"invoices", "customer_business_name", "TEXT DEFAULT ''"},
    {"invoices", "customer_shipping_same_as_billing", "INTEGER DEFAULT 1"},
    {"invoices", "customer_shipping_name", "TEXT DEFAULT ''"},
    {"invoices", "customer_shipping_phone", "TEXT DEFAULT ''"},
    {"invoices", "customer_shipping_address", "TEXT DEFAULT ''"},
    {"invoices", "customer_dob", "TEXT DEFAULT ''"},
    {"invoices", "customer_age", "INTEGER"},
    {"invoices", "customer_gender", "TEXT DEFAULT ''"},
    {"invoices", "customer_custom_fields", "TEXT"},
    {"invoices", "date", "TEXT"},
    {"invoices", "notes", "TEXT"},
    {"invoices", "tax_rate", "REAL"},
    {"invoices", "type", "TEXT"},
    {"invoices", "currency_code", "TEXT DEFAULT 'INR'"},
    {"invoices", "currency_symbol", "TEXT DEFAULT '₹'"},
    {"invoices", "tax_mode", "TEXT DEFAULT 'global'"},
    {"invoices", "deleted_at", "TEXT"},
    {"invoices", "upi_id", "TEXT"},
    {"invoices", "bank_account_id", "TEXT"},
    {"invoices", "due_date", "TEXT"},
    {"invoices", "quantity_label", "TEXT"},
    {"invoices", "additional_costs", "TEXT"},
    {"invoices", "previous_balance", "REAL DEFAULT 0.0"},
    {"invoices", "invoice_number", "TEXT"},
    {"invoices", "invoice_discount_type", "TEXT DEFAULT 'percent'"},
    {"invoices", "invoice_discount_value", "REAL DEFAULT 0.0"},
    {"invoices", "invoice_title", "TEXT"},
    {"invoices", "hide_invoice_number", "INTEGER DEFAULT 0"},
    {"invoices", "custom_invoice_number", "TEXT"},
    {"invoices", "is_interstate", "INTEGER DEFAULT 0"},
    {"invoices", "custom_fields", "TEXT"},
    {"invoices", "status", "TEXT"},
    {"invoices", "converted_to_invoice_id", "TEXT"},
    {"invoices", "converted_from_invoice_id", "TEXT"},
    {"invoices", "original_invoice_id", "TEXT"},
    {"invoices", "original_invoice_number", "TEXT"},
    {"invoices", "original_invoice_date", "TEXT"},
    {"invoices", "return_reason", "TEXT"},
    {"invoices", "credit_settlement", "TEXT"},
    {"invoices", "is_draft", "INTEGER DEFAULT 0"},
    {"invoices", "manual_number", "INTEGER DEFAULT 0"},
    {"invoice_items", "id", "TEXT PRIMARY KEY"},
    {"invoice_items", "invoice_id", "TEXT"},
    {"invoice_items", "product_id", "TEXT"},
    {"invoice_items", "product_name", "TEXT"},
    {"invoice_items", "product_description", "TEXT"},
    {"invoice_items", "product_price", "REAL"},
    {"invoice_items", "product_tax_rate", "INTEGER"},
    {"invoice_items", "product_hsn_code", "TEXT"},
    {"invoice_items", "quantity", "REAL"},
    {"invoice_items", "discount", "REAL"},
    {"invoice_items", "unit_price", "REAL"},
    {"invoice_items", "extra_cost", "REAL"},
    {"invoice_items", "discount_per_unit", "INTEGER DEFAULT 0"},
    {"invoice_items", "discount_is_percent", "INTEGER DEFAULT 0"},
    {"invoice_items", "is_product_saved", "INTEGER DEFAULT 0"},
    {"invoice_items", "product_type", "TEXT DEFAULT 'product'"},
    {"invoice_items", "product_purchase_price", "REAL DEFAULT 0.0"},
    {"invoice_items", "product_alias_name", "TEXT"},
    {"invoice_items", "product_unit", "TEXT DEFAULT ''"},
    {"invoice_items", "unit", "TEXT"},
    {"invoice_items", "product_price_includes_tax", "INTEGER DEFAULT 0"},
    {"invoice_items", "description", "TEXT"},
    {"invoice_items", "line_metadata", "TEXT"},
    {"invoice_items", "restocked", "INTEGER DEFAULT 1"},
    {"users", "id", "TEXT PRIMARY KEY"},
    {"users", "username", "TEXT UNIQUE"},
    {"users", "password", "TEXT"},
    {"users", "user_type", "TEXT"},
    {"users", "salt", "TEXT"},
    {"users", "password_changed", "INTEGER NOT NULL DEFAULT 1"},
    {"users", "recovery_hash", "TEXT"},
    {"users", "recovery_salt", "TEXT"},
    {"users", "pin_hash", "TEXT"},
    {"users", "pin_salt", "TEXT"},
    {"users", "pin_failures", "INTEGER NOT NULL DEFAULT 0"},
    {"company_info", "id", "INTEGER PRIMARY KEY AUTOINCREMENT"},
    {"company_info", "name", "TEXT NOT NULL"},
    {"company_info", "address", "TEXT"},
    {"company_info", "phone", "TEXT"},
    {"company_info", "email", "TEXT"},
    {"company_info", "website", "TEXT"},
    {"company_info", "gstin", "TEXT"},
    {"company_info", "pan_number", "TEXT DEFAULT ''"},
    {"company_info", "fssai_code", "TEXT DEFAULT ''"},
    {"company_info", "country", "TEXT DEFAULT 'India'"},
    {"settings", "key", "TEXT PRIMARY KEY"},
    {"settings", "value", "TEXT"},
    {"_migration_log", "id", "INTEGER PRIMARY KEY AUTOINCREMENT"},
    {"_migration_log", "version", "INTEGER"},
    {"_migration_log", "step", "TEXT"},
    {"_migration_log", "status", "TEXT"},
    {"_migration_log", "message", "TEXT"},
    {"_migration_log", "applied_at", "TEXT"},
    {"invoice_payments", "id", "TEXT PRIMARY KEY"},
    {"invoice_payments", "invoice_id", "TEXT NOT NULL"},
    {"invoice_payments", "invoice_number", "TEXT NOT NULL"},
    {"invoice_payments", "receipt_number", "TEXT NOT NULL"},
    {"invoice_payments", "amount_paid", "REAL NOT NULL"},
    {"invoice_payments", "tax_amount_paid", "REAL NOT NULL DEFAULT 0"},
    {"invoice_payments", "previously_paid", "REAL NOT NULL DEFAULT 0"},
    {"invoice_payments", "balance_after", "REAL NOT NULL"},
    {"invoice_payments", "date_paid", "TEXT NOT NULL"},
    {"invoice_payments", "payment_method", "TEXT"},
    {"invoice_payments", "notes", "TEXT"},
    {"suppliers", "id", "TEXT PRIMARY KEY"},
    {"suppliers", "name", "TEXT NOT NULL"},
    {"suppliers", "business_name", "TEXT DEFAULT ''"},
    {"suppliers", "phone", "TEXT DEFAULT ''"},
    {"suppliers", "email", "TEXT DEFAULT ''"},
    {"suppliers", "address", "TEXT DEFAULT ''"},
    {"suppliers", "gstin", "TEXT DEFAULT ''"},
    {"suppliers", "notes", "TEXT DEFAULT ''"},
    {"suppliers", "deleted_at", "TEXT"},
    {"purchase_bills", "id", "TEXT PRIMARY KEY"},
    {"purchase_bills", "supplier_id", "TEXT"},
    {"purchase_bills", "supplier_name", "TEXT"},
    {"purchase_bills", "bill_number", "TEXT"},
    {"purchase_bills", "bill_date", "TEXT"},
    {"purchase_bills", "notes", "TEXT"},
    {"purchase_bills", "attachment_path", "TEXT"},
    {"purchase_bills", "subtotal", "REAL DEFAULT 0.0"},
    {"purchase_bills", "tax_amount", "REAL DEFAULT 0.0"},
    {"purchase_bills", "total_amount", "REAL DEFAULT 0.0"},
    {"purchase_bills", "deleted_at", "TEXT"},
    {"purchase_bills", "created_at", "TEXT"},
    {"purchase_bills", "is_draft", "INTEGER DEFAULT 0"},
    {"purchase_bill_items", "id", "TEXT PRIMARY KEY"},
    {"purchase_bill_items", "bill_id", "TEXT"},
    {"purchase_bill_items", "product_id", "TEXT"},
    {"purchase_bill_items", "product_name", "TEXT"},
    {"purchase_bill_items", "product_description", "TEXT"},
    {"purchase_bill_items", "quantity", "REAL"},
    {"purchase_bill_items", "cost_per_unit", "REAL"},
    {"purchase_bill_items", "tax_rate", "REAL DEFAULT 0"},
    {"purchase_bill_items", "cost_includes_tax", "INTEGER DEFAULT 0"},
    {"purchase_bill_items", "line_total", "REAL"},
    {"stock_transactions", "id", "TEXT PRIMARY KEY"},
    {"stock_transactions", "product_id", "TEXT NOT NULL"},
    {"stock_transactions", "transaction_type", "TEXT NOT NULL"},
    {"stock_transactions", "reference_id", "TEXT"},
    {"stock_transactions", "quantity_change", "REAL NOT NULL"},
    {"stock_transactions", "stock_before", "REAL NOT NULL"},
    {"stock_transactions", "stock_after", "REAL NOT NULL"},
    {"stock_transactions", "unit_cost", "REAL"},
    {"stock_transactions", "transaction_date", "TEXT NOT NULL"},
    {"stock_transactions", "notes", "TEXT"},
    {"supplier_payments", "id", "TEXT PRIMARY KEY"},
    {"supplier_payments", "bill_id", "TEXT NOT NULL"},
    {"supplier_payments", "supplier_id", "TEXT"},
    {"supplier_payments", "amount_paid", "REAL NOT NULL"},
    {"supplier_payments", "previously_paid", "REAL NOT NULL DEFAULT 0"},
    {"supplier_payments", "balance_after", "REAL NOT NULL"},
    {"supplier_payments", "date_paid", "TEXT NOT NULL"},
    {"supplier_payments", "payment_method", "TEXT"},
    {"supplier_payments", "notes", "TEXT"},
    {"cash_ledger", "id", "TEXT PRIMARY KEY"},
    {"cash_ledger", "entry_type", "TEXT NOT NULL"},
    {"cash_ledger", "receipt_number", "TEXT"},
    {"cash_ledger", "exchange_amount", "REAL NOT NULL DEFAULT 0"},
    {"cash_ledger", "service_fee", "REAL NOT NULL DEFAULT 0"},
    {"cash_ledger", "fee_method", "TEXT"},
    {"cash_ledger", "cash_delta", "REAL NOT NULL DEFAULT 0"},
    {"cash_ledger", "upi_delta", "REAL NOT NULL DEFAULT 0"},
    {"cash_ledger", "customer_id", "TEXT"},
    {"cash_ledger", "customer_name", "TEXT"},
    {"cash_ledger", "customer_phone", "TEXT"},
    {"cash_ledger", "date_time", "TEXT NOT NULL"},
    {"cash_ledger", "notes", "TEXT"},
    {"cash_ledger", "created_by", "TEXT"},
    {"cash_ledger", "created_at", "TEXT"},
    {"cash_ledger_history", "id", "TEXT PRIMARY KEY"},
    {"cash_ledger_history", "entry_id", "TEXT NOT NULL"},
    {"cash_ledger_history", "action", "TEXT NOT NULL"},
    {"cash_ledger_history", "old_data", "TEXT NOT NULL"},
    {"cash_ledger_history", "changed_by", "TEXT"},
    {"cash_ledger_history", "changed_by_name", "TEXT"},
    {"cash_ledger_history", "changed_at", "TEXT NOT NULL"},
    {"customer_credits", "id", "TEXT PRIMARY KEY"},
    {"customer_credits", "customer_id", "TEXT"},
    {"customer_credits", "customer_name", "TEXT NOT NULL"},
    {"customer_credits", "currency_code", "TEXT NOT NULL"},
    {"customer_credits", "source_type", "TEXT NOT NULL"},
    {"customer_credits", "source_id", "TEXT NOT NULL"},
    {"customer_credits", "amount", "REAL NOT NULL"},
    {"customer_credits", "applied_amount", "REAL NOT NULL DEFAULT 0"},
    {"customer_credits", "created_at", "TEXT NOT NULL"},
    {"refunds", "id", "TEXT PRIMARY KEY"},
    {"refunds", "credit_note_id", "TEXT NOT NULL"},
    {"refunds", "credit_note_number", "TEXT NOT NULL"},
    {"refunds", "receipt_number", "TEXT NOT NULL"},
    {"refunds", "amount", "REAL NOT NULL"},
    {"refunds", "tax_amount", "REAL NOT NULL DEFAULT 0"},
    {"refunds", "refund_method", "TEXT"},
    {"refunds", "date_refunded", "TEXT NOT NULL"},
    {"refunds", "notes", "TEXT"},
    {"invoice_number_log", "id", "INTEGER PRIMARY KEY AUTOINCREMENT"},
    {"invoice_number_log", "invoice_id", "TEXT NOT NULL"},
    {"invoice_number_log", "doc_type", "TEXT NOT NULL"},
    {"invoice_number_log", "action", "TEXT NOT NULL"},
    {"invoice_number_log", "old_number", "TEXT"},
    {"invoice_number_log", "new_number", "TEXT NOT NULL"},
    {"invoice_number_log", "changed_by", "TEXT NOT NULL"},
    {"invoice_number_log", "reason", "TEXT"},
    {"invoice_number_log", "changed_at", "TEXT NOT NULL"},
    {"product_photos", "product_id", "TEXT PRIMARY KEY"},
    {"product_photos", "photo", "TEXT NOT NULL"},
    {"product_photos", "updated_at", "TEXT NOT NULL"},
};

// An index is recognised by its name alone. If the columns of an entry change but its name stays,
// files that have the old index keep it, because IF NOT EXISTS skips the statement. Names of
// products and customers are indexed twice, since SQLite uses an index for a comparison only when
// the collations agree: the plain one serves exact matches and ordinary sorting, the NOCASE one
// those that ignore case.
constexpr IndexDefinition indexes[] = {
    {"idx_products_quick_code", "products", "quick_code COLLATE NOCASE"},
    {"idx_invoices_customer", "invoices", "customer_name"},
    {"idx_invoices_date", "invoices", "date"},
    {"idx_invoices_type", "invoices", "type"},
    {"idx_customers_name", "customers", "name"},
    {"idx_products_name", "products", "name"},
    {"idx_invoice_items_invoice", "invoice_items", "invoice_id"},
    {"idx_payments_invoice", "invoice_payments", "invoice_id"},
    {"idx_payments_date", "invoice_payments", "date_paid"},
    {"idx_suppliers_name", "suppliers", "name"},
    {"idx_purchase_bills_date", "purchase_bills", "bill_date"},
    {"idx_purchase_bills_supplier", "purchase_bills", "supplier_id"},
    {"idx_purchase_bill_items_bill", "purchase_bill_items", "bill_id"},
    {"idx_purchase_bill_items_product", "purchase_bill_items", "product_id"},
    {"idx_stock_tx_product_date", "stock_transactions", "product_id, transaction_date"},
    {"idx_supplier_payments_bill", "supplier_payments", "bill_id"},
    {"idx_supplier_payments_supplier", "supplier_payments", "supplier_id"},
    {"idx_inv_type_del_id", "invoices", "type, deleted_at, id"},
    {"idx_inv_customer_id", "invoices", "customer_id, type, date"},
    {"idx_inv_type_num", "invoices", "type, invoice_number"},
    {"idx_inv_num_log", "invoice_number_log", "invoice_id"},
    {"idx_inv_type_due", "invoices", "type, due_date"},
    {"idx_products_name_nc", "products", "name COLLATE NOCASE"},
    {"idx_customers_name_nc", "customers", "name COLLATE NOCASE"},
    {"idx_customers_email", "customers", "email"},
    {"idx_customers_phone", "customers", "phone"},
    {"idx_cash_ledger_date", "cash_ledger", "date_time"},
    {"idx_cash_ledger_history_entry", "cash_ledger_history", "entry_id"},
    {"idx_cash_ledger_history_action", "cash_ledger_history", "action, changed_at"},
    {"idx_customer_credits_customer", "customer_credits", "customer_id, currency_code"},
    {"idx_customer_credits_source", "customer_credits", "source_id"},
    {"idx_refunds_credit_note", "refunds", "credit_note_id"},
    {"idx_refunds_date", "refunds", "date_refunded"},
};

// Gives the part behind CREATE TABLE, so that callers decide about IF NOT EXISTS. For `settings`
// it is `settings (key TEXT PRIMARY KEY, value TEXT)`; with `value` in `later` it is `settings
// (key TEXT PRIMARY KEY)`. A table that isn't in the list would give empty parentheses, which
// SQLite rejects as a syntax error.
QString tableBody(const QString &table, const QStringList &later = {}) {
    QStringList lines;
    for (const ColumnDefinition &column : columns)
        if (table == column.table && !later.contains(column.name))
            lines.append(QString("%1 %2").arg(column.name, column.declaration));
    // Both texts are filled in by one call, so a percent sign with a digit inside a declaration
    // would not be taken for a placeholder.
    return QString("%1 (%2)").arg(table, lines.join(", "));
}

/// In the order in which a new file gets them.
QStringList tables() {
    QStringList names;
    // Only the last name is compared. The first of the 15 `customers` entries adds the name, the
    // next 14 find it there, and the first `products` entry adds the next. A stray `customers`
    // entry further down would add the name again, and `create` would fail on its second CREATE
    // TABLE. The test for an empty list comes first because `last` needs an element.
    for (const ColumnDefinition &column : columns)
        if (names.isEmpty() || names.last() != column.table)
            names.append(column.table);
    return names;
}

// Gives the part behind CREATE INDEX, such as `idx_products_quick_code ON products (quick_code
// COLLATE NOCASE)`.
QString indexBody(const IndexDefinition &index) {
    return QString("%1 ON %2 (%3)").arg(index.name, index.table, index.columns);
}

// Meant for tables that were just created. On filled ones it would add a second company and then
// fail, since the key `user-001` is taken. Columns that aren't named get their defaults from
// `columns`, so the company's country becomes India, and those without a default stay NULL.
void addFirstRows(Database &db, const QString &companyName) {
    // The name and the placeholders are bound and not put into the text, so quotes in a company's
    // name do no harm. `gstin` has no default in the list, hence the explicit empty text instead
    // of NULL.
    db.run(
        "INSERT INTO company_info (name, address, phone, email, website, gstin) VALUES (?, ?, ?, ?, ?, '')",
        companyName, Schema::placeholderAddress, Schema::placeholderPhone, Schema::placeholderEmail,
        Schema::placeholderWebsite);
    // Nobody has claimed this account yet: no password opens it.
    db.run("INSERT INTO users (id, username, password, user_type, password_changed) "
           "VALUES ('user-001', 'admin', '', 'admin', 0)");
    // One statement for all four rows: either all are stored or none. The keys are primary keys,
    // so each may occur once.
    db.run("INSERT INTO settings (key, value) VALUES ('invoice_template', 'classic'), ('currency', 'INR'), "
           "('credit_note_prefix', 'CN-'), ('debit_note_prefix', 'DN-')");
}

} // namespace

namespace Schema {

// Expects a file without these tables: there is no IF NOT EXISTS, so a table that is already there
// makes it fail instead of being mixed with new ones. The caller's transaction takes back what was
// done before a failure, and the caller sets the version afterwards.
void create(Database &db, const QString &companyName) {
    for (const QString &table : tables())
        db.execute("CREATE TABLE " + tableBody(table));
    // After all tables, because SQLite refuses an index on a table that doesn't exist.
    for (const IndexDefinition &index : indexes)
        db.execute("CREATE INDEX " + indexBody(index));
    addFirstRows(db, companyName);
}

// Leaves an existing table as it is, even when columns are missing from it. `later` names columns
// to leave out of a new table, so that a following `addColumn` for them doesn't meet a column that
// is already there.
void createTable(Database &db, const QString &table, const QStringList &later) {
    db.execute("CREATE TABLE IF NOT EXISTS " + tableBody(table, later));
}

// Does nothing when the index exists, and also when the name isn't in `indexes`: no statement runs
// then and no error is raised, so a misspelt name goes unnoticed. The table and the indexed
// columns must be there.
void createIndex(Database &db, const QString &name) {
    for (const IndexDefinition &index : indexes)
        if (name == index.name)
            db.execute("CREATE INDEX IF NOT EXISTS " + indexBody(index));
}

// Goes through `createIndex`, so indexes that exist already are skipped and the call can be
// repeated. A table without entries in `indexes`, such as `settings`, gets none.
void createIndexesOf(Database &db, const QString &table) {
    for (const IndexDefinition &index : indexes)
        if (table == index.table)
            createIndex(db, index.name);
}

// The pair must be in `columns`, otherwise nothing happens. The column must not exist yet, since
// SQLite has no IF NOT EXISTS for columns and reports a duplicate.
void addColumn(Database &db, const QString &table, const QString &name) {
    // For `users` and `pin_failures` this runs `ALTER TABLE users ADD COLUMN pin_failures INTEGER
    // NOT NULL DEFAULT 0`, and existing users read 0. SQLite can't add a PRIMARY KEY or UNIQUE
    // column this way, nor a NOT NULL one without a default to a table with rows. Columns that are
    // to reach older files need a declaration that respects this.
    for (const ColumnDefinition &column : columns)
        if (table == column.table && name == column.name)
            db.execute(QString("ALTER TABLE %1 ADD COLUMN %2 %3").arg(table, name, column.declaration));
}

// Only reads. The result follows the order of `columns`; columns that the file has beyond the list
// are not reported.
QStringList missingColumns(Database &db, const QString &table) {
    const QStringList there = db.values<QString>("SELECT name FROM pragma_table_info(?)", table);
    QStringList missing;
    for (const ColumnDefinition &column : columns)
        if (table == column.table && !there.contains(column.name))
            missing.append(column.name);
    return missing;
}

// Brings a file of any earlier state up to the lists by adding only: nothing is dropped, renamed
// or declared anew, and the first rows of a new file are not inserted. Run again on a complete
// file, it finds nothing to add.
void complete(Database &db) {
    for (const QString &table : tables()) {
        // Makes the table whole if it is absent, and then the next step finds no missing columns.
        // If it exists, only the next step can extend it.
        createTable(db, table);
        // The list is read to its end before the first ALTER TABLE, so the changes don't disturb
        // the reading.
        for (const QString &column : missingColumns(db, table))
            addColumn(db, table, column);
        // Last, because an index may need a column that was only just added. In a file without
        // `quick_code`, creating `idx_products_quick_code` before that column would fail.
        createIndexesOf(db, table);
    }
}

// Tells whether the file's schema has an entry whose text begins like neither a table nor an
// index, such as a trigger, a view or a virtual table. `CREATE TRIGGER ...` passes all three NOT
// LIKE tests and gives a row, hence true; `CREATE TABLE customers ...` is stopped by the first.
// Indexes that SQLite makes itself for PRIMARY KEY and UNIQUE have NULL as their text; the
// comparison is then NULL too, and they don't count. An empty file gives false.
bool holdsCode(Database &db) {
    // The column `type` isn't asked, since it may be wrong in an edited file. SQLite itself goes by these
    // texts, and writes their beginnings always in this way.
    return db
        .value<int>("SELECT 1 FROM sqlite_master WHERE sql NOT LIKE 'CREATE TABLE %' "
                    "AND sql NOT LIKE 'CREATE INDEX %' AND sql NOT LIKE 'CREATE UNIQUE INDEX %'")
        .has_value();
}

} // namespace Schema
