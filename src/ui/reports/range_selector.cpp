/*
 * Lets the user choose a reporting period by chips, by month and year or in a date picker, and
 * emits `changed` once a choice is made. Chips go through `choose` and the drop-downs straight to
 * `take`, where both paths end: it stores month and year, updates the widgets and then emits.
 * `m_choice` is the shared state from which `period` and `showChoice` work.
 */
#include "ui/reports/range_selector.h"

#include "core/text/app_date.h"
#include "core/text/formatters.h"
#include "ui/widgets/cards/flow_layout.h"
#include "ui/widgets/controls/chip.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/fields/choices/drop_down.h"
#include "ui/widgets/fields/dates/date_range_picker.h"
#include "ui/widgets/overlays/message_bars.h"

namespace {

constexpr int offeredYears = 6;
constexpr int cutMessageMilliseconds = 3000;

QString modeLabel(DailyMode mode) {
    const AppLocalizations &texts = AppLocalizations::of();
    // The order of the labels must follow the values of DailyMode, which serve as indexes.
    const QString labels[] = {texts.reportsTodayLabel(), texts.reportsPresetLast30DaysLabel(),
                              texts.reportsMonthYearLabel(), texts.reportsCustomRangeLabel()};
    return labels[int(mode)];
}

DropDown *dropDown(const QString &name, const QList<ListEntry> &entries, int value, int width) {
    auto *field = new DropDown({}, entries);
    field->setAccessibleName(name);
    field->setValue(value);
    field->setFixedWidth(width);
    return field;
}

} // namespace

void pickPeriod(QWidget *asker, const PeriodQuestion &question, std::function<void(const Period &)> chosen) {
    auto *picker = new DateRangePicker(asker, {.help = question.help,
                                               .confirmLabel = AppLocalizations::of().actionApply(),
                                               .from = question.start.from,
                                               .to = question.start.to,
                                               .last = AppDate::now().date(),
                                               .pattern = question.datePattern});
    QObject::connect(picker, &DateRangePicker::picked, asker, [=](QDate from, QDate to) {
        const Period period = question.limit.applyTo({from, to});
        // If the limit has changed the end, the user is told, and `chosen` gets the limited
        // period, not the picked one.
        if (period.to != to)
            MessageBars::of(asker).show({.text = question.whenCut, .milliseconds = cutMessageMilliseconds});
        chosen(period);
    });
    picker->open();
}

RangeSelector::RangeSelector(const QList<DailyMode> &modes, const ReportSettings &settings)
    : m_settings(settings), m_days(Label::muted({}, Text::Small)) {
    const AppLocalizations &texts = AppLocalizations::of();
    const QDate today = AppDate::now().date();
    // Needs at least one mode; the first one is selected at the start.
    m_choice = {modes.first(), today.year(), today.month()};
    setLayout(new FlowLayout(Gap::inner));
    for (const DailyMode mode : modes) {
        auto *chip = new Chip(modeLabel(mode));
        chip->setMinimumHeight(Height::control);
        m_chips.append({mode, chip});
        layout()->addWidget(chip);
        connect(chip, &Chip::clicked, this, [this, mode] { choose(mode); });
    }

    QList<ListEntry> months;
    // The pattern prints just the month's name, so the year doesn't matter, and day 1 exists in
    // every month.
    for (int month = 1; month <= 12; ++month)
        months.append(
            {AppFormatters::formatShortDate(QDate(2000, month, 1).startOfDay(Qt::UTC), "MMMM"), month});
    QList<ListEntry> years;
    // Newest first: in 2025 this offers 2025 down to 2020.
    for (int year = today.year(); year > today.year() - offeredYears; --year)
        years.append({QString::number(year), year});
    m_month = dropDown(texts.reportsMonthColumnLabel(), months, m_choice.month, 148);
    m_year = dropDown(texts.reportsMonthYearLabel(), years, m_choice.year, 96);
    m_days->setMinimumHeight(Height::control);
    layout()->addWidget(m_days);
    // Connected after their first values are set, so building the selector doesn't emit `changed`;
    // the owner reads `period` for the initial choice.
    for (DropDown *field : {m_month, m_year}) {
        layout()->addWidget(field);
        connect(field, &DropDown::chosen, this, &RangeSelector::take);
    }
    showChoice();
}

Period RangeSelector::period() const {
    // Today is read at each call, so a screen left open past midnight works with the new day.
    return m_choice.period(AppDate::now().date());
}

void RangeSelector::choose(DailyMode mode) {
    if (mode != DailyMode::custom) {
        m_choice.mode = mode;
        return take();
    }
    // The chip "custom" is selected only once the user has picked days.
    showChoice();
    const AppLocalizations &texts = AppLocalizations::of();
    pickPeriod(this,
               {.start = periodOf(DatePreset::custom, m_choice.custom, AppDate::now().date()),
                .limit = monthLimit,
                .help = texts.reportsSelectDailyRangeMaxDaysHelpText(),
                .whenCut = texts.reportsMaxRangeThirtyOneDaysMessage(),
                .datePattern = m_settings.datePattern},
               [this](const Period &period) {
                   // Mode and days must be set before `take`, whose listeners may read `period` at
                   // once. Until here the former choice stays in force.
                   m_choice.mode = DailyMode::custom;
                   m_choice.custom = period;
                   take();
               });
}

void RangeSelector::take() {
    m_choice.month = m_month->valueAs<int>();
    m_choice.year = m_year->valueAs<int>();
    showChoice();
    Q_EMIT changed();
}

void RangeSelector::showChoice() {
    for (const auto &[mode, chip] : m_chips)
        chip->setChecked(mode == m_choice.mode);
    m_month->setVisible(m_choice.mode == DailyMode::monthYear);
    m_year->setVisible(m_choice.mode == DailyMode::monthYear);
    m_days->setVisible(m_choice.mode == DailyMode::custom);
    // The days are kept when another mode is chosen, but are missing until the first pick, hence
    // the check. A single day, such as 5 March to 5 March, is shown once instead of as a range.
    if (const ReportFormat format{.datePattern = m_settings.datePattern}; m_choice.custom) {
        const auto [from, to] = *m_choice.custom;
        m_days->setText(format.day(from) + (from == to ? "" : " – " + format.day(to)));
    }
}
