/*
 * Holds three company databases as SQL scripts, at versions 1, 36 and 51, for the upgrade tests. A
 * test runs a script in an empty database, sets the version as SQLite's user_version and then lets
 * openCompanyFile bring the file up to date. The scripts carry few rows, and these hold what an
 * upgrade could spoil: quotes and non-Latin letters, lines without ids, a NULL price, passwords
 * and user names. The tests compare the results with exact texts and counts, so a changed row here
 * may need a changed expectation there.
 */
#pragma once

/// Company files as older programs made them, each with a few rows.
struct OldCompanyFile {
    // The number a test writes into user_version after running sql, because the scripts do not set
    // it themselves. The upgrade starts from it, so it has to fit the tables in the script: at 1
    // invoice_items has no id and products no type, at 36 products has a type but invoice_items
    // still no id, and at 51 invoice_items has an id as its primary key. A number too high for its
    // tables could pass over the steps that add what they lack.
    int version;
    // A whole script of several statements, run in one call on an empty database, so a table must
    // be created before the INSERT that fills it. The raw string ends only at its own closing mark
    // with sql in it, which lets the text hold double quotes and brackets as they are. Single
    // quotes are doubled by SQL's rule: 'Søren "O''Neil"' is stored as Søren "O'Neil". Where an
    // INSERT names no columns, its values follow the order of CREATE TABLE, so a column added to
    // such a table needs a value as well.
    const char *sql;
};

// The order counts: the upgrade tests pair the entries by position with lists of expected rows,
// and take entry 1, version 36, for the failed and the killed upgrade. Version 1 has a plain
// password beside one of 64 hex digits, and a currency but no note prefixes. Version 36 has two
// identical Tea lines without ids, which must become two rows with different ids, and a Milk line
// with no price. Version 51 has a ledger entry by owner, who is user u1, and one by gone, who is
// no user; its prefix GS- must outlast the upgrade.
inline constexpr OldCompanyFile oldCompanyFiles[] = {
    {1, R"sql(
CREATE TABLE customers (id TEXT PRIMARY KEY, name TEXT, email TEXT, phone TEXT, address TEXT, gstin
    TEXT);
CREATE TABLE products (id TEXT PRIMARY KEY, name TEXT, description TEXT, price REAL, stock INTEGER,
    hsncode TEXT, tax_rate INTEGER);
CREATE TABLE invoices (id TEXT PRIMARY KEY, customer_id TEXT, customer_name TEXT, customer_email TEXT,
    customer_phone TEXT, customer_address TEXT, customer_gstin TEXT, date TEXT, notes TEXT, tax_rate
    REAL, type TEXT);
CREATE TABLE invoice_items (invoice_id TEXT, product_id TEXT, product_name TEXT, product_description
    TEXT, product_price REAL, product_tax_rate INTEGER, product_hsn_code TEXT, quantity REAL, discount
    REAL);
CREATE TABLE users (id TEXT PRIMARY KEY, username TEXT UNIQUE, password TEXT, user_type TEXT);
CREATE TABLE company_info (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, address TEXT, phone
    TEXT, email TEXT, website TEXT, gstin TEXT);
CREATE TABLE settings (key TEXT PRIMARY KEY, value TEXT);
INSERT INTO customers VALUES ('c1', 'Søren "O''Neil"', 's@example.com', '1', 'Road 1', 'G1');
INSERT INTO products VALUES ('p1', 'चाय', 'Tea', 10.5, 7, '0902', 5);
INSERT INTO invoices VALUES ('00000001', 'c1', 'Søren "O''Neil"', '', '', '', '', '2020-01-02T03:04:05.000', '100%', 0.18, 'Invoice');
INSERT INTO invoice_items VALUES ('00000001', 'p1', 'चाय', 'Tea', 10.5, 5, '0902', 2.5, 0);
INSERT INTO users VALUES ('u1', 'admin', 'secret', 'admin'), ('u2', 'old', '0123456789abcdef0123456789abcdef0123456789abcdef0123456789abcdef', 'user');
INSERT INTO company_info VALUES (1, 'Tea House', 'Road 2', '2', 't@example.com', '', 'G2');
INSERT INTO settings VALUES ('currency', 'EUR');
)sql"},
    {36, R"sql(
CREATE TABLE customers (id TEXT PRIMARY KEY, name TEXT, email TEXT, phone TEXT, address TEXT, gstin
    TEXT, business_name TEXT DEFAULT '');
CREATE TABLE products (id TEXT PRIMARY KEY, name TEXT, description TEXT, price REAL, stock INTEGER,
    hsncode TEXT, tax_rate INTEGER, type TEXT DEFAULT 'product', default_discount REAL DEFAULT 0,
    purchase_price REAL DEFAULT 0.0, alias_name TEXT, unit TEXT DEFAULT '', unlimited_stock INTEGER
    DEFAULT 0);
CREATE TABLE product_metadata (product_id TEXT PRIMARY KEY, storage_location TEXT, container_number
    TEXT, batch_number TEXT, expiry_date TEXT, manufacture_date TEXT, supplier_name TEXT, sku_code TEXT,
    notes TEXT);
CREATE TABLE invoices (id TEXT PRIMARY KEY, customer_id TEXT, customer_name TEXT, customer_email TEXT,
    customer_phone TEXT, customer_address TEXT, customer_gstin TEXT, customer_business_name TEXT DEFAULT
    '', date TEXT, notes TEXT, tax_rate REAL, type TEXT, currency_code TEXT DEFAULT 'INR',
    currency_symbol TEXT DEFAULT '₹', tax_mode TEXT DEFAULT 'global', deleted_at TEXT, upi_id TEXT,
    bank_account_id TEXT, due_date TEXT, quantity_label TEXT, additional_costs TEXT, previous_balance
    REAL DEFAULT 0.0, invoice_number TEXT, invoice_title TEXT);
CREATE TABLE invoice_items (invoice_id TEXT, product_id TEXT, product_name TEXT, product_description
    TEXT, product_price REAL, product_tax_rate INTEGER, product_hsn_code TEXT, quantity REAL, discount
    REAL, unit_price REAL, extra_cost REAL, discount_per_unit INTEGER DEFAULT 0, is_product_saved
    INTEGER DEFAULT 0, product_type TEXT DEFAULT 'product', product_purchase_price REAL DEFAULT 0.0,
    product_alias_name TEXT, product_unit TEXT DEFAULT '', unit TEXT);
CREATE TABLE users (id TEXT PRIMARY KEY, username TEXT UNIQUE, password TEXT, user_type TEXT, salt TEXT,
    password_changed INTEGER NOT NULL DEFAULT 1);
CREATE TABLE company_info (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, address TEXT, phone
    TEXT, email TEXT, website TEXT, gstin TEXT, pan_number TEXT DEFAULT '', country TEXT DEFAULT
    'India');
CREATE TABLE settings (key TEXT PRIMARY KEY, value TEXT);
CREATE TABLE _migration_log (id INTEGER PRIMARY KEY AUTOINCREMENT, version INTEGER, step TEXT, status
    TEXT, message TEXT, applied_at TEXT);
CREATE TABLE invoice_payments (id TEXT PRIMARY KEY, invoice_id TEXT NOT NULL, invoice_number TEXT NOT
    NULL, receipt_number TEXT NOT NULL, amount_paid REAL NOT NULL, tax_amount_paid REAL NOT NULL DEFAULT
    0, previously_paid REAL NOT NULL DEFAULT 0, balance_after REAL NOT NULL, date_paid TEXT NOT NULL,
    payment_method TEXT, notes TEXT);
CREATE INDEX idx_invoice_items_invoice ON invoice_items (invoice_id);
INSERT INTO invoices (id, invoice_number, type) VALUES ('00000001', 'INV-7', 'Invoice');
INSERT INTO invoice_items (invoice_id, product_name, quantity, unit_price, unit) VALUES
    ('00000001', 'Tea', 1, 2.5, 'kg'), ('00000001', 'Tea', 1, 2.5, 'kg'), ('00000001', 'Milk', 3, NULL, NULL);
INSERT INTO users VALUES ('u1', 'owner', 'hash', 'admin', 'salt', 1);
INSERT INTO company_info (id, name) VALUES (1, 'Tea House');
)sql"},
    {51, R"sql(
CREATE TABLE customers (id TEXT PRIMARY KEY, name TEXT, email TEXT, phone TEXT, address TEXT, gstin
    TEXT, business_name TEXT DEFAULT '');
CREATE TABLE products (id TEXT PRIMARY KEY, name TEXT, description TEXT, price REAL, stock INTEGER,
    hsncode TEXT, tax_rate INTEGER, type TEXT DEFAULT 'product', default_discount REAL DEFAULT 0,
    purchase_price REAL DEFAULT 0.0, alias_name TEXT, unit TEXT DEFAULT '', unlimited_stock INTEGER
    DEFAULT 0, price_includes_tax INTEGER DEFAULT 0, low_stock_limit INTEGER);
CREATE TABLE product_metadata (product_id TEXT PRIMARY KEY, storage_location TEXT, container_number
    TEXT, batch_number TEXT, expiry_date TEXT, manufacture_date TEXT, manufacture_name TEXT,
    supplier_name TEXT, sku_code TEXT, notes TEXT);
CREATE TABLE invoices (id TEXT PRIMARY KEY, customer_id TEXT, customer_name TEXT, customer_email TEXT,
    customer_phone TEXT, customer_address TEXT, customer_gstin TEXT, customer_business_name TEXT DEFAULT
    '', date TEXT, notes TEXT, tax_rate REAL, type TEXT, currency_code TEXT DEFAULT 'INR',
    currency_symbol TEXT DEFAULT '₹', tax_mode TEXT DEFAULT 'global', deleted_at TEXT, upi_id TEXT,
    bank_account_id TEXT, due_date TEXT, quantity_label TEXT, additional_costs TEXT, previous_balance
    REAL DEFAULT 0.0, invoice_number TEXT, invoice_discount_type TEXT DEFAULT 'percent',
    invoice_discount_value REAL DEFAULT 0.0, invoice_title TEXT, hide_invoice_number INTEGER DEFAULT 0,
    custom_invoice_number TEXT, is_interstate INTEGER DEFAULT 0, custom_fields TEXT, status TEXT,
    converted_to_invoice_id TEXT, converted_from_invoice_id TEXT);
CREATE TABLE invoice_items (id TEXT PRIMARY KEY, invoice_id TEXT, product_id TEXT, product_name TEXT,
    product_description TEXT, product_price REAL, product_tax_rate INTEGER, product_hsn_code TEXT,
    quantity REAL, discount REAL, unit_price REAL, extra_cost REAL, discount_per_unit INTEGER DEFAULT 0,
    discount_is_percent INTEGER DEFAULT 0, is_product_saved INTEGER DEFAULT 0, product_type TEXT DEFAULT
    'product', product_purchase_price REAL DEFAULT 0.0, product_alias_name TEXT, product_unit TEXT
    DEFAULT '', unit TEXT, product_price_includes_tax INTEGER DEFAULT 0, description TEXT, line_metadata
    TEXT);
CREATE TABLE users (id TEXT PRIMARY KEY, username TEXT UNIQUE, password TEXT, user_type TEXT, salt TEXT,
    password_changed INTEGER NOT NULL DEFAULT 1);
CREATE TABLE company_info (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, address TEXT, phone
    TEXT, email TEXT, website TEXT, gstin TEXT, pan_number TEXT DEFAULT '', fssai_code TEXT DEFAULT '',
    country TEXT DEFAULT 'India');
CREATE TABLE settings (key TEXT PRIMARY KEY, value TEXT);
CREATE TABLE _migration_log (id INTEGER PRIMARY KEY AUTOINCREMENT, version INTEGER, step TEXT, status
    TEXT, message TEXT, applied_at TEXT);
CREATE TABLE invoice_payments (id TEXT PRIMARY KEY, invoice_id TEXT NOT NULL, invoice_number TEXT NOT
    NULL, receipt_number TEXT NOT NULL, amount_paid REAL NOT NULL, tax_amount_paid REAL NOT NULL DEFAULT
    0, previously_paid REAL NOT NULL DEFAULT 0, balance_after REAL NOT NULL, date_paid TEXT NOT NULL,
    payment_method TEXT, notes TEXT);
CREATE TABLE cash_ledger (id TEXT PRIMARY KEY, entry_type TEXT NOT NULL, receipt_number TEXT,
    exchange_amount REAL NOT NULL DEFAULT 0, service_fee REAL NOT NULL DEFAULT 0, fee_method TEXT,
    cash_delta REAL NOT NULL DEFAULT 0, upi_delta REAL NOT NULL DEFAULT 0, customer_id TEXT,
    customer_name TEXT, customer_phone TEXT, date_time TEXT NOT NULL, notes TEXT, created_by TEXT);
INSERT INTO users VALUES ('u1', 'owner', 'hash', 'admin', 'salt', 0);
INSERT INTO cash_ledger (id, entry_type, date_time, created_by) VALUES
    ('l1', 'opening', '2024-01-01T00:00:00.000', 'owner'), ('l2', 'expense', '2024-01-02T00:00:00.000', 'gone');
INSERT INTO settings VALUES ('credit_note_prefix', 'GS-');
)sql"},
};
