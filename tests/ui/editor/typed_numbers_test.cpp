/*
 * Types texts into single fields of the editor, in English and French, and checks that each is
 * either stored as the number it reads as or refused at its own field. Two tables hold the cases,
 * one for the dialog of a line and one for the document itself. Each case switches the language,
 * opens a new editor, types and hands over to expect, which looks at the field, saves, reads one
 * cell and clears the tables for the next case.
 */
#include "ui/editor/editor_test.h"
#include "ui/session/language.h"

namespace {

using Texts = AppLocalizations;
using Text = QString (*)(const Texts &);

/// A text that is typed into one field of a sale of 350, and what becomes of it.
struct Case {
    const char *language;
    Text label;
    const char *typed;
    /// In the file, after the sale was saved.
    const char *cell;
    // Empty when the text must be refused and no row may be found.
    std::optional<double> stored;
    /// At the field, when nothing was stored.
    Text problem = nullptr;
};

QString quantity(const Texts &) {
    return "Quantity";
}

// Wraps a text in a lambda without captures, which converts to a plain function pointer. The text
// is thus looked up when the case runs, in the language set by then.
#define TEXT(key) [](const Texts &texts) { return texts.key(); }

constexpr Text price = TEXT(fieldUnitPriceLabel);
constexpr Text extraCost = TEXT(fieldExtraCostLabel);
constexpr Text lineDiscount = TEXT(fieldDiscountLabel);
constexpr Text lineTax = TEXT(fieldTaxRateLabel);
constexpr Text charge = TEXT(labelAmount);
constexpr Text discount = TEXT(createInvoiceDiscountFieldLabel);
constexpr Text taxRate = TEXT(createInvoiceDefaultTaxRateLabel);
constexpr Text payment = TEXT(paymentDialogAmountPaidLabel);
constexpr Text phone = TEXT(fieldPhoneLabel);

constexpr Text unclear = TEXT(fieldUnclearNumberMessage);
constexpr Text notWhole = TEXT(fieldWholeNumberMessage);
constexpr Text phoneTooLong = TEXT(fieldPhoneTooLongMessage);
constexpr Text discountTooHigh = TEXT(discountTooHighMessage);

QString soldWhole(const Texts &texts) {
    // The refusal quotes the label of the setting that would allow fractions, so both come from
    // the same language.
    return texts.lineWholeQuantityMessage(texts.invoiceSettingsAllowFractionalQtyLabel());
}

QString notPercent(const Texts &texts) {
    return texts.fieldRangeMessage(0, 100);
}

constexpr char quantityCell[] = "SELECT quantity FROM invoice_items";
constexpr char priceCell[] = "SELECT product_price FROM invoice_items";
constexpr char extraCostCell[] = "SELECT extra_cost FROM invoice_items";
constexpr char lineDiscountCell[] = "SELECT discount FROM invoice_items";
constexpr char lineTaxCell[] = "SELECT product_tax_rate FROM invoice_items";
constexpr char chargeCell[] = "SELECT json_extract(additional_costs, '$[0].amount') FROM invoices";
constexpr char discountCell[] = "SELECT invoice_discount_value FROM invoices";
// The rate is stored as a fraction and compared as a percentage, so 5.5 stands for a stored 0.055.
constexpr char taxRateCell[] = "SELECT tax_rate * 100 FROM invoices";
// Yields 1 if the phone was stored exactly as typed, which lets a text pass through the same
// numeric comparison as the other cells.
constexpr char phoneCell[] = "SELECT customer_phone = '+91 98765 43210' FROM invoices";
constexpr char paymentCell[] = "SELECT amount_paid FROM invoice_payments";

// The same text can differ by language: "37,50" is 37.5 in French but unclear in English. "1.250"
// is unclear in French, while "1.250,50" shows which sign is the decimal one. A discount may equal
// the line's 350 but not exceed it.
const Case lineCases[] = {
    {"en", quantity, "3", quantityCell, 3},
    {"en", quantity, "2.5", quantityCell, {}, soldWhole},
    {"fr", quantity, "2,5", quantityCell, {}, soldWhole},
    {"en", quantity, "1/2", quantityCell, {}, notWhole},
    {"en", price, "1,250.50", priceCell, 1250.5},
    {"en", price, "37,50", priceCell, {}, unclear},
    {"fr", price, "37,50", priceCell, 37.5},
    {"fr", price, "1.250", priceCell, {}, unclear},
    {"fr", price, "1.250,50", priceCell, 1250.5},
    {"en", extraCost, "Rs. 20", extraCostCell, 20},
    {"en", extraCost, "5 kg", extraCostCell, {}, unclear},
    {"en", lineDiscount, "350", lineDiscountCell, 350},
    {"en", lineDiscount, "500", lineDiscountCell, {}, discountTooHigh},
    {"fr", lineDiscount, "0,5", lineDiscountCell, 0.5},
    {"en", lineTax, "12%", lineTaxCell, 12},
    {"en", lineTax, "5.5", lineTaxCell, {}, notWhole},
    {"en", lineTax, "150", lineTaxCell, {}, notPercent},
};

// "0.25" is a quarter of a percent and not a fraction of one. An empty tax rate is refused and not
// taken as 0.
const Case documentCases[] = {
    {"en", charge, "1,200", chargeCell, 1200},
    {"en", charge, "-40.50", chargeCell, -40.5},
    {"en", charge, "12,00", chargeCell, {}, unclear},
    {"fr", charge, "12,5", chargeCell, 12.5},
    {"en", discount, "50", discountCell, 50},
    {"en", discount, "200 %", discountCell, {}, notPercent},
    {"fr", discount, "2,5", discountCell, 2.5},
    {"en", taxRate, "0.25", taxRateCell, 0.25},
    {"en", taxRate, "5,5", taxRateCell, {}, unclear},
    {"fr", taxRate, "5,5 %", taxRateCell, 5.5},
    {"en", taxRate, "", taxRateCell, {}, notPercent},
    {"en", payment, "1,50", paymentCell, {}, unclear},
    {"fr", payment, "1,50", paymentCell, 1.5},
    {"en", phone, "+91 98765 43210", phoneCell, 1},
    {"en", phone, "98765 43210 / 91234 5", phoneCell, {}, phoneTooLong},
};

class EditorTypedNumbersTest : public EditorTest {
protected:
    // The language outlives the test, so it is set back for whatever runs next.
    ~EditorTypedNumbersTest() override { useLanguage("en"); }

    /// A line by hand of 350, with this in one of its fields.
    void typeLine(const Case &one) {
        const Texts &texts = Texts::of();
        key(Qt::Key_M, Qt::ControlModifier);
        type(texts.fieldItemNameLabel(), "Fitting");
        type(price(texts), "350");
        // Comes after the price, so that a case about the price replaces the 350.
        type(one.label(texts), one.typed);
        press(texts.actionAdd());
    }

    void expect(const Case &one) {
        const QString label = one.label(Texts::of());
        const std::string what = std::string(one.language) + ": " + label.toStdString() + " " + one.typed;
        // The field is gone with its dialog, or with the editor, when all was well.
        if (one.problem) {
            ASSERT_TRUE(field(label)) << what;
            EXPECT_EQ(field(label)->accessibleDescription(), one.problem(Texts::of())) << what;
            // A refusal puts the cursor into the field and leaves the text as it was typed, ready
            // to be corrected.
            EXPECT_TRUE(field(label)->hasFocus()) << what;
            EXPECT_EQ(field(label)->text(), one.typed) << what;
            key(Qt::Key_Escape);
        }
        // Saves after a refusal as well, to show that the refused text does not reach the file.
        key(Qt::Key_S, Qt::ControlModifier);
        const auto cell = inDatabase([cell = one.cell](Database &db) {
            Query rows = db.query(cell);
            return rows.next() ? std::optional(rows.get<double>(0)) : std::nullopt;
        });
        // Whether there is a value is compared first, because the line below treats no value as 0.
        EXPECT_EQ(cell.has_value(), one.stored.has_value()) << what;
        EXPECT_NEAR(cell.value_or(0), one.stored.value_or(0), 1e-9) << what;
        messages();
        // The cell queries take the first row they find, so rows of an earlier case would answer
        // for the next one. The stock is filled up again because the cases sell from it.
        run("DELETE FROM invoice_payments");
        run("DELETE FROM invoice_items");
        run("DELETE FROM invoices");
        run("UPDATE products SET stock = 5");
    }
};

TEST_F(EditorTypedNumbersTest, ALineIsStoredAsItReadsOrItsFieldSaysWhyNot) {
    for (const Case &one : lineCases) {
        useLanguage(one.language);
        open({});
        model->edit([](EditorState &state) {
            state.form.customer.name = "Asha";
            // Tax and extra cost have a field in the line's dialog only with these switched on.
            state.form.perItemTax = true;
            state.settings.columnsConfig.extraCost = true;
        });
        typeLine(one);
        expect(one);
    }
}

TEST_F(EditorTypedNumbersTest, ADocumentIsStoredAsItReadsOrItsFieldSaysWhyNot) {
    for (const Case &one : documentCases) {
        useLanguage(one.language);
        open({});
        fill();
        model->edit([](EditorState &state) {
            // Sets up a valid payment and charge, so that their fields are there and only the text
            // under test can be refused.
            state.form.paymentStatus = PaymentStatus::partial;
            state.form.paymentAmount = "1";
            state.form.additionalCosts = {{"Freight", "10"}};
            state.form.showAdditionalCosts = true;
        });
        type(one.label(Texts::of()), one.typed);
        // Document fields are judged on saving, so this has to come before expect looks for the
        // problem.
        key(Qt::Key_S, Qt::ControlModifier);
        expect(one);
    }
}

TEST_F(EditorTypedNumbersTest, AChargeNeedsANameAlsoWhereItIsFoldedAway) {
    open({});
    fill();
    // The charges stay folded here, so the refused save has to unfold them before the label field
    // can be found and take its message.
    model->edit([](EditorState &state) { state.form.additionalCosts = {{"", "1,200"}}; });
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_TRUE(stored().isEmpty());
    ASSERT_TRUE(field("Label"));
    EXPECT_EQ(field("Label")->accessibleDescription(), Texts::of().chargeLabelMissingMessage());
    type("Label", "Freight");
    key(Qt::Key_S, Qt::ControlModifier);
    ASSERT_EQ(stored().size(), 1);
    EXPECT_EQ(stored().first().additionalCostsTotal(), 1200);
}

} // namespace
