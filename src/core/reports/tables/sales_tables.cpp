/*
 * Turns the results of the revenue, tax, product, daily and inventory queries into tables, and
 * wraps these in papers for the PDF. A table function lists its columns with the getters that read
 * their cells from a row, and ReportTable later picks the columns that stand on screen, in the PDF
 * or in the CSV. The paper functions call the table function with the same rows and question, so
 * both come from one description. Labels are translated for the screen, while heads and papers are
 * in fixed English. Nothing is kept between calls, and the getters own copies of what they need,
 * since cells are read after the function has returned.
 */
#include "core/reports/tables/sales_tables.h"

#include "core/reports/report_rows.h"
#include "core/text/app_localizations.h"
#include "core/text/quantities.h"

using enum ReportColumn::Kind;

namespace {

// With no places a column stays in the list but appears in no output, so a setting never shifts
// the other columns.
ReportPlaces when(bool shown) {
    return shown ? ReportPlaces(Everywhere) : ReportPlaces();
}

// The margin of the totals cannot be summed from the rows, so the caller passes it ready-made, and
// without it the cell stays empty. A margin of 50 % on 100 and one of 10 % on 900 make 140 of
// 1000, which is 14 % and not 60 %.
ReportColumn marginColumn(ReportPlaces places, const ReportCell &total = {}) {
    return {.kind = Percent,
            .label = AppLocalizations::of().reportsMarginColumnLabel(),
            .head = "Margin %",
            .share = 1,
            .places = places,
            .total = total};
}

// `amount` may be a data member, a member function or a lambda of the row, since std::invoke takes
// them all. Without rows the sum is 0.
template <class Row, class Amount>
double sumOf(const QList<Row> &rows, Amount amount) {
    double sum = 0;
    for (const Row &row : rows)
        sum += std::invoke(amount, row);
    return sum;
}

} // namespace

ReportTable revenueTable(const QList<MonthlyPoint> &months, const ReportQuestion &asked) {
    using Row = MonthlyPoint;
    const AppLocalizations &t = AppLocalizations::of();
    const ReportPlaces costs = when(!asked.settings.costsHidden);
    // Uses the same two figures as the margin of a single row, each summed first. Net revenue has
    // no column of its own, so the table could not supply it.
    const double margin =
        ReportService::marginOf(sumOf(months, &Row::profit), sumOf(months, &Row::netRevenue));
    // The totals row takes its word from the month column, its amounts from the columns marked
    // `sums`, and its margin from the ready-made `total`.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Month, .label = t.reportsMonthColumnLabel(), .head = "Month", .namesTotals = Everywhere},
         &Row::month},
        {{.kind = Count, .label = t.navInvoices(), .head = "Invoices", .share = 1, .sums = true},
         &Row::count},
        {{.kind = Money, .label = t.reportsBilledLabel(), .head = "Billed", .sums = true, .bold = true},
         &Row::billed},
        {{.kind = Money, .label = t.dashboardCollectedLabel(), .head = "Collected", .sums = true},
         &Row::collected},
        {{.kind = Money, .label = t.dashboardOutstandingLabel(), .head = "Outstanding", .sums = true},
         &Row::outstanding},
        {{.kind = Money, .label = t.reportsCogsColumnLabel(), .head = "COGS", .places = costs, .sums = true},
         &Row::cogs},
        {{.kind = Money,
          .label = t.reportsProfitLabel(),
          .head = "Gross Profit",
          .places = costs,
          .sums = true,
          .bold = true,
          .mood = gainOrLoss},
         &Row::profit},
        {marginColumn(costs, margin),
         [](const Row &row) { return ReportService::marginOf(row.profit, row.netRevenue); }}};
    return {months, columns, asked.format()};
}

ReportPaper revenuePaper(const RevenueReport &report, const ReportQuestion &asked) {
    // The format is copied into the lambda, so it is worked out once for all tiles.
    const auto tile = [format = asked.format()](const char *label, double amount) {
        return ReportPaper::Tile{label, format.paperMoney(amount)};
    };
    const RevenueKpi &kpi = report.kpi;
    // The tiles show the report's own key figures and the table adds up its months, so both have
    // to come from the same report. Each inner list is one row of tiles.
    return {.title = "REVENUE REPORT",
            .subtitle = asked.subtitle(),
            .tiles = {{tile("Total Billed", kpi.billed), tile("Total Collected", kpi.collected),
                       tile("Outstanding", kpi.outstanding)},
                      {tile("Avg Invoice Value", kpi.avgInvoiceValue), tile("Total Profit", kpi.totalProfit),
                       tile("Realized Profit", kpi.realizedProfit)}},
            .parts = {{revenueTable(report.monthly, asked)}}};
}

ReportTable taxTable(const QList<TaxBucket> &buckets, const ReportQuestion &asked) {
    using Row = TaxBucket;
    const AppLocalizations &t = AppLocalizations::of();
    // Answers a text, because a number in a Percent column would lose its decimals on screen. The
    // sum of all rows is taken once, when the lambda is made: a tax of 18 out of 72 is 18 / 72 *
    // 100 = 25 percent. A sum near zero would make the division meaningless, so the share is then
    // 0; a negative sum still divides.
    const auto share = [all = sumOf(buckets, &Row::taxAmount)](const Row &row) {
        return std::abs(all) < zeroAmount ? formatPercent(0, 0) : formatPercent(row.taxAmount / all * 100, 1);
    };
    // The rate has two columns that never meet in one place: with its percent sign for screen and
    // PDF, and as a bare figure for the CSV, whose head carries the sign. Each names the totals
    // where it stands. The total of the shares is set to 100, since their cells are texts and
    // cannot be added up.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Code,
          .label = t.fieldTaxRateLabel(),
          .head = "Tax Rate",
          .places = OnScreen | InPdf,
          .namesTotals = Everywhere,
          .bold = true},
         [](const Row &row) { return Quantities::text(row.rate) + '%'; }},
        {{.kind = Code, .head = "Tax Rate (%)", .places = InCsv, .namesTotals = InCsv},
         [](const Row &row) { return Quantities::text(row.rate); }},
        {{.kind = Money,
          .label = t.reportsTaxableAmountLabel(),
          .head = "Taxable Amount",
          .share = 3,
          .sums = true},
         &Row::taxableAmount},
        {{.kind = Money,
          .label = t.reportsTaxCollectedLabel(),
          .head = "Tax",
          .share = 3,
          .sums = true,
          .bold = true},
         &Row::taxAmount},
        {{.kind = Money, .label = t.reportsGrossAmountLabel(), .head = "Gross", .share = 3, .sums = true},
         [](const Row &row) { return row.taxableAmount + row.taxAmount; }},
        {{.kind = Percent, .label = t.reportsShareLabel(), .places = OnScreen, .total = 100}, share}};
    return {buckets, columns, asked.format()};
}

ReportPaper taxPaper(const QList<TaxBucket> &buckets, const ReportQuestion &asked) {
    return {.title = "TAX REPORT",
            .subtitle = asked.subtitle(),
            .note = "Accrual basis — tax charged on invoices dated in this period, before payment.",
            .parts = {{taxTable(buckets, asked)}}};
}

ReportTable productTable(const ProductRanking &products, const ReportQuestion &asked) {
    using Row = TopProduct;
    const AppLocalizations &t = AppLocalizations::of();
    const ReportPlaces costs = when(!asked.settings.costsHidden);
    // The position column has no getter, so ReportTable fills in the row's number. That works only
    // while it is not marked `sums`, because the constructor used below calls the getter of each
    // summed column. The discount has two columns as well: files keep the number as it is and
    // total it, while the screen lifts a negative one to 0 and shows a dash, so -5 is -5 in files
    // and a dash on screen.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Position, .label = t.reportsSlColumnLabel(), .head = "SL"}},
        {{.label = t.reportsProductServiceColumnLabel(),
          .head = "Product",
          .share = 4,
          .namesTotals = InFiles},
         &Row::productName},
        {{.kind = Quantity, .label = t.reportsUnitsSoldColumnLabel(), .head = "Units Sold", .sums = true},
         &Row::unitsSold},
        {{.kind = Money, .label = t.reportsNavRevenueLabel(), .head = "Revenue", .sums = true, .bold = true},
         &Row::revenue},
        {{.kind = Money,
          .label = t.reportsDiscountGivenColumnLabel(),
          .head = "Discount Given",
          .places = InFiles,
          .sums = true},
         &Row::discountGiven},
        {{.kind = Money, .label = t.reportsDiscountGivenColumnLabel(), .places = OnScreen, .zero = "—"},
         [](const Row &row) { return std::max(0.0, row.discountGiven); }},
        {{.kind = Money,
          .label = t.reportsProfitLabel(),
          .head = "Profit",
          .places = costs,
          .sums = true,
          .mood = gainOrLoss},
         &Row::profit},
        {marginColumn(costs, products.sums.marginPercent()), &Row::marginPercent}};
    // `best` may be only the first part of the ranking. Count and sums cover the whole of it, so
    // with 10 of 40 products listed the totals are still those of 40, and the table can say that
    // rows are left out.
    return {products.best, columns, asked.format(), products.count, products.sums};
}

ReportPaper productPaper(const ProductRanking &products, bool rankByProfit, const ReportQuestion &asked) {
    // Made before the paper because the note is the table's own sentence about rows left out,
    // which is empty when all are there. The ranking must already be in the order that
    // `rankByProfit` names; here it only chooses the word.
    const ReportTable table = productTable(products, asked);
    return {.title = "PRODUCT PERFORMANCE",
            .subtitle = asked.subtitle() + "   •   Ranked by " + (rankByProfit ? "profit" : "revenue"),
            .note = table.leftOut(InPdf),
            .parts = {{table}}};
}

ReportTable dailyTable(const QList<DailyLine> &lines, const ReportQuestion &asked) {
    using Row = DailyLine;
    const AppLocalizations &t = AppLocalizations::of();
    // With the cash desk included, a line stands for either the invoices or the exchanges of a
    // day. The type and the two money columns then appear, and the count is no longer named after
    // invoices alone.
    const bool merged = asked.settings.includeCashDesk;
    const ReportPlaces costs = when(!asked.settings.costsHidden);
    const ReportPlaces desk = when(merged);
    // Makes a getter that reads one of two members of the day, depending on the kind of line.
    // Exchange lines thus show their fees in the profit column and their net change in the cash
    // columns.
    const auto either = [](auto ofInvoices, auto ofExchanges) {
        return [=](const Row &row) -> ReportCell {
            return row.exchange ? std::invoke(ofExchanges, row.point) : std::invoke(ofInvoices, row.point);
        };
    };
    // Exchange lines get an empty cell here, where 0 would be written as if it were an amount.
    const auto invoicesOnly = [](auto value) {
        return [=](const Row &row) { return row.exchange ? ReportCell() : std::invoke(value, row.point); };
    };
    // Used twice, with translated words for the screen and English ones for files.
    const auto type = [](const QString &invoices, const QString &exchanges) {
        return [=](const Row &row) { return row.exchange ? ReportCell(exchanges, Mood::Quiet) : invoices; };
    };
    // Masking `desk` gives each type column its own places: 7 & 6 leaves the two files and 7 & 1
    // the screen, while an empty `desk` stays empty. The date is written once for neighbouring
    // lines of the same day. No column has totals; the paper's summary gives them instead.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Position, .head = "SL", .places = InPdf}},
        {{.kind = Day, .label = t.invoiceMgmtColDate(), .head = "Date", .saysOnce = true},
         [](const Row &row) { return row.point.day; }},
        {{.kind = Code, .label = t.reportsTypeColumnLabel(), .places = desk & OnScreen, .bold = true},
         type(t.navInvoices(), t.reportsCashExchangeTypeLabel())},
        {{.head = "Type", .places = desk & InFiles}, type("Invoices", "Cash exchange")},
        {{.kind = Count,
          .label = merged ? t.reportsCountColumnLabel() : t.navInvoices(),
          .head = merged ? "Count" : "Invoices",
          .share = 1},
         either(&DailyPoint::invoiceCount, &DailyPoint::exchangeCount)},
        {{.kind = Money, .label = t.reportsSalesColumnLabel(), .head = "Sales", .bold = true},
         invoicesOnly(&DailyPoint::sales)},
        {{.kind = Money, .label = t.reportsCogsColumnLabel(), .head = "COGS", .places = costs},
         invoicesOnly(&DailyPoint::cogs)},
        {{.kind = Money,
          .label = t.reportsProfitLabel(),
          .head = "Profit",
          .places = costs,
          .bold = true,
          .mood = gainOrLoss},
         either(&DailyPoint::invoiceProfit, &DailyPoint::exchangeFees)},
        {marginColumn(costs), invoicesOnly(&DailyPoint::marginPercent)},
        {{.kind = Money,
          .label = t.cashExchangeCashLabel(),
          .head = "Cash",
          .places = desk,
          .mood = badBelowZero},
         either(&DailyPoint::paymentsCash, &DailyPoint::cashNet)},
        {{.kind = Money,
          .label = t.cashExchangeUpiBankLabel(),
          .head = "UPI/Bank",
          .places = desk,
          .mood = badBelowZero},
         either(&DailyPoint::paymentsUpi, &DailyPoint::upiBankNet)}};
    return {lines, columns, asked.format()};
}

ReportPaper dailyPaper(const QList<DailyLine> &lines, const ReportQuestion &asked) {
    // One sum for each kind of line. Profit and margin are later asked of the sums, so the margin
    // is that of the whole and not an average of days.
    DailyPoint sold;
    DailyPoint changed;
    for (const DailyLine &line : lines)
        (line.exchange ? changed : sold) += line.point;
    const qsizetype exchangeLines = std::ranges::count(lines, true, &DailyLine::exchange);
    // With 3 exchange lines out of 3 this is false. It is also false for an empty list, which the
    // condition below catches so that the summary still has an invoice line, with zeros.
    const bool hasInvoices = exchangeLines < lines.size();
    // The leading spaces keep figures apart that are joined on one line.
    const auto figure = [format = asked.format()](const char *label, double amount) {
        return QString("   %1: %2").arg(label, format.paperMoney(amount));
    };
    QStringList summary;
    if (hasInvoices || exchangeLines == 0) {
        summary << QString("Invoices: %1").arg(sold.invoiceCount) + figure("Sales", sold.sales) +
                       figure("COGS", sold.cogs) + figure("Profit", sold.invoiceProfit()) +
                       "   Margin: " + formatPercent(sold.marginPercent(), 1);
        // last() needs a list that is not empty, which the line appended just before ensures.
        if (asked.settings.includeCashDesk)
            summary.last() += figure("Cash", sold.paymentsCash) + figure("UPI/Bank", sold.paymentsUpi);
    }
    if (exchangeLines > 0)
        summary << QString("Cash exchange — Txns: %1").arg(changed.exchangeCount) +
                       figure("Service fee", changed.exchangeFees) + figure("Cash", changed.cashNet) +
                       figure("UPI/Bank", changed.upiBankNet);
    // With one kind of line only, this would repeat the profit given above. The figure starts a
    // line here, so its leading spaces are trimmed.
    if (hasInvoices && exchangeLines > 0)
        summary << figure("Total profit", sold.invoiceProfit() + changed.exchangeFees).trimmed();
    // The cash desk adds three columns, which makes ten instead of seven on paper when costs are
    // shown, hence the smaller letters.
    return {.title = "DAILY SALES & PROFIT REPORT",
            .subtitle = asked.subtitle(),
            .parts = {{.table = dailyTable(lines, asked), .dense = asked.settings.includeCashDesk}},
            .summary = summary};
}

// Both the table and the paper's subtitle take their format from here, so that they cannot show
// different currencies.
ReportFormat inventoryFormat(const ReportQuestion &asked) {
    return {asked.settings.currency.symbol, asked.settings.datePattern};
}

ReportTable inventoryTable(const QList<InventoryValuationRow> &rows, const ReportQuestion &asked) {
    using Row = InventoryValuationRow;
    const AppLocalizations &t = AppLocalizations::of();
    // The purchase price has no total, since prices of single units do not add up to anything
    // useful. Totals are named in files only.
    const QList<ReportColumnOf<Row>> columns{
        {{.kind = Position, .head = "SL", .places = InFiles}},
        {{.label = t.reportsInventoryProductColumnLabel(),
          .head = "Product",
          .share = 4,
          .namesTotals = InFiles},
         &Row::name},
        {{.kind = Count, .label = t.reportsInventoryStockColumnLabel(), .head = "Stock", .sums = true},
         &Row::stock},
        {{.kind = Money, .label = t.reportsInventoryPurchasePriceColumnLabel(), .head = "Purchase Price"},
         &Row::purchasePrice},
        {{.kind = Money,
          .label = t.reportsInventoryStockValueColumnLabel(),
          .head = "Stock Value",
          .sums = true,
          .bold = true},
         &Row::stockValue},
        {{.kind = Money,
          .label = t.reportsInventorySaleValueColumnLabel(),
          .head = "Sale Value",
          .sums = true},
         &Row::saleValue}};
    return {rows, columns, inventoryFormat(asked)};
}

ReportPaper inventoryPaper(const InventoryValuation &stock, const ReportQuestion &asked) {
    // Value and count are those of the query's summary; the rows are not added up again.
    return {.title = "INVENTORY VALUATION",
            .subtitle = "Blocked value: " + inventoryFormat(asked).paperMoney(stock.summary.stockValue) +
                        QString("   •   %1 product(s)").arg(stock.summary.productCount),
            .parts = {{inventoryTable(stock.rows, asked)}}};
}
