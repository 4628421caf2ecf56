#include "core/exchange/customer_csv.h"

#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/records/new_id.h"
#include "core/storage/failure.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"
#include "core/text/phone_numbers.h"

#include <set>

namespace CustomerCsv {

namespace {

using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;
using Settings = CustomerFieldSettings;

constexpr int mostRows = 200;
const QString ownPrefix = "custom:";

struct Column {
    QString header;
    Message help;
    /// None for what every file has. Without one of those a value becomes empty, without the others it stays.
    bool Settings::*group;
    std::function<QString(const Customer &)> write;
    std::function<CellFault(Customer &, const QString &cell)> read;
    /// In the file that is read.
    int place = -1;

    bool isInUse(const Settings &settings) const { return !group || settings.*group; }
};

Column text(const char *header, Message help, QString Customer::*member, bool Settings::*group = nullptr,
            CellFault (*read)(const QString &, QString &) = CellReader::text) {
    return {header, help, group, [member](const Customer &customer) { return customer.*member; },
            [=](Customer &customer, const QString &cell) { return read(cell, customer.*member); }};
}

CellFault readGender(const QString &cell, QString &value) {
    value = QStringList{"male", "female", "other"}.contains(cell.toLower()) ? cell.toLower() : QString();
    return CellFault::None;
}

CellFault readAge(const QString &cell, std::optional<int> &value) {
    int age = value.value_or(0);
    const CellFault fault = CellReader::number(cell, age, Customer::highestAge, TypedNumbers::Kind::Quantity);
    if (fault == CellFault::None)
        value = cell.isEmpty() ? std::nullopt : std::optional(age);
    return fault;
}

CellFault readBirthday(const QString &cell, QString &value, DateFormatOption dateFormat) {
    QString day;
    if (const CellFault fault = CellReader::date(cell, day, dateFormat); fault != CellFault::None)
        return fault;
    if (day > AppDate::dateKey(AppDate::now()))
        return CellFault::Value;
    value = day;
    return CellFault::None;
}

/// `dateFormat` is how the company writes dates, which only matters to who reads a file.
QList<Column> columns(DateFormatOption dateFormat = {}) {
    return {
        text("name", &Texts::customerMgmtCsvDescName<>, &Customer::name),
        text("email", &Texts::customerMgmtCsvDescEmail<>, &Customer::email),
        text("phone", &Texts::customerMgmtCsvDescPhone<>, &Customer::phone, nullptr, CellReader::phone),
        text("address", &Texts::customerMgmtCsvDescAddress<>, &Customer::address),
        text("business_name", &Texts::customerMgmtCsvDescBusinessName<>, &Customer::businessName),
        text("tax_number", &Texts::customerMgmtCsvDescTaxNumber<>, &Customer::gstin),
        text("shipping_name", &Texts::customerMgmtCsvDescShippingName<>, &Customer::shippingName,
             &Settings::shippingEnabled),
        text("shipping_phone", &Texts::customerMgmtCsvDescShippingPhone<>, &Customer::shippingPhone,
             &Settings::shippingEnabled, CellReader::phone),
        {"shipping_address", &Texts::customerMgmtCsvDescShippingAddress<>, &Settings::shippingEnabled,
         [](const Customer &customer) {
             return customer.shippingSameAsBilling ? QString() : customer.shippingAddress;
         },
         [](Customer &customer, const QString &cell) {
             customer.shippingSameAsBilling = cell.isEmpty();
             return CellReader::text(cell, customer.shippingAddress);
         }},
        {"dob", &Texts::customerMgmtCsvDescDob<>, &Settings::dobEnabled,
         [](const Customer &customer) { return customer.dob; },
         [dateFormat](Customer &customer, const QString &cell) {
             return readBirthday(cell, customer.dob, dateFormat);
         }},
        {"age", &Texts::customerMgmtCsvDescAge<>, &Settings::ageEnabled,
         [](const Customer &customer) { return customer.age ? QString::number(*customer.age) : QString(); },
         [](Customer &customer, const QString &cell) { return readAge(cell, customer.age); }},
        text("gender", &Texts::customerMgmtCsvDescGender<>, &Customer::gender, &Settings::genderEnabled,
             readGender)};
}

Column ownColumn(const CustomFieldDef &definition) {
    const auto isOfIt = [id = definition.id](const CustomFieldValue &value) { return value.defId == id; };
    return {ownPrefix + definition.label, nullptr, &Settings::customFieldsEnabled,
            [isOfIt](const Customer &customer) {
                const auto found = std::ranges::find_if(customer.customFields, isOfIt);
                return found == customer.customFields.end() ? QString() : found->value;
            },
            [=](Customer &customer, const QString &cell) {
                QList<CustomFieldValue> &values = customer.customFields;
                CustomFieldValue value{definition.id, definition.label, {}};
                const CellFault fault = CellReader::text(cell, value.value);
                if (fault != CellFault::None)
                    return fault;
                if (cell.isEmpty())
                    values.removeIf(isOfIt);
                else if (const auto found = std::ranges::find_if(values, isOfIt); found != values.end())
                    *found = value;
                else
                    values.append(value);
                return fault;
            }};
}

/// Those that a row of the file changes.
QList<Column> columnsIn(const CsvTable &table, Database &db) {
    QList<Column> all = columns(SettingsService::getSetting(db, SettingKey::dateFormat));
    for (Column &column : all)
        column.place = table.columnOf(column.header);
    QHash<QString, int> earlier;
    for (const CustomFieldDef &definition : Settings::load(db).customDefs) {
        const QString header = ownPrefix + definition.label.trimmed().toLower();
        all.append(ownColumn(definition));
        all.last().place = table.columnOf(header, earlier[header]++);
    }
    all.removeIf([](const Column &column) { return column.group && column.place < 0; });
    return all;
}

/// By what a customer is known, in a file as among the stored ones.
struct Identity {
    QString name;
    QString email;
    PhoneNumber phone;

    bool isReachable() const { return !email.isEmpty() || !phone.isEmpty(); }

    /// Whoever may be the same has one of these, too.
    QStringList keys() const {
        QStringList keys;
        if (!isReachable())
            keys.append("name " + name.simplified().toLower());
        if (!email.isEmpty())
            keys.append("email " + email);
        if (!phone.isEmpty())
            keys.append("phone " + phone.end());
        return keys;
    }

    bool mayBe(const Identity &other) const {
        return !isReachable() || (!email.isEmpty() && email == other.email) ||
               (!phone.isEmpty() && phone.isSameAs(other.phone));
    }
};

/// Whether one may be the other's name corrected: "Anil R. Mehta" for "Anil Mehta", but neither "Rahul Anil
/// Mehta" nor, for "Mr Anil Mehta", "Mr Ravi Mehta".
bool isLikeName(const QString &one, const QString &other) {
    const QStringList words = one.toLower().simplified().split(' ');
    const QStringList others = other.toLower().simplified().split(' ');
    const auto holds = [](const QStringList &all, const QStringList &some) {
        return std::ranges::all_of(some, [&](const QString &word) { return all.contains(word); });
    };
    return words.first() == others.first() && (holds(words, others) || holds(others, words));
}

/// Whether the row would leave the customer as they are, however its cells are written.
bool changesNothing(const CsvTable &table, int row, const QList<Column> &columns, const Customer &stored) {
    return std::ranges::all_of(columns, [&](const Column &column) {
        const QString cell = table.cell(row, column.place);
        if (cell == CsvTable::cleaned(column.write(stored)))
            return true;
        Customer changed = stored;
        return column.read(changed, cell) == CellFault::None && changed == stored;
    });
}

/// A stored customer and the rows that may be about them.
struct Candidate {
    Customer customer;
    std::set<int> rows;
};

/// In the order in which the customers were added.
QList<Candidate> candidatesFor(Database &db, const QList<Identity> &rows) {
    QMultiHash<QString, int> rowsWith;
    for (int row = 0; row < rows.size(); ++row)
        for (const QString &key : rows[row].keys())
            rowsWith.insert(key, row);
    QStringList ids;
    QHash<QString, std::set<int>> rowsOf;
    for (Query stored = db.query("SELECT name, email, phone, id FROM customers ORDER BY rowid");
         stored.next();) {
        const Identity identity{CsvTable::cleaned(stored.get<QString>(0)),
                                CsvTable::cleaned(stored.get<QString>(1)),
                                PhoneNumber(CsvTable::cleaned(stored.get<QString>(2)))};
        std::set<int> found;
        for (const QString &key : identity.keys())
            for (const int row : rowsWith.values(key))
                if (identity.mayBe(rows[row]))
                    found.insert(row);
        if (found.empty())
            continue;
        ids.append(stored.get<QString>(3));
        rowsOf.insert(ids.last(), found);
    }
    QList<Candidate> candidates;
    for (const Customer &customer : CustomerService::getCustomersByIds(db, ids))
        candidates.append({customer, rowsOf[customer.id]});
    return candidates;
}

/// A row and the place of a candidate that it may be about.
struct Pair {
    int row;
    int candidate;
    bool hasSameName;
    /// How many cells repeat what is stored. Only counted where the name is the same.
    qsizetype sameCells;
    /// What else speaks for it: the e-mail, which no two people share as they share a phone, before a name
    /// that may have been corrected.
    int closeness;
};

QList<Pair> pairsOf(const CsvTable &table, const QList<Column> &columns, const QList<Identity> &rows,
                    const QList<Candidate> &candidates) {
    QList<Pair> pairs;
    for (int i = 0; i < candidates.size(); ++i) {
        const Customer &customer = candidates[i].customer;
        const QString name = CsvTable::cleaned(customer.name);
        for (const int row : candidates[i].rows) {
            const Identity &typed = rows[row];
            if (!typed.isReachable() && !changesNothing(table, row, columns, customer))
                continue;
            const auto isSame = [&](const Column &column) {
                return CsvTable::cleaned(column.write(customer)) == table.cell(row, column.place);
            };
            const bool hasSameName = CustomerService::isSameName(typed.name, name);
            const bool hasEmail = !typed.email.isEmpty() && typed.email == CsvTable::cleaned(customer.email);
            pairs.append({row, i, hasSameName, hasSameName ? std::ranges::count_if(columns, isSame) : 0,
                          2 * hasEmail + isLikeName(typed.name, name)});
        }
    }
    return pairs;
}

/// For each row the pair that is closer than all its others, if there is one; the closest first.
QList<Pair> closestOf(QList<Pair> pairs) {
    const auto rank = [](const Pair &pair) { return std::pair(-pair.closeness, pair.row); };
    std::ranges::stable_sort(pairs, {}, rank);
    QList<Pair> closest;
    QSet<int> seen;
    for (qsizetype i = 0; i < pairs.size(); ++i) {
        if (seen.contains(pairs[i].row))
            continue;
        seen.insert(pairs[i].row);
        if (i + 1 == pairs.size() || rank(pairs[i + 1]) != rank(pairs[i]))
            closest.append(pairs[i]);
    }
    return closest;
}

/// For each row the stored customer whom it would replace, or none: one with its e-mail or its phone. A
/// family shares one phone, so whoever has the same name goes first. Another name takes somebody only if
/// nobody else is as close, by name or e-mail, neither among the stored ones nor in the file: a customer too
/// many does less harm than a debt that moves to somebody else. Who has neither e-mail nor phone is found by
/// the name, and only when all the rest is the same, too.
QList<std::optional<Customer>> matchesOf(Database &db, const CsvTable &table, const QList<Column> &columns) {
    QList<Identity> rows;
    for (int row = 0; row < table.rowCount(); ++row)
        rows.append(
            {table.cell(row, "name"), table.cell(row, "email"), PhoneNumber(table.cell(row, "phone"))});
    const QList<Candidate> candidates = candidatesFor(db, rows);
    QList<Pair> pairs = pairsOf(table, columns, rows, candidates);

    QList<std::optional<Customer>> matches(rows.size());
    QHash<int, int> takenBy;
    const auto take = [&](const Pair &pair) {
        matches[pair.row] = candidates[pair.candidate].customer;
        if (!takenBy.contains(pair.candidate))
            takenBy.insert(pair.candidate, pair.row);
    };
    std::ranges::stable_sort(pairs, std::greater(), &Pair::sameCells);
    // The same person may stand in the file twice, which is looked for when everybody had a turn.
    for (const bool isSecondTurn : {false, true})
        for (const Pair &pair : std::as_const(pairs))
            if (pair.hasSameName && !matches[pair.row] && (isSecondTurn || !takenBy.contains(pair.candidate)))
                take(pair);
    const QList<Pair> closest = closestOf(pairs);
    for (const Pair &pair : closest) {
        // A row without a name will be skipped.
        const auto isOther = [&](int row) {
            return !rows[row].name.isEmpty() &&
                   !CustomerService::isSameName(rows[row].name, rows[pair.row].name);
        };
        const auto isRival = [&](const Pair &other) {
            return other.candidate == pair.candidate && other.closeness >= pair.closeness &&
                   !matches[other.row] && isOther(other.row);
        };
        if (!matches[pair.row] && !isOther(takenBy.value(pair.candidate, pair.row)) &&
            std::ranges::none_of(closest, isRival))
            take(pair);
    }
    return matches;
}

QString titleOf(const Customer &customer) {
    const QString name = CustomerIdentity::displayName(customer.name);
    return customer.businessName.isEmpty() ? name : name + " — " + customer.businessName;
}

} // namespace

QByteArray file(const QList<Customer> &customers, const Settings &settings) {
    QList<Column> all = columns();
    for (const CustomFieldDef &definition : settings.customDefs)
        all.append(ownColumn(definition));
    QList<QList<CsvCell>> lines(customers.size() + 1);
    for (const Column &column : all) {
        if (!column.isInUse(settings))
            continue;
        lines[0].append(column.header);
        for (qsizetype row = 0; row < customers.size(); ++row)
            lines[row + 1].append(column.write(customers[row]));
    }
    return csvFile(buildQuotedCsv(lines));
}

QByteArray sampleFile() {
    return file({{.name = "Meena Joshi",
                  .email = "meena@joshitraders.example",
                  .phone = "+91 98765 43210",
                  .address = "12 Station Road, Anand",
                  .gstin = "24ABCDE1234F1Z5",
                  .businessName = "Joshi Traders"},
                 {.name = "Ravi Kumar",
                  .email = "ravi@mail.example",
                  .phone = "9123456780",
                  .address = "4 Lake View Pune"}},
                {}) +
           '\n';
}

CsvFormat format(const Settings &settings) {
    const Texts &texts = Texts::of();
    CsvFormat all{.mostRows = mostRows, .ownPrefix = ownPrefix};
    for (const Column &column : columns())
        all.columns.append({column.header, column.isInUse(settings) ? (texts.*column.help)() : QString()});
    all.columns.first().missing = texts.customerMgmtCsvMissingNameColumnMessage();
    if (settings.customFieldsEnabled && !settings.customDefs.isEmpty())
        all.ownHelp = texts.customerMgmtCsvDescCustomField();
    return all;
}

ImportPlan check(Database &db, const CsvTable &table) {
    struct KnownRow {
        int row;
        QString id;
    };
    const QList<Column> columns = columnsIn(table, db);
    const QList<std::optional<Customer>> matches = matchesOf(db, table, columns);
    ImportPlan plan;
    QList<Customer> added;
    QList<int> newRows;
    QList<KnownRow> knownRows;
    for (int row = 0; row < table.rowCount(); ++row) {
        const std::optional<Customer> &stored = matches[row];
        Customer customer = stored.value_or(Customer{.id = newId()});
        if (const QString error = table.read(row, columns, customer); !error.isEmpty()) {
            plan.errors.append(error);
        } else if (!stored) {
            newRows.append(row);
            added.append(customer);
        } else {
            knownRows.append({row, stored->id});
            QStringList facts{customer.email, customer.phone};
            if (titleOf(customer) != titleOf(*stored))
                facts.prepend(Texts::of().importReplacesMessage(titleOf(*stored)));
            facts.removeAll(QString());
            if (facts.isEmpty())
                facts.append(customer.address);
            plan.duplicates.append({titleOf(customer), facts.join(" · ")});
        }
    }
    plan.newCount = int(added.size());
    plan.write = [=](Database &file, const QList<bool> &chosen) {
        const QList<std::optional<Customer>> matchesNow = matchesOf(file, table, columns);
        for (const int row : newRows)
            if (matchesNow[row])
                ImportPlan::refuseAsStoredMeanwhile(table.cell(row, "name"));
        QList<Customer> changed;
        for (qsizetype index = 0; index < knownRows.size(); ++index) {
            if (!chosen[index])
                continue;
            const auto &[row, id] = knownRows[index];
            const QString name = '"' + table.cell(row, "name") + '"';
            std::optional<Customer> customer = CustomerService::getCustomerById(file, id);
            if (!customer)
                throw Refusal(Texts::of().refusalDeleted(name));
            // Cells that can't be read pass when they repeat what is stored, which may have changed since the
            // preview.
            if (!table.read(row, columns, *customer).isEmpty())
                throw Refusal(Texts::of().refusalChanged(name));
            changed.append(*customer);
        }
        CustomerService::insertBatch(file, added);
        // An unchanged customer isn't written, so that stored values that the program can't read survive.
        for (const Customer &customer : changed)
            if (CustomerService::getCustomerById(file, customer.id) != customer)
                CustomerService::updateCustomer(file, customer);
    };
    return plan;
}

} // namespace CustomerCsv
