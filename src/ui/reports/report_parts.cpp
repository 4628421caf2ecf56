/*
 * Builds and paints the shared pieces of the report tabs. Most of it maps report values such as
 * moods and amounts to the toolkit's tones, labels and cards. A card lays out a heading row, a
 * padded area and the place for a table, in that order from the top. The bar list works in two
 * steps: setting the bars formats every amount once and fixes the height, and painting reads only
 * what was stored then.
 */
#include "ui/reports/report_parts.h"

#include "ui/theme/draw.h"
#include "ui/widgets/cards/notice.h"
#include "ui/widgets/cards/turning_row.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

namespace {

constexpr int barThickness = 8;
constexpr int buttonsBesideFrom = 720;

int barRowHeight() {
    return Fonts::lineHeight(Text::Body) + Gap::tight;
}

} // namespace

// The array is indexed by the numeric value of the mood, so its order must match the enum, and a
// new mood needs a tone at the same place.
Tone toneOf(Mood mood) {
    constexpr Tone tones[] = {Tone::Blue, Tone::Grey, Tone::Green, Tone::Amber, Tone::Red};
    return tones[int(mood)];
}

Tone toneOfGain(double amount) {
    return toneOf(gainOrLoss(amount));
}

KeyFigure::Content figure(const QString &icon, const QString &label, const QString &value, Tone tone) {
    return {.icon = icon, .label = label, .value = value, .tone = tone};
}

QWidget *emptyState(const QString &message) {
    return new Notice({"bar_chart", message});
}

Label *remark(const QString &text) {
    return Label::muted(text)->wrapped();
}

// The label is created inside the delegating call, so no pointer to it is left here. The lookup
// gets it back and relies on it being the first QLabel found in the card.
ReportCard::ReportCard(const QString &heading)
    : ReportCard((new Label({}, Text::Capitals, Weight::Bold, &QvPalette::mutedText))->wrapped()) {
    m_heading = static_cast<Label *>(findChild<QLabel *>());
    m_heading->setMinimumHeight(Height::small);
    setHeading(heading);
}

ReportCard::ReportCard(QWidget *start)
    : SectionCard({}, 0), m_above(new QVBoxLayout), m_buttons(new QHBoxLayout) {
    auto *head = new TurningRow(buttonsBesideFrom);
    head->row()->addWidget(start, 1);
    head->row()->addLayout(m_buttons);
    m_buttons->setSpacing(Gap::tight);
    m_buttons->setAlignment(Qt::AlignLeft);
    m_above->setContentsMargins(Gap::controls, Gap::controls, Gap::controls, Gap::controls);
    m_above->setSpacing(Gap::inner);
    m_above->addWidget(head);
    content()->addLayout(m_above);
}

// Only for cards built from a heading text, because m_heading stays null when a control takes its
// place.
void ReportCard::setHeading(const QString &heading) {
    m_heading->setText(heading.toUpper());
}

void MissingCostBanner::setCount(int count, const ReportSettings &settings) {
    setText(AppLocalizations::of().reportsMissingCostBannerMessage(count));
    setVisible(count > 0 && !settings.costsHidden);
}

void BarList::setBars(const QList<Bar> &bars, const ReportFormat &format) {
    m_bars = bars;
    m_amounts.clear();
    QStringList said;
    for (const Bar &bar : bars)
        said.append(bar.name + ' ' + m_amounts.emplaceBack(format.screenMoney(bar.value)));
    setAccessibleName(said.join(", "));
    setFixedHeight(int(bars.size()) * barRowHeight());
    setVisible(!bars.isEmpty());
    update();
}

void BarList::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    const QFont &bold = Fonts::font(Text::Body, Weight::Bold);
    int amountWidth = 0;
    for (const QString &amount : m_amounts)
        amountWidth = std::max(amountWidth, Draw::textWidth(bold, amount));
    // What is left after the amounts and two gaps: a third goes to the name, the rest to the bar.
    // The amount column is as wide as the longest amount, so all bars end at the same x.
    const qreal room = std::max(0, width() - amountWidth - 2 * Gap::controls);
    const qreal nameWidth = room / 3;
    const qreal height = barRowHeight();
    QPainter painter(this);
    for (int row = 0; row < m_bars.size(); ++row) {
        const qreal top = row * height;
        Draw::elided(painter, {0, top, nameWidth, height}, m_bars[row].name, Fonts::font(Text::Body),
                     colors.text);
        QRectF bar(nameWidth + Gap::controls, top + (height - barThickness) / 2, room - nameWidth,
                   barThickness);
        Draw::box(painter, bar, Corner::pill, colors.quietFill);
        // The first bar sets the scale: with values 200 and 50, the second is filled to a quarter.
        // The divisor is at least 1, so a first value of 0 doesn't divide by zero, and negative
        // values give an empty fill.
        bar.setWidth(bar.width() * std::clamp(m_bars[row].value / std::max(1.0, m_bars[0].value), 0.0, 1.0));
        if (!bar.isEmpty())
            Draw::box(painter, bar, Corner::pill, colors.primary);
        Draw::text(painter, {0, top, qreal(width()), height}, m_amounts[row], bold, colors.text,
                   Qt::AlignRight | Qt::AlignVCenter);
    }
}
