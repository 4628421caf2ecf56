/*
 * Paints groups of bars over grid lines and names the value under the pointer. setData() keeps
 * what is on screen as the former data, then starts the animation; shown() blends former and new
 * data for the present step. measure() turns that blend into a Geometry, worked out afresh for
 * each painting, tooltip and barArea() call, so that they agree on where a bar is even while it
 * moves.
 */
#include "ui/widgets/charts/bar_chart.h"

#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"

#include <QMouseEvent>
#include <QPainterPath>
#include <QToolTip>

#include <cmath>

namespace {

constexpr int gridLinesAboveZero = 4;
/// The share of a group's width that its bars may take; the rest separates it from its neighbours.
constexpr double widestGroup = 0.8;
// In pixels, for a value other than 0.
constexpr int shortestBar = 2;
constexpr float footOpacity = 0.55f;

const QFont &labelFont() {
    return Fonts::font(Text::Smallest);
}

int labelHeight() {
    return Fonts::lineHeight(Text::Smallest);
}

/// The values of the grid lines; fewer where their labels would touch.
QList<double> gridValues(const BarChart::Data &data, double height) {
    const double range = data.highest - data.lowest;
    // If nothing lies above 0, highest gives no usable step and the whole range is divided
    // instead.
    double step = (data.highest > 0 ? data.highest : range) / gridLinesAboveZero;
    // Without these checks the doubling below might never end, as with a height of 0, where no
    // step is tall enough.
    if (!std::isfinite(range) || step <= 0 || height <= 0)
        return {};
    // With an axis from 0 to 100, a height of 60 and labels 16 high, a step of 25 is 15 pixels and
    // too tight; 50 is 30 pixels, which leaves lines at 0, 50 and 100.
    while (step / range * height < labelHeight())
        step *= 2;
    QList<double> values;
    constexpr double slack = 1e-9;
    // Counting in whole steps puts a line exactly on 0. The cast cuts towards 0, so a lowest of
    // -30 with a step of 25 starts at -25, inside the axis. The slack keeps a line at either end
    // that rounding would otherwise lose.
    for (int i = int(data.lowest / step - slack); i <= data.highest / step + slack; ++i)
        values.append(i * step);
    return values;
}

/// Round at the end that lies away from 0.
void paintBar(QPainter &painter, const QRectF &area, bool below, qreal corner,
              const BarChart::Series &series) {
    const QColor color = series.color.color();
    QColor foot = color;
    foot.setAlphaF(series.fades ? footOpacity : 1);
    QLinearGradient fill(area.topLeft(), area.bottomLeft());
    // Stop 0 is the top of the area, which is the foot of a bar below 0.
    fill.setStops({{0, below ? foot : color}, {1, below ? color : foot}});
    // A bar that is 2 high gets a radius of at most 2, so the rounding never exceeds the bar.
    corner = std::min({corner, area.width() / 2, area.height()});
    QPainterPath shape;
    // The shape reaches one radius past the zero line, and the clip below cuts that part off,
    // which leaves the foot square. On the other sides the clip is a pixel wider, to spare the
    // smoothed edges.
    shape.addRoundedRect(below ? area.adjusted(0, -corner, 0, 0) : area.adjusted(0, 0, 0, corner), corner,
                         corner);
    painter.save();
    painter.setClipRect(area.adjusted(-1, below ? 0 : -1, 1, below ? 1 : 0));
    painter.fillPath(shape, fill);
    painter.restore();
}

} // namespace

/// The sizes and positions of everything in the chart at one step of its animation.
struct BarChart::Geometry {
    Data data;
    QList<double> grid;
    QRectF plot;
    // The width of a group with the space around it. It stays above 0, because tooltipAt() and
    // paintEvent() divide by it.
    double groupRoom = 0;
    double barWidth = 0;
    double gap = 0;

    double y(double value) const {
        const double range = data.highest - data.lowest;
        // Values beyond the axis stop at the edge of the plot. On an axis from -50 to 100, 0 has a
        // share of a third and so lies a third of the way up.
        const double share = range > 0 ? std::clamp((value - data.lowest) / range, 0.0, 1.0) : 0;
        return plot.bottom() - share * plot.height();
    }

    double middleOf(int group) const { return plot.left() + (group + 0.5) * groupRoom; }

    QRectF bar(int group, int series) const {
        // The last bar has no gap behind it. Two bars of 8 with a gap of 4 take 20, so they start
        // 10 left and 2 right of the group's middle.
        const double all = double(data.series.size()) * (barWidth + gap) - gap;
        const double left = middleOf(group) - all / 2 + series * (barWidth + gap);
        // A group with too few values counts as 0 for the rest.
        const double value = data.groups[group].values.value(series);
        // A value that is tiny beside the others must still look different from 0.
        const double end = value > 0   ? std::min(y(value), y(0) - shortestBar)
                           : value < 0 ? std::max(y(value), y(0) + shortestBar)
                                       : y(0);
        // A bar above 0 ends higher than it starts; normalizing turns its negative height round.
        return QRectF(QPointF(left, y(0)), QPointF(left + barWidth, end)).normalized();
    }
};

BarChart::BarChart(const Bars &bars, int height) : m_bars(bars) {
    setMinimumHeight(height);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    // Without tracking, move events would come only while a button is held, and the tooltip needs
    // them all the time.
    setMouseTracking(true);
}

void BarChart::setData(Data data) {
    // This must come before m_data is replaced: new data during an animation then carries on from
    // the values on screen instead of jumping.
    m_former = shown();
    m_data = std::move(data);
    QStringList groups;
    for (const Group &group : std::as_const(m_data.groups)) {
        QStringList values;
        // This calls valueText for each value, so it must be set as soon as there are groups and
        // series.
        for (int i = 0; i < m_data.series.size(); ++i)
            values.append((m_data.series[i].name + ' ' + m_data.valueText(group.values.value(i))).trimmed());
        groups.append(group.label + ": " + values.join(", "));
    }
    setAccessibleName(groups.join("; "));
    glide();
}

BarChart::Data BarChart::shown() const {
    Data data = m_data;
    // With no former groups the axis takes its new ends at once, and just the bars grow.
    if (!m_former.groups.isEmpty()) {
        data.lowest = between(m_former.lowest, data.lowest);
        data.highest = between(m_former.highest, data.highest);
    }
    // Old and new values are matched by position, not by label. One without a former value starts
    // at 0.
    for (int group = 0; group < data.groups.size(); ++group) {
        QList<double> &values = data.groups[group].values;
        for (int i = 0; i < values.size(); ++i)
            values[i] = between(m_former.groups.value(group).values.value(i), values[i]);
    }
    return data;
}

BarChart::Geometry BarChart::measure() const {
    Geometry geometry;
    geometry.data = shown();
    // Half a label's height stays free at the top for the text of the highest grid line, and a
    // line plus a gap at the bottom for the group labels.
    geometry.plot = QRectF(rect()).adjusted(0, labelHeight() / 2.0, 0, -labelHeight() - Gap::inner);
    // The grid comes from the final data, so its values stay the same during the animation while
    // the lines glide along the blended axis. It is needed before the left edge, which depends on
    // its widest label.
    geometry.grid = gridValues(m_data, geometry.plot.height());
    if (m_data.axisText) {
        int widest = 0;
        for (const double value : std::as_const(geometry.grid))
            widest = std::max(widest, Draw::textWidth(labelFont(), m_data.axisText(value)));
        geometry.plot.setLeft(widest + Gap::inner);
    }
    geometry.groupRoom = std::max(1.0, geometry.plot.width()) / std::max(1.0, double(m_data.groups.size()));
    const double wanted = double(m_data.series.size()) * (m_bars.width + m_bars.gap) - m_bars.gap;
    // Bars shrink but never grow. Two bars of 8 with a gap of 4 want 20; if a group has room for
    // 15, they may take 12, so the scale is 0.6 and each bar is 4.8 wide.
    const double scale = std::min(1.0, geometry.groupRoom * widestGroup / std::max(1.0, wanted));
    geometry.barWidth = m_bars.width * scale;
    geometry.gap = m_bars.gap * scale;
    return geometry;
}

QRectF BarChart::barArea(int group, int series) const {
    return measure().bar(group, series);
}

QString BarChart::tooltipAt(QPointF point) const {
    const Geometry geometry = measure();
    const int group = int((point.x() - geometry.plot.left()) / geometry.groupRoom);
    // A point just left of the plot is also cut to group 0, so the plot has to be checked too. On
    // the right edge, which still counts as inside, the group is one past the last.
    if (!geometry.plot.contains(point) || group >= m_data.groups.size())
        return {};
    for (int i = 0; i < m_data.series.size(); ++i)
        if (std::abs(point.x() - geometry.bar(group, i).center().x()) <=
            (geometry.barWidth + geometry.gap) / 2)
            return (m_data.series[i].name + '\n' + m_data.valueText(m_data.groups[group].values.value(i)))
                .trimmed();
    return {};
}

bool BarChart::event(QEvent *event) {
    // At once, not after the pause of other tooltips: reading the values is what the pointer is here for.
    if (event->type() == QEvent::MouseMove || event->type() == QEvent::MouseButtonRelease) {
        const auto *mouse = static_cast<QMouseEvent *>(event);
        // An empty text hides the tooltip once the pointer is between groups.
        QToolTip::showText(mouse->globalPosition().toPoint(), tooltipAt(mouse->position()), this);
    }
    return Chart::event(event);
}

void BarChart::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    const Geometry geometry = measure();
    const QRectF &plot = geometry.plot;
    const qreal line = labelHeight();

    for (const double value : geometry.grid) {
        // Whole pixels keep the lines sharp; smoothing is switched on only after the grid.
        const qreal y = std::round(geometry.y(value));
        painter.fillRect(QRectF(plot.left(), y, plot.width(), 1),
                         value == 0 ? colors[Tone::Grey].line : colors.thinLine);
        if (m_data.axisText)
            Draw::text(painter, {0, y - line / 2, plot.left() - Gap::inner, line}, m_data.axisText(value),
                       labelFont(), colors.mutedText, Qt::AlignRight | Qt::AlignVCenter);
    }

    int widest = 0;
    for (const Group &group : std::as_const(m_data.groups))
        widest = std::max(widest, Draw::textWidth(labelFont(), group.label));
    // If the widest label with its gap takes 2.5 groups, one label in three is painted.
    const int labelEvery = int(std::ceil((widest + Gap::tight) / geometry.groupRoom));

    painter.setRenderHint(QPainter::Antialiasing);
    for (int group = 0; group < m_data.groups.size(); ++group) {
        for (int i = 0; i < m_data.series.size(); ++i)
            paintBar(painter, geometry.bar(group, i), geometry.data.groups[group].values.value(i) < 0,
                     m_bars.corner, m_data.series[i]);
        const QRectF label(geometry.middleOf(group) - widest / 2.0, height() - line, widest, line);
        // Starting half an interval in centres each label among those it stands for: with three,
        // groups 1, 4 and 7. A label that would run over the right edge is left out.
        if (group % labelEvery == labelEvery / 2 && label.right() <= width() + 1)
            Draw::text(painter, label, m_data.groups[group].label, labelFont(), colors.mutedText,
                       Qt::AlignCenter);
    }
}
