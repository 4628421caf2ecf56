/*
 * Brings the tables and rows of an older company file up to date by running a fixed ladder of
 * named steps. upgradeSchema makes the log table first, then walks through ladder() in order; a
 * step runs when the file's old version lies below its threshold and its condition, if it has one,
 * holds at that moment. run() carries out the action and logs the result, taking an error that
 * something exists already as a sign of earlier work. Schema::complete closes the gaps that
 * remain. The order matters, since later steps use columns and tables that earlier ones made.
 */
#include "core/storage/schema/schema_upgrades.h"

#include "core/storage/failure.h"
#include "core/storage/schema/schema.h"
#include "core/text/app_date.h"

#include <QCryptographicHash>

namespace {

using Action = std::function<void(Database &)>;
using Condition = std::function<bool(Database &)>;

/// Runs for files older than `threshold`, if its condition holds.
struct Step {
    // Compared with the file's version from before the upgrade; `version` only goes into the log.
    // The two can differ: the step with 24 and 22 also runs for files of version 22 and 23.
    int threshold;
    int version;
    QString name;
    Action action;
    Condition condition = {};
};

Action add(const QString &table, const QStringList &columns) {
    // Captures by copy, because the action runs after this function has returned and its
    // parameters are gone.
    return [=](Database &db) {
        for (const QString &column : columns)
            Schema::addColumn(db, table, column);
    };
}

/// The tables with all their indexes, where they are missing.
Action create(const QStringList &tables) {
    return [=](Database &db) {
        for (const QString &table : tables)
            Schema::createTable(db, table);
        // A second loop, so the indexes come when the tables of the list all stand. A table that
        // was there already still gets the indexes it lacks.
        for (const QString &table : tables)
            Schema::createIndexesOf(db, table);
    };
}

Action index(const QStringList &indexes) {
    return [=](Database &db) {
        for (const QString &index : indexes)
            Schema::createIndex(db, index);
    };
}

Condition lacks(const QString &table, const QString &column) {
    return [=](Database &db) { return Schema::missingColumns(db, table).contains(column); };
}

// OR IGNORE keeps a value that the file already has under this key; it works through the key being
// unique in the table.
void addSetting(Database &db, const char *key, const char *value) {
    db.run("INSERT OR IGNORE INTO settings (key, value) VALUES (?, ?)", key, value);
}

void addCurrency(Database &db) {
    Schema::addColumn(db, "invoices", "currency_code");
    Schema::addColumn(db, "invoices", "currency_symbol");
    addSetting(db, "currency", "INR");
}

// Replaces plain passwords by their SHA-256 hash in hex. Such a hash has 64 characters, so the
// length tells which rows are done, and a second run changes nothing.
void hashPlainPasswords(Database &db) {
    // Comes before any change. NULL, numbers and blobs are refused here, since length() gives NULL
    // for a NULL and counts bytes for a blob, and so could not sort them.
    if (db.value<int>("SELECT 1 FROM users WHERE typeof(password) <> 'text'"))
        throw Refusal("The password of a user is not a text.");
    for (const qint64 user : db.values<qint64>("SELECT rowid FROM users WHERE length(password) <> 64")) {
        const QString plain = db.value<QString>("SELECT password FROM users WHERE rowid = ?", user).value();
        const QByteArray hash = QCryptographicHash::hash(plain.toUtf8(), QCryptographicHash::Sha256);
        db.run("UPDATE users SET password = ? WHERE rowid = ?", QString::fromLatin1(hash.toHex()), user);
    }
}

void addSalt(Database &db) {
    Schema::addColumn(db, "users", "salt");
    Schema::addColumn(db, "users", "password_changed");
    // The 0 matters later: backfillOnboardingCompleted takes it as a password still to be changed
    // and then leaves its setting alone.
    db.run("UPDATE users SET password_changed = 0 WHERE username = 'admin'");
}

// Rebuilds the table, since SQLite cannot add a primary key to an existing one: rename, create,
// copy, drop, index. Without a surrounding transaction, a failure midway could leave the rows in
// invoice_items_old.
void giveInvoiceItemsIds(Database &db) {
    QStringList later = Schema::missingColumns(db, "invoice_items");
    // Columns that the old table lacks stay out of the new one, apart from id, so that the copy
    // finds the columns it names and later steps can still add theirs. A file without
    // `description`, for instance, gets it in the step for version 42.
    later.removeOne("id");
    db.execute("ALTER TABLE invoice_items RENAME TO invoice_items_old");
    Schema::createTable(db, "invoice_items", later);
    // Taken from the new table, so a column that only the old one had is not copied.
    const QStringList kept =
        db.values<QString>("SELECT name FROM pragma_table_info('invoice_items') WHERE name <> 'id'");
    // Both %1 become the same list, which keeps the columns paired by name. randomblob runs for
    // each row, and its 16 bytes give an id of 32 hex digits.
    db.execute(
        QString(
            "INSERT INTO invoice_items (id, %1) SELECT lower(hex(randomblob(16))), %1 FROM invoice_items_old")
            .arg(kept.join(", ")));
    db.execute("DROP TABLE invoice_items_old");
    // Only now: until the old table was dropped, it had an index of the same name.
    Schema::createIndexesOf(db, "invoice_items");
}

// Writes the setting when no user has password_changed = 0, which includes a file without users.
// Otherwise the SELECT yields no row and the setting stays as it was.
void backfillOnboardingCompleted(Database &db) {
    db.run("INSERT OR REPLACE INTO settings (key, value) SELECT 'onboarding_completed', 'true' "
           "WHERE NOT EXISTS (SELECT 1 FROM users WHERE password_changed = 0)");
}

// Swaps the user name in created_by for that user's id. Rows whose created_by matches no user name
// keep what they have.
void nameCreatorsById(Database &db) {
    db.run("UPDATE cash_ledger SET created_by = users.id FROM users WHERE users.username = "
           "cash_ledger.created_by");
}

void addReturnPrefixes(Database &db) {
    addSetting(db, "credit_note_prefix", "CN-");
    addSetting(db, "debit_note_prefix", "DN-");
}

/// In the order in which they run. Some stand here twice: there are files that never ran the first.
QList<Step> ladder() {
    const Action addPerformanceIndexes = index(
        {"idx_inv_type_del_id", "idx_inv_customer_id", "idx_inv_type_num", "idx_inv_type_due",
         "idx_products_name_nc", "idx_customers_name_nc", "idx_customers_email", "idx_customers_phone"});
    // A file of version 50 starts with the steps whose threshold is 51. create() asks for a table
    // in today's form, so a later add for the same table can find its column there;
    // product_metadata instead leaves manufacture_name to the step for 47.
    QList<Step> steps = {
        {5, 5, "add_currency_columns", addCurrency},
        {6, 6, "add_tax_mode_column", add("invoices", {"tax_mode"})},
        {7, 7, "hash_plain_passwords", hashPlainPasswords},
        {8, 8, "add_salt_and_password_changed", addSalt},
        {8, 8, "add_deleted_at_column", add("invoices", {"deleted_at"})},
        {8, 8, "add_indexes",
         index({"idx_invoices_customer", "idx_invoices_date", "idx_invoices_type", "idx_customers_name",
                "idx_products_name", "idx_invoice_items_invoice"})},
        {9, 9, "create_invoice_payments_table", create({"invoice_payments"})},
        {10, 10, "add_upi_id_to_invoices", add("invoices", {"upi_id"})},
        {11, 11, "add_due_date_to_invoices", add("invoices", {"due_date"})},
        {12, 12, "add_unit_price_to_invoice_items", add("invoice_items", {"unit_price"})},
        {13, 13, "add_extra_cost_to_invoice_items", add("invoice_items", {"extra_cost"})},
        {13, 13, "add_quantity_label_to_invoices", add("invoices", {"quantity_label"})},
        {14, 14, "add_discount_per_unit_to_invoice_items", add("invoice_items", {"discount_per_unit"})},
        {15, 15, "add_additional_costs_to_invoices", add("invoices", {"additional_costs"})},
        {16, 16, "add_business_name_to_customers", add("customers", {"business_name"})},
        {16, 16, "add_customer_business_name_to_invoices", add("invoices", {"customer_business_name"})},
        {16, 16, "add_country_to_company_info", add("company_info", {"country"})},
        {17, 17, "add_is_product_saved_to_invoice_items", add("invoice_items", {"is_product_saved"})},
        {18, 18, "add_type_to_products", add("products", {"type"})},
        {18, 18, "add_product_type_to_invoice_items", add("invoice_items", {"product_type"})},
        {19, 19, "add_default_discount_to_products", add("products", {"default_discount"})},
        {20, 20, "add_bank_account_id_to_invoices", add("invoices", {"bank_account_id"})},
        {21, 21, "add_previous_balance_to_invoices", add("invoices", {"previous_balance"})},
        {24, 22, "add_pan_number_to_company_info", add("company_info", {"pan_number"})},
        {25, 23, "add_invoice_number_to_invoices", add("invoices", {"invoice_number"})},
        {26, 24, "add_purchase_price_to_products", add("products", {"purchase_price"})},
        {26, 25, "add_product_purchase_price_to_invoice_items",
         add("invoice_items", {"product_purchase_price"})},
        {30, 30, "add_unit_to_products", add("products", {"unit"})},
        {30, 30, "add_product_unit_to_invoice_items", add("invoice_items", {"product_unit"})},
        {30, 30, "add_unit_override_to_invoice_items", add("invoice_items", {"unit"})},
        {32, 32, "add_alias_name_to_products", add("products", {"alias_name"})},
        {32, 32, "add_product_alias_name_to_invoice_items", add("invoice_items", {"product_alias_name"})},
        {34, 34, "add_invoice_title_to_invoices", add("invoices", {"invoice_title"})},
        {34, 34, "add_unlimited_stock_to_products", add("products", {"unlimited_stock"})},
        {35, 35, "create_product_metadata_table",
         [](Database &db) { Schema::createTable(db, "product_metadata", {"manufacture_name"}); }},
        {37, 37, "add_id_pk_to_invoice_items", giveInvoiceItemsIds},
        {38, 38, "add_fssai_code_to_company_info", add("company_info", {"fssai_code"})},
        {38, 38, "add_price_includes_tax_to_products", add("products", {"price_includes_tax"})},
        {38, 38, "add_product_price_includes_tax_to_invoice_items",
         add("invoice_items", {"product_price_includes_tax"})},
        {39, 39, "add_invoice_discount_to_invoices",
         add("invoices", {"invoice_discount_type", "invoice_discount_value"})},
        {40, 40, "add_custom_invoice_number_to_invoices",
         add("invoices", {"hide_invoice_number", "custom_invoice_number"})},
        {41, 41, "backfill_onboarding_completed", backfillOnboardingCompleted},
        {42, 42, "add_description_to_invoice_items", add("invoice_items", {"description"})},
        {43, 43, "add_is_interstate_to_invoices", add("invoices", {"is_interstate"})},
        {47, 47, "add_line_metadata_to_invoice_items", add("invoice_items", {"line_metadata"})},
        {47, 47, "add_custom_fields_to_invoices", add("invoices", {"custom_fields"})},
        {47, 47, "add_manufacture_name_to_product_metadata", add("product_metadata", {"manufacture_name"})},
        {48, 48, "add_performance_indexes", addPerformanceIndexes},
        {49, 49, "add_quotation_status_and_links",
         add("invoices", {"status", "converted_to_invoice_id", "converted_from_invoice_id"})},
        {50, 50, "add_discount_is_percent_to_invoice_items", add("invoice_items", {"discount_is_percent"})},
        {51, 51, "create_cash_ledger", create({"cash_ledger"})},
        {51, 51, "add_low_stock_limit_to_products", add("products", {"low_stock_limit"})},
        {52, 52, "add_created_at_to_cash_ledger", add("cash_ledger", {"created_at"})},
        {52, 52, "create_cash_ledger_history", create({"cash_ledger_history"})},
        {52, 52, "cash_ledger_created_by_user_id", nameCreatorsById},
        {52, 52, "add_discount_is_percent_to_invoice_items", add("invoice_items", {"discount_is_percent"})},
        {53, 53, "create_purchase_bills_suppliers_tables",
         create({"suppliers", "purchase_bills", "purchase_bill_items", "stock_transactions",
                 "supplier_payments"})},
        {53, 53, "add_last_purchase_date_to_products", add("products", {"last_purchase_date"})},
        {53, 53, "add_cost_includes_tax_to_purchase_bill_items",
         add("purchase_bill_items", {"cost_includes_tax"})},
        {53, 53, "add_description_to_invoice_items", add("invoice_items", {"description"})},
        {53, 53, "add_is_draft_to_purchase_bills", add("purchase_bills", {"is_draft"})},
        {54, 54, "create_cash_ledger", create({"cash_ledger"})},
        {54, 54, "add_low_stock_limit_to_products", add("products", {"low_stock_limit"})},
        {54, 54, "add_created_at_to_cash_ledger", add("cash_ledger", {"created_at"})},
        {54, 54, "create_cash_ledger_history", create({"cash_ledger_history"})},
    };
    // Each name gives two steps: `dob` becomes customers.dob and invoices.customer_dob.
    for (const QString column : {"shipping_same_as_billing", "shipping_name", "shipping_phone",
                                 "shipping_address", "dob", "age", "gender", "custom_fields"}) {
        steps.append({55, 55, "add_" + column + "_to_customers", add("customers", {column})});
        steps.append(
            {55, 55, "add_customer_" + column + "_to_invoices", add("invoices", {"customer_" + column})});
    }
    // The rerun of the indexes must stand before the step that adds is_draft: its condition asks
    // whether the file came with that column, which would hold for every file afterwards.
    steps.append(QList<Step>{
        {56, 56, "add_return_fields_to_invoices",
         add("invoices", {"original_invoice_id", "original_invoice_number", "original_invoice_date",
                          "return_reason", "credit_settlement"})},
        {56, 56, "add_restocked_to_invoice_items", add("invoice_items", {"restocked"})},
        {56, 56, "create_customer_credits_table", create({"customer_credits"})},
        {56, 56, "create_refunds_table", create({"refunds"})},
        {56, 56, "seed_return_prefixes", addReturnPrefixes},
        {57, 57, "rerun_performance_indexes", addPerformanceIndexes,
         std::not_fn(lacks("invoices", "is_draft"))},
        {57, 57, "add_is_draft_to_invoices", add("invoices", {"is_draft"}), lacks("invoices", "is_draft")},
        {58, 58, "add_manual_number_to_invoices", add("invoices", {"manual_number"}),
         lacks("invoices", "manual_number")},
        {58, 58, "create_invoice_number_log", create({"invoice_number_log"})},
        {59, 59, "add_quick_code_to_products", add("products", {"quick_code"}),
         lacks("products", "quick_code")},
        {59, 59, "index_products_quick_code", index({"idx_products_quick_code"})},
        {60, 60, "add_recovery_code_to_users", add("users", {"recovery_hash", "recovery_salt"}),
         lacks("users", "recovery_hash")},
        {61, 61, "add_pin_to_users", add("users", {"pin_hash", "pin_salt", "pin_failures"}),
         lacks("users", "pin_hash")},
        {62, 62, "create_product_photos", create({"product_photos"})},
    });
    return steps;
}

// Logs a step as `success`, or as `skipped` when its work was found done. An error ends the action
// at once, so columns further down its list are left to Schema::complete.
void run(Database &db, const Step &step) {
    std::optional<QString> message;
    try {
        step.action(db);
    } catch (const DatabaseError &error) {
        message = QString::fromUtf8(error.what());
        // The wording of SQLite's message tells these cases from real failures: a second tax_mode
        // gives "duplicate column name: tax_mode".
        const bool appliedBefore = message->contains("duplicate column name", Qt::CaseInsensitive) ||
                                   message->contains("already exists", Qt::CaseInsensitive);
        if (!appliedBefore)
            throw;
    }
    db.run("INSERT INTO _migration_log (version, step, status, message, applied_at) VALUES (?, ?, ?, ?, ?)",
           step.version, step.name, message ? "skipped" : "success", message, AppDate::now());
}

} // namespace

void upgradeSchema(Database &db, int oldVersion) {
    // Stands before the loop, because run() writes a row for each step that it carries out.
    Schema::createTable(db, "_migration_log");
    // `oldVersion` stays fixed during the walk, so one call takes a file through the steps of many
    // versions. The condition is asked only once the threshold lets the step through.
    for (const Step &step : ladder())
        if (oldVersion < step.threshold && (!step.condition || step.condition(db)))
            run(db, step);
    // Not every older program had made all that belongs to its version.
    Schema::complete(db);
}
