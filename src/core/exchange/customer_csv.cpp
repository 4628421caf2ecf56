#include "core/exchange/customer_csv.h"

#include "core/company/settings_service.h"
#include "core/customers/customer_service.h"
#include "core/records/new_id.h"
#include "core/storage/failure.h"
#include "core/text/app_date.h"
#include "core/text/app_localizations.h"
#include "core/text/csv.h"

namespace CustomerCsv {

namespace {

using Texts = AppLocalizations;
using Message = QString (Texts::*)() const;
using Settings = CustomerFieldSettings;

constexpr int mostRows = 200;
const QString ownPrefix = "custom:";

struct Column {
    const char *header;
    Message help;
    /// None for what every file has. Without one of those a value becomes empty, without the others it stays.
    bool Settings::*group;
    std::function<QString(const Customer &)> write;
    std::function<void(Customer &, const QString &cell)> read;

    bool isInUse(const Settings &settings) const { return !group || settings.*group; }
};

Column text(const char *header, Message help, QString Customer::*member, bool Settings::*group = nullptr,
            QString (*clean)(const QString &) = nullptr) {
    return {header, help, group, [member](const Customer &customer) { return customer.*member; },
            [=](Customer &customer, const QString &cell) { customer.*member = clean ? clean(cell) : cell; }};
}

QString birthday(const QString &cell) {
    const std::optional<QDateTime> time = AppDate::parse(cell);
    return time && *time <= AppDate::now() ? AppDate::dateKey(*time) : QString();
}

QString gender(const QString &cell) {
    return QStringList{"male", "female", "other"}.contains(cell.toLower()) ? cell.toLower() : QString();
}

const QList<Column> &columns() {
    static const QList<Column> all{
        text("name", &Texts::customerMgmtCsvDescName<>, &Customer::name),
        text("email", &Texts::customerMgmtCsvDescEmail<>, &Customer::email),
        text("phone", &Texts::customerMgmtCsvDescPhone<>, &Customer::phone),
        text("address", &Texts::customerMgmtCsvDescAddress<>, &Customer::address),
        text("business_name", &Texts::customerMgmtCsvDescBusinessName<>, &Customer::businessName),
        text("tax_number", &Texts::customerMgmtCsvDescTaxNumber<>, &Customer::gstin),
        text("shipping_name", &Texts::customerMgmtCsvDescShippingName<>, &Customer::shippingName,
             &Settings::shippingEnabled),
        text("shipping_phone", &Texts::customerMgmtCsvDescShippingPhone<>, &Customer::shippingPhone,
             &Settings::shippingEnabled),
        {"shipping_address", &Texts::customerMgmtCsvDescShippingAddress<>, &Settings::shippingEnabled,
         [](const Customer &customer) {
             return customer.shippingSameAsBilling ? QString() : customer.shippingAddress;
         },
         [](Customer &customer, const QString &cell) {
             customer.shippingAddress = cell;
             customer.shippingSameAsBilling = cell.isEmpty();
         }},
        text("dob", &Texts::customerMgmtCsvDescDob<>, &Customer::dob, &Settings::dobEnabled, birthday),
        {"age", &Texts::customerMgmtCsvDescAge<>, &Settings::ageEnabled,
         [](const Customer &customer) { return customer.age ? QString::number(*customer.age) : QString(); },
         [](Customer &customer, const QString &cell) {
             const qint64 age = Numbers::parseWhole(cell).value_or(-1);
             customer.age = age >= 0 && age <= Customer::highestAge ? std::optional(int(age)) : std::nullopt;
         }},
        text("gender", &Texts::customerMgmtCsvDescGender<>, &Customer::gender, &Settings::genderEnabled,
             gender)};
    return all;
}

void setOwnValue(Customer &customer, const CustomFieldDef &definition, const QString &cell) {
    QList<CustomFieldValue> &values = customer.customFields;
    const auto isOfIt = [&](const CustomFieldValue &value) { return value.defId == definition.id; };
    if (cell.isEmpty())
        values.removeIf(isOfIt);
    else if (const auto found = std::ranges::find_if(values, isOfIt); found != values.end())
        *found = {definition.id, definition.label, cell};
    else
        values.append({definition.id, definition.label, cell});
}

Customer withRow(Customer customer, const CsvTable &table, int row,
                 const QList<CustomFieldDef> &definitions) {
    for (const Column &column : columns())
        if (const int place = table.columnOf(column.header); place >= 0 || !column.group)
            column.read(customer, table.cell(row, place));
    QHash<QString, int> earlier;
    for (const CustomFieldDef &definition : definitions) {
        const QString header = ownPrefix + definition.label.trimmed().toLower();
        if (const int place = table.columnOf(header, earlier[header]++); place >= 0)
            setOwnValue(customer, definition, table.cell(row, place));
    }
    return customer;
}

/// For each row the id of a stored customer with its e-mail or its phone; empty where there is none. A family
/// shares one phone, so of several it is the first who has most in common with the row, above all the name.
QStringList matchesOf(Database &db, const CsvTable &table) {
    QMultiHash<QString, int> rowsWith[2];
    for (int row = 0; row < table.rowCount(); ++row) {
        rowsWith[0].insert(table.cell(row, "email"), row);
        rowsWith[1].insert(table.cell(row, "phone"), row);
    }
    QStringList ids(table.rowCount());
    QList<int> best(table.rowCount());
    Query stored = db.query("SELECT coalesce(email, ''), coalesce(phone, ''), coalesce(name, ''), "
                            "coalesce(address, ''), id FROM customers ORDER BY rowid");
    const auto text = [&stored](int column) { return stored.get<QString>(column).trimmed(); };
    const auto likeness = [&](int row) {
        const auto same = [&](int column, const char *header) {
            return int(text(column) == table.cell(row, header));
        };
        return 4 * same(2, "name") + same(0, "email") + same(1, "phone") + same(3, "address");
    };
    while (stored.next())
        for (const int column : {0, 1})
            if (const QString value = text(column); !value.isEmpty())
                for (const int row : rowsWith[column].values(value))
                    if (const int alike = likeness(row); alike > best[row]) {
                        best[row] = alike;
                        ids[row] = stored.get<QString>(4);
                    }
    return ids;
}

} // namespace

QByteArray file(const QList<Customer> &customers, const Settings &settings) {
    QList<QList<CsvCell>> lines(customers.size() + 1);
    const auto add = [&](const QString &header, const std::function<QString(const Customer &)> &write) {
        lines[0].append(header);
        for (qsizetype row = 0; row < customers.size(); ++row)
            lines[row + 1].append(write(customers[row]));
    };
    for (const Column &column : columns())
        if (column.isInUse(settings))
            add(column.header, column.write);
    if (settings.customFieldsEnabled)
        for (const CustomFieldDef &definition : settings.customDefs)
            add(ownPrefix + definition.label, [&](const Customer &customer) {
                const auto found =
                    std::ranges::find(customer.customFields, definition.id, &CustomFieldValue::defId);
                return found == customer.customFields.end() ? QString() : found->value;
            });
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
    const QList<CustomFieldDef> definitions = Settings::load(db).customDefs;
    const QStringList matches = matchesOf(db, table);
    ImportPlan plan;
    QList<Customer> added;
    QList<int> newRows;
    QList<int> knownRows;
    for (int row = 0; row < table.rowCount(); ++row) {
        const Customer customer = withRow({.id = newId()}, table, row, definitions);
        if (customer.name.isEmpty()) {
            plan.errors.append(Texts::of().customerMgmtRowMissingNameMessage(CsvTable::lineOf(row)));
        } else if (matches[row].isEmpty()) {
            newRows.append(row);
            added.append(customer);
        } else {
            knownRows.append(row);
            plan.duplicates.append({customer.businessName.isEmpty()
                                        ? customer.name
                                        : customer.name + " — " + customer.businessName,
                                    customer.email + " · " + customer.phone});
        }
    }
    plan.newCount = int(added.size());
    plan.write = [=](Database &file, const QList<bool> &chosen) {
        const QStringList matchesNow = matchesOf(file, table);
        for (const int row : newRows)
            if (!matchesNow[row].isEmpty())
                ImportPlan::refuseAsStoredMeanwhile(table.cell(row, "name"));
        CustomerService::insertBatch(file, added);
        for (qsizetype index = 0; index < knownRows.size(); ++index) {
            if (!chosen[index])
                continue;
            const int row = knownRows[index];
            const std::optional<Customer> stored = CustomerService::getCustomerById(file, matches[row]);
            if (!stored)
                throw Refusal(AppLocalizations::of().refusalDeleted('"' + table.cell(row, "name") + '"'));
            CustomerService::updateCustomer(file, withRow(*stored, table, row, definitions));
        }
    };
    return plan;
}

} // namespace CustomerCsv
