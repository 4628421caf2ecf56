/*
 * Pins the figures, tables and CSV files of the sales reports for one small shop whose numbers can
 * be followed by hand. The fixture fills the shop anew for each test and holds one question; a
 * test changes the question or some rows, and scope() hands the result on to the report functions.
 * Many tests turn the rows of a report into a table and compare the text it gives for a file,
 * paper or screen. The last test takes a larger sample company and checks that dashboard, revenue
 * report, receivables and customer statements agree on what is owed.
 */
#include "core/reports/as_printed.h"
#include "core/reports/dashboard_figures.h"
#include "core/reports/outstanding.h"
#include "core/reports/queries/statements.h"
#include "core/reports/tables/customer_tables.h"
#include "core/reports/tables/sales_tables.h"
#include "core/sales/notes/return_service.h"
#include "core/sales/open_amounts.h"
#include "sample_company.h"
#include "support/report_shop.h"
#include "support/test_company.h"

using namespace ReportService;

namespace {

/// Without its quotes, and with "|" between the lines.
QString plain(QString csv) {
    return csv.remove('"').replace('\n', '|');
}

class ReportFiguresTest : public testing::Test {
protected:
    ReportFiguresTest() {
        db->transaction([this] { fillReportShop(db); });
    }

    // Worked out at each call, so a test can change asked first and the next report follows it.
    ReportScope scope() const { return asked.scope(); }

    TestCompany db;
    ReportQuestion asked{{.costsHidden = false}, {{2026, 5, 1}, reportDay}, false, reportDay};
};

TEST_F(ReportFiguresTest, Revenue) {
    const auto [kpi, monthly, missingCosts] = getRevenueReport(db, scope());
    EXPECT_EQ(kpi.count, 2);
    // Realized profit takes B's 60 in the share that is settled, 235 of 270, and adds 30: C's 120
    // in full, less 40 and 50 for the two credit notes. The debit note's 10 is in the total profit
    // of 100 but is not realized while unpaid.
    const std::pair<double, double> figures[] = {
        {kpi.billed, 342},          {kpi.collected, 297},   {kpi.outstanding, 35},
        {kpi.avgInvoiceValue, 171}, {kpi.totalProfit, 100}, {kpi.realizedProfit, 60. * 235 / 270 + 30}};
    for (const auto &[found, expected] : figures)
        EXPECT_NEAR(found, expected, 1e-9);
    EXPECT_EQ(missingCosts, 1);
    // Collected here goes by the day money moved: 100 for the older invoice A and 135 for B in
    // May, then a refund of 50 in June, together 185. The 297 above goes by the period's invoices:
    // B's 135 and C's 212, though paid later, less the 50. Margin is profit over sales without
    // tax, so May has 60 / (60 + 120) = 33.3.
    EXPECT_EQ(plain(revenueTable(monthly, asked).toCsv()),
              "Month,Invoices,Billed,Collected,Outstanding,COGS,Gross Profit,Margin %|"
              "2026-05,1,270.00,235.00,35.00,120.00,60.00,33.3|2026-06,1,72.00,-50.00,0.00,0.00,40.00,100.0|"
              "Total,2,342.00,185.00,35.00,120.00,100.00,45.5");
}

TEST_F(ReportFiguresTest, APeriodWithOnlyANoteOrNothing) {
    // Credit note E is what falls in these two days. The average is 0 because there is no invoice
    // to divide by, and a day without cash exchange gives one line even when both kinds are asked
    // for.
    asked.period = {{2026, 6, 20}, {2026, 6, 21}};
    const RevenueKpi kpi = getRevenueReport(db, scope()).kpi;
    EXPECT_EQ(QList({kpi.billed, kpi.collected, kpi.avgInvoiceValue}), QList<double>({-50, -50, 0}));
    const DailyReport days = getDailyReport(db, scope(), false);
    ASSERT_EQ(days.daily.size(), 1);
    EXPECT_EQ(days.daily[0].sales, -50);
    EXPECT_EQ(dailyLines(days.daily, true, true).size(), 1);

    // With nothing in the period the rate is 0 rather than a division by zero, and the tax table
    // keeps its heading and a total of zeros.
    asked.period = {{2020, 1, 1}, {2020, 1, 31}};
    EXPECT_TRUE(getRevenueReport(db, scope()).monthly.isEmpty());
    EXPECT_EQ(getQuotationStats(db, scope()).conversionRate, 0);
    EXPECT_EQ(plain(taxTable(getTaxByRate(db, scope()), asked).toCsv()),
              "Tax Rate (%),Taxable Amount,Tax,Gross|Total,0.00,0.00,0.00");
}

TEST_F(ReportFiguresTest, QuotationsCountVoidInvoicesAndHaveNoUpperLimit) {
    // At 300 percent there are three invoices to a quotation, so the rate is not capped at 100.
    EXPECT_EQ(getQuotationStats(db, scope()).conversionRate, 300);
}

// Notes change what a customer was billed: Asha's 180 is 270 less a credit note of 100 plus a
// debit note of 10, and Ravi's 162 is 212 less 50. A product stays in its table when its units
// cancel out, as rice does with 0.00 units and 50.00 revenue.
TEST_F(ReportFiguresTest, TheFileOfEachReport) {
    const Receivables receivables = getReceivables(db, scope(), reportDay);
    // C is paid and B partly paid. G is unpaid but in dollars, so it is outside this scope.
    EXPECT_EQ(receivables.statusBreakdown, (StatusBreakdown{1, 1, 0}));
    // A scope made of the period alone takes every currency, so the status list has G and its
    // total of 522 adds 40 dollars to 212 and 270 rupees. A name that starts with "=" gets an
    // apostrophe in front, since a spreadsheet would take it for a formula. A return shows a
    // positive margin, as -40 / -100 is 40.0. Negative stock lowers the totals: 72000 - 80 =
    // 71920.
    const std::pair<ReportTable, const char *> files[] = {
        {taxTable(getTaxByRate(db, scope()), asked),
         "Tax Rate (%),Taxable "
         "Amount,Tax,Gross|5,80.00,4.00,84.00|28,300.00,84.00,384.00|Total,380.00,88.00,468.00"},
        {productTable(getTopProducts(db, scope(), false), asked),
         "SL,Product,Units Sold,Revenue,Discount Given,Profit,Margin %|1,tea,2.00,180.00,20.00,60.00,33.3|"
         "2,rice,0.00,50.00,0.00,50.00,100.0|3,freight,1.00,10.00,0.00,10.00,100.0|,Total,3.00,240.00,20.00,"
         "120.00,50.0"},
        {customerTable(getTopCustomers(db, scope()), asked),
         "Customer,Invoices,Billed,Collected,Outstanding|Asha,1,180.00,135.00,35.00|'=Ravi,1,162.00,212.00,0."
         "00|"
         "Total,2,342.00,347.00,35.00"},
        {agedDetailTable(receivables.agedReceivables, asked),
         "Invoice ID,Customer,Outstanding,Days Overdue|A,Asha,500.00,91|B,Asha,35.00,30|Total,,535.00,"},
        {agedSummaryTable(receivables.agedSummary, asked),
         "Customer,Current,0-30,31-60,61-90,90+,No Due "
         "Date,Total|Asha,0.00,35.00,0.00,0.00,500.00,0.00,535.00|"
         "Total,0.00,35.00,0.00,0.00,500.00,0.00,535.00"},
        {statusTable(getInvoiceStatusList(db, {asked.period}, reportDay), asked),
         "Date,Invoice ID,Customer,Total,Paid,Outstanding,Status,Days Overdue|"
         "2026-06-10T10:00:00.000,C,'=Ravi,212.00,212.00,0.00,Paid,|"
         "2026-06-01T10:00:00.000,G,Asha,40.00,0.00,40.00,Unpaid,0|"
         "2026-05-01T10:00:00.000,B,Asha,270.00,235.00,35.00,Partial,30|Total,,,522.00,447.00,75.00,,"},
        {dailyTable(dailyLines(getDailyReport(db, scope(), false).daily, false, true), asked),
         "Date,Invoices,Sales,COGS,Profit,Margin %|2026-05-01,1,180.00,120.00,60.00,33.3|"
         "2026-06-02,0,-100.00,-60.00,-40.00,40.0|2026-06-10,1,180.00,60.00,120.00,66.7|"
         "2026-06-15,0,10.00,0.00,10.00,100.0|2026-06-20,0,-50.00,0.00,-50.00,100.0"},
        {inventoryTable(getInventoryValuation(db).rows, asked),
         "SL,Product,Stock,Purchase Price,Stock Value,Sale Value|1,tea,1200,60.00,72000.00,120000.00|"
         "2,rice,-2,40.00,-80.00,-100.00|,Total,1198,,71920.00,119900.00"}};
    for (const auto &[table, csv] : files)
        EXPECT_EQ(plain(table.toCsv()), csv);
}

TEST_F(ReportFiguresTest, TheCashDeskHasLinesOfItsOwn) {
    asked.settings.includeCashDesk = true;
    const QList<DailyPoint> days = getDailyReport(db, scope(), true).daily;
    // The two flags ask for the cash exchange lines and the invoice lines. 10 June has both, so it
    // takes two lines.
    const QList<DailyLine> lines = dailyLines(days, true, true);
    EXPECT_EQ(plain(dailyTable(lines, asked).toCsv()),
              "Date,Type,Count,Sales,COGS,Profit,Margin %,Cash,UPI/Bank|"
              "2026-05-01,Invoices,1,180.00,120.00,60.00,33.3,100.00,135.00|"
              "2026-06-02,Invoices,0,-100.00,-60.00,-40.00,40.0,0.00,0.00|"
              "2026-06-10,Invoices,1,180.00,60.00,120.00,66.7,0.00,0.00|"
              "2026-06-10,Cash exchange,1,,,10.00,,-500.00,510.00|"
              "2026-06-15,Invoices,0,10.00,0.00,10.00,100.0,0.00,0.00|"
              "2026-06-20,Invoices,0,-50.00,0.00,-50.00,100.0,0.00,0.00");
    // The invoices' profits add up to 100, and the service fee of the cash exchange makes it 110.
    EXPECT_EQ(dailyPaper(lines, asked).summary.last(), "Total profit: Rs. 110.00");
    // Without invoice lines the summary speaks of the cash exchange alone. Its fee is what the two
    // sides leave over: 510 into the bank less 500 out of the cash.
    EXPECT_EQ(
        dailyPaper(dailyLines(days, true, false), asked).summary,
        QStringList(
            "Cash exchange — Txns: 1   Service fee: Rs. 10.00   Cash: Rs. -500.00   UPI/Bank: Rs. 510.00"));

    // The cash column starts with the desk's opening entry, so moving that to 2 May takes out the
    // 100 paid on 1 May.
    db->run("UPDATE cash_ledger SET date_time = '2026-05-02T00:00:00.000' WHERE entry_type = 'opening'");
    EXPECT_EQ(getDailyReport(db, scope(), true).daily[0].paymentsCash, 0) << "paid before the desk opened";
}

TEST_F(ReportFiguresTest, EachPlaceWritesInItsOwnWay) {
    // Brings in the dollar invoice G, which has no due date and comes third, after A and B.
    asked.allCurrencies = true;
    const ReportTable table = agedDetailTable(getReceivables(db, scope(), reportDay).agedReceivables, asked);
    // The columns differ as well as the signs: the screen puts the customer first and adds the age
    // group, while the CSV starts with the document and leaves a missing value empty where the
    // others show a dash.
    EXPECT_EQ(table.texts(OnScreen)[2].join('|'), "Asha|G|40.00|—|No Due Date");
    EXPECT_EQ(table.texts(InPdf)[2].join('|'), "Asha|G|40.00|-");
    EXPECT_EQ(table.texts(InCsv)[2].join('|'), "G|Asha|40.00|");
    const ReportTable stock = inventoryTable(getInventoryValuation(db).rows, asked);
    // Digits are grouped on screen but not on paper, and the serial number is left out on screen.
    EXPECT_EQ(stock.texts(OnScreen)[0].join('|'), "tea|1,200|Rs. 60.00|Rs. 72,000.00|Rs. 120,000.00");
    EXPECT_EQ(stock.texts(InPdf)[0].join('|'), "1|tea|1200|Rs. 60.00|Rs. 72000.00|Rs. 120000.00");
}

TEST_F(ReportFiguresTest, ProductsWithMissingValues) {
    const auto order = [&](bool byProfit) {
        QStringList names;
        for (const TopProduct &product : getTopProducts(db, scope(), byProfit).best)
            names.append(product.productName);
        return names.join(' ');
    };
    // At a cost of 89, tea earns 180 - 2 * 89 = 2, less than freight's 10 and rice's 50.
    db->run("UPDATE invoice_items SET product_purchase_price = 89 WHERE product_name = 'tea'");
    EXPECT_EQ(order(true), "rice freight tea");
    // A cost of NULL makes the profit unknown, and unknown sorts last. Taken as 0, it would have
    // kept rice in first place.
    db->run("UPDATE invoice_items SET product_purchase_price = NULL WHERE product_name = 'rice'");
    EXPECT_EQ(order(true), "freight tea rice");
    // The updates pile up. With its discount NULL, tea has no known revenue, so it falls from
    // first place by revenue to last.
    db->run("UPDATE invoice_items SET discount = NULL WHERE product_name = 'tea'");
    EXPECT_EQ(order(false), "rice freight tea");
}

TEST_F(ReportFiguresTest, ADocumentGoesByItsNumberAndByItsIdOnlyWithoutOne) {
    db->execute("UPDATE invoices SET invoice_number = 'No-' || id; "
                "UPDATE invoices SET invoice_number = '' WHERE id = 'G'; "
                "UPDATE invoice_payments SET receipt_number = '' WHERE invoice_id = 'A'");
    // A payment goes by its own receipt number, as B-R, or by the reference of its document when
    // that is empty, as INV-No-A. The loop reads two statements, rupees and then dollars, which is
    // why G ends the list.
    QStringList lines;
    for (const CustomerStatement &statement : getCustomerStatements(db, "asha", {asked.period}, reportDay))
        for (const CustomerStatementLine &line : statement.lines)
            lines.append(line.reference + ' ' + line.description);
    EXPECT_EQ(lines, QStringList({"INV-No-B Invoice raised", "INV-No-A Payment for INV-No-A (Cash)",
                                  "B-R Payment for INV-No-B (UPI)", "CN-No-D Credit note",
                                  "DN-No-F Debit note", "INV-G Invoice raised"}));
    const CustomerStatement ravi = getCustomerStatements(db, "=Ravi", scope(), reportDay).value(0);
    ASSERT_EQ(ravi.lines.size(), 3);
    EXPECT_EQ(ravi.lines[2].reference, "CN-No-E") << "the refund";

    const QString open =
        plain(agedDetailTable(getReceivables(db, scope(), reportDay).agedReceivables, asked).toCsv());
    EXPECT_TRUE(open.contains("|No-A,Asha,500.00,91|No-B,Asha,")) << qPrintable(open);
    QStringList numbers;
    for (const InvoiceStatusRow &row : getInvoiceStatusList(db, {asked.period}, reportDay))
        numbers.append(row.invoiceNumber);
    // The newest date comes first: C of 10 June, G of 1 June, B of 1 May.
    EXPECT_EQ(numbers, QStringList({"No-C", "G", "No-B"}));
}

TEST_F(ReportFiguresTest, AStatementNamesDocumentsAsTheirPapersDo) {
    SettingsService::setSetting(db, SettingKey::invoiceLeadingZeros, false);
    insertRecord<InvoicePayment>(
        db,
        {.id = "f", .invoiceId = "F", .amountPaid = 1, .datePaid = {2026, 6, 15}, .paymentMethod = "UPI"});
    // B and D both have a custom number, but it replaces the usual one only where that is hidden:
    // D shows HF-014 while B stays INV-131. A and F are hidden and have none, so their reference
    // is empty and the text names just the kind of document.
    db->execute(
        "UPDATE invoices SET invoice_number = '00000131', hide_invoice_number = id IN ('A', 'D', 'F'); "
        "UPDATE invoices SET custom_invoice_number = 'HF-014' WHERE id IN ('B', 'D'); "
        "UPDATE invoice_payments SET receipt_number = ''");
    QStringList lines;
    for (const CustomerStatementLine &line :
         getCustomerStatements(db, "asha", scope(), reportDay).value(0).lines)
        lines.append(line.reference + '|' + line.description);
    EXPECT_EQ(lines, QStringList({"INV-131|Invoice raised", "|Payment for invoice (Cash)",
                                  "INV-131|Payment for INV-131 (UPI)", "HF-014|Credit note", "|Debit note",
                                  "|Payment for debit note (UPI)"}));
}

TEST_F(ReportFiguresTest, Statements) {
    // The counts are of rupee invoices, so Asha has 2, A and B, without the dollar invoice G. A
    // void invoice still gets its customer listed, though the statement asked for below is empty.
    EXPECT_EQ(
        getStatementCustomers(db, "INR"),
        QList<CustomerStatementCustomer>({{"=Ravi", "=Ravi", 1}, {"asha", "Asha", 2}, {"Void", "Void", 1}}));
    // The balance is 600 + 280 - 235 - 100 = 545, where 280 is invoice B with the debit note, and
    // 100 is the credit note, which does not count as paid. Overdue are 500 of A and 35 of B,
    // without the debit note's 10. Each currency has a statement of its own, with an empty line
    // between them.
    EXPECT_EQ(
        plain(statementsCsv(getCustomerStatements(db, "asha", {asked.period}, reportDay))),
        "Customer,Asha,Currency,INR|Opening Balance,600.00|Invoiced,280.00|Paid,235.00|Closing "
        "Balance,545.00|"
        "Overdue Balance,535.00|Date,Type,Reference,Description,Debit,Credit,Balance|"
        "2026-05-01T10:00:00.000,Invoice,INV-B,Invoice raised,270.00,0.00,870.00|"
        "2026-05-01,Payment,A-R,Payment for INV-A (Cash),0.00,100.00,770.00|"
        "2026-05-01,Payment,B-R,Payment for INV-B (UPI),0.00,135.00,635.00|"
        "2026-06-02T10:00:00.000,Credit Note,CN-D,Credit note,0.00,100.00,535.00|"
        "2026-06-15T10:00:00.000,Debit Note,DN-F,Debit note,10.00,0.00,545.00||"
        "Customer,Asha,Currency,USD|Opening Balance,0.00|Invoiced,40.00|Paid,0.00|Closing Balance,40.00|"
        "Overdue Balance,0.00|Date,Type,Reference,Description,Debit,Credit,Balance|"
        "2026-06-01T10:00:00.000,Invoice,INV-G,Invoice raised,40.00,0.00,40.00");
    const CustomerStatement ravi = getCustomerStatements(db, "=Ravi", scope(), reportDay).value(0);
    // The invoice of 212, the credit note of -50 and its refund of +50 leave 212 to pay.
    ASSERT_EQ(ravi.lines.size(), 3);
    EXPECT_EQ(ravi.lines[2].description, "Refund (Cash)");
    EXPECT_NEAR(ravi.closingBalance, 212, 1e-9) << "the payment comes after the period";
    EXPECT_TRUE(getCustomerStatements(db, "Void", scope(), reportDay).isEmpty());

    // A blank id and name make the customer Unknown. The invoice without a currency is found even
    // when dollars are asked for, yet its statement is in INR.
    db->run("UPDATE invoices SET customer_id = '', customer_name = ' ', currency_code = NULL WHERE id = 'C'");
    EXPECT_EQ(getCustomerStatements(db, "Unknown", {asked.period, "USD"}, reportDay).value(0).currencyCode,
              "INR");
    EXPECT_TRUE(getCustomerStatements(db, "=Ravi", scope(), reportDay).isEmpty()) << "only a note is left";
}

TEST_F(ReportFiguresTest, APaidDebitNoteIsNotTakenForTheInvoiceOfItsNumber) {
    // The debit note now shares the number B with the invoice and takes over its payment. The
    // statement has to find the paid document by its id, or the last line would name the invoice.
    db->execute(
        "UPDATE invoices SET invoice_number = 'B' WHERE id = 'F'; "
        "UPDATE invoice_payments SET invoice_id = 'F', date_paid = '2026-06-15' WHERE invoice_id = 'B'");
    const CustomerStatement asha = getCustomerStatements(db, "asha", {asked.period}, reportDay).value(0);
    ASSERT_GE(asha.lines.size(), 2);
    EXPECT_EQ(asha.lines.end()[-2].description, "Debit note");
    EXPECT_EQ(asha.lines.last().description, "Payment for debit note DN-B (UPI)");
    // Still A's 100 and the moved 135, as a paid debit note counts like a paid invoice.
    EXPECT_EQ(asha.paid, 235);
}

/// Gives back one tea of the shop's receipt for 118.
void returnOfReceipt(Database &db, const QString &id, CreditSettlement settlement) {
    Invoice note{.id = id,
                 .customer = {.id = "asha", .name = "Asha"},
                 .items = {{.product = {.name = "tea", .price = 100, .purchasePrice = 60}, .quantity = 1}},
                 .date = QDate(2026, 6, 25).startOfDay(Qt::UTC),
                 .taxRate = 0.18,
                 .type = "Credit Note"};
    note.originalInvoiceId = "receipt";
    note.creditSettlement = settlement;
    ReturnService::createCreditNote(db, note, PaymentEntry{.amount = 118, .date = note.date.date()}, false);
}

TEST_F(ReportFiguresTest, TheReturnOfAReceiptIsInNoFigure) {
    const auto figures = [&] {
        const RevenueReport revenue = getRevenueReport(db, scope());
        // Results become text so that one comparison covers them. The last day is among them
        // because the return is dated 25 June, after the latest day reported, and would show up
        // there if it were counted.
        return QStringList{QString::number(revenue.kpi.collected),
                           revenueTable(revenue.monthly, asked).toCsv(),
                           taxTable(getTaxByRate(db, scope()), asked).toCsv(),
                           productTable(getTopProducts(db, scope(), false), asked).toCsv(),
                           customerTable(getTopCustomers(db, scope()), asked).toCsv(),
                           getDailyReport(db, scope(), false).daily.last().day};
    };
    const QStringList before = figures();
    // Both notes now belong to invoice B and must stay in the figures. A note is left out for
    // returning a receipt, not for having an original document.
    db->run("UPDATE invoices SET original_invoice_id = 'B' WHERE id IN ('D', 'F')");
    returnOfReceipt(db, "refunded", CreditSettlement::refund);
    EXPECT_EQ(figures(), before);
}

TEST_F(ReportFiguresTest, AStatementHoldsOnlyTheCreditThatTheReturnOfAReceiptLeft) {
    // 150 of the receipt's 900 are open, which the first two notes use up.
    insertRecord<InvoicePayment>(
        db, {.id = "most", .invoiceId = "receipt", .amountPaid = 750, .datePaid = QDate(2026, 6, 5)});
    // This note uses 118 of the open 150. The next one finds 32 left and keeps 118 - 32 = 86 as
    // credit.
    returnOfReceipt(db, "lowers", CreditSettlement::reduceInvoice);
    returnOfReceipt(db, "partly", CreditSettlement::reduceInvoice);
    returnOfReceipt(db, "kept", CreditSettlement::customerCredit);
    returnOfReceipt(db, "refunded", CreditSettlement::refund);
    const CustomerStatement statement = getCustomerStatements(db, "asha", scope(), reportDay).value(0);
    QStringList lines;
    for (const CustomerStatementLine &line : statement.lines)
        if (line.date >= "2026-06-25")
            lines.append(line.reference + ' ' + QString::number(line.debit - line.credit));
    // The notes share a date, so sorting gives the lines a fixed order. The first note is absent
    // because none of it was left as credit, and the refunded one appears twice, as credit and as
    // payout, which cancel out.
    lines.sort();
    EXPECT_EQ(lines, QStringList({"CN-kept -118", "CN-partly -86", "CN-refunded -118", "CN-refunded 118"}));
    // Open invoices of 535 and the debit note's 10, less the unused credit of 86 + 118 = 204,
    // leave 341.
    EXPECT_NEAR(statement.closingBalance,
                535 + 10 - ReturnService::getRemainingCustomerCredit(db, "INR", "asha", "Asha"), 1e-9);
}

TEST_F(ReportFiguresTest, WhoPaidWhatWasPrintedOwesNothing) {
    // 124.254 each, and at last 105.105.
    for (int i = 0; i < 6; ++i) {
        const bool half = i == 5;
        const QString id = QString("M%1").arg(i);
        insertInvoiceRows(db, {.id = id,
                               .customer = {.id = "meena", .name = half ? "New name" : "Old name"},
                               .items = {{.product = {.price = half ? 100.10 : 105.30}}},
                               .date = QDate(2025, 1, 1 + i).startOfDay(Qt::UTC),
                               .taxRate = half ? 0.05 : 0.18,
                               .type = "Invoice"});
        // Pays the amount as printed, with two decimals. Counted unrounded, five remainders of
        // 0.004 and one of 0.005 would leave 0.025 open.
        insertRecord<InvoicePayment>(db, {.id = id,
                                          .invoiceId = id,
                                          .amountPaid = half ? 105.10 : 124.25,
                                          .datePaid = QDate(2025, 1, 1 + i)});
    }
    asked.period = {{2025, 1, 1}, {2025, 1, 31}};
    const CustomerStatement statement = getCustomerStatements(db, "meena", scope(), reportDay).value(0);
    EXPECT_EQ(statement.closingBalance, 0);
    // Five times 124.25 and once 105.10.
    EXPECT_NEAR(statement.invoiced, 726.35, 1e-9);
    EXPECT_NEAR(getRevenueReport(db, scope()).kpi.billed, 726.35, 1e-9);
    // The documents share the id meena, so a change of name does not split the customer, and the
    // name on the latest document is shown.
    EXPECT_EQ(statement.customerName, "New name");
    EXPECT_EQ(getTopCustomers(db, scope()).best[0].name, "New name");
    EXPECT_TRUE(getStatementCustomers(db, "INR").contains({"meena", "New name", 6}));
}

TEST_F(ReportFiguresTest, PaymentsOfNoMonthOrAnotherCurrencyStayOut) {
    insertRecord<InvoicePayment>(db, {.id = "dollars",
                                      .invoiceId = "G",
                                      .amountPaid = 40,
                                      .datePaid = QDate(2026, 5, 1),
                                      .paymentMethod = "Cash"});
    // The dollar payment falls on the same day but stays out of the rupee scope. Without a
    // currency it is added: 100 + 40 = 140.
    EXPECT_EQ(getDailyReport(db, scope(), true).daily[0].paymentsCash, 100);
    EXPECT_EQ(getDailyReport(db, {asked.period}, true).daily[0].paymentsCash, 140);

    // As text, 2026-1 lies between 2026-05-01 and 2026-12-31 and sorts after 2026-07, so if it
    // were taken for a month it would come last in the widened period.
    db->run("UPDATE invoice_payments SET date_paid = '2026-1' WHERE invoice_id = 'A'");
    asked.period.to = {2026, 12, 31};
    EXPECT_EQ(getRevenueReport(db, scope()).monthly.last().month, "2026-07");
}

TEST(AgeBucketTest, Edges) {
    // Both sides of each border are tried. The group headed 0-30 starts at day 1, as 0 days
    // overdue is still Current.
    const std::pair<int, const char *> cases[] = {{0, "Current"}, {1, "0-30"},   {30, "0-30"},  {31, "31-60"},
                                                  {60, "31-60"},  {61, "61-90"}, {90, "61-90"}, {91, "90+"}};
    for (const auto &[days, head] : cases)
        EXPECT_STREQ(bucketOf({.daysOverdue = days}).head, head) << days;
}

TEST(ReportAgreementTest, WhatIsOwedIsTheSameEverywhere) {
    TestCompany db;
    const QDate today(2026, 11, 26);
    fillSampleCompany(db, {.documents = 150, .now = today.endOfDay(Qt::UTC)});
    const double outstanding = InvoiceService::getDashboardFigures(db).financials.outstanding;
    // The dashboard takes no day as an argument, so it is read before the clock is changed here.
    // The receivables and statements below are given theirs.
    AppDate::setNow({});
    // Without this, two totals of 0 would pass for agreement.
    ASSERT_GT(outstanding, 0);
    EXPECT_NEAR(getRevenueReport(db, {}).kpi.outstanding, outstanding, 1e-6);
    double aged = 0;
    for (const AgedReceivableSummaryRow &row : getReceivables(db, {}, today).agedSummary)
        aged += row.total();
    EXPECT_NEAR(aged, outstanding, 1e-6);

    const ReportScope rupees{.currencyCode = "INR"};
    const QHash<QString, double> owed = getOutstandingByCustomer(db, "INR");
    for (const CustomerStatementCustomer &customer : getStatementCustomers(db, "INR"))
        for (const CustomerStatement &statement : getCustomerStatements(db, customer.key, rupees, today)) {
            // A closing balance covers more than unpaid invoices: the printed totals of debit
            // notes are added, and the credit the customer can still use is taken off. A customer
            // who owes nothing is absent from the hash and reads as 0.
            double expected = owed[customer.key];
            const Condition debitNotes = rupees.counted({"Debit Note"}).add("customer_id = ?", customer.key);
            for (const OpenAmount &note : openAmounts(db, debitNotes))
                expected += PrintedAmounts(note).total;
            expected -= ReturnService::getRemainingCustomerCredit(db, "INR", customer.key, customer.name);
            EXPECT_NEAR(statement.closingBalance, expected, 0.05) << qPrintable(customer.name);
        }
}

} // namespace
