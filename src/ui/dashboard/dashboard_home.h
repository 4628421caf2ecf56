#pragma once

#include "core/storage/jobs/loader.h"
#include "ui/dashboard/dashboard.h"

struct DashboardLayout;
class MenuButton;
struct ListEntry;
class QVBoxLayout;

/// The first page after signing in: key figures, and shortcuts to the most common tasks.
class DashboardHome : public QWidget {
    Q_OBJECT

public:
    DashboardHome(const User &currentUser, const DashboardCallbacks &callbacks);

private:
    QWidget *makeHeader();
    QList<ListEntry> layoutEntries();

    void load();
    void showLayout();
    void chooseLayout(const QString &name);

    void showBanner();
    void runBannerAction(Banner banner);
    void dismiss(Banner banner);
    /// Stores the dismissal and runs `more` in one transaction, then calls `stored`.
    void dismissWith(Banner banner, std::function<void(Database &)> more, std::function<void()> stored);

    Loader m_loader;
    ActionGuard m_guard;
    Dashboard m_dashboard;
    QVBoxLayout *m_rows;
    QWidget *m_newMark = nullptr;
    QPointer<QWidget> m_banner;
    const DashboardLayout *m_layout = nullptr;
    QPointer<QWidget> m_body;
};
