/*
 * Fills in slips for three movements of money, a payment, a refund and a cash desk exchange, and
 * makes file names for documents. Each of the three functions turns its record into labelled texts
 * with the letterhead's formats and passes them to drawSlip, which does the layout. They rely on
 * drawSlip leaving out empty texts: an optional field that is missing is passed on as an empty
 * string, and its label then disappears with it. Balances and credits come ready from the caller
 * or the record.
 */
#include "documents/slips.h"

#include "core/records/document_type.h"
#include "core/text/amount_format.h"
#include "documents/paper_colors.h"
#include "documents/slip.h"

#include <QRegularExpression>

PdfDocument paymentReceipt(const Letterhead &letterhead, const Invoice &invoice, const QString &number,
                           const InvoicePayment &payment) {
    // A missing company becomes a default one, so its fields can be read below without a check.
    const CompanyInfo company = letterhead.company.value_or(CompanyInfo());
    const Customer &customer = invoice.customer;
    const auto money = [&](double amount) { return letterhead.money(invoice.currencySymbol, amount); };
    // An empty value must give a wholly empty text. With the label in front it would no longer
    // count as empty, and drawSlip would print a label with nothing after it.
    const auto labelled = [](const QString &label, const QString &value) {
        return value.isEmpty() ? QString() : label + ": " + value;
    };
    // An overpayment, with a balance below zero, also counts as paid. The bar then has no amount,
    // while any balance above zero is shown as due.
    const bool paid = payment.balanceAfter <= 0;
    return drawSlip(letterhead,
                    {.title = "PAYMENT RECEIPT",
                     .companyDetails = {company.address, company.phone, company.email,
                                        letterhead.taxNumber(company.gstin),
                                        labelled(panLabel(company.country), company.panNumber),
                                        labelled("FSSAI", company.fssaiCode)},
                     .left = {{"Receipt #", payment.receiptNumber}, {"Invoice #", number}},
                     .right = {{"Date", letterhead.date(payment.datePaid)},
                               {"Method", payment.paymentMethod.value_or(QString())}},
                     .partyHeading = "BILL TO",
                     .partyName = customer.name,
                     .partyDetails = {customer.businessName, customer.address, customer.phone,
                                      letterhead.taxNumber(customer.gstin)},
                     .summaryHeading = "BALANCE SUMMARY",
                     .amounts = {{"Invoice Total", money(invoice.total())},
                                 {"Previously Paid", money(payment.previouslyPaid)},
                                 {"This Payment", money(payment.amountPaid), true}},
                     .bar = paid ? Slip::Bar{"PAID IN FULL", {}, PaperColor::green}
                                 : Slip::Bar{"Balance Due", money(payment.balanceAfter), PaperColor::owed},
                     .remark = payment.taxAmountPaid > 0
                                   ? "Tax covered by this payment: " + money(payment.taxAmountPaid)
                                   : QString(),
                     .notes = payment.notes.value_or(QString()),
                     .ruleAboveNotes = true,
                     .foot = "Thank you for your payment!"});
}

// The remaining credit is printed as given and not worked out from the note and the refund, so the
// caller must pass the value that holds after this refund.
PdfDocument refundVoucher(const Letterhead &letterhead, const Invoice &note, const QString &number,
                          const Refund &refund, double remainingCredit) {
    const CompanyInfo company = letterhead.company.value_or(CompanyInfo());
    const auto money = [&](double amount) { return letterhead.money(note.currencySymbol, amount); };
    Slip slip{
        .title = "REFUND VOUCHER",
        .companyDetails = {company.address, company.phone, letterhead.taxNumber(company.gstin)},
        .left = {{"Voucher #", refund.receiptNumber},
                 {"Credit Note #", number},
                 {note.originalDocumentType == DocumentType::receipt ? "Against Receipt" : "Against Invoice",
                  note.originalInvoiceNumber.value_or(QString())}},
        .right = {{"Date", letterhead.date(refund.dateRefunded)},
                  {"Method", refund.refundMethod.value_or(QString())}},
        .partyHeading = "PAID TO",
        .partyName = note.customer.name,
        .partyDetails = {note.customer.address},
        .summaryHeading = "REFUND SUMMARY",
        .amounts = {{"Credit Note Total", money(note.total())}},
        .bar = {"Remaining Credit", money(remainingCredit), PaperColor::green},
        .notes = refund.notes.value_or(QString()),
        .foot = "This is a computer-generated refund voucher."};
    // Added after the slip is built because the row is optional and must stand between the credit
    // note's total and the amount refunded, which is therefore appended last.
    if (refund.taxAmount > 0)
        slip.amounts.append({"Tax portion of this refund", money(refund.taxAmount)});
    slip.amounts.append({"Amount Refunded", money(refund.amount), true});
    return drawSlip(letterhead, slip);
}

// The customer hands over the exchanged amount plus the fee and gets the exchanged amount back:
// for 1000 with a fee of 20 the receipt shows 1000, 20, a total of 1020, and 1000 given. The party
// heading is left empty when neither name nor phone is set, which removes that whole part of the
// slip.
PdfDocument exchangeReceipt(const Letterhead &letterhead, const CashLedgerEntry &entry,
                            const QString &currencySymbol) {
    const CompanyInfo company = letterhead.company.value_or(CompanyInfo());
    const auto money = [&](double amount) {
        return AmountFormat::withSymbol(currencySymbol, amount, SymbolGap::Blank,
                                        AmountFormat::grouping(letterhead.amountSeparator));
    };
    const QString cash = "Cash";
    const QString bank = "UPI/Bank";
    // Decides both directions at once: money received on the account is given out in cash, and the
    // reverse. An entry type other than this one is treated as cash to UPI. The fee has its own
    // method and may be paid either way.
    const bool takesCash = entry.entryType == "upi_to_cash";
    // Unlike other missing values, an absent number is replaced by a dash below, which keeps the
    // "Receipt #" row in the panel.
    const QString number = entry.receiptNumber.value_or(QString());
    return drawSlip(
        letterhead,
        {.title = "TRANSACTION RECEIPT",
         .titleSize = 14,
         .titleSpacing = 1,
         .companyDetails = {company.address, company.phone, company.email,
                            letterhead.taxNumber(company.gstin)},
         .left = {{"Receipt #", number.isEmpty() ? "-" : number},
                  {"Type", takesCash ? "UPI Cash Withdrawal" : "Cash to UPI Transfer"}},
         .right = {{"Date", letterhead.date(entry.dateTime, ", hh:mm AP")}},
         .partyHeading = entry.customerName || entry.customerPhone ? "CUSTOMER" : "",
         .partyName = entry.customerName.value_or(QString()),
         .partyDetails = {entry.customerPhone.value_or(QString())},
         .summaryHeading = "SUMMARY",
         .amounts = {{"Amount received (" + (takesCash ? bank : cash) + ")", money(entry.exchangeAmount)},
                     {"Service fee (paid by " + (entry.feeMethod == "cash" ? cash : bank) + ")",
                      money(entry.serviceFee)},
                     {"Total paid by customer", money(entry.exchangeAmount + entry.serviceFee), true}},
         .bar = {"Given to customer (" + (takesCash ? cash : bank) + ")", money(entry.exchangeAmount),
                 PaperColor::green},
         .notes = entry.notes.value_or(QString()),
         .foot = "Thank you!"});
}

// A name of "Blue Lotus & Co." gives "Blue_Lotus_Co_receipt_20250305_1430.pdf"; without a usable
// name the file starts at "receipt_".
QString exchangeReceiptFileName(const CashLedgerEntry &entry) {
    // Keeps letters and digits of any script. Combining marks belong to the set too, as vowel
    // signs in Indian scripts would otherwise split a word. The plus makes a run such as " & " one
    // separator.
    static const QRegularExpression others("[^\\p{L}\\p{M}\\p{N}]+");
    const QStringList words = entry.customerName.value_or(QString()).split(others, Qt::SkipEmptyParts);
    const QString name = words.isEmpty() ? QString() : words.join('_') + '_';
    return name + "receipt_" + entry.dateTime.toString("yyyyMMdd_HHmm") + ".pdf";
}

// Here only ASCII letters are kept, and each other character is replaced on its own: "INV/25 01"
// becomes "INV-25-01" and "A//1" becomes "A--1". The copy is needed because replace changes the
// string in place.
QString safeFileName(const QString &number) {
    static const QRegularExpression others("[^A-Za-z0-9_-]");
    return QString(number).replace(others, "-");
}
