/*
 * Draws customer statements from made-up lines and checks their pages, heads, feet and closing
 * figures. One test puts two customers into one document, the other fills a single statement with
 * texts and amounts that are hard to place. The statements carry fixed balances that don't follow
 * from their lines, so a printed balance shows which field it came from.
 */
#include "core/text/app_date.h"
#include "core/text/maker.h"
#include "documents/customer_statement_pdf_service.h"
#include "documents/paper_checks.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace {

// The line numbers start at inv-0, while the printed serial numbers start at 1.
CustomerStatement statementOf(const QString &customer, int lines) {
    CustomerStatement statement{.customerName = customer,
                                .currencyCode = "INR",
                                .currencySymbol = "₹",
                                .period = Period{{2026, 1, 1}, {2026, 3, 31}},
                                .openingBalance = 10,
                                .closingBalance = 99.5};
    for (int i = 0; i < lines; ++i)
        statement.lines.append(
            {"2026-03-05T10:00:00.000", "Invoice", "inv-" + QString::number(i), "Invoice raised", 12, 0, 0});
    return statement;
}

} // namespace

TEST(CustomerStatementPdf, eachCustomerHasPagesUnderTheirName) {
    // The paper prints the current date, so the test pins it to 1 April.
    AppDate::setNow(*AppDate::parse("2026-04-01"));
    const PdfDocument paper =
        CustomerStatementPdfService::draw({}, {statementOf("Asha", 80), statementOf("Ravi", 0)}, true);
    // This has to come before the ASSERT below, which leaves the test when it fails and would let
    // the pinned date reach later tests.
    AppDate::setNow({});
    ASSERT_EQ(paper.pageCount(), 4);
    EXPECT_EQ(faultsOf(paper, {32, 32, 32, 32}), "");
    for (int page = 0; page < 4; ++page) {
        // The 80 lines of Asha fill the first three pages and Ravi, without lines, still gets one.
        // Page numbers run through the whole document, not per customer.
        const std::string said = saidBy(paper, page).toStdString();
        EXPECT_THAT(said, HasSubstr("CUSTOMER STATEMENT Date: 01/04/2026 STATEMENT FOR " +
                                    std::string(page < 3 ? "Asha" : "Ravi") + " 01/01/2026 – 31/03/2026 " +
                                    "Currency: INR Opening Balance: ₹ 10.00 SL Date Type"));
        EXPECT_THAT(said, testing::EndsWith("Page " + std::to_string(page + 1) + " of 4  -  " +
                                            Maker::brandingLine.toStdString()));
    }
    // The zero between the debit and the balance prints nothing, so just two amounts stand in the
    // row before serial number 2.
    EXPECT_THAT(saidBy(paper, 0).toStdString(),
                HasSubstr("1 05/03/2026 Invoice inv-0 Invoice raised ₹ 12.00 ₹ 0.00 2 "));
    // With no lines the sums are zero, but the closing balance is still the 99.5 given in the
    // statement.
    EXPECT_THAT(saidBy(paper, 3).toStdString(),
                HasSubstr("Balance Invoiced: ₹ 0.00   Paid: ₹ 0.00   Closing Balance: ₹ 99.50   Overdue: ₹ "
                          "0.00 Page 4"));
}

TEST(CustomerStatementPdf, longTextsAndLargeAmountsFit) {
    CustomerStatement statement = statementOf(QString("Shree Ganesh Trading ").repeated(20), 3);
    statement.lines[0].description = QString("Payment for a long description ").repeated(9);
    // A date that can't be read must be printed as it stands instead of being dropped.
    statement.lines[1].date = "soon";
    statement.lines[2].debit = statement.lines[2].balance = 123456789012.5;
    statement.closingBalance = 1e15;
    Letterhead head{.company = CompanyInfo()};
    head.company->address = QString("Long Road ").repeated(60);
    const PdfDocument paper = CustomerStatementPdfService::draw(head, {statement}, false);
    EXPECT_EQ(faultsOf(paper, {32, 32, 32, 32}), "");
    EXPECT_THAT(saidBy(paper).toStdString(), HasSubstr("2 soon Invoice"));
    EXPECT_THAT(saidBy(paper).toStdString(), HasSubstr("₹ 123456789012.50 ₹ 123456789012.50"));
}
