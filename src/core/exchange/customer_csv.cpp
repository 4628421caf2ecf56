/*
 * Converts customers to CSV and back through one list of columns, each of which knows how to write
 * its field as text and how to read it from a cell. On the way out, `file` asks every column in
 * use for a cell of each customer. On the way in, `format` names the known headers, then `check`
 * places the columns in the table, matches its rows with stored customers and reads each row over
 * its match or a blank customer. The resulting plan carries a `write` that matches and reads once
 * more, since the database may have changed while the user was deciding.
 */
#include "core/exchange/customer_csv.h"

#include "core/customers/customer_service.h"
#include "core/exchange/customer_matches.h"
#include "core/records/new_id.h"
#include "core/storage/failure.h"
#include "core/text/app_date.h"
#include "core/text/csv.h"

namespace CustomerCsv {

namespace {

constexpr int mostRows = 200;
// Has to be in small letters: `columnsIn` lowers only the label before it looks for the header,
// and the table's headers are in small letters.
const QString ownPrefix = "custom:";

// A column for a plain text member. Both directions go through the same member pointer, so export
// and import can't come to use different fields; `read` replaces the parsing where plain text
// won't do.
Column text(const char *header, Message help, QString Customer::*member, bool Settings::*group = nullptr,
            CellFault (*read)(const QString &, QString &) = CellReader::text) {
    return {header, help, group, [member](const Customer &customer) { return customer.*member; },
            [=](Customer &customer, const QString &cell) { return read(cell, customer.*member); }};
}

// "Female" is stored as "female" and an empty cell clears the value. An unknown word is no fault:
// the row is still imported and the customer keeps the gender they had.
CellFault readGender(const QString &cell, QString &value) {
    if (QStringList{"", "male", "female", "other"}.contains(cell.toLower()))
        value = cell.toLower();
    return CellFault::None;
}

CellFault readAge(const QString &cell, std::optional<int> &value) {
    // `number` needs a plain int, so a missing age goes in as 0.
    int age = value.value_or(0);
    const CellFault fault = CellReader::number(cell, age, Customer::highestAge);
    // `number` leaves the old value for an empty cell, but here an empty cell removes the age.
    // With 40 stored, `age` stays 40 without a fault, and the empty cell then turns it into none.
    if (fault == CellFault::None)
        value = cell.isEmpty() ? std::nullopt : std::optional(age);
    return fault;
}

CellFault readBirthday(const QString &cell, QString &value, DateFormatOption dateFormat) {
    // Read into a local first, so that a date in the future leaves the customer's birthday as it
    // was.
    QString day;
    if (const CellFault fault = CellReader::date(cell, day, dateFormat); fault != CellFault::None)
        return fault;
    // Date keys start with the year, so comparing them as text compares the days: 2027-03-04 comes
    // before 2027-03-10. Today itself passes.
    if (day > AppDate::dateKey(AppDate::now()))
        return CellFault::Value;
    value = day;
    return CellFault::None;
}

/// `dateFormat` is how the company writes dates, which only matters to who reads a file.
QList<Column> columns(DateFormatOption dateFormat = {}) {
    // The name must stay first, because `format` gives the first column the refusal for a file
    // without it.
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
             // An empty cell stands for "same as billing", and reading turns it back into the
             // flag. Writing the stored address here would clear the flag when the file comes
             // back.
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

// The value is found by the definition's id, so it is still found after the label has changed. The
// help is null because `format` explains own columns together through `ownHelp` and never calls it
// here.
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
                // Leaves before the list is touched, so a faulty cell changes nothing.
                if (fault != CellFault::None)
                    return fault;
                // An empty cell removes the entry instead of keeping a blank one; a customer
                // without an entry is written as an empty cell again.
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
    // Counts how often a header has come up. Fields labelled "Size" and "size" both look for
    // "custom:size": the first takes the first such column, the second the next. This relies on
    // the file having its columns in the order of the definitions.
    QHash<QString, int> earlier;
    for (const CustomFieldDef &definition : Settings::load(db).customDefs) {
        const QString header = ownPrefix + definition.label.trimmed().toLower();
        all.append(ownColumn(definition));
        all.last().place = table.columnOf(header, earlier[header]++);
    }
    // A column that the file lacks would give empty cells, and reading those would clear what is
    // stored.
    all.removeIf([](const Column &column) { return column.place < 0; });
    return all;
}

/// Reads a row over the customer whom it replaces. What the file has no column for stays, but nothing of
/// somebody of quite another name: who shares a phone mustn't get the other's tax number. Nobody shares an
/// e-mail, so beside the same one the name was corrected.
QString readOver(Customer &customer, const CsvTable &table, int row, const QList<Column> &columns) {
    const Customer stored = customer;
    // Read before the names are compared, since the row's name is only known afterwards.
    const QString error = table.read(row, columns, customer);
    const QString email = table.cell(row, "email");
    const bool hasSameEmail = !email.isEmpty() && CsvTable::repeats(email, stored.email);
    if (!error.isEmpty() || hasSameEmail || CustomerService::isLikeName(customer.name, stored.name))
        return error;
    // Another person takes over the record: only the id stays. Where a cell repeats the old value,
    // the stored text is read instead of the cell, so a phone 0713 that a spreadsheet made 713
    // goes in as 0713. The second `read` then fills in the rest.
    customer = {.id = stored.id};
    for (const Column &column : columns)
        if (const QString text = column.write(stored); CsvTable::repeats(table.cell(row, column.place), text))
            column.read(customer, text);
    return table.read(row, columns, customer);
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
    // Columns not in use are listed as well, with empty help, so that their headers are still
    // known.
    for (const Column &column : columns())
        all.columns.append({column.header, column.isInUse(settings) ? (texts.*column.help)() : QString()});
    all.columns.first().missing = texts.customerMgmtCsvMissingNameColumnMessage();
    if (settings.customFieldsEnabled && !settings.customDefs.isEmpty())
        all.ownHelp = texts.customerMgmtCsvDescCustomField();
    return all;
}

ImportPlan check(Database &db, const CsvTable &table) {
    // Holds the id alone, because `write` loads the customer afresh.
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
        // A row with an error counts neither as new nor as a duplicate, even if it matched
        // somebody.
        if (const QString error = readOver(customer, table, row, columns); !error.isEmpty()) {
            plan.errors.append(error);
        } else if (!stored) {
            CsvTable::refuseLostName(db, "customers", customer.name);
            newRows.append(row);
            added.append(customer);
        } else {
            // Grows together with `plan.duplicates`, so that a flag's index in `chosen` finds its
            // row here.
            knownRows.append({row, stored->id});
            // The line shown to the user: e-mail and phone, after a note on whom the row replaces
            // if the title differs. The address steps in only when all of these are missing.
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
    // Captures copies, the table included, so the plan may outlive the arguments of `check`. The
    // date order stays the one read at the check, too.
    plan.write = [=](Database &file, const QList<bool> &chosen) {
        const QList<std::optional<Customer>> matchesNow = matchesOf(file, table, columns);
        for (const int row : newRows)
            if (matchesNow[row])
                ImportPlan::refuseAsStoredMeanwhile(table.cell(row, "name"));
        QList<Customer> changed;
        // `chosen` must have a flag for each duplicate.
        for (qsizetype index = 0; index < knownRows.size(); ++index) {
            if (!chosen[index])
                continue;
            const auto &[row, id] = knownRows[index];
            const QString name = '"' + table.cell(row, "name") + '"';
            // Looked up by id and not through `matchesNow`, so it is the very customer the user
            // was asked about.
            std::optional<Customer> customer = CustomerService::getCustomerById(file, id);
            if (!customer)
                throw Refusal(Texts::of().refusalDeleted(name));
            // Cells that can't be read pass when they repeat what is stored, which may have changed since the
            // preview.
            if (!readOver(*customer, table, row, columns).isEmpty())
                throw Refusal(Texts::of().refusalChanged(name));
            changed.append(*customer);
        }
        // Storing starts only here, after every chosen row has been read, so the refusals above
        // come before the first change.
        CustomerService::insertBatch(file, added);
        // An unchanged customer isn't written, so that stored values that the program can't read survive.
        for (const Customer &customer : changed)
            if (CustomerService::getCustomerById(file, customer.id) != customer)
                CustomerService::updateCustomer(file, customer);
    };
    return plan;
}

} // namespace CustomerCsv
