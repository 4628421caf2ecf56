#pragma once

#include "core/storage/database.h"

#include <array>
#include <cstring>
#include <string_view>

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

    static constexpr size_t columnCount = 1;
    void forEachColumn(const auto &visit) const { visit(*this); }
};

/// `at` gives a reference to where the value stands, or the value itself when it is only written.
template <class Accessor>
constexpr Column<Accessor> column(const char *name, Accessor at, Written written = Written::Always) {
    return {"", name, at, written};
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

/// The columns are kept in a function that goes through them: a tuple of them would take a second to compile
/// in every file that sees the record.
template <size_t count, class ForEach>
struct RecordTable {
    static constexpr size_t columnCount = count;
    const char *name;
    ForEach forEachColumn;
};

/// `parts` are columns, and groups of them made by `embedded`.
template <class... Parts>
constexpr auto table(const char *name, const Parts &...parts) {
    const auto forEach = [parts...](const auto &visit) { (parts.forEachColumn(visit), ...); };
    return RecordTable<(Parts::columnCount + ...), decltype(forEach)>{name, forEach};
}

/// The columns of a record inside the record, with a prefix before their names.
template <class Table, class Record, class Inner>
constexpr auto embedded(const char *prefix, const Table &table, Inner Record::*inner) {
    const auto forEach = [prefix, table, inner](const auto &visit) {
        table.forEachColumn([&](const auto &column) {
            const auto reach = [inner, at = column.at](auto &record) -> decltype(auto) {
                return at(record.*inner);
            };
            visit(Column<decltype(reach)>{prefix, column.name, reach, column.written});
        });
    };
    return RecordTable<Table::columnCount, decltype(forEach)>{table.name, forEach};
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
            recordTable<Record>.forEachColumn([&](const auto &column) {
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
        recordTable<Record>.forEachColumn([&]<class Column>(const Column &column) {
            const int place = m_places[index++];
            if constexpr (Column::template canRead<Record>)
                if (place >= 0 && !row.read(place, column.at(record)))
                    readable = false;
        });
        return readable;
    }

private:
    std::array<int, recordTable<Record>.columnCount> m_places;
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
    static const QString sql = [] {
        QStringList names;
        recordTable<Record>.forEachColumn([&](const auto &column) {
            if (column.written != Written::Never)
                names.append(column.fullName());
        });
        return QString("INSERT INTO %1 (%2) VALUES (%3)")
            .arg(recordTable<Record>.name, names.join(", "), QStringList(names.size(), "?").join(", "));
    }();
    Query query = db.query(sql);
    int index = 0;
    recordTable<Record>.forEachColumn([&](const auto &column) {
        if (column.written != Written::Never)
            query.bind(++index, column.at(record));
    });
    query.run();
}

/// Writes the columns that may change; answers whether the row was there.
template <class Record>
bool updateRecord(Database &db, const Record &record) {
    static const QString sql = [] {
        QStringList equals;
        recordTable<Record>.forEachColumn([&](const auto &column) {
            if (equals.isEmpty() || column.written == Written::Always)
                equals.append(column.fullName() + " = ?" + QString::number(equals.size() + 1));
        });
        const QString key = equals.takeFirst();
        return QString("UPDATE %1 SET %2 WHERE %3").arg(recordTable<Record>.name, equals.join(", "), key);
    }();
    Query query = db.query(sql);
    int index = 0;
    recordTable<Record>.forEachColumn([&](const auto &column) {
        if (index == 0 || column.written == Written::Always)
            query.bind(++index, column.at(record));
    });
    return query.run() > 0;
}
