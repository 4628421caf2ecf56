/*
 * Checks the look shared by all pages: colors that stand out enough, icons that exist, and labels,
 * tooltips and scroll areas that behave under the application's style. The colors are only
 * calculated; the other widget tests build real widgets and let Qt apply the style to them.
 */
#include "ui/theme/icons.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QApplication>
#include <QLabel>
#include <QScrollArea>
#include <QToolTip>

namespace {

// Relative luminance as defined for sRGB: each channel is made linear first and then weighted,
// from 0 for black to 1 for white.
double luminance(const QColor &color) {
    const auto part = [](double value) {
        return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * part(color.redF()) + 0.7152 * part(color.greenF()) + 0.0722 * part(color.blueF());
}

// The order of the two colors doesn't matter. Equal colors give 1, black and white give 1.05 /
// 0.05 = 21.
double contrast(const QColor &one, const QColor &other) {
    const auto [dark, light] = std::minmax({luminance(one), luminance(other)});
    return (light + 0.05) / (dark + 0.05);
}

} // namespace

TEST(Theme, textAndEdgesOfControlsStandOutOnEverySurface) {
    for (const bool dark : {false, true}) {
        const QvPalette &colors = BrenkTokens::palette(dark);
        for (const QColor &surface : {colors.background, colors.surface, colors.stripe, colors.field,
                                      colors.quietFill, colors.hover, colors.tint}) {
            EXPECT_GE(contrast(colors.text, surface), 4.5) << surface.name().toStdString();
            EXPECT_GE(contrast(colors.mutedText, surface), 4.5) << surface.name().toStdString();
            // Edges need less contrast than text, 3 instead of 4.5.
            EXPECT_GE(contrast(colors.controlLine, surface), 3) << surface.name().toStdString();
        }
        for (const ToneColors &tone : colors.tones) {
            EXPECT_GE(contrast(tone.text, tone.tint), 4.5) << tone.text.name().toStdString();
            EXPECT_GE(contrast(tone.text, colors.surface), 4.5) << tone.text.name().toStdString();
        }
        EXPECT_GE(contrast(colors.onPrimary, colors.primary), 4.5);
    }
}

TEST(Theme, aNameOfAnIconBecomesOneGlyph) {
    EXPECT_TRUE(Icons::exists("check_circle"));
    EXPECT_TRUE(Icons::exists("receipt_long"));
    EXPECT_FALSE(Icons::exists("no such icon"));
}

TEST(Theme, namesThatLookLikeMarkupStayText) {
    QLabel label("<b>Meena</b> & Sons");
    // Polishing applies the style, which has to turn off QLabel's default of guessing whether a
    // text is markup.
    label.ensurePolished();
    EXPECT_EQ(label.textFormat(), Qt::PlainText);
}

TEST(Theme, aTooltipIsLittleHigherThanItsLine) {
    QToolTip::showText({}, "View");
    const QWidgetList windows = QApplication::topLevelWidgets();
    // Qt's tooltip class is private, so its window is found by the class name.
    const auto tip =
        std::ranges::find_if(windows, [](const QWidget *window) { return window->inherits("QTipLabel"); });
    ASSERT_NE(tip, windows.end());
    EXPECT_LT((*tip)->height(), Height::small);
    QToolTip::hideText();
}

// Qt frees what its style sheet has cached only for widgets that bear this mark at their end.
TEST(Theme, theStyleSheetLetsGoOfAViewport) {
    bool marked = false;
    {
        QScrollArea area;
        area.grab();
        QWidget *viewport = area.viewport();
        QObject::connect(viewport, &QObject::destroyed,
                         [&marked, viewport] { marked = viewport->testAttribute(Qt::WA_StyleSheet); });
    }
    // The scroll area has deleted its viewport at the end of the block, so the lambda has run by
    // now.
    EXPECT_TRUE(marked);
}
