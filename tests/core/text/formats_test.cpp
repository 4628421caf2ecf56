/*
 * Tests the helpers that turn numbers, dates and cells into text, and the reading of such texts.
 * The tables set an input beside the exact result expected. Some tests also check the way back: a
 * written number must read as the same double, and a guarded CSV cell must return to its first
 * text. A number or date that cannot be read gives an empty result, not an exception.
 */
#include "core/text/amount_format.h"
#include "core/text/app_date.h"
#include "core/text/csv.h"
#include "core/text/formatters.h"

#include <cmath>

namespace {

TEST(NumbersTest, ReadsOnlyFiniteNumbers) {
    for (const char *text : {"", " ", "nan", "inf", "-infinity", "1e999", "12a", "1,5", "0x10", "१२"})
        EXPECT_FALSE(Numbers::parse(text)) << text;
    EXPECT_EQ(Numbers::parse(" -12.50 "), -12.5);
    EXPECT_EQ(Numbers::parse(".5"), 0.5);
    EXPECT_EQ(Numbers::parseWhole(" 007 "), 7);
    EXPECT_FALSE(Numbers::parseWhole("7.0"));
    EXPECT_FALSE(Numbers::parseWhole("99999999999999999999"));
}

TEST(NumbersTest, WritesTextsThatReadBack) {
    EXPECT_EQ(Numbers::toText(2500000), "2500000.0");
    EXPECT_EQ(Numbers::toText(0.12), "0.12");
    // Some of these need 17 digits or an exponent, and the comparison is exact, so a rounded text
    // would fail.
    for (const double number : {0.1 + 0.2, 1e21, 5e-324, 1.7976931348623157e308, -123456789.987654321})
        EXPECT_EQ(Numbers::parse(Numbers::toText(number)), number);
}

TEST(AmountFormatTest, RoundsAndGroups) {
    // Halves round away from zero: 0.625 gives 0.63 and -0.125 gives -0.13. 20.1 * 5 / 100 is
    // 1.005 on paper and must give 1.01, although binary fractions cannot hold it exactly, while
    // 1.004999 goes to 1.00. A result of zero loses its minus sign.
    const struct {
        double amount;
        const char *none;
        const char *international;
        const char *indian;
    } cases[] = {
        {1234567.891, "1234567.89", "1,234,567.89", "12,34,567.89"},
        {123456789, "123456789.00", "123,456,789.00", "12,34,56,789.00"},
        {100000, "100000.00", "100,000.00", "1,00,000.00"},
        {999, "999.00", "999.00", "999.00"},
        {-100, "-100.00", "-100.00", "-100.00"},
        {-1500.5, "-1500.50", "-1,500.50", "-1,500.50"},
        {999.995, "1000.00", "1,000.00", "1,000.00"},
        {0.625, "0.63", "0.63", "0.63"},
        {-0.125, "-0.13", "-0.13", "-0.13"},
        {20.1 * 5 / 100, "1.01", "1.01", "1.01"},
        {1.004999, "1.00", "1.00", "1.00"},
        {-0.001, "0.00", "0.00", "0.00"},
        {12345678901234.56, "12345678901234.56", "12,345,678,901,234.56", "1,23,45,67,89,01,234.56"}};

    for (const auto &[amount, none, international, indian] : cases) {
        EXPECT_EQ(AmountFormat::money(amount, AmountSeparator::none), none);
        EXPECT_EQ(AmountFormat::money(amount, AmountSeparator::international), international);
        EXPECT_EQ(AmountFormat::money(amount, AmountSeparator::indian), indian);
        // grouping turns none into international, so the amount is grouped even when the setting
        // asks for no separators.
        EXPECT_EQ(AmountFormat::money(amount, AmountFormat::grouping(AmountSeparator::none)), international);
        EXPECT_EQ(AmountFormat::money(amount, AmountFormat::grouping(AmountSeparator::indian)), indian);
    }
}

TEST(AppDateTest, ReadsStoredTimes) {
    qputenv("TZ", "Europe/Berlin"); // where 02:30 was skipped that day
    // An offset or Z is dropped and the clock time kept: 09:30+05:30 stays 09:30. Fractions are
    // cut to three digits, not rounded, so 59.999999 seconds become 59.999.
    const struct {
        const char *text;
        const char *time;
    } cases[] = {{"2026-04-15", "2026-04-15T00:00:00.000"},
                 {"2026-04-15T09:30:00.120", "2026-04-15T09:30:00.120"},
                 {"2026-04-15T23:59:59.999999", "2026-04-15T23:59:59.999"},
                 {"2026-04-15T09:30:00.123456", "2026-04-15T09:30:00.123"},
                 {"2026-04-15 09:30:00", "2026-04-15T09:30:00.000"},
                 {"2026-04-15T09:30:00+05:30", "2026-04-15T09:30:00.000"},
                 {"2026-03-29T02:30:00.000", "2026-03-29T02:30:00.000"},
                 {"2026-04-15T09:30:00.000Z", "2026-04-15T09:30:00.000"}};

    for (const auto &[text, time] : cases)
        EXPECT_EQ(AppDate::toText(AppDate::parse(text).value_or(QDateTime())), time) << text;
    for (const char *text :
         {"", "2026-13-40", "2026-02-30", "soon", "2026-04-15T", "2026-04-15x09:30", "15/04/2026"})
        EXPECT_FALSE(AppDate::parse(text)) << text;
}

TEST(AppFormattersTest, DatesForDisplay) {
    // A year below 1000 shows that the year is padded to four digits.
    const QDateTime date(QDate(987, 9, 5), QTime(23, 59), Qt::UTC);
    EXPECT_EQ(AppDate::dateKeyEnd(date), "0987-09-05T23:59:59.999");
    EXPECT_EQ(AppFormatters::formatShortDate(std::nullopt, "yyyy"), "-");
    EXPECT_EQ(AppFormatters::formatShortDate(date), "05/09/0987");
    EXPECT_EQ(AppFormatters::formatShortDate(date, "dd MMM yyyy"), "05 Sep 0987");
    EXPECT_EQ(AppFormatters::formatShortDate(date, "dd MMM yyyy", "fr"), "05 sept. 0987");
    EXPECT_EQ(AppFormatters::formatShortDate(date, "dd/MM/yyyy", "ne"), "05/09/0987");
}

TEST(StringLimitTest, CutsLongTexts) {
    EXPECT_EQ(StringLimit::limit("123456789012345"), "123456789012345");
    EXPECT_EQ(StringLimit::limit("1234567890123456"), "123456789012345...");
    // The emoji takes two UTF-16 units, the 15th and 16th. Cutting after 15 would split it, so 14
    // are kept.
    EXPECT_EQ(StringLimit::limit("12345678901234😀"), "12345678901234...");
}

TEST(CsvTest, QuotesCells) {
    // A double keeps its fraction, as in 100.0, while an int has none; an empty optional is
    // written as null.
    EXPECT_EQ(buildQuotedCsv({{"a\"b", 12.5, ""}, {100.0, 7, true, std::optional<int>()}}),
              "\"a\"\"b\",\"12.5\",\"\"\n\"100.0\",\"7\",\"true\",\"null\"");
}

TEST(CsvTest, GuardsFormulas) {
    // A leading minus is guarded unless the whole text is a plain number: -250 and -1,234.50 stay
    // bare, but a lone - or a -5 with a line break does not.
    const struct {
        const char *text;
        bool guarded;
    } cases[] = {{"=SUM(A1)", true}, {"@x", true},         {"+91 98", true}, {"+5", true},
                 {"-", true},        {"\tx", true},        {"-5\n", true},   {"-250", false},
                 {"-.5", false},     {"-1,234.50", false}, {"a=b", false},   {"'Neill", false},
                 {"", false},        {"12 34", false},     {"'", false}};

    for (const auto &[text, guarded] : cases) {
        // Takes off the quotes around the cell; no sample contains a double quote, so nothing else
        // needs undoing.
        const QString cell = buildQuotedCsv({{text}}).mid(1).chopped(1);
        EXPECT_EQ(cell, guarded ? QString("'") + text : text) << text;
        EXPECT_EQ(stripCsvFormulaGuard(cell), text);
    }
    EXPECT_EQ(stripCsvFormulaGuard("'-5"), "-5");
}

} // namespace
