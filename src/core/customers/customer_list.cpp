/*
 * Answers which customers a list shows, in one of two ways. Where the amounts play no part, the
 * database filters, sorts and cuts the page itself. Otherwise all matching ids are read, filtered
 * and sorted by amount here, and only the customers of the wanted page are loaded.
 */
#include "core/customers/customer_list.h"

#include "core/records/invoice_totals.h"

namespace {

// `tabs` is indexed by the segment, so it must keep the order of `CustomerSegment`. The last
// segment reads "all" because `ids` filters it by amount afterwards.
ListQuery queryFor(const CustomerQuestion &question) {
    constexpr const char *tabs[] = {"all", "business", "individual", "tax", "no_tax", "all"};
    return {.search = question.search,
            .tab = tabs[int(question.segment)],
            .orderBy = question.order == CustomerOrder::name ? "name" : "id",
            .ascending = question.ascending || question.order == CustomerOrder::outstanding};
}

} // namespace

double CustomerAmounts::of(const QString &customerId) const {
    return byKey.value(CustomerIdentity::key(customerId, {}));
}

bool CustomerAmounts::isOwing(const QString &customerId) const {
    return of(customerId) > zeroAmount;
}

QStringList CustomerList::ids(Database &db, const CustomerQuestion &question,
                              const CustomerAmounts &amounts) {
    QList<std::pair<double, QString>> found;
    for (const QString &id : CustomerService::getCustomerListIds(db, queryFor(question)))
        if (question.segment != CustomerSegment::withOutstanding || amounts.isOwing(id))
            found.append({amounts.of(id), id});
    // The ids arrive oldest first for this order, and a stable sort leaves equal amounts so.
    // Reversing an ascending list instead would turn them round.
    if (question.order == CustomerOrder::outstanding)
        std::stable_sort(found.begin(), found.end(), [&](const auto &one, const auto &other) {
            return question.ascending ? one.first < other.first : one.first > other.first;
        });
    QStringList ordered;
    for (const auto &[amount, id] : found)
        ordered.append(id);
    return ordered;
}

PageOfRows<Customer> CustomerList::page(Database &db, const CustomerQuestion &question,
                                        const CustomerAmounts &amounts, const Paging &paging) {
    if (question.needsAmounts()) {
        const auto [shown, total] = PageOfRows<QString>::cutFrom(ids(db, question, amounts), paging);
        return {CustomerService::getCustomersByIds(db, shown), total};
    }
    // The count takes the same query as the page, so that both follow one filter.
    ListQuery query = queryFor(question);
    query.limit = paging.pageSize;
    query.offset = paging.offset();
    return {CustomerService::getCustomerListPage(db, query),
            CustomerService::getCustomerListCount(db, query)};
}
