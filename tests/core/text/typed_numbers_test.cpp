/*
 * Checks how typed numbers are read under a decimal point or a decimal comma, for amounts,
 * quantities and rates. read refuses a text whose meaning is in doubt, readWhole also refuses
 * fractions, and problemOf gives the message for a field that cannot take its input. The last test
 * closes the circle: what write produces must be read back as the same number.
 */
#include "core/text/app_localizations.h"
#include "core/text/typed_numbers.h"

#include <gtest/gtest.h>

using namespace TypedNumbers;
using enum TypedNumbers::Kind;

TEST(TypedNumbersTest, ReadsWhatAPersonReads) {
    constexpr std::optional<double> none;
    // The columns english and french hold the results for DecimalSign::Point and
    // DecimalSign::Comma; none means the text is refused. Under Comma, "1,250" as an Amount could
    // be 1.25 or 1250 and is refused, but "0,125" and "1234,567" cannot be grouped thousands and
    // are read as fractions.
    const struct {
        const char *text;
        // The kind can settle a doubt: under Comma "2,500" is 2.5 as a Quantity, while an Amount
        // of that shape is refused. A percent sign is accepted for a Rate and refused for an
        // Amount.
        Kind kind;
        std::optional<double> english;
        std::optional<double> french;
    } cases[] = {{"1200", Amount, 1200, 1200},
                 {" 12.5 ", Amount, 12.5, 12.5},
                 {".5", Amount, 0.5, 0.5},
                 {"5.", Amount, 5, 5},
                 {"-250.00", Amount, -250, -250},
                 {"007", Amount, 7, 7},
                 {"१२.५", Amount, 12.5, 12.5},
                 {"۱۲۰", Amount, 120, 120},

                 {"1,200.00", Amount, 1200, 1200},
                 {"1,20,000.50", Amount, 120000.5, 120000.5},
                 {"12,34,567", Amount, 1234567, 1234567},
                 {"1,234,567", Amount, 1234567, 1234567},
                 {"1.234.567,50", Amount, none, 1234567.5},
                 {"1,250", Amount, 1250, none},
                 {"1.250", Amount, 1.25, none},
                 {"0,125", Amount, none, 0.125},
                 {"0.125", Amount, 0.125, 0.125},
                 {"12,50", Amount, none, 12.5},
                 {"4,512.61", Amount, 4512.61, 4512.61},
                 {"1.250,50", Amount, none, 1250.5},
                 {"2,500", Quantity, 2500, 2.5},
                 {"2.500", Quantity, 2.5, 2.5},
                 {"5,5 %", Rate, none, 5.5},
                 {"12%", Rate, 12, 12},
                 {"12%", Amount, none, none},

                 {"₹ 1,200", Amount, 1200, none},
                 {"₹-5", Amount, -5, -5},
                 {"-0", Amount, 0, 0},
                 {"Rs.500", Amount, 500, 500},
                 {"Rs. 500", Amount, 500, 500},
                 {"USD 12.50", Amount, 12.5, 12.5},
                 {"12,5 €", Amount, none, 12.5},
                 {"-12.50€", Amount, -12.5, -12.5},
                 {"1 250,50 €", Amount, none, 1250.5},
                 {"1.250 €", Amount, 1.25, none},
                 {"€ 12 €", Amount, none, none},
                 {"A-501", Amount, none, none},
                 {"A+501", Amount, none, none},
                 {"A−501", Amount, none, none},

                 {"+500", Amount, 500, 500},
                 {"₹ +500", Amount, 500, 500},
                 {"−9,50", Amount, none, -9.5},
                 {"−9.50", Amount, -9.5, -9.5},
                 {"+₹20,066.64", Amount, 20066.64, 20066.64},
                 {"−₹ 9.50", Amount, -9.5, -9.5},
                 {"+-5", Amount, none, none},
                 {"-₹-5", Amount, none, none},
                 {"-A-501", Amount, none, none},

                 {"1 250,50", Amount, none, 1250.5},
                 {"1\u00A0250,50", Amount, none, 1250.5},
                 {"−1\u202F234\u202F567,5", Amount, none, -1234567.5},
                 {"1 250.50", Amount, none, 1250.5},
                 {"1 250", Quantity, none, 1250},
                 {"12 50", Amount, none, none},
                 {"1250 500", Amount, none, none},
                 {"1  250", Amount, none, none},
                 {"1 250 ,50", Amount, none, none},
                 {"1 250.500,5", Amount, none, none},

                 {"", Amount, none, none},
                 {".", Amount, none, none},
                 {",", Amount, none, none},
                 {"1/2", Amount, none, none},
                 {"1 200", Amount, none, 1200},
                 {"5 kg", Amount, none, none},
                 {"1e5", Amount, none, none},
                 {"9.19253E+11", Amount, none, none},
                 {"nan", Amount, none, none},
                 {"1.2.3", Amount, none, none},
                 {"1,2,345", Amount, none, none},
                 {"1234,567", Amount, none, 1234.567},
                 {"--5", Amount, none, none}};

    // Under Comma, spaces may group thousands if three digits follow: "1 250" is 1250, "12 50" is
    // refused. One sign may stand before or after the currency, so "−₹ 9.50" and "₹-5" are read
    // and "-₹-5" is not.
    for (const auto &[text, kind, english, french] : cases) {
        EXPECT_EQ(read(text, kind, DecimalSign::Point), english) << text;
        EXPECT_EQ(read(text, kind, DecimalSign::Comma), french) << text;
    }
}

TEST(TypedNumbersTest, WholeNumbersHaveNoFraction) {
    EXPECT_EQ(readWhole("1,001", Quantity, DecimalSign::Point), 1001);
    EXPECT_EQ(readWhole("40.00", Quantity, DecimalSign::Point), 40);
    EXPECT_EQ(readWhole("12.5", Quantity, DecimalSign::Point), std::nullopt);
    // Three digits after the sign could be thousands or decimals: 2,000 may mean 2 or 2000.
    // readWhole refuses them under Comma, where read takes "2,500" as 2.5 for the same kind.
    for (const char *unclear : {"1,001", "1.000", "2,000"})
        EXPECT_EQ(readWhole(unclear, Quantity, DecimalSign::Comma), std::nullopt) << unclear;
    EXPECT_EQ(readWhole("1 000", Quantity, DecimalSign::Comma), 1000);
    // Too large for a 64-bit integer; the result is nothing rather than a wrapped number.
    EXPECT_EQ(readWhole("99999999999999999999", Quantity, DecimalSign::Point), std::nullopt);
}

TEST(TypedNumbersTest, SaysWhyAFieldCannotTakeIt) {
    const AppLocalizations &texts = AppLocalizations::of();
    // As the cases show, the defaults allow an empty field, two decimals and the range 0 to
    // 1000000000000. Zeros at the end do not count as decimals: 12.500 passes and 12.505 does not.
    const Limits amount;
    const Limits whole{.kind = Quantity, .decimals = 0};
    const Limits percent{.kind = Rate, .decimals = 3, .most = 100, .isRequired = true};
    const struct {
        const char *text;
        Limits limits;
        // Empty when the input is accepted. Most messages are built from the localized texts, so
        // new wording does not break the table.
        QString problem;
    } cases[] = {{"", amount, ""},
                 {"12.50", amount, ""},
                 {"12.500", amount, ""},
                 {"12.505", amount, texts.fieldMostDecimalsMessage(2)},
                 {"12,50", amount, texts.fieldUnclearNumberMessage()},
                 {"000123", amount, texts.fieldUnclearNumberMessage()},
                 {"05", amount, ""},
                 {"00", amount, ""},
                 {"-5", amount, texts.fieldRangeMessage(0, QString("1000000000000"))},
                 {"-5", {.least = -10}, ""},
                 {"12.0", whole, ""},
                 {"12.5", whole, texts.fieldWholeNumberMessage()},
                 {"12.5", {.decimals = 0, .wholeOnly = "No halves"}, "No halves"},
                 {"INV 19", whole, ""},
                 {"c19", {.decimals = 0, .mayHaveLetters = false}, texts.fieldWholeNumberMessage()},
                 {"Rs 19", amount, ""},
                 {"0.125 %", percent, ""},
                 {"100", percent, ""},
                 {"100.5", percent, texts.fieldRangeMessage(0, 100)},
                 {" ", percent, texts.fieldRangeMessage(0, 100)}};
    for (const auto &[text, limits, problem] : cases)
        EXPECT_EQ(problemOf(text, limits), problem) << text;
}

TEST(TypedNumbersTest, WhatTheProgramFillsInIsReadBackInEveryLanguage) {
    // write is not told the kind, so one text has to be clear for all three. 1.125 is a hard case:
    // under Comma, an Amount with three digits after the comma, such as "1,250", is refused. 0.1 +
    // 0.2 must come back as exactly the same double.
    for (const double number : {0.0, 1250.0, 524.8, 1.125, 999.999, 12.3456, -40.0, 1e12, 0.1 + 0.2})
        for (const Kind kind : {Amount, Quantity, Rate})
            for (const DecimalSign sign : {DecimalSign::Point, DecimalSign::Comma})
                EXPECT_EQ(read(write(number, sign), kind, sign), number) << write(number).toStdString();
}
