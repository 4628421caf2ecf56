#include "ui/shell/sidebar.h"

#include "ui/shell/main_pages.h"
#include "ui/shell/sidebar_entry.h"
#include "ui/theme/brand.h"
#include "ui/theme/draw.h"
#include "ui/theme/fonts.h"
#include "ui/theme/theme.h"
#include "ui/widgets/cards/layouts.h"
#include "ui/widgets/cards/scroll_area.h"
#include "ui/widgets/controls/button.h"
#include "ui/widgets/controls/user_avatar.h"
#include "ui/widgets/overlays/menu.h"

#include <QVariantAnimation>

namespace {

constexpr int openWidth = 210;
constexpr int collapsedWidth = 64;
constexpr int moveMs = 220;

class BrandMark : public QWidget {
public:
    BrandMark() { setFixedHeight(Height::titleBar); }

protected:
    void paintEvent(QPaintEvent *) override {
        QPainter painter(this);
        Brand::paintMark(painter, {Gap::cards, 16, 24, 24});
        painter.setFont(Fonts::font(Text::Heading));
        painter.setPen(BrenkTokens::of().inkText);
        painter.drawText(rect().adjusted(48, 0, 0, 0), Qt::AlignVCenter, "Quorvanite");
    }
};

/// Who is signed in: first letter in a circle, name, role.
class UserMark : public QWidget {
public:
    explicit UserMark(const FrameState &state) : m_state(state) {
        setFixedHeight(std::max(48, Fonts::lineHeight(Text::Body) + Fonts::lineHeight(Text::Small)));
    }

protected:
    void paintEvent(QPaintEvent *) override {
        const QvPalette &colors = BrenkTokens::of();
        const QString &name = m_state.user.username;
        const AppLocalizations &texts = AppLocalizations::of();
        const QString role = m_state.user.isAdmin() ? texts.dashboardRoleAdmin() : texts.dashboardRoleUser();

        QPainter painter(this);
        const QFont &bold = Fonts::font(Text::Body, Weight::Bold);
        const QRect circle(Gap::cards, (height() - Height::small) / 2, Height::small, Height::small);
        Draw::box(painter, circle, Height::small / 2, colors.inkChosen);
        Draw::text(painter, circle, Marks::firstLetter(name), bold, colors.inkText, Qt::AlignCenter);

        const int first = Fonts::lineHeight(Text::Body);
        const int second = Fonts::lineHeight(Text::Small);
        const int left = circle.right() + 1 + Gap::inner;
        const int room = width() - left - Gap::inner;
        const int top = (height() - first - second) / 2;
        const bool cut = Draw::elided(painter, QRect(left, top, room, first), name, bold, colors.inkText);
        setToolTip(cut ? name : QString());
        Draw::elided(painter, QRect(left, top + first, room, second), role, Fonts::font(Text::Small),
                     colors.inkMuted);
    }

private:
    const FrameState &m_state;
};

} // namespace

Sidebar::Sidebar() : m_entries(new QVBoxLayout), m_animation(new QVariantAnimation(this)) {
    setFixedWidth(openWidth);
    QVBoxLayout *layout = rowsIn(this, 0);
    layout->addWidget(makeHead());

    m_entries->setContentsMargins(Gap::inner, Gap::inner, Gap::inner, Gap::inner);
    m_entries->setSpacing(0);
    auto *inside = new QWidget;
    inside->setLayout(m_entries);
    layout->addWidget(new ScrollArea(inside), 1);
    layout->addWidget(makeFoot());

    connect(m_animation, &QVariantAnimation::valueChanged, this,
            [this](const QVariant &width) { setFixedWidth(width.toInt()); });
}

QWidget *Sidebar::makeHead() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *head = new QWidget;
    QVBoxLayout *rows = rowsIn(head, 0);

    auto *top = new QHBoxLayout;
    // Centres the button over the icons when the sidebar is collapsed.
    top->setContentsMargins(0, 0, (collapsedWidth - Height::control) / 2, 0);
    top->addStrut(Height::titleBar);
    m_brand = new BrandMark;
    top->addWidget(m_brand, 1);
    m_collapse = new Button(Button::Kind::Icon, texts.sidebarCollapseTooltip(), "menu_open");
    m_collapse->setOnInk();
    connect(m_collapse, &Button::clicked, this, [this] { setCollapsed(!m_collapsed); });
    top->addWidget(m_collapse, 0, Qt::AlignRight);
    rows->addLayout(top);

    m_company = new SidebarEntry("storefront", {}, SidebarEntry::Kind::Menu);
    m_company->hide();
    connect(m_company, &SidebarEntry::clicked, this, &Sidebar::openCompanyMenu);
    auto *company = new QHBoxLayout;
    company->setContentsMargins(Gap::inner, 0, Gap::inner, 0);
    company->addWidget(m_company);
    rows->addLayout(company);
    return head;
}

QWidget *Sidebar::makeFoot() {
    const AppLocalizations &texts = AppLocalizations::of();
    auto *foot = new QWidget;
    auto *rows = new QVBoxLayout(foot);
    rows->setContentsMargins(0, Gap::tight, 0, Gap::inner);
    rows->setSpacing(Gap::tight);
    m_user = new UserMark(m_state);
    rows->addWidget(m_user);

    m_actions = new QHBoxLayout;
    m_actions->setContentsMargins(Gap::inner, 0, Gap::inner, 0);
    const struct {
        const char *icon;
        QString label;
        void (Sidebar::*signal)();
    } actions[] = {{"manage_accounts", texts.myAccountTitle(), &Sidebar::accountRequested},
                   {"support_agent", texts.dashboardSupportTooltip(), &Sidebar::supportRequested},
                   {"logout", texts.dashboardLogoutTooltip(), &Sidebar::signOutRequested}};
    for (const auto &[icon, label, signal] : actions) {
        auto *button = new Button(Button::Kind::Icon, label, icon);
        button->setOnInk();
        connect(button, &Button::clicked, this, signal);
        if (m_actions->count())
            m_actions->addStretch();
        m_actions->addWidget(button);
    }
    rows->addLayout(m_actions);
    return foot;
}

void Sidebar::showState(const FrameState &state) {
    m_state = state;
    m_user->update();
    while (QLayoutItem *item = m_entries->takeAt(0)) {
        if (item->widget())
            item->widget()->deleteLater();
        delete item;
    }
    m_pages.clear();
    m_group = nullptr;
    for (const MainPage &page : mainPages())
        if (page.available(m_state))
            addEntry(page);
    m_help =
        new SidebarEntry("search", AppLocalizations::of().helpSearchTooltip(), SidebarEntry::Kind::Action);
    connect(m_help, &SidebarEntry::clicked, this, &Sidebar::supportRequested);
    m_entries->addWidget(m_help);
    m_entries->addStretch();
    updateEntries();
}

void Sidebar::showCompanies(const QList<CompanyEntry> &companies) {
    m_companies = companies;
    m_company->setLabel({});
    for (const CompanyEntry &company : companies)
        if (company.active)
            m_company->setLabel(company.name);
    m_company->setVisible(!m_collapsed && !m_company->text().isEmpty());
}

void Sidebar::markPage(int number) {
    m_page = number;
    const MainPage *page = findMainPage(number);
    m_groupOpen = page && page->place == MainPage::Place::More;
    updateEntries();
}

void Sidebar::addEntry(const MainPage &page) {
    const bool inGroup = page.place == MainPage::Place::More;
    if (inGroup && !m_group) {
        m_group = new SidebarEntry("more_horiz", AppLocalizations::of().navMore(), SidebarEntry::Kind::Group);
        connect(m_group, &SidebarEntry::clicked, this, [this] {
            m_groupOpen = !m_groupOpen;
            updateEntries();
        });
        m_entries->addWidget(m_group);
    }
    auto *entry = new SidebarEntry(page.icon, page.label(),
                                   inGroup ? SidebarEntry::Kind::InGroup : SidebarEntry::Kind::Page);
    connect(entry, &SidebarEntry::clicked, this, [this, &page] {
        // The click has checked the entry, but the open page may refuse to be left: take that back for now.
        updateEntries();
        Q_EMIT pageChosen(page.number);
    });
    m_entries->addWidget(entry);
    m_pages.append({&page, entry});
}

void Sidebar::updateEntries() {
    for (const auto &[page, entry] : m_pages) {
        entry->setChecked(page->number == m_page);
        entry->setCollapsed(m_collapsed);
        entry->setVisible(m_groupOpen || page->place == MainPage::Place::Main);
    }
    if (m_help)
        m_help->setCollapsed(m_collapsed);
    if (m_group) {
        m_group->setCollapsed(m_collapsed);
        m_group->setOpen(m_groupOpen);
    }
}

void Sidebar::setCollapsed(bool collapsed) {
    m_collapsed = collapsed;
    m_brand->setVisible(!collapsed);
    m_company->setVisible(!collapsed && !m_company->text().isEmpty());
    m_user->setVisible(!collapsed);
    m_actions->setDirection(collapsed ? QBoxLayout::TopToBottom : QBoxLayout::LeftToRight);
    const int side = collapsed ? (collapsedWidth - Height::control) / 2 : Gap::inner;
    m_actions->setContentsMargins(side, 0, side, 0);
    const AppLocalizations &texts = AppLocalizations::of();
    m_collapse->setIcon(collapsed ? "menu" : "menu_open");
    m_collapse->setText(collapsed ? texts.sidebarExpandTooltip() : texts.sidebarCollapseTooltip());
    updateEntries();
    m_animation->setDuration(QvMotion::duration(moveMs));
    m_animation->setStartValue(width());
    m_animation->setEndValue(collapsed ? collapsedWidth : openWidth);
    m_animation->start();
}

void Sidebar::openCompanyMenu() {
    QList<ListEntry> entries;
    for (const CompanyEntry &company : m_companies)
        entries.append({.text = company.name,
                        .icon = company.active ? "check" : QString(),
                        .run = [this, company] { Q_EMIT companyChosen(company); }});
    entries.append({.text = AppLocalizations::of().companyMgmtTitle(),
                    .icon = "settings",
                    .divided = true,
                    .run = [this] { Q_EMIT companiesRequested(); }});
    (new Menu(m_company, entries))->open();
}

void Sidebar::paintEvent(QPaintEvent *) {
    const QvPalette &colors = BrenkTokens::of();
    QPainter painter(this);
    painter.fillRect(rect(), colors.ink);
    if (colors.dark)
        painter.fillRect(width() - 1, 0, 1, height(), colors.inkLine);
}
