/*
 * Turns customer statements into reports and has them drawn as one PDF document. Each statement
 * becomes one `Report` with a subtitle, eight columns, one row per statement line and a summary,
 * and the reports go to `reportDocument` in the order of the statements. No total is worked out
 * here: balances and sums are taken from the statement and only formatted.
 */
#include "documents/customer_statement_pdf_service.h"

#include "core/text/app_date.h"
#include "documents/paper_colors.h"
#include "documents/report_document.h"

using namespace Kit;

namespace {

Report reportOf(const Letterhead &letterhead, const CustomerStatement &statement) {
    const auto money = [&](double amount) { return letterhead.money(statement.currencySymbol, amount); };
    // An empty cell stands for zero in the debit and credit columns, so a line with debit 50 and
    // credit 0 shows one figure. The balance goes through `money` instead, so a balance of zero is
    // still printed.
    const auto unlessZero = [&](double amount) { return amount == 0 ? QString() : money(amount); };
    const TextStyle plain{.size = 9};
    const std::optional<Period> &period = statement.period;
    const QString days =
        period ? letterhead.date(period->from) + " – " + letterhead.date(period->to) : QString();
    Report report{.title = "CUSTOMER STATEMENT",
                  .subtitle =
                      row({.spread = Spread::Ends, .gap = 12},
                          {column({text("STATEMENT FOR",
                                        {.size = 8, .color = PaperColor::label, .bold = true, .spacing = 1}),
                                   gap(2), text(statement.customerName, {.size = 10, .bold = true}), gap(2),
                                   text(days, plain)}),
                           column({text("Currency: " + statement.currencyCode, plain), gap(2),
                                   text("Opening Balance: " + money(statement.openingBalance), plain)},
                                  Across::End)}),
                  .columns = {{"SL", Align::End},
                              {"Date"},
                              {"Type"},
                              {"Reference"},
                              {"Description"},
                              {"Debit", Align::End},
                              {"Credit", Align::End},
                              {"Balance", Align::End}},
                  .summary = {"Invoiced: " + money(statement.invoiced) + "   Paid: " + money(statement.paid) +
                              "   Closing Balance: " + money(statement.closingBalance) +
                              "   Overdue: " + money(statement.overdue)},
                  .margin = 32,
                  .cellSize = 8,
                  .leastRowHeight = 20};
    for (const CustomerStatementLine &line : statement.lines) {
        // A date that can't be parsed is printed as it came, so the line keeps what it had.
        const std::optional<QDateTime> date = AppDate::parse(line.date);
        // The size is read before the append, so the numbers run from 1 and start again for each
        // statement. The cells must stand in the order of `columns` above.
        report.rows.append({QString::number(report.rows.size() + 1),
                            date ? letterhead.date(*date) : line.date, line.type, line.reference,
                            line.description, unlessZero(line.debit), unlessZero(line.credit),
                            money(line.balance)});
    }
    return report;
}

} // namespace

PdfDocument CustomerStatementPdfService::draw(const Letterhead &letterhead,
                                              const QList<CustomerStatement> &statements, bool showBranding) {
    QList<Report> reports;
    for (const CustomerStatement &statement : statements)
        reports.append(reportOf(letterhead, statement));
    return reportDocument(letterhead, reports, showBranding);
}
