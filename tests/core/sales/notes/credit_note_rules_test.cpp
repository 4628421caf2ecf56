/*
 * Works out what a credit note may still give back for a sale, without a database. creditNoteFor
 * takes the sale and the lines already returned, matches those to the lines sold and builds a note
 * from the rest. Its last argument decides whether additional costs such as freight are given back
 * too. refuseTooMuchReturned checks a finished note against the same limits.
 */
#include "core/sales/notes/credit_note_rules.h"
#include "support/shop.h"

#include <gtest/gtest.h>

namespace {

// The freight of 50 is in each sale so that a total shows whether additional costs were included.
Invoice saleOf(const QList<InvoiceItem> &items) {
    Invoice sale{.id = "1", .items = items, .type = "Invoice"};
    sale.additionalCosts = {{"Freight", 50}};
    return sale;
}

TEST(CreditNoteRulesTest, TakesBackWhatIsLeftInTheOrderOfTheSale) {
    struct Case {
        double returned;
        QList<double> quantities;
    };

    const Invoice sale = saleOf({Shop::item("tea", 5), Shop::item("rice", 1.2), Shop::item("tea", 3)});
    // With 6 tea returned, the line of 3 is used up and the line of 5 gives the other 3, so 2 are
    // left. Returning 9 of 8 leaves no negative line. For rice, 1.2 - 0.9 must come out as exactly
    // 0.3, which plain doubles miss.
    for (const auto &[returned, expected] :
         {Case{0, {5, 0.3, 3}}, {2, {5, 0.3, 1}}, {6, {2, 0.3}}, {8, {0.3}}, {9, {0.3}}}) {
        QList<double> quantities;
        for (const InvoiceItem &item :
             creditNoteFor(sale, {Shop::item("tea", returned), Shop::item("rice", 0.9)}, true).items) {
            quantities.append(item.quantity);
            EXPECT_NE(item.id, sale.items[0].id);
        }
        EXPECT_EQ(quantities, expected) << returned;
    }
    EXPECT_TRUE(creditNoteFor(sale, {Shop::item("tea", 8), Shop::item("rice", 1.2)}, true).items.isEmpty());
}

TEST(CreditNoteRulesTest, GivesBackThePriceOfTheSale) {
    Invoice sale = saleOf({Shop::item("tea", 10, 100), Shop::item("rice", 10, 100)});
    sale.items[0].discount = 30;
    sale.items[0].extraCost = 5;
    sale.items[0].unitPrice = 90;
    sale.items[1].discount = 2;
    sale.items[1].discountPerUnit = true;
    sale.invoiceDiscountType = InvoiceDiscountType::amount;
    sale.invoiceDiscountValue = 100;
    EXPECT_EQ(creditNoteFor(sale, {}, true).total(), sale.total());

    // 3 of 10 tea are left, so the line keeps 3/10 of its discount of 30 and of its extra cost of
    // 5. The discount on rice is per unit and stays 2.
    const Invoice part = creditNoteFor(sale, {Shop::item("tea", 7), Shop::item("rice", 5)}, false);
    EXPECT_EQ(part.items[0].discount, 9);
    EXPECT_EQ(part.items[0].extraCost, 1.5);
    EXPECT_EQ(part.items[0].unitPrice, 90);
    EXPECT_EQ(part.items[1].discount, 2);
    // 262.5 + 490 of 875 + 980.
    EXPECT_EQ(part.invoiceDiscountValue, 40.57);
    EXPECT_TRUE(part.additionalCosts.isEmpty());

    // A percentage applies to whatever is left, so it is not scaled down like an amount.
    sale.invoiceDiscountType = InvoiceDiscountType::percent;
    EXPECT_EQ(creditNoteFor(sale, {Shop::item("tea", 7)}, false).invoiceDiscountValue, 100);
}

TEST(CreditNoteRulesTest, ALineDiscountIsTakenOffOnce) {
    InvoiceItem sold = Shop::item("tea", 5, 100);
    sold.discount = 40;
    InvoiceItem returned = Shop::item("tea", 2, 100);
    // A discount on the returned line is subtracted from the 40 sold: 40 - 16 = 24. If the return
    // has none, the rest gets its share by quantity, 40 * 3 / 5 = 24.
    for (const auto &[taken, left] : {std::pair(16, 24), {40, 0}, {25, 15}, {0, 24}}) {
        returned.discount = taken;
        EXPECT_EQ(creditNoteFor(saleOf({sold}), {returned}, false).items[0].discount, left) << taken;
    }
}

TEST(CreditNoteRulesTest, APartReturnGivesBackItsPartOfANegativeCharge) {
    Invoice sale = saleOf({Shop::item("tea", 10, 90), Shop::item("cup", 1, 100)});
    sale.additionalCosts.append({"Rebate", -100});
    // Freight of 50 and the rebate of -100 add up to -50, which becomes a discount of 50 on goods
    // worth 1000. The cup bears a tenth of it: 100 - 5 = 95, which leaves 855 of 950 and 45 of the
    // discount.
    const Invoice whole = withDeductionsAsDiscount(sale);
    EXPECT_EQ(whole.total(), sale.total());
    EXPECT_EQ(creditNoteFor(whole, {}, true).total(), sale.total());
    const Invoice cup = creditNoteFor(whole, {Shop::item("tea", 10, 90)}, false);
    EXPECT_EQ(cup.total(), 95);
    EXPECT_EQ(leftOf(whole, {cup}).total, 855);
    EXPECT_EQ(leftOf(whole, {cup}).discount, 45);
}

TEST(CreditNoteRulesTest, AReturnBelongsToTheLineWithItsCosts) {
    // Both lines come to 30 a piece, (100 - 90 + 20) and (400 - 280) / 4, so that price cannot
    // tell them apart. The discount and extra cost must decide.
    InvoiceItem one = Shop::item("tea", 1, 100);
    one.discount = 90;
    one.extraCost = 20;
    InvoiceItem four = Shop::item("tea", 4, 100);
    four.discount = 280;
    const Invoice sale = saleOf({one, four});
    EXPECT_EQ(creditNoteFor(sale, {one}, false).items[0].quantity, 4);
    EXPECT_EQ(creditNoteFor(sale, {four}, false).items[0].quantity, 1);
}

TEST(CreditNoteRulesTest, TheNotesOfASaleGiveBackWhatItCost) {
    const auto tea = [](double quantity, double price, double extraCost = 0, double percent = 0) {
        InvoiceItem item = Shop::item("tea", quantity, price);
        item.extraCost = extraCost;
        item.discount = percent;
        item.discountIsPercent = true;
        return item;
    };
    const struct {
        QList<InvoiceItem> sold;
        QList<InvoiceItem> returned;
        double left;
    } cases[] = {{{tea(2, 150), tea(2, 100)}, {tea(1, 150)}, 350},
                 {{tea(2, 150), tea(2, 100)}, {tea(1, 100)}, 400},
                 {{tea(2, 100), tea(2, 150)}, {tea(1, 120), tea(2, 150)}, 100},
                 {{tea(1, 100), tea(1, 50)}, {tea(1, 90)}, 50},
                 {{tea(2, 100, 12)}, {tea(1, 100, 12)}, 100},
                 {{tea(2, 100, 12)}, {tea(1, 100, 6)}, 106},
                 {{tea(5, 100), tea(5, 100, 0, 50)}, {tea(5, 100)}, 250},
                 {{tea(5, 100), tea(5, 100, 0, 50)}, {tea(5, 100, 0, 50)}, 500}};
    for (const auto &one : cases)
        EXPECT_EQ(creditNoteFor(saleOf(one.sold), one.returned, false).total(), one.left) << &one - cases;
}

TEST(CreditNoteRulesTest, CountsAProductOverAllLines) {
    const Invoice sale = saleOf({Shop::item("tea", 1.2), Shop::item("rice", 3)});
    // Leaves 2 rice and 0.3 tea to return. The lines of a product are added up first, so 1 + 1.5
    // rice is refused though neither line is too much alone.
    const QHash<QString, double> returned{{"tea", 0.9}, {"rice", 1}};
    const auto refusal = [&](const QList<InvoiceItem> &items) {
        return refusalOf([&] { refuseTooMuchReturned(saleOf(items), sale, returned); });
    };
    EXPECT_EQ(refusal({Shop::item("rice", 1), Shop::item("rice", 1), Shop::item("tea", 0.3)}), "");
    EXPECT_EQ(refusal({Shop::item("rice", 1), Shop::item("rice", 1.5)}), "rice: cannot return more than 2");
    EXPECT_EQ(refusal({Shop::item("tea", 0.31)}), "tea: cannot return more than 0.3");
    EXPECT_EQ(refusal({Shop::item("salt", 1)}), "salt: cannot return more than 0");
}

} // namespace
