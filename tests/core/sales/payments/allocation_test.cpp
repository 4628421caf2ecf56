/*
 * Checks how one received amount is divided among open balances, and how typed shares are checked
 * against those balances.
 */
#include "core/sales/payments/allocation.h"

namespace {

using Kind = Allocation::Problem::Kind;

// Balances are rounded to paisa first. 100 fills 30 and 50, then leaves 20 for the 80; shares keep
// the order of the balances.
TEST(AllocationTest, FillsTheSmallestBalanceFirst) {
    const struct {
        double received;
        QList<double> balances;
        QList<double> shares;
    } cases[] = {
        {100, {80, 30, 50}, {20, 30, 50}},
        {500, {80, 30}, {80, 30}},
        {60, {50, 50, 50}, {50, 10, 0}},
        {27203.97, {2686.2, 16309.996, 8207.766}, {2686.2, 16310, 8207.77}},
        {25, {10.006, 10.006, 40}, {10.01, 10.01, 4.98}},
    };
    for (const auto &[received, balances, shares] : cases)
        EXPECT_EQ(Allocation::spread(received, balances), shares) << received;
}

TEST(AllocationTest, OneWrongEntryStopsAll) {
    // The number in a problem is the position of the entry at fault, from 0. 80.004 passes, since
    // it rounds to 80.
    const std::pair<QStringList, std::optional<Allocation::Problem>> cases[] = {
        {{" 80.004 ", ""}, std::nullopt},         {{"80.01", "31"}, {{Kind::aboveBalance, 0}}},
        {{"10", "12,50"}, {{Kind::noAmount, 1}}}, {{"10", "-5"}, {{Kind::noAmount, 1}}},
        {{"nan", "5"}, {{Kind::noAmount, 0}}},    {{"0.004", "0.00"}, {{Kind::nothingToPay}}},
    };
    for (const auto &[typed, problem] : cases)
        EXPECT_EQ(Allocation::check(typed, {80, 30}), problem) << qPrintable(typed.join('|'));
}

} // namespace
