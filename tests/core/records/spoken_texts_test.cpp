/*
 * Checks the sentences made for reading an invoice aloud: "INV-00000412" is spoken as 412, three
 * lamps at 500 as 1500 rupees, and the date with its day first.
 */
#include "core/records/spoken_texts.h"
#include "core/text/app_date.h"

#include <gtest/gtest.h>

namespace {

TEST(SpokenTextsTest, ReadsADocument) {
    const AppLocalizations &texts = lookupAppLocalizations("en");
    Invoice invoice;
    invoice.customer.name = "Meena Joshi";
    InvoiceItem lamps{.quantity = 3};
    lamps.product.price = 500;
    invoice.items = {lamps};
    invoice.type = "Invoice";
    invoice.dueDate = AppDate::parse("2026-12-03");
    EXPECT_EQ(SpokenTexts::invoiceSentence(texts, invoice, "INV-00000412"),
              "Invoice 412 for Meena Joshi. Total 1500 rupees. Payment is due on 03/12/2026.");
    // A whole amount is spoken without decimals, a broken one with two.
    EXPECT_EQ(SpokenTexts::total(texts, 1500.5, "EUR"), "Total 1500.50 EUR.");
}

} // namespace
