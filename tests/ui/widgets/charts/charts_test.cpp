/*
 * Lays out and grabs charts at fixed sizes and checks where the bars stand, what tooltips and the
 * accessible name say, and which colours the ring shows. The bar tests get their data from one
 * helper with the series Billed and Profit, so barArea(1, 1) is the Profit of the second group.
 * The ring is judged by single pixels of its picture.
 */
#include "ui/widgets/charts/bar_chart.h"
#include "ui/widgets/charts/ring_chart.h"

#include <gtest/gtest.h>

namespace {

BarChart::Data months(QList<BarChart::Group> groups, double lowest, double highest) {
    return {.series = {{"Billed"}, {"Profit", Tone::Amber}},
            .groups = std::move(groups),
            .lowest = lowest,
            .highest = highest,
            .valueText = [](double value) { return QString::number(value); }};
}

TEST(BarChart, ALossHangsBelowTheLineOnWhichTheOthersStand) {
    BarChart chart({}, 200);
    chart.resize(400, 200);
    chart.setData(months({{"May", {80, 40}}, {"Jun", {20, -40}}}, -50, 100));
    const QRectF gain = chart.barArea(0, 1);
    const QRectF loss = chart.barArea(1, 1);
    // Between -50 and 100 a Profit of 40 and one of -40 are equally high and meet at zero; Billed
    // 80 is twice as high.
    EXPECT_DOUBLE_EQ(loss.top(), gain.bottom());
    EXPECT_NEAR(loss.height(), gain.height(), 0.01);
    EXPECT_NEAR(chart.barArea(0, 0).height(), 2 * gain.height(), 0.01);
    EXPECT_EQ(chart.tooltipAt(loss.center()), "Profit\n-40");
    EXPECT_EQ(chart.tooltipAt({200, 100}), "");
    EXPECT_EQ(chart.accessibleName(), "May: Billed 80, Profit 40; Jun: Billed 20, Profit -40");
}

TEST(BarChart, TenYearsAndAHugeLossStillFit) {
    BarChart chart({}, 200);
    chart.resize(400, 200);
    // 120 groups share 400 pixels, about 3.3 for each pair of bars, which still may not touch the
    // next pair.
    chart.setData(months(QList<BarChart::Group>(120, {"May", {50, -1e12}}), -1.2e12, 100));
    EXPECT_LT(chart.barArea(0, 1).right(), chart.barArea(1, 0).left());
    EXPECT_TRUE(QRectF(chart.rect()).contains(chart.barArea(119, 1)));
    EXPECT_FALSE(chart.grab().isNull());
}

TEST(RingChart, SlicesRunClockwiseFromTheTopAndWhatIsNegativeHasNone) {
    RingChart chart({.holeRadius = 40, .thickness = 20});
    chart.resize(120, 120);
    chart.setSlices({{"Paid", 1, Tone::Green}, {"Odd", -5, Tone::Amber}, {"Open", 3, Tone::Red}});
    const QImage picture = chart.grab().toImage();
    // Without the negative slice the sum is 4, so Paid fills the quarter from the top to the right
    // and Open the other three. The points lie about 49 from the centre (60, 60), within the ring
    // from 40 to 60.
    EXPECT_EQ(picture.pixelColor(95, 25), BrenkTokens::of()[Tone::Green].fill);
    EXPECT_EQ(picture.pixelColor(95, 95), BrenkTokens::of()[Tone::Red].fill);
    EXPECT_EQ(picture.pixelColor(25, 25), BrenkTokens::of()[Tone::Red].fill);
}

} // namespace
