/*
 * Reads and writes the customers table. Lists are built from a `ListQuery`: its tab and search
 * become a condition that page, count and ids share, so the three agree on who belongs to the
 * list. Phone numbers are compared in C++ and not in SQL, so a search by number first collects the
 * matching ids and then puts them into the condition.
 */
#include "core/customers/customer_service.h"

#include "core/text/phone_numbers.h"

namespace {

// SQLite's NOCASE ignores case for the letters A to Z only, so other scripts sort by their exact
// signs.
constexpr const char *byName = "name COLLATE NOCASE";

// Only these four signs are blank: tabs and line breaks come with pasted texts.
constexpr KeyedSql tabs[] = {{"business", "trim(COALESCE(business_name, ''), char(32, 9, 10, 13)) <> ''"},
                             {"individual", "trim(COALESCE(business_name, ''), char(32, 9, 10, 13)) = ''"},
                             {"tax", "trim(COALESCE(gstin, ''), char(32, 9, 10, 13)) <> ''"},
                             {"no_tax", "trim(COALESCE(gstin, ''), char(32, 9, 10, 13)) = ''"},
                             {"all", "TRUE"}};

/// In the order in which they were added.
template <class Test>
QStringList idsByPhone(Database &db, const Test &test) {
    // Goes through every customer with a number, as SQL can't tell that two spellings are the
    // same. The cost grows with the table, at each call.
    QStringList ids;
    for (Query stored = db.query("SELECT phone, id FROM customers WHERE phone <> '' ORDER BY rowid");
         stored.next();)
        if (test(PhoneNumber(stored.get<QString>(0))))
            ids.append(stored.get<QString>(1));
    return ids;
}

/// Finds a phone number also by its digits alone.
void addSearch(Condition &condition, Database &db, const QStringList &columns, const QString &text,
               Condition::Wildcards wildcards = Condition::Wildcards::StandForThemselves) {
    if (!PhoneNumbers::isSearch(text)) {
        condition.addSearch(columns, text, wildcards);
        return;
    }
    const auto isFound = [search = PhoneNumber(text)](const PhoneNumber &stored) {
        return stored.isFoundBy(search);
    };
    // Either way is enough: the text as typed in one of the columns, or the digits in the stored
    // number. The ids therefore stand beside the text search and don't narrow it.
    condition.addEither(Condition("TRUE").addSearch(columns, text, wildcards),
                        Condition("TRUE").addIn("id", idsByPhone(db, isFound)));
}

Condition listCondition(Database &db, const ListQuery &query) {
    Condition condition(sqlFor(tabs, query.tab));
    if (!query.search.isEmpty())
        addSearch(condition, db, {"name", "email", "phone", "business_name", "address", "gstin"},
                  query.search);
    return condition;
}

/// New ids are random, so it is the rows that tell who was added first.
QString orderText(const ListQuery &query) {
    // Equal names fall back to the order of adding, also when descending, so that a customer
    // doesn't turn up on two pages or on none. An unknown `orderBy` gives oldest first, whatever
    // the direction.
    const QString direction = query.ascending ? " ASC" : " DESC";
    if (query.orderBy == "name")
        return byName + direction + ", rowid";
    return query.orderBy == "id" ? "rowid" + direction : "rowid";
}

QList<Customer> withPhone(Database &db, const QString &phone) {
    const PhoneNumber number(phone);
    // A text that yields no number must stop here, or it would be compared with everybody's.
    if (number.isEmpty())
        return {};
    const auto isSame = [&number](const PhoneNumber &stored) { return stored.isSameAs(number); };
    return CustomerService::getCustomersByIds(db, idsByPhone(db, isSame));
}

} // namespace

namespace CustomerService {

std::optional<Customer> getCustomerById(Database &db, const QString &id) {
    return readRecord<Customer>(db.query("SELECT * FROM customers WHERE id = ?", id));
}

QList<Customer> getAllCustomers(Database &db) {
    return readPage<Customer>(db, Condition("TRUE"), "rowid");
}

int getTotalCustomerCount(Database &db) {
    return countRows<Customer>(db, Condition("TRUE"));
}

QList<Customer> getCustomerListPage(Database &db, const ListQuery &query) {
    return readPage<Customer>(db, listCondition(db, query), orderText(query), query.limit, query.offset);
}

// Leaves out limit and offset, so a query for one page still gives the total of all pages.
int getCustomerListCount(Database &db, const ListQuery &query) {
    return countRows<Customer>(db, listCondition(db, query));
}

QStringList getCustomerListIds(Database &db, const ListQuery &query) {
    const Condition condition = listCondition(db, query);
    // Both texts go into one call of `arg`, which fills them in a single pass. With two calls, a
    // "%2" inside the first text would be replaced as well. The values searched for are passed
    // beside the statement.
    return db.values<QString>(
        QString("SELECT id FROM customers WHERE %1 ORDER BY %2").arg(condition.text(), orderText(query)),
        condition.values());
}

CustomerListStats getCustomerListStats(Database &db) {
    const auto count = [&db](const char *tab) { return getCustomerListCount(db, {.tab = tab}); };
    return {count("all"), count("business"), count("individual"), count("tax")};
}

// The database returns rows in its own order, so they are looked up by id and lined up again. An
// id that is given twice gives its customer twice.
QList<Customer> getCustomersByIds(Database &db, const QStringList &ids) {
    QHash<QString, Customer> found;
    for (const Customer &customer : readPage<Customer>(db, Condition("TRUE").addIn("id", ids), "id"))
        found.insert(customer.id, customer);
    QList<Customer> customers;
    for (const QString &id : ids)
        if (const auto customer = found.constFind(id); customer != found.constEnd())
            customers.append(*customer);
    return customers;
}

QList<Customer> getCustomersPaginated(Database &db, const QString &search) {
    Condition condition("TRUE");
    if (!search.isEmpty())
        addSearch(condition, db, {"name", "email", "phone", "gstin", "business_name"}, search,
                  Condition::Wildcards::Work);
    // Offers 30 at most. The comparison of whole numbers follows only when nothing was found, for
    // numbers that the search above doesn't take up.
    const QList<Customer> found = readPage<Customer>(db, condition, byName, 30);
    return found.isEmpty() ? withPhone(db, search) : found;
}

// Without a match by name, the customer who was added first is taken, as `withPhone` keeps that
// order.
std::optional<Customer> findByPhone(Database &db, const QString &phone, const QString &name) {
    const QList<Customer> found = withPhone(db, phone);
    for (const Customer &customer : found)
        if (isSameName(customer.name, name))
            return customer;
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

bool isSameName(const QString &one, const QString &other) {
    return one.simplified().compare(other.simplified(), Qt::CaseInsensitive) == 0;
}

// The first words must be equal, and one name must hold all words of the other, in any order.
// "Asha Rao" and "Asha K Rao" pass, since the second holds both words of the first; "Asha Rao" and
// "Asha Sen" fail, as neither holds the other. An empty name is like another empty one only.
bool isLikeName(const QString &one, const QString &other) {
    const QStringList words = one.toLower().simplified().split(' ');
    const QStringList others = other.toLower().simplified().split(' ');
    const auto holds = [](const QStringList &all, const QStringList &some) {
        return std::ranges::all_of(some, [&](const QString &word) { return all.contains(word); });
    };
    return words.first() == others.first() && (holds(words, others) || holds(others, words));
}

// Two texts are compared as numbers, so blanks and other marks between the digits are left to
// `PhoneNumber`.
bool isSamePhone(const QString &one, const QString &other) {
    return PhoneNumber(one).isSameAs(PhoneNumber(other));
}

void insertCustomer(Database &db, const Customer &customer) {
    insertRecord(db, customer);
}

void updateCustomer(Database &db, const Customer &customer) {
    updateRecord(db, customer);
}

void insertBatch(Database &db, const QList<Customer> &customers) {
    db.transaction([&] {
        for (const Customer &customer : customers)
            insertRecord(db, customer);
    });
}

void deleteCustomer(Database &db, const QString &id) {
    db.run("DELETE FROM customers WHERE id = ?", id);
}

void deleteAllCustomers(Database &db) {
    db.run("DELETE FROM customers");
}

} // namespace CustomerService
