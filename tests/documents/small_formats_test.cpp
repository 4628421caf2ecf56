/*
 * Draws invoices on small pages, grids and receipt rolls and reads the PDF back. draw() checks
 * margins and overlaps on each paper it makes, so a test that calls it covers the layout even when
 * it looks just for words. Three tests pin the full text of a layout, a table of cases shows what
 * single settings change, and the rest deal with page breaks, columns, long texts and the length
 * of a roll.
 */
#include "core/text/maker.h"
#include "documents/paper_checks.h"
#include "documents/sales/invoice_pdf.h"
#include "documents/sample_bill.h"

using testing::HasSubstr;
using testing::Not;

namespace {

using enum InvoiceTemplate;
using enum PageSize;

const std::string branding = Maker::brandingLine.toStdString();

PdfDocument draw(const SalesDocument &document) {
    const PdfDocument paper = PDFService::generateInvoicePDFWithSettings(document);
    // The margins are in the order left, top, right, bottom, in points, and are small enough to
    // serve the rolls as well as the pages.
    EXPECT_EQ(faultsOf(paper, {9, 5, 9, 5}), "");
    return paper;
}

std::string textOf(const SalesDocument &document) {
    // simplified() turns runs of white space into one blank. The foot therefore reads "Page 1 of 1
    // - " in the tests that use this, but has two blanks around the dash where saidBy() is
    // compared directly.
    return saidBy(draw(document)).simplified().toStdString();
}

QSize sizeOf(const PdfDocument &paper) {
    return paper.pageLayout().fullRectPoints().size();
}

TEST(SmallFormats, gridClassicSaysEverythingInItsOrder) {
    // Tax is split per line: 18% of 1000 gives twice 90.00 and 18% of 90 gives twice 8.10, which
    // add up to 98.10 for each half. The alias "Chawal" stands in place of "Rice".
    EXPECT_EQ(textOf(fullBill(gridClassic, a4)),
              "Sunrise Traders & Co 12 Main St Delhi Ph: 111 GSTIN: 07AB INVOICE Customer: Asha Ph: 555 "
              "Invoice No : INV-00000007 Date : 05/03/2026 Time : 16:07 "
              "Sl No Item Name HSN/SAC Qty Price CGST SGST Discount Total "
              "1 Shirt Product 2 500.00 90.00 (9.0%) 90.00 (9.0%) 0.00 1000.00 "
              "2 Chawal Product 1006 2.5 kg 40.00 8.10 (9.0%) 8.10 (9.0%) 10.00 (10%) 90.00 Total 4.5 "
              "NOTES Fragile Subtotal ₹ 1100.00 Discount -₹ 10.00 CGST ₹ 98.10 SGST ₹ 98.10 "
              "Total ₹ 1286.20 Previous Balance Due ₹ 20.40 Total Due ₹ 1306.60 Round off ₹ 0.40 "
              "Net Amount ₹ 1307.00 Amount Paid ₹ 286.20 Balance ₹ 1020.40 "
              "One Thousand Three Hundred and Seven Only Come again " +
                  branding);
}

TEST(SmallFormats, compactSaysEverythingInItsOrder) {
    // The same figures as in the grid, but this layout says "Amount Due" for the balance and puts
    // the notes below the amount in words.
    EXPECT_EQ(textOf(fullBill(compact, a6)),
              "INVOICE Sunrise Traders & Co 12 Main St Delhi Phone: 111 GSTIN: 07AB Bill To: Asha "
              "Invoice Details: No: INV-00000007 Date: 05/03/2026 16:07 "
              "Sl No Item Name HSN/SAC Qty Price CGST SGST Discount Total "
              "1 Shirt Product 2 500.00 90.00 (9.0%) 90.00 (9.0%) 0.00 1000.00 "
              "2 Chawal Product 1006 2.5 kg 40.00 8.10 (9.0%) 8.10 (9.0%) 10.00 (10%) 90.00 Total 4.5 "
              "Subtotal ₹ 1100.00 Discount -₹ 10.00 CGST ₹ 98.10 SGST ₹ 98.10 "
              "Total ₹ 1286.20 Previous Balance Due ₹ 20.40 Total Due ₹ 1306.60 Round off ₹ 0.40 "
              "Net Amount ₹ 1307.00 Amount Paid ₹ 286.20 Amount Due ₹ 1020.40 "
              "One Thousand Three Hundred and Seven Only Notes: Fragile Come again Page 1 of 1 - " +
                  branding);
}

TEST(SmallFormats, theRollSaysEverythingInItsOrder) {
    // The roll prints the tax as one sum among the totals and splits it in the summary at the end:
    // 1090.00 at 18% is 196.20, or twice 98.10.
    EXPECT_EQ(
        textOf(fullBill(thermal, thermal80)),
        "Sunrise Traders & Co 12 Main St Delhi Ph: 111 | shop@sunrise.example | sunrise.example GSTIN: 07AB "
        "INVOICE Inv No: INV-00000007 Date: 05/03/2026 16:07 Name: Asha Ph: 555 "
        "Sl Description Qty Rate Total 1 Shirt 2 500.00 1000.00 "
        "2 Chawal 2.50 kg 40.00 90.00 HSN: 1006 Discount: -10.00 (10%) Total Qty 4.50 "
        "Subtotal: ₹ 1100.00 Discount: -₹ 10.00 Tax (18%) ₹ 196.20 TOTAL ₹ 1286.20 "
        "Prev Balance Due: ₹ 20.40 Total Due ₹ 1306.60 Round off: ₹ 0.40 NET AMOUNT ₹ 1307.00 "
        "One Thousand Three Hundred and Seven Only Paid: ₹ 286.20 Balance Due ₹ 1020.40 "
        "=== TAX SUMMARY === Taxable Amt: ₹ 1090.00 SGST: ₹ 98.10 CGST: ₹ 98.10 Total Tax: ₹ 196.20 "
        "NOTES Fragile Come again " +
            branding);
}

TEST(SmallFormats, whatTheDocumentAndTheSettingsChange) {
    using Change = std::function<void(Invoice &, PdfGenerationSettings &)>;
    // The extra column fits a landscape A4 page. On A5 it is left out, as the second case checks.
    const Change batches = [](Invoice &, PdfGenerationSettings &settings) {
        settings.metadataColumns["manufactureName"] = settings.pdfLandscape = true;
    };
    // The cases show that compact renames the PAN abroad while the grid and the roll keep it.
    // Since "GSTIN:" contains "TIN:", the first of them also fails if the company's tax number
    // keeps its Indian label.
    const Change abroad = [](Invoice &, PdfGenerationSettings &settings) {
        settings.companyInfo->country = "Kenya";
        settings.companyInfo->panNumber = "P1";
    };
    const Change oneTax = [](Invoice &, PdfGenerationSettings &settings) { settings.showCgstSgst = false; };
    // The shirt's 1000 now includes its tax, so the taxable part is 1000 / 1.18 = 847.46 and the
    // tax 152.54. The rice at 0% must stay out of the summary; with its 90 the taxable amount
    // would be 937.46.
    const Change untaxedRice = [](Invoice &invoice, PdfGenerationSettings &) {
        invoice.taxMode = TaxMode::perItem;
        invoice.items[0].product.priceIncludesTax = true;
        invoice.items[1].product.taxRate = 0;
    };
    // On the grid the total row goes as well, so the notes follow the last item's 90.00.
    const Change noQuantities = [](Invoice &, PdfGenerationSettings &settings) {
        settings.showQuantity = false;
    };
    const struct {
        InvoiceTemplate layout;
        PageSize size;
        Change change;
        // The first text must be on the paper and the second must not, so a case fails both when a
        // part is missing and when the old one remains.
        const char *said;
        const char *unsaid;
    } cases[] = {
        {gridClassic, a4, batches, "Mfr. Name Qty", "Disc."},
        {gridClassic, a5, batches, "HSN/SAC Qty", "Mfr."},
        {gridClassic, a4, abroad, "PAN: P1", "TIN:"},
        {compact, a6, abroad, "TIN: P1", "PAN"},
        {thermal, thermal58, abroad, "PAN: P1", "SGST"},
        {gridClassic, a5, noQuantities, "90.00 NOTES", "4.5"},
        {thermal, thermal80, noQuantities, "Description Rate Total", "4.50"},
        {gridClassic, a4, [](Invoice &invoice, PdfGenerationSettings &) { invoice.isInterstate = true; },
         "Discount -₹ 10.00 IGST ₹ 196.20 Total", "Tax ("},
        {gridClassic, a5, oneTax, "Discount -₹ 10.00 Tax (18%) ₹ 196.20 Total", "CGST"},
        {thermal, thermal80, untaxedRice,
         "Taxable Amt: ₹ 847.46 SGST: ₹ 76.27 CGST: ₹ 76.27 Total Tax: ₹ 152.54", "₹ 937.46"},
        {thermal, thermal58,
         [](Invoice &invoice, PdfGenerationSettings &) { invoice.items[1].product.taxRate = 0; },
         "Taxable Amt: ₹ 1090.00 SGST: ₹ 98.10", "₹ 1000.00"},
        {compact, a6, [](Invoice &invoice, PdfGenerationSettings &) { invoice.notes.reset(); },
         "Seven Only Come again", "Notes"},
        {gridClassic, a4, [](Invoice &invoice, PdfGenerationSettings &) { invoice.invoiceTitle = ""; },
         "Ph: 555 No : INV", "INVOICE"},
        {gridClassic, a6,
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             settings.showPreviousBalance = false;
             // This is exactly the bill's own total. The grid then shows a balance of 0.00 and
             // doesn't use the words "PAID IN FULL".
             pay(invoice, 1286.2);
         },
         "Balance ₹ 0.00", "PAID IN FULL"},
        {thermal, thermal58, [](Invoice &invoice, PdfGenerationSettings &) { invoice.status = "declined"; },
         "*** DECLINED *** Sunrise", "INVOICE ***"},
        {thermal, thermal58,
         [](Invoice &invoice, PdfGenerationSettings &settings) {
             // The detailed layout has no table head, so "Description" must be gone.
             settings.thermalItemLayout = "detailed";
             invoice.taxMode = TaxMode::perItem;
         },
         "2 Chawal Qty:2.50 kg Rate:40.00 18% 90.00 HSN: 1006 Disc: -10.00 (10%) Total Qty:4.50",
         "Description"},
        {thermal, thermal58,
         [](Invoice &, PdfGenerationSettings &settings) {
             // The longer address doesn't fit beside the email any more and moves to the next
             // line, and the "|" between them has to go with the break.
             settings.companyInfo->website = "www.sunrise-traders.example";
         },
         "Ph: 111 | shop@sunrise.example www.sunrise-traders.example", "example |"}};
    for (const auto &one : cases) {
        // The number in a failure message is the index of the case, which works because the loop
        // takes a reference into the array.
        SCOPED_TRACE(&one - cases);
        SalesDocument document = fullBill(one.layout, one.size);
        one.change(document.invoice, document.settings);
        EXPECT_THAT(textOf(document), testing::AllOf(HasSubstr(one.said), Not(HasSubstr(one.unsaid))));
    }
}

TEST(SmallFormats, aPreviousBalanceIsStillDueOnEveryPaper) {
    const struct {
        InvoiceTemplate layout;
        PageSize size;
        const char *due;
    } papers[] = {{classic, a4, "Amount Due"},         {modern, a4, "Amount Due"},
                  {minimal, a5, "Amount Due"},         {executive, a4, "Amount Due"},
                  {compact, a6, "Amount Due"},         {gridClassic, a4, "Balance"},
                  {thermal, thermal58, "Balance Due"}, {thermal, thermal80, "Balance Due"}};
    for (const auto &paper : papers) {
        SCOPED_TRACE(&paper - papers);
        SalesDocument document = fullBill(paper.layout, paper.size);
        const std::string due = paper.due;
        // 1306.60 less 900 leaves 406.60.
        pay(document.invoice, 900);
        EXPECT_THAT(textOf(document), HasSubstr("₹ 900.00 " + due + " ₹ 406.60"));
        // pay() replaces the first payment. The bill itself is now covered, but the old 20.40 is
        // still owed, so the paper must not say that it is paid in full.
        pay(document.invoice, 1286.2);
        EXPECT_THAT(textOf(document),
                    testing::AllOf(HasSubstr("₹ 1286.20 " + due + " ₹ 20.40"), Not(HasSubstr("PAID IN"))));
        // Without the old balance the same payment settles everything, which the grid shows as a
        // zero balance and the other layouts in words.
        document.previousBalance = 0;
        EXPECT_THAT(textOf(document),
                    HasSubstr(paper.layout == gridClassic ? "Balance ₹ 0.00" : "PAID IN FULL"));
    }
}

TEST(SmallFormats, aGridOfSeveralPagesHasItsBrandingAtEachFoot) {
    SalesDocument document = fullBill(gridClassic, a5);
    document.invoice.items = QList<InvoiceItem>(25, item("Shirt", 500, 2));
    const PdfDocument paper = draw(document);
    ASSERT_EQ(paper.pageCount(), 2);
    EXPECT_EQ(saidBy(paper).count("Powered by"), 2);
    // The second page must carry the closing lines and the foot, but not repeat the customer's
    // box.
    EXPECT_THAT(saidBy(paper, 1).toStdString(),
                testing::AllOf(testing::EndsWith("Come again Page 2 of 2  -  " + branding),
                               Not(HasSubstr("Customer:"))));
}

TEST(SmallFormats, noPageEndsInTheTotalsInThePaymentBoxesOrBelowTheTableHead) {
    // The growing notes and address push the blocks below them down step by step, so page ends
    // fall at many places. The line counts are odd, and landscape alternates between them: 1 and 5
    // are landscape, 3 and 7 are not.
    for (int lines = 1; lines < 75; lines += 2) {
        SCOPED_TRACE(lines);
        SalesDocument document = fullBill(gridClassic, a6);
        PdfGenerationSettings &settings = document.settings;
        settings.pdfLandscape = lines % 4 == 1;
        settings.showBankDetails = true;
        settings.bankAccounts = {{.label = "Shop", .accountNumber = "4711"}};
        document.invoice.notes = document.invoice.customer.address = QString("Words\n").repeated(lines);
        const PdfDocument paper = draw(document);
        for (int page = 0; page < paper.pageCount(); ++page) {
            const QString said = saidBy(paper, page);
            // Both ends of a block must be on the page or neither, which shows that the totals
            // weren't split. The next two checks do the same for the bank box and for the table
            // head with an item below it.
            EXPECT_EQ(said.contains("Subtotal"), said.contains("Amount Paid"));
            EXPECT_EQ(said.contains("Bank Account"), said.contains("4711"));
            EXPECT_EQ(said.contains("HSN/SAC"), said.contains("Shirt"));
        }
    }
}

TEST(SmallFormats, theColumnsOfANarrowRollStandStill) {
    SalesDocument document = fullBill(thermal, thermal58);
    document.invoice.taxMode = TaxMode::perItem;
    // The names differ much in length, which would move the rate column if it depended on the name
    // of the row.
    document.invoice.items = {item("Tea", 77, 1), item("Cardamom green", 77, 2)};
    QList<qreal> rates;
    for (const auto &text : draw(document).texts())
        if (text.text == "Rate" || text.text == "77.00")
            rates.append(std::round(text.area.left()));
    // The four are the head, the rate of the tea, its total, which is also 77.00, and the rate of
    // the cardamom. The total stands in another column, so index 2 is left out below.
    ASSERT_EQ(rates.size(), 4);
    EXPECT_THAT((QList{rates[1], rates[3]}), testing::Each(rates[0]));
}

TEST(SmallFormats, aNarrowRollGivesLongNamesAndLargeFiguresLinesOfTheirOwn) {
    SalesDocument document = fullBill(thermal, thermal58);
    document.invoice.items = {item("Steel water bottle 750 ml", 77, 1), item("Gold", 12345678, 2)};
    // Equal texts share a key and the last one wins, so "77.00" stands for the later of the rate
    // and the total of the bottle.
    QHash<QString, QRectF> areas;
    for (const auto &text : draw(document).texts())
        areas.insert(text.text, text.area);
    // A name broken over lines would not be found under its full text. Stopping here also keeps
    // the lookups below from comparing with an empty area.
    ASSERT_TRUE(areas.contains("Steel water bottle 750 ml")) << "on one line";
    EXPECT_GT(areas["77.00"].top(), areas["Steel water bottle 750 ml"].center().y());
    // The amount 2 x 12345678 must keep the height of ordinary text, neither shrunk nor wrapped.
    EXPECT_NEAR(areas["24691356.00"].height(), areas["Gold"].height(), 0.01);
}

TEST(SmallFormats, longTextsStayOnEveryPaper) {
    const struct {
        InvoiceTemplate layout;
        PageSize size;
        bool landscape;
        int width;
    } papers[] = {{gridClassic, a4, true, 842},    {gridClassic, a5, false, 420},
                  {gridClassic, a5, true, 595},    {gridClassic, a6, false, 297},
                  {gridClassic, a6, true, 420},    {compact, a6, true, 297},
                  {thermal, thermal58, true, 164}, {thermal, thermal80, false, 227}};
    for (const auto &one : papers) {
        SCOPED_TRACE(&one - papers);
        SalesDocument document = fullBill(one.layout, one.size);
        PdfGenerationSettings &settings = document.settings;
        settings.pdfLandscape = one.landscape;
        // Larger type makes the tight columns tighter still.
        settings.fontScale = settings.totalsScale = settings.tableItemsScale = 1.4;
        settings.companyInfo->name = QString("श्री गणेश ").repeated(20);
        settings.companyInfo->email = QString("shop").repeated(40);
        settings.showUpiQr = settings.showBankDetails = true;
        settings.upiIds = {{.id = QString("shop").repeated(20) + "@bank"}};
        settings.bankAccounts = {{.label = QString("Name ").repeated(20), .accountNumber = "123"}};
        Invoice &invoice = document.invoice;
        invoice.taxMode = TaxMode::perItem;
        invoice.invoiceTitle = QString("Title ").repeated(10);
        // This text and the item names below have no blanks, so wrapping between words alone would
        // let them run over the margin.
        invoice.customer.address = QString("Longroad").repeated(60);
        invoice.notes = QString("Words. ").repeated(500);
        invoice.items = QList<InvoiceItem>(3, item(QString("Pneumonoultra").repeated(12), 1234567890.5, 100));
        const PdfDocument paper = draw(document);
        EXPECT_NEAR(sizeOf(paper).width(), one.width, 1);
        // The notes may go on over several lines and pages, but not one of the 500 words may be
        // lost.
        EXPECT_EQ(saidBy(paper).count("Words."), 500);
        // 100 x 1234567890.5 has to appear unbroken even on the narrowest roll.
        EXPECT_THAT(saidBy(paper).toStdString(), HasSubstr("123456789050.00"));
    }
}

TEST(SmallFormats, aRollIsAsLongAsItsReceipt) {
    // No items gives the shortest roll and 300 a very long one. Both must remain a single portrait
    // page.
    for (const int items : {0, 1, 300}) {
        SalesDocument document = bill();
        document.settings.invoiceTemplate = thermal;
        document.settings.pageSize = thermal80;
        document.invoice.items = QList<InvoiceItem>(items, item("Shirt", 500, 2));
        const PdfDocument paper = draw(document);
        EXPECT_EQ(paper.pageCount(), 1);
        EXPECT_EQ(paper.pageLayout().orientation(), QPageLayout::Portrait);
        // The last gap and the margin.
        EXPECT_NEAR(sizeOf(paper).height() - paper.texts().last().area.bottom(), 15.8, 1.1) << items;
    }
}

} // namespace
