#pragma once

#include "ui/shell/frame_state.h"

#include <QWidget>

class Button;
struct MainPage;
class SidebarEntry;
class QVBoxLayout;
class QVariantAnimation;

struct CompanyEntry {
    QString id;
    QString name;
    bool active = false;
};

/// The frame's left side: the company menu, an entry for each page that exists for the user, and who is
/// signed in.
class Sidebar : public QWidget {
    Q_OBJECT

public:
    Sidebar();

    void showState(const FrameState &state);
    void showCompanies(const QList<CompanyEntry> &companies);
    void markPage(int number);
    void setCollapsed(bool collapsed);
    void openCompanyMenu();

Q_SIGNALS:
    void pageChosen(int number);
    void companyChosen(const CompanyEntry &company);
    void companiesRequested();
    void accountRequested();
    void supportRequested();
    void signOutRequested();

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    QWidget *makeHead();
    QWidget *makeFoot();
    void addEntry(const MainPage &page);
    void updateEntries();

    FrameState m_state;
    QList<CompanyEntry> m_companies;
    int m_page = 0;
    bool m_collapsed = false;
    bool m_groupOpen = false;

    QWidget *m_brand;
    Button *m_collapse;
    SidebarEntry *m_company;
    QVBoxLayout *m_entries;
    QList<std::pair<const MainPage *, SidebarEntry *>> m_pages;
    SidebarEntry *m_help = nullptr;
    SidebarEntry *m_group = nullptr;
    QWidget *m_user;
    QBoxLayout *m_actions;
    QVariantAnimation *m_animation;
};
