/*
 * Checks the bytes sent to a receipt printer, first the encoder by itself, then whole receipts
 * built from the sample bills. The receipt tests turn the bytes back into readable lines through
 * paperOf, which also fails on bytes it can't account for. The wide roll is compared as a whole,
 * while the narrow one is checked case by case for the lines that a single change affects.
 */
#include "core/text/maker.h"
#include "documents/receipt/esc_pos_encoder.h"
#include "documents/receipt/receipt_bytes.h"
#include "documents/sample_bill.h"

#include <QRegularExpression>

using testing::HasSubstr;

namespace {

/// The paper as a printer would read the bytes: "^" marks a centred line and "*" a bold one. A command that
/// isn't one of the encoder's fails the test.
std::string paperOf(const SalesDocument &document) {
    // Latin-1 turns one byte into one character, so the expression below can match the raw
    // commands.
    QString bytes = QString::fromLatin1(buildReceiptBytes(document));
    // A line sets alignment, bold, font and size, prints text free of control characters, and then
    // resets the four modes. Font and size are matched but not captured, so a change in them among
    // the accepted values doesn't show in the result.
    static const QRegularExpression line(
        R"(\x1ba([\x00\x01])\x1bE([\x00\x01])\x1bM[\x00\x01]\x1d![\x00\x01\x11]([^\x00-\x1f]*)\n)"
        R"(\x1bE\x00\x1d!\x00\x1bM\x00\x1ba\x00)");
    // The leading line break lets an expected raw string begin on a line of its own.
    QString paper = "\n";
    // The captured character has the code 0 or 1 and serves as a repeat count, so it gives either
    // no mark or one.
    for (const QRegularExpressionMatch &match : line.globalMatch(bytes))
        paper += QString(match.captured(1)[0].unicode(), '^') + QString(match.captured(2)[0].unicode(), '*') +
                 '|' + match.captured(3) + "|\n";
    // Taking out the matched lines must leave just the fixed start and end of the receipt. The
    // lines have to be collected before this, because remove() changes the bytes in place.
    EXPECT_EQ(bytes.remove(line).toLatin1().toHex(), "1b401b65030a0a0a0a0a1d5600");
    return paper.toStdString();
}

TEST(EscPosEncoder, setsTheModesOfALineAndResetsThem) {
    const auto hexOf = [](const EscMode &mode) {
        EscPosEncoder encoder(32);
        encoder.text("AB", mode);
        return encoder.bytes().toHex(' ');
    };
    // The modes are set before the text and put back after its line feed, so a bold centred line
    // can't affect the next one.
    EXPECT_EQ(hexOf({.align = EscAlign::center, .bold = true}),
              "1b 40 1b 61 01 1b 45 01 1b 4d 00 1d 21 00 41 42 0a 1b 45 00 1d 21 00 1b 4d 00 1b 61 00");
    // The size byte holds width less one in its upper half and height less one in its lower half.
    // Width 9 is held to 8 and height 0 to 1, which gives 70; the next check, height 2 and width
    // 1, gives 01.
    EXPECT_TRUE(hexOf({.fontB = true, .height = 0, .width = 9}).contains("1b 4d 01 1d 21 70 41"));
    EXPECT_TRUE(hexOf({.height = 2, .width = 1}).contains("1d 21 01 41"));
}

TEST(EscPosEncoder, writesLatin1AndNoControlCharacter) {
    // A character outside Latin-1 becomes one "?", and so does an emoji, although it takes two
    // UTF-16 units. Half a surrogate pair also gives one "?". Control characters below 0x20 and
    // 0x7f vanish, so a name can't carry a printer command, while 0x85 passes through.
    const std::pair<QString, const char *> cases[] = {{"é€₹", "e93f3f"},
                                                      {"a😀b", "613f62"},
                                                      {QString(QChar(0xDC00)) + 'a', "3f61"},
                                                      {QString(QChar(0xD800)) + 'a', "3f61"},
                                                      {"a\t\r\n\x7f\x1b@", "6140"},
                                                      {QString(QChar(0x85)), "85"}};
    for (const auto &[text, hex] : cases)
        EXPECT_EQ(EscPosEncoder::encodeText(text).toHex(), hex);
}

TEST(ReceiptBytes, aTableOnTheWideRoll) {
    // Amounts are expected with "Rs." because the encoder would turn the rupee sign into "?". The
    // sums run 1100 - 10 + 196.20 = 1286.20, then 1306.60 with the old balance. The balance due is
    // 1306.60 - 286.20 = 1020.40, so the round off of 0.40 changes the net amount but not what is
    // still owed.
    EXPECT_EQ(paperOf(fullBill(InvoiceTemplate::thermal, PageSize::a4)), R"(
^*|Sunrise Traders & Co|
^|12 Main St|
^|Delhi|
^|Ph: 111 | shop@sunrise.example|
^|sunrise.example|
^|GSTIN: 07AB|
|------------------------------------------------|
^*|INVOICE|
|------------------------------------------------|
|Inv No: INV-00000007     Date: 05/03/2026 16:07|
|------------------------------------------------|
*|Name: Asha|
|Ph: 555|
|------------------------------------------------|
*|Sl Description              Qty    Rate   Total|
|------------------------------------------------|
|1  Shirt                     2   500.00 1000.00|
|2  Rice                     2.5   40.00   90.00|
|  HSN: 1006|
|  Disc: -10.00 (10%)|
|------------------------------------------------|
*|Total Qty                   4.50|
|------------------------------------------------|
|Subtotal:                           Rs. 1100.00|
|Discount:                            -Rs. 10.00|
|Tax (18%)                            Rs. 196.20|
*|TOTAL                               Rs. 1286.20|
|Prev Balance Due:                     Rs. 20.40|
*|Total Due                           Rs. 1306.60|
|Round off:                             Rs. 0.40|
*|NET AMOUNT                          Rs. 1307.00|
|One Thousand Three Hundred and Seven Only|
|------------------------------------------------|
^*|=== TAX SUMMARY ===|
|Taxable Amt:                        Rs. 1090.00|
|SGST:                                 Rs. 98.10|
|CGST:                                 Rs. 98.10|
|Total Tax:                           Rs. 196.20|
|------------------------------------------------|
|Paid:                                Rs. 286.20|
*|Balance Due                         Rs. 1020.40|
|------------------------------------------------|
*|NOTES|
|Fragile|
|------------------------------------------------|
^*|Come again|
^|Powered by Quorvanite - )" + Maker::webDomain.toStdString() + "|\n");
}

TEST(ReceiptBytes, whatTheDocumentAndTheSettingsChangeOnTheNarrowRoll) {
    // A case changes the plain bill and names a piece of the paper it must lead to. The pieces
    // include the "|" at the line ends, so they check padding and line breaks as well as words.
    const struct {
        std::function<void(Invoice &, PdfGenerationSettings &)> change;
        const char *printed;
    } cases[] = {
        {[](Invoice &, PdfGenerationSettings &) {},
         "|Inv No: INV-00000007|\n|         Date: 05/03/2026 16:07|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             invoice.taxMode = TaxMode::perItem;
             // With the GST column the name column is just three letters wide, as its cut head
             // "Des" shows, and "Pen" fits it exactly.
             invoice.items[0].product.name = "Pen";
         },
         "*|Sl Des Qty    Rate GST%   Total|\n|--------------------------------|\n|1  Pen  2   500.00  18% "
         "1000.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             invoice.taxMode = TaxMode::perItem;
             // The figures take 26 letters and the amount 8 more, too many for a line of 31, so
             // the amount moves to a line of its own.
             invoice.items[0].quantity = 20;
         },
         "*|1 Shirt|\n|  Qty:20  Rate:500.00  18%|\n|                       10000.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &settings) {
             settings.thermalItemLayout = "detailed";
             settings.showTotalQuantity = true;
             // Quantity and rate take 24 letters; two blanks and "6250.00" would make 33, so the
             // amount goes below.
             invoice.items[0].quantity = 12.5;
         },
         "*|# Item                    Total|\n|--------------------------------|\n*|1 Shirt|\n"
         "|  Qty:12.50  Rate:500.00|\n|                        "
         "6250.00|\n|--------------------------------|\n*|  Total Qty:12.50|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             // Cut to the narrow column both names would read the same, so the items leave the
             // table and print their names in full. The first item's figures take 29 letters and
             // stay on one line.
             invoice.items = {item("Basmati Rice 5 kg", 500, 2), item("Basmati Rice 1 kg", 110, 1)};
         },
         "*|1 Basmati Rice 5 kg|\n|  Qty:2  Rate:500.00  1000.00|\n*|2 Basmati Rice 1 kg|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             invoice.taxMode = TaxMode::perItem;
             invoice.items = {item("Water bottle of steel with a lid", 123456.5, 12)};
             // The unit brings quantity and rate to 30 letters, which pushes the tax rate down to
             // the line of the amount.
             invoice.items[0].unit = "boxes";
             invoice.items[0].product.taxRate = 12;
         },
         "*|1 Water bottle of steel with a|\n*|lid|\n|  Qty:12 boxes  Rate:123456.50|\n|                12%  "
         "1481478.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) { invoice.items = {item("Nail", 0.1, 15000)}; },
         "|  Qty:15000  Rate:0.10  1500.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) { invoice.items = {item("Clove", 3200, 0.125)}; },
         "|  Qty:0.125  Rate:3200.00|\n|                         400.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             // One decimal still fits the quantity column, so 12.5 keeps its place in the table
             // and the figures of both rows line up.
             invoice.items = {item("Oil", 2, 12.5), item("Nail", 1, 100)};
         },
         "|1  Oil      12.5   2.00   25.00|\n|2  Nail     100    1.00  100.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             // A hundred lines need a number column of three digits, and it must be that wide from
             // the first row on, or the names would shift at 100.
             invoice.items = QList<InvoiceItem>(100, item("Nail", 1, 1));
         },
         "|99  Nail     1     1.00    1.00|\n|100 Nail     1     1.00    1.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) { invoice.items[0].product.name = "😀\x1d\x56\nTea"; },
         "|1  ?V Tea    2   500.00 1000.00|"},
        {[](Invoice &, PdfGenerationSettings &settings) { settings.thermalWidthMargin = 500; },
         "*|TOTAL      Rs. 1180.00|"},
        {[](Invoice &invoice, PdfGenerationSettings &) { invoice.status = "declined"; },
         "^*|INVOICE|\n^*|*** DECLINED ***|"},
        {[](Invoice &invoice, PdfGenerationSettings &) { invoice.hideInvoiceNumber = true; },
         "|         Date: 05/03/2026 16:07|"},
        {[](Invoice &invoice, PdfGenerationSettings &) { pay(invoice, 1180); },
         "*|PAID IN FULL                   |"},
        {[](Invoice &, PdfGenerationSettings &settings) {
             // The address has no blank to break at, so it is cut after 31 letters, the full
             // length of a line.
             settings.companyInfo->email = "accounts@sunrise-traders-delhi.example";
         },
         "^|accounts@sunrise-traders-delhi.|\n^|example|"},
        {[](Invoice &invoice, PdfGenerationSettings &settings) {
             settings.thermalItemLayout = "detailed";
             settings.showTotalQuantity = true;
             // A long label leaves no room for the rate beside the quantity. The total's label
             // wraps too and keeps its indent of two blanks on the second line.
             invoice.quantityLabel = "Cartons of twelve bottles";
         },
         "|  Cartons of twelve bottles:2|\n|           Rate:500.00  1000.00|\n"
         "|--------------------------------|\n*|  Total Cartons of twelve|\n*|  bottles:2|"},
        {[](Invoice &invoice, PdfGenerationSettings &) {
             invoice.type = "Credit Note";
             // The date of a refund is written with the month's name, unlike the date in the head
             // of the receipt, and the line wraps before it.
             invoice.refunds = {{.receiptNumber = "R1", .amount = 50, .dateRefunded = QDate(2026, 3, 5)}};
         },
         "*|Refund R1: Rs.50.00 on|\n*|05 Mar 2026|"}};
    // A reference is needed here: the distance from the start of the array is the case number
    // shown on failure, and a copy would have no such place.
    for (const auto &one : cases) {
        SalesDocument document = bill();
        document.settings.pageSize = PageSize::thermal58;
        // The bill is built anew for each case, so no change reaches the next one.
        one.change(document.invoice, document.settings);
        EXPECT_THAT(paperOf(document), HasSubstr(one.printed)) << &one - cases;
    }
}

TEST(ReceiptBytes, namesThatWouldPrintAlikeLeaveTheTableOfTheWideRoll) {
    SalesDocument document = bill();
    const QString brand = "Himalayan Garden Basmati Rice ";
    document.invoice.items = {item(brand + "5 kg", 500, 2)};
    // A single long name is merely cut and stays in the table.
    EXPECT_THAT(paperOf(document), HasSubstr("|1  Himalayan Garden Basmati  2   500.00 1000.00|"));
    document.invoice.items.append(item(brand + "1 kg", 110, 1));
    // The second name differs just in the part that would be cut off, so the items now print on
    // lines of their own with the full name.
    EXPECT_THAT(paperOf(document), HasSubstr("*|2 Himalayan Garden Basmati Rice 1 kg|"));
}

} // namespace
