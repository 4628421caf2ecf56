#include "ui/shell/sidebar_entry.h"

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
    setToolTip(collapsed ? m_label : QString());
    update();
}

void SidebarEntry::setOpen(bool open) {
    m_open = open;
    update();
}

QSize SidebarEntry::sizeHint() const {
    return {Height::field, std::max(Height::field, Fonts::lineHeight(Text::Body) + 2 * Gap::inner)};
}

void SidebarEntry::enterEvent(QEnterEvent *) {
    update();
}

void SidebarEntry::leaveEvent(QEvent *) {
    update();
}

void SidebarEntry::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    const QRectF area = rect();
    if (isChecked() || underMouse()) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(isChecked() ? colors.inkChosen : colors.inkHover);
        painter.drawRoundedRect(area, Corner::control, Corner::control);
    }
    if (m_kind == Kind::Menu) {
        painter.setPen(colors.inkLine);
        painter.setBrush(Qt::NoBrush);
        painter.drawRoundedRect(area.adjusted(0.5, 0.5, -0.5, -0.5), Corner::control, Corner::control);
    }
    if (hasFocus()) {
        painter.setPen(QPen(colors.inkPrimary, 2));
        painter.setBrush(Qt::NoBrush);
        painter.drawRoundedRect(area.adjusted(1, 1, -1, -1), Corner::control, Corner::control);
    }

    const QColor iconColor = isChecked() ? colors.inkPrimary : colors.inkMuted;
    const double indent = m_kind == Kind::InGroup && !m_collapsed ? Gap::cards : 0;
    const double left = m_collapsed ? (width() - IconSize::frame) / 2.0 : Gap::inner + indent;
    const double top = (height() - IconSize::frame) / 2.0;
    Icons::paint(painter, m_icon, {left, top, IconSize::frame, IconSize::frame}, iconColor);
    if (m_collapsed)
        return;

    double right = width() - Gap::inner;
    if (m_kind == Kind::Group || m_kind == Kind::Menu) {
        right -= IconSize::control;
        const char *arrow = m_kind == Kind::Menu ? "unfold_more" : m_open ? "expand_less" : "expand_more";
        Icons::paint(painter, arrow,
                     {right, (height() - IconSize::control) / 2.0, IconSize::control, IconSize::control},
                     colors.inkMuted);
    }
    const double textLeft = left + IconSize::frame + Gap::inner;
    painter.setFont(Fonts::font(Text::Body, isChecked() ? Weight::Bold : Weight::Regular));
    painter.setPen(isChecked() ? colors.inkText : colors.inkEntry);
    painter.drawText(QRectF(textLeft, 0, right - textLeft, height()), Qt::AlignVCenter | Qt::TextSingleLine,
                     painter.fontMetrics().elidedText(m_label, Qt::ElideRight, int(right - textLeft)));
}
