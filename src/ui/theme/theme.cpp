#include "ui/theme/theme.h"

#include "ui/theme/fonts.h"
#include "ui/theme/palette.h"
#include "ui/theme/sizes.h"

#include <QAbstractScrollArea>
#include <QProxyStyle>
#include <QStyleFactory>
#include <QToolTip>

namespace {

bool s_dark = false;
bool s_motionReduced = false;

/// The Fusion style, with what a style sheet can't express.
class QvStyle : public QProxyStyle {
public:
    QvStyle() : QProxyStyle(QStyleFactory::create("Fusion")) {}

    void polish(QWidget *widget) override {
        QProxyStyle::polish(widget);
        // Otherwise a name that looks like HTML would be rendered as HTML.
        auto *label = qobject_cast<QLabel *>(widget);
        if (label && label->textFormat() == Qt::AutoText)
            label->setTextFormat(Qt::PlainText);
        if (qobject_cast<QAbstractScrollArea *>(widget))
            connect(widget, &QObject::destroyed, this, &QvStyle::releaseViewport, Qt::UniqueConnection);
    }

    int pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const override {
        // Room for the focus ring around switches and check boxes.
        if (metric == PM_FocusFrameHMargin || metric == PM_FocusFrameVMargin)
            return Gap::halo;
        return QProxyStyle::pixelMetric(metric, option, widget);
    }

    int styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                  QStyleHintReturn *answer) const override {
        switch (hint) {
        case SH_DialogButtonBox_ButtonsHaveIcons:
        case SH_FocusFrame_Mask:
            return 0;
        case SH_FocusFrame_AboveWidget:
            return 1;
        case SH_LineEdit_PasswordCharacter:
            return u'•';
        case SH_ToolTip_WakeUpDelay:
            return 400;
        case SH_Widget_Animation_Duration:
            return QvMotion::duration();
        default:
            return QProxyStyle::styleHint(hint, option, widget, answer);
        }
    }

private:
    /// Works around a leak in Qt: the style sheet caches 1 kB for each widget that it is asked about, but
    /// frees it only for widgets that it can style, which a viewport is not. While its scroll area is being
    /// destroyed, the viewport counts as a plain widget, and any query then makes the style sheet free the
    /// entry when the viewport is destroyed.
    void releaseViewport(QObject *area) {
        for (const QWidget *child : area->findChildren<QWidget *>(Qt::FindDirectChildrenOnly))
            child->style()->styleHint(SH_ToolTip_WakeUpDelay, nullptr, child);
    }
};

QPalette qtPalette(const QvPalette &colors) {
    QPalette palette;
    const auto set = [&palette](std::initializer_list<QPalette::ColorRole> roles, const QColor &color) {
        for (const QPalette::ColorRole role : roles)
            palette.setColor(role, color);
    };
    set({QPalette::Window}, colors.background);
    set({QPalette::Base, QPalette::Button}, colors.field);
    set({QPalette::AlternateBase}, colors.stripe);
    set({QPalette::WindowText, QPalette::Text, QPalette::ButtonText, QPalette::BrightText}, colors.text);
    set({QPalette::PlaceholderText}, colors.mutedText);
    set({QPalette::Highlight, QPalette::Link, QPalette::LinkVisited}, colors.primary);
    set({QPalette::HighlightedText}, colors.onPrimary);
    set({QPalette::ToolTipBase}, colors.ink);
    set({QPalette::ToolTipText}, colors.inkText);
    set({QPalette::Light, QPalette::Midlight}, colors.hover);
    set({QPalette::Mid, QPalette::Dark}, colors.controlLine);
    set({QPalette::Shadow}, colors.shadow);
    for (const QPalette::ColorRole role : {QPalette::WindowText, QPalette::ButtonText})
        palette.setColor(QPalette::Disabled, role, colors.outline);
    // The text of a disabled field must stay readable.
    palette.setColor(QPalette::Disabled, QPalette::Text, colors.mutedText);
    return palette;
}

/// {name} stands for that colour of the palette. Around a tooltip's text, Qt adds the left padding once more
/// on every side.
constexpr char sheet[] = R"(

QToolTip { color: {inkText}; background: {ink}; border: 1px solid {inkLine}; padding: 0 2px; }

QMenu { background: {surface}; border: 1px solid {thinLine}; border-radius: 12px; padding: 4px; }
QMenu::item { min-height: 40px; padding: 0 12px; border-radius: 8px; }
QMenu::item:selected { background: {tint}; }
QMenu::item:disabled { color: {outline}; }
QMenu::icon { padding-left: 12px; }
QMenu::separator { height: 1px; background: {thinLine}; margin: 4px 0; }

QLineEdit { background: transparent; border: none; padding: 0; }

QScrollArea, QScrollArea > QWidget > QWidget { background: transparent; border: none; }
QAbstractScrollArea::corner { background: transparent; border: none; }
QScrollBar { background: transparent; border: none; }
QScrollBar:vertical { width: 8px; }
QScrollBar:horizontal { height: 8px; }
QScrollBar::handle { background: {outline}; border-radius: 2px; margin: 2px; }
QScrollBar::handle:vertical { min-height: 32px; }
QScrollBar::handle:horizontal { min-width: 32px; }
QScrollBar::add-line, QScrollBar::sub-line { width: 0; height: 0; }
QScrollBar::add-page, QScrollBar::sub-page { background: transparent; }
)";

QString styleSheet(const QvPalette &colors) {
    const std::pair<const char *, QColor> names[] = {
        {"outline", colors.outline}, {"surface", colors.surface}, {"thinLine", colors.thinLine},
        {"tint", colors.tint},       {"inkText", colors.inkText}, {"inkLine", colors.inkLine},
        {"ink", colors.ink}};
    QString text = sheet;
    for (const auto &[name, color] : names)
        text.replace('{' + QString(name) + '}', color.name());
    return text;
}

void apply() {
    const QvPalette &colors = BrenkTokens::of();
    const QPalette palette = qtPalette(colors);
    QApplication::setPalette(palette);
    QToolTip::setPalette(palette);
    qApp->setStyleSheet(styleSheet(colors));
}

} // namespace

namespace Theme {

void install() {
    Fonts::install();
    QApplication::setStyle(new QvStyle);
    QApplication::setFont(Fonts::font(Text::Body));
    QToolTip::setFont(Fonts::font(Text::Small));
    apply();
}

void setDark(bool dark) {
    if (dark == s_dark)
        return;
    s_dark = dark;
    apply();
}

bool isDark() {
    return s_dark;
}

} // namespace Theme

namespace QvMotion {

void setReduced(bool reduced) {
    s_motionReduced = reduced;
}

int duration(int milliseconds) {
    return s_motionReduced ? 0 : milliseconds;
}

} // namespace QvMotion
