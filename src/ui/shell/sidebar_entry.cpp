#include "ui/shell/sidebar_entry.h"

#include "ui/theme/draw.h"
#include "ui/theme/fonts.h"
#include "ui/theme/icons.h"
#include "ui/theme/sizes.h"

SidebarEntry::SidebarEntry(const QString &icon, const QString &label, Kind kind)
    : m_icon(icon), m_kind(kind) {
    setLabel(label);
    setCheckable(kind == Kind::Page || kind == Kind::InGroup);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    setCursor(Qt::PointingHandCursor);
}

void SidebarEntry::setLabel(const QString &label) {
    m_label = label;
    setText(QString(label).replace('&', "&&"));
}

void SidebarEntry::setCollapsed(bool collapsed) {
    m_collapsed = collapsed;
    update();
}

void SidebarEntry::setOpen(bool open) {
    m_open = open;
    update();
}

QSize SidebarEntry::sizeHint() const {
    return {Height::field, std::max(Height::field, Fonts::lineHeight(Text::Body) + 2 * Gap::inner)};
}

void SidebarEntry::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    if (isChecked() || underMouse())
        Draw::box(painter, rect(), Corner::control, isChecked() ? colors.inkChosen : colors.inkHover);
    if (m_kind == Kind::Menu)
        Draw::box(painter, rect(), Corner::control, Qt::transparent, colors.inkLine);
    if (hasFocus())
        Draw::box(painter, rect(), Corner::control, Qt::transparent, colors.inkPrimary, 2);

    const QColor iconColor = isChecked() ? colors.inkPrimary : colors.inkMuted;
    const double indent = m_kind == Kind::InGroup && !m_collapsed ? Gap::cards : 0;
    const double left = m_collapsed ? (width() - IconSize::frame) / 2.0 : Gap::inner + indent;
    const double top = (height() - IconSize::frame) / 2.0;
    Icons::paint(painter, m_icon, {left, top, IconSize::frame, IconSize::frame}, iconColor);
    if (m_collapsed)
        return setToolTip(m_label);

    double right = width() - Gap::inner;
    if (m_kind == Kind::Group || m_kind == Kind::Menu) {
        right -= IconSize::control;
        const char *arrow = m_kind == Kind::Menu ? "unfold_more" : m_open ? "expand_less" : "expand_more";
        Icons::paint(painter, arrow,
                     {right, (height() - IconSize::control) / 2.0, IconSize::control, IconSize::control},
                     colors.inkMuted);
    }
    const double textLeft = left + IconSize::frame + Gap::inner;
    const bool cut = Draw::elided(painter, QRectF(textLeft, 0, right - textLeft, height()), m_label,
                                  Fonts::font(Text::Body, isChecked() ? Weight::Bold : Weight::Regular),
                                  isChecked() ? colors.inkText : colors.inkEntry);
    setToolTip(cut ? m_label : QString());
}
