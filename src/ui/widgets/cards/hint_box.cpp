/*
 * Puts an icon before a wrapped text and paints a box behind both, all in one tone. Just the text
 * can change later; setText() and announce() hand over to its label.
 */
#include "ui/widgets/cards/hint_box.h"

#include "ui/theme/draw.h"
#include "ui/widgets/controls/label.h"
#include "ui/widgets/controls/mark.h"

#include <QBoxLayout>

HintBox::HintBox(const QString &icon, const QString &text, Tone tone)
    : m_tone(tone), m_text((new Label(text, Text::Small, Weight::Regular, tone))->wrapped()) {
    auto *columns = new QHBoxLayout(this);
    columns->setContentsMargins(Gap::controls, Gap::inner, Gap::controls, Gap::inner);
    columns->setSpacing(Gap::controls);
    columns->addWidget(new MarkView(Marks::icon(icon, tone, IconSize::control)));
    // The stretch gives the text all the width that the icon leaves.
    columns->addWidget(m_text, 1);
}

void HintBox::setText(const QString &text) {
    m_text->setText(text);
}

void HintBox::announce() {
    m_text->announce();
}

void HintBox::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    // The colours are looked up at each paint; only the tone is stored.
    const ToneColors &colors = BrenkTokens::of()[m_tone];
    Draw::box(painter, rect(), Corner::control, colors.tint, colors.line);
}
