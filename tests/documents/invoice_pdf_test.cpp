/*
 * Prints sample bills and credit notes and compares the text read back from the paper with what a
 * customer should find there. The usual path is a fresh bill(), a change to its invoice or
 * settings, and textOf, which generates the document, checks its layout and returns its words. The
 * tests on what a note says about its sale build both in a Shop and load the note with
 * SalesDocument::read. The last two need no paper and look at file names and amounts in words.
 */
#include "core/sales/notes/return_service.h"
#include "core/text/maker.h"
#include "documents/paper_checks.h"
#include "documents/sales/document_texts.h"
#include "documents/sales/invoice_pdf.h"
#include "documents/sales/payment.h"
#include "documents/sample_bill.h"
#include "support/shop.h"

using testing::HasSubstr;
using testing::Not;

namespace {

// The tests that loop over layouts read this list, so a layout not entered here goes unchecked by
// them.
const InvoiceTemplate layouts[] = {InvoiceTemplate::classic, InvoiceTemplate::modern,
                                   InvoiceTemplate::minimal, InvoiceTemplate::executive};

// Also demands that faultsOf finds nothing, with margins of 10 at the sides and 0 at top and
// bottom. EXPECT_EQ doesn't stop the test, so one run can report a layout fault and a wrong text.
std::string textOf(const SalesDocument &document) {
    const PdfDocument paper = PDFService::generateInvoicePDFWithSettings(document);
    EXPECT_EQ(faultsOf(paper, {10, 0, 10, 0}), "");
    return saidBy(paper).toStdString();
}

} // namespace

TEST(InvoicePdf, aPlainInvoice) {
    // 2 × 500.00 = 1000.00, and 18% of that is 180.00, which makes 1180.00. Many cases below start
    // from these figures.
    EXPECT_EQ(textOf(bill()),
              "Sunrise Traders & Co INVOICE BILL TO Asha #: INV-00000007 Date: 05/03/2026 16:07 "
              "Sl No Item Name HSN/SAC Qty Price Tax Discount Total "
              "1 Shirt Product 2 500.00 180.00 (18.0%) 0.00 1000.00 "
              "Subtotal ₹ 1000.00 Tax (18%) ₹ 180.00 Total ₹ 1180.00 "
              "Page 1 of 1  -  " +
                  Maker::brandingLine.toStdString());
}

TEST(InvoicePdf, whatTheDocumentAndTheSettingsChange) {
    struct Case {
        const char *name;
        std::function<void(Invoice &, PdfGenerationSettings &)> change;
        QStringList said;
        QStringList unsaid;
    };
    const Case cases[] = {
        {"half a tax each",
         [](Invoice &, PdfGenerationSettings &settings) { settings.showCgstSgst = true; },
         {"CGST SGST", "90.00 (9.0%) 90.00 (9.0%)", "CGST ₹ 90.00 SGST ₹ 90.00"},
         {"Tax (18%)"}},
        {"between states",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             // Both switches are on and the interstate sale wins: the 180.00 stays whole instead
             // of becoming 90.00 and 90.00.
             settings.showCgstSgst = invoice.isInterstate = true;
         },
         {"Price IGST", "180.00 (18.0%)", "IGST ₹ 180.00"},
         {"CGST"}},
        {"abroad there is one tax",
         [](Invoice &, PdfGenerationSettings &settings) {
             // The split is asked for here too, but a company in Nepal gets one tax line, and its
             // gstin is printed as a VAT number.
             settings.showCgstSgst = true;
             settings.companyInfo->country = "Nepal";
             settings.companyInfo->gstin = settings.companyInfo->fssaiCode = "77";
         },
         {"VAT Registration Number: 77", "Tax (18%)"},
         {"CGST", "FSSAI"}},
        {"rates of the items",
         [](Invoice &invoice, PdfGenerationSettings &) {
             // The rate now comes from the product and is a percentage: 5% of 1000.00 is 50.00.
             // The invoice's own taxRate is a fraction, so 0.025 further down means 2.5%.
             invoice.taxMode = TaxMode::perItem;
             invoice.items[0].product.taxRate = 5;
         },
         {"50.00 (5%)", "Tax ₹ 50.00", "Total ₹ 1050.00"},
         {}},
        {"without tax",
         [](Invoice &invoice, PdfGenerationSettings &) { invoice.taxMode = TaxMode::none; },
         {"Price Discount", "Total ₹ 1000.00"},
         {"Tax"}},
        {"an exact rate",
         [](Invoice &invoice, PdfGenerationSettings &) { invoice.taxRate = 0.025; },
         {"(2.5%)", "Tax (2.5%) ₹ 25.00"},
         {}},
        {"discounts",
         [](Invoice &invoice, PdfGenerationSettings &) {
             // The shirt loses 12.5% of 1000.00 = 125.00, the bag 3 × 10.00 = 30.00. That leaves
             // 1300.00 − 155.00 = 1145.00, and the costs of 50.00 and −20.00 bring it to 1175.00.
             // The invoice discount comes last: 10% is 117.50, so 1057.50 remain. Taken before the
             // costs it would be 114.50.
             invoice.taxMode = TaxMode::none;
             invoice.items[0].discount = 12.5;
             invoice.items[0].discountIsPercent = true;
             invoice.items.append(item("Bag", 100, 3));
             invoice.items[1].discount = 10;
             invoice.items[1].discountPerUnit = true;
             invoice.invoiceDiscountValue = 10;
             invoice.additionalCosts = {{"", 50}, {"Rebate", -20}};
         },
         {"125.00 (12.5%) 875.00", "(100.00 - 10.00 = 90.00/item)", "30.00 270.00",
          "Subtotal ₹ 1300.00 Discount -₹ 155.00 Extra Cost ₹ 50.00 Rebate -₹ 20.00 "
          "Extra Discount (10.0%) -₹ 117.50 Total ₹ 1057.50"},
         {}},
        {"net prices without the columns for discount and quantity",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             // With the discount column hidden the rate carries the discount: (1000.00 − 100.00) /
             // 2 = 450.00. The second item has quantity 0, where such a division gives nan, so its
             // plain price of 30.00 must stand.
             settings.showDiscount = settings.showQuantity = false;
             invoice.items[0].discount = 100;
             invoice.items.append(item("Nothing", 30, 0));
         },
         {"Rate Tax Total", "450.00 162.00 (18.0%) 900.00", "30.00 0.00 (18.0%) 0.00"},
         {"nan"}},
        {"rounded, with an old balance",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             // 2 × 500.25 = 1000.50, and the old balance of 99.75 makes 1100.25. Rounding comes
             // after the balance, so the words spell 1100.
             settings.showRoundOff = settings.showPreviousBalance = true;
             invoice.items[0].product.price = 500.25;
             invoice.taxMode = TaxMode::none;
         },
         {"Previous Balance Due ₹ 99.75 Total Due ₹ 1100.25 Round off ₹ -0.25 Net Amount ₹ 1100.00 "
          "One Thousand One Hundred Only"},
         {"-0.00"}},
        {"rounded from the total as it is printed",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             settings.showRoundOff = true;
             // The total is first rounded to the printed 842.63, and 843.00 − 842.63 = 0.37. Taken
             // from the exact 842.625 the difference would be 0.375.
             invoice.items = {item("Shirt", 842.625, 1)};
             invoice.taxMode = TaxMode::none;
         },
         {"Total ₹ 842.63 Round off ₹ 0.37 Net Amount ₹ 843.00"},
         {}},
        {"a price that includes the tax beside one that doesn't",
         [](Invoice &invoice, PdfGenerationSettings &) {
             // The shirt's tax comes on top: 18% of 640.00 is 115.20. The bag's price already
             // holds it: 118.00 / 1.18 = 100.00, so 18.00 is tax.
             invoice.items = {item("Shirt", 640, 1), item("Bag", 118, 1)};
             invoice.items[1].product.priceIncludesTax = true;
         },
         {"640.00 115.20 (18.0%)", "118.00 18.00 (18.0%)"},
         {}},
        {"large figures in large letters",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             // 123456789012.00 + 1180.00 + 99.75 = 123456790291.75. The figures must keep their
             // digits and, through the check in textOf, their place on the page.
             settings.totalsScale = 1.4;
             settings.showPreviousBalance = true;
             invoice.currencySymbol = "Rs.";
             invoice.additionalCosts = {{"Packing and delivery to the door", 123456789012}};
         },
         {"Rs. 123456789012.00", "Total Due Rs. 123456790291.75"},
         {}},
        {"all batch columns",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             for (const char *column :
                  {"storageLocation", "containerNumber", "batchNumber", "manufactureName", "manufactureDate",
                   "expiryDate", "supplierName", "skuCode", "notes"})
                 settings.metadataColumns[column] = true;
             invoice.items[0].product.hsncode = "61091000";
             invoice.items[0].metadata = ProductMetadata{.storageLocation = "Warehouse",
                                                         .batchNumber = "B20261",
                                                         .expiryDate = "2027-05-31",
                                                         .manufactureName = "Hillside Mills"};
         },
         {"61091000 Warehouse B20261 Hillside Mills 31/05/2027"},
         {}},
        {"partly paid",
         [](Invoice &invoice, PdfGenerationSettings &) { pay(invoice, 180); },
         {"Amount Paid ₹ 180.00 Amount Due ₹ 1000.00"},
         {"Previous"}},
        {"paid", [](Invoice &invoice, PdfGenerationSettings &) { pay(invoice, 1180); }, {"PAID IN FULL"}, {}},
        {"without lines",
         [](Invoice &invoice, PdfGenerationSettings &) { invoice.items.clear(); },
         {"Total Subtotal ₹ 0.00 Tax (18%) ₹ 0.00"},
         {"nan"}},
        {"a draft",
         [](Invoice &invoice, PdfGenerationSettings &) { invoice.isDraft = true; },
         {"#: DRAFT"},
         {}},
        {"a hidden number",
         [](Invoice &invoice, PdfGenerationSettings &) {
             // A blank title falls back to INVOICE. The # is searched for in the whole text, so no
             // other part may print one.
             invoice.hideInvoiceNumber = true;
             invoice.invoiceTitle = "  ";
         },
         {"INVOICE", "Date: "},
         {"#"}},
        {"void",
         [](Invoice &invoice, PdfGenerationSettings &) { invoice.status = "declined"; },
         {"DECLINED"},
         {}},
        {"batches",
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             // A column set to false isn't printed, and the batch number comes before the expiry
             // though it is listed after it. The expiry's month follows the language, while the
             // bill's own date stays in English.
             settings.metadataColumns = {{"expiryDate", true}, {"batchNumber", true}, {"notes", false}};
             settings.datePattern = "dd MMM yyyy";
             settings.language = "hi";
             invoice.items[0].metadata = ProductMetadata{.batchNumber = "B7", .expiryDate = "2027-05-31"};
             invoice.quantityLabel = "Hours";
         },
         {"HSN/SAC Batch No. Expiry Hours Price Tax Disc. Total", "B7 31 मई 2027", "Date: 05 Mar 2026"},
         {"Notes", "Qty"}},
        {"a credit note",
         [](Invoice &invoice, PdfGenerationSettings &) {
             invoice.type = "Credit Note";
             invoice.originalInvoiceNumber = "00000042";
             invoice.originalInvoiceDate = invoice.date;
             invoice.originalDocumentType = "Receipt";
             invoice.returnReason = " Goods returned ";
             invoice.creditSettlement = CreditSettlement::refund;
             invoice.refunds = {{.receiptNumber = "RF-0007",
                                 .amount = 1250,
                                 .refundMethod = "Cash",
                                 .dateRefunded = QDate(2026, 3, 5)}};
         },
         {"CREDIT NOTE", "#: CN-00000007",
          "Against Receipt: 00000042 dated 05 Mar 2026 Reason: Goods returned Refunded to the customer "
          "Refund RF-0007: ₹1250.00 on 05 Mar 2026 via Cash"},
         {"NOTES"}},
    };
    for (const Case &one : cases) {
        SCOPED_TRACE(one.name);
        // A fresh bill keeps the changes of one case out of the next. The old balance is set for
        // all of them, so a case without showPreviousBalance can prove that it stays hidden, as
        // "partly paid" does.
        SalesDocument document = bill();
        document.previousBalance = 99.75;
        one.change(document.invoice, document.settings);
        const std::string text = textOf(document);
        for (const QString &said : one.said)
            EXPECT_THAT(text, HasSubstr(said.toStdString()));
        for (const QString &unsaid : one.unsaid)
            EXPECT_THAT(text, Not(HasSubstr(unsaid.toStdString())));
    }
}

TEST(InvoicePdf, theCustomerAsTheSettingsShowThem) {
    SalesDocument document = bill();
    Customer &customer = document.invoice.customer;
    customer.address = "Hill Street";
    customer.phone = "555";
    customer.gstin = "29CD";
    customer.dob = "1990-01-12";
    customer.gender = "female";
    customer.shippingSameAsBilling = false;
    customer.shippingName = "Godown";
    customer.shippingAddress = "Plot 7";
    // Route has a definition, Secret has one that is switched off, and Old has none and keeps the
    // label stored with the customer. Route and Old must be printed side by side, without Secret
    // between them.
    customer.customFields = {
        {"a", "Route", "North"}, {"b", "Secret", "x"}, {"gone", "Old", "y"}, {"a", "Empty", " "}};
    CustomerFieldSettings &fields = document.settings.customerFieldSettings;
    fields.customDefs = {{"a", "Route"}, {"b", "Secret", 1, false}};
    EXPECT_THAT(textOf(document), HasSubstr("BILL TO Asha Hill Street 555 GSTIN: 29CD #:"));

    fields.ageEnabled = fields.dobEnabled = fields.genderEnabled = true;
    fields.shippingEnabled = fields.customFieldsEnabled = true;
    document.settings.showCustomerPhone = document.settings.showCustomerGstin = false;
    for (const InvoiceTemplate layout : layouts) {
        document.settings.invoiceTemplate = layout;
        const std::string text = textOf(document);
        // From 12 January 1990 to the bill's date, 5 March 2026, are 36 full years.
        EXPECT_THAT(
            text,
            HasSubstr("Asha Hill Street Age: 36 · DOB: 12/01/1990 · Gender: Female Route: North Old: y"));
        EXPECT_THAT(text, HasSubstr("SHIP TO Godown Plot 7"));
    }
}

TEST(InvoicePdf, longTextsStayOnThePageInEveryLayout) {
    SalesDocument document = bill();
    PdfGenerationSettings &settings = document.settings;
    settings.companyInfo->name = QString("श्री गणेश ").repeated(30);
    settings.companyInfo->address = QString("Longroad").repeated(60);
    settings.showUpiQr = settings.showBankDetails = settings.showRoundOff = settings.showCgstSgst = true;
    settings.upiIds = {{.id = QString("shop").repeated(30) + "@bank"}};
    settings.bankAccounts = {
        {.label = QString("Name ").repeated(40), .accountNumber = QString("123").repeated(40)}};
    for (const char *column : {"storageLocation", "batchNumber", "expiryDate", "notes", "skuCode"})
        settings.metadataColumns[column] = true;
    Invoice &invoice = document.invoice;
    invoice.invoiceTitle = QString("Title ").repeated(40);
    invoice.customer.name = QString("Asha").repeated(100);
    invoice.notes = QString("Words. ").repeated(900);
    invoice.items = QList<InvoiceItem>(40, item(QString("Pneumonoultra").repeated(12), 1234567890.5, 100));
    invoice.customFields = {{"", QString("Label ").repeated(20), QString("Value").repeated(50)}};
    for (const InvoiceTemplate layout : layouts) {
        SCOPED_TRACE(int(layout));
        settings.invoiceTemplate = layout;
        const PdfDocument paper = PDFService::generateInvoicePDFWithSettings(document);
        EXPECT_EQ(faultsOf(paper, {10, 0, 10, 0}), "");
        // The notes run over several pages. Exactly 900 means that no word was lost or printed
        // twice at a page break.
        EXPECT_EQ(saidBy(paper).count("Words."), 900);
    }
}

TEST(InvoicePdf, theThanksNeverStandAloneOnAPage) {
    SalesDocument document = bill();
    document.settings.thankYouNote = "Come again";
    for (const InvoiceTemplate layout : layouts)
        for (int lines = 20; lines < 52; ++lines) {
            document.settings.invoiceTemplate = layout;
            // This makes 21 to 52 lines of notes, so the thanks move down line by line until they
            // cross the page break. The last page must then hold at least one Note beside them.
            document.invoice.notes = QString("Note\n").repeated(lines) + "Note";
            const PdfDocument paper = PDFService::generateInvoicePDFWithSettings(document);
            EXPECT_THAT(saidBy(paper, paper.pageCount() - 1).toStdString(),
                        testing::AllOf(HasSubstr("Note"), HasSubstr("Come again")))
                << int(layout) << ' ' << lines;
        }
}

TEST(InvoicePdf, whatAPaymentProgramReads) {
    SalesDocument document = bill();
    PdfGenerationSettings &settings = document.settings;
    settings.showUpiQr = true;
    settings.upiIds = {{.id = "first@bank"}, {.id = "shop&am=1@bank", .isDefault = true}};
    // The old balance is shown on the bill but not asked for in the link: 1180.00 − 79.60 =
    // 1100.40, not 1600.40. The & and = in the id are escaped, or they would be read as parts of
    // the link itself.
    settings.showPreviousBalance = true;
    document.previousBalance = 500;
    pay(document.invoice, 79.6);
    EXPECT_EQ(upiLink(DocumentContext(document)),
              "upi://pay?pa=shop%26am%3D1@bank&pn=Sunrise%20Traders%20%26%20Co"
              "&am=1100.40&cu=INR&tn=Invoice%20INV-00000007");
    EXPECT_THAT(textOf(document), HasSubstr("Pay via UPI shop&am=1@bank INR 1100.40"));

    // An id named by the invoice counts only if it is among upiIds; a blank or unknown one gives
    // way to the default. The first pair spells out its type because bare braces give the compiler
    // nothing to deduce.
    for (const auto &[named, shown] :
         {std::pair("first@bank", "first@bank"), {" ", "shop&am=1@bank"}, {"left@bank", "shop&am=1@bank"}}) {
        document.invoice.upiId = named;
        EXPECT_EQ(DocumentContext(document).upiId, shown) << named;
    }
    for (const auto &change : std::initializer_list<std::function<void(Invoice &)>>{
             [](Invoice &invoice) { invoice.type = "Credit Note"; },
             [](Invoice &invoice) { invoice.status = "declined"; },
             [](Invoice &invoice) { pay(invoice, 1180); }}) {
        SalesDocument silent = document;
        change(silent.invoice);
        EXPECT_THAT(textOf(silent), Not(HasSubstr("UPI")));
    }
    // Too long for any code.
    settings.companyInfo->name = QString("Lotus").repeated(1000);
    document.settings.showCompanyName = false;
    EXPECT_THAT(textOf(document), Not(HasSubstr("UPI")));
}

TEST(InvoicePdf, theBankAccount) {
    SalesDocument document = bill();
    // The second account is marked as the default and stands in for an unknown bankAccountId. The
    // third has no name and is found by its number; its missing name and bank print no labels.
    document.settings.bankAccounts = {{"One", "", "111", "", "IFSC Code", ""},
                                      {"Two", "Hill Bank", "222", "H2", "Sort Code", "IB", true},
                                      {"", "", "333", "", "IFSC Code", ""}};
    EXPECT_THAT(textOf(document), Not(HasSubstr("Bank")));
    document.settings.showBankDetails = true;
    document.invoice.bankAccountId = "unknown";
    EXPECT_THAT(textOf(document), HasSubstr("Bank Account Details Account Name: Two Bank: Hill Bank "
                                            "Account No.: 222 Sort Code: H2 IBAN: IB"));
    document.invoice.bankAccountId = "333";
    EXPECT_THAT(textOf(document), HasSubstr("Bank Account Details Account No.: 333"));
}

TEST(InvoicePdf, aNoteNamesItsSaleAsTheCustomerKnowsIt) {
    Shop shop;
    const struct {
        bool hidden;
        const char *standIn;
        const char *line;
    } cases[] = {{false, "", "Against Invoice: INV-00000001 dated 05 Mar 2026"},
                 {true, "HF-US-014", "Against Invoice: HF-US-014 dated 05 Mar 2026"},
                 {true, "", "Against Invoice dated 05 Mar 2026"}};
    Invoice sale = shop.stored(shop.document());
    for (const auto &[hidden, standIn, line] : cases) {
        sale.hideInvoiceNumber = hidden;
        sale.customInvoiceNumber = standIn;
        InvoiceService::updateInvoice(shop, sale);
        Invoice note = shop.creditNote(sale, sale.items, CreditSettlement::refund);
        note.originalInvoiceDate = bill().invoice.date;
        // Refunded must follow at once, so in the last case neither the hidden number nor anything
        // in its place may show.
        EXPECT_THAT(textOf(SalesDocument::read(shop, note)), HasSubstr(std::string(line) + " Refunded"));
    }
}

TEST(InvoicePdf, aNoteSaysWhatBecameOfItsMoney) {
    using enum CreditSettlement;
    // The sale comes to 100 and the note to 50. After 20 paid, the open 80 takes in the whole
    // note. After 82 only 18 are open, so 50 − 18 = 32 go to the customer's account. After 100
    // nothing is open and the full 50 go there. With customerCredit the note is credited whatever
    // is open.
    const struct {
        double paid;
        CreditSettlement settlement;
        const char *lines;
    } cases[] = {
        {20, reduceInvoice, "Adjusted against the invoice balance"},
        {82, reduceInvoice, "Adjusted against the invoice balance Credited to the customer account: ₹32.00"},
        {100, reduceInvoice, "Credited to the customer account: ₹50.00"},
        {82, customerCredit, "Credited to the customer account"}};
    for (const auto &[paid, settlement, lines] : cases) {
        Shop shop;
        const Invoice sale = shop.stored(shop.document());
        shop.pay(sale, paid);
        const Invoice note = shop.creditNote(sale, {Shop::item("tea", 1, 50)}, settlement);
        ReturnService::createCreditNote(shop, note);
        const std::string said = "INV-00000001 " + std::string(lines) + " Subtotal";
        EXPECT_THAT(textOf(SalesDocument::read(shop, note)), HasSubstr(said));
        // Spending credit later mustn't change what the note says, as it would if the amounts were
        // worked out from the credit that is left.
        ReturnService::applyCustomerCreditToInvoice(shop, shop.stored(shop.document()), 20);
        EXPECT_THAT(textOf(SalesDocument::read(shop, note)), HasSubstr(said)) << "the credit was used";
    }
}

TEST(InvoicePdf, fileNames) {
    const auto nameFor = [](const QString &number, const QString &customer) {
        Invoice invoice = bill().invoice;
        invoice.invoiceNumber = number;
        invoice.customer.name = customer;
        return PDFService::buildPdfFilename(invoice);
    };
    // Leading zeros go, a run of spaces becomes one underscore, and the & vanishes from between
    // its two, which leaves a double one.
    EXPECT_EQ(nameFor("00000042", "  Blue  Lotus & Co "), "inv-42-blue_lotus__co-20260305.pdf");
    EXPECT_EQ(nameFor("0000", "आशा"), "inv-0--20260305.pdf");
    Invoice other = bill().invoice;
    other.type = "Credit Note";
    EXPECT_EQ(PDFService::buildPdfFilename(other), "credit_note-7-asha-20260305.pdf");
    // The six dots and slashes become hyphens, seven with the separator, so the number can't lead
    // into another folder. The customer's name is cut at 100 characters.
    EXPECT_EQ(nameFor("..\\../a b", QString("x").repeated(300)),
              "inv-------a-b-" + QString("x").repeated(100) + "-20260305.pdf");
}

TEST(InvoicePdf, amountsInWords) {
    // Amounts are rounded to whole units, halves away from zero: 1180.4 gives 1180 and −2.5 gives
    // minus 3. The "and" stands only after a hundred, hence Twenty Lakh Five. Crore is the largest
    // unit, so 2.5e11 is 25,000 of them.
    const std::pair<double, const char *> indian[] = {
        {0, "Zero"},
        {1180.4, "One Thousand One Hundred and Eighty"},
        {1234567, "Twelve Lakh Thirty Four Thousand Five Hundred and Sixty Seven"},
        {2000005, "Twenty Lakh Five"},
        {-2.5, "Minus Three"},
        {300, "Three Hundred"},
        {999999999, "Ninety Nine Crore Ninety Nine Lakh Ninety Nine Thousand Nine Hundred and Ninety Nine"},
        {1.2e9, "One Hundred and Twenty Crore"},
        {2.5e11, "Twenty Five Thousand Crore"},
    };
    for (const auto &[amount, words] : indian)
        EXPECT_EQ(AmountInWords::amount(true, amount), words + QString(" Only"));
    EXPECT_EQ(AmountInWords::amount(false, 1234567),
              "One Million Two Hundred and Thirty Four Thousand Five Hundred and Sixty Seven Only");
    EXPECT_EQ(AmountInWords::amount(false, 1.5e12), "Fifteen Hundred Billion Only");
}
