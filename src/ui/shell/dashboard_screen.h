#pragma once

#include "core/records/invoice.h"
#include "ui/editor/editor_arguments.h"
#include "ui/shell/frame_state.h"
#include "ui/widgets/pages/leave_guard.h"

#include <QWidget>

class QShortcut;
class QStackedLayout;
class Sidebar;
struct SettingsPlace;

/// The main window of a signed-in user: the sidebar and one page beside it. Whatever one page needs of
/// another goes through here.
class DashboardScreen : public QWidget {
    Q_OBJECT

public:
    /// `page` holds the page to open first, or -1 for the dashboard, and is kept up to date, so that a window
    /// that is built again opens the same page. `settings` does this for the place inside the settings.
    explicit DashboardScreen(std::shared_ptr<int> page, std::shared_ptr<SettingsPlace> settings = {});

    const FrameState &state() const { return m_state; }
    /// Where the open page registers its question about unsaved work.
    LeaveGuard &leaveGuard() { return m_guard; }

    int page() const { return *m_page; }

    /// The ways from one page to another; each asks first whether the open page may be left.
    void selectTab(int number);
    void editInvoice(const Invoice &document);
    void cloneInvoice(const Invoice &document, const QString &type);
    void createDocumentOfType(const QString &type, bool quickBill = false);
    void convertQuotationToInvoice(const Invoice &quotation);
    void viewStatement(const QString &customerKey);

    const EditorArguments &editorArguments() const { return m_editor; }
    /// The customer whose statement the reports open with; handed over once.
    QString takeStatementCustomer() { return std::exchange(m_statementCustomer, {}); }

    const std::shared_ptr<SettingsPlace> &settingsPlace() const { return m_settings; }

    /// Reads the companies for the sidebar's menu.
    void readCompanies();

protected:
    void showEvent(QShowEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    void openEditor(EditorArguments arguments);
    void setEditor(EditorArguments arguments);
    void leave(std::function<void()> goOn);
    void showPage(int number);
    void readSwitches();
    void manageCompanies();

    FrameState m_state;
    LeaveGuard m_guard;
    EditorArguments m_editor;
    QString m_statementCustomer;
    const std::shared_ptr<int> m_page;
    const std::shared_ptr<SettingsPlace> m_settings;

    bool m_narrow = false;
    Sidebar *m_sidebar;
    QStackedLayout *m_host;
    QShortcut *m_newInvoice;
};
