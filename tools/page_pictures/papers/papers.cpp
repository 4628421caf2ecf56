/*
 * Draws sample receipts, vouchers, customer statements and record lists as PDFs and turns their
 * pages into pictures. `papers` holds a name and a drawing function for each, and `drawPaper` runs
 * one of them and hands the saved file to pdftoppm. The sample builders share one letterhead, one
 * bill and one set of names. Amounts are written out to fit together, since most of them are
 * passed on and not worked out here.
 */
#include "papers.h"

#include "core/text/app_date.h"
#include "documents/customer_statement_pdf_service.h"
#include "documents/record_lists.h"
#include "documents/slips.h"

#include <QPainter>
#include <QProcess>

#include <cstdio>

namespace {

// Four scripts, Devanagari, Gujarati, Tibetan and Chinese, so that the papers show whether each is
// shaped and finds a font. Other functions use the positions 0 to 3, so keep four entries in this
// order.
const char *const names[] = {"श्री गणेश ट्रेडिंग कंपनी", "શ્રી ગણેશ ટ્રેડિંગ કંપની", "བཀྲ་ཤིས་ཚོང་ཁང་།", "王小明商店"};

QImage logo() {
    QImage image(240, 160, QImage::Format_ARGB32);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(QColor("#1A7D4C"));
    painter.setPen(Qt::NoPen);
    // Leaves a margin of 20 on each side, so the ellipse measures 200 × 120 in an image of 240 ×
    // 160.
    painter.drawEllipse(image.rect().adjusted(20, 20, -20, -20));
    return image;
}

Letterhead shop() {
    CompanyInfo company;
    company.name = "Blue Lotus Traders";
    company.address = "4 Market Road, Near Clock Tower, Pune 411001";
    company.phone = "+91 98765 43210";
    company.email = "shop@bluelotus.example";
    company.website = "www.bluelotus.example";
    company.gstin = "27ABCDE1234F1Z5";
    company.panNumber = "ABCDE1234F";
    company.fssaiCode = "11521998000123";
    return {.company = company, .logo = logo(), .amountSeparator = AmountSeparator::indian};
}

// The long form repeats one line sixty times, to show how a paper deals with far more text than
// usual.
QString notes(bool longOnes) {
    return longOnes
               ? QString("Paid at the counter; the rest follows after the goods are checked.\n").repeated(60)
               : "Paid at the counter.";
}

// The bill behind both the receipt and the voucher. Its one item costs 150,000 without tax, and
// the amounts in those two papers are chosen to fit that price.
Invoice billFor(const char *customer) {
    Invoice bill;
    bill.invoiceNumber = "00000407";
    bill.customer.name = customer;
    bill.customer.businessName = "Sunrise Stores";
    bill.customer.address = "12 Hill Street, Nashik 422001";
    bill.customer.phone = "+91 90000 11111";
    bill.customer.gstin = "27XYZAB9876K1Z2";
    bill.taxMode = TaxMode::none;
    bill.items.resize(1);
    bill.items[0].product.price = 150000;
    return bill;
}

// In the short form the amounts add up to the bill: 90,000 before, 50,000 now and 10,000 left make
// 150,000. The tax is the 18% contained in the payment: 50,000 × 18 / 118 = 7,627.12. The long
// form shows a balance of zero instead, and there the sum does not hold.
PdfDocument receipt(const char *customer, bool longNotes) {
    return paymentReceipt(shop(), billFor(customer), "INV-00000407",
                          {.receiptNumber = "RCP-00000012",
                           .amountPaid = 50000,
                           .taxAmountPaid = 7627.12,
                           .previouslyPaid = 90000,
                           .balanceAfter = longNotes ? 0.0 : 10000.0,
                           .datePaid = QDate(2026, 11, 26),
                           .paymentMethod = "Cash",
                           .notes = notes(longNotes)});
}

// The tax again is the part contained in the amount: 25,000 × 18 / 118 = 3,813.56. The last
// argument, 125,000, equals the bill's 150,000 less this refund, so the three change together.
PdfDocument voucher(const char *customer, bool longNotes) {
    Invoice note = billFor(customer);
    note.originalInvoiceNumber = "INV-00000398";
    return refundVoucher(shop(), note, "CN-00000003",
                         {.receiptNumber = "RF-00000003",
                          .amount = 25000,
                          .taxAmount = 3813.56,
                          .refundMethod = "UPI",
                          .dateRefunded = QDate(2026, 11, 26),
                          .notes = notes(longNotes)},
                         125000);
}

// The time comes from AppDate::now() and not from a fixed date as in the receipt and the voucher,
// so this paper follows the app's clock.
PdfDocument exchange(const char *customer, bool longNotes) {
    return exchangeReceipt(shop(),
                           {.entryType = "upi_to_cash",
                            .receiptNumber = "EX-00000009",
                            .exchangeAmount = 10000,
                            .serviceFee = 100,
                            .feeMethod = "cash",
                            .customerName = customer,
                            .customerPhone = "+91 90000 11111",
                            .dateTime = AppDate::now(),
                            .notes = notes(longNotes)},
                           "₹");
}

// Builds two customers whose lines, totals and balances agree, because all are summed in the same
// loop. The closing balance equals the opening balance plus what was invoiced, less what was paid.
PdfDocument statement() {
    QList<CustomerStatement> statements;
    for (const char *customer : {names[0], names[3]}) {
        // The reference is good only until the list grows again, so each pass takes a new one.
        CustomerStatement &added = statements.emplace_back(
            CustomerStatement{.customerName = customer, .currencyCode = "INR", .currencySymbol = "₹"});
        double balance = added.openingBalance = 12500;
        // The list already counts the customer just added, so the first gets 70 lines and the
        // second gets 5.
        for (int i = 0; i < (statements.size() == 1 ? 70 : 5); ++i) {
            // Even lines are invoices and odd ones payments, both growing with i. From 12,500 the
            // first adds 1,250.50 to give 13,750.50, and the second takes off 1,800 to leave
            // 11,950.50.
            const double debit = i % 2 ? 0 : 1250.5 * (i + 1);
            const double credit = i % 2 ? 900.0 * (i + 1) : 0;
            balance += debit - credit;
            added.invoiced += debit;
            added.paid += credit;
            // Five lines share a day. The last of the 70 has i = 69 and falls on day 10 + 13 = 23,
            // so the date stays valid; many more lines would run past the end of November.
            added.lines.append({"2026-11-" + QString::number(10 + i / 5), i % 2 ? "Payment" : "Invoice",
                                i % 2 ? "RCP-00000012" : "INV-00000407",
                                i % 2 ? "Payment for INV-00000407 (Cash)" : "Invoice raised", debit, credit,
                                balance});
        }
        added.closingBalance = balance;
    }
    return CustomerStatementPdfService::draw(shop(), statements, true);
}

// Values follow from the index, so that short and long cells mix. Item 0 has no description and a
// price of zero; item 7 has two repeats, a price of 60,490.50, a discount of 2.5 and unlimited
// stock. The last price, 4,297,294.50, tests the width of its column.
PdfDocument productList() {
    QList<Product> products;
    for (int index = 0; index < 60; ++index)
        products.append({.name = names[index % 4],
                         .description = QString("Washed, colour as in the catalogue. ").repeated(index % 5),
                         .price = 1234.5 * index * index,
                         .stock = index,
                         .hsncode = "84716010",
                         .taxRate = 18,
                         .defaultDiscount = index % 3 * 2.5,
                         .unit = "pcs",
                         .unlimitedStock = index % 7 == 0});
    return productListDocument(products, AmountSeparator::indian);
}

// Names and addresses both repeat every four rows, so the first name never has an address and the
// fourth always has the longest. Business names appear only on odd rows, that is with the second
// and fourth names.
PdfDocument customerList() {
    QList<Customer> customers;
    for (int index = 0; index < 60; ++index)
        customers.append({.name = names[index % 4],
                          .email = "accounts.and.purchases@sunrise-stores.example",
                          .phone = "+91 98765 43210",
                          .address = QString("12 Hill Street, Nashik 422001 ").repeated(index % 4),
                          .gstin = "27ABCDE1234F1Z5",
                          .businessName = index % 2 ? "Sunrise Stores & Sons" : ""});
    return customerListDocument(customers);
}

} // namespace

// The list is built on the first call and kept until the program ends, so the reference stays
// valid. Building it draws nothing. Names become file names, so two equal ones would overwrite
// each other.
const QList<Paper> &papers() {
    static const QList<Paper> all =
        QList<Paper>{
            {"payment-receipt", [] { return receipt(names[0], false); }},
            {"payment-receipt-long", [] { return receipt(names[1], true); }},
            {"refund-voucher", [] { return voucher(names[2], false); }},
            {"refund-voucher-long", [] { return voucher(names[3], true); }},
            {"exchange-receipt", [] { return exchange(names[3], false); }},
            {"exchange-receipt-long", [] { return exchange(names[0], true); }},
            {"customer-statement", statement},
            {"list-products", productList},
            {"list-customers", customerList},
        } +
        salesPapers();
    return all;
}

// The PDF is saved first because pdftoppm reads it from disk. `path` is also the prefix of the
// pictures, to which the tool adds a page number and .png.
bool drawPaper(const Paper &paper, const QString &folder) {
    const QString path = folder + '/' + paper.name;
    paper.draw().save(path + ".pdf");
    // Waits for the tool to finish. Qt returns a negative number if it cannot be started or
    // crashes, so only a result of 0 counts as success. pdftoppm has to be on the search path.
    const bool drawn = QProcess::execute("pdftoppm", {"-r", "96", "-png", path + ".pdf", path}) == 0;
    std::printf("%s.pdf%s\n", qPrintable(path), drawn ? "" : ": pdftoppm made no pictures");
    return drawn;
}
