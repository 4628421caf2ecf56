#include "core/exchange/customer_matches.h"

#include "core/customers/customer_service.h"
#include "core/text/phone_numbers.h"

#include <set>

// Whom the rows of a file replace, by examples in which everybody has the same phone:
//
//   stored                       in the file                  replaced
//   Asha, Ravi                   Ravi                         Ravi
//   Asha                         Meena                        Asha, since nobody else can be meant
//   Asha                         Meena, Ravi                  nobody
//   Asha, Ravi                   Meena                        nobody
//   Asha                         Meena, Asha                  Asha, by the row with her name
//   Anil Mehta, Geeta Mehta      Anil R. Mehta                Anil Mehta, since the names are alike
//   Anil Mehta, Geeta Mehta      Rahul Anil Mehta             nobody
//   Asha with an e-mail, Ravi    Meena with that e-mail       Asha
//
// Without phone and e-mail, Ravi of Pune replaces a stored Ravi of Pune, but no Ravi of Surat.

namespace CustomerCsv {

namespace {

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

/// Whether the row would leave the customer as they are, however its cells are written.
bool changesNothing(const CsvTable &table, int row, const QList<Column> &columns, const Customer &stored) {
    return std::ranges::all_of(columns, [&](const Column &column) {
        const QString cell = table.cell(row, column.place);
        if (CsvTable::repeats(cell, column.write(stored)))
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
                return CsvTable::repeats(table.cell(row, column.place), column.write(customer));
            };
            const bool hasSameName = CustomerService::isSameName(typed.name, name);
            const bool hasEmail = !typed.email.isEmpty() && typed.email == CsvTable::cleaned(customer.email);
            pairs.append({row, i, hasSameName, hasSameName ? std::ranges::count_if(columns, isSame) : 0,
                          2 * hasEmail + CustomerService::isLikeName(typed.name, name)});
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

} // namespace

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

} // namespace CustomerCsv
