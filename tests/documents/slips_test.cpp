/*
 * Draws payment receipts, refund vouchers and exchange receipts and compares their whole text,
 * then changes a few fields and looks for the parts that should appear, change or go. shop() and
 * billOf() supply the sender and the bill, and textOf() also checks that the slip is one page
 * without layout faults. The last tests cover slips of several pages and the names of the saved
 * files.
 */
#include "core/text/app_date.h"
#include "documents/paper_checks.h"
#include "documents/slips.h"

using testing::HasSubstr;
using testing::Not;

namespace {

Letterhead shop() {
    CompanyInfo company;
    company.name = "Blue Lotus Traders";
    company.address = "4 Market Road";
    company.phone = "98765";
    company.email = "shop@example.com";
    company.gstin = "27AB";
    company.panNumber = "PAN1";
    company.fssaiCode = "FS1";
    return {.company = company, .amountSeparator = AmountSeparator::indian};
}

// Tax is off and there is a single item, so the amount is also the total of the bill.
Invoice billOf(double amount) {
    Invoice bill;
    bill.id = "inv-1";
    bill.invoiceNumber = "00000123";
    bill.customer.name = "Asha";
    bill.customer.gstin = "29CD";
    bill.taxMode = TaxMode::none;
    bill.items.resize(1);
    bill.items[0].product.price = amount;
    return bill;
}

std::string textOf(const PdfDocument &paper) {
    // These are EXPECT and not ASSERT because the function returns a value, which a failing ASSERT
    // can't do.
    EXPECT_EQ(paper.pageCount(), 1);
    EXPECT_EQ(faultsOf(paper, {40, 40, 40, 40}), "");
    return saidBy(paper).toStdString();
}

} // namespace

TEST(Slips, paymentReceipt) {
    // The figures fit together: 150000 - 90000 - 50000 leaves 10000. With the Indian separator the
    // total reads 1,50,000.00.
    InvoicePayment payment{.receiptNumber = "RCP-7",
                           .amountPaid = 50000,
                           .previouslyPaid = 90000,
                           .balanceAfter = 10000,
                           .datePaid = QDate(2026, 3, 5),
                           .paymentMethod = "Cash"};
    Letterhead head = shop();
    head.dateFormat = DateFormatOption::ddMmmyyyy;
    EXPECT_EQ(textOf(paymentReceipt(head, billOf(150000), "INV-00000123", payment)),
              "Blue Lotus Traders 4 Market Road 98765 shop@example.com GSTIN: 27AB PAN: PAN1 FSSAI: FS1 "
              "PAYMENT RECEIPT Receipt #: RCP-7 Invoice #: INV-00000123 Date: 05 Mar 2026 Method: Cash "
              "BILL TO Asha GSTIN: 29CD BALANCE SUMMARY Invoice Total ₹ 1,50,000.00 "
              "Previously Paid ₹ 90,000.00 This Payment ₹ 50,000.00 Balance Due ₹ 10,000.00 "
              "Thank you for your payment!");

    // A balance of zero replaces the line "Balance Due" with "PAID IN FULL".
    payment.balanceAfter = 0;
    payment.taxAmountPaid = 12.5;
    payment.notes = "By hand";
    // Without a method its row goes, and so does the row of the empty invoice number, which is why
    // "BILL TO" follows the date directly.
    payment.paymentMethod.reset();
    // The shop's country also decides what the customer's tax number is called.
    head.company->country = "Nepal";
    const std::string paid = textOf(paymentReceipt(head, billOf(1), {}, payment));
    EXPECT_THAT(paid, HasSubstr("Receipt #: RCP-7 Date: 05 Mar 2026 BILL TO"));
    EXPECT_THAT(paid, HasSubstr("VAT Registration Number: 29CD"));
    EXPECT_THAT(paid, HasSubstr("PAID IN FULL Tax covered by this payment: ₹ 12.50 Notes By hand Thank"));

    // The smallest remainder still counts as due. The empty letterhead shows that a receipt can be
    // drawn without a company.
    payment.balanceAfter = 0.001;
    EXPECT_THAT(textOf(paymentReceipt({}, billOf(1), {}, payment)), HasSubstr("Balance Due"));
}

TEST(Slips, refundVoucher) {
    Refund refund{.creditNoteNumber = "4",
                  .receiptNumber = "RF-1",
                  .amount = 50,
                  .refundMethod = "UPI",
                  .dateRefunded = QDate(2026, 3, 5)};
    Invoice note = billOf(80);
    note.originalInvoiceNumber = "9";
    note.originalDocumentType = "Receipt";
    // The last argument is the credit that remains, 80 - 50 = 30. The voucher leaves out the
    // shop's email, which the other two slips print.
    EXPECT_EQ(textOf(refundVoucher(shop(), note, "CN-4", refund, 30)),
              "Blue Lotus Traders 4 Market Road 98765 GSTIN: 27AB REFUND VOUCHER Voucher #: RF-1 "
              "Credit Note #: CN-4 Against Receipt: 9 Date: 05/03/2026 Method: UPI PAID TO Asha "
              "REFUND SUMMARY Credit Note Total ₹ 80.00 Amount Refunded ₹ 50.00 Remaining Credit ₹ 30.00 "
              "This is a computer-generated refund voucher.");

    // The label names the kind of the original document, so "Against Receipt" turns into "Against
    // Invoice".
    note.originalDocumentType = "Invoice";
    refund.taxAmount = 7;
    refund.refundMethod.reset();
    const std::string taxed = textOf(refundVoucher(shop(), note, "CN-4", refund, 30));
    EXPECT_THAT(taxed, HasSubstr("Against Invoice: 9"));
    EXPECT_THAT(taxed, HasSubstr("Tax portion of this refund ₹ 7.00 Amount Refunded"));
    // Without an original number the whole "Against" row must go, not just its value.
    note.originalInvoiceNumber.reset();
    EXPECT_THAT(textOf(refundVoucher(shop(), note, "CN-4", refund, 30)), Not(HasSubstr("Against")));
}

TEST(Slips, exchangeReceipt) {
    // The customer pays the fee on top: 1000 + 20 = 1020, and gets the full 1000 back in cash. The
    // entry has no number, so the slip shows "-" in its place.
    CashLedgerEntry entry{.entryType = "upi_to_cash",
                          .exchangeAmount = 1000,
                          .serviceFee = 20,
                          .feeMethod = "cash",
                          .dateTime = *AppDate::parse("2026-03-05T16:07:00")};
    Letterhead head = shop();
    // The amounts on this slip are grouped even with the separator set to none, as 1,020.00 shows.
    head.amountSeparator = AmountSeparator::none;
    EXPECT_EQ(textOf(exchangeReceipt(head, entry, "₹")),
              "Blue Lotus Traders 4 Market Road 98765 shop@example.com GSTIN: 27AB TRANSACTION RECEIPT "
              "Receipt #: - Type: UPI Cash Withdrawal Date: 05/03/2026, 04:07 PM SUMMARY "
              "Amount received (UPI/Bank) ₹ 1,000.00 Service fee (paid by Cash) ₹ 20.00 "
              "Total paid by customer ₹ 1,020.00 Given to customer (Cash) ₹ 1,000.00 Thank you!");

    // The other direction swaps the words for what is received and what is given. The fee has its
    // own method, so it must be changed separately.
    entry.entryType = "cash_to_upi";
    entry.feeMethod = "upi";
    entry.customerPhone = "12345";
    const std::string other = textOf(exchangeReceipt(head, entry, "₹"));
    EXPECT_THAT(other, HasSubstr("CUSTOMER 12345 SUMMARY Amount received (Cash)"));
    EXPECT_THAT(other, HasSubstr("(paid by UPI/Bank)"));
    EXPECT_THAT(other, HasSubstr("Given to customer (UPI/Bank)"));
}

TEST(Slips, longTextsGoOnAndTheFootEndsTheLastPage) {
    Invoice note = billOf(80);
    Letterhead head = shop();
    head.company->address = QString("Long Road ").repeated(60);
    note.customer.name = QString("श्री गणेश ").repeated(40);
    // The receipt number is 200 letters without a blank, so it can't be wrapped between words, and
    // the notes are long enough to need further pages.
    Refund refund{.receiptNumber = QString("RF").repeated(100),
                  .notes = QString("Many words. ").repeated(900)};
    const PdfDocument paper = refundVoucher(head, note, {}, refund, 30);
    EXPECT_GT(paper.pageCount(), 1);
    EXPECT_EQ(faultsOf(paper, {40, 40, 40, 40}), "");
    // A phrase broken over two lines or pages is joined again with one blank, so the count shows
    // that nothing was lost or printed twice.
    EXPECT_EQ(saidBy(paper).count("Many words."), 900);
    // A4 is 842 points high, so the foot must end at the lower margin of 40, at about 802, however
    // short the text on the last page is.
    EXPECT_NEAR(paper.texts().last().area.bottom(), 842 - 40, 1);
}

TEST(Slips, fileNames) {
    CashLedgerEntry entry{.dateTime = *AppDate::parse("2025-03-05T14:30:00")};
    // Without a customer the name is made from the word and the minute of the entry.
    EXPECT_EQ(exchangeReceiptFileName(entry), "receipt_20250305_1430.pdf");
    entry.customerName = " Blue Lotus Traders & Co. ";
    // The outer blanks and the final dot go, and the run " & " shrinks to a single underscore.
    EXPECT_EQ(exchangeReceiptFileName(entry), "Blue_Lotus_Traders_Co_receipt_20250305_1430.pdf");
    entry.customerName = "श्री王";
    // Letters of other scripts stay here, vowel signs included.
    EXPECT_EQ(exchangeReceiptFileName(entry), "श्री王_receipt_20250305_1430.pdf");
    // This function is stricter: dots, both slashes and "é" each become one dash, with no merging,
    // so the three characters after "RF-" add three dashes.
    EXPECT_EQ(safeFileName("RF-..\\a/b_é1"), "RF----a-b_-1");
}
