/*
 * Turns the tables of a database into one JSON object and reads such an object back. Writing goes
 * table by table and row by row. `inspect` and `restore` both read through `readRows`, which hands
 * on each finished row and then drops it. `KnownNames` compares the names in the file with the
 * open database before a row is stored. `inspect` changes nothing and keeps the first objection it
 * meets, while `restore` repeats the row checks and throws at the first one.
 */
#include "core/backups/json_backup.h"

#include "core/company/setting_key.h"
#include "core/records/new_id.h"
#include "core/storage/disk/files.h"
#include "core/storage/failure.h"
#include "core/storage/json.h"
#include "core/text/app_date.h"

#include <fstream>
#include <set>

namespace {

constexpr const char *formatVersion = "1.0";
constexpr const char *metadataName = "_metadata";
/// How deeply a file may be nested; rows are at level 2. Copying a value is recursive, and a hostile file
/// could exhaust the stack.
constexpr int deepest = 16;
constexpr const char *accountsTable = "users";

/// A restore empties these in any case, and all others only when the backup has their list: an older one may
/// know nothing of them.
constexpr std::string_view replacedTables[] = {
    "stock_transactions", "supplier_payments", "purchase_bill_items",
    "purchase_bills",     "suppliers",         "refunds",
    "customer_credits",   "invoice_payments",  "invoice_items",
    "invoices",           "settings",          "company_info",
    "product_photos",     "products",          "customers"};

/// Looks its members up quickly; their order doesn't matter in reading.
using Value = nlohmann::json;

// A quote inside the name is doubled, as SQL asks: a"b becomes "a""b".
QString quotedName(QString name) {
    return '"' + name.replace('"', "\"\"") + '"';
}

QString quotedName(std::string_view name) {
    return quotedName(QString::fromUtf8(name.data(), qsizetype(name.size())));
}

// Compares with `substr` because the underscore in 'sqlite_' would be a wildcard for LIKE.
QStringList tablesOf(Database &db) {
    return db.values<QString>("SELECT name FROM sqlite_master WHERE type = 'table' "
                              "AND substr(name, 1, 7) <> 'sqlite_' AND name <> ?",
                              accountsTable);
}

// Bytes that aren't valid UTF-8 are replaced, where the default handler would throw and end the
// whole backup.
std::string written(const Value &value) {
    return value.dump(-1, ' ', false, Value::error_handler_t::replace);
}

Value jsonOf(const SqlValue &value) {
    return std::visit(
        []<class T>(const T &held) {
            if constexpr (std::is_same_v<T, QString>)
                return Value(held.toStdString());
            else
                return Value(held);
        },
        value);
}

void put(QIODevice &file, const std::string &text) {
    if (file.write(text.data(), qint64(text.size())) < 0)
        throw std::runtime_error(file.errorString().toStdString());
}

// The names are serialized once, with their punctuation: columns id and name give {"id": and
// ,"name": as keys. `row` starts empty and is reset to a comma after each row, so commas stand
// only between rows. The comma after the closing bracket is right because the metadata always
// follows the last table.
void writeTable(Database &db, const QString &table, QIODevice &file) {
    put(file, written(table.toStdString()) + ":[");
    Query rows = db.query("SELECT * FROM " + quotedName(table));
    std::vector<std::string> keys;
    for (int column = 0; column < rows.columnCount(); ++column)
        keys.push_back((column ? "," : "{") + written(rows.columnName(column)) + ':');
    for (std::string row; rows.next(); row = ",") {
        for (int column = 0; column < rows.columnCount(); ++column)
            row.append(keys[size_t(column)]).append(written(jsonOf(rows.value(column))));
        put(file, row += '}');
    }
    put(file, "],");
}

/// The accounts too: a restore keeps them, and no file may plant an administrator.
bool isPassedOver(const std::string &name) {
    return name.starts_with('_') || name.starts_with("sqlite_") || name == "android_metadata" ||
           name == accountsTable;
}

/// Parses a backup and hands each row to `take` without keeping it, so that large files fit into memory.
/// Answers the file with its lists emptied. Throws a `Value::exception` for what isn't JSON.
Value readRows(const QString &path, const std::function<void(const std::string &table, Value &row)> &take) {
    std::ifstream file(QFileInfo(path).filesystemFilePath(), std::ios::binary);
    if (!file)
        throw FileError(path, "The file can't be read");
    std::string member;
    bool inList = false;
    return Value::parse(file, [&](int depth, Value::parse_event_t event, Value &parsed) {
        using Event = Value::parse_event_t;
        if (depth > deepest)
            throw Refusal("The backup is nested too deeply.");
        // For {"products":[{"id":1}]} the key arrives at depth 1 and sets `member`, the start of
        // the list at depth 1 sets `inList`, and the end of the row object arrives at depth 2,
        // where it is handed on.
        if (depth == 1 && event == Event::key)
            member = parsed.get<std::string>();
        // The end of the list is an event at depth 1 too, and so resets this. A member that is an
        // object, such as the metadata, never sets it and is kept whole.
        if (depth == 1)
            inList = event == Event::array_start;
        // A row is complete only at its end. The start events must answer true, or the parser
        // would skip what is inside.
        if (depth != 2 || !inList || event == Event::object_start || event == Event::array_start)
            return true;
        if (!isPassedOver(member))
            take(member, parsed);
        // Discards the row even when its table is passed over, so only one row at a time is in
        // memory.
        return false;
    });
}

/// The tables and columns of the open file. No other name reaches a statement.
class KnownNames {
public:
    explicit KnownNames(Database &db) {
        for (const QString &table : tablesOf(db))
            for (const QString &column : db.values<QString>("SELECT name FROM pragma_table_info(?)", table))
                m_columns[table.toStdString()].insert(column.toStdString());
    }

    /// These answer why it can't be stored, or nothing.
    QString refusalOf(const std::string &table) const {
        return m_columns.contains(table) ? QString() : unknown(table);
    }

    // An empty row is refused because `storeRow` needs at least one column for its statement, and
    // a nested value because `sqlValueOf` has no form for lists and objects.
    QString refusalOf(const std::string &table, const Value &row) const {
        const auto known = m_columns.find(table);
        if (known == m_columns.end())
            return unknown(table);
        if (!row.is_object() || row.empty())
            return holdsNoRows(table);
        for (const auto &[column, value] : row.items()) {
            if (!known->second.contains(column))
                return unknown(table + '.' + column);
            if (value.is_structured())
                return holdsNoRows(table);
        }
        return {};
    }

    static QString holdsNoRows(const std::string &table) {
        return QString::fromStdString('"' + table + "\" holds something else than rows.");
    }

private:
    static QString unknown(const std::string &name) {
        return QString::fromStdString("This backup was created by a newer version of the app (unknown " +
                                      name + "). Update the app to restore it.");
    }

    std::map<std::string, std::set<std::string>> m_columns;
};

// `backup` must be an object here. A missing description or version is accepted; the number 1.0 is
// not, as it differs from the text "1.0".
QString refusalOfMetadata(const Value &backup) {
    const Value metadata = backup.value(metadataName, Value::object());
    if (!metadata.is_object())
        return "The backup's description is no JSON object.";
    const Value version = metadata.value("version", Value());
    if (version.is_null() || version == formatVersion)
        return {};
    return QString::fromStdString("Incompatible backup version: " +
                                  (version.is_string() ? version.get<std::string>() : written(version)) +
                                  ". This backup was created with a newer version of the app.");
}

// Expects a value that `refusalOf` has let through. Booleans become 0 or 1, and what is left at
// the end is null or a number with a fraction.
SqlValue sqlValueOf(const Value &value) {
    if (value.is_string())
        return QString::fromStdString(value.get_ref<const std::string &>());
    if (value.is_boolean())
        return qint64(value.get<bool>());
    if (value.is_number_integer())
        return value.get<qint64>();
    return value.is_null() ? SqlValue(nullptr) : value.get<double>();
}

void storeRow(Database &db, const std::string &table, Value &row) {
    // `row["id"]` adds the member as null when it is missing, so an absent id and a null one are
    // both filled in. This has to come before the columns are collected.
    if (table == "invoice_items" && row["id"].is_null())
        row["id"] = newId().toStdString();
    QStringList columns;
    SqlValues values;
    for (const auto &[column, value] : row.items()) {
        columns.append(quotedName(column));
        values.append(sqlValueOf(value));
    }
    // Names are quoted into the text, values are bound: three columns give VALUES (?,?,?). Of two
    // rows with the same key, the later one stays.
    db.run("INSERT OR REPLACE INTO " + quotedName(table) + " (" + columns.join(',') + ") VALUES (?" +
               QString(",?").repeated(values.size() - 1) + ')',
           values);
}

} // namespace

namespace JsonBackup {

void write(Database &db, QIODevice &file) {
    // One `reading` spans all tables, so that they fit together even if another window wants to
    // write meanwhile.
    db.reading([&] {
        const QStringList tables = tablesOf(db);
        put(file, "{");
        for (const QString &table : tables)
            writeTable(db, table, file);
        const Json metadata{{"created_at", AppDate::toText(AppDate::now()).toStdString()},
                            {"version", formatVersion},
                            {"app_name", "Quorvanite"},
                            {"backup_type", "json_export"},
                            // One less than there are tables, as in all existing backups.
                            {"record_count", tables.size() - 1}};
        put(file, written(metadataName) + ':' + metadata.dump() + '}');
    });
}

Findings inspect(Database &db, const QString &path) {
    const KnownNames known(db);
    QString refusal;
    // Only the first objection is kept, as one unknown column would otherwise be reported again
    // for every row.
    const auto note = [&refusal](const QString &found) {
        if (refusal.isEmpty())
            refusal = found;
    };
    Value backup;
    try {
        backup =
            readRows(path, [&](const std::string &table, Value &row) { note(known.refusalOf(table, row)); });
    } catch (const Value::exception &) {
        return {};
    }
    if (!backup.is_object())
        return {true, "The backup is no JSON object."};
    // The lists are empty by now, but their names are still there. This finds what no row could
    // show: an unknown table with an empty list, or a member that is no list at all.
    for (const auto &[name, rows] : backup.items()) {
        if (isPassedOver(name))
            continue;
        note(known.refusalOf(name));
        if (!rows.is_array())
            note(KnownNames::holdsNoRows(name));
    }
    // An objection to the version goes before one to a table or column. It can only be looked up
    // after the parsing, since `write` puts the metadata last.
    const QString ofMetadata = refusalOfMetadata(backup);
    return {
        std::ranges::any_of(replacedTables, [&](std::string_view table) { return backup.contains(table); }),
        ofMetadata.isEmpty() ? refusal : ofMetadata};
}

void restore(Database &db, const QString &path) {
    db.transaction([&] {
        const KnownNames known(db);
        // This setting belongs to the open company. It is read before the settings are emptied and
        // written back at the end, over whatever the backup holds for it; if there was none, the
        // backup's value stays.
        const char *keptKey = SettingKey::onboardingCompleted.key;
        const auto kept = db.value<QString>("SELECT value FROM settings WHERE key = ?", keptKey);
        for (const std::string_view table : replacedTables)
            db.run("DELETE FROM " + quotedName(table));
        // Starts with the tables emptied above, so that `emptyOnce` leaves them alone. Any other
        // table is emptied when its first row arrives; at the second row its name is already in
        // the set, and the row just stored survives.
        std::set<std::string> emptied(std::begin(replacedTables), std::end(replacedTables));
        const auto emptyOnce = [&](const std::string &table) {
            if (!isPassedOver(table) && emptied.insert(table).second)
                db.run("DELETE FROM " + quotedName(table));
        };
        const Value lists = readRows(path, [&](const std::string &table, Value &row) {
            // The file may have changed since it was inspected.
            if (const QString refusal = known.refusalOf(table, row); !refusal.isEmpty())
                throw Refusal(refusal);
            emptyOnce(table);
            storeRow(db, table, row);
        });
        // A table whose list is empty has handed over no row, so it is emptied only here.
        for (const auto &[table, rows] : lists.items())
            emptyOnce(table);
        if (kept)
            db.run("INSERT OR REPLACE INTO settings (key, value) VALUES (?, ?)", keptKey, *kept);
    });
}

} // namespace JsonBackup
