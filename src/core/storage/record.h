#pragma once

#include "core/storage/database.h"

#include <array>
#include <cstring>
#include <string_view>
#include <tuple>

/// Records are plain structs. One table for each tells where its members are stored, and reading, inserting,
/// updating and the JSON form follow from it:
///
///     template <>
///     inline constexpr auto recordTable<Customer> = table("customers",
///         column("id", &Customer::id),
///         column("name", &Customer::name));
///
/// The first column is the key, which no update changes. NULL leaves a member at its initial value, so the
/// default stands in the struct.

enum class Written { Always, Once, Never };

template <class Accessor>
struct Column {
    const char *prefix;
    const char *name;
    Accessor at;
    Written written;

    template <class Record>
    static constexpr bool canRead = std::is_lvalue_reference_v<std::invoke_result_t<Accessor, Record &>>;

    QString fullName() const { return QLatin1String(prefix) + QLatin1String(name); }

    bool isNamed(std::string_view text) const {
        return text.starts_with(prefix) && text.substr(std::strlen(prefix)) == name;
    }
};

/// `at` gives a reference to where the value stands, or the value itself when it is only written.
template <class Accessor>
constexpr std::tuple<Column<Accessor>> column(const char *name, Accessor at,
                                              Written written = Written::Always) {
    return {Column<Accessor>{"", name, at, written}};
}

template <class Record, class Member>
constexpr auto column(const char *name, Member Record::*member, Written written = Written::Always) {
    return column(
        name, [member](auto &record) -> auto & { return record.*member; }, written);
}

/// The member of a record inside the record.
template <class Record, class Inner, class Member>
constexpr auto column(const char *name, Inner Record::*inner, Member Inner::*member) {
    return column(
        name, [ inner, member ](auto &record) -> auto & { return record.*inner.*member; });
}

template <class Columns>
struct RecordTable {
    const char *name;
    Columns columns;
};

/// `parts` are columns, and groups of them made by `embedded`.
template <class... Parts>
constexpr auto table(const char *name, const Parts &...parts) {
    auto columns = std::tuple_cat(parts...);
    return RecordTable<decltype(columns)>{name, columns};
}

/// The columns of a record inside the record, with a prefix before their names.
template <class Columns, class Record, class Inner>
constexpr auto embedded(const char *prefix, const RecordTable<Columns> &table, Inner Record::*inner) {
    return std::apply(
        [&](const auto &...columns) {
            const auto through = [&](const auto &column) {
                const auto reach = [inner, at = column.at](auto &record) -> decltype(auto) {
                    return at(record.*inner);
                };
                return Column<decltype(reach)>{prefix, column.name, reach, column.written};
            };
            return std::make_tuple(through(columns)...);
        },
        table.columns);
}

template <class Record>
inline constexpr auto recordTable = nullptr;

/// Reads rows of one statement; the places of the columns are looked up once. Members whose column isn't in
/// the result keep their initial value.
template <class Record>
class RecordReader {
public:
    explicit RecordReader(const Query &query) {
        m_places.fill(-1);
        for (int place = 0; place < query.columnCount(); ++place) {
            const std::string_view name = query.columnName(place);
            size_t index = 0;
            forEachColumn([&](const auto &column) {
                if (column.isNamed(name))
                    m_places[index] = place;
                ++index;
            });
        }
    }

    /// False when the row holds a value that can't be what its member is.
    bool read(const Query &row, Record &record) const {
        size_t index = 0;
        bool readable = true;
        forEachColumn([&]<class Column>(const Column &column) {
            const int place = m_places[index++];
            if constexpr (Column::template canRead<Record>)
                if (place >= 0 && !row.read(place, column.at(record)))
                    readable = false;
        });
        return readable;
    }

private:
    template <class Visit>
    static void forEachColumn(Visit visit) {
        std::apply([&](const auto &...columns) { (visit(columns), ...); }, recordTable<Record>.columns);
    }

    std::array<int, std::tuple_size_v<decltype(recordTable<Record>.columns)>> m_places;
};

/// What becomes of a row with a value that can't be what its member is: the member keeps its initial value,
/// the row is left out, or nothing is read at all.
enum class Damaged { KeepRow, LeaveOut, Refuse };

/// All rows of a running statement.
template <class Record>
QList<Record> readRecords(Query rows, Damaged damaged = Damaged::KeepRow) {
    const RecordReader<Record> reader(rows);
    QList<Record> records;
    while (rows.next()) {
        if (reader.read(rows, records.emplaceBack()) || damaged == Damaged::KeepRow)
            continue;
        if (damaged == Damaged::Refuse)
            throw std::runtime_error(std::string("A row of ") + recordTable<Record>.name + " can't be read.");
        records.removeLast();
    }
    return records;
}

/// The first row of a running statement, if there is one.
template <class Record>
std::optional<Record> readRecord(Query rows) {
    if (!rows.next())
        return std::nullopt;
    std::optional<Record> record(std::in_place);
    RecordReader<Record>(rows).read(rows, *record);
    return record;
}

template <class Record>
void insertRecord(Database &db, const Record &record) {
    static const QString sql = std::apply(
        [](const auto &...columns) {
            QStringList names;
            ((columns.written != Written::Never ? names.append(columns.fullName()) : void()), ...);
            return QString("INSERT INTO %1 (%2) VALUES (%3)")
                .arg(recordTable<Record>.name, names.join(", "), QStringList(names.size(), "?").join(", "));
        },
        recordTable<Record>.columns);
    Query query = db.query(sql);
    std::apply(
        [&](const auto &...columns) {
            int index = 0;
            ((columns.written != Written::Never ? query.bind(++index, columns.at(record)) : void()), ...);
        },
        recordTable<Record>.columns);
    query.run();
}

/// Writes the columns that may change; answers whether the row was there.
template <class Record>
bool updateRecord(Database &db, const Record &record) {
    static const QString sql = std::apply(
        [](const auto &key, const auto &...columns) {
            QStringList changes;
            ((columns.written == Written::Always ? changes.append(columns.fullName() + " = ?") : void()),
             ...);
            return QString("UPDATE %1 SET %2 WHERE %3 = ?")
                .arg(recordTable<Record>.name, changes.join(", "), key.fullName());
        },
        recordTable<Record>.columns);
    Query query = db.query(sql);
    std::apply(
        [&](const auto &key, const auto &...columns) {
            int index = 0;
            ((columns.written == Written::Always ? query.bind(++index, columns.at(record)) : void()), ...);
            query.bind(++index, key.at(record));
        },
        recordTable<Record>.columns);
    return query.run() > 0;
}
