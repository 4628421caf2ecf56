/*
 * Saves the customer typed for a document and, when the list already has that customer, moves the
 * sale, its notes and their credits to them, in one transaction.
 */
#include "core/sales/customer_of_sale.h"

#include "core/customers/customer_service.h"

namespace {

void passOn(Database &db, const Invoice &document, const QString &customerId) {
    // A note leads to its sale, so starting from either moves the whole group.
    const QString sale = document.originalInvoiceId.value_or(document.id);
    const QString saleAndNotes = "customer_id = ? AND ? IN (id, original_invoice_id)";
    // Credits go first: they are found through the invoices' old customer id, which the next
    // statement overwrites.
    db.run("UPDATE customer_credits SET customer_id = ? WHERE source_id IN (SELECT id FROM invoices WHERE " +
               saleAndNotes + ")",
           customerId, document.customer.id, sale);
    db.run("UPDATE invoices SET customer_id = ? WHERE " + saleAndNotes, customerId, document.customer.id,
           sale);
}

} // namespace

CustomerSaveResult saveCustomerOf(Database &db, const Invoice &document, CustomerToSave customer) {
    return db.transaction([&]() -> CustomerSaveResult {
        customer.details.id = document.customer.id;
        customer.answer = CustomerAnswer::UseFound;
        const CustomerSaveResult result = saveCustomer(db, customer);
        // A found number under another name returns before anything is passed on.
        if (result.outcome == CustomerSaveResult::Found &&
            !CustomerService::isSameName(result.customer.name, customer.details.name))
            return {CustomerSaveResult::PhoneTaken, result.customer};
        if (result.customer.id != document.customer.id)
            passOn(db, document, result.customer.id);
        return result;
    });
}
