/*
 * Lays out a title and an optional line beside a switch and paints the card and icon behind them.
 * The switch alone holds the state. Its clicked() is passed on as switched(), while toggled()
 * repaints the icon's colour, also after setOn().
 */
#include "ui/widgets/controls/switch_row.h"

#include "ui/theme/draw.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/toggles.h"

#include <QBoxLayout>
#include <QMouseEvent>

SwitchRow::SwitchRow(const QString &icon, const QString &title, const QString &line)
    : m_icon(icon), m_switch(new Switch(title)) {
    m_switch->setAccessibleDescription(line);
    setFocusProxy(m_switch);
    auto *row = new QHBoxLayout(this);
    // The icon is painted, not laid out, so the left margin has to keep its place free.
    const int left = icon.isEmpty() ? Gap::controls : 2 * Gap::controls + IconSize::frame;
    row->setContentsMargins(left, Gap::inner, Gap::controls, Gap::inner);
    row->setSpacing(Gap::controls);
    auto *texts = new QVBoxLayout;
    texts->setSpacing(0);
    texts->addStretch(1);
    texts->addWidget((new Label(title, Text::Body, Weight::Bold))->wrapped());
    if (!line.isEmpty())
        texts->addWidget(Label::note(line));
    texts->addStretch(1);
    row->addLayout(texts, 1);
    row->addWidget(m_switch);
    connect(m_switch, &QCheckBox::clicked, this, &SwitchRow::switched);
    connect(m_switch, &QCheckBox::toggled, this, qOverload<>(&QWidget::update));
}

bool SwitchRow::isOn() const {
    return m_switch->isChecked();
}

void SwitchRow::setOn(bool on) {
    m_switch->setChecked(on);
}

// Letting go outside the row does nothing. click() acts like a press on the switch itself, so
// switched() is emitted, and a disabled switch stays as it is.
void SwitchRow::mouseReleaseEvent(QMouseEvent *event) {
    if (event->button() == Qt::LeftButton && rect().contains(event->pos()))
        m_switch->click();
}

void SwitchRow::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    Draw::box(painter, rect(), Corner::card, colors.surface, colors.thinLine);
    if (m_icon.isEmpty())
        return;
    const QRect icon(Gap::controls, (height() - IconSize::frame) / 2, IconSize::frame, IconSize::frame);
    Icons::paint(painter, m_icon, icon, isOn() && isEnabled() ? colors.primary : colors.mutedText);
}
