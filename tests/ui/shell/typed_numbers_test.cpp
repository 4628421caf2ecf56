/*
 * Types numbers and number-like texts into the fields of several pages and checks what reaches the
 * database. One table drives it: a case names a language, a place to type, a field, the typed text
 * and a query for the cell concerned. The place opens its page through a method of the fixture and
 * lists the buttons that save. The cell is read before typing and after saving, so a refused value
 * must leave it as it was and put a message at its field. All cases share one database, one after
 * the other, and each closes its page at the end.
 */
#include "core/purchases/supplier_service.h"
#include "support/company_page.h"
#include "ui/customers/customer_management_screen.h"
#include "ui/dialogs/products/new_product_dialog.h"
#include "ui/products/product_management_screen.h"
#include "ui/purchases/bills/purchase_bill_management_screen.h"
#include "ui/purchases/suppliers/supplier_management_screen.h"
#include "ui/session/language.h"
#include "ui/session/session.h"
#include "ui/settings/company/company_info_screen.h"
#include "ui/settings/invoices/invoice_settings_screen.h"
#include "ui/settings/onboarding/onboarding_screen.h"

namespace {

using Texts = AppLocalizations;
using Text = QString (*)(const Texts &);

// A lambda without captures converts to the plain function pointer Text. The wording is thus
// looked up when it is called, in the language set by then, and not when the constant is made.
#define TEXT(key) [](const Texts &texts) { return texts.key(); }

// A text is unclear when it can't be read as one number in the current language, as "37,50" in
// English. It is not whole when it reads well but has a fraction, as "2.5", or is no plain number,
// as "A-501".
constexpr Text unclear = TEXT(fieldUnclearNumberMessage);
constexpr Text notWhole = TEXT(fieldWholeNumberMessage);
constexpr Text phoneTooLong = TEXT(fieldPhoneTooLongMessage);
constexpr Text invalid = TEXT(purchaseBillMgmtInvalidValueMessage);

// Must give the same bounds as the rate fields: 151 and 1800 lie above them, and an empty default
// rate gets this message too.
QString notPercent(const Texts &texts) {
    return texts.fieldRangeMessage(0, 100);
}

// Zero is below the range and refused, while an empty field is stored as 1.
QString noStartingNumber(const Texts &texts) {
    return texts.fieldRangeMessage(1, 99'999'999);
}

// The table tries both sides of this limit: 20 digits are stored, 21 are refused.
QString accountTooLong(const Texts &texts) {
    return texts.fieldTooLongMessage(20);
}

// "HDFC00012345" has 12 characters, one more than this allows.
QString codeTooLong(const Texts &texts) {
    return texts.fieldTooLongMessage(11);
}

/// The pages with numbers, but for the editor.
class PagesTypedNumbersTest : public CompanyPage {
public:
    // The stock of -3 and the tax rate of 150 are put straight into the database, past the fields
    // that would refuse such a rate. The cases on the stored product need them to show that old
    // values survive an edit of another field. The supplier is there for the bill to pick.
    PagesTypedNumbersTest() {
        inDatabase([](Database &db) {
            insertRecord<Product>(db, {.id = "odd", .name = "Odd", .stock = -3, .taxRate = 150});
            SupplierService::insertSupplier(db, {.id = "mill", .name = "Mill"});
        });
        Session::instance().setUser(admin);
    }

    // The language outlives the fixture, so a test that ended in French would otherwise pass it on
    // to the next one.
    ~PagesTypedNumbersTest() override { useLanguage("en"); }

    // Fills in the name and both prices, so that the field of the case is the one left to decide
    // whether the product is saved. The counter goes up first, which gives "Soap 1", "Soap 2" and
    // so on, and no two products of a test share a name.
    void openNewProduct() {
        showNewProductDialog(&page, {}, [](const Product &) {});
        finish();
        const Texts &texts = Texts::of();
        type(texts.fieldNameLabel(), QString("Soap %1").arg(++products));
        type(texts.productMgmtSalePriceLabel(), "5");
        type(texts.productColumnsPurchasePriceLabel(), "4");
    }

    void openStoredProduct() {
        screen = show(new ProductManagementScreen(admin, [] {}));
        act(Texts::of().actionEdit());
    }

    // Leaves a line with a product and a cost of 8, ready to be added. A case on the quantity or
    // the rate needs that cost; a case on the cost types its own in its place.
    void openBillLine() {
        const Texts &texts = Texts::of();
        screen = show(new PurchaseBillManagementScreen(admin));
        press(texts.purchaseBillMgmtNewBillButton());
        pick(texts.purchaseBillMgmtSupplierRequiredLabel(), "Mill");
        pick(texts.purchaseBillMgmtSearchProductsHint(), "Odd");
        type(texts.purchaseBillMgmtCostPerUnitLabel(), "8");
    }

    void openGeneralSettings() {
        screen = show(new InvoiceSettingsScreen([] {}));
    }

    void openTaxSettings() {
        openGeneralSettings();
        press(Texts::of().invoiceSettingsSectionTax());
    }

    void openWizard() {
        screen = show(new OnboardingScreen(std::make_shared<OnboardingPlace>(), [] {}));
        press(Texts::of().actionContinue());
    }

    // The account number is filled in for the case on the bank code. A case on the number itself
    // types over it.
    void openBankAccount() {
        screen = show(new CompanyInfoScreen(std::make_shared<std::optional<CompanyDetails>>(), [] {}));
        press(Texts::of().companyInfoAddBankAccountButton());
        type(Texts::of().fieldAccountNumberLabel(), "1");
    }

    void openNewSupplier() {
        screen = show(new SupplierManagementScreen(admin));
        press(Texts::of().supplierMgmtAddSupplierButton());
        type(Texts::of().fieldNameLabel(), "Agro");
    }

    void openNewCustomer() {
        screen = show(new CustomerManagementScreen(admin));
        press(Texts::of().customerMgmtNewCustomerButton());
        type(Texts::of().fieldNameLabel(), "Ravi");
    }

    // Dialogs may lie on top of each other, so they are closed from the top down until none is
    // left. Each needs finish() before the next look, or the one just closed could be found again.
    // The new product dialog is opened without a screen; the pointer is null then, and deleting
    // null does nothing.
    void close() {
        while (Overlay *dialog = Overlay::top(&page)) {
            dialog->close();
            finish();
        }
        delete screen;
        messages();
    }

    const User admin{.id = "user-001", .userType = "admin"};
    // Becomes null by itself when the screen is destroyed, so close() can't delete the same screen
    // twice.
    QPointer<QWidget> screen;
    int products = 0;

    /// Where numbers are typed, and how they get into the file from there.
    struct Place {
        // A pointer to a method, to be called on the running fixture.
        void (PagesTypedNumbersTest::*open)();
        // Pressed in this order. A bill needs two: the line is added first, then the draft is
        // saved.
        QList<Text> save;
    };

    // Each row of the table sets either the stored value or the problem, not both. The loop takes
    // a problem as the sign that saving must fail.
    struct Case {
        const char *language;
        // Refers to a local of the test, which has to be declared before the table and live as
        // long.
        const Place &place;
        Text label;
        const char *typed;
        const char *cell;
        /// None when the cell keeps what was there.
        std::optional<QString> stored;
        /// At the field, when nothing was stored.
        Text problem = nullptr;
    };
};

// The labels by which the fields are found. A tax rate has a different one for a new product, for
// a stored product or bill line, and for the default, so the constants can't be swapped.
constexpr Text taxOfNew = TEXT(productMgmtTaxPercentLabel);
constexpr Text rate = TEXT(fieldTaxRateLabel);
constexpr Text stock = TEXT(labelStock);
constexpr Text limit = TEXT(productMgmtLowStockLimitLabel);
constexpr Text salePrice = TEXT(productMgmtSalePriceLabel);
constexpr Text price = TEXT(productMgmtPriceLabel);
constexpr Text quantity = TEXT(purchaseBillMgmtQuantityLabel);
constexpr Text cost = TEXT(purchaseBillMgmtCostPerUnitLabel);
constexpr Text startingNumber = TEXT(onboardingInvoiceStartingNumberLabel);
constexpr Text defaultRate = TEXT(onboardingDefaultTaxRateLabel);

constexpr Text accountNumber = TEXT(fieldAccountNumberLabel);
constexpr Text phone = TEXT(fieldPhoneLabel);

// The label is the same in every language, but the function takes the texts all the same to fit
// the type Text.
QString bankCode(const Texts &) {
    return "IFSC Code";
}

// The highest rowid comes first, so a row just inserted is the one that is read. After a refusal
// the newest row is still the earlier one, and the value equals the one from before.
constexpr char newestTax[] = "SELECT tax_rate FROM products ORDER BY rowid DESC";
constexpr char newestStock[] = "SELECT stock FROM products ORDER BY rowid DESC";
constexpr char newestLimit[] = "SELECT low_stock_limit FROM products ORDER BY rowid DESC";
constexpr char newestPrice[] = "SELECT price FROM products ORDER BY rowid DESC";
// Joins three columns, so that a case on one of them also shows that the other two kept their
// values. The price is a real number and reads "80.0" when joined.
constexpr char oddOne[] = "SELECT price || ' ' || stock || ' ' || tax_rate FROM products WHERE id = 'odd'";
constexpr char billQuantity[] = "SELECT quantity FROM purchase_bill_items ORDER BY rowid DESC";
constexpr char billCost[] = "SELECT cost_per_unit FROM purchase_bill_items ORDER BY rowid DESC";
constexpr char billRate[] = "SELECT tax_rate FROM purchase_bill_items ORDER BY rowid DESC";
constexpr char startCell[] = "SELECT value FROM settings WHERE key = 'invoice_starting_number'";
// Reads the number of the first account in the list. The case on the bank code uses this cell too:
// had that account been saved, its number 1 would show up here.
constexpr char accountCell[] =
    "SELECT json_extract(value, '$[0].accountNumber') FROM settings WHERE key = 'bank_accounts'";
constexpr char supplierPhone[] = "SELECT phone FROM suppliers ORDER BY rowid DESC";
constexpr char customerPhone[] = "SELECT phone FROM customers ORDER BY rowid DESC";
constexpr char rateCell[] = "SELECT value FROM settings WHERE key = 'default_tax_rate'";

TEST_F(PagesTypedNumbersTest, ANumberIsStoredAsItReadsOrItsFieldSaysWhyNot) {
    const Place newProduct{&PagesTypedNumbersTest::openNewProduct, {TEXT(productMgmtSaveProductButton)}};
    const Place storedProduct{&PagesTypedNumbersTest::openStoredProduct,
                              {TEXT(productMgmtSaveChangesButton)}};
    const Place billLine{&PagesTypedNumbersTest::openBillLine,
                         {TEXT(actionAdd), TEXT(purchaseBillMgmtSaveDraftButton)}};
    const Place generalSettings{&PagesTypedNumbersTest::openGeneralSettings, {TEXT(actionSave)}};
    const Place taxSettings{&PagesTypedNumbersTest::openTaxSettings, {TEXT(actionSave)}};
    const Place wizard{&PagesTypedNumbersTest::openWizard, {TEXT(actionContinue)}};
    const Place bankAccount{&PagesTypedNumbersTest::openBankAccount, {TEXT(actionSave)}};
    const Place newSupplier{&PagesTypedNumbersTest::openNewSupplier, {TEXT(supplierMgmtAddSupplierButton)}};
    const Place newCustomer{&PagesTypedNumbersTest::openNewCustomer, {TEXT(customerMgmtSaveCustomerButton)}};
    // The same characters mean different things by language. In French "1.250,50" is 1250.5, with
    // the dot between thousands and the comma before the fraction, but "1.250" alone is refused as
    // unclear. In English "1,250" is 1250 and "5,5" is unclear. Tax rates of products must be
    // whole, whereas bill lines and the default rate take fractions such as 5.5 and 0.25.
    const Case cases[] = {
        {"en", newProduct, taxOfNew, "2.5", newestTax, {}, notWhole},
        {"en", newProduct, taxOfNew, "12 %", newestTax, "12"},
        {"en", newProduct, stock, "12.5", newestStock, {}, notWhole},
        {"en", newProduct, stock, "1,200", newestStock, "1200"},
        {"fr", newProduct, limit, "2,5", newestLimit, {}, notWhole},
        {"fr", newProduct, salePrice, "1.250,50", newestPrice, "1250.5"},
        {"en", newProduct, salePrice, "37,50", newestPrice, {}, unclear},
        // What was stored passes, however odd.
        {"en", storedProduct, price, "80", oddOne, "80.0 -3 150"},
        {"en", storedProduct, rate, "2.5", oddOne, {}, notWhole},
        {"en", storedProduct, rate, "151", oddOne, {}, notPercent},
        {"fr", storedProduct, stock, "12,5", oddOne, {}, notWhole},
        {"fr", billLine, quantity, "2,5", billQuantity, "2.5"},
        {"fr", billLine, cost, "12,50", billCost, "12.5"},
        {"fr", billLine, cost, "1.250", billCost, {}, unclear},
        {"fr", billLine, rate, "5,5 %", billRate, "5.5"},
        {"en", billLine, rate, "1800", billRate, {}, notPercent},
        {"en", billLine, quantity, "1/2", billQuantity, {}, unclear},
        {"en", billLine, quantity, "0", billQuantity, {}, invalid},
        {"en", billLine, cost, "1,250", billCost, "1250.0"},
        {"en", generalSettings, startingNumber, "A-501", startCell, {}, notWhole},
        {"en", generalSettings, startingNumber, "0", startCell, {}, noStartingNumber},
        {"en", generalSettings, startingNumber, "1,001", startCell, "1001"},
        {"en", generalSettings, startingNumber, "", startCell, "1"},
        {"en", taxSettings, defaultRate, "12%", rateCell, "12.0"},
        {"en", taxSettings, defaultRate, "", rateCell, {}, notPercent},
        {"en", taxSettings, defaultRate, "0.25", rateCell, "0.25"},
        {"fr", taxSettings, defaultRate, "5,5", rateCell, "5.5"},
        {"en", taxSettings, defaultRate, "5,5", rateCell, {}, unclear},
        {"en", wizard, defaultRate, "", rateCell, {}, notPercent},
        {"fr", wizard, defaultRate, "0,25", rateCell, "0.25"},
        {"en", wizard, startingNumber, "A-501", startCell, {}, notWhole},
        {"en", wizard, startingNumber, "2,001", startCell, "2001"},
        {"en", bankAccount, accountNumber, "123456789012345678901", accountCell, {}, accountTooLong},
        {"en", bankAccount, bankCode, "HDFC00012345", accountCell, {}, codeTooLong},
        {"en", bankAccount, accountNumber, "12345678901234567890", accountCell, "12345678901234567890"},
        {"en", newSupplier, phone, "98765 43210 / 91234 5", supplierPhone, {}, phoneTooLong},
        {"en", newSupplier, phone, "+91 98765 43210", supplierPhone, "+91 98765 43210"},
        {"en", newCustomer, phone, "98765 43210 / 91234 5", customerPhone, {}, phoneTooLong},
        {"en", newCustomer, phone, "+91 98765 43210", customerPhone, "+91 98765 43210"},
    };
    for (const Case &one : cases) {
        // Has to come before the page is opened and before any label is looked up, or the fields
        // would be searched for in the language of the case before.
        useLanguage(one.language);
        const Texts &texts = Texts::of();
        const QString label = one.label(texts);
        const std::string what = std::string(one.language) + ": " + label.toStdString() + " " + one.typed;
        // A missing row reads as an empty text, so a setting that was not stored yet can be
        // compared like any other.
        const auto cell = [&] {
            return inDatabase([sql = one.cell](Database &db) { return db.value<QString>(sql).value_or(""); });
        };
        (this->*one.place.open)();
        // Earlier cases leave their values behind, so the starting point is read anew for each
        // case.
        const QString before = cell();
        type(label, one.typed);
        // When a problem is expected, the first button must already be refused. For a bill line
        // that is the one that adds it, and the draft is not saved at all.
        for (const Text button : one.place.save) {
            press(button(texts));
            if (one.problem)
                break;
        }
        // If the field is gone although a problem was expected, the dialog took the value. The
        // other branch then reports it, without reading from a null field.
        if (one.problem && field(label)) {
            EXPECT_EQ(field(label)->accessibleDescription(), one.problem(texts)) << what;
            EXPECT_TRUE(field(label)->hasFocus()) << what;
            EXPECT_EQ(field(label)->text(), one.typed) << what;
        } else {
            EXPECT_FALSE(one.problem) << what;
        }
        // For a refused value this compares with what was there before, so a message at the field
        // does not suffice if something was stored anyway.
        EXPECT_EQ(cell(), one.stored.value_or(before)) << what;
        close();
    }
}

} // namespace
