/*
 * Draws an aging and a revenue report and reads the text back to check how tables break over
 * pages. The first two tests feed enough rows to move tables across page ends, the last uses
 * amounts wide enough to strain the columns.
 */
#include "core/reports/tables/customer_tables.h"
#include "core/reports/tables/sales_tables.h"
#include "documents/paper_checks.h"
#include "documents/report_paper_pdf.h"

using testing::HasSubstr;

TEST(ReportPaperPdf, twoLongTablesRepeatTheirOwnHeads) {
    Receivables receivables;
    for (int i = 0; i < 45; ++i) {
        // One name of 168 letters makes a row that can't keep the usual height, in the middle of
        // the first table.
        const QString name = i == 3 ? QString("Shah and Sons ").repeated(12) : QString("Customer %1").arg(i);
        receivables.agedSummary.append({.customerName = name, .days90Plus = 1'234'567.5});
        receivables.agedReceivables.append({QString::number(i), name, 1'234'567.5, 100});
    }
    const ReportQuestion asked{.allCurrencies = true, .today = {2026, 6, 30}};
    const PdfDocument paper = drawReportPaper({}, agingPaper(receivables, asked), false);
    ASSERT_GE(paper.pageCount(), 3);
    EXPECT_EQ(faultsOf(paper, {24, 24, 24, 24}), "");
    const auto page = [&](int number) { return saidBy(paper, number).toStdString(); };
    EXPECT_THAT(page(0), HasSubstr("All currencies Summary by customer Customer Current"));
    // The second page goes on with the summary, so its head returns without the heading "Summary
    // by customer". The last page must show the head of the detail table instead.
    EXPECT_THAT(page(1), HasSubstr("All currencies Customer Current"));
    EXPECT_THAT(page(paper.pageCount() - 1), HasSubstr("All currencies Customer Invoice ID"));
    // 45 rows of 1234567.50 make 55555537.50.
    EXPECT_THAT(page(paper.pageCount() - 1), HasSubstr("Total 55555537.50 Page"));
}

TEST(ReportPaperPdf, aHeadingStandsOnThePageOfItsTable) {
    Receivables receivables{.agedReceivables = {{"1", "Asha", 10, 100}}};
    // Each further customer pushes the second table down by a row, so the loop tries its heading
    // at many heights, the foot of the page included. A page break after the heading would put
    // other text between it and the table head.
    for (int customers = 1; customers < 34; ++customers) {
        receivables.agedSummary.append({.customerName = "Asha", .days90Plus = 10});
        const PdfDocument paper = drawReportPaper({}, agingPaper(receivables, {}), false);
        EXPECT_THAT(saidBy(paper).toStdString(), HasSubstr("Detail by invoice Customer Invoice ID"))
            << customers;
    }
}

TEST(ReportPaperPdf, largeAmountsStayInOnePiece) {
    const double large = 987'654'321.25;
    const ReportQuestion asked{.settings = {.costsHidden = false}, .period = {{2026, 6, 1}, {2026, 6, 30}}};
    const RevenueReport report{.monthly = {{"2026-06", large, large, large, 3, large, large, large}}};
    const PdfDocument paper = drawReportPaper({}, revenuePaper(report, asked), false);
    EXPECT_EQ(faultsOf(paper, {24, 24, 24, 24}), "");
    // The search is for the unbroken amount, so one that is split over two lines lowers the count.
    EXPECT_EQ(saidBy(paper).count("Rs. 987654321.25"), 10);
}
