/*
 * Builds a panel of fixed width whose rows the pages fill, and paints the line at its right edge
 * itself.
 */
#include "ui/settings/settings_panel.h"

#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QPainter>

SettingsPanel::SettingsPanel() {
    constexpr int panelWidth = 240;
    setFixedWidth(panelWidth);
    auto *rows = new QVBoxLayout(this);
    rows->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    rows->setSpacing(Gap::controls);
}

void SettingsPanel::paintEvent(QPaintEvent *) {
    // The last pixel column is at width() - 1, which is 239 for the width of 240.
    QPainter(this).fillRect(width() - 1, 0, 1, height(), BrenkTokens::of().thinLine);
}
