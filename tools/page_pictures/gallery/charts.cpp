/*
 * Puts bar and ring charts with made-up figures on one page, each in a titled card. bars()
 * computes its values from a sine curve, so the charts look the same on every run, while ring()
 * takes its slices as given. galleryOfCharts() builds the charts first and then places them in a
 * grid.
 */
#include "gallery.h"
#include "ui/widgets/cards/section_card.h"
#include "ui/widgets/charts/bar_chart.h"
#include "ui/widgets/charts/ring_chart.h"

#include <QDate>
#include <QGridLayout>

#include <cmath>

namespace {

QWidget *bars(int months, const QList<BarChart::Series> &series, const BarChart::Bars &form) {
    const auto text = [](double value) { return QString::number(value, 'f', 0); };
    const bool plain = series.size() == 1;
    // Several series need room below zero. The sixth month has billed 50000 + 30000 * sin(5),
    // about 21200, which leaves a third value of about -23800. No value exceeds 80000.
    BarChart::Data data{
        .series = series, .lowest = plain ? 0 : -30000.0, .highest = 96000, .valueText = text};
    if (!plain)
        data.axisText = text;
    for (int i = 0; i < months; ++i) {
        const double billed = 50000 + 30000 * std::sin(i);
        // Three values per month, even when there is a single series.
        data.groups.append(
            {QDate(2023, 1, 1).addMonths(i).toString("MMM yy"), {billed, billed * 0.8, billed - 45000}});
    }
    auto *chart = new BarChart(form, 220);
    chart->setData(data);
    return chart;
}

QWidget *ring(const RingChart::Ring &form, const QList<RingChart::Slice> &slices) {
    auto *chart = new RingChart(form);
    chart->setSlices(slices);
    return chart;
}

} // namespace

QWidget *galleryOfCharts() {
    const QList<BarChart::Series> three{{"Billed"}, {"Collected", Tone::Green}, {"Profit", Tone::Amber}};
    const std::pair<const char *, QWidget *> charts[] = {
        {"One series", bars(7, {{.fades = true}}, {.width = 28, .corner = 6})},
        {"Three series", bars(6, three, {})},
        {"Four years", bars(48, three, {})},
        {"Ring", ring({}, {{"Collected", 5, Tone::Green}, {"Outstanding", 2, Tone::Red}})},
        {"With texts", ring({60, 50, 2}, {{"Paid", 70, Tone::Green, "70%"},
                                          {"Partial", 2, Tone::Amber, "2%"},
                                          {"Unpaid", 28, Tone::Red, "28%"}})},
        {"One slice", ring({}, {{"Collected", 0, Tone::Green}, {"Outstanding", 2, Tone::Blue, "100%"}})}};
    auto *page = new QWidget;
    auto *grid = new QGridLayout(page);
    int place = 0;
    for (const auto &[title, chart] : charts) {
        auto *card = new SectionCard(title);
        card->content()->addWidget(chart);
        // Three cards to a row: place 4 goes to row 1, column 1.
        grid->addWidget(card, place / 3, place % 3);
        ++place;
    }
    return page;
}
