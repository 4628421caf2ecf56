/*
 * Paints a filled, outlined box behind whatever is placed in it; the look, fixed at construction,
 * picks the pair of colours.
 */
#include "ui/widgets/cards/inset_box.h"

#include "ui/theme/draw.h"
#include "ui/theme/sizes.h"

void InsetBox::paintEvent(QPaintEvent *) {
    QPainter painter(this);
    const QvPalette &colors = BrenkTokens::of();
    if (m_look == Look::Tinted)
        Draw::box(painter, rect(), Corner::control, colors.tint, colors.tintLine);
    else
        Draw::box(painter, rect(), Corner::control, colors.quietFill, colors[Tone::Grey].line);
}
