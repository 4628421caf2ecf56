/*
 * Checks that saving the customer of a sale moves the sale, its credit note and the credit from
 * that note to the stored customer with the same phone and the same name in other letters. It runs
 * once from the sale and once from the note, as either must give the same result.
 */
#include "core/sales/customer_of_sale.h"
#include "core/sales/notes/return_service.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

TEST(CustomerOfSaleTest, NotesAndTheirCreditGoWithTheSale) {
    for (const bool fromTheNote : {false, true}) {
        Shop shop;
        insertRecord<Customer>(shop, {.id = "asha", .name = "Asha", .phone = "98"});
        const Customer typed{.id = "typed", .name = "ASHA", .phone = "98"};
        Invoice sale = shop.document();
        sale.customer = typed;
        shop.stored(sale);
        Invoice note = shop.creditNote(sale, {Shop::item("tea", 1, 40)}, CreditSettlement::customerCredit);
        note.customer = typed;
        ReturnService::createCreditNote(shop, note);
        Invoice other = shop.document();
        // Same name and phone, but no tie to the sale, so this invoice must keep its own customer.
        other.customer = {.id = "other", .name = "Asha", .phone = "98"};
        shop.stored(other);

        const CustomerSaveResult result = saveCustomerOf(shop, fromTheNote ? note : sale, {.details = typed});
        EXPECT_EQ(result.outcome, CustomerSaveResult::Found);
        EXPECT_EQ(shop->values<QString>("SELECT customer_id || customer_name FROM invoices ORDER BY id"),
                  QStringList({"ashaASHA", "ashaASHA", "otherAsha"}));
        EXPECT_EQ(ReturnService::getRemainingCustomerCredit(shop, "INR", "asha", "Asha"), 40);
    }
}

} // namespace
